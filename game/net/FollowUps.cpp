// What a reply leads on to by itself: the way into the game, and what an alarm or a pause has made old.

#include <utility>

#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/net/GameSysChatLogic.h"
#include "game/net/GameSysLoginInfo.h"
#include "game/net/GameSysMsgInfo.h"

namespace {

struct Link {
    int step;  // in which a reply ...
    std::string_view reply;
    int next;                     // ... leads on to this one ...
    std::string_view job{};       // ... and to this job at once
    std::string_view argument{};  // of the job
};
constexpr Link kLinks[] = {
    // The notices come first, when a player has come into the game.
    {kFollowNotices, "C5", kFollowEntering, jobId::fetchFleets},
    {kFollowEntering, "80", kFollowEntering, jobId::fetchFriends},
    {kFollowEntering, "78", kFollowEntering, jobId::fetchNews},
    {kFollowEntering, "24", kFollowNothing},
    {kFollowEntering, "26", kFollowNothing},

    {kFollowAlarm, "80", kFollowAlarm, jobId::fetchAlarms, "2"},
    {kFollowAlarm, "26", kFollowNothing, jobId::fetchNews},

    // The player record comes after the background and after a lost reply: whatever that broke off goes on.
    {kFollowNotices, "22", kFollowEntering, jobId::fetchFleets},
    {kFollowEntering, "22", kFollowEntering, jobId::fetchFleets},
    {kFollowAlarm, "22", kFollowAlarm, jobId::fetchFleets},
};

}  // namespace

// After a player record, when the line works: what the server has not got yet of the player's lists and
// settings goes out again. Not once his account goes on elsewhere: it would write over what is changed there.
void GameSysLoginInfo::saveLists() {
    if (GameSysChatLogic::sharedGameSysChatLogic()->isKicked()) return;
    for (auto [isChanged, job] : {std::pair{m_bCollectListChanged, jobId::saveBookmarks},
                                  {m_bSocialListChanged, jobId::saveFriends},
                                  {!m_strDefenceToSave.empty(), jobId::saveDefence},
                                  {!m_strOptionsToSave.empty(), jobId::saveOptions}})
        if (isChanged) GameSysMsgInfo::sharedGameSysMsgInfo()->addSysMsg(job, "", "", 0);
}

// A player record that has just come has the defence and the options as they were before the player changed
// them: until the server has got those, they hold.
void GameSysLoginInfo::keepUnsaved() {
    GamePlayerFleet set;
    if (!m_strDefenceToSave.empty() && set.getFleetInfoFromQenString(m_strDefenceToSave) == 0)
        for (int slot = 1; slot <= set.kSlots; ++slot)
            player().playerShipInfo.m_C_DefendFleet.setDiverErurQuantity(slot, set.getDiverErurIndex(slot),
                                                                         set.getDiverErurQuantity(slot));
    if (!m_strOptionsToSave.empty())
        player().m_C_PlayerConfigInfo.getConfigInfoFromNetString(m_strOptionsToSave);
}

// The defence or the options have not reached the server: a job sends them again, and the player hears
// nothing of it.
void GameSysLoginInfo::saveSettingsLater() {
    constexpr int kSeconds = 10;
    _isInBackground = true;
    GameSysMsgInfo::sharedGameSysMsgInfo()->addSysMsg(
        m_strTransType == "84" ? jobId::saveDefence : jobId::saveOptions, "", "", kSeconds);
}

// The server has answered to the defence or the options, whatever it says: they go out no more, unless the
// player has changed them while they were on their way.
void GameSysLoginInfo::settingsAnswered(std::string_view id) {
    for (auto [request, unsaved] : {std::pair{"84", &m_strDefenceToSave}, {"C2", &m_strOptionsToSave}})
        if (id == request && *unsaved == m_strTransArg) unsaved->clear();
}

void GameSysLoginInfo::followUp(std::string_view reply) {
    if (reply == "22") saveLists();
    // The chain waits for the player record, and reply "26" may belong to another question, as when a fleet
    // has come.
    constexpr int kByAlarm = 2;
    if (m_iFollowStep == kFollowAlarm && reply == "26" && m_iTransArg1 != kByAlarm &&
        GameSysMsgInfo::sharedGameSysMsgInfo()->isComing(jobId::fetchPlayer))
        return;
    for (const Link& link : kLinks) {
        if (link.step != m_iFollowStep || link.reply != reply) continue;
        m_iFollowStep = link.next;
        if (!link.job.empty()) GameSysMsgInfo::sharedGameSysMsgInfo()->ask(link.job, link.argument);
        return;
    }
}

void GameSysLoginInfo::stepRefused(std::string_view id) {
    for (const Link& link : kLinks)
        if (link.step == m_iFollowStep && link.reply == id)
            return GameSysMsgInfo::sharedGameSysMsgInfo()->addSysMsg(jobId::fetchPlayer, "1", "", 10);
}

// The player record leads on to the fleets and the attacks. On the way into the game they follow anyway.
void GameSysLoginInfo::catchUp() {
    if (m_iFollowStep == kFollowNothing) m_iFollowStep = kFollowAlarm;
    GameSysMsgInfo::sharedGameSysMsgInfo()->addSysMsg(jobId::fetchPlayer, "", "", 1);
}

void GameSysLoginInfo::fetchFleetsAndAlarms() {
    GameSysMsgInfo* jobs = GameSysMsgInfo::sharedGameSysMsgInfo();
    if (m_iFollowStep == kFollowEntering || m_iFollowStep == kFollowNotices)
        return jobs->addSysMsg(jobId::fetchAlarms, "2", "", 1);
    m_iFollowStep = kFollowAlarm;
    jobs->ask(jobId::fetchFleets);
}
