/*
 * Static helpers for logging, texts, times, random numbers and touch geometry, used without an
 * object. The header's gameCCLog formats a record and passes it to writeLog here. The random
 * overload with exclusions draws through the plain one, whose random source is the one thing kept
 * between calls in this code. The free functions at the end only forward to the class.
 */
#include "game/core/HelperX.h"

#include <algorithm>
#include <cmath>
#include <random>

#include "game/core/BuildSettings.h"

namespace {
constexpr std::size_t kLongestLogRecord = 16384;
}

void HelperX::writeLog(std::string_view text) {
    log::write(log::Level::Debug, buildSettings().logTag, text.substr(0, kLongestLogRecord));
}

std::vector<std::string> HelperX::splitString(std::string_view text, std::string_view separator,
                                              std::string_view) {
    return splitText(text, separator);
}

std::string HelperX::getReplaceStr(std::string_view text, std::string_view pattern,
                                   std::string_view replacement) {
    // The search runs on the text and the change on its copy, so the position fits both. Only the
    // first match is replaced.
    std::string result(text);
    std::size_t at = text.find(pattern);
    if (at != std::string_view::npos) result.replace(at, pattern.size(), replacement);
    return result;
}

std::string HelperX::getReplaceAllStr(std::string_view text, std::string_view pattern,
                                      std::string_view replacement) {
    // Joins the pieces found between the patterns, so a replacement that itself contains the
    // pattern is not searched again.
    return joinText(splitText(text, pattern), replacement);
}

std::string HelperX::diffOfTimesBylong(long long, long long later, long long earlier) {
    long long s = later - earlier;
    // Both limits are inclusive: 3600 seconds read "60m00s", 3601 "1h00m". The last form takes
    // 90060 seconds apart as 1 day, 1 hour and 1 minute.
    if (s <= 3600) return formatText("%dm%02ds", s / 60, s % 60);
    if (s <= 86400) return formatText("%dh%02dm", s / 3600, s % 3600 / 60);
    return formatText("%dd%dh%02dm", s / 86400, s % 86400 / 3600, s % 3600 / 60);
}

float HelperX::percentOfTimesBylong(long long start, long long end, long long now) {
    if (start == end) return 1;
    // Not clamped: from 100 to 300, 150 gives 0.25, while 350 gives 1.25.
    return static_cast<float>(static_cast<double>(now - start) / static_cast<double>(end - start));
}

int HelperX::getRandomNumber(int low, int high) {
    static std::random_device source;
    auto span = static_cast<std::uint64_t>(static_cast<long long>(high) - low + 1);
    // Must come before the modulo: with high one below low the span is 0.
    if (high < low) return low;
    return static_cast<int>(low + static_cast<long long>(source() % span));
}

int HelperX::getRandomNumber(int low, int high, const std::vector<std::string>& excluded) {
    std::vector<int> barred;
    for (const std::string& number : excluded) {
        int value = readNumber(number);
        if (value >= low && value <= high) barred.push_back(value);
    }
    std::sort(barred.begin(), barred.end());
    // A number listed twice would otherwise lower the count of free numbers twice and shift the
    // draw twice.
    barred.erase(std::unique(barred.begin(), barred.end()), barred.end());
    long long free = static_cast<long long>(high) - low + 1 - static_cast<long long>(barred.size());
    if (free <= 0) return getRandomNumber(low, high);
    int drawn = low + getRandomNumber(0, static_cast<int>(free - 1));
    // Ascending order matters here. With 1 to 5 and 2 and 4 barred, the draw is 1 to 3: 1 stays, 2
    // becomes 3, and 3 moves past both to 5.
    for (int value : barred)
        if (drawn >= value) ++drawn;
    return drawn;
}

float HelperX::getAngleFromPos(Point from, Point to) {
    // The factor turns radians into degrees; atan2 also handles points directly above each other.
    return static_cast<float>(std::atan2(to.y - from.y, to.x - from.x) * 57.29577951308232);
}

float HelperX::get2PointDistanceWithTouches(const Touches& touches) {
    return touches.size() < 2 ? 0 : distance(touches[0]->location, touches[1]->location);
}

std::vector<std::string> getSplitString(std::string_view text, std::string_view separator) {
    return HelperX::splitString(text, separator);
}

std::string getReplaceAllStr(std::string_view text, std::string_view pattern, std::string_view replacement) {
    return HelperX::getReplaceAllStr(text, pattern, replacement);
}
