#include "game/net/GameSysMsgInfo.h"

#include <algorithm>
#include <initializer_list>

#include "engine/base/Clock.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/core/HelperX.h"
#include "game/core/Notifications.h"
#include "game/net/GameSysChatLogic.h"
#include "game/net/GameSysLoginInfo.h"
#include "game/net/SystemChatLine.h"

namespace {

constexpr long long kStaleSeconds = 59;
constexpr int kPointSeconds = 1800;  // until the next point of energy or defence
constexpr int kGuideIsOver = 98;
constexpr int kFirstShipyard = 11, kSecondShipyard = 12;

bool isOneOf(std::string_view id, std::initializer_list<std::string_view> ids) {
    return std::find(ids.begin(), ids.end(), id) != ids.end();
}
bool isSingle(std::string_view id) { return isOneOf(id, {"22", "26", "27", "36", "80", "90", "9901"}); }

GameSysLoginInfo& facade() { return *GameSysLoginInfo::sharedGameSysLoginInfo(); }
GamePlayerInfo& player() { return *GamePlayerInfo::sharedGamePlayerInfo(); }

void post(std::string_view name, Payload payload) {
    NotificationCentre::sharedNotificationCentre()->postNotification(name, payload);
}

// What a new level of the command centre opens.
std::string commandCentreTip(int level) {
    auto tip = [](const std::string& key) { return gameText(key) + "! "; };
    std::string tips;
    for (int special : {3, 5, 6, 7, 11, 13, 60})
        if (level == special) tips += tip(formatText("command_finish_tip_%d", level));
    if (level % 10 == 0 && level <= 50) tips += tip("command_finish_tip_x10");
    if (level % 2 == 0 && level <= 48) tips += tip("command_finish_tip_x2");
    return tips;
}

// A shipyard that overtakes the other one unlocks a ship at every third level: the four classes in turn.
std::string shipyardTip(int yard, int level) {
    const GamePlayerBuildingInfo& buildings = player().playerBuildingInfo;
    const int other = yard == kFirstShipyard ? kSecondShipyard : kFirstShipyard;
    if (buildings.levelOf(yard) < buildings.levelOf(other) || level < 1 || level > 58 || level % 3 != 1) return "";
    const int step = (level - 1) / 3;
    const std::string name = gameText(formatText("sample_ship_name_%s%d", std::string(1, "abcd"[step % 4]), step / 4 + 1));
    return gameText("shipyard_finish_tip", name) + "! ";
}

std::string tipFor(std::string_view id, int level) {
    if (id == "701") return commandCentreTip(level);
    if (id == "711" || id == "712") return shipyardTip(readNumber(id.substr(1)), level);
    return "";
}

// One point comes back; the next one follows while some are missing.
void returnEnergy() {
    GamePlayerCommanderInfo& commander = player().playerCommanderInfo;
    if (commander.energy < GamePlayerCommanderInfo::kEnergyMaximum) ++commander.energy;
    if (commander.energy < GamePlayerCommanderInfo::kEnergyMaximum) {
        commander.energyTimer = kPointSeconds;
        GameSysMsgInfo::sharedGameSysMsgInfo()->addSysMsg("1101", "power", "", kPointSeconds);
    }
    post(notification::mainReply, Dict{{"_Net_TransType", "B0"}});
}

void returnDefencePoint() {
    GamePlayerCommanderInfo& commander = player().playerCommanderInfo;
    if (commander.defencePoints < commander.defenceLevel) ++commander.defencePoints;
    if (commander.defencePoints < commander.defenceLevel) {
        commander.defenceTimer = kPointSeconds;
        GameSysMsgInfo::sharedGameSysMsgInfo()->addSysMsg("1102", "power", "", kPointSeconds);
    }
    post(notification::mainReply, Dict{{"_Net_TransType", "B0"}});
}

}  // namespace

bool GameSysMsgInfo::init() {
    _jobs.clear();
    m_lForegroundTime = 0;
    return true;
}

template <class Matches>
void GameSysMsgInfo::removeWhere(Matches matches) {
    std::erase_if(_jobs, matches);
}

void GameSysMsgInfo::addSysMsg(std::string_view id, std::string_view data, std::string_view content,
                               long long delay) {
    const Job job{std::string(id), std::string(data), std::string(content),
                  clock::now() + delay + (id == "34" ? 0 : 1)};
    bool replaced = false;
    if (isSingle(id))
        for (Job& known : _jobs)
            if (known.id == id) {
                known = job;
                replaced = true;
            }
    if (!replaced) _jobs.push_back(job);
}

void GameSysMsgInfo::deleteSysMsg(std::string_view id) {
    removeWhere([&](const Job& job) {
        if (job.id != id) return false;
        HelperX::gameCCLog(true, "deleteSysMsg->removeObjectAtIndex(%s)", id);
        return true;
    });
}

void GameSysMsgInfo::deleteAllSysShipMsg() {
    removeWhere([](const Job& job) {
        const int number = readNumber(job.id);
        return number > 800 && number < 900;
    });
}

void GameSysMsgInfo::deleteAllSysBuildingMsg() {
    removeWhere([](const Job& job) {
        return readNumber(job.id) < 800 && !isOneOf(job.id, {"22", "26", "27", "34", "36", "80", "90"});
    });
}

void GameSysMsgInfo::cleanGameSysMsgInfo() { _jobs.clear(); }

// The due jobs are taken out first: what they cause may add and delete others.
void GameSysMsgInfo::msgSendscheduleUpdate(float) {
    const long long now = clock::now();
    auto firstDue = std::stable_partition(_jobs.begin(), _jobs.end(), [&](const Job& job) { return job.time > now; });
    std::vector<Job> due(std::make_move_iterator(firstDue), std::make_move_iterator(_jobs.end()));
    _jobs.erase(firstDue, _jobs.end());
    for (auto job = due.rbegin(); job != due.rend(); ++job) {
        HelperX::gameCCLog(true, "msgIDstr == [%s]", job->id);
        if (readNumber(job->id) < 900 && !job->content.empty() && job->content != "null") announce(*job);
        if (job->time + kStaleSeconds >= m_lForegroundTime) run(std::move(*job));
    }
}

void GameSysMsgInfo::announce(const Job& job) {
    std::string prompt = job.content;
    if (const std::string tip = tipFor(job.id, readNumber(job.data)); !tip.empty()) {
        prompt = formatText("%s!!!  %s", job.content, tip);
        facade().newMsgFromSoketLong("93", systemChatLine(tip));
        if (facade().m_iGuideStep > kGuideIsOver) post(notification::mainGuide, tip);
    }
    HelperX::gameCCLog(true, "msgContent = [%s]", prompt);
    post(notification::mainPrompt, prompt);
}

void GameSysMsgInfo::run(Job job) {
    GameSysChatLogic* chat = GameSysChatLogic::sharedGameSysChatLogic();
    if (job.id == "2001") return post(job.content, job.data);
    if (job.id == "1101") return returnEnergy();
    if (job.id == "1102") return returnDefencePoint();
    if (job.id == "9901") {
        chat->setAutoConnect(true);
        return chat->chatSysStart();
    }
    if (job.id == "90") {
        chat->setAutoConnect(true);
        return chat->chatSysRestart();
    }
    if (job.id == "22") {
        facade().UsergetPlayerinfo22(readNumber(job.data));
        return;
    }
    runRequest(std::move(job));
}

// A request that finds another one in flight comes again a little later.
void GameSysMsgInfo::runRequest(Job job) {
    GameSysLoginInfo& server = facade();
    const int number = readNumber(job.id);
    if (job.id == "27") {
        server.UserCheckLine27();
        return runAgain(std::move(job), "27", 60);
    }
    if (job.id == "26") {
        if (server.requestRefusal() == 0) server.m_iTransArg1 = 0;
        if (server.UserGetAlarm26() == kRequestBusy) runAgain(std::move(job), "26", 2);
    } else if (job.id == "80") {
        if (server.ShipPK80() == kRequestBusy) runAgain(std::move(job), "80", 5);
    } else if (number >= 900 && number < 1000) {
        server.ShipPK82Auto(job.content, readNumber(job.data));
    } else if (number >= 800 && number < 900) {
        server.m_iFleetHomeFlag = 1;
        if (server.ShipPK80() == kRequestBusy) runAgain(std::move(job), "80", 5);
    } else if (job.id == "34" || (number >= 600 && number < 800)) {
        if (server.UserCheckComplete34() == kRequestBusy) runAgain(std::move(job), "34", 5);
    } else if (number >= 0 && number < 600) {
        if (server.UserUpdateComplete36() == kRequestBusy) runAgain(std::move(job), "36", 5);
    }
}

// Its prompt has been shown. When another job of the kind waits already, that one is enough.
void GameSysMsgInfo::runAgain(Job job, std::string_view id, long long seconds) {
    if (isSingle(id) && std::any_of(_jobs.begin(), _jobs.end(), [&](const Job& other) { return other.id == id; }))
        return;
    _jobs.push_back({std::string(id), std::move(job.data), "", clock::now() + seconds});
}
