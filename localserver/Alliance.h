#pragma once

#include <functional>
#include <map>
#include <string>
#include <string_view>
#include <vector>

#include "game/Gameplayerinfo/GameUnion.h"
#include "game/Gameplayerinfo/PlayerRecord.h"
#include "game/rules/Alliance.h"
#include "localserver/Island.h"

class Realm;

// An alliance as its file keeps it. Who belongs to it and who wants to stands in the players' files, so
// nothing can disagree.
struct Alliance {
    std::string id;           // four characters
    std::string name;         // 18 bytes at most
    std::string level;        // two digits, and four towards the next one, as GameUnion
    std::string experience;   // reckons with them ...
    std::string skills;       // ... and with these
    std::string declaration;  // for everybody
    std::string notice;       // for members
    std::string events;       // "text|time*", the latest first
    std::string stages;       // of the elite challenge: see Elite.cpp
};

class Alliances : public Shelf<Alliance> {
public:
    explicit Alliances(Archive& archive);
    Alliance* of(const PlayerRecord& member) { return byId(member.m_C_PlayerUnionInfo.get_UnionID()); }
    Alliance& found(std::string_view name);
};

// Level, experience and technologies, to reckon with.
GameUnion levelsOf(const Alliance& alliance);
void setLevels(Alliance& alliance, const GameUnion& levels);

struct Member {
    int power() const { return record.playerCommanderInfo.maximumBattle; }

    Island* island;
    PlayerRecord record;
    int duty;
};
// The leader, then his deputies, then the others; the strongest first.
using Members = std::vector<Member>;
std::map<std::string, Members, std::less<>> membersOfAll(Realm& realm);  // by alliance
Members membersOf(Realm& realm, std::string_view alliance);
Members applicantsOf(Realm& realm, std::string_view alliance);
const Member* find(const Members& members, std::string_view name);

// Who comes and who goes. A day's limits hold wherever the player is. His record is open while he is entered;
// changeRecord opens it otherwise.
void join(Island& island, PlayerRecord& player, const Alliance& alliance, int duty = alliance::Member);
void leave(Island& island, PlayerRecord& player);
void changeRecord(Realm& realm, Island& island, const std::function<void(PlayerRecord&)>& change);
bool hasRoom(const Alliance& alliance, const Members& members);
// False when the alliance is full.
bool admit(Realm& realm, Alliance& alliance, Island& applicant);
// Leaders among the neighbours let everybody in, after a minute: one answer waits for him, however often he
// applies.
void expectAnswers(Realm& realm, const Island& applicant);

void appoint(Realm& realm, Alliance& alliance, Island& member, int duty);

// For all members to read.
void tellEvent(Realm& realm, Alliance& alliance, std::string_view text);
