/*
 * Prepares one alliance skill, or the alliance itself as number 0, from levels and points that the
 * caller hands in. The alliance gets its finished text, while skills get text keys that the screen
 * still has to look up. Nothing is kept from an earlier call.
 */
#include "game/GameplayerOne/GameUnionTechnologyOne.h"

#include "game/Gameplayerinfo/GameUnion.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/tables/Catalogue.h"
#include "game/tables/Levels.h"

namespace {

std::string skillIcon(int skill) {
    if (skill == 9) return "item_buff_damage_plus.png";
    if (skill == 10) return "item_buff_damage_reduce.png";
    // Numbers are padded to two digits: skill 3 gives skill_03.png.
    return formatText("skill_%02d.png", skill);
}

}  // namespace

int GameUnionTechnologyOne::getUnionTechnologyInfobyNumber(int skill, int allianceLevel, int skillLevel,
                                                           int skillPoints) {
    *this = {};
    // Number 0 has to pass this test; skills count from 1, so the number of rows is itself a valid
    // skill.
    if (skill < 0 || skill > UnionSkillLib.rows()) return -1;
    number = skill;
    level = skillLevel;
    points = skillPoints;
    maximumLevel = kHighestLevel;
    bool canRise = level < maximumLevel;
    if (number == 0) {
        description = gameText("allianceTipDes1");
        icon = "bldg_zhi_hui_zhong_xin.png";
        pointsNeeded = AllianceLevelTable(level);
        isUpgradable = canRise;
        isAllianceReady = true;
        return 0;
    }
    nameKey = UnionSkillLib.text(number - 1, UnionSkillLib.nameKey);
    description = UnionSkillLib.text(number - 1, UnionSkillLib.descriptionKey);
    icon = skillIcon(number);
    pointsNeeded = canRise ? AllianceSkillExpTable(number, level) : 0;
    // A skill has to stay below the alliance's level before it can rise: in an alliance of level
    // 4, a skill at 3 can go up and one at 4 cannot.
    isUpgradable = canRise && level < allianceLevel;
    allianceLevelNeeded = UnionSkillLib.number(number - 1, UnionSkillLib.allianceLevel);
    isAllianceReady = allianceLevel >= allianceLevelNeeded;
    return 0;
}
