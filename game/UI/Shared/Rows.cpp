#include "game/UI/Shared/Rows.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Popup.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Tags.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/UIhelper.h"
#include "game/GamePlatFun/GameProgressBar/GameProgressBar.h"
#include "game/UI/Shared/RowList.h"
#include "game/UI/Shared/SelectLayer.h"
#include "game/core/GameQenHelper.h"
#include "game/core/HelperX.h"
#include "game/rules/Prices.h"
#include "game/tables/Levels.h"

namespace {

constexpr Color kNoteColor{148, 218, 255}, kReasonColor{255, 112, 96};
constexpr Color kMetColor{255, 255, 255}, kShortColor{255, 0, 0};

std::string timeText(long seconds) { return UIhelper::sharedUIhelper()->getUitime(seconds); }

}  // namespace

void beside(Node* node, const Node* before, float gap) {
    if (!node || !before) return;
    const Rect box = before->boundingBox();
    const float width = node->size().width * node->scaleX();
    node->setPosition(box.origin.x + box.size.width + gap + node->anchor().x * width, node->position().y);
}

// --- Buttons

namespace {

constexpr int kTagGem = 1, kTagWord = 2;

const char* pictureOf(ButtonLook look) {
    switch (look) {
        case ButtonLook::Acts:
            return "green";
        case ButtonLook::Opens:
            return "blue";
        case ButtonLook::Pays:
            return "yellow";
        case ButtonLook::Ends:
            return "red";
        case ButtonLook::Waits:
            return "gray";
    }
    return "gray";
}

void clearPrice(ControlButton* button) {
    button->removeChildByTag(kTagGem);
    button->removeChildByTag(kTagWord);
    button->setTitlePlace({0.5f, 0.5f});
}

}  // namespace

void paint(ControlButton* button, ButtonLook look) {
    if (!button) return;
    const std::string name = std::string("button") + pictureOf(look);
    button->setBackground(name + "_normal.png", ControlButton::Normal);
    button->setBackground(name + (look == ButtonLook::Waits ? "_normal.png" : "_down.png"),
                          ControlButton::Highlighted);
}

void showPrice(ControlButton* button, int crystals, std::string_view word) {
    if (!button) return;
    clearPrice(button);
    paint(button, ButtonLook::Pays);
    const Size size = button->size();
    const float line = word.empty() ? 0.5f : 0.34f;
    setCaption(button, std::to_string(crystals));
    Ref<Sprite> gem = Sprite::create("resourse_normal_gem.png");
    if (gem) {
        const float side = word.empty() ? 34 : 28, half = (side + 6) / 2;
        gem->setFit({side, side});
        button->setTitlePlace({0.5f + half / size.width, line});
        const Label& number = *button->titleLabel();
        const float title = number.size().width * number.scale();
        gem->setPosition(size.width / 2 - title / 2 - 3, size.height * line);
        button->addChild(gem, 1, kTagGem);
    }
    if (word.empty()) return;
    Ref<Label> label = Label::create(word, "Helvetica-Bold", 19);
    label->setScale(std::min(1.0f, (size.width - 16) / std::max(1.0f, label->size().width)));
    label->setPosition(size.width / 2, size.height * 0.72f);
    button->addChild(label, 1, kTagWord);
}

// --- Rows

namespace {

// What a row does without has no name.
template <class Part>
void bindAs(LayoutBinder& layout, std::string_view name, Member<Part>& member) {
    if (!name.empty()) layout.member(name, member);
}

}  // namespace

void RowFace::bind(LayoutBinder& layout, const Names& names) {
    bindAs(layout, names.picture, picture);
    bindAs(layout, names.title, title);
    bindAs(layout, names.number, number);
    bindAs(layout, names.note, note);
    bindAs(layout, names.button, button);
}

void RowFace::show(const Thing& thing, std::string_view text) {
    if (!thing.icon.empty()) picture->setFrame(thing.icon);
    title->setText(thing.name);
    note->setText(text);
    note->setColor(kNoteColor);
}

void RowFace::showNumber(std::string_view text) {
    number->setText(text);
    beside(number.get(), title.get());
}

void RowFace::offer(std::string_view key, const Needs& needs) {
    if (button) clearPrice(button);
    setCaption(button, gameText(key));
    const std::string reason = missing(needs);
    paint(button, reason.empty() ? ButtonLook::Acts : ButtonLook::Waits);
    if (reason.empty()) return;
    note->setText(reason);
    note->setColor(kReasonColor);
}

void RowFace::offerFor(int crystals, std::string_view key) {
    showPrice(button, crystals, key.empty() ? std::string() : gameText(key));
}

// --- Jobs

namespace {

// Bar, countdown and price of a job are one value.
class JobBar : public GameProgressBar {
public:
    static Ref<JobBar> create(std::string_view filling, ControlButton* finish, const std::string& word,
                              int unpaid) {
        Ref<JobBar> bar = make<JobBar>();
        bar->_finish = finish;
        bar->_word = word;
        bar->_unpaid = unpaid;
        bar->build(filling, "", "Helvetica-Bold", 20);
        bar->label()->setShadow(true);
        return bar;
    }

protected:
    void showState() override {
        GameProgressBar::showState();
        showPrice(_finish.get(), price::finishNow(static_cast<int>(secondsLeft()) - _unpaid), _word);
    }

private:
    Ref<ControlButton> _finish;
    std::string _word;
    int _unpaid = 0;
};

}  // namespace

void RowJob::bind(LayoutBinder& layout, const Names& names) {
    _word = names.word;
    _filling = names.filling;
    bindAs(layout, names.bar, bar);
    bindAs(layout, names.waiting, waiting);
    bindAs(layout, names.finish, finish);
    bindAs(layout, names.quit, quit);
}

void RowJob::show(bool isThere, int seconds, int secondsLeft) {
    const bool runs = isThere && secondsLeft > 0;
    showWhen(runs, {bar, finish});
    showWhen(isThere, {quit});
    showWhen(isThere && !runs, {waiting});
    finish->setEnabled(runs);
    Point place = bar->position();
    Node* row = bar->parent();
    for (; row && !dynamic_cast<LayoutHost*>(row); row = row->parent()) place = row->toParent().apply(place);
    if (!row) return;
    row->removeChildByTag(GameProgressBar::kTagCountdown);
    if (!runs) return;
    Ref<JobBar> countdown =
        JobBar::create(_filling, finish.get(), _word.empty() ? "" : gameText(_word), unpaid);
    seconds = std::max(seconds, secondsLeft);
    countdown->refreshProgress(seconds - secondsLeft, 0, seconds, true, false, format);
    countdown->setPosition(place);
    countdown->setScale(bar->scale());
    row->addChild(countdown, 100, GameProgressBar::kTagCountdown);
    countdown->startProgress();
}

// --- Cards

void UnfoldingRow::Boxlist(Node*, int) {
    tapped("Boxlist");
    isOpen() ? fold() : unfold();
}

void UnfoldingRow::unfold() {
    RowList* list = RowList::around(this);
    if (!list || isOpen() || !_arrow->isVisible()) return;
    Ref<Node> card = makeCard();
    if (!card) return;
    list->unfold(this, card, cardTag(), cardHeight());
    _arrow->setFrame("ty_10.png");
}

void UnfoldingRow::fold() {
    RowList* list = RowList::around(this);
    if (!list || !isOpen()) return;
    list->fold(this, cardTag(), cardHeight());
    _arrow->setFrame("ty_12.png");
}

// --- Needs

void NeedList::bind(LayoutBinder& layout, std::initializer_list<std::string_view> names) {
    _lines.resize(names.size());
    Line* line = _lines.data();
    for (std::string_view each : names) {
        const std::string name(each);
        layout.member(name.starts_with("sort") ? name : "sort_" + name, line->name);
        layout.member(name + "_requirement", line->requirement);
        layout.member(name + "_quantity", line->quantity);
        layout.member(name + "_flag", line->flag);
        ++line;
    }
}

void NeedList::show(const Needs& needs) {
    for (std::size_t i = 0; i < _lines.size(); ++i) {
        const Line& line = _lines[i];
        const bool isNeeded = i < needs.size() && !needs[i].key.empty();
        showWhen(isNeeded, {line.name, line.requirement, line.quantity, line.flag});
        // What else stands in the line, such as its picture, goes with it.
        if (Node* part = line.name->parent(); part && !dynamic_cast<LayoutHost*>(part))
            part->setVisible(isNeeded);
        if (!isNeeded) continue;
        const Need& need = needs[i];
        setText(line.name, need.key);
        line.requirement->setText(GameQenHelper::getUINumber(need.needed));
        line.quantity->setText(GameQenHelper::getUINumber(need.owned));
        line.quantity->setColor(need.isMet() ? kMetColor : kShortColor);
        line.flag->setFrame(need.isMet() ? "ty_02.png" : "ty_01.png");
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
    _slider->addTarget(this, &OrderDialog::valueChanged, ControlEvent::ValueChanged);
    addChild(_slider, 2000, 2000);
}

void OrderDialog::refreshParameter() {
    _slider->setMaximumValue(static_cast<float>(std::max(1, order(orderCount).most)));
    refreshParameter_slider();
}

void OrderDialog::refreshParameter_slider() {
    const Order wanted = order(orderCount);
    _count->setText(std::to_string(orderCount));
    _time->setText(timeText(wanted.seconds));
    _needs.show(wanted.needs);
    paint(_orderButton, isMet(wanted.needs) ? ButtonLook::Acts : ButtonLook::Waits);
}

void OrderDialog::choose(int count) { _slider->setValue(static_cast<float>(count)); }
void OrderDialog::fewer(Node*, int) { choose(orderCount - 1); }
void OrderDialog::more(Node*, int) { choose(orderCount + 1); }

void OrderDialog::valueChanged(Node*, int) {
    HelperX::gameCCLog("slider value: %f", _slider->value());
    const int count = static_cast<int>(_slider->value());
    if (count == orderCount) return;
    orderCount = count;
    refreshParameter_slider();
}

// --- A thing in full

void ThingInfo::open(Node* inside, const Thing& thing, const Needs& needs) {
    Ref<ThingInfo> popup = loadLayout<ThingInfo>("ThingInfo.ccbi", inside);
    if (!popup) return;
    popup->show(thing, needs);
    openPopup(popup, screenAround(inside), {.z = 97, .tag = kTag});
}

void ThingInfo::bind(LayoutBinder& layout) {
    _face.bind(layout, {.picture = "picture", .title = "title", .note = "description"});
    _needs.bind(layout, {"need1", "need2", "need3", "need4", "need5", "need6"});
    layout.member("plate", _plate);
    layout.member("needs", _needLines);
    layout.handler("close", &ThingInfo::close);
}

// The layout hangs from the top: what the text and its needs leave free below them goes.
void ThingInfo::show(const Thing& thing, const Needs& needs) {
    constexpr float kAir = 28, kLine = 40;
    _face.show(thing, thing.description);
    _needs.show(needs);
    const Label& text = *_face.note;
    const float below = text.position().y - text.size().height - kAir / 2;
    _needLines->setPosition(0, below);
    const float cut = below - kLine * static_cast<float>(needs.size()) - kAir / 2;
    for (const Ref<Node>& child : children()) child->setPosition(child->position() - Point{0, cut});
    setSize(size().width, size().height - cut);
    _plate->setSize(size());
}

void ThingInfo::close(Node*, int) {
    playClick();
    closePopup(this);
}

// --- Small steps

Node* screenAround(Node* inside) {
    if (Node* screen = RowList::screenOf(inside)) return screen;
    Node* screen = inside;
    while (screen && screen->ancestor(2) && screen->parent()->tag() != kTagMainScene)
        screen = screen->parent();
    return screen;
}

void askToFinish(Node* inside, int selectNo, int secondsLeft, int tag, int number) {
    const int price = price::finishNow(std::max(0, secondsLeft));
    askQuestion(screenAround(inside), selectNo, gameText("speedUp", price), {.z = 99, .tag = tag},
                {.m_iSelectArg = number});
}

namespace {

// Stands in the label whose text it writes.
class Countdown : public Node {
public:
    static constexpr int kTag = 1;

    long long endsAt = 0;
    std::string format;

    void tick(float) {
        auto* label = dynamic_cast<Label*>(parent());
        const long long left = endsAt - clock::now();
        if (label) label->setText(left > 0 ? formatText(format, timeText(static_cast<long>(left))) : "");
        if (left <= 0) unschedule(&Countdown::tick);
    }
};

}  // namespace

void countDown(Label* place, int secondsLeft, std::string_view format) {
    if (!place) return;
    place->removeChildByTag(Countdown::kTag);
    auto countdown = make<Countdown>();
    countdown->endsAt = clock::now() + secondsLeft;
    countdown->format = format;
    place->addChild(countdown, 0, Countdown::kTag);
    countdown->schedule(&Countdown::tick, 1);
    countdown->tick(0);
}
