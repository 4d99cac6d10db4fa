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
    std::string_view request{};   // ... and to this request
    std::string_view argument{};  // of the job that makes it
};
constexpr Link kLinks[] = {
    // The notices come first, when a player has come into the game.
    {kFollowNotices, "C5", kFollowEntering, "80"},
    {kFollowEntering, "80", kFollowEntering, "78"},
    {kFollowEntering, "78", kFollowEntering, "24"},
    {kFollowEntering, "24", kFollowNothing},
    {kFollowEntering, "26", kFollowNothing},

    {kFollowAlarm, "80", kFollowAlarm, "26", "2"},
    {kFollowAlarm, "26", kFollowNothing, "24"},

    // The player record comes after the background and after a lost reply: whatever that broke off goes on.
    {kFollowNotices, "22", kFollowEntering, "80"},
    {kFollowEntering, "22", kFollowEntering, "80"},
    {kFollowAlarm, "22", kFollowAlarm, "80"},
};

}  // namespace

// The line is there: what the server has not got of the player's own lists and settings goes out again. Whose
// account goes on elsewhere would write over what is changed there.
void GameSysLoginInfo::saveLists() {
    if (GameSysChatLogic::sharedGameSysChatLogic()->isKicked()) return;
    for (auto [isChanged, request] : {std::pair{m_bCollectListChanged, "74"},
                                      {m_bSocialListChanged, "79"},
                                      {!m_strDefenceToSave.empty(), "84"},
                                      {!m_strOptionsToSave.empty(), "85"}})
        if (isChanged) GameSysMsgInfo::sharedGameSysMsgInfo()->addSysMsg(request, "", "", 0);
}

// A record has them as they were before.
void GameSysLoginInfo::keepUnsaved() {
    GamePlayerFleet set;
    if (!m_strDefenceToSave.empty() && set.getFleetInfoFromQenString(m_strDefenceToSave) == 0)
        for (int slot = 1; slot <= set.kSlots; ++slot)
            player().playerShipInfo.m_C_DefendFleet.setDiverErurQuantity(slot, set.getDiverErurIndex(slot),
                                                                         set.getDiverErurQuantity(slot));
    if (!m_strOptionsToSave.empty())
        player().m_C_PlayerConfigInfo.getConfigInfoFromNetString(m_strOptionsToSave);
}

// With the next record, or without one. The player hears nothing of it.
void GameSysLoginInfo::saveSettingsLater() {
    constexpr int kSeconds = 10;
    _isInBackground = true;
    GameSysMsgInfo::sharedGameSysMsgInfo()->addSysMsg(m_strTransType == "84" ? "84" : "85", "", "", kSeconds);
}

// Whatever the answer is; unless the player has changed them while they were on their way.
void GameSysLoginInfo::settingsAnswered(std::string_view id) {
    for (auto [request, unsaved] : {std::pair{"84", &m_strDefenceToSave}, {"C2", &m_strOptionsToSave}})
        if (id == request && *unsaved == m_strTransArg) unsaved->clear();
}

void GameSysLoginInfo::followUp(std::string_view reply) {
    if (reply == "22") saveLists();
    // The attacks are asked for at other times too, as when a fleet has come. What still waits for the player
    // record does not end with them.
    constexpr int kByAlarm = 2;
    if (m_iFollowStep == kFollowAlarm && reply == "26" && m_iTransArg1 != kByAlarm &&
        GameSysMsgInfo::sharedGameSysMsgInfo()->isComing("22"))
        return;
    for (const Link& link : kLinks) {
        if (link.step != m_iFollowStep || link.reply != reply) continue;
        m_iFollowStep = link.next;
        if (!link.request.empty()) GameSysMsgInfo::sharedGameSysMsgInfo()->ask(link.request, link.argument);
        return;
    }
}

void GameSysLoginInfo::stepRefused(std::string_view id) {
    for (const Link& link : kLinks)
        if (link.step == m_iFollowStep && link.reply == id)
            return GameSysMsgInfo::sharedGameSysMsgInfo()->addSysMsg("22", "1", "", 10);
}

// The way into the game leads to the fleets and the attacks by itself.
void GameSysLoginInfo::catchUp() {
    if (m_iFollowStep == kFollowNothing) m_iFollowStep = kFollowAlarm;
    GameSysMsgInfo::sharedGameSysMsgInfo()->addSysMsg("22", "", "", 1);
}

void GameSysLoginInfo::fetchFleetsAndAlarms() {
    GameSysMsgInfo* jobs = GameSysMsgInfo::sharedGameSysMsgInfo();
    if (m_iFollowStep == kFollowEntering || m_iFollowStep == kFollowNotices)
        return jobs->addSysMsg("26", "2", "", 1);
    m_iFollowStep = kFollowAlarm;
    jobs->ask("80");
}
