#pragma once

#include <string>
#include <string_view>

#include "engine/scene/Node.h"

// Letters to other players, from wherever a name stands. The composer opens in place of the screen that asks,
// which waits hidden and comes back; the maps need no name:
//
//     writeLetter(player.name, screenAround(this));
//
// A title comes with an answer.
void writeLetter(std::string_view receiver, Node* over = nullptr, std::string_view title = {});
// To all members of the own alliance.
void writeToAlliance(Node* over);

// When something was written or happened: day and minute, in local time.
std::string mailTime(long long time);

// The composer; only the two above need it.
class LetterPaper {
public:
    virtual ~LetterPaper() = default;
    virtual void address(std::string_view receiver, std::string_view title) = 0;
    virtual void removeRect1() = 0;  // to the alliance: no receiver to choose
};
