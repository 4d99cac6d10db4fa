/*
 * Fills a snapshot of one commander skill from the player's record and the skill and level tables.
 * Fetching the shared object recounts the medals and nothing else. Level, needs and the upgrade
 * mark therefore stay as they were until getOneskillInfobyNumber runs again.
 */
#include "game/GameplayerOne/GamePlayerSkillOne.h"

#include <algorithm>

#include "engine/base/Shared.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/tables/Catalogue.h"
#include "game/tables/Levels.h"
#include "game/rules/Raises.h"

namespace {

int ownedMedals() {
    const GamePlayerPropInfo& items = GamePlayerInfo::sharedGamePlayerInfo()->playerPropInfo;
    return items.getPropQuantity_By_PropID(itemId::kMedal);
}

}  // namespace

GamePlayerSkillOne* GamePlayerSkillOne::sharedGamePlayerSkillOne() {
    GamePlayerSkillOne* skill = shared<GamePlayerSkillOne>();
    skill->medals = ownedMedals();
    return skill;
}

int GamePlayerSkillOne::getOneskillInfobyNumber(int index) {
    *this = {};
    medals = ownedMedals();
    const GamePlayerCommanderInfo& commander = GamePlayerInfo::sharedGamePlayerInfo()->playerCommanderInfo;
    int reached = commander.get_commanderSkillLevel(index);  // -1 for a skill that nobody has
    // The object is already emptied and the medals counted, so a refused index leaves no trace of
    // the skill shown before.
    if (reached < 0 || reached > GamePlayerCommanderInfo::kHighestLevel) return -1;

    int row = index - 1;
    level = reached;
    id = SkillLib.number(row, SkillLib.id);
    name = gameText(SkillLib.text(row, SkillLib.nameKey));
    description = gameText(SkillLib.text(row, SkillLib.descriptionKey));
    effect = formatText("%d%%", skillEffect(level));
    effectLine = gameText(SkillLib.text(row, SkillLib.effectKey), effect);
    icon = SkillLib.text(row, SkillLib.icon);
    // Whichever limit is lower holds: a table maximum of 60 with a highest raise of 50 gives 50.
    maximumLevel = std::min(SkillLib.number(row, SkillLib.maximumLevel), highestRaise());
    commanderLevel = commander.level;
    // At the highest level there is no next one to look up, so this field and medalsNeeded show
    // the maximum level instead of a need.
    levelNeeded = level < maximumLevel ? skillCommanderLevel(level) : maximumLevel;
    medalsNeeded = level < maximumLevel ? skillMedals(level) : maximumLevel;
    isUpgradable = level < maximumLevel && commanderLevel >= levelNeeded && medals >= medalsNeeded;
    return 0;
}
