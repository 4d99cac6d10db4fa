/*
 * Cuts the fixed-width record of running jobs into building places, research, items and ship
 * lines, and answers questions about them. The record is read from left to right, so the order of
 * the reads is the layout and must not change. The length is checked first, which leaves all jobs
 * as they were when a record is refused.
 */
#include "game/Gameplayerinfo/GamePlayerWorkingInfo.h"

#include <algorithm>
#include <functional>

#include "game/Gameplayerinfo/SectionWidths.h"
#include "game/core/RecordCutter.h"

namespace {

ProductionQueueSlot readRunningJob(RecordCutter& cut, int countWidth) {
    ProductionQueueSlot job;
    job.number = cut.digits(2);
    job.count = cut.digits(countWidth);
    job.seconds = cut.digits(7);
    return job;
}

GamePlayerWorkingInfo::Queue readQueue(RecordCutter& cut, int countWidth) {
    GamePlayerWorkingInfo::Queue queue;
    queue[0] = readRunningJob(cut, countWidth);
    for (std::size_t i = 1; i < queue.size(); ++i) {
        queue[i].number = cut.digits(2);
        queue[i].count = cut.digits(countWidth);
    }
    return queue;
}

}  // namespace

int GamePlayerWorkingInfo::getWorkingInfoFromNetString(std::string_view record) {
    return getWorkingInfoFromNetStringNew(record, layoutVariant());
}

int GamePlayerWorkingInfo::getWorkingInfoFromNetStringNew(std::string_view record, int variant) {
    if (record.size() != width::kJobs.in(variant == kOldLayout)) return -1;
    RecordCutter cut(record);
    m_strBuildingSlots = cut.text(1);
    for (ProductionQueueSlot& job : buildings) job = readRunningJob(cut, 0);
    research = readQueue(cut, 0);
    items = readQueue(cut, 2);
    // Once the record is used up, the remaining ship lines become empty, so jobs from an earlier
    // record do not linger.
    for (Queue& line : shipLines) line = cut.left() > 0 ? readQueue(cut, 3) : Queue();
    return 0;
}

int GamePlayerWorkingInfo::checkBuildingWorking(int number) const {
    for (const ProductionQueueSlot& job : buildings)
        if (job.isBusy() && job.number == number) return 1;
    // A job that has ended leaves its place free between the others.
    const int opened = readNumber(m_strBuildingSlots);
    const auto busy =
        std::count_if(buildings.begin(), buildings.end(), std::mem_fn(&ProductionQueueSlot::isBusy));
    // With 3 places opened and 3 jobs running the answer is 2, wherever those jobs stand; an
    // opened count outside 2 to 7 gives 0.
    return opened >= 2 && opened <= kMostBuilders && busy >= opened ? 2 : 0;
}

int GamePlayerWorkingInfo::isBusy(const Queue& queue, int place) {
    return place >= 1 && place <= static_cast<int>(queue.size()) && queue[place - 1].isBusy();
}

// Searches from the old place towards the front, so of two equal jobs the nearest one wins. The
// place must not exceed the queue's size.
int GamePlayerWorkingInfo::placeNow(const Queue& queue, int place, int number, int count) {
    while (place > 0 && (queue[place - 1].number != number || queue[place - 1].count != count)) --place;
    return place;
}
