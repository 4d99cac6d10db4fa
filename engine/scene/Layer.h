#pragma once

#include "engine/scene/Node.h"

namespace engine {

// A node of the window's size that can hear keys and the accelerometer.
class Layer : public Node {
public:
    static Ref<Layer> create() { return engine::create<Layer>(); }
    bool init() override;

    // Every layer with key input that is on stage hears the keys, hidden ones too.
    void setKeypadEnabled(bool enabled) {
        keypadEnabled_ = enabled;
        listens_ = keypadEnabled_ || accelerometerEnabled_;
    }
    bool isKeypadEnabled() const { return keypadEnabled_; }
    virtual void keyBackClicked() {}
    virtual void keyMenuClicked() {}

    void setAccelerometerEnabled(bool enabled) {
        accelerometerEnabled_ = enabled;
        listens_ = keypadEnabled_ || accelerometerEnabled_;
    }
    bool isAccelerometerEnabled() const { return accelerometerEnabled_; }
    virtual void didAccelerate(double /*x*/, double /*y*/) {}

    // The layers in this tree that hear one or the other.
    static void collectListeners(Node& tree, std::vector<Ref<Layer>>& found);

private:
    bool keypadEnabled_ = false;
    bool accelerometerEnabled_ = false;
};

// A layer filled with one colour. A new one without a colour shows nothing.
class ColorLayer : public Layer {
public:
    static Ref<ColorLayer> create() { return engine::create<ColorLayer>(); }
    static Ref<ColorLayer> create(Color color, int opacity, Size size);
    bool init() override;
    void draw(Renderer& renderer) override;
};

class Scene : public Layer {
public:
    static Ref<Scene> create() { return engine::create<Scene>(); }
};

}  // namespace engine
