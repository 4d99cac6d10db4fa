#pragma once

#include <string>
#include <string_view>

// Thirty counters of the server, one character each: "0" to "9", "a" to "z", "A" to "Z".
class GamePlayerConters {
public:
    // No longer "0" once the player has taken the limited-time shop's one-time offer.
    static constexpr int kOneTimeOffer = 21;

    void cleanConters() { *this = {}; }
    void resetPlayerConters() { *this = {}; }

    int getContersFromNetString(std::string_view record, int variant);

    char counter(int number) const;  // 1 to 30; 0 for another one
    int addContersByPos(int number);
    // The next character; after "Z" comes "A" again, and the answer is 1.
    static int strAdd(char& counter);
    void DEBUG_PRT_Conters() const {}

    bool operator==(const GamePlayerConters&) const = default;

private:
    std::string _counters = std::string(30, '0');
};
