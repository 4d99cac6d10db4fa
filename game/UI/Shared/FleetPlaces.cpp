#include "game/UI/Shared/FleetPlaces.h"

#include "engine/base/Text.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/GameBaseTextLoader.h"

void FleetPlaces::bind(LayoutBinder& layout) {
    layout.member("player_leader_troop_num", _leadership);
    for (int i = 0; i < GamePlayerFleet::kSlots; ++i) {
        const std::string name = formatText("shipNo%d", i + 1);
        _places[i].ships.bind(layout, name + "Icon", name + "Tier", name + "Quantity");
        layout.member(name + "Name", _places[i].name);
        layout.member(name + "Clear", _places[i].clear);
        layout.member(name + "Empty", _places[i].empty);
    }
}

void FleetPlaces::show(const GamePlayerFleet& fleet, bool isEditable) {
    const GamePlayerCommanderInfo& commander = player().playerCommanderInfo;
    std::string leadership = gameText("leadership") + std::to_string(commander.leadershipBase());
    if (commander.leadershipLevel > 0) leadership += formatText("+%d", commander.leadershipBonus());
    _leadership->setText(leadership);
    for (int i = 0; i < GamePlayerFleet::kSlots; ++i) {
        Place& place = _places[i];
        const int index = fleet.getDiverErurIndex(i + 1);
        place.ships.show(index, fleet.getDiverErurQuantity(i + 1));
        place.name->setVisible(index != 0);
        place.clear->setVisible(index != 0 && isEditable);
        place.empty->setVisible(index == 0 && isEditable);
        if (index != 0) place.name->setText(ShipCell::nameOf(index));
    }
}
