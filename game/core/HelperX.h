#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Geometry.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/input/Touch.h"

namespace engine {
class Node;
}

// Small helpers that the whole game shares. gameCCLog may be called from any thread.
class HelperX {
public:
    // One debug record in the device log, cut at 16,384 characters.
    template <class... Values>
    static void gameCCLog(std::string_view format, const Values&... values) {
        writeLog(formatText(format, values...));
    }

    // The third text is ignored.
    static std::vector<std::string> splitString(std::string_view text, std::string_view separator,
                                                std::string_view unused = {});
    static std::string getReplaceStr(std::string_view text, std::string_view pattern,
                                     std::string_view replacement);
    static std::string getReplaceAllStr(std::string_view text, std::string_view pattern,
                                        std::string_view replacement);

    // The time from `earlier` to `later` as "59m59s", "1h00m" or "1d1h01m". The first value is ignored.
    static std::string diffOfTimesBylong(long long unused, long long later, long long earlier);
    // The elapsed share of a timer; a timer without length has elapsed.
    static float percentOfTimesBylong(long long start, long long end, long long now);

    static int getRandomNumber(int low, int high);
    // Equals none of the excluded numbers, unless they leave no choice.
    static int getRandomNumber(int low, int high, const std::vector<std::string>& excluded);

    // Direction from one point to another in degrees, -180 to 180.
    static float getAngleFromPos(Point from, Point to);
    // Between the first two fingers; 0 with fewer.
    static float get2PointDistanceWithTouches(const Touches& touches);

    // A picture of the layer in the writable folder. Its path, empty when it could not be saved.
    static std::string saveScreenToFile(Node& layer, std::string_view fileName);

    // Has the phone open the address that the server gave for the game's next version; without one it does
    // nothing.
    static void openDownLoadURL(std::string_view address);
    static void openDownLoadMoreGamesURL() {}  // there are none yet

    static int getUserDeviceType() { return 4; }  // 2 would be a tablet
    // The account with the channel: its id, then the SDK's user id. Up to 10 characters: nobody is signed in.
    static std::string getGameID();
    static std::string getMacAddress();  // empty when the phone does not tell

private:
    static void writeLog(std::string_view text);
};

std::vector<std::string> getSplitString(std::string_view text, std::string_view separator);
std::string getReplaceAllStr(std::string_view text, std::string_view pattern, std::string_view replacement);
