#pragma once

#include <initializer_list>

#include "engine/widget/Control.h"

// The guide's steps: what each points at, what its tap leads to, and what is left out because it is done.
//
//     {.number = 7, .place = {kYard, 1001}, .button = "ShipBuildButton"},       a reply moves it on
//     {.number = 10, .place = {kTagBarLayer}, .button = "GuangqiaButton", .next = 11},
struct GuideStep {
    enum Kind {
        Points,    // at one control, which the tap presses
        Anywhere,  // a tap anywhere reads on
        Waits,     // for the server; it looks at the place, and a tap does nothing
    };
    int number;
    Kind kind = Points;
    // Tags under the game scene, each somewhere below the one before. The first one is the screen or the view.
    std::initializer_list<int> place{};
    const char* button = nullptr;  // its handler's name in the layout; the first control there without one
    Size frame{};                  // for what lies on a map; else as large as the control
    int next = 0;                  // after the tap; 0 waits for a reply
    int stored = 0;                // on the server, when the step is reached: a break goes on from there
    bool builds = false;           // it waits for a builder, and never offers to pay for a further one
    int otherwise = 0;             // when the game refuses the tap: the next thing that can be done
    bool leaves = false;           // the tap leaves its place: the step is over once that has gone
};

namespace guide {

// Of the intro: the battle lies between the second and the third of its four.
constexpr int kFirstWord = 90, kToBattle = 91, kAfterBattle = 92, kLastWord = 93;
constexpr int kOrdersShip = 7, kShipIsThere = 9;

// Nothing for a number that no step has.
const GuideStep* stepOf(int number);
// The step that follows when this one is done already, or cannot be done; else the same one.
int withoutDone(int step);
// The last step before this one whose control shows; 0 when none does.
int lastShown(Node& scene, int step);
bool hasBuilder();
int shipsInPort();  // of the kind that it has built
// What the step points at, nothing while it does not show.
Control* controlOf(Node& scene, const GuideStep& step);
// What it looks at: the control, or the place where it waits.
Node* placeOf(Node& scene, const GuideStep& step);

}  // namespace guide
