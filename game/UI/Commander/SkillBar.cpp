/*
 * Shows one skill as a row, explains it on a tap and sends the request to raise it. The node's tag
 * gives the number, and skillOf looks the skill up afresh each time it is needed. The row and its
 * explanation both take their requirements from needsOf, so they agree.
 */
#include "game/UI/Commander/SkillBar.h"

#include "engine/input/TouchDispatcher.h"
#include "game/GameplayerOne/GamePlayerSkillOne.h"
#include "game/UI/Shared/Cards.h"
#include "game/UI/Shared/Screen.h"
#include "game/tables/ItemIds.h"

namespace {

GamePlayerSkillOne skillOf(int number) {
    // The lookup works on a copy, so the shared object does not change with each row that is
    // drawn.
    GamePlayerSkillOne skill = *GamePlayerSkillOne::sharedGamePlayerSkillOne();  // with the medals
    skill.getOneskillInfobyNumber(number);
    return skill;
}

// For the next level; nothing at the highest one.
Needs needsOf(const GamePlayerSkillOne& skill) {
    // An empty list means that there is no next level to ask anything for.
    if (skill.level >= skill.maximumLevel) return {};
    return {{"commanderLevel", skill.levelNeeded, skill.commanderLevel},
            {"sample_prop_name_2021", skill.medalsNeeded, skill.medals}};
}

}  // namespace

void SkillBar::bind(LayoutBinder& layout) {
    _face.bind(layout, {.picture = "skill_logo",
                        .title = "skill",
                        .number = "skill_level",
                        .note = "skill_directions",
                        .button = "skill_update"});
    layout.handler("SkillInfoButton", &SkillBar::SkillInfoButton);
    layout.handler("SkillUpdateButton", &SkillBar::SkillUpdateButton);
}

void SkillBar::RefreshSkillBar() {
    const GamePlayerSkillOne skill = skillOf(number());
    _face.show(skill, skill.effectLine);
    _face.showNumber(std::to_string(skill.level));
    _face.offerFor({RewardKind::Item, itemId::kMedal, skill.medalsNeeded}, "raise", needsOf(skill));
    // At the highest level the button goes away altogether.
    _face.button->setVisible(skill.level < skill.maximumLevel);
}

void SkillBar::SkillInfoButton(Node*, int) {
    playClick();
    // The function keeps the number, not the skill, so each call reads the present level and
    // requirements.
    ThingInfo::open(this, [number = number()] {
        GamePlayerSkillOne skill = skillOf(number);
        skill.name = gameText("tip_skillName", skill.name, skill.level);
        return ThingInfo::Text{skill, needsOf(skill)};
    });
}

void SkillBar::SkillUpdateButton(Node*, int) {
    playClick();
    TouchDispatcher::sharedTouchDispatcher()->expectMoreTaps();
    constexpr int kMedalsShort = 3, kNoticeMedals = 886;
    const int result = GameSysLoginInfo::sharedGameSysLoginInfo()->CommerderSkillUpdate(number());
    showResult(screenAround(this), result,
               {{2, "netretcode_36"}, {kMedalsShort, "netretcode_23"}, {kOtherResult, "netretcode_Other"}},
               result == kMedalsShort ? kNoticeMedals : kNoticePlain);
}
