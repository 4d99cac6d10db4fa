// Who is first: by power, by stars, by honours, and in the arena.

#include <algorithm>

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

struct Ranked {
    const Island* island;
    std::string level;
    int value;  // that the list shows
    int order;  // the highest first
};

// Lists are 1 power, 2 stars, 3 honours; 4 is the arena, where only some have a rank.
std::vector<Ranked> ranking(const Realm& realm, int list) {
    std::vector<Ranked> all;
    for (const auto& [id, island] : realm.islands) {
        const PlayerRecord player = recordOf(island);
        const int arenaRank = readNumber(island.arenaRank);
        if (island.name.empty() || (list == 4 && arenaRank == 0)) continue;
        const GamePlayerCommanderInfo& commander = player.playerCommanderInfo;
        const int value = list == 2   ? starsOf(player)
                          : list == 3 ? commander.honours
                                      : commander.maximumBattle;
        all.push_back({&island, commander.getCommanderLevel(), value, list == 4 ? -arenaRank : value});
    }
    std::stable_sort(all.begin(), all.end(),
                     [](const Ranked& one, const Ranked& other) { return one.order > other.order; });
    return all;
}

// The own row, then a page of the others.
Answer page(const Request& request, int list, int number) {
    constexpr int kPage = 20;
    const std::vector<Ranked> all = ranking(request.realm, list);
    auto row = [&](int at) {
        return formatText("%d|%s|%s|%d*", at + 1, all[at].island->name, all[at].level, all[at].value);
    };
    const auto own = std::find_if(all.begin(), all.end(),
                                  [&](const Ranked& each) { return each.island == &request.island; });
    std::string body = own == all.end() ? formatText("0|%s|%s|%d*", request.island.name,
                                                     request.player.playerCommanderInfo.getCommanderLevel(),
                                                     request.player.playerCommanderInfo.maximumBattle)
                                        : row(static_cast<int>(own - all.begin()));
    const int count = static_cast<int>(all.size()), first = kPage * std::clamp(number - 1, 0, count);
    for (int at = first; at < std::min(first + kPage, count); ++at) body += row(at);
    return {body};
}

Answer players(Request& request) {
    return page(request, std::clamp(request.number(1), 1, 3), request.number(2));
}
Answer arena(Request& request) { return page(request, 4, request.number(1)); }

constexpr RequestRow kRequests[] = {{"F1", players}, {"G6", arena}};

}  // namespace

std::span<const RequestRow> rankingRequests() { return kRequests; }
