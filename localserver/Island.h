#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>

class Archive;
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
    std::string raid;        // when a neighbour attacks him, epoch seconds; "0": once he has been here again
    std::string arrival;     // of his next fleet, epoch seconds; empty while nobody is under way
};

// As he was when he was last heard of.
PlayerRecord recordOf(const Island& island);
// Whether this player has the other one on his blacklist.
bool hasBlocked(const Island& island, std::string_view name);

// All players of this server, each in a file of his own.
class Islands {
public:
    explicit Islands(Archive& archive);

    // Nobody when there is no such player.
    Island* byId(std::string_view id);
    Island* find(std::string Island::*member, std::string_view value);
    Island& add();
    void save(const Island& island);  // with the archive's next keeping
    void restore();                   // as the archive has them
    auto begin() { return _islands.begin(); }
    auto end() { return _islands.end(); }
    auto begin() const { return _islands.begin(); }
    auto end() const { return _islands.end(); }

private:
    Archive& _archive;
    std::map<std::string, Island, std::less<>> _islands;
};
