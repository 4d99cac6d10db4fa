#pragma once

#include <string>
#include <string_view>

#include "localserver/Shelf.h"

struct PlayerRecord;

// A player as his file keeps him: a line of text for each member.
struct Island {
    std::string id;          // ten digits
    std::string device;      // the channel's account that he plays with ...
    std::string account;     // ... and the name that he has bound it to, if any,
    std::string password;    // with its hash
    std::string name;        // empty until he has created his role
    std::string place;       // XXXYYY, of his island
    std::string record;      // the player record ...
    std::string fleets;      // ... and the list of fleets and damaged ships, as messages carry them
    std::string bookmarks;   // "x#y#name#marks", joined by "*"
    std::string friends;     // "name#kind", joined by "*"
    std::string guideStep;   // 99: the guide is over
    std::string loginDay;    // of the seven-day reward
    std::string hasInviter;  // "1" once an inviter is bound
    std::string codes;       // gift codes that he has redeemed: "|" before each
    std::string lastFleet;   // the highest fleet id given out
    std::string arenaRank;   // empty until he has one
    std::string arena;       // his days there: see Arena.cpp
    std::string letters;     // his mail box: see Mail.h
    std::string prizes;      // that he has taken from the board: "|" before the number of each
    std::string duty;        // in his alliance: see rules/Alliance.h
    std::string donated;     // points that he has given to it in all
    std::string boxes;       // of the elite challenge: see Alliance.cpp
    std::string raid;        // when a neighbour attacks him, epoch seconds; "0": once he has been here again
    std::string arrival;     // of his next fleet, epoch seconds; empty while nobody is under way
};

// As he was when he was last heard of.
PlayerRecord recordOf(const Island& island);
// Whether this player has the other one on his blacklist.
bool hasBlocked(const Island& island, std::string_view name);

bool areAllies(const PlayerRecord& one, const PlayerRecord& other);
// By a peace shield, now; time has passed since he was last heard of.
bool isProtected(const PlayerRecord& player, long long now);

// All players of this server.
class Islands : public Shelf<Island> {
public:
    explicit Islands(Archive& archive);
    Island& add();  // with an id of its own
    // Whoever looks for a player need not know his capitals.
    Island* named(std::string_view name);
};
