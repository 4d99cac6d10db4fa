#pragma once

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/ControlButton.h"
#include "engine/widget/ScrollView.h"
#include "game/UI/Alliance/AllianceBossMap.h"
#include "game/UI/Shared/EliteItem.h"

class AllianceBossInformation;

// One stage before the fight: its six stacks, what beating it brings, and the two items that may help.
class AllianceBossLayer : public GameBaseUILayer, public ReplyListener {
public:
    static constexpr int kTag = 798;

    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void playerChanged(const ServerReply& reply) override;
    void replyArrived(const ServerReply& reply) override;
    void requestRefused(const ServerReply& reply) override;

    void AddInfo(const AllianceStageStatus& status, int stage);
    void AccackButton(Node* sender, int event);
    void CloseButton(Node* sender, int event);

private:
    void showFightsToday();

    int _stage = 1, _fought = 0;  // today
    Ref<ScrollView> _view;
    Ref<AllianceBossInformation> _information;
    Member<Label> _fights;
    Member<ControlButton> _attack;
};

class AllianceBossInformation : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void RefreshBossInformation(const AllianceStageStatus& status, int stage);
    void RefreshPropsValue();
    int pickedItems() const;  // 1 the first, 2 the second, 3 both

private:
    static constexpr int kTagStack = 611, kTagItem = 621;
    EliteItem* item(int position) const { return childByTag<EliteItem>(kTagItem + position - 1); }

    Member<Label> _experience, _box;
};

// A stack of enemies.
class BossInfoPiece : public GameBaseUILayer {
public:
    void bind(LayoutBinder& layout) override;
    void RefreshBossInfoPiece(std::string_view icon, std::string_view nameKey, int left, int all, int life,
                              int power);

private:
    Member<Sprite> _icon;
    Member<Node> _bar;
    Member<Label> _name, _quantity, _life, _power;
};
