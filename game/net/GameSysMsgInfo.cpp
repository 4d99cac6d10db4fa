#include "game/net/GameSysMsgInfo.h"

#include <algorithm>
#include <cstdlib>
#include <utility>

#include "engine/base/Clock.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/core/HelperX.h"
#include "game/core/Notifications.h"
#include "game/core/OneOf.h"
#include "game/net/GameSysChatLogic.h"
#include "game/net/GameSysLoginInfo.h"
#include "game/net/SystemChatLine.h"
#include "game/rules/Work.h"
#include "game/tables/Catalogue.h"
#include "game/tables/Levels.h"

namespace {

constexpr int kMinute = 60;
constexpr long long kStaleSeconds = 59;
constexpr int kGuideIsOver = 98;

bool isSingle(std::string_view id) {
    using namespace jobId;
    return isOneOf(id, {fetchPlayer, fetchNews, fetchAlarms, checkLine, settleShips, saveBookmarks,
                        fetchFriends, saveFriends, fetchFleets, fetchAlliance, saveDefence, saveOptions,
                        connectChat, connectChatAnew});
}

void post(std::string_view name, Payload payload) {
    NotificationCentre::sharedNotificationCentre()->postNotification(name, payload);
}

// Building, research and making, not a fleet.
bool isWork(const SysMsgJob& job) {
    const int number = readNumber(job.msgID);
    return number > 100 && number < 800;
}

// Whether this level of the command centre opens a building of the port.
bool opensBuilding(int level) {
    for (int place = PortUnlockLevelTable.first(); place <= PortUnlockLevelTable.last(); ++place)
        if (PortUnlockLevelTable[place] == level) return true;
    return false;
}

// What a new level of the command centre opens.
std::string commandCentreTip(int level) {
    auto tip = [](const std::string& key) { return exclaimed(gameText(key), "! "); };
    std::string tips;
    if (level <= 1) return tips;
    if (opensBuilding(level)) tips += tip(formatText("command_finish_tip_%d", level));
    if (level % 10 == 0 && level <= 50) tips += tip("command_finish_tip_x10");
    if (level % 2 == 0 && level <= 48) tips += tip("command_finish_tip_x2");
    return tips;
}

// Unless the other shipyard can build it already.
std::string shipyardTip(int yard, int level) {
    const GamePlayerBuildingInfo& buildings = player().playerBuildingInfo;
    const int other = yard == buildings.kShipyard ? buildings.kSecondShipyard : buildings.kShipyard;
    const int ship = shipOpenedAt(level);
    if (ship == 0 || level <= buildings.levelOf(other)) return "";
    const std::string name = gameText(ShipLib.text(ShipLib.row(ship), ShipLib.nameKey));
    return exclaimed(gameText("shipyard_finish_tip", name), "! ");
}

std::string tipFor(std::string_view id, int level) {
    if (id == "701") return commandCentreTip(level);
    if (id == "711" || id == "712") return shipyardTip(readNumber(id.substr(1)), level);
    return "";
}

// One point comes back; the next one follows while some are missing.
void returnPoint(const std::string& id, int& points, int most,
                 int (GamePlayerCommanderInfo::*count)(int seconds)) {
    constexpr int kPointSeconds = GamePlayerCommanderInfo::kPointSeconds;
    if (points < most) ++points;
    if (points < most) {
        (player().playerCommanderInfo.*count)(kPointSeconds);
        GameSysMsgInfo::sharedGameSysMsgInfo()->addSysMsg(id, "power", "", kPointSeconds);
    }
    post(notification::mainReply, Dict{{"_Net_TransType", "B0"}});
}

int returnEnergy(const SysMsgJob& job) {
    GamePlayerCommanderInfo& commander = player().playerCommanderInfo;
    returnPoint(job.msgID, commander.energy, GamePlayerCommanderInfo::kEnergyMaximum,
                &GamePlayerCommanderInfo::setCommanderEnergyTime);
    return 0;
}

int returnDefencePoint(const SysMsgJob& job) {
    GamePlayerCommanderInfo& commander = player().playerCommanderInfo;
    returnPoint(job.msgID, commander.defencePoints, commander.defenceLevel,
                &GamePlayerCommanderInfo::setDefenceTime);
    return 0;
}

int connectChat(const SysMsgJob& job) {
    GameSysChatLogic* chat = GameSysChatLogic::sharedGameSysChatLogic();
    const bool isAnew = job.msgID == jobId::connectChatAnew;
    if (isAnew && chat->isKicked()) return 0;
    chat->setAutoConnect(true);
    isAnew ? chat->chatSysRestart() : chat->chatSysStart();
    return 0;
}

int passTypedText(const SysMsgJob& job) {
    post(job.msgContent, job.data);
    return 0;
}

int fetchPlayer(const SysMsgJob& job) { return facade().UsergetPlayerinfo22(readNumber(job.data)); }
int fetchNews(const SysMsgJob&) { return facade().UserGetMailAndFightFlag(); }
int fetchAlarms(const SysMsgJob& job) { return facade().UserGetAlarm26(readNumber(job.data)); }
int fetchFriends(const SysMsgJob&) { return facade().World78(); }
int saveBookmarks(const SysMsgJob&) { return facade().World74(); }
int saveFriends(const SysMsgJob&) { return facade().World79Send(); }
// A defence whose ships are gone meanwhile is given up.
int saveDefence(const SysMsgJob&) {
    const std::string unsaved = facade().m_strDefenceToSave;
    GamePlayerFleet fleet;
    if (unsaved.empty() || fleet.getFleetInfoFromQenString(unsaved) != 0) return 0;
    const int result = facade().ShipPK84(&fleet);
    if (result != kRequestSent && result != kRequestBusy) facade().m_strDefenceToSave.clear();
    return result;
}
int saveOptions(const SysMsgJob&) {
    const std::string unsaved = facade().m_strOptionsToSave;
    if (unsaved.empty()) return 0;
    auto option = [&](int number) { return unsaved[number] - '0'; };
    return facade().GiftC2(option(0), option(1), option(2), option(3), option(4));
}
int fetchFleets(const SysMsgJob&) { return facade().ShipPK80(); }
int fetchAlliance(const SysMsgJob&) { return facade().UnionE8(); }
int settleBuildings(const SysMsgJob&) { return facade().UserCheckComplete34(); }
int settleShips(const SysMsgJob&) { return facade().UserUpdateComplete36(); }

int fleetIsHome(const SysMsgJob& job) {
    facade().m_iFleetHomeFlag = 1;
    return fetchFleets(job);
}

// What the jobs with a name do. A request that finds another one in flight comes again so many seconds later.
struct NamedJob {
    std::string_view id;
    int (*run)(const SysMsgJob& job);
    int again = 0;  // 0: it makes no request
};
constexpr NamedJob kNamedJobs[] = {
    {jobId::fetchPlayer, fetchPlayer, 2},   {jobId::fetchNews, fetchNews, 2},
    {jobId::fetchAlarms, fetchAlarms, 2},   {jobId::settleBuildings, settleBuildings, 5},
    {jobId::settleShips, settleShips, 5},   {jobId::saveBookmarks, saveBookmarks, 2},
    {jobId::fetchFriends, fetchFriends, 2}, {jobId::saveFriends, saveFriends, 2},
    {jobId::fetchFleets, fetchFleets, 5},   {jobId::fetchAlliance, fetchAlliance, 2},
    {jobId::saveDefence, saveDefence, 2},   {jobId::saveOptions, saveOptions, 2},
    {jobId::connectChat, connectChat},      {jobId::connectChatAnew, connectChat},
    {jobId::returnEnergy, returnEnergy},    {jobId::returnDefencePoint, returnDefencePoint},
    {jobId::passTypedText, passTypedText},
};

// What finished work and fleets lead to, by the number of the job. It comes again as the job with that name;
// without one it is over.
struct NumberedJobs {
    int last;
    int (*run)(const SysMsgJob& job);
    std::string_view again = {};
};
constexpr NumberedJobs kNumberedJobs[] = {
    {599, settleShips, jobId::settleShips},
    {799, settleBuildings, jobId::settleBuildings},
    {899, fleetIsHome, jobId::fetchFleets},
    {999, [](const SysMsgJob& job) { return facade().ShipPK82Auto(job.msgContent, readNumber(job.data)); }},
};
constexpr int kAgain = 5;  // seconds

}  // namespace

bool GameSysMsgInfo::init() {
    m_pJobs.clear();
    m_lForegroundTime = _recordDue = 0;
    return true;
}

void GameSysMsgInfo::addSysMsg(std::string_view id, std::string_view data, std::string_view content,
                               long long delay) {
    const SysMsgJob job{std::string(id), std::string(data), std::string(content),
                        clock::now() + delay + (id == jobId::settleBuildings ? 0 : 1)};
    bool replaced = false;
    if (isSingle(id))
        for (SysMsgJob& known : m_pJobs)
            if (known.msgID == id) {
                known = job;
                replaced = true;
            }
    if (!replaced) m_pJobs.push_back(job);
}

void GameSysMsgInfo::ask(std::string_view id, std::string_view data) {
    run({std::string(id), std::string(data), "", clock::now()});
}

void GameSysMsgInfo::fetchAfterLoss(std::string_view request, bool isAwaited) {
    // These come every minute anyway. A server that is in trouble has many games to answer.
    if (isSilent(request) && !facade().isOrderAwaited()) return;
    // What comes sooner anyway is not put off.
    auto fetch = [&](std::string_view id, std::string_view data, long long after) {
        const auto isSooner = [&](const SysMsgJob& job) {
            return job.msgID == id && job.time <= clock::now() + after;
        };
        if (std::none_of(m_pJobs.begin(), m_pJobs.end(), isSooner)) addSysMsg(id, data, "", after);
    };
    // The player record knows nothing of the fleets at sea and the damaged ships. Their list comes first; or,
    // where the way into the game was broken off, by itself.
    const bool concernsFleets = isOneOf(request, {"80", "81", "82", "83", "85", "D2", "EF"});
    if (isAwaited || facade().isOrderAwaited()) {
        if (concernsFleets) fetch(jobId::fetchFleets, "", 1);
        return fetch(jobId::fetchPlayer, "1", 1 + concernsFleets);
    }
    if (concernsFleets && facade().m_iFollowStep == kFollowNothing) fetch(jobId::fetchFleets, "", kMinute);
    fetch(jobId::fetchPlayer, "1", 10);
}

bool GameSysMsgInfo::isComing(std::string_view id) const {
    return std::any_of(m_pJobs.begin(), m_pJobs.end(), [&](const SysMsgJob& job) { return job.msgID == id; });
}

void GameSysMsgInfo::deleteSysMsg(std::string_view id) {
    std::erase_if(m_pJobs, [&](const SysMsgJob& job) {
        if (job.msgID != id) return false;
        HelperX::gameCCLog("deleteSysMsg->removeObjectAtIndex(%s)", id);
        return true;
    });
}

void GameSysMsgInfo::deleteAllSysShipMsg() {
    std::erase_if(m_pJobs, [](const SysMsgJob& job) {
        const int number = readNumber(job.msgID);
        return number > 800 && number < 900;
    });
}

void GameSysMsgInfo::deleteAllSysBuildingMsg() { std::erase_if(m_pJobs, isWork); }

void GameSysMsgInfo::announceEnded(const std::vector<SysMsgJob>& before) {
    constexpr int kMoment = 2;  // the server's clock may be ahead, and a job is due a second after its end
    for (const SysMsgJob& job : before) {
        if (!isWork(job) || job.time > clock::now() + kMoment) continue;
        const bool goesOn = std::any_of(m_pJobs.begin(), m_pJobs.end(), [&](const SysMsgJob& other) {
            return other.msgID == job.msgID && std::abs(other.time - job.time) <= kMoment;
        });
        if (!goesOn) announce(job);
    }
}

void GameSysMsgInfo::cleanGameSysMsgInfo() { m_pJobs.clear(); }

// The last due job first. Each is looked for anew, since the one before may have added and deleted others.
void GameSysMsgInfo::msgSendscheduleUpdate(float) {
    facade().sendNext();
    const long long now = clock::now();
    // They tell what has become of a lost order, for which the player waits: they come a second early.
    auto isUrgent = [](const SysMsgJob& job) {
        return facade().isOrderAwaited() && isOneOf(job.msgID, {jobId::fetchPlayer, jobId::fetchFleets});
    };
    while (true) {
        auto due = std::find_if(m_pJobs.rbegin(), m_pJobs.rend(),
                                [&](const SysMsgJob& job) { return job.time - isUrgent(job) <= now; });
        if (due == m_pJobs.rend()) return keepRecordYoung(now);
        const SysMsgJob job = std::move(*due);
        m_pJobs.erase(std::next(due).base());
        HelperX::gameCCLog("msgIDstr == [%s]", job.msgID);
        if (readNumber(job.msgID) < 900 && !job.msgContent.empty() && job.msgContent != "null") announce(job);
        if (job.time + kStaleSeconds >= m_lForegroundTime) run(job);
    }
}

void GameSysMsgInfo::recordHasCome() { _recordDue = clock::now() + kMinute; }

// Whatever becomes of the request, the next one is a minute later: so many games ask one server.
void GameSysMsgInfo::keepRecordYoung(long long now) {
    if (!facade().m_bInGame || now < _recordDue) return;
    const bool isKnown = std::exchange(_recordDue, now + kMinute) > 0;
    if (isKnown && !isComing(jobId::fetchPlayer)) ask(jobId::fetchPlayer, "1");
}

void GameSysMsgInfo::announce(const SysMsgJob& job) {
    const std::string tip = tipFor(job.msgID, readNumber(job.data));
    const bool isAdjutantFree = facade().m_iGuideStep > kGuideIsOver;
    if (!tip.empty()) facade().newMsgFromSoketLong("93", systemChatLine(tip));
    // The adjutant tells what has become possible; while she guides a new player, the notice strip does.
    const std::string prompt =
        tip.empty() || isAdjutantFree ? job.msgContent : exclaimed(job.msgContent, "!!!  ") + tip;
    HelperX::gameCCLog("msgContent = [%s]", prompt);
    post(notification::mainPrompt, prompt);
    if (!tip.empty() && isAdjutantFree) post(notification::mainGuide, tip);
}

void GameSysMsgInfo::run(const SysMsgJob& job) {
    if (job.msgID == jobId::checkLine) {  // for as long as the game runs
        facade().UserCheckLine27();
        return runAgain(job, job.msgID, kMinute);
    }
    auto request = [&](int (*run)(const SysMsgJob&), std::string_view again, int seconds) {
        const int result = facade().inBackground([&] { return run(job); });
        if (result == kRequestBusy && !again.empty()) runAgain(job, again, seconds);
    };
    for (const NamedJob& named : kNamedJobs)
        if (named.id == job.msgID)
            return named.again ? request(named.run, named.id, named.again) : void(named.run(job));
    for (const NumberedJobs& jobs : kNumberedJobs)
        if (readNumber(job.msgID) <= jobs.last) return request(jobs.run, jobs.again, kAgain);
}

// Without the prompt, which has been shown. A job that waits under this id already serves for both.
void GameSysMsgInfo::runAgain(const SysMsgJob& job, std::string_view id, int seconds) {
    const long long time = clock::now() + seconds;
    for (SysMsgJob& other : m_pJobs)
        if (other.msgID == id) {
            other.time = std::min(other.time, time);
            return;
        }
    m_pJobs.push_back({std::string(id), job.data, "", time});
}
