#pragma once

#include "engine/scene/Layer.h"

namespace engine {

class Label;

// Owns the running scene and the frame: main-thread queue, input, scheduler, actions, drawing, in this order.
// A frame counts at most 0.1 s, time in the background nothing.
class Director {
public:
    static Director* sharedDirector();

    // The size of the real window, and the design size that is stretched over it (exact fit).
    Size frameSize() const { return frameSize_; }
    void setFrameSize(Size size) { frameSize_ = size; }
    Size windowSize() const { return designSize_; }
    void setDesignResolution(Size size) { designSize_ = size; }
    // From scene points (y up) to view points (origin upper left, y down); the way back is the same.
    Point toView(Point point) const { return {point.x, designSize_.height - point.y}; }

    void setAnimationInterval(double seconds) { interval_ = seconds; }
    double animationInterval() const { return interval_; }
    // Frames a second and draw calls, over the lower left corner.
    void setDisplayStats(bool shown) { displayStats_ = shown; }

    // Both take effect after the current handler: until then its code goes on in the old scene.
    void runScene(const Ref<Scene>& scene);
    // With a transition the new picture is uncovered from the left over so many seconds. The old scene has
    // left the stage by then and only stands there as a picture; it goes when the transition has ended.
    // Touches rest meanwhile.
    void replaceScene(const Ref<Scene>& scene, float transitionSeconds = 0);
    Scene* runningScene() const { return running_; }
    // Dispatchers: a handler has returned, and the scene that it asked for takes its place.
    void handlerReturned() {
        if (next_) changeScene();
    }

    void pause() { paused_ = wasPaused_ = true; }
    void resume() { paused_ = false; }
    bool isPaused() const { return paused_; }

    // Whether a transition is under way.
    bool isChanging() const { return leaving_; }

    // One frame. While paused it does nothing, and the first one after a pause counts one interval at most.
    void frame(float elapsed);
    void draw(Renderer& renderer);

    void step(float seconds);  // for tests: in whole frames of 1/60 s
    // Takes the running scene off the stage at once.
    void end();
    ~Director();

private:
    void changeScene();
    void advanceTransition(float elapsed);
    void drawScenes(Renderer& renderer);
    void drawStats(Renderer& renderer);

    Size frameSize_{640, 1136}, designSize_{640, 1136};
    double interval_ = 1.0 / 60;
    Ref<Scene> running_, leaving_, next_;
    float nextTransition_ = 0, transition_ = 0, transitionElapsed_ = 0;
    bool paused_ = false, wasPaused_ = false, displayStats_ = false;
    float framesPerSecond_ = 60;
    Ref<Label> stats_;
};

}  // namespace engine
