#pragma once

#include <array>
#include <string>
#include <string_view>

// One place of a production queue.
struct ProductionQueueSlot {
    int number = 0;   // of the building, technology or item, or the ship index; 0: the place is empty
    int count = 0;    // of items or ships
    int seconds = 0;  // left when the player record was read; GamePlayerInfo::secondsLeft tells the rest

    bool isBusy() const { return number > 0; }
    bool operator==(const ProductionQueueSlot&) const = default;
};

// The player's running jobs. The first place of a queue is the running job, the others wait and have no time;
// each building place is a running job of its own.
class GamePlayerWorkingInfo {
public:
    using Queue = std::array<ProductionQueueSlot, 6>;
    static constexpr int kMostBuilders = 7;

    int init() { return 1; }
    void cleanSharedWorkingInfo() { *this = {}; }

    int getWorkingInfoFromNetString(std::string_view record);
    int getWorkingInfoFromNetStringNew(std::string_view record, int variant);

    static int isBusy(const Queue& queue, int place);  // whether the place, from 1, holds a job
    // Where this job is by now that stood at the place, as all of a queue move up; 0 when it is over.
    static int placeNow(const Queue& queue, int place, int number, int count);
    // 1: this building has a job; 2: every opened building place is busy; 0: it can begin.
    int checkBuildingWorking(int number) const;
    // 2 when the queue is full, else 0. With a place, 1 to 6: 1 when it holds a job, else 0.
    int checkTechnologyWorking() const { return isFull(research, m_iTechQueueLen); }
    int checkPropWorking() const { return isFull(items, m_iPropQueueLen); }
    int checkPropWorking(int place) const { return isBusy(items, place); }
    int checkShip1Working() const { return isFull(shipLines[0], m_iShipQueueLen); }
    int checkShip2Working() const { return isFull(shipLines[1], m_iShipQueueLen); }
    int checkShip3Working() const { return isFull(shipLines[2], m_iShipQueueLen); }
    int checkShip4Working() const { return isFull(shipLines[3], m_iShipQueueLen); }
    int checkShip1Working(int place) const { return isBusy(shipLines[0], place); }
    int checkShip2Working(int place) const { return isBusy(shipLines[1], place); }
    int checkShip3Working(int place) const { return isBusy(shipLines[2], place); }
    int checkShip4Working(int place) const { return isBusy(shipLines[3], place); }

    std::string m_strBuildingSlots = "2";  // building places that the player has opened, from 2 on
    int m_iMaxBuildingSlots = 2;           // that the VIP level allows
    int m_iTechQueueLen = 1;               // the lengths of the queues follow from the VIP level too
    int m_iShipQueueLen = 1;
    int m_iPropQueueLen = 1;

    std::array<ProductionQueueSlot, kMostBuilders> buildings;
    Queue research;
    Queue items;
    std::array<Queue, 4> shipLines;  // first and second shipyard, refit yard, strengthening workshop

    bool operator==(const GamePlayerWorkingInfo&) const = default;

private:
    static int isFull(const Queue& queue, int length) { return isBusy(queue, length) * 2; }
};
