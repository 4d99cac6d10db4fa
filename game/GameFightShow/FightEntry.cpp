#include "game/GameFightShow/FightEntry.h"

#include <algorithm>

#include "engine/base/Text.h"

namespace {

constexpr std::size_t kFewestFields = 6;

FightItem readItem(const std::vector<std::string>& fields) {
    const auto field = [&](std::size_t index) {
        return index < fields.size() ? fields[index] : std::string();
    };
    FightItem item;
    item.slot = readNumber(field(0));
    item.code = readNumber(field(1));
    item.ships = readNumber(field(2));
    item.damage = field(3);
    item.isCritical = field(4) == "1";
    item.isMiss = field(4) == "2";
    item.isDestroyed = field(5) == "1";
    item.effect = readNumber(field(8));
    if (!field(7).empty())
        for (const std::string& target : splitText(field(7), ";")) item.targets.push_back(readNumber(target));
    return item;
}

}  // namespace

FightItem::Kind FightItem::kind() const {
    switch (code) {
        case 1:
        case 2:
        case 3:
        case 4:
        case 13:
        case 14:
        case 15:
        case 16:
        case 31:
        case 33:
            return Kind::Attack;
        case 17:
            return Kind::Stun;
        case 18:
            return Kind::StunEnd;
        case 21:
        case 22:
        case 23:
        case 24:
        case 51:
        case 53:
            return Kind::FollowUp;
        default:
            return Kind::Hit;
    }
}

int FightItem::animation() const {
    if (code >= 9 && code <= 12) return code - 4;  // the same shots, which destroy
    return code == 41 ? 37 : code;
}

// An item that is cut short ends its entry.
FightEntry readFightEntry(std::string_view text) {
    const std::size_t end = std::min(text.find('^'), text.size());
    const std::string_view head = text.substr(0, end), body = text.substr(std::min(end + 1, text.size()));
    FightEntry entry;
    if (head == "FF") {
        entry.isEnd = true;
        entry.result = readNumber(body);
        return entry;
    }
    entry.round = head;
    std::replace(entry.round.begin(), entry.round.end(), '-', '/');
    if (body.empty()) return entry;
    for (const std::string& item : splitText(body, ",")) {
        const std::vector<std::string> fields = splitText(item, "|");
        if (fields.size() < kFewestFields) break;
        entry.items.push_back(readItem(fields));
    }
    return entry;
}
