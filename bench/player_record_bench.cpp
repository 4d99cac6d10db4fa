/*
 * Times how GamePlayerInfo parses an unchanged login record in two layouts, then feeds it randomly
 * changed ones. Records and fleets are written once, the old layout at index 0 and the new at 1,
 * and the data version is set to match before each parse. Results go to stderr, because stdout is
 * sent to /dev/null before the changed records.
 */
#include <chrono>
#include <cstdio>
#include <cstdlib>

#include "localserver/PlayerRecordWriter.h"
#include "tests/support/SamplePlayer.h"

namespace {

using Clock = std::chrono::steady_clock;

double microseconds(Clock::duration time) { return std::chrono::duration<double, std::micro>(time).count(); }

}  // namespace

// player_record_bench [CHANGES]: how long a login record takes, and how many changed ones the model bears.
int main(int argc, char** argv) {
    const int changes = argc > 1 ? std::atoi(argv[1]) : 1'000'000;
    constexpr int kReads = 20'000;
    GamePlayerInfo& player = *GamePlayerInfo::sharedGamePlayerInfo();
    const std::string records[] = {PlayerRecordWriter(grownPlayer(), false).record(),
                                   PlayerRecordWriter(grownPlayer(), true).record()};
    const std::string fleets[] = {PlayerRecordWriter(player, false).fleets(grownFleets()),
                                  PlayerRecordWriter(player, true).fleets(grownFleets())};

    for (bool isNew : {false, true}) {
        setDataVersion(isNew ? "113" : "112");
        int refused = 0;
        auto start = Clock::now();
        for (int i = 0; i < kReads; ++i) refused += player.initWithNetString(records[isNew]) != 0;
        std::fprintf(stderr, "login record, %s layout: %.1f us, %d refused\n", isNew ? "new" : "old",
                     microseconds(Clock::now() - start) / kReads, refused);
    }

    // What the parsers say of refused records would drown the figures.
    if (!std::freopen("/dev/null", "w", stdout)) return 1;
    // The fixed seed gives the same random sequence in each run, so a change that causes trouble
    // can be met again.
    std::mt19937 random(1);
    int accepted = 0;
    for (int i = 0; i < changes; ++i) {
        bool isNew = i % 2;
        setDataVersion(isNew ? "113" : "112");
        accepted += player.initWithNetString(changedAtRandom(records[isNew], random)) == 0;
        player.m_C_PlayerShipInfoPK.getShipInfoPKFromNetString(changedAtRandom(fleets[isNew], random), 7);
        // Asked after refused records too, so that the model is also read in the state a broken
        // parse leaves behind.
        askEverything(player);
    }
    std::fprintf(stderr, "%d changed records, %d of them accepted\n", changes, accepted);
}
