/*
 * Drives a frame and swaps scenes between handlers. replaceScene() only notes the request, and a
 * later one overwrites it; handlerReturned() carries it out once no handler of the old scene is
 * executing. With a transition, the old scene stays in leaving_ for drawing, and the new one
 * finishes entering only when the time is up.
 */
#include "engine/scene/Director.h"

#include <algorithm>
#include <cmath>

#include "engine/base/MainThread.h"
#include "engine/base/Shared.h"
#include "engine/base/Text.h"
#include "engine/draw/Label.h"
#include "engine/draw/Renderer.h"
#include "engine/input/Keys.h"
#include "engine/input/TouchDispatcher.h"
#include "engine/scene/ActionRunner.h"

namespace engine {

namespace {
constexpr float kLongestFrame = 0.1f;
constexpr float kStep = 1.0f / 60;
}  // namespace

Director* Director::sharedDirector() { return shared<Director>(); }

Director::~Director() { end(); }

void Director::runScene(const Ref<Scene>& scene) { replaceScene(scene); }

void Director::replaceScene(const Ref<Scene>& scene, float transitionSeconds) {
    next_ = scene;
    nextTransition_ = transitionSeconds;
}

void Director::changeScene() {
    // Both members are switched before any call-back runs, so code in onExit already sees the new
    // running scene, and the request is not carried out twice.
    Ref<Scene> before = std::exchange(running_, std::exchange(next_, nullptr));
    if (before) {
        before->leaveStage();
        before->endTimersAndActions();
    }
    bool uncovers = before && nextTransition_ > 0;
    leaving_ = uncovers ? before : nullptr;
    before = nullptr;  // without a transition it goes now
    transition_ = nextTransition_;
    transitionElapsed_ = 0;
    // Held here because a call-back while entering may replace running_.
    Ref<Scene> entering = running_;
    entering->enterStage();
    if (!uncovers) entering->finishEntering();
}

void Director::advanceTransition(float elapsed) {
    if (!leaving_) return;
    transitionElapsed_ += elapsed;
    if (transitionElapsed_ < transition_) return;
    // Cleared first, so isChanging() is already false when the scene hears that it has entered.
    leaving_ = nullptr;
    Ref<Scene> standing = running_;
    standing->finishEntering();
    handlerReturned();
}

void Director::end() {
    // A scene that was asked for but not yet shown is dropped too. A second call finds nothing
    // running and returns.
    next_ = leaving_ = nullptr;
    Ref<Scene> last = std::exchange(running_, nullptr);
    if (!last) return;
    last->leaveStage();
    last->endTimersAndActions();
}

void Director::frame(float elapsed) {
    if (paused_) return;
    // A moving average of the unclamped time: at 60, one frame of 0.05 s (20 a second) gives 58.
    // Zero is left out because of the division.
    if (elapsed > 0) framesPerSecond_ += (1 / elapsed - framesPerSecond_) / 20;
    elapsed = std::clamp(elapsed, 0.0f, kLongestFrame);
    if (std::exchange(wasPaused_, false)) elapsed = std::min(elapsed, static_cast<float>(interval_));

    handlerReturned();  // who called between the frames
    mainThread::drain();
    handlerReturned();
    keys::dispatch();
    TouchDispatcher::sharedTouchDispatcher()->dispatch(elapsed);
    advanceTransition(elapsed);
    Scheduler::sharedScheduler()->update(elapsed);
    ActionRunner::update(elapsed);
}

void Director::draw(Renderer& renderer) {
    renderer.transform = {};
    if (running_) drawScenes(renderer);
    if (displayStats_) drawStats(renderer);
}

void Director::drawStats(Renderer& renderer) {
    if (!stats_) {
        stats_ = Label::create("", "Courier", 18);
        stats_->setAnchor(0, 0);
    }
    // The count is read before the label is drawn, so it leaves out the label's own calls.
    stats_->setText(formatText("%.0f fps, %d calls", framesPerSecond_, renderer.drawCalls));
    stats_->visit(renderer);
}

void Director::drawScenes(Renderer& renderer) {
    if (!leaving_) return running_->visit(renderer);
    leaving_->visit(renderer);
    // A quarter of the way through, on a width of 640, the edge is at 160. leaving_ is set only
    // for a transition longer than 0, so the division holds.
    float edge = designSize_.width * std::min(1.0f, transitionElapsed_ / transition_);
    const Point uncovered[] = {{0, 0}, {edge, 0}, {edge, designSize_.height}, {0, designSize_.height}};
    renderer.pushClip({}, uncovered);
    running_->visit(renderer);
    renderer.popClip();
}

void Director::step(float seconds) {
    // The 0.01 absorbs float error: 0.1 s is 6 frames even if the quotient comes out a hair above
    // 6. A time of 0 still makes one frame.
    auto frames = std::max(1l, std::lround(std::ceil(seconds / kStep - 0.01)));
    for (; frames > 0; --frames) frame(kStep);
}

}  // namespace engine
