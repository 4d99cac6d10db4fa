/*
 * Shows one building in the commander's list and starts, hastens, cancels or explains the work on
 * it. The row's tag carries the building's number, so the tag must be set before
 * RefreshBuildingBar runs. Drawing loads a model of its own, while the raise and finish buttons
 * load the shared one just before they act.
 */
#include "game/UI/Commander/BuildingBar.h"

#include "game/GamePlatFun/GameEngine/GameBaseClass/UIhelper.h"
#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/UI/Shared/BuildingWork.h"
#include "game/UI/Shared/Cards.h"
#include "game/UI/Shared/Screen.h"

namespace {

// Into the shared model, on which requests act.
const GamePlayerBuildingOne& choose(int number) {
    // The reference leads to the one shared object, so a later call with another number changes
    // what an earlier caller holds.
    GamePlayerBuildingOne& building = *GamePlayerBuildingOne::sharedGamePlayerBuildingOne();
    building.getOneBuildingInfobyNumber(number);
    return building;
}

}  // namespace

void BuildingBar::bind(LayoutBinder& layout) {
    _face.bind(layout, {.picture = "building_logo",
                        .title = "building_name",
                        .number = "building_level",
                        .note = "BoxTime",
                        .button = "_update"});
    _job.bind(layout, {.bar = "BoxProgressbg", .waiting = "", .finish = "_acceleratedate", .quit = "_quit"});
    layout.member("BoxTimeImg", _clock);
    layout.handler("BoxUpdateButton", &BuildingBar::BoxUpdateButton);
    layout.handler("BoxAcceleratedateButton", &BuildingBar::BoxAcceleratedateButton);
    layout.handler("BoxquitButton", &BuildingBar::BoxquitButton);
    layout.handler("BoxInformationButton", &BuildingBar::BoxInformationButton);
}

void BuildingBar::RefreshBuildingBar() {
    // Drawing must not touch the shared model, or refreshing a row would switch the building that
    // a request is about.
    GamePlayerBuildingOne building;
    building.getOneBuildingInfobyNumber(number());
    // At most one of raise and work is on offer: a busy building is not idle, and one at its
    // maximum level has nothing to rise to.
    const bool canRise = building.isIdle && building.level < building.maximumLevel;
    _face.show(building, UIhelper::sharedUIhelper()->getUitime(building.upgradeSeconds));
    _face.showNumber(std::to_string(building.level));
    _face.offer("upgradeBuild", building.needs);
    _job.show(building.isBusy, building.upgradeSeconds, building.secondsLeft);
    showWhen(canRise, {_face.button, _face.note});
    showWhen(canRise && isMet(building.needs), {_clock});
    // What is missing begins where the clock would stand.
    const float left = _clock->isVisible() ? _clock->position().x + 16 : _face.title->position().x;
    _face.note->setPosition(left, _face.note->position().y);
}

void BuildingBar::BoxUpdateButton(Node*, int) {
    playClick();
    // raiseBuilding is given no number, so the building has to be chosen first.
    choose(number());
    raiseBuilding(this, {{1, "cannotGetServerAddress"},
                         {2, "index nowBuilding is have"},
                         {3, "resource limit"},
                         {4, "not enough director"},
                         {kOtherResult, ""}});
}

void BuildingBar::BoxAcceleratedateButton(Node*, int) {
    playClick();
    askToFinish(this, 31, choose(number()).secondsLeft, kTagNotice, number());
}

void BuildingBar::BoxquitButton(Node*, int) {
    playClick();
    // The number travels with the question, and the shared model is left alone until there is an
    // answer.
    askQuestion(screenAround(this), 32, gameText("BuildBoard_cancel_prompt"), {.z = 90, .tag = kTagNotice},
                {.m_iSelectArg = number()});
}

void BuildingBar::BoxInformationButton(Node*, int) {
    playClick();
    // The number is copied and the building loaded anew at each call, so the text follows the
    // work. While work goes on, no needs are listed.
    ThingInfo::open(this, [number = number()] {
        GamePlayerBuildingOne building;
        building.getOneBuildingInfobyNumber(number);
        return ThingInfo::Text{building, building.isBusy ? Needs{} : building.needs};
    });
}
