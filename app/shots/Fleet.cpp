#include "app/shots/Walker.h"
#include "engine/base/Clock.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/UI/Fleet/AEFFightingLayer.h"
#include "game/UI/Fleet/DispatchCardLayer.h"
#include "game/UI/Shared/SceneTags.h"

namespace {

// The hub anew, in place of the one that stands.
bool open(FleetHubMode mode, int stage = 0, int page = FleetHub::SetUp) {
    if (Node* hub = Walker::game()->getChildByTag(kTagFleetHub)) Walker::game()->leaveScreen(hub);
    return openFleetHub(mode, stage, page);
}

// Another fleet on its way, a third of which it has left.
void send(int mission, const char* target) {
    GamePlayerFleet fleet;
    fleet.setDiverErurQuantity(1, 4, 80);
    fleet.setDiverErurQuantity(3, 19, 65);
    fleet.set_m_iPKType(mission);
    fleet.set_strDesc(target);
    fleet.iEndPOS_X = 214;
    fleet.iEndPOS_Y = 307;
    fleet.m_iSailingTime = 1'800;
    fleet.lStartTime = clock::now() - player().localTime(0) - 1'200;
    player().m_C_PlayerShipInfoPK.addOneFleet(fleet);
}

}  // namespace

// Fleets are set up, sent out and repaired.
Chapter fleetChapter() {
    return {"fleet",
            true,
            {
                {"defence", [] { return Walker::enterPort() && open(FleetHubMode::Defence); }},
                {"defence-strongest", [] { return Walker::tap("autoMaxPower"); }},
                {"attack",
                 [] {
                     GamePlayerFleet& fleet = *GamePlayerFleet::sharedGamePlayerFleet();
                     fleet.iEndPOS_X = 214;
                     fleet.iEndPOS_Y = 307;
                     return open(FleetHubMode::Attack);
                 }},
                {"picker",
                 [] {
                     return Walker::tap(fromMiddle({0, 160}));
                 }},
                {"picker-taken", [] { return Walker::tap("ok"); }},
                {"campaign", [] { return open(FleetHubMode::Campaign, 101); }},
                {"at-sea",
                 [] {
                     send(1, "Captain Redbeard");
                     send(4, "Captain Redbeard");
                     return open(FleetHubMode::Defence, 0, FleetHub::Missions);
                 }},
                {"at-sea-details",
                 [] {
                     return Walker::tap(fromCorner({-51, -312}));
                 }},
                {"repair", [] { return open(FleetHubMode::Defence, 0, FleetHub::Repair); }},
                {"all-repaired",
                 [] {
                     return Walker::tap(fromCorner({-246, -251}));
                 }},
            }};
}
