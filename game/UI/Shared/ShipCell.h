#pragma once

#include <string>
#include <string_view>

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/Layout.h"

// A stack of ships, from the layout part ShipCell: the hull, its tier, and how many.
//
//     <Use layout="ShipCell" picture="shipNo1Icon" tier="shipNo1Tier" count="shipNo1Quantity" pos="…"/>
//
//     _slots[0].bind(layout, "shipNo1Icon", "shipNo1Tier", "shipNo1Quantity");
//     _slots[0].show(fleet.getDiverErurIndex(1), fleet.getDiverErurQuantity(1));
struct ShipCell {
    void bind(LayoutBinder& layout, std::string_view pictureName, std::string_view tierName,
              std::string_view countName);
    void show(int shipIndex, int ships);  // neither of them: an empty place
    static std::string nameOf(int shipIndex);

    Member<Sprite> picture;
    Member<Label> tier, count;
};
