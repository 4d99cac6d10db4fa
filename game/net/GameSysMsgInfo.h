#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Object.h"
#include "engine/base/Shared.h"

// Small actions that fall due at a time: a refresh after an upgrade was paid, a building that is finished, a
// fleet that comes home, the chat that connects again. The id decides what happens:
//
//     1NN 2NN 3NN 5NN  ship line 1 to 4 has finished its ship NN     22 26 27 34 36 80  that request
//     4NN              research NN is done                           90 9901            the chat connects
//     6NN 7NN          item NN is made, building NN stands           1101 1102          energy, a defence point
//     8NN 9NN          fleet NN comes home, or is long overdue       2001               a typed text arrives
class GameSysMsgInfo : public Object {
public:
    static GameSysMsgInfo* sharedGameSysMsgInfo() { return shared<GameSysMsgInfo>(); }
    virtual bool init();

    // Due a second after the delay, a job "34" at once after it. Some jobs exist once: a new one takes the
    // place of the old.
    void addSysMsg(std::string_view id, std::string_view data, std::string_view content, long long delay);
    void deleteSysMsg(std::string_view id);
    void deleteAllSysShipMsg();
    void deleteAllSysBuildingMsg();
    void cleanGameSysMsgInfo();

    // Runs what is due; a pump of the main thread calls it.
    void msgSendscheduleUpdate(float);

    // The last return to the foreground. What was due long before it only shows its prompt.
    long long m_lForegroundTime = 0;

private:
    struct Job {
        std::string id;
        std::string data;
        std::string content;  // the prompt, "null" for none
        long long time;
    };
    void announce(const Job& job);
    void run(Job job);
    void runRequest(Job job);
    void runAgain(Job job, std::string_view id, long long seconds);
    template <class Matches>
    void removeWhere(Matches matches);

    std::vector<Job> _jobs;
};
