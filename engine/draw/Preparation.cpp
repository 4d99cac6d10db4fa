#include "engine/draw/Preparation.h"

#include <atomic>
#include <chrono>
#include <optional>
#include <thread>
#include <unordered_set>
#include <vector>

#include "engine/draw/DecodedPictures.h"
#include "engine/draw/GlRenderer.h"
#include "engine/scene/Node.h"
#include "engine/service/Files.h"

namespace engine {

namespace {

constexpr std::chrono::milliseconds kEachFrame{5};
constexpr std::size_t kLargeBytes = 4'000'000;  // a picture of that size has a frame of its own

bool isReady(const Frame& frame) { return frame.broken || (frame.texture && frame.texture->handle); }

// Notes which pictures are drawn that no texture holds yet.
class Collector : public NullRenderer {
public:
    bool prepare(Frame& frame) override {
        if (!isReady(frame) && known_.insert(&frame).second) found.emplace_back(&frame);
        return true;
    }
    std::vector<Ref<Frame>> found;

private:
    std::unordered_set<Frame*> known_;
};

}  // namespace

struct Preparation::State {
    std::vector<Ref<Frame>> frames;
    std::vector<std::string> paths;  // by frame; glyphs have none
    std::vector<Picture> pictures;
    std::atomic<std::size_t> decoded = 0;
    std::atomic<bool> ends = false;
    std::size_t packed = 0;
    std::thread decoder;

    void decode() {
        for (std::size_t i = 0; i < paths.size() && !ends; ++i) {
            if (!paths[i].empty()) pictures[i] = readPng(paths[i]);
            decoded = i + 1;
        }
    }
};

Preparation::Preparation(Node& scene) : state_(std::make_unique<State>()) {
    GlRenderer* renderer = GlRenderer::current();
    if (!renderer) return;
    Collector collector;
    collector.pixelsPerPoint = renderer->pixelsPerPoint;
    scene.draw(collector);
    for (const Ref<Node>& child : scene.children()) child->visit(collector);
    state_->frames = std::move(collector.found);
    for (const Ref<Frame>& frame : state_->frames)
        state_->paths.push_back(frame->name.empty() ? "" : files::find(frame->name));
    state_->pictures.resize(state_->frames.size());
    state_->decoder = std::thread([state = state_.get()] { state->decode(); });
}

Preparation::~Preparation() {
    state_->ends = true;
    if (state_->decoder.joinable()) state_->decoder.join();
}

bool Preparation::proceed() {
    GlRenderer* renderer = GlRenderer::current();
    if (!renderer) return true;
    // The first picture may wait until the driver has drawn the frame before: the time counts from there.
    std::optional<std::chrono::steady_clock::time_point> begun;
    while (state_->packed < state_->decoded &&
           (!begun || std::chrono::steady_clock::now() - *begun < kEachFrame)) {
        const std::size_t next = state_->packed;
        const bool isLarge = state_->pictures[next].pixels.size() > kLargeBytes;
        if (isLarge && begun) break;
        ++state_->packed;
        Picture picture = std::move(state_->pictures[next]);
        Frame& frame = *state_->frames[next];
        if (isReady(frame)) continue;  // drawn meanwhile
        if (!picture.empty()) keepDecoded(frame, std::move(picture));
        renderer->prepare(frame);
        if (isLarge) break;
        if (!begun) begun = std::chrono::steady_clock::now();
    }
    return state_->packed == state_->frames.size();
}

}  // namespace engine
