#pragma once

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Shared/ReplyListener.h"
#include "game/UI/Shared/Rows.h"

// 0 is the alliance itself.
std::string technologyName(int number);

// What a gift costs and what the player has of it: "38.8M / 12.0M".
struct GiftPrice {
    Member<Label> owned, price;
    void show(int has, int costs);
    void centreOver(const Node& button);
};

// Gifts to the alliance's level or to one of its technologies: five resources, each a few times a day.
class AllianceDonateLayer : public GameBaseUINode, public ReplyListener {
public:
    static constexpr int kTag = 2000, kTagCurtain = 19950;  // and the number of the technology
    static constexpr int kKinds = 5;                        // money, metal, oil, silicon, uranium
    static void open(int technology);

    void bind(LayoutBinder& layout) override;
    void playerChanged(const ServerReply& reply) override;
    void RefreshDonate(int technology);
    void onCreateErrNode(const std::string& text);

    void onBackButton1(Node* sender, int event);
    void DonateTTFButton1(Node*, int) { choose(1); }
    void DonateTTFButton2(Node*, int) { choose(2); }
    void DonateTTFButton3(Node*, int) { choose(3); }
    void DonateTTFButton4(Node*, int) { choose(4); }
    void DonateTTFButton5(Node*, int) { choose(5); }
    void AllianceGrowInfoButton(Node* sender, int event);
    void CloseButton(Node* sender, int event);

private:
    struct Row {
        GiftPrice price;
        Member<Label> points;
        Member<ControlButton> give;
    };
    void leave();
    void choose(int kind);

    int _technology = 0;
    Row _rows[kKinds];
    Member<Label> _target;
};

// One gift: paid from the stores, or in crystals. It stays and shows the next one until the day's last.
class AllianceDonatPiece : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void RefreshDonatPieceInfo(int technology, int kind);

    void onBackButton1(Node* sender, int event);
    void DonateTTFButton1(Node* sender, int event);
    void DonateTTFButton2(Node* sender, int event);
    void CloseButton(Node* sender, int event);

private:
    void give(int payment);

    int _technology = 0, _kind = 1;
    bool _hasCrystals = true;
    GiftPrice _fromStores, _inCrystals;
    Member<Sprite> _icon;
    Member<Label> _count, _points;
    Member<ControlButton> _stores, _crystals;
};
