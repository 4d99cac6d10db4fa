#pragma once

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"

// The campaign by chapters, as it once was: for layouts that embed it; none of the game does.

class PointsLayer : public GameBaseUINode {
public:
    static constexpr int kChapters = 11;

    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void RefreshNodeAll();

private:
    int _reached = 1;
    Member<Sprite> _marks[kChapters];
};

// The check points of a chapter.
class CheckPointLayer : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void CloseButton(Node* sender, int event);

    int chapter = 1;

private:
    Member<Label> lblTitle, chapter_title, scheduleChapter, current_energy;
    Member<Sprite> rank_icon, points_ship01;
    Member<ControlButton> close_button;
};
