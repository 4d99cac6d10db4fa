#pragma once

#include <string>

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameGraySprite.h"

// An island of the campaign: its picture, name and number, and the stars that it has brought; grey under mist
// while it is closed. The map sets what it shows.
class PointsNode : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;

    void createGrayBG();
    void RefreshNode(int island);                  // all of it
    void RefreshNodeNew(int island, bool isOpen);  // what changes while one plays
    void ArrowAdd();
    static std::string PointsPNG(int island);
    static std::string RankPNG(int island);
    void PointsButton(Node* sender, int event);

    int island = 13, stars = 0;
    bool isOpen = false;
    bool hasArrow = false;  // the island that the player has reached

private:
    void showState();

    Member<ControlButton> points_button;
    Member<Sprite> pointsLogo, lockState, rankIcon, startIcon;
    Member<NineSlice> start_value_bg, level_bg;
    Member<Label> start_value, level, _name;
    Member<Node> _mist;
    Ref<GameGraySprite> _grey;
};

// Shows the arrow at this place of the node, once, or takes it away.
void pointAt(Node* node, bool points, Point place, float scale = 1);
