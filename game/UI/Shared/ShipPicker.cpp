/*
 * Loads the picker's layout and puts it over the host. If the loaded root is no ShipPicker,
 * nothing opens and `chosen` never runs.
 */
#include "game/UI/Shared/ShipPicker.h"

#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/UI/Shared/SceneTags.h"

void pickShips(Node* host, int slot, std::function<void()> chosen) {
    Ref<Node> screen = loadLayout("SetFleetSelectShip.ccbi", host);
    auto* picker = dynamic_cast<ShipPicker*>(screen.get());
    if (!picker) return;
    host->addChild(screen, 99, kTagShipPicker);
    picker->AddShipNode(slot, std::move(chosen));
}
