#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Label.h"
#include "game/rules/Rewards.h"

// An entry of the lists that the server publishes: activities, announcements, prizes of the reward board.
struct Notice {
    enum Type { Activity = 1, Announcement, Prize, Upcoming };  // upcoming activities stand among the others

    int type = Activity;
    std::string id{};  // of an announcement higher than those of all before
    std::string title{};
    std::string from{};   // as written; of an activity in epoch seconds
    std::string until{};  // of an activity
    std::string gifts{};  // of a prize: ten characters for each thing

    bool isActivity() const { return type == Activity || type == Upcoming; }
};

std::vector<Notice> noticesOf(Notice::Type list);
// Nothing when the list is cut short.
Rewards giftsOf(std::string_view gifts);

// Whether an activity is still to come, goes on or is over, and for how long.
struct Span {
    enum When { Before, Now, After } when;
    long long secondsLeft;
};
Span spanOf(const Notice& activity);

// Says whether an event goes on, in the place of a countdown to its end; until it begins, the countdown to
// that shows where it is asked for. To be called each second: the countdown begins and goes with the event.
void showSpan(const Notice& activity, Label& caption, Node& groove, bool countsToStart);

void showServerTime(Label& place);
