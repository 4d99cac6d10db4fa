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

    Member<NineSlice> frame_icon;
};

// Draws it around a thing for so many seconds; the node stays under kTagHighlight.
void highlight(Node* parent, Point centre, Size size, float seconds, int z = 99);

// An arrow that points at something.
class ArrowAnimation : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override { layout.member("arrow_icon", arrow_icon); }

    Member<Sprite> arrow_icon;
};
