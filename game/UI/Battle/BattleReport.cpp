#include "game/UI/Battle/BattleReport.h"

#include <algorithm>

#include "engine/base/Text.h"
#include "game/core/GameBaseTextLoader.h"

namespace {

constexpr std::size_t kFewestFields = 17;
constexpr std::size_t kLongestName = 32, kLongestAlliance = 22;  // with the two digits in front

// Two digits of length stand before the text, unless the field is too short or too long for them.
std::string readName(const std::string& field, std::size_t longest) {
    constexpr std::size_t kShortest = 6, kDigits = 2;
    if (field.size() < kShortest || field.size() > longest) return field;
    const int length = std::max(readNumber(field.substr(0, kDigits)), 0);
    return std::string(cutUtf8(std::string_view(field).substr(kDigits), length));
}

// Two digits of the ship and three of the count.
BattleReport::Loss readLoss(const std::string& entry) {
    constexpr std::size_t kWidth = 5, kShipDigits = 2;
    constexpr int kShips = 28;
    if (entry.size() != kWidth) return {};
    const int ship = readNumber(entry.substr(0, kShipDigits)), count = readNumber(entry.substr(kShipDigits));
    return ship >= 1 && ship <= kShips && count > 0 ? BattleReport::Loss{ship, count} : BattleReport::Loss{};
}

BattleReport::Party readParty(const std::string& place, const std::string& name, const std::string& alliance,
                              const std::string& losses) {
    BattleReport::Party party{place, readName(name, kLongestName), readName(alliance, kLongestAlliance)};
    const std::vector<std::string> entries = splitText(losses, "!");
    if (entries.size() == party.losses.size())
        std::transform(entries.begin(), entries.end(), party.losses.begin(), readLoss);
    return party;
}

}  // namespace

std::string BattleReport::Party::fullName() const {
    const bool isAlone = alliance.empty() || alliance == "---";
    return isAlone ? name : formatText("%s(%s)", name, alliance);
}

bool BattleReport::Party::hasLosses() const {
    return std::any_of(losses.begin(), losses.end(), [](const Loss& loss) { return loss.count > 0; });
}

std::optional<BattleReport::Cell> BattleReport::cellOf(std::string_view place) {
    if (place.size() < 6) return {};
    return Cell{readNumber(place.substr(0, 3)), readNumber(place.substr(3, 3))};
}

bool BattleReport::isWon() const { return attackerWon == (side() == 1); }

int BattleReport::side() const {
    switch (kind) {
        case AttackOnPlayer:
        case WildIsland:
        case AttackOnMine:
        case Challenge:
            return 1;
        case AttackedAtHome:
        case MineAttacked:
        case Challenged:
            return 2;
        default:
            return 0;
    }
}

std::string BattleReport::islandName() const {
    constexpr int kKinds = 6;
    if (islandKind < 1 || islandKind > kKinds) return "";
    return gameText(formatText("world_island_%d", islandKind));
}

std::string BattleReport::defenderName() const { return kind == WildIsland ? islandName() : defender.name; }

std::optional<BattleReport> readBattleReport(std::string_view text) {
    const std::vector<std::string> fields = splitText(text, "#");
    if (fields.size() < kFewestFields) return {};
    const auto number = [&](std::size_t field) { return readNumber(fields[field]); };
    BattleReport report;
    report.kind = number(0);
    report.islandKind = number(1);
    report.islandLevel = number(2);
    report.defender = readParty(fields[3], fields[13], fields[14], fields[16]);
    report.attacker = readParty(fields[4], fields[11], fields[12], fields[15]);
    report.time = readLong(fields[5]);
    report.attackerWon = number(6) == 1;
    report.honours = number(7);
    report.experience = number(8);
    report.item = number(9);
    report.resources = splitText(fields[10], "!");
    if (fields.size() > 17) report.battle = fields[17];
    if (fields.size() > 18) report.activity = number(18);
    return report;
}
