#include <algorithm>
#include <cstdlib>
#include <initializer_list>

#include "engine/scene/Director.h"
#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/UI/Main/CharacterBar.h"
#include "game/UI/Main/MainMapLayer_all.h"
#include "game/UI/Start/SetInvitation.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/core/GameLockNotifyPool.h"
#include "game/core/HelperX.h"
#include "game/core/Notifications.h"
#include "game/net/GameSysLoginInfo.h"

namespace {

bool isOneOf(std::string_view id, std::initializer_list<std::string_view> ids) {
    return std::find(ids.begin(), ids.end(), id) != ids.end();
}

void unlock(std::string_view command) {
    GameLockNotifyPool::sharedGameLockNotifyPool()->addNotifyMsg(notification::mainLock, command);
}

// What comes by the long connection while a request may be waiting.
bool leavesLock(std::string_view id) {
    return isOneOf(id, {"888", "90", "91", "92", "93", "94", "95", "96", "98", "99"});
}
bool isChat(std::string_view id) { return isOneOf(id, {"92", "93", "96"}); }

// What the maps show of a reply. A reply may stand in several rows.
enum Refresh { Buildings = 1, Ships = 2, Plots = 4, Hud = 8 };
struct RefreshRow {
    std::initializer_list<std::string_view> ids;
    int parts;
};
const RefreshRow kRefreshes[] = {
    {{"30", "31", "32"}, Buildings | Plots},
    {{"33"}, Plots},
    {{"34", "36"}, Buildings | Ships | Plots},
    {{"40", "41", "42", "50", "51", "52", "60", "61", "62"}, Buildings},
    {{"51", "80", "81", "82", "85", "B9", "C1", "C4", "D2"}, Ships},
    {{"C1"}, Hud},
};

}  // namespace

// The reply has changed the player model already; here the open screens catch up.
void MainMapLayer_all::netReturnNotifyToMainMapAll(const Payload& payload) {
    const Dict& reply = payload.dict();
    const std::string& id = reply.get("_Net_TransType");
    if (!leavesLock(id)) {
        HelperX::gameCCLog(true, "显示层收到网络返回");
        HelperX::gameCCLog(true, "_Net_TransType:[%s]", id);
        unlock("0");
    }
    if (id == "888") paymentResult(reply);
    if (id == "970") HelperX::gameCCLog(true, "显示层收到退出信号");
    if (id == "444" || id == "970") return backToLogin();
    if (id == "97") {
        HelperX::gameCCLog(true, "显示层收到网络踢下线消息");
        onCreateErrNode(gameText("idCollision", ""), 97);
    }
    if (id == "27") HelperX::gameCCLog(true, "心跳包");
    if (id == "9B") crystalsCredited(reply);
    if (id == "33") buildingDestroyed();
    if (id == "14") SetInvitation::codeAccepted(this);
    if (isOneOf(id, {"31", "41", "51", "61"}))
        NotificationCentre::sharedNotificationCentre()->postNotification(notification::mainPrompt,
                                                                         gameText("jobDown", ""));
    if (isOneOf(id, {"22", "30", "31", "32", "33", "34", "36"})) {
        readSelectedBuilding();
        refreshBuildingScreen();
    }

    m_bReplyRefresh = false;
    refreshMaps(id);
    if (isChat(id)) return;
    if (isPortVisible() || isPlanetVisible())
        refreshHud();
    else
        m_bHudDirty = true;
    if (areBarsVisible())
        refreshMenu();
    else
        m_bMenuDirty = true;
}

void MainMapLayer_all::refreshMaps(std::string_view id) {
    int parts = id == "22" ? Buildings | Ships | Plots : 0;
    for (const RefreshRow& row : kRefreshes)
        if (isOneOf(id, row.ids)) parts |= row.parts;
    if (parts & Ships) refreshPortShips();
    if (parts & Buildings) refreshPortBuildings();
    if (parts & Plots) refreshPlanet();
    if (parts & Hud) m_bHudDirty = true;
}

void MainMapLayer_all::paymentResult(const Dict& reply) {
    unlock("CZUNLOCK");
    const std::string& result = reply.get("retData");
    const int reason = std::atoi(result.c_str());
    std::string key = "cost_fail1";
    if (result == "Success")
        key = "cost_success1";
    else if (reason >= 1 && reason <= 4)
        key = formatText("netretcode_Pay_ERR_%d", reason);
    netReturnMsgToMainMapAllNow(gameText(key));
}

void MainMapLayer_all::crystalsCredited(const Dict& reply) {
    HelperX::gameCCLog(true, "显示层收到充值到账消息");
    if (CharacterBar* bar = characterBar(); bar && m_bHudDirty) bar->RefreshResourceInfo();
    const std::vector<std::string> pieces = HelperX::splitString(reply.get("_RetStr"), "|");
    const int crystals = pieces.size() > 1 ? std::atoi(pieces[1].c_str()) : 0;
    onCreateErrNode(formatText("%s%d%s", gameText("cost_success1"), crystals, gameText("award_7")), 1);
}

// The screen of a factory closes with it.
void MainMapLayer_all::buildingDestroyed() {
    HelperX::gameCCLog(true, "拆除建筑");
    auto* building = GamePlayerBuildingOne::sharedGamePlayerBuildingOne();
    building->getOneBuildingInfobyNumber(building->number);
    if (building->number < GamePlayerBuildingInfo::kFirstPlot || building->number > kLastPlotNumber) return;
    MainMapRefresh(kMapRestore);
    removeChildByTag(kTagBuildingScreen + building->number);
}

void MainMapLayer_all::backToLogin() {
    cleanNotify();
    cleanButtonNotify();
    GameSysLoginInfo::sharedGameSysLoginInfo()->m_bSdkReLogin = true;
    auto scene = Scene::create();
    if (Ref<Node> home = GameCCBIHelper::sharedGameCCBIHelper()->getCCBNodeWithCCBIFile("HomeLayer.ccbi", scene.get()))
        scene->addChild(home.get());
    Director::sharedDirector()->replaceScene(scene);
}
