#pragma once

#include <string_view>

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"

// The notice strip: one short message in the middle of the screen, for a few seconds. What is shown, and
// when, is its owner's business.
class PromptLayer : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;

    void show(std::string_view text, Color color);
    void startSchedule(float seconds);  // a notice that is shown already begins its time anew
    void autoSlider(float elapsed);

private:
    Member<Label> _promptNotice;
    Member<NineSlice> _promptBorder;
};
