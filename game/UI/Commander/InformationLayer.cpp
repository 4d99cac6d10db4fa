/*
 * Turns the commander's state, or what an alliance screen passes in, into lines of text and lays
 * them out in up to seven labels on a plate sized to fit. For the commander, open sets the kind
 * and RefreshLayer picks the builder; every later change of the player builds the lines anew. For
 * an alliance the caller hands over the values, and they stay as given until it calls again. Both
 * ways end in show.
 */
#include "game/UI/Commander/InformationLayer.h"

#include <algorithm>

#include "game/UI/Shared/Ranks.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/TextColors.h"
#include "game/core/GameQenHelper.h"
#include "game/rules/Raises.h"
#include "game/rules/Rewards.h"
#include "game/tables/ItemIds.h"
#include "game/tables/Levels.h"

namespace {

const GamePlayerCommanderInfo& commander() { return player().playerCommanderInfo; }
int owned(int item) { return player().playerPropInfo.getPropQuantity_By_PropID(item); }

}  // namespace

void InformationLayer::open(Node* inside, int kind, int tag) {
    auto* popup =
        openPopup<InformationLayer>("InformationLayer.ccbi", screenAround(inside), {.z = 97, .tag = tag});
    if (!popup) return;
    // Both fields must be set before the refresh: the kind chooses the lines, and the flag lets
    // playerChanged repeat it.
    popup->kind = kind;
    popup->_isOfCommander = true;
    popup->RefreshLayer();
}

void InformationLayer::bind(LayoutBinder& layout) {
    for (int i = 0; i < kLines; ++i) layout.member(formatText("information_%d", i + 1), _lines[i]);
    layout.member("info_bg", _plate);
    layout.handler("onBackButton1", &InformationLayer::onBackButton1);
}

void InformationLayer::playerChanged(const ServerReply&) {
    // For an alliance, kind holds the number of a technology. Without the flag, technology 1 would
    // be taken for Rank and its text replaced by the commander's rank.
    if (_isOfCommander) RefreshLayer();
}

void InformationLayer::RefreshLayer() {
    switch (kind) {
        case Rank:
            return show(rank());
        case Leadership:
            return show(leadership());
        case Fame:
            return show(
                {{gameText("tip_honorInfo")}, {gameText("tip_honorInfo1")}, {gameText("tip_honorInfo2")}});
        case Defence:
            return show(defence());
        default:
            // An unknown kind is logged and shown as no lines, which hides all the labels.
            HelperX::gameCCLog("informationNo[%d]", kind);
            return show({});
    }
}

std::vector<InformationLayer::Line> InformationLayer::rank() const {
    const int now = commander().rank;
    std::vector<Line> lines = {{gameText("player_rank_tip_1", rankName(now))},
                               {gameText("rankInfo", loginReputation(now))}};
    // The highest rank keeps its two lines and leaves before the cost table and the next rank's
    // name are looked up.
    if (now >= highestRank()) return lines;
    // The cost is found under the present rank: going from rank 3 to 4 reads entry 3.
    const int level = commander().nextRankLevel(), money = RankUpCostTable[now];
    const std::string price = GameQenHelper::getUINumber(money);
    const std::vector<Line> next = {
        {gameText("player_rank_tip_3", rankName(now + 1))},
        {gameText("player_rank_tip_4", loginReputation(now + 1))},
        {gameText("player_rank_tip_5")},
        {gameText("player_rank_tip_6", level), commander().level < level},
        {gameText("tip_moneyRequire", price), player().playerResourcesInfo.getmoneyNumber() < money}};
    // Two lines and five more fill the seven labels exactly, so another line here needs another
    // label.
    lines.insert(lines.end(), next.begin(), next.end());
    return lines;
}

std::vector<InformationLayer::Line> InformationLayer::leadership() const {
    const int now = commander().leadershipLevel;
    if (now >= highestRaise()) return {{gameText("commanderLevel is limit")}};
    // The table holds totals, so the gain is the difference of two entries. With totals of 10 at
    // level 2 and 16 at level 3, the raise brings 6. Level 0 counts as a total of 0, whatever its
    // entry holds.
    const int gain = LeadershipBonusTable[now + 1] - (now > 0 ? LeadershipBonusTable[now] : 0);
    // The level needed is now + 1, so it is missing as soon as now reaches the commander's level.
    // Leadership 4 under a commander of level 4 needs 5 and shows red; under level 5 it does not.
    return {
        {gameText("tip_leaderInfo")},
        {gameText("tip_leaderPropInfo")},
        {gameText("tip_nextLevel", now + 1, gain)},
        {gameText("tip_succeedRate", raiseChance(now))},
        {gameText("tip_levelUpRequire")},
        {gameText("tip_levelRequire", now + 1), now >= commander().level},
        {gameText("tip_propRequire", gameText("sample_prop_name_2022"), 1, owned(itemId::kCommandOrder))}};
}

std::vector<InformationLayer::Line> InformationLayer::defence() const {
    const int now = commander().defenceLevel;
    // Levels, chance and the level needed follow the same scheme as in leadership; the highest
    // level is a single line.
    if (now >= highestRaise()) return {{gameText("defendLevel is limit")}};
    return {{gameText("defend_info_1")},
            {gameText("tip_nextRank", formatText("Lv.%d", now + 1))},
            {gameText("tip_succeedRate", raiseChance(now))},
            {gameText("defend_info_2", now + 1)},
            {gameText("tip_levelUpRequire")},
            {gameText("tip_levelRequire", now + 1), now >= commander().level},
            {gameText("tip_propRequire", gameText("sample_prop_name_17"), 1, owned(itemId::kDefenceOrder))}};
}

void InformationLayer::RefreshAllianceSkillInfo(std::string_view nameKey, int level, int maxLevel,
                                                std::string_view descriptionKey,
                                                const std::string& nextValue) {
    // For kind 0 nameKey is already the name to show and goes in as it is, while descriptionKey is
    // not used. For a technology both are keys to look up.
    const bool isHighest = level >= maxLevel, isAlliance = kind == 0;  // the alliance itself, no technology
    std::vector<Line> lines = {
        {gameText("allianceSkillName", isAlliance ? std::string(nameKey) : gameText(nameKey), level)},
        {gameText(isAlliance ? "allianceTipDes1" : descriptionKey)},
        {gameText("allianceTipDes2")}};
    // nextValue counts only below the highest level. A technology then has five lines; the other
    // cases have four.
    if (isHighest) {
        lines.push_back({gameText(isAlliance ? "allianceTipDes4" : "allianceSkillLevelMax")});
    } else {
        lines.push_back({gameText("allianceTipDes3", nextValue)});
        if (!isAlliance) lines.push_back({gameText("allianceSkillDes")});
    }
    show(lines);
}

void InformationLayer::RefreshAllianceInfo() {
    std::vector<Line> lines;
    // The keys count from 0, so the seven labels take donateRequestTip0 to donateRequestTip6.
    for (int i = 0; i < kLines; ++i) lines.push_back({gameText(formatText("donateRequestTip%d", i))});
    show(lines);
}

// Below one another, around the panel's middle; the panel is as high as they need.
void InformationLayer::show(const std::vector<Line>& lines) {
    constexpr float kGap = 12, kAir = 28;
    // Each line adds its height and a gap, one gap more than lies between them, so one is taken
    // off beforehand. Two lines of height 20 give 56 - 12 + 32 + 32 = 108.
    float height = 2 * kAir - kGap;
    for (std::size_t i = 0; i < kLines; ++i) {
        Label& label = *_lines[i];
        label.setVisible(i < lines.size());
        // Labels without a line are hidden and add no height; lines beyond the seventh are
        // dropped.
        if (i >= lines.size()) continue;
        label.setText(lines[i].text);
        label.setColor(lines[i].isMissing ? textColor::kMissing : textColor::kText);
        height += label.size().height + kGap;
    }
    _plate->setSize({_plate->size().width, height});
    // Placing needs a second pass, since the top depends on the full height. In a node 400 high,
    // the two lines above start at 200 + 54 - 28 = 226 and go on at 194.
    float y = size().height / 2 + height / 2 - kAir;
    for (std::size_t i = 0; i < std::min<std::size_t>(lines.size(), kLines); ++i) {
        _lines[i]->setPosition(_lines[i]->position().x, y);
        y -= _lines[i]->size().height + kGap;
    }
}

void InformationLayer::onBackButton1(Node*, int) {
    playClick();
    closePopup(this);
}
