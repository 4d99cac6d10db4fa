#include "game/UI/Shared/FleetHub.h"

#include <algorithm>

#include "game/UI/Shared/GameScene.h"
#include "game/UI/Shared/SceneTags.h"

FleetHub* openFleetHub(FleetHubMode mode, int stage, int page, int items) {
    GameScene* game = gameScene();
    if (!game) return nullptr;
    ScreenOpening opening{.over = game->screenInFront()};
    if (mode != FleetHubMode::Defence)
        opening.title = mode == FleetHubMode::Attack ? "AEFFighting" : "goFighting";
    if (opening.over) {
        const int z = std::max(14, opening.over->zOrder() + 1);
        opening.z = z;
        opening.frame = 3;
        opening.order = FrameOrder{z + 2, z + 2, z - 2, z - 1};
    }
    if (mode == FleetHubMode::Elite) opening.tag = kTagEliteFleetHub;
    auto* hub = openScreen<FleetHub>("AEFFightingLayer", opening);
    if (hub) hub->open(mode, stage, page, items);
    return hub;
}
