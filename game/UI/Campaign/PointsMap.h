#pragma once

#include <array>

#include "engine/draw/Label.h"
#include "engine/draw/Particles.h"
#include "engine/draw/Sprite.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Campaign/Islands.h"
#include "game/UI/Shared/ReplyListener.h"
#include "game/UI/Shared/SeaRoute.h"
#include "game/UI/Shared/StageMap.h"

class PointsFighter;
class PointsNode;
class PointsShipNode;

// The campaign: fifteen islands on a wide sea, and the check points of the one that the player has opened. A
// fighter flies to whatever he taps on there; where it lands at a check point, he sets up his fleet against
// it.
class PointsMap : public GameBaseUILayer, public StageMap, public ReplyListener {
public:
    bool init() override;
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;

    // --- The islands.
    void AddNode();
    void RefreshNodeAll();
    void RefreshNode(int island);  // counts its stars
    int getNodeNowOpen();          // the island that the player has reached
    Point getPointspoint(int island) const;
    void initM1Position();  // scrolls to it

    // --- The check points of an island.
    void openIsland(int island);
    void showPoints(bool reset);  // and the fighter stands at its start
    void initM2Position();        // scrolls to the open one
    void openFleets();            // against the chosen one

    // --- The fighter. Targets are places of the window.
    void moveFighter(Point target, int mode = 1);
    static float getAngle(Point from, Point to);
    void aniCallBack(Node* fighter);

    // --- The scene around it.
    void setVisible(bool visible) override;
    bool backToIslands() override;
    void playerChanged(const ServerReply& reply) override;

    bool isMoved() const { return _isMoved; }  // the latest touch was no tap
    void registerWithTouchDispatcher() override;
    bool onTouchBegan(Touch* touch) override;
    void onTouchMoved(Touch* touch) override;
    void onTouchEnded(Touch* touch) override;

private:
    // Each moves sideways at its own pace.
    enum MapLayer { Sea, Chart, EvenIslands, OddIslands, Points, kLayers };
    enum class Level { Islands = 1, Points = 2 };

    void showLevel(Level level);
    void scrollTo(float page, bool atOnce = false);
    float page() const { return _layers[Points]->position().x; }
    float reachedPage() const;
    int openPoint() const;
    Point placeOfPoint(int point) const;
    Node* layerOf(int island) const { return _layers[island % 2 ? OddIslands : EvenIslands]; }
    PointsNode* islandNode(int island) const;
    PointsShipNode* pointNode(int point) const;
    void addPoints();
    void showNewStars(float elapsed);
    void drawIslandRoute();
    void drawPointRoute();
    void showTitle();

    std::array<int, kPointsOfIsland + 1> _statuses{};
    int _reached = 1, _stars = 0;
    int _chosen = 0;  // the island whose check points show
    int _won = 0;     // the check point whose new stars have not been seen
    int _opened = 0;  // the island that they have opened
    bool _isMoved = false, _hasPoints = false;
    Level _level = Level::Islands;
    Member<Layer> _layers[kLayers];
    Member<Particles> fxStar;
    Member<Sprite> _islandMarks[kIslands], _seaFloor;
    Member<Label> _title, _starsWon;
    Ref<PointsFighter> _fighter;
    Ref<SeaRoute> _islandRoute, _pointRoute;
};
