// Weak stand-ins for operations that are being written elsewhere, so that everything links meanwhile: the
// real ones take their place as soon as they are there. Delete this file then.
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/RecordCutter.h"

[[gnu::weak]] int GamePlayerInfo::Calculated_on_basic_data() { return 0; }

[[gnu::weak]] void GameUnion::cleanSharedUnionInfo() {}

[[gnu::weak]] void GamePlayerTaskInfo::cleanSharedTaskInfo() {
    _lines = {};
    dailyTasks.fill("00");
    dailySlot = spareDailyFlag = dailyCount = dailyMaximum = completedToday = roundsToday = "0";
    limit = "00000";
}

[[gnu::weak]] GamePlayerTaskInfo::Line* GamePlayerTaskInfo::line(int number) {
    return number >= 1 && number <= 16 ? &_lines[number - 1] : number == 22 ? &_lines[16] : nullptr;
}

[[gnu::weak]] const GamePlayerTaskInfo::Line* GamePlayerTaskInfo::line(int number) const {
    return const_cast<GamePlayerTaskInfo*>(this)->line(number);
}

[[gnu::weak]] int GamePlayerTaskInfo::refreshRounds() const {
    return roundsToday == "A" ? 10 : readNumber(roundsToday);
}

[[gnu::weak]] int GamePlayerTaskInfo::getTaskInfoFromNetStringNew(std::string_view record, int variant) {
    bool isOld = variant == kOldLayout;
    if (record.size() != (isOld ? 85 : 89)) return -1;
    RecordCutter cut(record);
    for (int number = 1; number <= 15; ++number) line(number)->step = cut.text(3);
    if (!isOld) line(22)->step = cut.text(3);
    line(16)->step = cut.text(3);
    for (int number = 1; number <= 16; ++number) line(number)->completion = cut.text(1);
    if (!isOld) line(22)->completion = cut.text(1);
    for (std::string& task : dailyTasks) task = cut.text(2);
    for (std::string* digit :
         {&dailySlot, &spareDailyFlag, &dailyCount, &dailyMaximum, &completedToday, &roundsToday})
        *digit = cut.text(1);
    limit = cut.text(5);
    return 0;
}
