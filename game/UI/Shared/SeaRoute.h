#pragma once

#include <vector>

#include "engine/draw/Frame.h"
#include "engine/scene/Node.h"

// A dotted course from node to node, wherever they stand: what has been sailed, the leg ahead with a light
// that runs along it, and the rest.
class SeaRoute : public Node {
public:
    enum class Leg { Sailed, Ahead, Later };
    struct Stop {
        Ref<Node> node;
        Leg leg;  // that leads here
    };

    SeaRoute();
    static Ref<SeaRoute> create() { return engine::create<SeaRoute>(); }
    void setStops(std::vector<Stop> stops) { _stops = std::move(stops); }

    void onFrame(float elapsed) override;
    void draw(Renderer& renderer) override;

private:
    void drawLeg(Renderer& renderer, Point from, Point to, float bow, Leg leg) const;

    std::vector<Stop> _stops;
    Ref<Frame> _dot;
    float _time = 0;
};
