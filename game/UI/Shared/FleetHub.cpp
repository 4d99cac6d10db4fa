#include "game/UI/Shared/FleetHub.h"

#include "game/UI/Shared/GameScene.h"
#include "game/UI/Shared/SceneTags.h"

FleetHub* openFleetHub(FleetHubMode mode, int stage, int page, int items) {
    GameScene* game = gameScene();
    if (!game) return nullptr;
    ScreenOpening opening{.over = game->screenInFront()};
    if (mode != FleetHubMode::Defence)
        opening.title = mode == FleetHubMode::Attack ? "AEFFighting" : "goFighting";
    if (opening.over) {
        opening.frame = 3;
        opening.order = FrameOrder{16, 16, 12, 13};
    }
    if (mode == FleetHubMode::Elite) {  // over the alliance's screens
        opening.tag = kTagEliteFleetHub;
        opening.z = 24;
        opening.order = FrameOrder{26, 26, 22, 23};
    }
    auto* hub = openScreen<FleetHub>("AEFFightingLayer", opening);
    if (hub) hub->open(mode, stage, page, items);
    return hub;
}
