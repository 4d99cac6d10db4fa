/*
 * Turns the server's alarm record into the attacks still under way, storing each entry again with
 * the seconds left in place of its arrival time.
 */
#include "game/Gameplayerinfo/GameAlarmInfo.h"

#include "engine/base/Clock.h"
#include "game/Gameplayerinfo/GameAlarmInfoDetail.h"
#include "game/core/RecordCutter.h"

int GameAlarmInfo::getGameAlarmInfoFromNetString(std::string_view record, long long now) {
    cleanSharedGameAlarmInfo();
    RecordCutter cut(record);
    int announced = cut.digits(2);
    // Two announced attacks need exactly 132 characters after the count.
    if (!cut.fits() || announced < 0 || cut.left() != announced * GameAlarmInfoDetail::kWidth) return 0;

    receiveTime = clock::now();
    while (cut.left() > 0) {
        GameAlarmInfoDetail alarm;
        alarm.getGameAlarmInfoDetailFromString(cut.view(GameAlarmInfoDetail::kWidth));
        long long secondsLeft = readLong(alarm.arrival) - now;
        // An arrival of 1060 at server time 1000 becomes "0000000060"; one at 1000 or earlier is
        // dropped and not counted.
        if (secondsLeft <= 0) continue;
        alarm.arrival = zeroPadded(secondsLeft, 10);
        entries += alarm.getGameAlarmInfoDetail();
        ++count;
    }
    return 0;
}

void GameAlarmInfo::cleanSharedGameAlarmInfo() { *this = {}; }

std::string GameAlarmInfo::countText() const { return zeroPadded(count, 2); }
