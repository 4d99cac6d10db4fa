#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Object.h"
#include "engine/base/Shared.h"

struct SysMsgJob {
    std::string msgID;       // a number: it decides what the job does
    std::string data;        // what the action takes
    std::string msgContent;  // a prompt to show when the job is due; "" and "null" show none
    long long time = 0;      // due then, epoch seconds
    int number = 0;          // tells jobs with the same id apart
};

// Small actions that wait for their time: refreshes, the end of running work, fleets that come home, the next
// attempt to connect. Main thread only; jobs may be added and deleted at any moment, by what a job does too.
class GameSysMsgInfo : public Object {
public:
    static GameSysMsgInfo* sharedGameSysMsgInfo() { return shared<GameSysMsgInfo>(); }
    virtual int init();

    // Due in so many seconds and one more; "34" without the further one. A new "22", "26", "27", "36", "80",
    // "90" or "9901" takes the place of one that waits.
    //
    //     "22"   refreshes the player record; data: the mode, "1"
    //     "26"   fetches the alarms             "34", "36"  settle finished work
    //     "27"   tells the server, every minute, that the player is there
    //     "80"   fetches the fleets at sea      "90", "9901"  connect the chat, anew or for the first time
    void addSysMsg(std::string_view id, std::string_view data, std::string_view content, int delay);
    void deleteSysMsg(std::string_view id);
    void deleteAllSysShipMsg();
    void deleteAllSysBuildingMsg();
    void cleanGameSysMsgInfo();

    void msgSendscheduleUpdate(float);

    std::vector<SysMsgJob> m_pJobs;
    long long m_lForegroundTime = 0;  // when the game last came back to the foreground

private:
    void fire(const SysMsgJob& job);
    void showPrompt(const SysMsgJob& job);
    SysMsgJob* find(int number);

    int _lastNumber = 0;
};
