#include "localserver/Alliance.h"

#include <algorithm>
#include <tuple>

#include "game/core/RecordCutter.h"
#include "localserver/Neighbours.h"
#include "localserver/Plain.h"
#include "localserver/PlayerRecordWriter.h"
#include "localserver/Progress.h"
#include "localserver/Realm.h"
#include "localserver/Tongue.h"

namespace {

constexpr Alliances::Line kLines[] = {
    {"name", &Alliance::name},
    {"level", &Alliance::level},
    {"experience", &Alliance::experience},
    {"skills", &Alliance::skills},
    {"declaration", &Alliance::declaration},
    {"notice", &Alliance::notice},
    {"events", &Alliance::events},
    {"stages", &Alliance::stages},
};

int storedDuty(const Island& island) {
    return island.duty.empty() ? alliance::Member : readNumber(island.duty);
}

// The opened boxes have no place in the record of who is in no alliance.
std::string dayOfBoxes(const PlayerRecord& player) {
    return std::to_string(dayOf(player.m_lUpdateTime)) + '|';
}

Member memberOf(Island& island) { return {&island, recordOf(island), storedDuty(island)}; }

}  // namespace

// --- The file.

Alliances::Alliances(Archive& archive) : Shelf(archive, ".alliance", kLines) {}

// From "A001" to "Z999". No id comes twice: players still hold that of an alliance that has ended.
Alliance& Alliances::found(std::string_view name) {
    constexpr std::string_view kLast = "lastAlliance";  // the file of the last number given out
    constexpr int kOfALetter = 1000, kMost = 26 * kOfALetter - 1;
    const auto last = _archive.files().find(kLast);
    int number = last == _archive.files().end() ? 0 : readNumber(last->second);
    std::string id;
    do {
        number = number % kMost + 1;
        id = static_cast<char>('A' + number / kOfALetter) + formatText("%03d", number % kOfALetter);
    } while (byId(id));
    _archive.put(std::string(kLast), std::to_string(number));
    Alliance& alliance = add(id);
    alliance.name = name;
    setLevels(alliance, GameUnion());
    return alliance;
}

GameUnion levelsOf(const Alliance& alliance) {
    GameUnion levels;
    levels.setUnionLevel(alliance.level);
    levels.setUnionExp(alliance.experience);
    levels.setUnionSkillLevel(alliance.skills);
    return levels;
}

void setLevels(Alliance& alliance, const GameUnion& levels) {
    alliance.level = levels.getUnionLevel();
    alliance.experience = levels.getUnionExp();
    alliance.skills = levels.getUnionSkillLevel();
}

void tellEvent(Realm& realm, Alliance& alliance, std::string_view text) {
    constexpr std::size_t kMost = 200;
    std::vector<std::string> events = {plain(text, "|*\n") + '|' + std::to_string(realm.now)};
    for (std::string& event : splitText(alliance.events, "*"))
        if (!event.empty() && events.size() < kMost) events.push_back(std::move(event));
    alliance.events = joinText(events, "*");
    realm.alliances.save(alliance);
}

// --- Its people.

std::map<std::string, Members, std::less<>> membersOfAll(Realm& realm) {
    std::map<std::string, Members, std::less<>> all;
    for (auto& [id, island] : realm.islands) {
        if (island.name.empty()) continue;
        Member member = memberOf(island);
        if (const Alliance* alliance = realm.alliances.of(member.record))
            all[alliance->id].push_back(std::move(member));
    }
    for (auto& [id, members] : all) {
        std::stable_sort(members.begin(), members.end(), [](const Member& one, const Member& other) {
            return std::tuple(one.duty, -one.power()) < std::tuple(other.duty, -other.power());
        });
        members.front().duty = alliance::Leader;  // whoever stands first leads
    }
    return all;
}

Members membersOf(Realm& realm, std::string_view alliance) {
    auto all = membersOfAll(realm);
    const auto found = all.find(alliance);
    return found == all.end() ? Members() : std::move(found->second);
}

Members applicantsOf(Realm& realm, std::string_view alliance) {
    Members applicants;
    for (auto& [id, island] : realm.islands) {
        if (island.name.empty()) continue;
        Member applicant = memberOf(island);
        if (applicant.record.m_C_PlayerUnionInfo.hasAppliedTo(alliance))
            applicants.push_back(std::move(applicant));
    }
    return applicants;
}

const Member* find(const Members& members, std::string_view name) {
    const auto found = std::find_if(members.begin(), members.end(),
                                    [&](const Member& member) { return member.island->name == name; });
    return found == members.end() ? nullptr : &*found;
}

void join(Island& island, PlayerRecord& player, const Alliance& alliance, int duty) {
    GamePlayerUnionInfo& membership = player.m_C_PlayerUnionInfo;
    const GamePlayerUnionInfo before = membership;
    membership.Join_The_Union(alliance.id, nameSlot(alliance.name, 20));
    membership.keepCounts(before);
    const std::string day = dayOfBoxes(player);
    for (std::size_t stage = 1; island.boxes.starts_with(day) && day.size() + stage <= island.boxes.size();
         ++stage)
        membership.set_EliteGiftFlag(static_cast<int>(stage), island.boxes[day.size() + stage - 1] - '0');
    island.duty = std::to_string(duty);
    island.donated = "0";
}

void leave(Island& island, PlayerRecord& player) {
    GamePlayerUnionInfo& membership = player.m_C_PlayerUnionInfo;
    island.boxes = dayOfBoxes(player);
    for (int stage = 1; stage <= alliance::kStages; ++stage)
        island.boxes += std::to_string(membership.get_EliteGiftFlag(stage));
    const GamePlayerUnionInfo before = membership;
    membership.Exit_The_Union();
    membership.keepCounts(before);
    island.duty.clear();
    island.donated.clear();
}

void changeRecord(Realm& realm, Island& island, const std::function<void(PlayerRecord&)>& change) {
    PlayerRecord record;
    if (record.read(island.record, true) != 0) return;
    change(record);
    island.record = PlayerRecordWriter(record, true).record();
    realm.islands.save(island);
}

bool hasRoom(const Alliance& alliance, const Members& members) {
    return static_cast<int>(members.size()) < alliance::mostMembers(readNumber(alliance.level));
}

bool admit(Realm& realm, Alliance& alliance, Island& applicant) {
    if (!hasRoom(alliance, membersOf(realm, alliance.id))) return false;
    changeRecord(realm, applicant, [&](PlayerRecord& player) { join(applicant, player, alliance); });
    const std::string text =
        formatText(said({"%s欢迎您！", "%s歡迎您！", "%s welcomes you!"}), alliance.name);
    realm.pushes.push_back({applicant.id, "9C", applicant.id + "|0|1|1|" + text + '|' + alliance.id});
    tellEvent(realm, alliance,
              formatText(said({"%s加入了联盟。", "%s加入了聯盟。", "%s has joined."}), applicant.name));
    return true;
}

void appoint(Realm& realm, Alliance& alliance, Island& member, int duty) {
    constexpr Words kAppointed[] = {
        {"%s成为了盟主。", "%s成為了盟主。", "%s leads the alliance now."},
        {"%s成为了副盟主。", "%s成為了副盟主。", "%s is a deputy now."},
        {"%s现在是普通成员。", "%s現在是普通成員。", "%s is an ordinary member now."}};
    member.duty = std::to_string(duty);
    realm.islands.save(member);
    tellEvent(realm, alliance, formatText(said(kAppointed[duty - 1]), member.name));
}

void expectAnswers(Realm& realm, const Island& applicant) {
    constexpr int kSeconds = 60;
    if (recordOf(applicant).m_C_PlayerUnionInfo.isInUnion()) return;
    if (!realm.applicants.insert(applicant.id).second) return;
    realm.later.emplace(realm.now + realm.duration(kSeconds), [id = applicant.id](Realm& later) {
        later.applicants.erase(id);
        Island& player = *later.islands.byId(id);
        const GamePlayerUnionInfo membership = recordOf(player).m_C_PlayerUnionInfo;
        const auto isWanted = [&](const auto& each) { return membership.hasAppliedTo(each.first); };
        if (std::none_of(later.alliances.begin(), later.alliances.end(), isWanted)) return;
        // Everybody is read once for him: many may wait before alliances that are full.
        for (const auto& [wantedId, members] : membersOfAll(later)) {
            Alliance& wanted = *later.alliances.byId(wantedId);
            if (!membership.hasAppliedTo(wantedId) || !isNeighbour(*members.front().island) ||
                !hasRoom(wanted, members))
                continue;
            admit(later, wanted, player);
            return;
        }
    });
}
