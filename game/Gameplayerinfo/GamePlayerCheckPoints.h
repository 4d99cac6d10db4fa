#pragma once

#include <string>
#include <string_view>

// How the player stands in the campaign: one character for each check point, 16 to an island.
class GamePlayerCheckPoints {
public:
    int init() { return 1; }
    void cleanCheckPoints() { *this = {}; }

    int getCheckPointsFromString(std::string_view record);
    int getCheckPointsFromStringNew(std::string_view record, int variant);

    // '0' open, 'A' locked, '1' to '3' won with that many stars; 0 for a number outside 1 to 240.
    char getCheckPointStatus(int number) const;

    bool operator==(const GamePlayerCheckPoints&) const = default;

private:
    std::string _states = std::string(256, '0');
};
