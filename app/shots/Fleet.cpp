#include "app/shots/Walker.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/UI/Shared/FleetHub.h"
#include "game/UI/Shared/SceneTags.h"
#include "game/core/GameQenHelper.h"

namespace {

// The hub anew, in place of the one that stands.
bool open(FleetHubMode mode, int stage = 0, int page = FleetHub::SetUp) {
    if (Node* hub = Walker::game()->getChildByTag(kTagFleetHub)) Walker::game()->leaveScreen(hub);
    return Walker::settle() && openFleetHub(mode, stage, page) && Walker::settle();
}

// The next fleet is for the wild island that lies so many cells above the home or more.
bool aim(int distance) {
    GamePlayerFleet& fleet = *GamePlayerFleet::sharedGamePlayerFleet();
    fleet.iEndPOS_X = player().m_iWorldPosX;
    fleet.iEndPOS_Y = player().m_iWorldPosY + distance;
    while (GameQenHelper::getWildlandHave(fleet.iEndPOS_X - 1, fleet.iEndPOS_Y - 1) == 0) ++fleet.iEndPOS_Y;
    fleet.set_m_iPKType(2);
    fleet.set_strDesc("");
    return open(FleetHubMode::Attack);
}

bool sail() { return Walker::tap("autoMaxPower") && Walker::tap("attackGo"); }

}  // namespace

// Fleets are set up, sent out and repaired.
Chapter fleetChapter() {
    return {
        "fleet",
        true,
        {
            {"defence", [] { return Walker::enterPort() && open(FleetHubMode::Defence); }},
            {"defence-strongest", [] { return Walker::tap("autoMaxPower"); }},
            {"attack", [] { return aim(10); }},
            {"picker",
             [] {
                 return Walker::tap(fromMiddle({0, 160}));
             }},
            {"picker-other", [] { return Walker::tapRow("ShipButton", 1); }},
            {"picker-taken", [] { return Walker::tap("ok"); }},
            {"attack-sent", sail},
            {"campaign-fleet", [] { return open(FleetHubMode::Campaign, 101); }},
            {"at-sea",
             [] { return aim(30) && sail() && open(FleetHubMode::Defence, 0, FleetHub::Missions); }},
            {"at-sea-hurried",
             [] {
                 return Walker::tap(fromCorner({-90, -417}));
             }},
            {"at-sea-details",
             [] {
                 return Walker::tap("buyQueueCancel") && Walker::tap(fromCorner({-440, -417}));
             }},
            {"repair", [] { return Walker::tap("ok") && open(FleetHubMode::Defence, 0, FleetHub::Repair); }},
            {"all-repaired",
             [] {
                 return Walker::tap(fromCorner({-246, -251}));
             }},
        }};
}
