#include <algorithm>
#include <initializer_list>

#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/UI/Main/MainMapLayer_all.h"
#include "game/UI/Shared/Err1Bar.h"
#include "game/core/GameLockNotifyPool.h"
#include "game/core/GameQenHelper.h"
#include "game/core/HelperX.h"
#include "game/core/Notifications.h"
#include "game/net/GameSysLoginInfo.h"

namespace {

constexpr int kShipyard = 11;

bool isOneOf(std::string_view text, std::initializer_list<std::string_view> texts) {
    return std::find(texts.begin(), texts.end(), text) != texts.end();
}

bool isProduction(std::string_view id) {
    return isOneOf(id, {"30", "31", "32", "33", "34", "36", "40", "41", "42", "50", "51", "52", "60", "61", "62"});
}

enum class BuildingPlace { None, Port, Yard, Plot };
BuildingPlace placeOf(int building) {
    if (building >= 1 && building <= 5) return BuildingPlace::Port;
    if (building == 6 || building == 7 || (building >= 11 && building <= 13)) return BuildingPlace::Yard;
    if (building >= GamePlayerBuildingInfo::kFirstPlot && building <= kLastPlotNumber) return BuildingPlace::Plot;
    return BuildingPlace::None;
}

}  // namespace

// A refused request may still have changed the player: a job that ended meanwhile, a shop that is over.
void MainMapLayer_all::netReturnErrorToMainMapAll(const Payload& payload) {
    const Dict& error = payload.dict();
    const std::string& code = error.get("_Net_RetCode");
    const std::string& id = error.get("_Net_TransType");
    GameLockNotifyPool::sharedGameLockNotifyPool()->addNotifyMsg(notification::mainLock, "0");
    HelperX::gameCCLog(true, "显示层收到网络错误返回:[%s]交易 errorcode[%s]", id, code);
    if (id == "01" || code == "4" || code == "5") return;
    if (code == "D6") {  // the server says why
        const std::string& reason = error.get("retData");
        return showError(reason.empty() || reason == "D6" ? GameQenHelper::getNetErrorCode(code) : reason);
    }

    if (id == "A1" && isOneOf(code, {"25", "26", "27"})) {
        refreshPortShips();
        if (m_bMenuDirty) refreshMenu();
    } else if (isProduction(id) && isOneOf(code, {"01", "03", "06", "11"})) {
        refreshAfterProductionError(id);
    } else if (isOneOf(code, {"01", "12"})) {
        if (isPortVisible() || isPlanetVisible())
            refreshHud();
        else
            m_bHudDirty = true;
        if (m_bMenuDirty) refreshMenu();
    }
    showError(GameQenHelper::getNetErrorCode(code));
}

// One popup at a time; what else goes wrong meanwhile waits for the notice strip.
void MainMapLayer_all::showError(const std::string& text) {
    if (getChildByTag(kTagErrNotice))
        netReturnMsgToMainMapAll(text);
    else
        ::showNotice(this, text, kNoticePlain, 9998, kTagErrNotice);
}

void MainMapLayer_all::refreshAfterProductionError(std::string_view id) {
    if (areBarsVisible()) {
        if (m_bReplyRefresh) {
            HelperX::gameCCLog(true, "其他交易完成正在执行刷新，不再执行人物信息栏刷新");
        } else {
            readSelectedBuilding();
            refreshBuildingScreen();
            refreshPortShips();
            refreshPortBuildings();
            refreshPlanet();
        }
    }
    const int building = GamePlayerBuildingOne::sharedGamePlayerBuildingOne()->number;
    if (id.starts_with('3')) {
        readSelectedBuilding();
        const bool closed = refreshBuildingScreen();
        if (closed && placeOf(building) == BuildingPlace::Yard && m_iGuideStep == 2) {
            HelperX::gameCCLog(true, "进入引导第 3 步");
            m_iGuideStep = 3;
        }
        if (closed && placeOf(building) == BuildingPlace::Plot &&
            (m_iGuideStep == 23 || m_iGuideStep == 26 || m_iGuideStep == 29)) {
            if (Node* guide = getChildByTag(kTagGuide2)) guide->setVisible(true);
            GameSysLoginInfo::sharedGameSysLoginInfo()->UserSetGuideStep(31);
        }
    }
    if (id.starts_with('5') && building == kShipyard && m_iGuideStep == 7) {
        HelperX::gameCCLog(true, "进入引导第 8 步");
        m_iGuideStep = 8;
    }
    if (m_bMenuDirty) refreshMenu();
}

// The building that the player opened last, as it is now. A plot that waits for its factory keeps the kind that
// was chosen for it.
void MainMapLayer_all::readSelectedBuilding() {
    m_bReplyRefresh = true;
    auto* building = GamePlayerBuildingOne::sharedGamePlayerBuildingOne();
    const int number = building->number;
    if (number < 1 || number > kLastPlotNumber) return;
    const int level = GamePlayerInfo::sharedGamePlayerInfo()->playerBuildingInfo.levelOf(number);
    if (level == 0 && building->isDemolishable)
        building->getOneBuildingInfobyType(number, building->type);
    else
        building->getOneBuildingInfobyNumber(number);
}

// The screen of a new building closes when its construction has begun; true then.
bool MainMapLayer_all::refreshBuildingScreen() {
    const GamePlayerBuildingOne& building = *GamePlayerBuildingOne::sharedGamePlayerBuildingOne();
    const BuildingPlace place = placeOf(building.number);
    Node* screen = getChildByTag(kTagBuildingScreen + building.number);
    if (!screen || place == BuildingPlace::None) return false;
    if (building.level != 0) {
        if (auto* shown = dynamic_cast<BuildingScreen*>(screen)) shown->BuildRefresh();
        return false;
    }
    if (!building.isBusy) return false;
    HelperX::gameCCLog(true, "close");
    (place == BuildingPlace::Plot ? m_bPlanetDirty : m_bPortDirty) = true;
    MainMapRefresh(kMapRestore);
    screen->removeFromParent();
    return true;
}
