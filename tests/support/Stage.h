#pragma once

#include <ostream>
#include <string>
#include <string_view>
#include <vector>

#include "engine/scene/Director.h"

// A fresh game with an empty scene, moved by hand and without a window. Every shared instance and the
// settings begin anew, and ends with the stage.
//
//     Stage stage;
//     auto button = stage.add(ControlButton::create());
//     stage.tap({320, 568});
//     stage.step(0.2f);
class Stage {
public:
    explicit Stage(engine::Size window = {640, 1136});
    ~Stage();
    Stage(const Stage&) = delete;

    engine::Scene* scene() const { return engine::Director::sharedDirector()->runningScene(); }
    template <class T>
    engine::Ref<T> add(engine::Ref<T> node, int z = 0) {
        scene()->addChild(node, z);
        return node;
    }
    // Takes the place of the running scene at once.
    void run(const engine::Ref<engine::Scene>& scene);

    // Whole frames of 1/60 s, one at least.
    void step(float seconds = 0);

    // Scene points. Each takes one frame, so the handlers have run when it returns.
    void press(engine::Point where, int finger = 0);
    void move(engine::Point where, int finger = 0);
    void release(int finger = 0);  // where it is
    void cancel(int finger = 0);   // the system takes the touch away
    void tap(engine::Point where, int finger = 0);
    // The middle of the button with this handler, inside the node, a moment after the last tap and scrolled
    // to where needed. Fails when there is none, or when somebody else takes the touch.
    void tapOn(engine::Node* inside, std::string_view handler);
    // Pressed, moved in ten steps, released.
    void drag(engine::Point from, engine::Point to, int finger = 0);
    void pressBack();

    // Runs the drawing code of the whole scene without a graphics context.
    void draw();

    // Where the game of this stage writes; empty at first, gone with the stage.
    const std::string& folder() const { return folder_; }

private:
    void scrollTo(const engine::Node* node);

    std::string folder_;
    std::vector<engine::Point> fingers_;
};

// The centre of a node's own rectangle, in scene points.
engine::Point centreOf(const engine::Node* node);

// How failed expectations show places and sizes.
namespace engine {
inline void PrintTo(Point point, std::ostream* out) { *out << "(" << point.x << ", " << point.y << ")"; }
inline void PrintTo(Size size, std::ostream* out) { *out << size.width << " x " << size.height; }
}  // namespace engine
