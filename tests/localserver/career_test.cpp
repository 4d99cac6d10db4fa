#include <gtest/gtest.h>

#include <array>
#include <iostream>
#include <vector>

#include "game/Gameplayerinfo/TaskProgress.h"
#include "game/tables/Catalogue.h"
#include "localserver/Progress.h"
#include "tests/support/Career.h"
#include "tests/support/Stage.h"

// How many check points the catalogue's balance brings whom, and when: who wins much fewer or more of them
// spoils the campaign, and nothing else would tell. The whole table is printed.
TEST(Career, WinsTheCampaignInSomeMonths) {
    struct Visit {
        int minutes, away;
    };
    struct Case {
        const char* player;
        std::vector<Visit> day;
        int won[4];  // after 7, 30, 60 and 90 days
    };
    for (const auto& [player, day, won] :
         {Case{"half an hour a day", {{10, 480}, {20, 930}}, {44, 82, 111, 130}},
          Case{"four hours a day", {{80, 240}, {80, 240}, {80, 720}}, {53, 108, 130, 143}}}) {
        std::cout << player << '\n';
        Stage stage;
        Career career(stage.folder() + "/players");
        int played = 0, at = 0;
        for (int until : {7, 30, 60, 90}) {
            for (; played < until; ++played)
                for (const auto& [minutes, away] : day) career.play(minutes, away);
            std::cout << career.row();
            EXPECT_NEAR(career.checkPointsWon(), won[at], 5 + won[at] / 10);
            ++at;
        }
    }
}

// Such a task hides those without a number until it is done: before there is a plot for it, nobody could
// collect anything.
TEST(Career, IsAskedForNoFactoryWithoutAPlot) {
    for (int centre = 1; centre <= 60; ++centre) {
        GamePlayerInfo player;
        openPlaces(player, centre);
        GamePlayerTaskInfo& tasks = player.playerTaskInfo;
        tasks.limit = 99'999;
        tasks.line(6)->step = centre - 1;  // all that the command centre's own tasks have asked for
        for (auto [line, first, last] : {std::array{8, 16, 45}, {9, 16, 45}, {10, 16, 45}, {11, 46, 50}}) {
            int plots = 0, row = 0;
            for (int number = first; number <= last; ++number)
                plots += player.playerBuildingInfo.levelOf(number) >= 0;
            int& step = tasks.line(line)->step;
            for (; row = TaskLib.row(line, step), TaskLib.number(row, TaskLib.id) != 0; ++step) {
                if (!isTaskOpen(player, line)) continue;
                EXPECT_LE(countRankOf(TaskLib.text(row, TaskLib.progressKind)), plots)
                    << "line " << line << ", command centre " << centre;
            }
        }
    }
}
