#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/UI/Main/MainMap.h"
#include "game/UI/Main/MainMapLayer_all.h"
#include "game/UI/Shared/BuildingScreen.h"
#include "game/UI/Shared/Err1Bar.h"
#include "game/UI/Shared/ReplyListener.h"
#include "game/core/GameLockNotifyPool.h"
#include "game/core/GameQenHelper.h"
#include "game/core/HelperX.h"
#include "game/core/Notifications.h"
#include "game/core/OneOf.h"
#include "game/net/GameSysLoginInfo.h"
#include "game/rules/Refusals.h"

// A refused request may still have changed the player: a job that ended meanwhile, a shop that is over.
void MainMapLayer_all::netReturnErrorToMainMapAll(const Payload& payload) {
    ServerReply refusal(payload.dict());
    const std::string &id = refusal.id, &code = refusal.code;
    GameLockNotifyPool::sharedGameLockNotifyPool()->addNotifyMsg(notification::mainLock, "0");
    HelperX::gameCCLog("显示层收到网络错误返回:[%s]交易 errorcode[%s]", id, code);
    if (isOneOf(id, refusal::kProductionIds) && isOneOf(code, refusal::kProductionCodes))
        productionRefused(refusal);
    showChanges(refusal);
    ReplyListener::tell(*this, &ReplyListener::requestRefused, refusal);
    if (id != "01" && code != "4" && code != "5") showError(GameQenHelper::errorText(refusal.values));
}

// One popup at a time; what else goes wrong meanwhile waits for the notice strip.
void MainMapLayer_all::showError(const std::string& text) {
    if (getChildByTag(kTagErrNotice))
        netReturnMsgToMainMapAll(text);
    else
        ::showNotice(this, text, kNoticePlain, 9998, kTagErrNotice);
}

void MainMapLayer_all::productionRefused(const ServerReply& refusal) {
    refreshBuildings();
    if (refusal.id.starts_with('3')) {
        readSelectedBuilding();
        refreshBuildingScreen(true);
    }
    redrawProduction(refusal.id, &BuildingScreen::catchUp);
}

// --- The building that the player opened last

// As it is now. A plot that waits for its factory keeps the kind that was chosen for it.
void MainMapLayer_all::readSelectedBuilding() {
    m_bReplyRefresh = true;
    auto* building = GamePlayerBuildingOne::sharedGamePlayerBuildingOne();
    const int number = building->number;
    if (number < 1 || number > GamePlayerBuildingInfo::kBuildings) return;
    const int level = GamePlayerInfo::sharedGamePlayerInfo()->playerBuildingInfo.levelOf(number);
    if (level == 0 && building->isDemolishable)
        building->getOneBuildingInfobyType(number, building->type);
    else
        building->getOneBuildingInfobyNumber(number);
}

bool MainMapLayer_all::refreshBuildings() {
    if (!areBarsVisible()) return false;
    if (m_bReplyRefresh) {
        HelperX::gameCCLog("其他交易完成正在执行刷新，不再执行人物信息栏刷新");
        return false;
    }
    readSelectedBuilding();
    refreshBuildingScreen(false);
    return true;
}

void MainMapLayer_all::redrawBuildingScreen(int number, void (BuildingScreen::*redraw)()) {
    if (auto* screen = dynamic_cast<BuildingScreen*>(getChildByTag(kTagBuildingScreen + number)))
        (screen->*redraw)();
}

// Requests that begin with 5 build ships, those with 6 items.
void MainMapLayer_all::redrawProduction(std::string_view id, void (BuildingScreen::*redraw)()) {
    if (id.starts_with('6')) {
        HelperX::gameCCLog("刷新制造中心");
        redrawBuildingScreen(GamePlayerBuildingInfo::kWorkshop, redraw);
    }
    if (!id.starts_with('5')) return;
    const int building = GamePlayerBuildingOne::sharedGamePlayerBuildingOne()->number;
    if (buildingPlace(building) == BuildingPlace::Yard && building != GamePlayerBuildingInfo::kWorkshop) {
        HelperX::gameCCLog("刷新船坞 %d", building);
        redrawBuildingScreen(building, redraw);
    }
    if (building == GamePlayerBuildingInfo::kShipyard) tellGuide(GuideEvent::ShipsOrdered);
}

void MainMapLayer_all::closeBuildingScreen(int number) {
    MainMapRefresh(kMapRestore);
    removeChildByTag(kTagBuildingScreen + number);
}

// The screen of a new building closes when its construction has begun, and the guide may go on.
void MainMapLayer_all::refreshBuildingScreen(bool guides) {
    const GamePlayerBuildingOne& building = *GamePlayerBuildingOne::sharedGamePlayerBuildingOne();
    const BuildingPlace place = buildingPlace(building.number);
    if (!getChildByTag(kTagBuildingScreen + building.number)) return;
    if (place == BuildingPlace::None) return HelperX::gameCCLog("没有建筑升级");
    if (building.level != 0) return redrawBuildingScreen(building.number, &BuildingScreen::catchUp);
    HelperX::gameCCLog("close");
    if (!building.isBusy) return;
    closeBuildingScreen(building.number);
    if (!guides) return;
    if (place == BuildingPlace::Yard) tellGuide(GuideEvent::BuildingBegun);
    if (place == BuildingPlace::Plot) tellGuide(GuideEvent::FactoryBegun);
}
