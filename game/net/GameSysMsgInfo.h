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

// Small actions that fall due at a time: a refresh after an upgrade was paid, a building that is finished, a
// fleet that comes home, the chat that connects again. The id decides what happens:
//
//     1NN 2NN 3NN 5NN     ship line 1 to 4 has finished its ship NN
//     4NN 6NN 7NN         research NN is done, item NN is made, building NN stands
//     8NN 9NN             fleet NN comes home, or is long overdue
//     22 to 80            that request
//     81                  how the own alliance stands
//     84 85               the defence and the options are saved
//     90 9901             the chat connects, anew or for the first time
//     1101 1102           a point of energy or defence returns
//     2001                a typed text arrives
//
// Main thread only. Jobs may be added and deleted at any moment, also by what a job causes.
class GameSysMsgInfo : public Object {
public:
    static GameSysMsgInfo* sharedGameSysMsgInfo() { return shared<GameSysMsgInfo>(); }
    virtual bool init();

    // Due a second after the delay, a job "34" at once after it. Some jobs exist once: a new one takes the
    // place of the old.
    void addSysMsg(std::string_view id, std::string_view data, std::string_view content, long long delay);
    // That request at once, and again later while the line is busy.
    void ask(std::string_view id, std::string_view data = {});
    // Nobody knows what has become of this request: the player's records tell, in a moment when he waits.
    void fetchAfterLoss(std::string_view request, bool isAwaited);
    // The player record is a minute young: what grows by itself, such as metal, needs no other for so long.
    void recordHasCome();
    // Of the work that was known before a player record came: what should end just now and is gone is over.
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
