#pragma once

#include "engine/draw/Sprite.h"

// A picture in shades of grey, for what is locked or unavailable.
class GameGraySprite : public Sprite {
public:
    GameGraySprite() { setGrey(true); }
    // Nothing when there is no such frame.
    static Ref<GameGraySprite> createWithSpriteFrameName(std::string_view name);
    static Ref<GameGraySprite> createWithSpriteFrame(Frame* frame);
};
