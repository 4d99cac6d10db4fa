#pragma once

#include <array>

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Battle/BattleReport.h"
#include "game/battle/GamePKReplay.h"

// What has happened, for whoever was not there.
std::string toldHeadline(const BattleReport& report);

// The body of a battle report: who fought whom, where and when, how it ended and what it brought, and both
// fleets side by side with what they have lost.
class BattleReportDetails : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    // Whoever has found it in the chat hears of both sides by their names, and not where it was. Its height
    // follows.
    void RefreshLayer(const BattleReport& report, bool isShared);

private:
    static constexpr int kSlots = 6, kResources = 5;
    struct Fleet {
        Member<Label> name;
        std::array<Member<Label>, kSlots> losses, counts;
        std::array<Member<Sprite>, kSlots> ships;
    };

    void showFleets(const BattleReport& report);
    static void showFleet(const Fleet& fleet, const BattleReport::Party& party, const FighterInfo& fighter);
    void showNames(const BattleReport& report);
    void showPlace(const BattleReport& report);
    void showResult(const BattleReport& report);
    void showGains(const BattleReport& report);
    void showPrize(const BattleReport& report);
    void showResources(const BattleReport& report);
    void stackLines();
    void setNodeHight();

    bool _isShared = false;
    Member<Label> _headline, _place, _time, _result, _honours;
    Member<Sprite> _emblem;
    Member<Sprite> _gainIcon, _itemIcon;
    Member<Label> _award, _gainName, _gain, _itemName, _itemCount;
    Member<Node> _itemRow;
    Member<Node> _course, _gains, _plunder, _fleets;  // the parts, from the top to the bottom
    std::array<Member<Label>, kResources> _resources;
    Fleet _attacker, _defender;
};
