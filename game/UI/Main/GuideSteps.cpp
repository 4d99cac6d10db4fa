/*
 * Holds the guide's route as a table of steps and answers questions about it. stepOf turns a
 * number into its row; withoutDone tests the player's record against kLeftOut and moves past what
 * is done or cannot be done; placeOf and controlOf follow a row's tags down the visible scene
 * tree. lastShown joins table and search to find an earlier step that can still be tapped. Nothing
 * is remembered between calls, so an answer holds for the record and the scene of that moment.
 */
#include "game/UI/Main/GuideSteps.h"

#include <algorithm>
#include <vector>

#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/UI/Main/IslandMap.h"
#include "game/UI/Main/MainMap.h"
#include "game/UI/Main/MenuBar.h"
#include "game/UI/Shared/FightShow.h"
#include "game/UI/Shared/SceneTags.h"

namespace {

constexpr int kShipyard = GamePlayerBuildingInfo::kShipyard;
constexpr int kYard = kTagBuildingScreen + kShipyard;
// Plot numbers as in kPlots of IslandMap.cpp. Added to IslandMap::kTagPlot, 400, they give the
// tags 416, 417 and 418 of the elements on the land.
constexpr int kMetalPlot = 16, kOilPlot = 17, kSiliconPlot = 18;
constexpr int kFirstIsland = 701, kFirstPoint = 801;  // on the campaign's map
constexpr int kResultPopup = 99;                      // of a fight
constexpr int kMetalRow = 5102, kCrateRow = 2002;     // on the island's state screen
constexpr int kMetalCrate = 1;                        // the item
constexpr Size kPlot{220, 120}, kHarbour{400, 300}, kIsland{250, 150}, kPoint{170, 120};
constexpr Size kMenuButton{92, 88};  // its word stands close below

// One step to a line or two, in the order in which a player meets them.
// clang-format off
constexpr GuideStep kSteps[] = {
    // The intro: two words before the battle, two after it.
    {.number = 90, .kind = GuideStep::Anywhere, .next = 91},
    {.number = 91, .kind = GuideStep::Anywhere, .next = 92},
    {.number = 92, .kind = GuideStep::Anywhere, .next = 93},
    {.number = 93, .kind = GuideStep::Anywhere, .next = 1},

    // A shipyard, and a ship.
    {.number = 1, .place = {kTagPortZoom, MainMap::kTagBuilding + kShipyard}, .next = 2, .stored = 1},
    {.number = 2, .place = {kYard}, .button = "Box3BuildButton", .builds = true, .otherwise = 10},
    {.number = 3, .kind = GuideStep::Waits, .place = {kTagPortZoom, MainMap::kTagBuilding + kShipyard}, .stored = 3},
    {.number = 4, .place = {kTagPortZoom, MainMap::kTagBuilding + kShipyard}, .next = 5, .stored = 4},
    {.number = 5, .place = {kYard}, .button = "Box4Button2", .next = 6},
    {.number = 6, .place = {kYard, 1001}, .button = "Boxlist", .next = 7},
    {.number = 7, .place = {kYard, 1001}, .button = "ShipBuildButton", .otherwise = 9},
    {.number = 8, .kind = GuideStep::Waits, .stored = 10},  // it is paid for: nobody orders it again
    {.number = 9, .place = {kYard}, .button = "Box4Close", .next = 10, .stored = 10, .leaves = true},

    // The first fight of the campaign.
    {.number = 10, .place = {kTagBarLayer}, .button = "GuangqiaButton", .frame = kMenuButton, .next = 11},
    {.number = 11, .place = {kTagStageMap, kFirstIsland}, .button = "PointsButton", .frame = kIsland, .next = 12},
    {.number = 12, .place = {kTagStageMap, kFirstPoint}, .button = "CheckPointButton", .frame = kPoint, .next = 13},
    {.number = 13, .place = {kTagFleetHub}, .button = "AutoMaxPowerButton", .next = 14},
    {.number = 14, .place = {kTagFleetHub}, .button = "AttackButton", .otherwise = 17},
    {.number = 16, .place = {kTagFight, kResultPopup}, .button = "CloseButton", .next = 17, .stored = 19, .leaves = true},
    {.number = 17, .place = {kTagStageClose}, .next = 18, .leaves = true},
    {.number = 18, .place = {kTagStageClose}, .next = 19, .leaves = true},

    // Three factories on the island.
    {.number = 19, .place = {kTagBarLayer, MenuBar::kTagViewButton}, .next = 20},
    {.number = 20, .place = {kTagPlanetZoom, IslandMap::kTagPlot + kMetalPlot}, .frame = kPlot, .next = 21},
    {.number = 21, .place = {kTagBuildingScreen + kMetalPlot, 1001}, .button = "Boxlist", .next = 22},
    {.number = 22, .place = {kTagBuildingScreen + kMetalPlot, 1001}, .button = "Box3BuildButton", .builds = true, .otherwise = 29},
    {.number = 23, .place = {kTagPlanetZoom, IslandMap::kTagPlot + kOilPlot}, .frame = kPlot, .next = 24, .stored = 31},
    {.number = 24, .place = {kTagBuildingScreen + kOilPlot, 1002}, .button = "Boxlist", .next = 25},
    {.number = 25, .place = {kTagBuildingScreen + kOilPlot, 1002}, .button = "Box3BuildButton", .builds = true, .otherwise = 29},
    {.number = 26, .place = {kTagPlanetZoom, IslandMap::kTagPlot + kSiliconPlot}, .frame = kPlot, .next = 27, .stored = 31},
    {.number = 27, .place = {kTagBuildingScreen + kSiliconPlot, 1003}, .button = "Boxlist", .next = 28},
    {.number = 28, .place = {kTagBuildingScreen + kSiliconPlot, 1003}, .button = "Box3BuildButton", .builds = true, .otherwise = 29},
    {.number = 29, .kind = GuideStep::Anywhere, .next = 30, .stored = 31},
    {.number = 30, .place = {kTagPlanetZoom, kTagCityButton}, .frame = kHarbour, .next = 31, .leaves = true},

    // The rewards for them.
    {.number = 31, .place = {kTagBarLayer}, .button = "RenwuButton", .frame = kMenuButton, .next = 32},
    {.number = 32, .place = {kTagTaskScreen, kTagStoryTasks}, .button = "TaskAwardButton", .otherwise = 35},
    {.number = 34, .place = {kTagTaskScreen, kTagStoryTasks}, .button = "TaskAwardButton", .stored = 36, .otherwise = 35},
    {.number = 35, .place = {kTagTaskScreen}, .button = "CloseButton", .next = 36, .stored = 36, .leaves = true},

    // The commander himself.
    {.number = 36, .kind = GuideStep::Anywhere, .next = 37},
    {.number = 37, .place = {kTagBarLayer}, .button = "onCharacterButton", .next = 38},
    {.number = 38, .place = {kTagCommander}, .button = "CommandingForceButton", .otherwise = 40},
    {.number = 40, .place = {kTagCommander}, .button = "Box2Button", .next = 41},
    {.number = 41, .place = {kTagCommander, 1001}, .button = "SkillUpdateButton", .otherwise = 42},
    {.number = 42, .kind = GuideStep::Anywhere, .next = 43, .stored = 44},
    {.number = 43, .place = {kTagCommander}, .button = "Box1Close", .next = 44, .leaves = true},

    // His stores.
    {.number = 44, .place = {kTagBarLayer}, .button = "onResourcesButton", .next = 45},
    {.number = 45, .place = {kTagIslandState, kMetalRow}, .button = "Boxlist", .next = 46},
    {.number = 46, .place = {kTagIslandState, kMetalRow, kCrateRow}, .button = "PropsUseButton", .otherwise = 47},
    {.number = 47, .place = {kTagIslandState}, .button = "CloseButton", .next = 48, .stored = 48, .leaves = true},

    {.number = 48, .kind = GuideStep::Anywhere, .next = 49},
    {.number = 49, .kind = GuideStep::Anywhere, .next = 99},
    {.number = 98, .kind = GuideStep::Anywhere, .next = 99},  // the player has skipped the rest
};
// clang-format on

// --- What is left out, since it is done or cannot be done

const GamePlayerWorkingInfo& jobs() { return player().playerWorkingInfo; }
int owned(int item) { return player().playerPropInfo.getPropQuantity_By_PropID(item); }

bool stands(int building) { return player().playerBuildingInfo.levelOf(building) > 0; }
template <int building>
bool isBegun() {
    // A template, since kLeftOut holds functions without parameters: the building is fixed when
    // the row is written. The job counts as well as the level, or the guide would ask for a second
    // order while the first is being built.
    return stands(building) || jobs().checkBuildingWorking(building) == 1;
}
// Nobody waits for long works; short ones are over in a moment.
bool areBuildersAway() {
    constexpr int kMoment = 20;  // seconds
    // True only when no builder is free and no running job ends within kMoment. With jobs of 15
    // and 300 seconds left it is false and the guide waits; with 21 and 300 it is true and
    // withoutDone goes from the factories to step 29.
    return !guide::hasBuilder() &&
           std::none_of(jobs().buildings.begin(), jobs().buildings.end(), [](const ProductionQueueSlot& job) {
               return job.isBusy() && player().secondsLeft(job.seconds) <= kMoment;
           });
}
bool isYardBuilt() { return stands(kShipyard); }
// Excludes the finished yard, which isBegun includes. Without that, the rows for steps 3 and 4
// would send withoutDone back and forth without end.
bool isYardUnderWay() { return isBegun<kShipyard>() && !isYardBuilt(); }
bool isShipOrdered() { return jobs().shipLines[0][0].isBusy(); }
bool isFightWon() {
    // The state is a character, so the range is one of digits as text; whatever lies outside '1'
    // to '3' counts as not won.
    const char state = player().playerCheckPoints.getCheckPointStatus(1);
    return state >= '1' && state <= '3';
}
bool hasNoReward() { return !player().playerTaskInfo.selectCompleteFlag1(); }
bool isLeadershipRaised() {
    // Also true with no command order left, since the step could not be carried out then either.
    return player().playerCommanderInfo.leadershipLevel > 0 || owned(itemId::kCommandOrder) == 0;
}
bool isSkillRaised() {
    return player().playerCommanderInfo.get_commanderSkillLevel(1) > 0 || owned(itemId::kMedal) == 0;
}
bool hasNoCrate() { return owned(kMetalCrate) == 0; }

// From the first to the last of these steps.
constexpr struct {
    // Both ends belong to the range. withoutDone takes the first row that holds, so the rows for
    // single factories stand before the one for absent builders: with the metal plot begun, step
    // 20 goes to 23 and is judged anew there.
    int first, last;
    bool (*holds)();
    // May lie before the range, as from 4 back to 3, but rows that hold at the same time must not
    // form a circle, for withoutDone would not end.
    int next;
} kLeftOut[] = {
    {1, 2, isBegun<kShipyard>, 3},
    {3, 3, isYardBuilt, 4},
    {4, 4, isYardUnderWay, 3},
    {4, 7, isShipOrdered, 8},
    {8, 8, [] { return !isShipOrdered(); }, 9},
    {10, 10, isFightWon, 19},
    {11, 14, isFightWon, 17},
    {20, 22, isBegun<kMetalPlot>, 23},
    {23, 25, isBegun<kOilPlot>, 26},
    {26, 28, isBegun<kSiliconPlot>, 29},
    {20, 28, areBuildersAway, 29},
    {32, 34, hasNoReward, 35},
    {38, 38, isLeadershipRaised, 40},
    {41, 41, isSkillRaised, 42},
    {46, 46, hasNoCrate, 47},
};

// --- Looking for what a step points at

// The nearest one that shows, at any depth.
Node* findTag(Node& around, int tag) {
    // Goes down one level at a time, so a match close to the start wins over a deeper one with the
    // same tag. The start itself is not compared.
    std::vector<Node*> level{&around};
    while (!level.empty()) {
        std::vector<Node*> next;
        for (Node* node : level)
            for (const Ref<Node>& child : node->children()) {
                // A hidden node is dropped with everything below it, even when its tag matches.
                if (!child->isVisible()) continue;
                if (child->tag() == tag) return child.get();
                next.push_back(child.get());
            }
        level = std::move(next);
    }
    return nullptr;
}

// The uppermost one that shows, of those with this name or of all.
void findControl(Node& tree, const char* name, Control*& highest) {
    if (!tree.isVisible()) return;
    auto* control = dynamic_cast<Control*>(&tree);
    // The top edge in world coordinates, so that controls under different parents can be compared.
    auto height = [](const Control& of) { return of.toWorldSpace({0, of.size().height}).y; };
    // Equal heights keep the one found first. Without a name any control will do, the place itself
    // included.
    if (control && (!name || control->tapName() == name) && (!highest || height(*control) > height(*highest)))
        highest = control;
    for (const Ref<Node>& child : tree.children()) findControl(*child, name, highest);
}

}  // namespace

const GuideStep* guide::stepOf(int number) {
    const auto* step = std::find_if(std::begin(kSteps), std::end(kSteps),
                                    [=](const GuideStep& one) { return one.number == number; });
    return step == std::end(kSteps) ? nullptr : step;
}

int guide::withoutDone(int step) {
    // Starts over with the row's next, so several rows can apply in turn: with the yard built and
    // no ship ordered, step 1 goes to 3, then to 4, and stays there.
    for (const auto& row : kLeftOut)
        if (step >= row.first && step <= row.last && row.holds()) return withoutDone(row.next);
    return step;
}

int guide::lastShown(Node& scene, int step) {
    // The comparison comes before the decrement, so the body starts with the row above the step
    // and ends with step 1: from 7 it tries 6, 5, 4, 2 and 1, passing over 3, which only waits.
    // The intro's rows stand above step 1, so for them the loop does not run.
    for (const GuideStep* earlier = stepOf(step); earlier-- > stepOf(1);)
        if (earlier->kind == GuideStep::Points && controlOf(scene, *earlier)) return earlier->number;
    return 0;
}

int guide::shipsInPort() {
    constexpr int kFirstShip = 1;
    return player().playerShipInfo.getShipQuantity(kFirstShip);
}

// Asked for no building in particular.
bool guide::hasBuilder() { return jobs().checkBuildingWorking(0) == 0; }

Node* guide::placeOf(Node& scene, const GuideStep& step) {
    Node* place = step.place.size() > 0 ? scene.getChildByTag(*step.place.begin()) : nullptr;
    // findTag skips hidden nodes by itself, but the first tag is looked up with getChildByTag, so
    // its visibility is tested here.
    if (place && !place->isVisible()) return nullptr;
    // Each further tag is searched for below the node found before it, which keeps a shared tag
    // such as 1001 apart on different screens. One miss makes the place null and ends the loop.
    for (const int* tag = step.place.begin() + 1; place && tag < step.place.end(); ++tag)
        place = findTag(*place, *tag);
    return place;
}

Control* guide::controlOf(Node& scene, const GuideStep& step) {
    Node* place = placeOf(scene, step);
    Control* control = nullptr;
    if (place) findControl(*place, step.button, control);
    return control;
}
