/*
 * Gathers what a screen shows of one technology: texts, level, the price of the next level, and
 * whether it is being researched. The main method empties the object, then showNextLevel fills
 * costs, time and needs, and findJob looks through the research queue. The upgrade mark is worked
 * out last because it reads the results of both.
 */
#include "game/GameplayerOne/GamePlayerTechnologyOne.h"

#include <algorithm>

#include "game/core/GameBaseTextLoader.h"
#include "game/rules/Work.h"
#include "game/tables/Catalogue.h"
#include "game/tables/Levels.h"

int GamePlayerTechnologyOne::getOneTechnologyInfobyNumber(int technology, int buildingLevel, int cap,
                                                          const GamePlayerInfo& player) {
    // Not those of the defence units, nor two that were never opened.
    static constexpr int kAvailable[] = {1, 2, 3, 4, 5, 6, 7, 8, 15, 16, 17, 18, 19, 20, 22, 23, 25, 26};
    *this = {};
    if (technology < 1 || technology > TechnologyLib.rows()) return -1;
    // The binary search needs kAvailable in ascending order. Number 9 is missing from it, so the
    // call answers 0 with every other field still empty.
    isAvailable = std::binary_search(std::begin(kAvailable), std::end(kAvailable), technology);
    if (!isAvailable) return 0;

    int row = technology - 1;
    number = technology;
    name = gameText(TechnologyLib.text(row, TechnologyLib.nameKey));
    description = gameText(TechnologyLib.text(row, TechnologyLib.descriptionKey), kTechnologyEffect);
    icon = TechnologyLib.text(row, TechnologyLib.icon);
    level = player.playerTechnologyInfo.getTechnologyLevelByTechNO(number);
    maximumLevel = TechnologyLib.number(row, TechnologyLib.maximumLevel);
    // This table is indexed by the technology's number itself, while the rows of TechnologyLib
    // start at 0.
    levelNeeded = TechnologyUnlockLevelTable[number];
    // At the highest level this is skipped, which leaves costs, seconds and needs at their empty
    // values.
    if (level < maximumLevel) showNextLevel(player, buildingLevel, cap);
    findJob(player);
    // The levels must be met in any case. Resources are tested only for a technology that is not
    // in the queue, so findJob has to run before this.
    isUpgradable = isMet(levelsForResearch(levelNeeded, level, buildingLevel, cap)) &&
                   (isResearching || player.playerResourcesInfo.useResourcesWithTechnology(costs) == 0);
    return 0;
}

void GamePlayerTechnologyOne::showNextLevel(const GamePlayerInfo& player, int buildingLevel, int cap) {
    const Work work = researchWork(number, level, buildingLevel);
    costs = work.costs;
    seconds = work.seconds;
    seventh = TechnologyCostTable.number(TechnologyCostTable.row(number, level), TechnologyCostTable.seventh);
    needs = levelsForResearch(levelNeeded, level, buildingLevel, cap) + needsOf(player, costs);
}

void GamePlayerTechnologyOne::findJob(const GamePlayerInfo& player) {
    const GamePlayerWorkingInfo::Queue& queue = player.playerWorkingInfo.research;
    // The front job is the one whose time runs. Once less than a second is left it no longer
    // counts as research, and the rest of the queue is not searched. A waiting job sets the mark
    // but leaves secondsLeft at 0.
    if (queue[0].number == number) {
        secondsLeft = player.secondsLeft(queue[0].seconds);
        isResearching = secondsLeft >= 1;
        return;
    }
    isResearching = std::any_of(queue.begin(), queue.end(),
                                [this](const ProductionQueueSlot& job) { return job.number == number; });
}
