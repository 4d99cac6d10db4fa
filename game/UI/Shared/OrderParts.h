#pragma once

#include <string>

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/Layout.h"
#include "engine/widget/ControlSlider.h"

// What the panels share where something is built, researched or ordered.

// A line of what it costs: how much it needs, how much the player has, and whether that is enough.
//
//     _metal.bind(layout, "metal");  // "metal_requirement", "metal_quantity", "metal_flag"
//     _metal.show(ship.metal * _count, resources.getmetalNumber());
struct NeedRow {
    void bind(LayoutBinder& layout, const std::string& name);
    void show(int needed, int owned);

    Member<Label> requirement, quantity;
    Member<Sprite> flag;
};

// The slider that chooses how many, from 1, in the place of a node of the layout.
template <class Panel>
Ref<ControlSlider> addCountSlider(Panel* panel, const Node* place, void (Panel::*changed)(Node*, int)) {
    Ref<ControlSlider> slider = ControlSlider::create("ty_28.png", "ty_29.png", "ty_hua_dong_tiao.png");
    slider->setMinimumValue(1);
    slider->setMaximumValue(100);
    slider->setValue(1);
    if (place) slider->setPosition(place->position());
    slider->addTarget(panel, changed, ControlEvent::ValueChanged);
    panel->addChild(slider, 2000, 2000);
    return slider;
}
