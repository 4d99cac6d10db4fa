// The neighbours' alliances: their list, their members, and who is let in. What members do together,
// donations, skills and the elite challenge, is not played yet.

#include <algorithm>
#include <map>

#include "game/core/RecordCutter.h"
#include "localserver/Request.h"
#include "localserver/Tongue.h"

namespace {

struct Member {
    const Island* island;
    PlayerRecord record;
};

struct Alliance {
    int power() const {
        int sum = 0;
        for (const Member& member : members) sum += member.record.playerCommanderInfo.maximumBattle;
        return std::min(sum, 99'999'999);
    }
    int level() const { return 1 + static_cast<int>(members.size()) / 4; }
    const Island& leader() const { return *members.front().island; }

    std::string id;
    std::string name;
    std::vector<Member> members;  // the strongest leads
};

// As the players' records tell it. The strongest first.
std::vector<Alliance> alliances(const Realm& realm) {
    std::map<std::string, Alliance> byId;
    for (const auto& [id, island] : realm.islands) {
        PlayerRecord record = recordOf(island);
        const GamePlayerUnionInfo& membership = record.m_C_PlayerUnionInfo;
        if (island.name.empty() || !membership.isInUnion()) continue;
        Alliance& alliance = byId[membership.get_UnionID()];
        alliance.id = membership.get_UnionID();
        alliance.name = nameFromSlot(membership.get_UnionNickName());
        alliance.members.push_back({&island, std::move(record)});
    }
    std::vector<Alliance> all;
    for (auto& [id, alliance] : byId) {
        std::sort(alliance.members.begin(), alliance.members.end(),
                  [](const Member& one, const Member& other) {
                      return one.record.playerCommanderInfo.maximumBattle >
                             other.record.playerCommanderInfo.maximumBattle;
                  });
        all.push_back(std::move(alliance));
    }
    std::sort(all.begin(), all.end(),
              [](const Alliance& one, const Alliance& other) { return one.power() > other.power(); });
    return all;
}

// Its place in the ranking, from 1, and itself.
struct Found {
    int rank = 0;
    Alliance alliance;
};
Found find(const Realm& realm, const std::string Alliance::*member, std::string_view value) {
    Found found;
    for (Alliance& alliance : alliances(realm)) {
        ++found.rank;
        if (alliance.*member != value) continue;
        found.alliance = std::move(alliance);
        return found;
    }
    return {};
}

std::string named(std::string_view name) { return formatText("%02d%s", name.size(), name); }

std::string rowOf(const Alliance& alliance) {
    return alliance.id + nameSlot(alliance.name, 20) +
           formatText("%02d%08d", std::min<int>(alliance.members.size(), 99), alliance.power());
}

std::string declaration() {
    return std::string(
        said({"欢迎各位船长加入！", "歡迎各位船長加入！", "Captains of all strengths are welcome!"}));
}

Answer page(Request& request) {
    const std::vector<Alliance> all = alliances(request.realm);
    std::string body = std::to_string(all.size()) + '|';
    const Page shown(request.number(1), all.size());
    for (std::size_t at = shown.first; at < shown.end; ++at) body += rowOf(all[at]) + '|';
    return {body};
}

Answer search(Request& request) {
    const Found found = find(request.realm, &Alliance::name, request.text(1));
    if (found.rank == 0) return {"", refusal::kNobody};
    return {formatText("%04d", found.rank) + rowOf(found.alliance)};
}

Answer details(Request& request) {
    const auto& [rank, alliance] = find(request.realm, &Alliance::id, request.text(2));
    if (rank == 0) return {"", refusal::kNobody};
    return {formatText("%d|%s|%s|%d|%d|%s|%s", rank, alliance.id, named(alliance.name), alliance.level(),
                       alliance.members.size(), named(alliance.leader().name), declaration())};
}

// --- Coming and going.

// Whoever still wants to come is let in.
void admit(Realm& realm, const std::string& player, const std::string& allianceId) {
    const Found found = find(realm, &Alliance::id, allianceId);
    if (found.rank == 0) return;
    const std::string name = found.alliance.name;
    realm.orders.push_back(
        {player, [&realm, player, allianceId, name](GamePlayerInfo& applicant) {
             GamePlayerUnionInfo& membership = applicant.m_C_PlayerUnionInfo;
             std::string applications;
             if (membership.getApply_UnionIDs(applications) != 0 ||
                 applications.find(allianceId) == std::string::npos)
                 return;
             membership.Join_The_Union(allianceId, nameSlot(name, 20));
             const std::string text =
                 formatText(said({"%s欢迎您！", "%s歡迎您！", "%s welcomes you!"}), name);
             realm.pushes.push_back({player, "9C", player + "|0|1|1|" + text + '|' + allianceId});
         }});
}

// Mode 1 applies, 2 takes it back.
Answer apply(Request& request) {
    constexpr int kSeconds = 60;
    GamePlayerUnionInfo& membership = request.player.m_C_PlayerUnionInfo;
    const std::string id(request.text(1));
    if (membership.isInUnion()) return {"", refusal::kIsMember};
    if (request.number(2) == 2) {
        membership.Cancel_Apply_Join_The_Union(id);
    } else if (find(request.realm, &Alliance::id, id).rank != 0) {
        if (membership.Apply_Join_The_Union(id) != 0) return {"", refusal::kThreeApplications};
        request.realm.later.emplace(
            request.realm.now + request.realm.duration(kSeconds),
            [player = request.island.id, id](Realm& realm) { admit(realm, player, id); });
    }
    return {request.write().membership()};
}

Answer leave(Request& request) {
    request.player.m_C_PlayerUnionInfo.Exit_The_Union();
    return {request.write().membership()};
}

// --- For members.

Answer home(Request& request) {
    const auto& [rank, alliance] =
        find(request.realm, &Alliance::id, request.player.m_C_PlayerUnionInfo.get_UnionID());
    if (rank == 0) return {"", refusal::kNobody};
    return {formatText("%d|%s|%s|%d|0|%d|%s|", rank, named(alliance.name), named(alliance.leader().name),
                       alliance.members.size(), alliance.level(), declaration()) +
            std::string(60, '0') + "|3||0"};
}

Answer members(Request& request) {
    const Alliance alliance =
        find(request.realm, &Alliance::id, request.player.m_C_PlayerUnionInfo.get_UnionID()).alliance;
    std::string body = std::to_string(alliance.members.size()) + '|';
    const Page shown(request.number(2), alliance.members.size());
    for (std::size_t at = shown.first; at < shown.end; ++at) {
        const auto& [island, record] = alliance.members[at];
        body +=
            (at == 0 ? '1' : '3') + nameSlot(island->name, 30) +
            record.playerCommanderInfo.getCommanderLevel() +
            formatText("%07d%010d%05d", record.playerCommanderInfo.maximumBattle, record.m_lUpdateTime, 0);
    }
    return {body};
}

constexpr RequestRow kRequests[] = {
    {"E1", page},  {"E2", search}, {"E3", details}, {"E4", apply},
    {"E6", leave}, {"E8", home},   {"E9", members},
};

}  // namespace

std::span<const RequestRow> allianceRequests() { return kRequests; }
