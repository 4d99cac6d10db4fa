#include "localserver/Reports.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "game/core/RecordCutter.h"
#include "localserver/Mail.h"

namespace {

bool isArena(ReportKind kind) { return kind == ReportKind::Challenge || kind == ReportKind::Challenged; }

// Readers take two digits of length off a text of six bytes and more, and leave shorter ones as they are.
std::string named(std::string text) {
    constexpr std::size_t kShortestSlot = 6;
    std::replace(text.begin(), text.end(), '#', ' ');
    return text.size() + 2 < kShortestSlot ? text : formatText("%02d", text.size()) + text;
}

std::string allianceOf(const Encounter::Party& party) {
    return named(party.alliance.empty() ? "---" : party.alliance);
}

std::string lossesOf(const Battle::Side& side) {
    std::vector<std::string> losses;
    for (const Battle::Stack& stack : side)
        losses.push_back(stack.lost() > 0 ? formatText("%02d%03d", stack.ship, stack.lost()) : "00000");
    return joinText(losses, "!");
}

std::string joined(const std::array<int, 5>& amounts) {
    std::vector<std::string> texts;
    for (int amount : amounts) texts.push_back(std::to_string(amount));
    return joinText(texts, "!");
}

// In the arena these two fields name the prize instead: 1 an item, 2 a ship.
std::array<int, 2> gainsOf(ReportKind kind, const Encounter& encounter) {
    constexpr int kFirstShip = 10001;
    const int prize = encounter.arenaPrize;
    if (!isArena(kind)) return {encounter.honours, encounter.experience};
    return {prize == 0 ? 0 : prize < kFirstShip ? 1 : 2, prize};
}

// Lists show who fought whom: a digit, then the other player's name in a slot of its own or a wild island.
std::string titleOf(ReportKind kind, const Encounter& encounter) {
    constexpr std::size_t kSlot = 30;
    switch (kind) {
        case ReportKind::WildIsland:
        case ReportKind::AttackOnMine:
            return std::to_string(encounter.wildLand / 100 + 2);
        case ReportKind::AttackOnPlayer:
        case ReportKind::Challenge:
            return '2' + nameSlot(encounter.defender.name, kSlot);
        default:
            return '1' + nameSlot(encounter.attacker.name, kSlot);
    }
}

}  // namespace

std::string battleReport(ReportKind kind, const Encounter& encounter) {
    const Encounter::Party &attacker = encounter.attacker, &defender = encounter.defender;
    const Battle& battle = encounter.battle;
    const auto [gain, amount] = gainsOf(kind, encounter);
    return formatText("%d#%d#%d#%s#%s#%d#%d#%d#%d#%d#", kind, encounter.wildLand / 100,
                      encounter.wildLand % 100, defender.place, attacker.place, encounter.time,
                      battle.winner == 1, gain, amount, encounter.item) +
           joinText({joined(encounter.plunder), named(attacker.name), allianceOf(attacker),
                     named(defender.name), allianceOf(defender), lossesOf(battle.attacker),
                     lossesOf(battle.defender), battle.text, encounter.isDoubled ? "1" : "0"},
                    "#");
}

void postReport(Realm& realm, Island& island, ReportKind kind, const Encounter& encounter) {
    post(realm, island, isArena(kind) ? Letter::Arena : Letter::Battle, "GM", titleOf(kind, encounter),
         battleReport(kind, encounter));
}
