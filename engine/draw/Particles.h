#pragma once

#include <string_view>
#include <vector>

#include "engine/draw/Frame.h"
#include "engine/scene/Node.h"

namespace engine {

// Small pictures that rise, drift and fade: so many a second, each living so many seconds, born in an area
// around the node's centre. start() begins anew, stop() lets those that live burn out.
class Particles : public Node {
public:
    Particles() { setFrameUpdates(true); }
    static Ref<Particles> create() { return engine::create<Particles>(); }

    void setFrame(std::string_view name);
    void setRate(float perSecond) { rate_ = perSecond; }
    void setLife(float seconds) { life_ = seconds; }
    void setArea(Size area) { area_ = area; }
    void setVelocity(Point pointsPerSecond) { velocity_ = pointsPerSecond; }
    void start();
    void stop() { emitting_ = false; }
    std::size_t count() const { return living_.size(); }

    void onFrame(float elapsed) override;
    void draw(Renderer& renderer) override;

private:
    struct Particle {
        Point position, velocity;
        float age = 0, life = 1;
    };
    Ref<Frame> frame_;
    float rate_ = 20, life_ = 2, due_ = 0;
    Size area_;
    Point velocity_{0, 20};
    bool emitting_ = true;
    std::vector<Particle> living_;
};

}  // namespace engine
