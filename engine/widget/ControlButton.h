#pragma once

#include <string>
#include <string_view>

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/Control.h"

namespace engine {

// States normal, highlighted, disabled and selected, each with a title and a nine-slice background. While
// pressed a button shows highlighted, else selected, else normal; a state without its own title or background
// shows the normal one's. An empty button is an invisible tap area of its preferred size. A press that ends
// in any other way than touch up inside (finger left, hidden, disabled, removed, cancelled) sends drag exit,
// once. The press state is cleared before the handler runs, so that a tab may highlight itself.
class ControlButton : public Control {
public:
    enum State { Normal = 1, Highlighted = 2, Disabled = 4, Selected = 8 };  // as bits, several at once

    static Ref<ControlButton> create() { return engine::create<ControlButton>(); }
    static Ref<ControlButton> create(std::string_view title, std::string_view fontName, float fontSize);
    bool init() override;

    void setTitle(std::string_view title, int states = Normal);
    const std::string& title(State state = Normal) const;  // the state's own
    Label* titleLabel() const { return label_; }
    void setTitleFont(std::string_view name, float size);
    void setTitleColor(Color color, int states = Normal);
    void setBackground(std::string_view frame, int states = Normal);  // empty takes it away
    // Stretches the background and is the touch area; a content size set directly also sets the area.
    void setPreferredSize(Size size);
    void setSize(Size size) override;
    void setZoomOnTouch(bool zooms) { zoomOnTouch_ = zooms; }
    bool isPushed() const { return pushed_; }

    void setEnabled(bool enabled) override;
    void setHighlighted(bool highlighted) override;
    void setSelected(bool selected) override;
    void setVisible(bool visible) override;
    void onExit() override;
    bool onTouchBegan(Touch* touch) override;
    void onTouchMoved(Touch* touch) override;
    void onTouchEnded(Touch* touch) override;
    void onTouchCancelled(Touch* touch) override;

private:
    struct Look {
        std::string title, background;
        Color titleColor;
        bool hasTitle = false, hasColor = false;
    };
    void refresh();
    void endPress(int event);

    Look looks_[4];
    Ref<Label> label_;
    Ref<NineSlice> background_;
    bool pushed_ = false, zoomOnTouch_ = true;
};

}  // namespace engine
