// What members give to their alliance, and the technologies that rise by it.

#include "localserver/Donations.h"

#include <algorithm>

#include "localserver/Alliance.h"
#include "localserver/Request.h"
#include "localserver/Tongue.h"

namespace {

std::string technologies(const Alliance& alliance) {
    return alliance.level + alliance.experience + alliance.skills;
}

Answer list(Request& request) {
    const Alliance* alliance = request.realm.alliances.of(request.player);
    // Without an alliance the body stays empty and the code alone tells the reason.
    return alliance ? Answer{technologies(*alliance)} : Answer{"", refusal::kNoMember};
}

// Mode 1 gives the resource, 2 crystals in place of it.
Answer give(Request& request) {
    constexpr int kInCrystals = 2;
    GamePlayerInfo& player = request.player;
    GamePlayerUnionInfo& membership = player.m_C_PlayerUnionInfo;
    Alliance* alliance = request.realm.alliances.of(player);
    if (!alliance) return {"", refusal::kNoMember};
    const int technology = request.number(2), kind = request.number(3);
    const int kinds = std::size(alliance::kGiftResources);
    // Kinds count from 1. The check comes first because kind - 1 is an index into kGiftResources
    // below.
    if (kind < 1 || kind > kinds) return {"", refusal::kNotNow};
    if (!alliance::takesGifts(levelsOf(*alliance), technology)) return {"", refusal::kTechnologyWaits};
    // The gifts of this kind already made also choose the next one: after two, the third is
    // kGifts[2]. The limit therefore guards the index as well as the day's allowance.
    const int given = membership.get_DonateTimes(kind);
    if (given >= alliance::kGiftsADay) return {"", refusal::kNotNow};
    const alliance::Gift& gift = alliance::kGifts[given];
    // A reference, so the subtraction below reaches the player's stock. Paying in crystals leaves
    // it untouched.
    int& owned = player.playerResourcesInfo.amounts[alliance::kGiftResources[kind - 1]];
    if (request.number(4) == kInCrystals) {
        if (!request.pay(gift.crystals)) return request.tooPoor();
    } else if (owned < gift.amount) {
        return request.tooPoor(refusal::kResources);
    } else {
        owned -= gift.amount;
    }
    constexpr int kMost = 99'999;  // that a list can tell
    // The cap keeps the sum within the five digits of the reply: 99,998 and 5 more make 99,999. It
    // holds only for the member's own sum; the alliance gets all the points.
    const int points = alliance::pointsOfGift(given),
              all = std::min(readNumber(request.island.donated) + points, kMost);
    membership.add_DonateTimes(kind);
    request.island.donated = std::to_string(all);
    // This has to come before the reply is built, which shows the alliance's new levels.
    addPoints(request.realm, *alliance, technology, points, request.island.name);
    const PlayerRecordWriter write = request.write();
    return {write.membership() + technologies(*alliance) + formatText("%05d", all) + write.resources()};
}

constexpr RequestRow kRequests[] = {{"EB", give}, {"EK", list}};

}  // namespace

std::span<const RequestRow> donationRequests() { return kRequests; }

void addPoints(Realm& realm, Alliance& alliance, int technology, int points, std::string_view member) {
    GameUnion levels = levelsOf(alliance);
    const bool hasRisen = levels.addUnionSkillExpBySkillIndex(technology, points) == 1;
    setLevels(alliance, levels);
    realm.alliances.save(alliance);
    if (!hasRisen) return;
    const Words itself = {"%s使联盟升到了%d级。", "%s使聯盟升到了%d級。",
                          "%s has raised the alliance to level %d."};
    const Words one = {"%s使一项联盟科技升到了%d级。", "%s使一項聯盟科技升到了%d級。",
                       "%s has raised a technology to level %d."};
    tellEvent(realm, alliance,
              technology ? formatText(said(one), member, levels.getUnionSkillLevel_by_SkillIndex(technology))
                         : formatText(said(itself), member, readNumber(alliance.level)));
}
