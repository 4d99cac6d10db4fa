#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/Control.h"

namespace engine {

// States normal, highlighted, disabled and selected, each with a title and a nine-slice background. While
// pressed a button shows highlighted, else selected, else normal; a state without its own title or background
// shows the normal one's. An empty button is an invisible tap area of its preferred size.
//
// A press sends touch down, and then one thing more: touch up inside, or drag exit when it ends in any other
// way (finger left, hidden, disabled, removed, cancelled). The press state is cleared before the handler
// runs, so that a tab may highlight itself; a highlight set by code outlasts presses. While one button is
// pressed, other fingers press no other one.
//
// Every press shows: by the highlighted background, else by growing, else by a shade or a light over the
// area, or on the pictures that it stands for.
class ControlButton : public Control {
public:
    enum State { Normal = 1, Highlighted = 2, Disabled = 4, Selected = 8 };  // as bits, several at once

    ControlButton();
    static Ref<ControlButton> create() { return engine::create<ControlButton>(); }
    static Ref<ControlButton> create(std::string_view title, std::string_view fontName, float fontSize);

    void setTitle(std::string_view title, int states = Normal);
    const std::string& title(State state = Normal) const;  // the state's own
    Label* titleLabel() const { return label_; }
    void setTitleFont(std::string_view name, float size);
    void setTitleColor(Color color, int states = Normal);
    // Where the title's middle stands, in parts of the button's size: {0.5, 0.5} unless told.
    void setTitlePlace(Point place);
    void setBackground(std::string_view frame, int states = Normal);  // empty takes it away
    // Stretches the background and is the touch area; a content size set directly does the same. Without
    // either the button is as large as its picture and title.
    void setPreferredSize(Size size) { setSize(size); }
    void setSize(Size size) override;
    using Control::setSize;
    void setZoomOnTouch(bool zooms) { zoomOnTouch_ = zooms; }
    void standsFor(Sprite* picture) { pictures_.emplace_back(picture); }  // of the scene around it
    bool isPushed() const { return finger_.alive(); }

    void setEnabled(bool enabled) override;
    void setHighlighted(bool highlighted) override;
    void setSelected(bool selected) override;
    void setVisible(bool visible) override;
    void setTouchEnabled(bool enabled) override;
    void setColor(Color color) override;  // tints background and title
    void onExit() override;
    void visit(Renderer& renderer) override;
    void draw(Renderer& renderer) override;
    bool onTouchBegan(Touch* touch) override;
    void onTouchMoved(Touch* touch) override;
    void onTouchEnded(Touch* touch) override;
    void onTouchCancelled(Touch* touch) override;

protected:
    // Ends a press without telling anyone, for buttons with rules of their own.
    void dropPress();

private:
    struct Look {
        std::optional<std::string> title;
        std::optional<Color> titleColor;
        Ref<Frame> background;
    };
    static constexpr int kStates = 4;
    template <class Change>
    void changeLooks(int states, const Change& change);
    const Look& shownLook() const;
    void refresh();
    void endPress(int event);
    bool showsPressItself() const;

    Look looks_[kStates];  // in the order of the bits
    Ref<Label> label_;
    Ref<NineSlice> background_;
    std::vector<Weak<Sprite>> pictures_;
    Point titlePlace_{0.5f, 0.5f};
    Weak<Touch> finger_;  // that presses
    bool highlightedByCode_ = false, zoomOnTouch_ = true, sized_ = false;
};

}  // namespace engine
