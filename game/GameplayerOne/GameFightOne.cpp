/*
 * Prepares the single record from which a fight is shown. Each entry method goes through begin,
 * which wipes the record, checks the battle text and stores the sides. Experience, stage and
 * reward are filled in only afterwards, because begin would erase them.
 */
#include "game/GameplayerOne/GameFightOne.h"

#include "game/GameplayerOne/GamePlayerPropOne.h"
#include "game/GameplayerOne/GamePlayerShipOne.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/rules/Rewards.h"
#include "game/tables/Catalogue.h"
#include "game/tables/Levels.h"

namespace {

const std::string& nickname() { return GamePlayerInfo::sharedGamePlayerInfo()->m_strNickName; }

}  // namespace

int GameFightOne::getPlayerFight(std::string_view battleText, int playerSide, std::string_view attackerName,
                                 std::string_view enemyName) {
    return begin(FightType::Player, battleText, playerSide, attackerName, enemyName) ? 0 : -1;
}

int GameFightOne::getCheckPointFight(std::string_view battleText, int count, int checkPoint) {
    // The range check below can return before begin is reached, so the old fight is wiped here as
    // well.
    cleanSharedPlayerServiceOne();
    if (checkPoint < 1 || checkPoint > CheckPointTable.rows()) return -1;
    if (!begin(FightType::CheckPoint, battleText, 1, nickname(), gameText("sample_enemy"))) return -1;
    experience = checkPointExperience(*GamePlayerInfo::sharedGamePlayerInfo(), checkPoint);
    if (count > 0) showItem(checkPointItem(checkPoint), count);
    return 0;
}

int GameFightOne::getArenaFight(std::string_view battleText, std::string_view enemyName,
                                std::string_view rewardKind, int rewardId) {
    if (!begin(FightType::Arena, battleText, 1, nickname(), enemyName)) return -1;
    // The fight itself is valid without a reward, hence 0 and not -1.
    if (rewardId == 0) return 0;
    if (rewardKind == "1") showItem(rewardId, 1);
    GamePlayerShipOne ship;
    // A local ship keeps the shared one as it is. The level affects unlocking, costs and times,
    // not the icon and name used here. An id that leads to no ship index leaves the reward empty,
    // and the fight still counts as ready.
    if (rewardKind == "2" && ship.getOneShipInfobyIndex(shipIndexById(rewardId), kHighestLevel) == 0) {
        rewardIcon = ship.icon;
        rewardName = ship.name;
        rewardCount = 1;
    }
    return 0;
}

int GameFightOne::getUnionFight(std::string_view battleText, int gained, int eliteStage) {
    // Stage 3 looks up the key "sample_boss_name_03".
    std::string enemyName = gameText(formatText("sample_boss_name_%02d", eliteStage));
    if (!begin(FightType::UnionStage, battleText, 1, nickname(), enemyName)) return -1;
    experience = gained;
    stage = eliteStage;
    return 0;
}

bool GameFightOne::begin(FightType fight, std::string_view battleText, int playerSide,
                         std::string_view attackerName, std::string_view enemyName) {
    // Wiping comes before the length check, so a text of 222 characters fails and leaves no
    // earlier fight behind. The arguments are views that are read after this, so they must not
    // point into this object's own strings.
    cleanSharedPlayerServiceOne();
    if (battleText.size() < kBattleLength) return false;
    kind = fight;
    battle = battleText;
    side = playerSide;
    attacker = attackerName;
    enemy = enemyName;
    return true;
}

void GameFightOne::showItem(int id, int count) {
    GamePlayerPropOne item;
    // For an item that the table lacks, only the count is of use: the lookup then fills in neither
    // icon nor name.
    item.getOnepropInfobyPropID(id);
    rewardIcon = item.icon;
    rewardName = item.name;
    rewardCount = count;
}
