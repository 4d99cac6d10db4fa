/*
 * Moves a node's particles and draws each as a scaled, fading copy of one picture. In each frame
 * the living are moved first, then the spent are dropped and the newly due are born, already at
 * the age they have when the frame ends. Once emission has stopped and none live, frame updates
 * are switched off until start() asks for them again. With a trail, positions belong to the scene,
 * and drawing cancels the node's own transform.
 */
#include "engine/draw/Particles.h"

#include <numbers>
#include <random>
#include <utility>

#include "engine/draw/Renderer.h"

namespace engine {

namespace {

constexpr std::size_t kMostLiving = 500;

float random(float from, float to) {
    // One source serves all nodes; with its default seed it gives the same sequence in each run.
    static std::minstd_rand source;
    constexpr auto kSteps = static_cast<float>(source.max() - source.min());
    return from + (to - from) * static_cast<float>(source() - source.min()) / kSteps;
}

}  // namespace

void Particles::setFrame(std::string_view name) {
    if (Ref<Frame> frame = findFrame(name)) frame_ = frame;
}

void Particles::setBurst(int count) {
    burst_ = std::max(0, count);
    rate_ = 0;
}

void Particles::setGrow(float atBirth, float atEnd) {
    sizeAtBirth_ = atBirth;
    sizeAtEnd_ = atEnd;
}

void Particles::start() {
    due_ = 0;
    emitting_ = bursts_ = true;
    // Without this, a trail restarted elsewhere would be strewn along the way from where the node
    // last emitted.
    before_.reset();
    setFrameUpdates(true);
}

void Particles::onFrame(float elapsed) {
    for (Particle& particle : living_) {
        particle.age += elapsed;
        particle.velocity = particle.velocity + pull_ * elapsed;
        particle.position = particle.position + particle.velocity * elapsed;
    }
    std::erase_if(living_, [](const Particle& particle) { return particle.age >= particle.life; });
    if (emitting_ && life_ > 0) bear(elapsed);
    if (!emitting_ && living_.empty()) setFrameUpdates(false);
}

void Particles::bear(float elapsed) {
    const Affine now = stays_ ? toWorld() : Affine{};
    const Affine before = std::exchange(before_, now).value_or(now);
    if (std::exchange(bursts_, false))
        for (int i = 0; i < burst_; ++i) add(now, now, 0, elapsed);
    // Each is born where the node was at its moment: the trail of a fast one has no gaps.
    due_ = std::min(due_ + rate_ * elapsed, float{kMostLiving});
    // What is left of due_ waits for the next frame. At 20 a second, 2.5 due gives ages of 0.075
    // and 0.025 seconds and keeps 0.5.
    for (; due_ >= 1; due_ -= 1) add(before, now, (due_ - 1) / rate_, elapsed);
    if (burst_ > 0 && rate_ <= 0) emitting_ = false;
}

// One that has lived so long at the end of a frame in which its node came from `before` to `now`.
void Particles::add(const Affine& before, const Affine& now, float age, float elapsed) {
    if (living_.size() >= kMostLiving) return;
    const Point place{(size().width + random(-area_.width, area_.width)) / 2,
                      (size().height + random(-area_.height, area_.height)) / 2};
    const Point there = now.apply(place), onTheWay = there - before.apply(place);
    const float turn = random(-spread_, spread_) / 2 * std::numbers::pi_v<float> / 180;
    const Point flight =
        Affine{std::cos(turn), std::sin(turn), -std::sin(turn), std::cos(turn)}.apply(velocity_);
    Particle born;
    // Subtracting the moved origin leaves only turn and scale, as a velocity must not take on the
    // node's place.
    born.velocity = (now.apply(flight) - now.apply({})) * random(0.6f, 1.4f);
    born.position = there - onTheWay * std::min(1.0f, age / elapsed) + born.velocity * age;
    born.age = age;
    born.life = life_ * random(0.7f, 1.3f);
    living_.push_back(born);
}

void Particles::draw(Renderer& renderer) {
    if (!frame_ || living_.empty()) return;
    Affine space = renderer.transform;
    float scale = 1;
    if (stays_) {
        const Affine world = toWorld();
        space = space * world.inverted();
        // The root of the area's growth: a node scaled by 2 both ways has a determinant of 4, so
        // pictures are drawn at twice their size.
        scale = std::sqrt(std::abs(world.a * world.d - world.b * world.c));
    }
    const Size whole{frame_->size.width * scale, frame_->size.height * scale};
    for (const Particle& particle : living_) {
        // Comes quickly, a burst at once, then fades.
        const float passed = particle.age / particle.life;
        // The steady kind is brightest at a sixth of its life, at 5/6. After a long frame one may
        // be born older than its life; the clamp below then hides it.
        const float shown = burst_ > 0 ? 1 - passed : std::min(passed * 5, 1 - passed);
        const float share = sizeAtBirth_ + (sizeAtEnd_ - sizeAtBirth_) * passed;
        const Size size{whole.width * share, whole.height * share};
        const Rect rect{{particle.position.x - size.width / 2, particle.position.y - size.height / 2}, size};
        const int opacity =
            static_cast<int>(static_cast<float>(drawnOpacity()) * std::clamp(shown, 0.0f, 1.0f));
        renderer.frame(space, rect, *frame_, color(), opacity);
    }
}

}  // namespace engine
