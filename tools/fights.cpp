// Fights battles again, such as those that players ask about. A line of standard input is what a report holds for
// its replay: its 18th field between "#". For each, prints the result for the left side (1 won, 2 lost, 0 a draw,
// -1 no battle) and the entries of the replay, separated by blanks.

#include <iostream>
#include <string>

#include "game/battle/GamePKReplay.h"

int main() {
    std::ios::sync_with_stdio(false);
    GamePKReplay engine;
    for (std::string battle; std::getline(std::cin, battle);) {
        std::cout << engine.doPKWithFightersAndFlag(1, "", "", battle);
        for (std::size_t i = 0; i < engine.m_pReplayList.size(); ++i)
            std::cout << ' ' << engine.m_pReplayList[i];
        std::cout << '\n';
    }
}
