#include "localserver/Island.h"

#include <sodium.h>
#include <strings.h>

#include <algorithm>

#include "engine/base/Text.h"
#include "game/Gameplayerinfo/PlayerRecord.h"

namespace {

constexpr Islands::Line kLines[] = {
    {"device", &Island::device},       {"account", &Island::account},     {"password", &Island::password},
    {"name", &Island::name},           {"place", &Island::place},         {"record", &Island::record},
    {"fleets", &Island::fleets},       {"bookmarks", &Island::bookmarks}, {"friends", &Island::friends},
    {"guideStep", &Island::guideStep}, {"loginDay", &Island::loginDay},   {"hasInviter", &Island::hasInviter},
    {"lastFleet", &Island::lastFleet}, {"arrival", &Island::arrival},     {"arenaRank", &Island::arenaRank},
    {"letters", &Island::letters},     {"prizes", &Island::prizes},       {"raid", &Island::raid},
    {"codes", &Island::codes},         {"duty", &Island::duty},           {"donated", &Island::donated},
    {"boxes", &Island::boxes},         {"arena", &Island::arena},
};

}  // namespace

PlayerRecord recordOf(const Island& island) {
    PlayerRecord record;
    record.read(island.record, true);
    return record;
}

bool hasBlocked(const Island& island, std::string_view name) {
    const std::vector<std::string> entries = splitText(island.friends, "*");
    return std::find(entries.begin(), entries.end(), std::string(name) + "#2") != entries.end();
}

bool areAllies(const PlayerRecord& one, const PlayerRecord& other) {
    const GamePlayerUnionInfo& membership = one.m_C_PlayerUnionInfo;
    return membership.isInUnion() && membership.get_UnionID() == other.m_C_PlayerUnionInfo.get_UnionID();
}

bool isProtected(const PlayerRecord& player, long long now) {
    const int shield = player.playerBufferInfo.seconds[GamePlayerBufferInfo::Peace];
    return shield > 0 && player.m_lUpdateTime + shield > now;
}

Islands::Islands(Archive& archive) : Shelf(archive, ".player", kLines) {}

// The id is all that a client shows to prove who it is, so nobody shall guess the next one.
Island& Islands::add() {
    std::string id;
    do {
        id = std::to_string(1'000'000'000 + randombytes_uniform(1'000'000'000));
    } while (byId(id));
    return Shelf::add(id);
}

Island* Islands::named(std::string_view name) {
    if (Island* exactly = find(&Island::name, name)) return exactly;
    const std::string wanted(name);
    for (auto& [id, island] : *this)
        if (!wanted.empty() && strcasecmp(island.name.c_str(), wanted.c_str()) == 0) return &island;
    return nullptr;
}
