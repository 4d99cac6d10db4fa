/*
 * Runs the challenge in which the members of an alliance wear down the same stages. What is left
 * of them is kept as text in the alliance, headed by the day it belongs to. stagesOf() reads that
 * text, fightStage() works out a fight without storing anything, and keepFight() writes the losses
 * back and rewards the alliance for a beaten stage. The two are separate so that a fight can be
 * tried without consequences, as the neighbours do. The request handlers check membership, limits
 * and ships before they call them.
 */
#include "localserver/Elite.h"

#include <algorithm>

#include "game/Gameplayerinfo/GameUnionChallenge.h"
#include "game/rules/Rewards.h"
#include "game/tables/Catalogue.h"
#include "game/tables/ItemIds.h"
#include "localserver/Alliance.h"
#include "localserver/Donations.h"
#include "localserver/Progress.h"
#include "localserver/Request.h"
#include "localserver/Tongue.h"
#include "localserver/Voyage.h"

namespace {

constexpr int kSlots = 6, kOpeningStrike = 2001, kPulse = 2002;
constexpr std::size_t kDayWidth = 8;

// In an alliance's file these eight digits stand before the stages. On another day all are whole again.
std::string dayText(const Realm& realm) { return formatText("%08d", dayOf(realm.now)); }

// If the text begins with another day, it is ignored and the fresh object is returned. So nothing
// has to run at midnight: the old text stays until keepFight() replaces it.
GameUnionChallenge stagesOf(const Realm& realm, const Alliance& alliance) {
    GameUnionChallenge stages;
    if (alliance.stages.starts_with(dayText(realm))) stages.getChallengeFromString(alliance.stages);
    return stages;
}

// Cuts off the first eight characters, the place of the day. Replies go out without it, and
// keepFight() puts the current day there itself.
std::string statusOf(GameUnionChallenge stages) { return stages.getUnionChallenge().substr(kDayWidth); }

std::string statusOf(const Realm& realm, const Alliance& alliance) {
    return statusOf(stagesOf(realm, alliance));
}

Answer status(Request& request) {
    const Alliance* alliance = request.realm.alliances.of(request.player);
    return alliance ? Answer{statusOf(request.realm, *alliance)} : Answer{"", refusal::kNoMember};
}

// Whoever has given enough opens the box of a beaten stage, once a day.
Answer openBox(Request& request) {
    GamePlayerUnionInfo& membership = request.player.m_C_PlayerUnionInfo;
    const Alliance* alliance = request.realm.alliances.of(request.player);
    if (!alliance) return {"", refusal::kNoMember};
    const int stage = request.number(2);
    const GameUnionChallenge stages = stagesOf(request.realm, *alliance);
    // The texts are built when this is called, not here, so the last answer already shows the box
    // as opened.
    auto answer = [&](const char* code) {
        return Answer{request.write().membership() + '|' + statusOf(stages), code};
    };
    // Only a state of 1, beaten, passes. This stands before stage - 1 is used as an index into
    // BossLib.
    if (stages.getEliteFlags(stage) != 1) return answer(refusal::kStageStands);
    if (membership.get_EliteGiftFlag(stage) != 0) return answer(refusal::kBoxIsOpen);
    if (readNumber(request.island.donated) < alliance::pointsForBox(stage)) return answer(refusal::kNotNow);
    membership.change_EliteGiftFlag(stage);
    give(request.player, {RewardKind::Item, itemId::kMedal, BossLib.number(stage - 1, BossLib.boxItems)});
    return answer("00");
}

// No ship is lost here, and no energy: five fights are the day's limit.
Answer attack(Request& request) {
    GamePlayerInfo& player = request.player;
    GamePlayerUnionInfo& membership = player.m_C_PlayerUnionInfo;
    Alliance* alliance = request.realm.alliances.of(player);
    if (!alliance) return {"", refusal::kNoMember};
    const int stage = request.number(2);
    const Aid aid{request.number(4) == 1, request.number(5) == 1};
    // Each refusal from here on brings items, membership and stages along with its code, so the
    // client gets the current state with it.
    auto refuse = [&](const char* code) {
        const PlayerRecordWriter write = request.write();
        return Answer{joinText({write.items(), write.membership(), statusOf(request.realm, *alliance)}, "|"),
                      code};
    };
    GamePlayerFleet fleet;
    const int state = stagesOf(request.realm, *alliance).getEliteFlags(stage);
    if (state < 0) return refuse(refusal::kNotNow);
    if (state == 1) return refuse(refusal::kStageBeaten);
    if (membership.get_m_iChallengingTimes() >= alliance::kFightsADay) return refuse(refusal::kFightsOver);
    // A wished aid counts as 1 and an unwished one as 0: wishing with none in stock gives 0 < 1
    // and a refusal, while 0 < 0 lets the others pass.
    if (request.owned(kOpeningStrike) < aid.openingStrike || request.owned(kPulse) < aid.pulse)
        return refuse(refusal::kNoItem);
    // The fleet is filled by the first call, so ownsShips() and canLead() make sense only after it
    // has returned 0.
    if (fleet.getFleetInfoFromQenString(request.text(3)) != 0 || !ownsShips(player, fleet))
        return refuse(refusal::kShips);
    if (!canLead(player, fleet)) return refuse(refusal::kLeadership);

    // Nothing is refused from here on. The fight counts and the aids are spent whatever its
    // outcome; an aid not wished for changes its stock by 0.
    membership.add_m_iChallengingTimes();
    player.playerPropInfo.addPropQuantity_By_PropID(kOpeningStrike, -aid.openingStrike);
    player.playerPropInfo.addPropQuantity_By_PropID(kPulse, -aid.pulse);
    const EliteFight fight = fightStage(request.realm, *alliance, stage, fighterOf(player, fleet, aid));
    keepFight(request.realm, *alliance, stage, fight, request.island.name);
    // Whole numbers only: 5 ships sunk at stage 3 give 15 / 2 = 7.
    const int experience = fight.sunk * stage / 2;
    give(player,
         {{RewardKind::Experience, 0, experience}, {RewardKind::Reputation, 0, kCheckPointReputation}});
    // Has to follow give(), so that the experience just won counts, and precede the reply, which
    // shows the commander.
    player.playerCommanderInfo.UpgradeCommandLevel();
    return {formatText("%d|%d|%s|%s|%s|%s%s", membership.get_m_iChallengingTimes(), experience,
                       request.write().commander(), statusOf(request.realm, *alliance), fight.battle.text,
                       alliance->level, alliance->experience)};
}

constexpr RequestRow kRequests[] = {{"EC", status}, {"ED", openBox}, {"EF", attack}};

}  // namespace

std::span<const RequestRow> eliteRequests() { return kRequests; }

EliteFight fightStage(const Realm& realm, const Alliance& alliance, int stage, const std::string& fighter) {
    const GameUnionChallenge stages = stagesOf(realm, alliance);
    // The array counts slots from 0, the stored stages count them from 1.
    std::array<int, kSlots> ships;
    for (int slot = 0; slot < kSlots; ++slot)
        ships[slot] = stages.getShipQuantity_By_Pos_And_Index(stage, slot + 1);
    // The totals are summed over the defender's stacks and start at 0, so a stage with no ships
    // left gives 0 sunk of 0.
    EliteFight result{fight(fighter, enemyAt(stage, ships))};
    for (const Battle::Stack& stack : result.battle.defender)
        result.enemies += stack.ships, result.sunk += stack.lost();
    return result;
}

void keepFight(Realm& realm, Alliance& alliance, int stage, const EliteFight& fight,
               std::string_view winner) {
    // Reads the stages again and replaces only this one. The fight must come from the same state,
    // so nothing may change the stage between fightStage() and this call.
    GameUnionChallenge stages = stagesOf(realm, alliance);
    const Battle::Side& enemies = fight.battle.defender;
    // Also true for 0 of 0, which would reward a beaten stage once more. The callers prevent that:
    // attack() refuses such a stage, and challenge() skips fights in which nothing was sunk.
    const bool isBeaten = fight.sunk == fight.enemies;
    stages.setFleetByPostion(stage, isBeaten, enemies[0].left, enemies[1].left, enemies[2].left,
                             enemies[3].left, enemies[4].left, enemies[5].left);
    alliance.stages = dayText(realm) + statusOf(stages);
    realm.alliances.save(alliance);
    if (!isBeaten) return;
    tellEvent(realm, alliance,
              formatText(said({"%s攻破了精英挑战第%d关。", "%s攻破了精英挑戰第%d關。",
                               "%s has beaten stage %d of the elite challenge."}),
                         winner, stage));
    // Technology 0 is the alliance's own level. addPoints() saves the alliance again and may
    // announce a new level after the beaten stage.
    addPoints(realm, alliance, 0, BossLib.number(stage - 1, BossLib.experience), winner);
}
