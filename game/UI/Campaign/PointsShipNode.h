#pragma once

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"

// A check point of an island: the ship that waits there, its number, and the stars it was won with. The map
// sets what it shows.
class PointsShipNode : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;

    void RefreshLayer();
    void ArrowAdd();
    void starsArrive();  // those that it has just been won with
    void CheckPointButton(Node* sender, int event);

    int checkPoint = 16;
    int status = 0;  // 0 open, 1 to 3 stars, kLocked
    bool isCurrent = false;

private:
    static constexpr int kStars = 3;

    Member<ControlButton> checkPoints_button;
    Member<Sprite> shipIcon, lockIcon, _stars[kStars], _islet;
    Member<NineSlice> level_bg;
    Member<Label> level;
};
