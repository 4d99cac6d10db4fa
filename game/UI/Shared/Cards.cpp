/*
 * Holds what unfolds or opens around a list: rows with a card below them, lines of needs, the
 * dialog for choosing an amount, and the popup with a thing's full text. NeedList serves the last
 * two. In the order dialog the slider leads: buttons move it, valueChanged takes its value into
 * orderCount, and refreshParameter_slider repaints from there. ThingInfo keeps a function instead
 * of a text, so it can ask again whenever the player changes.
 */
#include "game/UI/Shared/Cards.h"

#include <algorithm>
#include <utility>

#include "engine/input/TouchDispatcher.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Popup.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/UIhelper.h"
#include "game/UI/Shared/RowList.h"
#include "game/core/GameQenHelper.h"
#include "game/core/HelperX.h"

namespace {
constexpr Color kMetColor{255, 255, 255}, kShortColor{255, 0, 0};
}

// --- Cards

void UnfoldingRow::Boxlist(Node*, int) {
    tapped("Boxlist");
    isOpen() ? fold() : unfold();
    TouchDispatcher::sharedTouchDispatcher()->passOverSecondTap();  // which would undo it
}

void UnfoldingRow::unfold() {
    RowList* list = RowList::around(this);
    if (!list || isOpen() || !_arrow->isVisible()) return;
    Ref<Node> card = makeCard();
    if (!card) return;
    list->unfold(this, card, cardTag(), cardHeight());
    // The arrow turns last, so a row whose makeCard gave nothing keeps its closed look.
    _arrow->setFrame("ty_10.png");
}

void UnfoldingRow::fold() {
    RowList* list = RowList::around(this);
    if (!list || !isOpen()) return;
    // Tag and height are worked out anew here, so cardHeight has to give the same number as when
    // the card was unfolded.
    list->fold(this, cardTag(), cardHeight());
    _arrow->setFrame("ty_12.png");
}

// --- Needs

void NeedList::bind(LayoutBinder& layout, std::initializer_list<std::string_view> names) {
    // Sized before the loop, because `line` points into the vector and later growth would leave it
    // dangling.
    _lines.resize(names.size());
    Line* line = _lines.data();
    for (std::string_view each : names) {
        const std::string name(each);
        // "metal" binds sort_metal, while a name that begins with "sort" is taken as it is.
        layout.member(name.starts_with("sort") ? name : "sort_" + name, line->name);
        layout.member(name + "_requirement", line->requirement);
        layout.member(name + "_quantity", line->quantity);
        layout.member(name + "_flag", line->flag);
        ++line;
    }
}

void NeedList::show(const Needs& needs, bool arePaid) {
    for (std::size_t i = 0; i < _lines.size(); ++i) {
        const Line& line = _lines[i];
        // A need with an empty key hides its line but keeps its place, so later needs do not move
        // up. Needs beyond the last line are not shown.
        const bool isNeeded = i < needs.size() && !needs[i].key.empty();
        showWhen(isNeeded, {line.name, line.requirement, line.quantity, line.flag});
        // What else stands in the line, such as its picture, goes with it.
        if (Node* part = line.name->parent(); part && !dynamic_cast<LayoutHost*>(part))
            part->setVisible(isNeeded);
        if (!isNeeded) continue;
        const Need& need = needs[i];
        const bool isMet = arePaid || need.isMet();
        setText(line.name, need.key);
        line.requirement->setText(GameQenHelper::getUINumber(need.needed));
        line.quantity->setText(GameQenHelper::getUINumber(need.owned));
        line.quantity->setColor(isMet ? kMetColor : kShortColor);
        line.flag->setFrame(isMet ? "ty_02.png" : "ty_01.png");
    }
}

// --- Orders

void OrderDialog::bindOrder(LayoutBinder& layout, std::initializer_list<std::string_view> needs,
                            std::string_view time, std::string_view button) {
    _needs.bind(layout, needs);
    layout.member(time, _time);
    layout.member(button, _orderButton);
    layout.member("_lnumber", _count);
    layout.member("sliderposition", _sliderPlace);
    layout.handler("fewer", &OrderDialog::fewer);
    layout.handler("more", &OrderDialog::more);
}

void OrderDialog::onNodeLoaded() {
    _slider = ControlSlider::create("ty_28.png", "ty_29.png", "ty_hua_dong_tiao.png");
    _slider->setMinimumValue(1);
    _slider->setMaximumValue(100);
    _slider->setValue(1);
    _slider->setPosition(_sliderPlace->position());
    // Added after the first setValue, so that setting up the slider cannot run valueChanged.
    _slider->addTarget(this, &OrderDialog::valueChanged, ControlEvent::ValueChanged);
    addChild(_slider, 2000, 2000);
}

void OrderDialog::refreshParameter() {
    // Someone who can pay for none still gets the range 1 to 1, and sees what a single piece
    // takes.
    _slider->setMaximumValue(static_cast<float>(std::max(1, order(orderCount).most)));
    refreshParameter_slider();
}

void OrderDialog::refreshParameter_slider() {
    const Order wanted = order(orderCount);
    _count->setText(std::to_string(orderCount));
    _time->setText(UIhelper::sharedUIhelper()->getUitime(wanted.seconds));
    _needs.show(wanted.needs);
    paint(_orderButton, isMet(wanted.needs) ? ButtonLook::Acts : ButtonLook::Waits);
}

// Moves the slider alone; orderCount follows in valueChanged.
void OrderDialog::choose(int count) { _slider->setValue(static_cast<float>(count)); }
void OrderDialog::fewer(Node*, int) { choose(orderCount - 1); }
void OrderDialog::more(Node*, int) { choose(orderCount + 1); }

void OrderDialog::valueChanged(Node*, int) {
    HelperX::gameCCLog("slider value: %f", _slider->value());
    // The fraction is cut off, so 4.2 and 4.9 are both 4, and dragging between them repaints
    // nothing.
    const int count = static_cast<int>(_slider->value());
    if (count == orderCount) return;
    orderCount = count;
    refreshParameter_slider();
}

// --- A thing in full

void ThingInfo::open(Node* inside, std::function<Text()> tell) {
    Ref<ThingInfo> popup = loadLayout<ThingInfo>("ThingInfo.ccbi", inside);
    if (!popup) return;
    // Has to be set before show, which calls it at once.
    popup->_tell = std::move(tell);
    popup->show();
    openPopup(popup, screenAround(inside), {.z = 97, .tag = kTag});
}

void ThingInfo::bind(LayoutBinder& layout) {
    _face.bind(layout, {.picture = "picture", .title = "title", .note = "description"});
    _needs.bind(layout, {"need1", "need2", "need3", "need4", "need5", "need6"});
    layout.member("plate", _plate);
    layout.member("needs", _needLines);
    layout.handler("close", &ThingInfo::close);
}

void ThingInfo::playerChanged(const ServerReply&) { show(); }

// The layout hangs from the top: what the text and its needs leave free below them goes.
void ThingInfo::show() {
    constexpr float kAir = 28, kLine = 40;
    const auto [thing, needs] = _tell();
    _face.show(thing, thing.description);
    _needs.show(needs);
    const Label& text = *_face.note;
    // With the text at y 400, 120 high, and two needs, below is 400 - 120 - 14 = 266 and cut is
    // 266 - 80 - 14 = 172. Everything moves down by 172 and the window loses as much height. A
    // second call with the same content finds the text at 228 and gets a cut of 0, so repeating it
    // is harmless.
    const float below = text.position().y - text.size().height - kAir / 2;
    _needLines->setPosition(0, below);
    const float cut = below - kLine * static_cast<float>(needs.size()) - kAir / 2;
    for (const Ref<Node>& child : children()) child->setPosition(child->position() - Point{0, cut});
    setSize(size().width, size().height - cut);
    _plate->setSize(size());
    children().front()->setPosition(size().width / 2, size().height / 2);  // the dimmer covers the window
}

void ThingInfo::close(Node*, int) {
    playClick();
    closePopup(this);
}
