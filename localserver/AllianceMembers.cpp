// What members do with each other: duties, applications, the two texts, events and letters to all.

#include <algorithm>

#include "game/Gameplayerinfo/AllianceRecords.h"
#include "game/core/RecordCutter.h"
#include "localserver/Alliance.h"
#include "localserver/Mail.h"
#include "localserver/Neighbours.h"
#include "localserver/Plain.h"
#include "localserver/Request.h"
#include "localserver/Tongue.h"

namespace {

// The sender as a member. Without an alliance he is told so; some requests are for the leader and his
// deputies.
struct Seat {
    Alliance& alliance;
    Members members;
    int duty;
};
template <Answer (*answer)(Request& request, Seat& seat), bool isForLeaders = false>
Answer forMember(Request& request) {
    Alliance* alliance = request.realm.alliances.of(request.player);
    if (!alliance) return {"", refusal::kNoMember};
    Seat seat{*alliance, membersOf(request.realm, alliance->id), 0};
    seat.duty = find(seat.members, request.island.name)->duty;
    if (isForLeaders && !alliance::mayLead(seat.duty)) return {"", refusal::kDuty};
    return answer(request, seat);
}
template <Answer (*answer)(Request& request, Seat& seat)>
constexpr auto forLeaders = forMember<answer, true>;

// --- The list of members and their duties.

std::string rowsOf(const Members& members, int page) {
    std::string rows;
    const Page shown(page, members.size());
    for (std::size_t at = shown.first; at < shown.end; ++at) {
        const auto& [island, record, duty] = members[at];
        rows +=
            AllianceMemberRecord{
                static_cast<char>('0' + duty), nameSlot(island->name, 30), record.playerCommanderInfo.level,
                members[at].power(),           record.m_lUpdateTime,       readNumber(island->donated)}
                .text();
    }
    return rows;
}

Answer list(Request& request, Seat& seat) {
    return {std::to_string(seat.members.size()) + '|' + rowsOf(seat.members, request.number(2))};
}

void remove(Realm& realm, Alliance& alliance, Island& member) {
    changeRecord(realm, member, [&](PlayerRecord& player) { leave(member, player); });
    const std::string text =
        formatText(said({"您已经不是%s的成员了。", "您已經不是%s的成員了。", "You belong to %s no more."}),
                   alliance.name);
    realm.pushes.push_back({member.id, "9C", member.id + "|0|1|1|" + text + "|FFFF"});
    tellEvent(realm, alliance,
              formatText(said({"%s被请出了联盟。", "%s被請出了聯盟。", "%s was sent away."}), member.name));
}

// Members of one page, and how many there are now.
Answer changeMember(Request& request, Seat& seat) {
    const Member* member = find(seat.members, request.text(2));
    const int action = request.number(3);
    if (!member) return {"", refusal::kHasLeft};
    if (member->island == &request.island || !alliance::may(seat.duty, member->duty, action))
        return {"", refusal::kDuty};
    // No neighbour would ever give the leadership back.
    if (action == alliance::MakeLeader && isNeighbour(*member->island)) return {"", refusal::kNotNow};
    if (action == alliance::Remove) {
        remove(request.realm, seat.alliance, *member->island);
    } else {
        appoint(request.realm, seat.alliance, *member->island, action);
        if (action == alliance::MakeLeader) request.island.duty = std::to_string(alliance::Deputy);
    }
    const Members members = membersOf(request.realm, seat.alliance.id);
    return {rowsOf(members, request.number(4)) + '|' + std::to_string(members.size())};
}

// --- Applications.

// Their number in one digit, then a row for each. No neighbour takes a player's place there.
std::string applications(Realm& realm, const Alliance& alliance) {
    constexpr std::size_t kMost = 9;
    Members applicants = applicantsOf(realm, alliance.id);
    std::stable_partition(applicants.begin(), applicants.end(),
                          [](const Member& applicant) { return !isNeighbour(*applicant.island); });
    applicants.resize(std::min(applicants.size(), kMost));
    std::string rows = std::to_string(applicants.size());
    for (const Member& applicant : applicants)
        rows += AllianceApplicationRecord{nameSlot(applicant.island->name, 30),
                                          applicant.record.playerCommanderInfo.level, applicant.power()}
                    .text();
    return rows;
}

Answer applicants(Request& request, Seat& seat) { return {applications(request.realm, seat.alliance)}; }

// Who plays learns of it at once.
void refuse(Realm& realm, const Alliance& alliance, Island& applicant) {
    changeRecord(realm, applicant, [&](PlayerRecord& player) {
        player.m_C_PlayerUnionInfo.Cancel_Apply_Join_The_Union(alliance.id);
    });
    const std::string text = formatText(
        said({"%s没有接受您的申请。", "%s沒有接受您的申請。", "%s has not accepted your application."}),
        alliance.name);
    realm.pushes.push_back({applicant.id, "9C", applicant.id + "|0|0|1|" + text + '|' + alliance.id});
    realm.pushes.push_back({applicant.id, "95", ""});
}

// 1 takes the applicant in, anything else refuses him.
Answer decide(Request& request, Seat& seat) {
    constexpr int kAccepts = 1;
    Realm& realm = request.realm;
    const Members applicants = applicantsOf(realm, seat.alliance.id);
    const Member* applicant = find(applicants, request.text(2));
    if (!applicant) return {applications(realm, seat.alliance), refusal::kNoApplication};
    if (request.number(3) != kAccepts) {
        refuse(realm, seat.alliance, *applicant->island);
    } else if (!admit(realm, seat.alliance, *applicant->island)) {
        return {"", refusal::kAllianceFull};
    }
    return {applications(realm, seat.alliance) + '|' +
            std::to_string(membersOf(realm, seat.alliance.id).size())};
}

// --- Texts.

// Pages of "text|time", the latest first.
Answer events(Request& request, Seat& seat) {
    std::vector<std::string> all = splitText(seat.alliance.events, "*");
    const Page shown(request.number(2), all.size());
    return {joinText({all.begin() + shown.first, all.begin() + shown.end}, "*")};
}

// 1 is for everybody, 2 for members.
Answer write(Request& request, Seat& seat) {
    if (!alliance::mayPublish(request.text(2))) return {"", refusal::kSigns};
    const std::string text = plain(cutUtf8(request.text(2), alliance::kLongestText), "|");
    (request.number(3) == 1 ? seat.alliance.declaration : seat.alliance.notice) = text;
    request.realm.alliances.save(seat.alliance);
    return {text};
}

Answer writeToAll(Request& request, Seat& seat) {
    Realm& realm = request.realm;
    if (!realm.letterPace.allows(request.island.id, realm.now)) return {"", refusal::kTooMany};
    const std::string_view title = request.text(3), text = request.text(4);
    for (const Member& member : seat.members)
        if (member.island != &request.island)
            post(realm, *member.island, Letter::Received, request.island.name, title, text);
    post(realm, request.island, Letter::Sent, seat.alliance.name, title, text);
    return {};
}

constexpr RequestRow kRequests[] = {
    {"E7", forMember<events>},      {"E9", forMember<list>},    {"EA", forMember<changeMember>},
    {"EG", forLeaders<applicants>}, {"EH", forLeaders<decide>}, {"EI", forLeaders<write>},
    {"EJ", forLeaders<writeToAll>},
};

}  // namespace

std::span<const RequestRow> memberRequests() { return kRequests; }
