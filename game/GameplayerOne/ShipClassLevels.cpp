/*
 * Picks the levels that matter to one ship class by arithmetic on the class number, which is not
 * checked and has to be 1 to 4.
 */
#include "game/GameplayerOne/ShipClassLevels.h"

#include "game/Gameplayerinfo/GamePlayerInfo.h"

ShipClassLevels::ShipClassLevels(const GamePlayerInfo& player, int shipClass) {
    const GamePlayerTechnologyInfo& technologies = player.playerTechnologyInfo;
    const GamePlayerCommanderInfo& commander = player.playerCommanderInfo;
    // Class 3 reads technologies 5 and 6, commander skills 7 and 11, and alliance skill 7. Skills
    // 1 to 4 are the rates shared by every class.
    attackTechnology = technologies.getTechnologyLevelByTechNO(2 * shipClass - 1);
    lifeTechnology = technologies.getTechnologyLevelByTechNO(2 * shipClass);
    attackSkill = commander.get_commanderSkillLevel(4 + shipClass);
    lifeSkill = commander.get_commanderSkillLevel(8 + shipClass);
    allianceSkill = player.m_C_Union.getUnionSkillLevel_by_SkillIndex(4 + shipClass);
    for (int rate = 0; rate < 4; ++rate) {
        rateSkills[rate] = commander.get_commanderSkillLevel(rate + 1);
        allianceRateSkills[rate] = player.m_C_Union.getUnionSkillLevel_by_SkillIndex(rate + 1);
    }
}
