#pragma once

#include "engine/draw/Sprite.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"

// Marks that draw the eye to a thing, under kTagHighlight.

// A frame around what was just tapped. It empties itself; the node stays.
class FrameAni : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override { layout.member("frame_icon", frame_icon); }
    void Schedule() { schedule(&FrameAni::ClearIcon, 1); }
    void Schedule2() { schedule(&FrameAni::ClearIcon, 3); }
    void ClearIcon(float) {
        unscheduleAll();
        removeAllChildren();
    }

    Ref<NineSlice> frame_icon;
};

// An arrow that points at something.
class ArrowAnimation : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override { layout.member("arrow_icon", arrow_icon); }

    Ref<Sprite> arrow_icon;
};
