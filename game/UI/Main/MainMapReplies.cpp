#include <functional>
#include <initializer_list>
#include <utility>

#include "engine/input/TouchDispatcher.h"
#include "engine/scene/Director.h"
#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/UI/Main/CharacterBar.h"
#include "game/UI/Main/MainMap.h"
#include "game/UI/Main/MainMapLayer_all.h"
#include "game/UI/Shared/BuildingScreen.h"
#include "game/UI/Shared/FightShow.h"
#include "game/UI/Shared/ReplyListener.h"
#include "game/UI/Shared/RewardViews.h"
#include "game/UI/Shared/Screen.h"
#include "game/core/GameLockNotifyPool.h"
#include "game/core/Notifications.h"
#include "game/core/OneOf.h"
#include "game/rules/Contents.h"

namespace {

using Ids = std::initializer_list<std::string_view>;

void unlock(std::string_view command) {
    GameLockNotifyPool::sharedGameLockNotifyPool()->addNotifyMsg(notification::mainLock, command);
}

// What comes by the long connection while a request may be waiting.
const Ids kLeavesLock = {"888", "90", "91", "92", "93", "94", "95", "96", "98", "99"};

// Letters that are sent or deleted leave a word in the notice strip.
void tellOfLetters(const ServerReply& reply) {
    std::string_view key = "clear_email_fight";
    if (reply.id == "F4") key = "email_send_sucess";
    if (reply.id == "EJ") key = "alliance_scene_email_send_success";
    if (reply.id == "F5" && reply.asked.m_iTransArg1 == 1) key = "clear_email_normal";
    if (reply.id == "F5" && reply.asked.m_iTransArg1 == 3) key = "clear_email_send";
    NotificationCentre::sharedNotificationCentre()->postNotification(notification::mainPrompt, gameText(key));
}

// What was drawn, taken or redeemed shows in a popup of its own.
void rewardsArrived(const ServerReply& reply) {
    const std::string& body = reply.values.get("_Net_Ret_BodyContent");
    constexpr std::size_t kDraw = 1, kPlace = 2;                           // in the reply to a draw
    if (reply.id == "B4") showPrize(loginReward(player(), 0).front(), 1);  // the day's pay: reputation alone
    if (reply.id == "BA")
        showRewards(loginReward(player(), readNumber(body)), gameText("daily_lotto_tip_10"));
    if (reply.id == "C3")
        showRewards(rewardsOfCode(body), joinText({gameText("Collection_gifts_successful"),
                                                   gameText("Collection_gifts_notice"), gameText("award")},
                                                  "\n"));
    if (reply.id == "C4") showRewards(firstRechargeReward(), gameText("daily_lotto_tip_10"));
    if (reply.id == "C7") showRewards(rewardsOfNotice(body), gameText("netretcode_CM"));
    if (reply.id == "C1" && body.size() > 4) {
        const int draw = body[kDraw] - '0';
        showPrize(prizeAt(draw, readNumber(body.substr(kPlace, 3))), draw);
    }
}

// Which of the draws' chests looks like the item.
int chestLike(int item) {
    const std::string picture = thingOf({RewardKind::Item, item, 1}).icon;
    if (picture == "item_baoxiang_04.png") return 1;
    return picture == "item_baoxiang_09.png" ? 3 : 2;
}

// What was inside. A crate that holds one thing is named after it.
void chestOpened(const ServerReply& reply) {
    const int item = reply.asked.m_iTransArg1;
    const Contents contents = contentsOf(item);
    if (contents.isOneOfThem) return showPrize(contents.rewards[readNumber(reply.text)], chestLike(item));
    if (contents.rewards.size() > 1)
        showRewards(contents.rewards, gameText(formatText("sample_prop_name_%d", item)));
}

template <GuideEvent event>
void guideHears(MainMapLayer_all& scene, const ServerReply&) {
    scene.tellGuide(event);
}

}  // namespace

// The reply has changed the player model already; here the open screens catch up.
void MainMapLayer_all::netReturnNotifyToMainMapAll(const Payload& payload) {
    // What the scene itself does; screens listen for themselves. Every row that names the reply runs, in this
    // order.
    struct Row {
        Ids ids;
        std::function<void(MainMapLayer_all&, const ServerReply& reply)> refresh;
    };
    static const Row kRows[] = {
        {{"888"}, &MainMapLayer_all::paymentResult},
        {{"444", "970"}, [](MainMapLayer_all& scene, const ServerReply&) { scene.backToLogin(); }},
        {{"97"}, &MainMapLayer_all::kicked},
        {{"27"}, [](MainMapLayer_all&, const ServerReply&) { HelperX::gameCCLog("心跳包"); }},
        {{"9B"}, &MainMapLayer_all::crystalsCredited},
        {{"33"}, &MainMapLayer_all::buildingDestroyed},
        {{"31", "41", "51", "61"}, &MainMapLayer_all::jobFinished},
        {{"22"}, &MainMapLayer_all::timedRefresh},
        {{"30"}, &MainMapLayer_all::orderSettled},
        {{"32"}, &MainMapLayer_all::buildingGivenUp},
        {{"B4", "BA", "C1", "C3", "C4", "C7"},
         [](MainMapLayer_all&, const ServerReply& reply) { rewardsArrived(reply); }},
        {{"63", "65"}, [](MainMapLayer_all&, const ServerReply& reply) { chestOpened(reply); }},
        {{"78"}, &MainMapLayer_all::friendsArrived},
        {{"F4", "F5", "EJ"}, [](MainMapLayer_all&, const ServerReply& reply) { tellOfLetters(reply); }},
        {{"C5"}, &MainMapLayer_all::prizesWait},
        {{"9C"}, &MainMapLayer_all::systemMessage},
        {{"9D"}, &MainMapLayer_all::chatStopped},
        {{"A1"}, guideHears<GuideEvent::TaskRewarded>},
        {{"63", "65"}, guideHears<GuideEvent::ItemUsed>},
        {{"25"}, &MainMapLayer_all::guideStepStored},
        {{"D2", "EF", "G3"},
         [](MainMapLayer_all&, const ServerReply&) { showFight(*GameFightOne::sharedGameFightOne()); }},
    };

    ServerReply reply(payload.dict());
    const std::string& id = reply.id;
    if (!isOneOf(id, kLeavesLock)) {
        HelperX::gameCCLog("显示层收到网络返回");
        HelperX::gameCCLog("_Net_TransType:[%s]", id);
        if (!GameSysLoginInfo::sharedGameSysLoginInfo()->isPlayerWaiting()) unlock("0");
    }
    for (const Row& row : kRows)
        if (isOneOf(id, row.ids)) row.refresh(*this, reply);
    showChanges(reply);
    tellScreens(reply);
}

// Lists that a screen asks for now and then are made anew, too. What the player waits for, he sees at once.
void MainMapLayer_all::tellScreens(const ServerReply& reply) {
    if (!reply.isUnawaited() || !TouchDispatcher::sharedTouchDispatcher()->isPressing())
        return ReplyListener::tell(*this, &ReplyListener::replyArrived, reply);
    m_lateReplies.push_back(reply);
    schedule(&MainMapLayer_all::showLateChanges, 0);
}

// Each part when it is on screen, else when it comes up next. What is made anew under a finger would take its
// tap away: it waits until the finger is up.
void MainMapLayer_all::showChanges(ServerReply& reply) {
    if (TouchDispatcher::sharedTouchDispatcher()->isPressing()) {
        if (!m_lateChanges) m_lateChanges = reply;
        return schedule(&MainMapLayer_all::showLateChanges, 0);
    }
    reply.changes = m_shown.catchUp(reply.day());
    if (reply.changes.none()) return;
    if (reply.changed(Part::Ships)) refreshPortShips();
    if (reply.changed(Part::Arena)) showArenaSign();
    if (reply.changed(Part::Buildings, Part::Work, Part::Alliance)) refreshPortBuildings();
    if (reply.changed(Part::Buildings, Part::Work)) refreshPlanet();
    if (reply.changed(Part::Buildings, Part::Work, Part::Technologies, Part::Resources, Part::Items,
                      Part::Ships))
        refreshBuildingScreen(reply);
    if (isPortVisible() || isPlanetVisible())
        refreshHud();
    else
        m_bHudDirty = true;
    if (areBarsVisible())
        refreshMenu();
    else
        m_bMenuDirty = true;
    ReplyListener::tell(*this, &ReplyListener::playerChanged, reply);
}

void MainMapLayer_all::showLateChanges(float) {
    if (TouchDispatcher::sharedTouchDispatcher()->isPressing()) return;
    unschedule(&MainMapLayer_all::showLateChanges);
    if (auto reply = std::exchange(m_lateChanges, std::nullopt)) showChanges(*reply);
    for (const ServerReply& reply : std::exchange(m_lateReplies, {})) tellScreens(reply);
}

// What a boost has added to the player ends with it.
void MainMapLayer_all::watchBoosts(float) {
    if (!m_shown.hasBoostEnded()) return;
    player().Calculated_on_basic_data();
    ServerReply nobodys{Dict()};
    showChanges(nobodys);
}

void MainMapLayer_all::paymentResult(const ServerReply& reply) {
    unlock("CZUNLOCK");
    const int reason = readNumber(reply.text);
    std::string key = "cost_fail1";
    if (reply.text == "Success")
        key = "cost_success1";
    else if (reason >= 1 && reason <= 4)
        key = formatText("netretcode_Pay_ERR_%d", reason);
    netReturnMsgToMainMapAllNow(gameText(key));
}

void MainMapLayer_all::kicked(const ServerReply&) {
    HelperX::gameCCLog("显示层收到网络踢下线消息");
    onCreateErrNode(gameText("idCollision", ""), kNoticeKicked);
}

void MainMapLayer_all::crystalsCredited(const ServerReply& reply) {
    HelperX::gameCCLog("显示层收到充值到账消息");
    if (CharacterBar* bar = characterBar(); bar && m_bHudDirty) bar->RefreshResourceInfo();
    const std::vector<std::string> pieces = HelperX::splitString(reply.text, "|");
    const int crystals = pieces.size() > 1 ? readNumber(pieces[1]) : 0;
    onCreateErrNode(formatText("%s%d%s", gameText("cost_success1"), crystals, gameText("award_7")), 1);
}

// The screen of a factory closes with it.
void MainMapLayer_all::buildingDestroyed(const ServerReply&) {
    HelperX::gameCCLog("拆除建筑");
    auto* building = GamePlayerBuildingOne::sharedGamePlayerBuildingOne();
    const int number = building->number;
    building->getOneBuildingInfobyNumber(number);
    if (buildingPlace(number) == BuildingPlace::Plot) closeBuildingScreen(number);
}

void MainMapLayer_all::jobFinished(const ServerReply&) {
    NotificationCentre::sharedNotificationCentre()->postNotification(notification::mainPrompt,
                                                                     gameText("jobDown", ""));
}

// The whole player record has come anew.
void MainMapLayer_all::timedRefresh(const ServerReply&) {
    HelperX::gameCCLog("第 %d 次定时刷新", ++m_iRefreshCount);
}

// The list of friends is fetched now and then; who has asked to see it, does.
void MainMapLayer_all::friendsArrived(const ServerReply& reply) {
    constexpr int kShows = 2;
    // Asked for from the port's bars; a hasty finger may have opened another screen meanwhile.
    if (reply.asked.m_iTransArg2 == kShows && !screenInFront()) openScreen("Social_Layer", {});
}

// The list of activities tells of prizes too.
void MainMapLayer_all::prizesWait(const ServerReply& reply) {
    if (reply.text == "1" && player().m_C_NoticeInfo.m_iRewardCount > 0) AddGuideNode(gameText("newGift"));
}

// Of his membership the newest alone holds, whatever he has not read yet.
void MainMapLayer_all::systemMessage(const ServerReply& reply) {
    const int tag = reply.values.get("_Membership").empty() ? kTagNotice : kTagMembershipNotice;
    if (tag == kTagMembershipNotice) removeChildByTag(tag);
    ::showNotice(this, reply.text, 1, 999, tag);
    if (MainMap* map = portMap(); map && isPortVisible()) map->RefreshPortBulidingAll();
}

void MainMapLayer_all::chatStopped(const ServerReply& reply) {
    onCreateErrNode(gameText("time_limit_prompt3", readNumber(reply.text)), 1);
}

void MainMapLayer_all::backToLogin() {
    HelperX::gameCCLog("显示层收到退出信号");
    cleanNotify();
    cleanButtonNotify();
    GameSysLoginInfo::sharedGameSysLoginInfo()->m_bSdkReLogin = true;
    Director::sharedDirector()->replaceScene(loginScene());
}
