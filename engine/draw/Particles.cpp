#include "engine/draw/Particles.h"

#include <random>

#include "engine/draw/Renderer.h"

namespace engine {

namespace {

constexpr float kMostLiving = 500;

float random(float from, float to) {
    static std::minstd_rand source;
    return from + (to - from) * static_cast<float>(source() - source.min()) / (source.max() - source.min());
}

}  // namespace

void Particles::setFrame(std::string_view name) {
    if (Ref<Frame> frame = findFrame(name)) frame_ = frame;
}

void Particles::start() {
    living_.clear();
    due_ = 0;
    emitting_ = true;
    setFrameUpdates(true);
}

void Particles::onFrame(float elapsed) {
    for (Particle& particle : living_) {
        particle.age += elapsed;
        particle.position = particle.position + particle.velocity * elapsed;
    }
    std::erase_if(living_, [](const Particle& particle) { return particle.age >= particle.life; });
    if (!emitting_ && living_.empty()) return setFrameUpdates(false);
    if (!emitting_ || !(life_ > 0)) return;
    due_ = std::min(due_ + rate_ * elapsed, kMostLiving);
    for (; due_ >= 1; due_ -= 1) {
        if (static_cast<float>(living_.size()) >= kMostLiving) continue;
        Particle born;
        born.position = {(size().width + random(-area_.width, area_.width)) / 2,
                         (size().height + random(-area_.height, area_.height)) / 2};
        born.velocity = velocity_ * random(0.6f, 1.4f);
        born.life = life_ * random(0.7f, 1.3f);
        living_.push_back(born);
    }
}

void Particles::draw(Renderer& renderer) {
    if (!frame_) return;
    Size whole = frame_->size;
    for (const Particle& particle : living_) {
        // Grows in quickly, then fades.
        float passed = particle.age / particle.life;
        float shown = std::min(passed * 5, 1 - passed);
        Size size{whole.width * (0.5f + passed / 2), whole.height * (0.5f + passed / 2)};
        Rect rect{{particle.position.x - size.width / 2, particle.position.y - size.height / 2}, size};
        int opacity = static_cast<int>(static_cast<float>(drawnOpacity()) * std::clamp(shown, 0.0f, 1.0f));
        renderer.frame(renderer.transform, rect, *frame_, color(), opacity);
    }
}

}  // namespace engine
