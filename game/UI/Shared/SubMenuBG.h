/*
 * Declares a node that holds one picture and takes itself off its parent after a short fade.
 */
#pragma once

#include "engine/draw/Sprite.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"

// The picture behind a full screen.
class SubMenuBG : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override { layout.member("bg", _bg); }
    void RemoveAndClearBg();

private:
    void leave();
    Member<Sprite> _bg;
};
