// The battle engine's target: a full fight, forty rounds of six stacks against six with their replay, in less
// than 100 µs on one core.
#include <algorithm>
#include <chrono>
#include <cstdio>
#include <string>
#include <vector>

#include "game/battle/GamePKReplay.h"

namespace {

// Every class of ships, strong in defence and weak in attack, so that nobody wins.
std::string lastingFight() {
    std::string side = "110";
    for (const char* shipRow : {"00001", "00006", "00011", "00016", "00002", "00012"})
        side += std::string(shipRow) + "999";
    for (int shipClass = 0; shipClass < 4; ++shipClass) side += "999-99";  // life and attack in percent
    side.resize(109, '0');
    return "00001" + side + side;
}

}  // namespace

int main() {
    constexpr int kFights = 500, kRounds = 40;
    const std::string battle = lastingFight();
    GamePKReplay engine;
    std::vector<double> microseconds;
    for (int run = 0; run < 21; ++run) {
        const auto start = std::chrono::steady_clock::now();
        for (int i = 0; i < kFights; ++i)
            if (engine.doPKWithFightersAndFlag(1, "", "", battle) != 0) return 1;
        const std::chrono::duration<double, std::micro> time = std::chrono::steady_clock::now() - start;
        microseconds.push_back(time.count() / kFights);
    }
    std::nth_element(microseconds.begin(), microseconds.begin() + 10, microseconds.end());
    const double fight = microseconds[10];
    std::printf("full fight: %.1f us, %.0f fights a second, %.2f us a round, %zu entries\n", fight,
                1e6 / fight, fight / kRounds, engine.m_pReplayList.size());
}
