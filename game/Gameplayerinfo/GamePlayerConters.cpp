/*
 * Keeps thirty one-character counters as the server sends them and steps them in place, without
 * turning them into numbers.
 */
#include "game/Gameplayerinfo/GamePlayerConters.h"

#include "game/core/RecordCutter.h"

namespace {

constexpr int kCounters = 30;
constexpr std::string_view kDigits = "0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ";

}  // namespace

int GamePlayerConters::getContersFromNetString(std::string_view record, int) {
    if (record.size() != kCounters) {
        reportRecordLength("Gameplayerinfo/GamePlayerConters", __func__, __LINE__);
        return -1;
    }
    _counters = record;
    return 0;
}

char GamePlayerConters::counter(int number) const {
    return number < 1 || number > kCounters ? '\0' : _counters[number - 1];
}

int GamePlayerConters::addContersByPos(int number) {
    return number < 1 || number > kCounters ? -1 : strAdd(_counters[number - 1]);
}

int GamePlayerConters::strAdd(char& counter) {
    // Steps run '9' to 'a', 'z' to 'A' and 'Z' back to 'A', not to '0'. The last digit is caught
    // first because kDigits has none after it; an unknown character becomes '0'.
    bool goesRound = counter == kDigits.back();
    std::size_t at = kDigits.find(counter);
    if (goesRound)
        counter = 'A';
    else
        counter = at == std::string_view::npos ? '0' : kDigits[at + 1];
    // 1 only when the counter went round.
    return goesRound;
}
