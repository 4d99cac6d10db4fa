#pragma once

#include <string>
#include <string_view>

#include "engine/base/Clock.h"
#include "engine/base/Dict.h"
#include "engine/base/Shared.h"

// The codec of the game's messages, and the small formats that all screens share.
class GameQenHelper {
public:
    static GameQenHelper* sharedGameQenHelper() { return shared<GameQenHelper>(); }
    virtual ~GameQenHelper() = default;
    virtual bool init() { return true; }

    // --- Messages: head, body and, for requests on short connections, the signature. The body stays below
    // 10,000 bytes.
    static std::string getSendNetMsg(std::string_view prefix, std::string_view id, std::string_view body);
    static std::string getSendNetMsgLong(std::string_view prefix, int id, std::string_view body);  // unsigned
    // The bytes behind the body of a signed message: its digest up to the first zero byte.
    static std::string signature(std::string_view dateTime, std::string_view body);
    static bool checkMd5Str(std::string_view message);
    // Local time as in a message's head: 14 digits.
    static std::string GetDateTime1(long long epochSeconds = clock::now());
    // Keys and values in their order, the separator between all of them.
    static std::string getDicStr(const Dict& dictionary, std::string_view separator);

    // --- Texts and numbers for the screens.
    static std::string getNetErrorCode(std::string_view code);
    // What the player is told of a failed request: the server's own words, where it sends any.
    static std::string errorText(const Dict& error);
    static std::string getUINumber(int number);  // 12345 is "12.3K"
    static std::string getStrFromInt(int number);
    static std::string getStrFromIntForLen(int number, int width);  // padded with zeros

    // --- Words.
    // The text up to the first banned word, with "..." in its place.
    static std::string fixString(std::string_view text);
    static bool checkString(std::string_view text);  // true when the text may be used
    // Whether a player or an alliance may be called so: without blanks and marks that mean something in
    // messages, and not like the game's own people. What speaks against it goes to the standard output.
    static bool mayBeCalled(std::string_view name);
    // The length of a player's name, in characters and in bytes.
    static constexpr int kLongestName = 10;
    static constexpr std::size_t kFewestNameBytes = 6, kMostNameBytes = 28;
    // In simplified Chinese, traditional Chinese or English: 1 to 3.
    static std::string getRandomNickName(int language = 1);
    // From low, included, to high, excluded.
    static double getRandom(double low, double high);

    // --- Rows of the catalogue.
    static int getShipIndexByID(int id);
    static int getWildlandHave(int x, int y);  // 100 x island kind + level, 0 for open sea
};
