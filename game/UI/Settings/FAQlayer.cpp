#include "game/UI/Settings/FAQlayer.h"

#include "engine/scene/Director.h"
#include "game/UI/Shared/Screen.h"

namespace {

constexpr float kViewWidth = 476, kListWidth = 440, kGap = 5;
constexpr float kTextWidth = 456;  // ends before the panel's edge

// The texts of a category go by another number than its place.
constexpr struct {
    const char* icon;
    int textGroup, entries;
    int buttonTag, viewTag;
    float iconScale, chosenScale;
    void (FAQlayer::*handler)(Node*, int);
} kKinds[] = {
    {"buildIcon", 2, 2, 8006, 8001, 0.667f, 0.8f, &FAQlayer::Building},
    {"shipIcon", 1, 5, 8005, 8002, 0.667f, 0.8f, &FAQlayer::Ship},
    {"gemIcon", 3, 4, 8007, 8003, 1.0f, 1.2f, &FAQlayer::Gem},
    {"unionIcon", 4, 2, 8008, 8004, 0.667f, 0.8f, &FAQlayer::Union},
};

Size window() { return Director::sharedDirector()->windowSize(); }
float whole(float points) { return static_cast<float>(static_cast<int>(points)); }

}  // namespace

bool FAQlayer::init() {
    if (!GameBaseUILayer::init()) return false;
    addScreenFrame(this, gameText("FAQ_title"));
    _viewHeight = whole(window().height - 120 - 190);
    for (int number = 0; number < kCategories; ++number) addCategory(number);
    setTouchEnabled(true);
    return true;
}

void FAQlayer::addCategory(int number) {
    const auto& kind = kKinds[number];
    Category& category = _categories[number];
    category.list = Layer::create();
    category.view = GameScrollView::create();
    category.view->setPosition(150, 120);
    category.view->setViewSize({kViewWidth, _viewHeight});
    category.view->setContainer(category.list);
    category.view->setDelegate(this);
    category.view->setTouchEnabled(true);
    category.view->setVisible(number == _current);
    setListHeight(category, 0);
    addChild(category.view, 1, kind.viewTag);

    category.button = ControlButton::create();
    category.button->setPreferredSize({100, 100});
    category.button->setTouchPriority(-10);
    category.button->addTarget(this, kind.handler, ControlEvent::TouchUpInside);
    addChild(category.button, 2, kind.buttonTag);

    auto addLabel = [&](std::vector<Ref<Label>>& labels, float fontSize, Color color) {
        Ref<Label> label = Label::create("", "Helvetica", fontSize);
        label->setAnchor(0, 0);
        label->setDimensions({kTextWidth, 0});
        label->setColor(color);
        label->setVisible(false);
        category.list->addChild(label, 11);
        labels.push_back(label);
    };
    for (int i = 0; i < kind.entries; ++i) {
        addLabel(category.questions, 28, {28, 245, 255});
        addLabel(category.answers, 24, {255, 145, 0});
    }
}

void FAQlayer::setListHeight(Category& category, float height) {
    category.list->setSize(kListWidth, height);
    category.view->setContentSize({kListWidth, height});
    category.view->setContentOffset({0, _viewHeight - height});
}

void FAQlayer::bind(LayoutBinder& layout) {
    for (int i = 0; i < kCategories; ++i) layout.member(kKinds[i].icon, _categories[i].icon);
    layout.member("text_bg", _background);
    layout.member("close_button", _closeButton);
    layout.member("sp_line", _line);
    layout.handler("CloseButton", &FAQlayer::CloseButton);
}

void FAQlayer::onNodeLoaded() {
    if (isShortWindow()) {
        moveTagged(*this, 20000, 20003, -176);
        _background->setSize(495, 684);
    }
    _closeButton->setPosition(window().width, window().height);
    for (Category& category : _categories) category.button->setPosition(category.icon->position());
    _categories[0].icon->setScale(kKinds[0].chosenScale);
    fadeInTagged(*this, 20000, 20006, 0.3f, 0.5f);
    scheduleOnce(&FAQlayer::RefreshAni, 0.6f);
}

void FAQlayer::registerWithTouchDispatcher() {
    setTouchRole({.priority = 0});
    GameBaseUILayer::registerWithTouchDispatcher();
}

void FAQlayer::RefreshAni(float) {
    if (!_line) return RefreshInfo();
    const Point top = _categories[0].view->position() + Point{0, _viewHeight};
    _line->setPosition(_line->position().x, top.y);
    _line->runAction(
        sequence({show(), moveBy(0.5f, {0, -_viewHeight - 15}), call(this, &FAQlayer::RefreshInfo), hide()}));
}

// The last answer stands at the foot of the list.
void FAQlayer::RefreshInfo() {
    const auto& kind = kKinds[_current];
    Category& category = _categories[_current];
    if (category.written) return;
    category.written = true;
    float height = 0;
    auto write = [&](Label& label, const std::string& text) {
        label.setPosition(0, height);
        label.setText(text);
        label.setVisible(true);
        height = whole(height + label.size().height + kGap);
    };
    for (int entry = kind.entries; entry >= 1; --entry) {
        const std::string key = formatText("faq_%d_%d", kind.textGroup, entry);
        write(*category.answers[entry - 1],
              HelperX::getReplaceAllStr(gameText(key + "des"), "|", "\n") + "\n");
        Label& question = *category.questions[entry - 1];
        const float foot = height;
        write(question, gameText(key));
        if (Ref<Sprite> plate = Sprite::create("ty_58.png")) {  // behind all of its lines
            constexpr float kScale = 2.2f, kAround = 6;
            plate->setScaleX(kScale);
            plate->setScaleY((question.size().height + kAround) / plate->size().height);
            plate->setPosition(220, foot + question.size().height / 2);
            category.list->addChild(plate, 10);
        }
    }
    setListHeight(category, height);
}

// --- The categories

void FAQlayer::Building(Node*, int) {
    HelperX::gameCCLog("Building ok");
    choose(0);
}
void FAQlayer::Ship(Node*, int) {
    HelperX::gameCCLog("Ship ok");
    choose(1);
}
void FAQlayer::Gem(Node*, int) {
    HelperX::gameCCLog("Gem ok");
    choose(2);
}
void FAQlayer::Union(Node*, int) {
    HelperX::gameCCLog("Union ok");
    choose(3);
}

void FAQlayer::choose(int number) {
    _current = number;
    if (!_categories[number].written) RefreshAni(0);
    for (int i = 0; i < kCategories; ++i) {
        const bool chosen = i == number;
        _categories[i].icon->setScale(chosen ? kKinds[i].chosenScale : kKinds[i].iconScale);
        _categories[i].view->setVisible(chosen);
    }
}

// --- Closing

void FAQlayer::CloseButton(Node*, int) {
    tapped("CloseButton");
    closeScreen(this);
}
