// The campaign: a fight at once, against a stage's fleet.

#include <algorithm>

#include "game/rules/Rewards.h"
#include "localserver/Request.h"
#include "localserver/Tasks.h"
#include "localserver/Voyage.h"

namespace {

Answer checkPoints(Request& request) { return {request.write().checkPoints()}; }

void markCheckPoint(GamePlayerInfo& player, int checkPoint, int stars) {
    std::string states = PlayerRecordWriter(player, true).checkPoints();
    char& state = states[checkPoint - 1];
    state = std::max(state, static_cast<char>('0' + stars));
    if (states[checkPoint] == 'A') states[checkPoint] = '0';
    player.playerCheckPoints.getCheckPointsFromStringNew(states, 0);
}

Answer fightAtCheckPoint(Request& request) {
    GamePlayerInfo& player = request.player;
    GamePlayerFleet fleet;
    const int checkPoint = request.number(2);
    const char state = player.playerCheckPoints.getCheckPointStatus(checkPoint);
    auto refuse = [&](const char* code) { return Answer{request.write().record(), code}; };
    if (state < '0' || state > '3') return refuse("29");
    if (fleet.getFleetInfoFromQenString(request.text(1)) != 0 || !ownsShips(player, fleet))
        return refuse(refusal::kShips);
    fleet.clearFleetResource();  // the holds are empty, whatever the client says
    if (!canLead(player, fleet)) return refuse(refusal::kLeadership);
    if (player.playerCommanderInfo.energy < 1) return refuse("31");

    useEnergy(player.playerCommanderInfo);
    takeShips(player, fleet);
    const Battle battle = fight(fighterOf(player, fleet), enemyAt(checkPoint));
    keepSurvivors(player, fleet, battle.attacker);
    unload(player, fleet);
    // The client adds the same items for this number.
    const int reward = std::max(battle.stars() - (state - '0'), 0);
    const int experience = battle.winner == 1 ? checkPointExperience(player, checkPoint) : 0;
    if (battle.winner == 1) {
        markCheckPoint(player, checkPoint, battle.stars());
        addItem(player, checkPointItem(checkPoint), reward);
        give(player,
             {{RewardKind::Experience, 0, experience}, {RewardKind::Reputation, 0, kCheckPointReputation}});
        player.playerCommanderInfo.UpgradeCommandLevel();
        countFight(player, Deed::CampaignVictory, request.realm);
    }
    const PlayerRecordWriter write = request.write();
    return {battle.text + (reward ? formatText("1%d", reward) : "00") + write.checkPoints() +
            write.commander() + write.ships() + '@' + write.fleets(player.m_C_PlayerShipInfoPK) + '@' +
            std::to_string(experience)};
}

constexpr RequestRow kRequests[] = {{"D1", checkPoints}, {"D2", fightAtCheckPoint}};

}  // namespace

std::span<const RequestRow> campaignRequests() { return kRequests; }
