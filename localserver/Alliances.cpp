// The alliances as everybody sees them: their ranking, search, founding, coming and going.

#include <strings.h>

#include <algorithm>

#include "game/core/GameQenHelper.h"
#include "game/core/RecordCutter.h"
#include "game/rules/Prices.h"
#include "localserver/Alliance.h"
#include "localserver/Neighbours.h"
#include "localserver/Request.h"
#include "localserver/Tongue.h"

namespace {

struct Ranked {
    const Island& leader() const { return *members.front().island; }

    Alliance* alliance;
    Members members;
    int power;
};

// The strongest first.
std::vector<Ranked> ranking(Realm& realm) {
    constexpr long long kMost = 99'999'999;
    std::vector<Ranked> all;
    for (auto& [id, members] : membersOfAll(realm)) {
        long long power = 0;
        for (const Member& member : members) power += member.power();
        all.push_back(
            {realm.alliances.byId(id), std::move(members), static_cast<int>(std::min(power, kMost))});
    }
    std::stable_sort(all.begin(), all.end(),
                     [](const Ranked& one, const Ranked& other) { return one.power > other.power; });
    return all;
}

// Its place in the ranking, from 1, and itself. Who looks for a name need not know its capitals.
struct Found {
    int rank = 0;
    Ranked ranked;
};
Found find(Realm& realm, std::string Alliance::*member, std::string_view value) {
    std::vector<Ranked> all = ranking(realm);
    const auto found =
        std::find_if(all.begin(), all.end(), [&, text = std::string(value)](const Ranked& each) {
            return strcasecmp((each.alliance->*member).c_str(), text.c_str()) == 0;
        });
    if (found == all.end()) return {};
    return {static_cast<int>(found - all.begin()) + 1, std::move(*found)};
}

std::string named(std::string_view name) { return formatText("%02d%s", name.size(), name); }

std::string rowOf(const Ranked& ranked) {
    return ranked.alliance->id + nameSlot(ranked.alliance->name, 20) +
           formatText("%02d%08d", std::min<int>(ranked.members.size(), 99), ranked.power);
}

Answer page(Request& request) {
    const std::vector<Ranked> all = ranking(request.realm);
    std::string body = std::to_string(all.size()) + '|';
    const Page shown(request.number(1), all.size());
    for (std::size_t at = shown.first; at < shown.end; ++at) body += rowOf(all[at]) + '|';
    return {body};
}

Answer search(Request& request) {
    const Found found = find(request.realm, &Alliance::name, request.text(1));
    if (found.rank == 0) return {"", refusal::kNoAlliance};
    return {formatText("%04d", found.rank) + rowOf(found.ranked)};
}

Answer details(Request& request) {
    const auto& [rank, ranked] = find(request.realm, &Alliance::id, request.text(2));
    if (rank == 0) return {"", refusal::kNoAlliance};
    const Alliance& alliance = *ranked.alliance;
    return {formatText("%d|%s|%s|%d|%d|%s|%s", rank, alliance.id, named(alliance.name),
                       readNumber(alliance.level), ranked.members.size(), named(ranked.leader().name),
                       alliance.declaration)};
}

Answer home(Request& request) {
    const auto& [rank, ranked] =
        find(request.realm, &Alliance::id, request.player.m_C_PlayerUnionInfo.get_UnionID());
    if (rank == 0) return {"", refusal::kNoMember};
    const Alliance& alliance = *ranked.alliance;
    return {formatText("%d|%s|%s|%d|%s|%s|%s|%s|%d|%s|%d", rank, named(alliance.name),
                       named(ranked.leader().name), ranked.members.size(), alliance.experience,
                       alliance.level, alliance.declaration, alliance.skills,
                       find(ranked.members, request.island.name)->duty, alliance.notice,
                       readNumber(request.island.donated))};
}

// --- Coming and going.

// Mode 1 applies, 2 takes it back.
Answer apply(Request& request) {
    constexpr int kApplies = 1;
    GamePlayerUnionInfo& membership = request.player.m_C_PlayerUnionInfo;
    const std::string_view id = request.text(1);
    if (membership.isInUnion()) return {"", refusal::kIsMember};
    const bool hasApplied = membership.hasAppliedTo(id);
    if (request.number(2) != kApplies) {
        if (!hasApplied) return {"", refusal::kHasNotApplied};
        membership.Cancel_Apply_Join_The_Union(id);
    } else {
        if (hasApplied) return {"", refusal::kHasApplied};
        if (!request.realm.alliances.byId(id)) return {"", refusal::kNoAlliance};
        if (membership.Apply_Join_The_Union(id) != 0) return {"", refusal::kThreeApplications};
        expectAnswers(request.realm, request.island);
    }
    return {request.write().membership()};
}

Answer found(Request& request) {
    Realm& realm = request.realm;
    const std::string_view name = request.text(1);
    if (request.player.m_C_PlayerUnionInfo.isInUnion()) return {"", refusal::kIsMember};
    if (name.empty() || name.size() > alliance::kLongestName || !GameQenHelper::mayBeCalled(name))
        return {"", refusal::kAllianceName};
    if (find(realm, &Alliance::name, name).rank != 0) return {"", refusal::kNameTaken};
    if (request.player.playerResourcesInfo.subtractingMoney(price::kFoundAlliance) != 0)
        return {"", refusal::kFoundingPrice};
    Alliance& alliance = realm.alliances.found(name);
    join(request.island, request.player, alliance, alliance::Leader);
    tellEvent(realm, alliance,
              formatText(said({"%s创建了联盟。", "%s建立了聯盟。", "%s has founded the alliance."}),
                         request.island.name));
    return {request.write().membership()};
}

// Neighbours lead only where no player is left.
void succeed(Realm& realm, Alliance& alliance, const Members& members) {
    const auto player = std::find_if(members.begin(), members.end(),
                                     [](const Member& member) { return !isNeighbour(*member.island); });
    appoint(realm, alliance, *(player == members.end() ? members.front() : *player).island, alliance::Leader);
}

void dissolve(Realm& realm, const std::string id) {
    for (const Member& applicant : applicantsOf(realm, id))
        changeRecord(realm, *applicant.island, [&](PlayerRecord& player) {
            player.m_C_PlayerUnionInfo.Cancel_Apply_Join_The_Union(id);
        });
    realm.alliances.remove(id);
}

// The last one takes the alliance with him.
Answer leaveAlliance(Request& request) {
    Realm& realm = request.realm;
    Alliance* alliance = realm.alliances.of(request.player);
    if (!alliance) return {"", refusal::kNoMember};
    Members members = membersOf(realm, alliance->id);
    const bool hasLed = members.front().island == &request.island;
    std::erase_if(members, [&](const Member& member) { return member.island == &request.island; });
    leave(request.island, request.player);
    if (members.empty()) {
        dissolve(realm, alliance->id);
    } else {
        tellEvent(
            realm, *alliance,
            formatText(said({"%s退出了联盟。", "%s退出了聯盟。", "%s has left."}), request.island.name));
        if (hasLed) succeed(realm, *alliance, members);
    }
    return {request.write().membership()};
}

constexpr RequestRow kRequests[] = {
    {"E1", page},  {"E2", search},        {"E3", details}, {"E4", apply},
    {"E5", found}, {"E6", leaveAlliance}, {"E8", home},
};

}  // namespace

std::span<const RequestRow> allianceRequests() { return kRequests; }
