// Who is first: by power, by stars, by honours, and in the arena.

#include <algorithm>

#include "localserver/Arena.h"
#include "localserver/Request.h"

namespace {

int starsOf(const PlayerRecord& player) {
    int stars = 0;
    for (int number = 1; number <= 240; ++number)
        if (const char state = player.playerCheckPoints.getCheckPointStatus(number);
            state >= '1' && state <= '3')
            stars += state - '0';
    return stars;
}

// Lists are 1 power, 2 stars, 3 honours; 4 is the arena, which shows power too.
int valueOf(const PlayerRecord& player, int list) {
    if (list == 2) return starsOf(player);
    return list == 3 ? player.playerCommanderInfo.honours : player.playerCommanderInfo.maximumBattle;
}

struct Entry {
    Entry(const Island& island, const PlayerRecord& player, int list)
        : island(&island),
          level(player.playerCommanderInfo.getCommanderLevel()),
          value(valueOf(player, list)) {}
    std::string row(std::size_t rank) const {
        return formatText("%d|%s|%s|%d*", rank, island->name, level, value);
    }

    const Island* island;
    std::string level;
    int value;
};

void sort(Realm::Ranking& ranking, const Islands& islands, int list) {
    std::vector<Entry> all;
    for (const auto& [id, island] : islands)
        if (!island.name.empty()) all.emplace_back(island, recordOf(island), list);
    std::stable_sort(all.begin(), all.end(),
                     [](const Entry& one, const Entry& other) { return one.value > other.value; });
    ranking.rows.clear();
    for (const Entry& entry : all)
        ranking.rows.emplace_back(entry.island->id, entry.row(ranking.rows.size() + 1));
}

// The own row, then a page of the others. An order is kept for a minute, so that the pages of a list fit
// together.
Answer players(Request& request) {
    constexpr int kKept = 60;
    const int list = std::clamp(request.number(1), 1, 3);
    Realm::Ranking& ranking = request.realm.rankings[list];
    auto own = [&] {
        return std::find_if(ranking.rows.begin(), ranking.rows.end(),
                            [&](const auto& row) { return row.first == request.island.id; });
    };
    if (request.realm.now >= ranking.until || own() == ranking.rows.end()) {
        sort(ranking, request.realm.islands, list);
        ranking.until = request.realm.now + kKept;
    }
    std::string body = own()->second;
    const Page page(request.number(2), ranking.rows.size());
    for (std::size_t at = page.first; at < page.end; ++at) body += ranking.rows[at].second;
    return {body};
}

// In the arena only some have a place, and 0 stands for none.
Answer arena(Request& request) {
    const std::vector<Island*> order = arenaOrder(request.realm.islands);
    std::string body = Entry(request.island, request.player, 4).row(readNumber(request.island.arenaRank));
    const Page page(request.number(1), order.size());
    for (std::size_t at = page.first; at < page.end; ++at)
        body += Entry(*order[at], recordOf(*order[at]), 4).row(at + 1);
    return {body};
}

constexpr RequestRow kRequests[] = {{"F1", players}, {"G6", arena}};

}  // namespace

std::span<const RequestRow> rankingRequests() { return kRequests; }
