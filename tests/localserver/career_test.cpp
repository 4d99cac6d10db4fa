#include <gtest/gtest.h>

#include <iostream>
#include <vector>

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
