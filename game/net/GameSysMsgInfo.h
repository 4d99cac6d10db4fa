#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Object.h"
#include "engine/base/Shared.h"

struct SysMsgJob {
    std::string msgID;
    std::string data;        // what the action takes
    std::string msgContent;  // a prompt, none for "" and "null"
    long long time;          // epoch seconds
};

// The jobs that have a name. Their ids are no message ids, though most look like the request that the job
// makes: message "81" sends a fleet.
namespace jobId {
inline constexpr std::string_view fetchPlayer = "22", fetchNews = "24", fetchAlarms = "26", checkLine = "27",
                                  settleBuildings = "34", settleShips = "36", saveBookmarks = "74",
                                  fetchFriends = "78", saveFriends = "79", fetchFleets = "80",
                                  fetchAlliance = "81", saveDefence = "84", saveOptions = "85",
                                  connectChat = "9901", connectChatAnew = "90", returnEnergy = "1101",
                                  returnDefencePoint = "1102", passTypedText = "2001";
}  // namespace jobId

// Small actions that fall due at a time: a refresh after an upgrade was paid, a building that is finished, a
// fleet that comes home, the chat that connects again. The id decides what happens: one of those above, or
//
//     1NN 2NN 3NN 5NN     ship line 1 to 4 has finished its ship NN
//     4NN 6NN 7NN         research NN is done, item NN is made, building NN stands
//     8NN 9NN             fleet NN comes home, or is long overdue
//
// Main thread only. Jobs may be added and deleted at any moment, also by what a job causes.
class GameSysMsgInfo : public Object {
public:
    static GameSysMsgInfo* sharedGameSysMsgInfo() { return shared<GameSysMsgInfo>(); }
    virtual bool init();

    // Due a second after the delay; buildings are settled at once after it. Some jobs exist once: a new one
    // takes the place of the old.
    void addSysMsg(std::string_view id, std::string_view data, std::string_view content, long long delay);
    // That job at once, and again later while the line is busy.
    void ask(std::string_view id, std::string_view data = {});
    // After a request whose reply was lost: fetches the records that tell what has become of it, in a moment
    // when the player waits.
    void fetchAfterLoss(std::string_view request, bool isAwaited);
    // A player record has come. What grows by itself, such as metal, needs no other for a minute.
    void recordHasCome();
    // A player record has replaced these jobs: tells of work that should end just now and is gone.
    void announceEnded(const std::vector<SysMsgJob>& before);
    bool isComing(std::string_view id) const;  // such a job
    void deleteSysMsg(std::string_view id);
    void deleteAllSysShipMsg();
    void deleteAllSysBuildingMsg();
    void cleanGameSysMsgInfo();

    // Runs what is due; a pump of the main thread calls it.
    void msgSendscheduleUpdate(float);

    // The last return to the foreground. What was due long before it only shows its prompt.
    long long m_lForegroundTime = 0;
    std::vector<SysMsgJob> m_pJobs;

private:
    void keepRecordYoung(long long now);
    void announce(const SysMsgJob& job);
    void run(const SysMsgJob& job);
    void runAgain(const SysMsgJob& job, std::string_view id, int seconds);

    long long _recordDue = 0;
};
