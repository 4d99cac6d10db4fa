#pragma once

#include <memory>

#include "engine/draw/Frame.h"

namespace engine {

class Node;

// Makes a scene's pictures ready before it shows, so that no frame waits for them: a thread decodes them, and
// each frame hands some to the graphics driver.
class Preparation {
public:
    // For what the node would draw if it were shown, on stage or not.
    explicit Preparation(Node& scene);
    ~Preparation();
    // Once a frame, until it answers true: all stands ready. Without a graphics context nothing needs to.
    bool proceed();

private:
    struct State;
    std::unique_ptr<State> state_;
};

}  // namespace engine
