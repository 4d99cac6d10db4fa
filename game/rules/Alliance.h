#pragma once

#include <algorithm>
#include <iterator>
#include <string_view>

#include "game/Gameplayerinfo/GamePlayerResourcesInfo.h"
#include "game/Gameplayerinfo/GamePlayerUnionInfo.h"
#include "game/tables/Levels.h"

class GameUnion;

// What an alliance lets its members do, and what it asks of them. Screens, requests and the server ask here.
namespace alliance {

// As records and replies number them.
enum Duty { Leader = 1, Deputy, Member };
// What can be done to another member: the first three give him that duty.
enum Action { MakeLeader = Leader, MakeDeputy = Deputy, MakeMember = Member, Remove };

constexpr bool may(int own, int other, int action) {
    if (own == Deputy) return other == Member && action == Remove;
    return own == Leader && other != Leader && action >= MakeLeader && action <= Remove && action != other;
}
// Answers applications, writes the alliance's texts and letters to all.
constexpr bool mayLead(int own) { return own == Leader || own == Deputy; }

constexpr std::size_t kLongestName = 18, kLongestText = 600;  // in bytes; the rest of a text is lost
constexpr int kMostLetters = 10;                              // of its name

// Whether the alliance may declare this, or tell it its members.
bool mayPublish(std::string_view text);

constexpr int mostMembers(int level) { return 20 + std::clamp(level, 0, kHighestLevel); }

// A gift of one resource, by how many of it were given today. It brings a point more than the one before.
struct Gift {
    int amount;    // of the resource ...
    int crystals;  // ... or instead of it
};
constexpr Gift kGifts[] = {{50'000, 5},      {400'000, 10},    {2'400'000, 15},
                           {12'000'000, 20}, {36'000'000, 25}, {60'000'000, 30}};
constexpr int kGiftsADay = GamePlayerUnionInfo::kGiftsADay;
static_assert(std::size(kGifts) == kGiftsADay);
constexpr int pointsOfGift(int givenToday) { return givenToday + 1; }

// By the kind of a gift, as requests number them from 1.
constexpr GamePlayerResourcesInfo::Resource kGiftResources[] = {
    GamePlayerResourcesInfo::Money, GamePlayerResourcesInfo::Metal, GamePlayerResourcesInfo::Oil,
    GamePlayerResourcesInfo::Silicon, GamePlayerResourcesInfo::Uranium};
// A technology, 1 to 10, waits for the alliance's own level, 0, which rises to the highest.
bool takesGifts(const GameUnion& alliance, int technology);

// The elite challenge.
constexpr int kStages = GamePlayerUnionInfo::kEliteStages;
constexpr int kFightsADay = GamePlayerUnionInfo::kEliteFightsADay;
constexpr int pointsForBox(int stage) { return 5 * stage; }  // given in all

}  // namespace alliance
