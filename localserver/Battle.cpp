#include "localserver/Battle.h"

#include <sodium.h>

#include <algorithm>

#include "engine/base/Text.h"
#include "game/GameplayerOne/ShipClassLevels.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/battle/GamePKReplay.h"
#include "game/tables/Catalogue.h"
#include "game/tables/Levels.h"

namespace {

constexpr std::size_t kWidth = 109;
constexpr std::string_view kEmptySlot = "-0001000";

std::string padded(std::string text) {
    text.resize(kWidth, '0');
    return text;
}

std::string stackOf(int idOrIndex, int ships) {
    return ships > 0 ? formatText("%05d%03d", ShipLib.row(idOrIndex), ships) : std::string(kEmptySlot);
}

int buffDigit(const GamePlayerInfo& player, GamePlayerBufferInfo::Buff one, GamePlayerBufferInfo::Buff two,
              GamePlayerBufferInfo::Buff four) {
    const auto& seconds = player.playerBufferInfo.seconds;
    return (seconds[one] > 0) + 2 * (seconds[two] > 0) + 4 * (seconds[four] > 0);
}

}  // namespace

std::string fighterOf(const GamePlayerInfo& player, const GamePlayerFleet& fleet, Aid aid) {
    using Buffs = GamePlayerBufferInfo;
    // The engine heeds an alliance's last two technologies for members alone.
    constexpr int kLone = 1, kMember = 2;
    std::string text = formatText("%d%02d", player.m_C_PlayerUnionInfo.isInUnion() ? kMember : kLone,
                                  player.playerCommanderInfo.level);
    for (int slot = 1; slot <= fleet.kSlots; ++slot)
        text += stackOf(fleet.getDiverErurIndex(slot), fleet.getDiverErurQuantity(slot));
    for (int shipClass = 1; shipClass <= 4; ++shipClass) {
        const ShipClassLevels levels(player, shipClass);
        text += formatText(
            "%03d%03d", kTechnologyEffect * levels.lifeTechnology + levels.lifeSkill,
            kTechnologyEffect * levels.attackTechnology + levels.attackSkill + levels.allianceSkill);
    }
    const ShipClassLevels levels(player, 1);
    for (int rate = 0; rate < 4; ++rate)
        text += formatText("%03d", levels.rateSkills[rate] + levels.allianceRateSkills[rate]);
    text += std::string(12, '0');  // no class fires twice
    for (int technology : {9, 10})
        text += formatText("%03d", player.m_C_Union.getUnionSkillLevel_by_SkillIndex(technology));
    text = padded(text);
    text[kWidth - 4] = aid.openingStrike ? '1' : '0';
    text[kWidth - 3] = aid.pulse ? '1' : '0';
    text[kWidth - 2] = '0' + buffDigit(player, Buffs::Attack1, Buffs::Attack2, Buffs::Defence2);
    text[kWidth - 1] = '0' + buffDigit(player, Buffs::Defence1, Buffs::CriticalStrike, Buffs::Tenacity);
    return text;
}

std::string enemyAt(int checkPoint) {
    const int row = checkPoint - 1;
    std::string text = formatText("9%02d", CheckPointTable.number(row, CheckPointTable.level));
    for (int slot = 0; slot < 6; ++slot)
        text += stackOf(CheckPointTable.number(row, CheckPointTable.ship + 2 * slot),
                        CheckPointTable.number(row, CheckPointTable.count + 2 * slot));
    return padded(text);
}

std::string enemyAt(int eliteStage, const std::array<int, 6>& ships) {
    constexpr int kLevelsOfAStage = 3;  // that the battle shows
    std::string text = formatText("0%02d", kLevelsOfAStage * eliteStage);
    for (std::size_t slot = 0; slot < ships.size(); ++slot)
        text +=
            stackOf(BossLib.number(eliteStage - 1, BossLib.ship + BossLib.slotColumns * slot), ships[slot]);
    return padded(text);
}

int Battle::stars() const {
    int ships = 0, lost = 0;
    for (const Stack& stack : attacker) ships += stack.ships, lost += stack.lost();
    return winner == 1 ? 3 - (lost > 0) - (2 * lost > ships) : 0;
}

Battle::Side stacksOf(const std::string& fighter) {
    GamePKReplay engine;
    engine.getFighterInfoByFighterStr(fighter, 1);
    Battle::Side side;
    for (std::size_t slot = 0; slot < side.size(); ++slot)
        if (const auto [ship, ships] = engine.m_pLeftInfo.shipdata[slot]; ships > 0)
            side[slot] = {ship, ships, ships};
    return side;
}

Battle fight(const std::string& attacker, const std::string& defender) {
    Battle battle;
    battle.text = formatText("%04d1", randombytes_uniform(10'000)) + attacker + defender;
    GamePKReplay engine;
    battle.winner = engine.doPKWithFightersAndFlag(1, "", "", battle.text);
    auto count = [](const std::string& fighter, const auto& ships) {
        Battle::Side side = stacksOf(fighter);
        for (std::size_t slot = 0; slot < side.size(); ++slot)
            side[slot].left = std::clamp(ships[slot].m_iShipNum, 0, side[slot].ships);
        return side;
    };
    battle.attacker = count(attacker, engine.m_LeftShips);
    battle.defender = count(defender, engine.m_RightShips);
    return battle;
}
