#pragma once

#include <array>

#include "game/Gameplayerinfo/GamePlayerFleet.h"
#include "game/UI/Shared/ShipCell.h"

// The six places of a fleet, from the layout part FleetPlace: the ships in each, or a plus; and how many the
// player can lead in one.
//
//     <Use layout="FleetPlace" number="1" pos="116 50%+160"/>
class FleetPlaces {
public:
    void bind(LayoutBinder& layout);
    // A filled place that can be emptied shows the mark for it, an empty one that can be filled its plus.
    void show(const GamePlayerFleet& fleet, bool isEditable = true);

private:
    struct Place {
        ShipCell ships;
        Member<Label> name;
        Member<Sprite> clear, empty;
    };
    std::array<Place, GamePlayerFleet::kSlots> _places;
    Member<Label> _leadership;
};
