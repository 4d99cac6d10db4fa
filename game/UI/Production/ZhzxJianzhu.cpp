#include "game/UI/Production/ZhzxJianzhu.h"

#include "game/GamePlatFun/GameEngine/GameBaseClass/UIhelper.h"
#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/UI/Production/BoxParameter_Layer.h"
#include "game/UI/Shared/BuildingWork.h"
#include "game/UI/Shared/Screen.h"

void ZhzxJianzhu::bind(LayoutBinder& layout) {
    _face.bind(layout, {.picture = "Box3Logo", .title = "Box3LogoName", .note = "Box3Detailed"});
    layout.member("Box3Time", _time);
    layout.member("Box3TimeLogo", _clock);
    layout.member("Box3Notice", _notice);
    layout.member("_Box3BuildButton", _build);
    layout.member("_Box3UpgradeButton", _upgrade);
    _job.bind(layout, kBuildingJob);
    layout.handler("Box3BuildButton", &ZhzxJianzhu::Box3BuildButton);
    layout.handler("Box3UpgradeButton", &ZhzxJianzhu::Box3UpgradeButton);
    layout.handler("Box3AccelerateButton", &ZhzxJianzhu::Box3AccelerateButton);
    layout.handler("Box3QuitButton", &ZhzxJianzhu::Box3QuitButton);
}

void ZhzxJianzhu::onNodeLoaded() { BuildRefresh(); }

void ZhzxJianzhu::BuildRefresh() {
    const GamePlayerBuildingOne& building = *GamePlayerBuildingOne::sharedGamePlayerBuildingOne();
    const bool isHighest = building.level >= building.maximumLevel;
    HelperX::gameCCLog(building.isBusy ? "正在升级中" : "不在升级中");
    _face.show(building, building.description);
    showWhen(building.isIdle && building.level == 0, {_build});
    showWhen(building.isIdle && building.level > 0 && !isHighest, {_upgrade});
    _job.show(building.isBusy, building.upgradeSeconds, building.secondsLeft);
    showWhen(isHighest, {_notice});
    showWhen(!isHighest, {_time, _clock});
    _time->setText(UIhelper::sharedUIhelper()->getUitime(building.upgradeSeconds));
    const ButtonLook look = isMet(building.needs) ? ButtonLook::Acts : ButtonLook::Waits;
    paint(_build.get(), look);
    paint(_upgrade.get(), look);
    if (isHighest)
        removeChildByTag(BoxParameter_Layer::kTag);
    else if (auto* needs = childByTag<BoxParameter_Layer>(BoxParameter_Layer::kTag))
        needs->refreshParameter();
}

void ZhzxJianzhu::Box3BuildButton(Node*, int) {
    playClick();
    raiseBuilding(this,
                  {{2, "index nowBuilding is have"}, {3, "resource limit"}, {4, "not enough director"}});
}

void ZhzxJianzhu::Box3UpgradeButton(Node* sender, int event) { Box3BuildButton(sender, event); }

void ZhzxJianzhu::Box3AccelerateButton(Node*, int) {
    playClick();
    const int number = GamePlayerBuildingOne::sharedGamePlayerBuildingOne()->number;
    GamePlayerBuildingOne building;  // as it is now
    building.getOneBuildingInfobyNumber(number);
    askToFinish(this, 31, building.secondsLeft, kTagNotice, number);
}

void ZhzxJianzhu::Box3QuitButton(Node*, int) {
    playClick();
    askQuestion(screenAround(this), 32, gameText("BuildBoard_cancel_prompt"), {.z = 99, .tag = kTagNotice},
                {.m_iSelectArg = GamePlayerBuildingOne::sharedGamePlayerBuildingOne()->number});
}
