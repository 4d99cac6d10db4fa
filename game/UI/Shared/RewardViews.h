#pragma once

#include <string_view>

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/rules/Rewards.h"

// How rewards are shown: as a cell that tells more when it is tapped, as a line, and when they arrive.

// What the player has just got: line after line, each with its picture and count.
void showRewards(const Rewards& rewards, const std::string& title);
// A prize out of the chest of its draw, 1 to 3.
void showPrize(const Reward& prize, int draw);

// A cell: picture and count.
class RewardButton : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void show(const Reward& reward);  // nothing for no reward
    void ExtractButton(Node* sender, int event);
    void setTouch(int priority);

private:
    Reward _reward;
    Member<Sprite> node_pic;
    Member<Label> node_num;
    Member<ControlButton> node_button;
};

// A line: picture, name and count.
class RewardLine : public GameBaseUINode {
public:
    void show(const Reward& reward);
    // From the side, and the count runs up.
    void arrive(float after);

protected:
    struct Names {
        std::string_view icon, name, amount;
    };
    void bindLine(LayoutBinder& layout, const Names& names);

    Member<Sprite> _icon;
    Member<Label> _name, _amount;

    int _count = 0;

private:
    void begin();
    void countUp(float elapsed);

    float _passed = 0;
};

class LotteryBar : public RewardLine {
public:
    void bind(LayoutBinder& layout) override { bindLine(layout, {"item_icon", "item_Info", "item_amount"}); }
};

// In lists of other screens, which find it by its tag.
class RewardNode : public RewardLine {
public:
    enum Tag { kExperience = 421, kReputation = 422, kItem = 423 };

    void bind(LayoutBinder& layout) override {
        bindLine(layout, {"awardNo1_icon", "awardNo1_description", "awardNo1_quantity"});
    }
    void RefreshNode();  // what a battle has brought, by its tag
    void RefreshCodeInfo(std::string_view itemId, std::string_view count);  // also kCrystalsAsItem
    void RefreshArenaRewardInfo(std::string_view picture, std::string_view name, std::string_view count);

    int experience = 0, itemCount = 0;
};

class LotteryResultsList : public GameBaseUINode {
public:
    static constexpr int kLines = 10, kTagLine = 501;

    void bind(LayoutBinder& layout) override;
    void show(const Rewards& rewards, const std::string& title);
    void onBackButton1(Node* sender, int event);

private:
    Member<Label> _title;
    Member<NineSlice> _plate;
};

class LotteryResults : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void show(const Reward& prize, int draw);
    void onBackButton1(Node* sender, int event);

private:
    Member<Sprite> _shut, _open, _prize;
    Member<Label> _name, _description;
};
