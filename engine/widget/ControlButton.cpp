/*
 * Turns touches into presses and keeps the button's looks in step with its state. Setters store
 * what they are given and call refresh(), which works out title, colours, background, size and
 * title scale anew from the stored looks and the state. A press begins in onTouchBegan() and lasts
 * as long as finger_ is alive; its endings go through endPress(), which clears the state first and
 * then sends one event. All buttons share heldButton(), by which a second finger is kept from
 * pressing another button.
 */
#include "engine/widget/ControlButton.h"

#include <algorithm>

#include "engine/draw/Renderer.h"
#include "engine/scene/Director.h"

namespace engine {

namespace {

constexpr float kPressedScale = 1.05f;
constexpr float kPressedDepth = 2;  // the title sinks with a background that has a pressed picture
constexpr float kTitleMargin = 8;   // left and right, in a button whose size was set
constexpr Color kPressedShade{170, 170, 170};
constexpr int kPressedLight = 36;  // opacity

// The button that a finger holds, if any.
Weak<ControlButton>& heldButton() {
    static Weak<ControlButton> held;
    return held;
}

// Multiplies part by part, with 255 as the whole: 200 under a tint of 170 becomes 200 * 170 / 255
// = 133, and a white tint changes nothing.
Color tinted(Color color, Color tint) {
    auto part = [](int value, int share) { return static_cast<std::uint8_t>(value * share / 255); };
    return {part(color.r, tint.r), part(color.g, tint.g), part(color.b, tint.b)};
}

}  // namespace

ControlButton::ControlButton() : label_(Label::create()), background_(NineSlice::create()) {
    setPassesOpacity(true);
    addChild(background_, -1);
    addChild(label_, 0);
}

Ref<ControlButton> ControlButton::create(std::string_view title, std::string_view fontName, float fontSize) {
    Ref<ControlButton> button = create();
    button->setTitleFont(fontName, fontSize);
    button->setTitle(title);
    return button;
}

// --- Looks

template <class Change>
void ControlButton::changeLooks(int states, const Change& change) {
    // Bit i stands for looks_[i]: Normal | Disabled is 5 and changes entries 0 and 2.
    for (int i = 0; i < kStates; ++i)
        if (states & 1 << i) change(looks_[i]);
    refresh();
}

void ControlButton::setTitle(std::string_view title, int states) {
    changeLooks(states, [&](Look& look) { look.title = title; });
}

const std::string& ControlButton::title(State state) const {
    static const std::string none;
    for (int i = 0; i < kStates; ++i)
        if (state == 1 << i && looks_[i].title) return *looks_[i].title;
    return none;
}

void ControlButton::setTitleFont(std::string_view name, float size) {
    label_->setFontName(name);
    label_->setFontSize(size);
    refresh();
}

void ControlButton::setTitleColor(Color color, int states) {
    changeLooks(states, [&](Look& look) { look.titleColor = color; });
}

void ControlButton::setTitlePlace(Point place) {
    titlePlace_ = place;
    refresh();
}

void ControlButton::setBackground(std::string_view frame, int states) {
    Ref<Frame> found = frame.empty() ? Ref<Frame>() : findFrame(frame);
    // A name that finds no frame leaves the old background in place; only an empty name removes
    // it.
    if (found || frame.empty()) changeLooks(states, [&](Look& look) { look.background = found; });
}

void ControlButton::setSize(Size size) {
    // A zero size lets the button measure itself again. refresh() calls Control::setSize() for
    // that, so the measured size does not count as one that was set.
    sized_ = size != Size{};
    Control::setSize(size);
    refresh();
}

// Disabled wins over highlighted, and highlighted over selected.
const ControlButton::Look& ControlButton::shownLook() const {
    if (!isEnabled()) return looks_[2];
    if (isHighlighted()) return looks_[1];
    return isSelected() ? looks_[3] : looks_[0];
}

void ControlButton::refresh() {
    const Look &normal = looks_[0], &look = shownLook();
    label_->setText(look.title ? *look.title : normal.title.value_or(""));
    Color titleColor = look.titleColor.value_or(normal.titleColor.value_or(Color{}));
    label_->setColor(tinted(titleColor, color()));
    Frame* frame = look.background ? look.background : normal.background;
    background_->setVisible(frame != nullptr);
    background_->setFrame(frame);

    // Measured only now, as the text set above decides it.
    Size text = label_->size();
    if (!sized_) {
        // The normal picture measures in every state, so a pressed picture of another size does
        // not resize the button.
        Size picture = normal.background ? normal.background->size : Size{};
        Control::setSize({std::max(picture.width, text.width), std::max(picture.height, text.height)});
    }
    Point centre{size().width / 2, size().height / 2};
    background_->setSize(size());
    background_->setPosition(centre);
    bool sinks = isPushed() && look.background && look.background != normal.background;
    for (const Weak<Sprite>& picture : pictures_)
        if (Ref<Sprite> shown = picture.lock()) shown->setLit(isPushed());
    // The shade is for presses that neither a picture of their own nor growing would show.
    const bool shaded = !sinks && !zoomOnTouch_ && showsPressItself();
    background_->setColor(shaded ? tinted(color(), kPressedShade) : color());
    const Point title{titlePlace_.x * size().width, titlePlace_.y * size().height};
    label_->setPosition(title - Point{0, sinks ? kPressedDepth : 0});
    // The title keeps its middle, so the nearer edge sets the room: at x 30 of 100 it is 2 * (30 -
    // 8) = 44, and a text 88 wide is drawn at half size.
    float room = 2 * (std::min(title.x, size().width - title.x) - kTitleMargin);
    label_->setScale(sized_ && room > 0 && text.width > room ? room / text.width : 1);
}

void ControlButton::setColor(Color color) {
    Control::setColor(color);
    refresh();
}

// Neither its background nor its size tells that it is pressed. What covers the whole window is no button to
// the eye.
bool ControlButton::showsPressItself() const {
    const Size window = Director::sharedDirector()->windowSize();
    const bool coversWindow = size().width >= window.width && size().height >= window.height;
    return isPushed() && hasTargets() && !coversWindow;
}

void ControlButton::draw(Renderer& renderer) {
    // The light is the last resort, for a pressed button with no background, title or picture to
    // show it.
    if (background_->isVisible() || !label_->text().empty() || !pictures_.empty() || !showsPressItself())
        return;
    renderer.fill(renderer.transform, {{}, size()}, {}, kPressedLight * drawnOpacity() / 255);
}

// Grows around its centre while it is pressed.
void ControlButton::visit(Renderer& renderer) {
    if (!isPushed() || !zoomOnTouch_) return Control::visit(renderer);
    Affine outer = renderer.transform;
    // Scaling alone would push the button away from the parent's origin; this shift undoes it. A
    // centre at x 200 goes to 210 and is moved back by 10.
    Point centre = toParent().apply({size().width / 2, size().height / 2}) * (1 - kPressedScale);
    renderer.transform = outer * Affine{kPressedScale, 0, 0, kPressedScale, centre.x, centre.y};
    Control::visit(renderer);
    renderer.transform = outer;
}

// --- States

void ControlButton::setEnabled(bool enabled) {
    if (enabled == isEnabled()) return;
    Control::setEnabled(enabled);
    refresh();
    // Last, so that the handler already finds the button disabled.
    if (!enabled) endPress(ControlEvent::DragExit);
}

void ControlButton::setHighlighted(bool highlighted) {
    // Presses call Control::setHighlighted() instead and leave this mark alone, so dropPress() can
    // return to it.
    highlightedByCode_ = highlighted;
    Control::setHighlighted(highlighted);
    refresh();
}

void ControlButton::setSelected(bool selected) {
    Control::setSelected(selected);
    refresh();
}

void ControlButton::setVisible(bool visible) {
    Control::setVisible(visible);
    if (!visible) endPress(ControlEvent::DragExit);
}

// Ends a press that was handed over by code too, of which the dispatcher does not know.
void ControlButton::setTouchEnabled(bool enabled) {
    Control::setTouchEnabled(enabled);
    if (!enabled) endPress(ControlEvent::DragExit);
}

void ControlButton::onExit() {
    endPress(ControlEvent::DragExit);
    Control::onExit();
}

// --- Presses

bool ControlButton::onTouchBegan(Touch* touch) {
    if (!canTake(*touch)) return false;
    // A second finger keeps the touch from what lies behind, no more.
    Ref<ControlButton> held = heldButton().lock();
    // heldButton() is not cleared when a press ends, so isPushed() has to tell whether it still
    // counts. The touch that holds another button may press this one too.
    if (isPushed() || (held && held->isPushed() && !held->finger_.is(touch))) return true;
    heldButton() = this;
    finger_ = touch;
    Control::setHighlighted(true);
    refresh();
    // Comes after the state is complete, since the handler may disable, hide or remove the button
    // and so end the press at once.
    send(ControlEvent::TouchDown);
    return true;
}

void ControlButton::onTouchMoved(Touch* touch) {
    // Leaving ends the press for good: finger_ is cleared, so sliding back in does not press
    // again.
    if (finger_.is(touch) && !canTake(*touch)) endPress(ControlEvent::DragExit);
}

void ControlButton::onTouchEnded(Touch* touch) {
    if (finger_.is(touch)) endPress(canTake(*touch) ? ControlEvent::TouchUpInside : ControlEvent::DragExit);
}

void ControlButton::onTouchCancelled(Touch* touch) {
    if (finger_.is(touch)) endPress(ControlEvent::DragExit);
}

void ControlButton::dropPress() {
    finger_ = {};
    Control::setHighlighted(highlightedByCode_);
    refresh();
}

void ControlButton::endPress(int event) {
    // Keeps it to one ending for each press: a handler that hides the button on touch up inside
    // causes no drag exit, as finger_ is already cleared.
    if (!isPushed()) return;
    dropPress();
    send(event);
}

}  // namespace engine
