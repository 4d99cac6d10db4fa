#include "game/launch/GameApplication.h"

#include "engine/base/Clock.h"
#include "engine/input/TouchDispatcher.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scheduler.h"
#include "game/UI/Start/HomeLayer.h"
#include "game/core/GameBaseSound.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/core/GameChannelSDKHelper.h"
#include "game/core/GameLockNotifyPool.h"
#include "game/core/HelperX.h"
#include "game/core/Notifications.h"
#include "game/launch/GameCCBIConfig.h"
#include "game/net/GameSysChatLogic.h"
#include "game/net/GameSysLoginInfo.h"
#include "game/net/GameSysMsgInfo.h"
#include "game/net/transport/GameLongSocket.h"
#include "game/net/transport/GameNetMsgInfo.h"
#include "game/net/transport/GameNetMsgLong.h"
#include "game/net/transport/GameSysNotifyPool.h"

namespace {

// Layouts know two heights; the picture is stretched to the window.
Size designFor(Size window) {
    constexpr double kTall = 1.7;
    return {640, static_cast<double>(window.height) / window.width >= kTall ? 1136.0f : 960.0f};
}

template <class Pump>
void startPump(Pump* pump, int timesASecond) {
    Scheduler::sharedScheduler()->schedule(pump, &Pump::msgSendscheduleUpdate, 1.0f / timesASecond);
}

// All that threads and queues have to tell reaches the game through these.
void startPumps() {
    startPump(GameNetMsgInfo::sharedGameNetMsgInfo(), 30);
    startPump(GameNetMsgLong::sharedGameNetMsgLong(), 31);
    startPump(GameSysMsgInfo::sharedGameSysMsgInfo(), 32);
    startPump(GameSysNotifyPool::sharedGameSysNotifyPool(), 33);
    startPump(GameLockNotifyPool::sharedGameLockNotifyPool(), 34);
}

}  // namespace

bool GameApplication::applicationDidFinishLaunching() {
    GameChannelSDKHelper::sharedGameChannelSDKHelper()->initPlugins();

    Director* director = Director::sharedDirector();
    director->setDisplayStats(false);
    director->setAnimationInterval(1.0 / 60);
    director->setDesignResolution(designFor(director->frameSize()));

    GameCCBIConfig::sharedGameCCBIConfig()->setCCBIConfig();
    // The facade's settings tell the language.
    GameBaseTextLoader::sharedGameBaseTextLoaderWithSetList(
        GameSysLoginInfo::sharedGameSysLoginInfo()->m_strTextSetList);
    startPumps();
    director->runScene(HomeLayer::scene());
    return true;
}

void GameApplication::applicationDidEnterBackground() {
    NotificationCentre::sharedNotificationCentre()->postNotification(notification::goesAway, "");
    TouchDispatcher::sharedTouchDispatcher()->letGo();
    Director::sharedDirector()->pause();
    HelperX::gameCCLog("压到后台");
    GameBaseSound::sharedGameBaseSound()->gameMusicPause();
    GameSysChatLogic::sharedGameSysChatLogic()->setAutoConnect(false);
    GameSysChatLogic::sharedGameSysChatLogic()->chatSysClose();
}

void GameApplication::applicationWillEnterForeground() {
    Director::sharedDirector()->resume();
    HelperX::gameCCLog("回到 前台");
    GameSysMsgInfo* jobs = GameSysMsgInfo::sharedGameSysMsgInfo();
    jobs->m_lForegroundTime = clock::now();
    GameBaseSound::sharedGameBaseSound()->gameMusicResume();
    // A request that the pause cut off ends by its own limit; a reply that came meanwhile counts.
    if (!GameSysLoginInfo::sharedGameSysLoginInfo()->m_bInGame) return;

    GameLongSocket::sharedGameLongSocket()->clearLastActivity();
    jobs->addSysMsg(jobId::connectChatAnew, "", "", 5);
    GameSysLoginInfo::sharedGameSysLoginInfo()->catchUp();
}
