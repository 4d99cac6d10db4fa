#include "game/UI/Battle/BattleReportDetails.h"

#include "engine/base/Clock.h"
#include "game/GameplayerOne/GamePlayerPropOne.h"
#include "game/GameplayerOne/GamePlayerShipOne.h"
#include "game/UI/Shared/Screen.h"
#include "game/core/GameQenHelper.h"
#include "game/tables/Levels.h"

namespace {

constexpr Color kLost{255, 0, 0};

std::string resourceName(std::size_t index) {
    return gameText(formatText("scout_content_product_%d", index + 1));
}

GamePlayerShipOne shipOf(int index) {
    GamePlayerShipOne ship;
    ship.getOneShipInfobyIndex(index, kHighestLevel);
    return ship;
}

// The fleets as they went into the battle.
GamePKReplay readFleets(const std::string& battle) {
    constexpr std::size_t kHead = 5, kFighter = 109;
    GamePKReplay engine;
    if (battle.size() < kHead + 2 * kFighter) return engine;
    engine.getFighterInfoByFighterStr(battle.substr(kHead, kFighter), 1);
    engine.getFighterInfoByFighterStr(battle.substr(kHead + kFighter, kFighter), 2);
    return engine;
}

std::string headline(const BattleReport& report) {
    const std::string attacker = report.attacker.fullName(), defender = report.defender.fullName();
    const std::string island = report.islandName();
    const int attackerRank = readNumber(report.attacker.place),
              defenderRank = readNumber(report.defender.place);
    switch (report.kind) {
        case BattleReport::AttackOnPlayer:
            return gameText("fight_content_fight_type_2", defender);
        case BattleReport::AttackedAtHome:
            return gameText("fight_content_fight_type_3", attacker);
        case BattleReport::WildIsland:
            return gameText("fight_content_fight_type_1", island, report.islandLevel);
        case BattleReport::MineAttacked:
            return gameText("fight_content_fight_type_4", island, attacker);
        case BattleReport::AttackOnMine:
            return gameText("fight_content_fight_type_5", defender, island);
        case BattleReport::Challenge:
            return gameText("fight_content_challenge_type_11", attackerRank, defender, defenderRank);
        case BattleReport::Challenged:
            return gameText("fight_content_challenge_type_12", defenderRank, attacker, attackerRank);
        default:
            return "";
    }
}

}  // namespace

std::string toldHeadline(const BattleReport& report) {
    const std::string attacker = report.attacker.fullName(), defender = report.defender.fullName();
    switch (report.kind) {
        case BattleReport::AttackOnPlayer:
        case BattleReport::AttackedAtHome:
            return gameText("report_told_home", attacker, defender);
        case BattleReport::WildIsland:
            return gameText("report_told_wild", attacker, report.islandName(), report.islandLevel);
        case BattleReport::MineAttacked:
        case BattleReport::AttackOnMine:
            return gameText("report_told_mine", attacker, defender, report.islandName());
        case BattleReport::Challenge:
        case BattleReport::Challenged:
            return gameText("report_told_arena", attacker, readNumber(report.attacker.place), defender,
                            readNumber(report.defender.place));
        default:
            return "";
    }
}

void BattleReportDetails::bind(LayoutBinder& layout) {
    layout.member("lbl_kill_credit_info1", _headline);
    layout.member("lbl_kill_credit_info2", _place);
    layout.member("lbl_kill_credit_info3", _time);
    layout.member("lbl_kill_credit_info4", _result);
    layout.member("lbl_kill_credit_info5", _honours);
    layout.member("emblem", _emblem);
    layout.member("course", _course);
    layout.member("gains", _gains);
    layout.member("plunder", _plunder);
    layout.member("fleets", _fleets);
    layout.member("award_title", _award);
    layout.member("exp_icon", _gainIcon);
    layout.member("exp_info1", _gainName);
    layout.member("exp_info2", _gain);
    layout.member("prop_row", _itemRow);
    layout.member("prop_icon", _itemIcon);
    layout.member("prop_info1", _itemName);
    layout.member("prop_info2", _itemCount);
    for (int i = 0; i < kResources; ++i)
        layout.member(formatText("lbl_kill_credit_info%d", 8 + i), _resources[i]);
    for (auto [fleet, line, name] : {std::tuple(&_attacker, 13, "attacker"), {&_defender, 14, "defender"}}) {
        layout.member(formatText("lbl_kill_credit_info%d", line), fleet->name);
        for (int slot = 0; slot < kSlots; ++slot) {
            layout.member(formatText("lbl_kill_credit_info%d%d", line, slot + 1), fleet->losses[slot]);
            layout.member(formatText("%s_ship%d", name, slot + 1), fleet->ships[slot]);
            layout.member(formatText("%s_count%d", name, slot + 1), fleet->counts[slot]);
        }
    }
}

void BattleReportDetails::onNodeLoaded() {
    setText(_gainName, "award_type_name_6");
    for (std::size_t i = 0; i < _resources.size(); ++i)
        _resources[i]->setText(formatText("%s %s", resourceName(i), "0"));
}

void BattleReportDetails::RefreshLayer(const BattleReport& report, bool isShared) {
    if (!report.battle) return;
    _isShared = isShared;
    showFleets(report);
    showNames(report);
    _headline->setText(isShared ? toldHeadline(report) : headline(report));
    const std::tm time = clock::localTime(report.time);
    setText(_time, "fight_content_time",
            formatText("%02d-%02d %02d:%02d", time.tm_mon + 1, time.tm_mday, time.tm_hour, time.tm_min));
    if (report.side()) {
        showPlace(report);
        showResult(report);
        showGains(report);
        showResources(report);
    }
    // In the arena only a challenge that is won brings something, and nobody loses resources there.
    _gains->setVisible(!report.isArena() || (report.kind == BattleReport::Challenge && report.isWon()));
    _plunder->setVisible(!report.isArena());
    stackLines();
    setNodeHight();
}

// --- The fleets

void BattleReportDetails::showFleets(const BattleReport& report) {
    const GamePKReplay fleets = readFleets(*report.battle);
    showFleet(_attacker, report.attacker, fleets.m_pLeftInfo);
    showFleet(_defender, report.defender, fleets.m_pRightInfo);
}

void BattleReportDetails::showFleet(const Fleet& fleet, const BattleReport::Party& party,
                                    const FighterInfo& fighter) {
    for (int slot = 0; slot < kSlots; ++slot) {
        const BattleReport::Loss& loss = party.losses[slot];
        const FighterInfo::Ship& stack = fighter.shipdata[slot];
        const int index = loss.count > 0 ? loss.ship : stack.icon;
        const bool isThere = index > 0 && (loss.count > 0 || stack.count > 0);
        showWhen(isThere, {fleet.ships[slot], fleet.losses[slot]});
        showWhen(isThere && stack.count > 0, {fleet.counts[slot]});
        if (!isThere) continue;
        const GamePlayerShipOne ship = shipOf(index);
        fleet.ships[slot]->setFrame(ship.icon);
        fleet.ships[slot]->setGrey(loss.count > 0 && loss.count >= stack.count);
        fleet.counts[slot]->setText(std::to_string(stack.count));
        fleet.losses[slot]->setText(loss.count > 0 ? formatText("%s -%d", ship.name, loss.count) : "");
    }
}

// Who has lost nothing is told so. In the arena the headline alone names the two.
void BattleReportDetails::showNames(const BattleReport& report) {
    const auto named = [&](const BattleReport::Party& party, const std::string& name) {
        if (report.isArena()) return std::string();
        return party.hasLosses() ? name : name + gameText("report_no_losses");
    };
    const bool isWild = report.kind == BattleReport::WildIsland;
    setText(_attacker.name, "fight_content_attacker", named(report.attacker, report.attacker.fullName()));
    setText(_defender.name, "fight_content_defender",
            named(report.defender, isWild ? report.islandName() : report.defender.fullName()));
}

// --- What happened

void BattleReportDetails::showPlace(const BattleReport& report) {
    _place->setVisible(!report.isArena());
    const bool isHome =
        report.kind == BattleReport::AttackOnPlayer || report.kind == BattleReport::AttackedAtHome;
    const std::string name = isHome ? report.defender.name : report.islandName();
    const auto [x, y] = BattleReport::cellOf(report.defender.place).value_or(BattleReport::Cell());
    if (_isShared)
        setText(_place, "fight_content_place1", name);
    else
        setText(_place, "fight_content_place", name, x, y);
}

// Defeats are red to their owner, but for that of a mine which somebody else has taken.
void BattleReportDetails::showResult(const BattleReport& report) {
    const bool won = report.isWon();
    const bool isWild = report.kind == BattleReport::WildIsland;
    const std::string honours =
        _isShared ? gameText("report_told_honour", report.owner().fullName()) : gameText("email_honor");
    _emblem->setFrame(won || _isShared ? "win_01.png" : "lose_01.png");
    _result->setText(
        gameText("fight_content_result") +
        gameText(report.side() == 1 ? "fight_content_attack_type" : "fight_content_defende_type") +
        gameText(won ? "fight_content_result_win" : "fight_content_result_defeat"));
    _honours->setText(formatText(!won ? "%s-%d" : isWild ? "%s%d" : "%s+%d", honours, report.honours));
    _honours->setVisible(!report.isArena() && (won || !isWild));
    if (won || _isShared || report.kind == BattleReport::MineAttacked) return;
    _result->setColor(kLost);
    _honours->setColor(kLost);
}

// --- What it brought

void BattleReportDetails::showGains(const BattleReport& report) {
    if (_isShared) setText(_award, "report_told_award", report.owner().fullName());
    _gain->setText(report.isWon() ? formatText("+%d", report.experience) : "0");
    if (report.isArena()) return showPrize(report);
    const bool hasItem = report.kind == BattleReport::WildIsland && report.isWon() && report.item > 0;
    _itemRow->setVisible(hasItem);
    if (!hasItem) return;
    GamePlayerPropOne item;
    item.getOnepropInfobyPropID(report.item);
    _itemIcon->setFrame(item.icon);
    _itemName->setText(item.name);
    const bool isDoubled = report.activity == 1 || report.activity == 3;
    _itemCount->setText(isDoubled ? "+2" : "+1");
}

// Of a challenge, in place of experience.
void BattleReportDetails::showPrize(const BattleReport& report) {
    enum { Item = 1, Ship };
    if (report.kind != BattleReport::Challenge || (report.honours != Item && report.honours != Ship)) return;
    Thing prize;
    if (report.honours == Item) {
        GamePlayerPropOne item;
        item.getOnepropInfobyPropID(report.experience);
        prize = item;
    } else {
        prize = shipOf(GamePlayerShipOne::getShipIndexByShipType(std::to_string(report.experience)));
    }
    _gainIcon->setFrame(prize.icon);
    _gainName->setText(prize.name);
    _gain->setText("+1");
}

// The attacker has carried them off.
void BattleReportDetails::showResources(const BattleReport& report) {
    if (!report.attackerWon || report.side() == 0 || report.resources.size() != _resources.size()) return;
    for (std::size_t i = 0; i < _resources.size(); ++i) {
        const int amount = readNumber(report.resources[i]);
        const char* sign = amount <= 0 ? "" : report.side() == 2 ? "-" : "+";
        _resources[i]->setText(
            formatText("%s %s%s", resourceName(i), sign, GameQenHelper::getUINumber(amount)));
    }
}

// Each line below the one before, however many lines that one takes.
void BattleReportDetails::stackLines() {
    constexpr float kGap = 5;
    float top = _headline->position().y;
    for (Label* line : {_headline.get(), _place.get(), _time.get(), _result.get(), _honours.get()}) {
        if (!line || !line->isVisible()) continue;
        line->setPosition(line->position().x, top);
        top -= line->size().height + kGap;
    }
}

void BattleReportDetails::setNodeHight() {
    float height = 0;
    for (Node* part : {_fleets.get(), _plunder.get(), _gains.get(), _course.get()}) {
        if (!part || !part->isVisible()) continue;
        part->setPosition(0, height);
        height += part->size().height;
    }
    setSize(size().width, height);
}
