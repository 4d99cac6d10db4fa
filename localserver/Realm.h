#pragma once

#include <chrono>
#include <deque>
#include <functional>
#include <map>
#include <set>
#include <string>
#include <utility>
#include <vector>

#include "localserver/Alliance.h"
#include "localserver/Archive.h"
#include "localserver/Island.h"
#include "localserver/Pace.h"

class GamePlayerInfo;

// What every request may need besides its sender: the other players, the time, how fast the work goes, and
// what is to be told on the long connections.
class Realm {
public:
    // So many days pass at once.
    Realm(std::string folder, int speed, int days = 0);

    struct Push {
        std::string player;  // an id; empty: everybody
        std::string id;      // of the message
        std::string body;
    };

    // What one player's deed changes for another one. All work on one shared model, so it waits until the
    // present player has left, holds values, and may give further orders.
    struct Order {
        std::string player;  // an id
        std::function<void(GamePlayerInfo&)> change;
    };

    Archive archive;

    // All players in the order of a value: for each his id, and the row that clients read.
    struct Ranking {
        long long until = 0;  // when it is made anew
        std::vector<std::pair<std::string, std::string>> rows;
    };

    Islands islands;
    Alliances alliances;
    const int speed;           // jobs and voyages take this part of their time
    std::string listing;       // of this server, as the list service names it
    std::vector<Push> pushes;  // of the present deed
    std::vector<Push> news;    // of those that are kept
    std::deque<Order> orders;
    std::multimap<long long, std::function<void(Realm&)>> later;  // what is due at a time
    std::set<std::string> applicants;  // for whom an answer of his neighbours is due: see expectAnswers()
    long long now = 0;                 // the moment that is being played, epoch seconds
    Pace letterPace{20, 600};
    // A password takes so long that others would notice many, right ones too. At every account one is heard now and
    // then, whatever goes on at others; hastier ones share a pace.
    Pace passwordPace{1, 30}, hastyPasswordPace{5, 60};
    std::map<int, Ranking> rankings;  // by list: see Rankings.cpp

    int duration(long long seconds) const;

    // Between the two, the shared player model is this player, as he is now: whatever ended in the meantime
    // has ended. Nothing when his record cannot be read; it stays as it is then.
    GamePlayerInfo* enter(const Island& island);
    void leave(Island& island);

    // For a request that looks at somebody else, as he is now. Its own player stays entered.
    void visit(const Island& other, const std::function<void(const GamePlayerInfo&)>& look);

    // These are to be called while nobody is entered.
    void runOrders();
    // Ends a deed, once the orders that follow from it have run: all that has changed is saved as one. False
    // when it cannot be saved: then nothing has happened.
    bool keep();
    // Brings the realm up to the present: fleets arrive and neighbours attack in the order of their times,
    // whoever is signed in.
    void settle();

private:
    using Clock = std::chrono::steady_clock;

    bool read(const Island& island, GamePlayerInfo& player);
    long long present();
    Island* nextDue(long long until);

    // Time runs on from here when the machine's clock is set back.
    long long _start = 0;
    Clock::time_point _started = Clock::now();
};
