#pragma once

#include <optional>
#include <string_view>
#include <vector>

#include "engine/draw/Frame.h"
#include "engine/scene/Node.h"

namespace engine {

// Small pictures that rise, drift and fade, born in an area around the node's centre. What is not set is: 20
// a second, each living 2 seconds, rising slowly.
//
//     sparks->setBurst(26);              // so many at once at each start, and no steady rate beside them
//     sparks->setVelocity({0, 240});
//     sparks->setSpread(220);            // they fly up to half of it to either side, in degrees
//     sparks->setPull({0, -420});        // falls: points per second, each second
//     sparks->setGrow(0.9f, 0.3f);       // from birth to end, as shares of the picture
//
// With a trail they stay where they were born while the node moves on, as the smoke of a missile does.
class Particles : public Node {
public:
    Particles() { setFrameUpdates(true); }
    static Ref<Particles> create() { return engine::create<Particles>(); }

    void setFrame(std::string_view name);
    void setRate(float perSecond) { rate_ = perSecond; }
    void setBurst(int count);
    void setLife(float seconds) { life_ = seconds; }
    void setArea(Size area) { area_ = area; }
    void setVelocity(Point pointsPerSecond) { velocity_ = pointsPerSecond; }
    void setSpread(float degrees) { spread_ = degrees; }
    void setPull(Point pull) { pull_ = pull; }
    void setGrow(float atBirth, float atEnd);
    void setTrail(bool stays) { stays_ = stays; }
    void start();                       // anew; those that live go on
    void stop() { emitting_ = false; }  // lets them burn out
    std::size_t count() const { return living_.size(); }

    void onFrame(float elapsed) override;
    void draw(Renderer& renderer) override;

private:
    struct Particle {
        Point position, velocity;  // of the scene with a trail, else in the node's own space
        float age = 0, life = 1;
    };
    void bear(float elapsed);
    void add(const Affine& before, const Affine& now, float age, float elapsed);

    Ref<Frame> frame_;
    float rate_ = 20, life_ = 2, due_ = 0, spread_ = 0, sizeAtBirth_ = 0.5f, sizeAtEnd_ = 1;
    int burst_ = 0;
    Size area_;
    Point velocity_{0, 20}, pull_;
    bool emitting_ = true, bursts_ = true, stays_ = false;
    std::optional<Affine> before_;  // where a trail was borne from in the last frame
    std::vector<Particle> living_;
};

}  // namespace engine
