#include "localserver/Island.h"

#include <sodium.h>

#include <algorithm>

#include "engine/base/Text.h"
#include "game/Gameplayerinfo/PlayerRecord.h"
#include "localserver/Archive.h"

namespace {

constexpr std::string_view kEnding = ".player";

struct Line {
    std::string_view name;
    std::string Island::*member;
};
constexpr Line kLines[] = {
    {"device", &Island::device},       {"account", &Island::account},     {"password", &Island::password},
    {"name", &Island::name},           {"place", &Island::place},         {"record", &Island::record},
    {"fleets", &Island::fleets},       {"bookmarks", &Island::bookmarks}, {"friends", &Island::friends},
    {"guideStep", &Island::guideStep}, {"loginDay", &Island::loginDay},   {"hasInviter", &Island::hasInviter},
    {"lastFleet", &Island::lastFleet}, {"arrival", &Island::arrival},     {"arenaRank", &Island::arenaRank},
    {"letters", &Island::letters},     {"prizes", &Island::prizes},       {"raid", &Island::raid},
    {"codes", &Island::codes},         {"arena", &Island::arena},
};

// Values may have several lines; a file has one for each.
std::string escaped(std::string_view value) {
    std::string line;
    for (char character : value) {
        if (character == '\n')
            line += "\\n";
        else
            line.append(character == '\\' ? 2 : 1, character);
    }
    return line;
}

std::string unescaped(std::string_view line) {
    std::string value;
    for (std::size_t at = 0; at < line.size(); ++at) {
        const bool isEscape = line[at] == '\\' && at + 1 < line.size();
        if (isEscape) ++at;
        value += isEscape && line[at] == 'n' ? '\n' : line[at];
    }
    return value;
}

Island read(std::string id, std::string_view content) {
    Island island;
    island.id = std::move(id);
    for (const std::string& line : splitText(content, "\n")) {
        std::size_t blank = line.find(' ');
        if (blank == std::string::npos) continue;
        for (auto [name, member] : kLines)
            if (line.compare(0, blank, name) == 0)
                island.*member = unescaped(std::string_view(line).substr(blank + 1));
    }
    return island;
}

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

Islands::Islands(Archive& archive) : _archive(archive) { restore(); }

void Islands::restore() {
    std::map<std::string, Island, std::less<>> kept;
    for (const auto& [name, content] : _archive.files())
        if (name.ends_with(kEnding)) {
            const std::string id = name.substr(0, name.size() - kEnding.size());
            kept[id] = read(id, content);
        }
    _islands = std::move(kept);
}

Island* Islands::byId(std::string_view id) {
    auto found = _islands.find(id);
    return found == _islands.end() ? nullptr : &found->second;
}

Island* Islands::find(std::string Island::*member, std::string_view value) {
    for (auto& [id, island] : _islands)
        if (!value.empty() && island.*member == value) return &island;
    return nullptr;
}

// The id is all that a client shows to prove who it is, so nobody shall guess the next one.
Island& Islands::add() {
    std::string id;
    do {
        id = std::to_string(1'000'000'000 + randombytes_uniform(1'000'000'000));
    } while (_islands.contains(id));
    Island& island = _islands[id];
    island.id = id;
    return island;
}

void Islands::save(const Island& island) {
    std::string content;
    for (auto [name, member] : kLines)
        content.append(name).append(" ").append(escaped(island.*member)).append("\n");
    _archive.put(island.id + std::string(kEnding), content);
}
