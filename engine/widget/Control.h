#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Method.h"
#include "engine/scene/Node.h"

namespace engine {

// What a control tells its targets. A handler may also be called directly, with any number and no sender.
namespace ControlEvent {
constexpr int TouchDown = 1;
constexpr int DragExit = 16;  // a press that ended in any other way than inside
constexpr int TouchUpInside = 32;
constexpr int ValueChanged = 256;
}  // namespace ControlEvent

// Base of what can be pressed, switched and dragged. Controls claim and swallow; their default priority 1
// lets a screen that watches at 0 without swallowing, and a scroll view at 0, see the same touch first. One
// that looks smaller than a fingertip is touched from around it too.
class Control : public Node {
public:
    Control();

    // Several targets per event; the same one twice counts once. Targets are not kept alive. Events are
    // bits: one target may hear several.
    template <class T, class Owner>
    void addTarget(T* target, void (Owner::*method)(Node* sender, int event), int events) {
        if (target) addTarget(target, method, weakCall(target, method), events);
    }

    bool hasTargets() const { return !targets_.empty(); }

    // What its layout calls the handler of a tap. The guide and the picture walk look for buttons by it, and
    // may do what a tap does without a finger.
    void setTapName(std::string_view name) { tapName_ = name; }
    const std::string& tapName() const { return tapName_; }
    void tap() { send(ControlEvent::TouchUpInside); }
    // The foremost one that shows.
    static Control* byTapName(Node& tree, std::string_view name);

    virtual void setEnabled(bool enabled) { enabled_ = enabled; }
    bool isEnabled() const { return enabled_; }
    virtual void setHighlighted(bool highlighted) { highlighted_ = highlighted; }
    bool isHighlighted() const { return highlighted_; }
    virtual void setSelected(bool selected) { selected_ = selected; }
    bool isSelected() const { return selected_; }

    static constexpr float kFingertip = 64;  // points
    bool reaches(Point worldPoint) const override;
    // The caption so far below belongs to it.
    void setCaptionBelow(float height) { captionBelow_ = height; }

protected:
    // Enabled, shown, and the touch within reach: what every control asks before it claims.
    bool canTake(const Touch& touch) const { return enabled_ && isShown() && reaches(touch.location); }
    // The control outlives the call, whatever its targets do.
    void send(int event);

private:
    struct Target {
        Weak<Object> object;
        MethodKey method;
        std::function<void(Node*, int)> call;
        int events = 0;
    };
    void addTarget(Object* target, MethodKey method, std::function<void(Node*, int)> call, int events);

    std::vector<Target> targets_;
    std::string tapName_;
    float captionBelow_ = 0;
    bool enabled_ = true, highlighted_ = false, selected_ = false;
};

}  // namespace engine
