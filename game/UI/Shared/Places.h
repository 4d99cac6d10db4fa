#pragma once

#include <string>

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "game/UI/Shared/TextColors.h"

// A place in a ranking, as the layout part Place shows it: a medal for the first three, a hexagon for the others.
inline void showPlace(Sprite* badge, Label* number, int place) {
    constexpr Color kOnMedal{58, 36, 8};
    const bool isMedal = place >= 1 && place <= 3;
    if (badge) badge->setFrame(isMedal ? "place_" + std::to_string(place) + ".png" : "place_other.png");
    if (!number) return;
    number->setText(std::to_string(place));
    number->setColor(isMedal ? kOnMedal : textColor::kText);
    number->setScale(place < 1000 ? 1.0f : 0.8f);
}
