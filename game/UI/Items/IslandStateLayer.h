#pragma once

#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Tabs.h"
#include "game/UI/Shared/PagedScreen.h"
#include "game/UI/Shared/ReplyListener.h"
#include "game/UI/Shared/RowList.h"
#include "game/UI/Shared/Rows.h"

// How the island does: stores and hourly production, and on the second page the boosts of its fleets.
class IslandStateLayer : public GameBaseUILayer, public PagedScreen, public ReplyListener {
public:
    // The guide finds a resource's row by these and 5100 and its kind.
    static constexpr int kTagResources = 8001, kTagResourceRows = 9001;
    static constexpr int kTagBoosts = 8002, kTagBoostRows = 9002;
    static constexpr int kTagGemRow = 5100, kTagBoostRow = 6101;

    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void showPage(int page) override;
    void playerChanged(const ServerReply& reply) override;

    void RefreshButtonState();  // shows the chosen page
    void RefreshSelf();
    void Box4Button1(Node* sender, int event);
    void Box4Button3(Node* sender, int event);
    void CloseButton(Node* sender, int event);
    void LockLayer(bool) {}

private:
    void AddNode();
    void AddStateNode();

    Tabs _tabs;
    Member<Label> _tip;
    Ref<RowList> _resources, _boosts;
};

// The crystals, and the way to more.
class IslandStateGem : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void RefreshPiece();
    void RechargeButton(Node* sender, int event);

private:
    Member<Label> lbl_ownedGem;
};

// One resource: how much there is and comes. It unfolds three items that help.
class IslandStatePiece : public GameBaseUINode {
public:
    enum Kind { Money = 1, Metal, Oil, Silicon, Uranium };
    static constexpr int kTagItem = 2001;  // and the two after it

    void bind(LayoutBinder& layout) override;
    void RefreshPiece();
    void Boxlist(Node* sender, int event);

    int kind = Money;

private:
    bool isOpen() const { return getChildByTag(kTagItem) != nullptr; }
    void unfold();
    void fold();
    void showBoost();

    Member<Label> _name, _speed, _rate, _boost;
    Member<Sprite> _icon, _arrow, _filling;
};
