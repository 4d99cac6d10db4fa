#pragma once

#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"

// The water below the islands: two layers, the deeper one slower. Each is a block of three by three pictures
// that is larger than the window on all sides and goes back by a whole picture before its edge shows.
class WorldMap : public GameBaseUILayer {
public:
    bool init() override;
    void bind(LayoutBinder& layout) override;
    void onFrame(float elapsed) override;  // the waves drift

    void move(Point way);   // of a finger
    void tilt(Point turn);  // of the device

private:
    void shift(int layer, Point way);

    static constexpr int kLayers = 2;
    Member<Node> _layers[kLayers];
};
