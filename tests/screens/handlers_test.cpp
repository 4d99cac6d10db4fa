#include <gtest/gtest.h>

#include <random>
#include <set>

#include "engine/input/Keys.h"
#include "engine/input/TouchDispatcher.h"
#include "engine/service/NotificationCentre.h"
#include "engine/widget/ControlButton.h"
#include "engine/widget/EditBox.h"
#include "tests/support/Stage.h"

// Whatever a handler does to the tree, to others and to itself, every dispatcher goes on and keeps its rules.
// The sanitizers tell when one touches what has gone.
namespace {

int pick(int choices) {
    static std::minstd_rand source;
    return static_cast<int>(source() % choices);
}

// Screens of half the window with a button and an edit box, whose handlers do to one another what they
// please.
class Rogue : public Layer, public EditBoxDelegate {
public:
    static Ref<Rogue> create();
    static Ref<Rogue> any();

    void tick(float) { act(isRunning()); }
    void acted(Node* node) { act(node == this && isRunning()); }
    void noted(const Payload&) { act(true); }
    void tapped(Node*, int event) {
        act((event == ControlEvent::TouchDown) == !std::exchange(pushed_, !pushed_));
    }
    void keyBackClicked() override { act(isRunning()); }
    void onEnter() override { act(isRunning()); }
    void onExit() override { act(!isRunning() && claimed_.empty() && !pushed_); }
    void editBoxEditingDidBegin(EditBox*) override { act(true); }
    void editBoxEditingDidEnd(EditBox*) override { act(true); }
    void editBoxReturn(EditBox*) override { act(true); }

    bool onTouchBegan(Touch* touch) override {
        act(isRunning() && isShown() && !claimed_.contains(touch));
        bool claims = pick(3) > 0;
        if (claims) claimed_.insert(touch);
        return claims;
    }
    void onTouchMoved(Touch* touch) override { act(isRunning() && isShown() && claimed_.contains(touch)); }
    void onTouchEnded(Touch* touch) override { act(claimed_.erase(touch) && isShown()); }
    void onTouchCancelled(Touch* touch) override { act(claimed_.erase(touch)); }
    // The same for those that hear all fingers.
    void onTouchesBegan(const Touches& touches) override {
        claimed_.insert(touches.begin(), touches.end());
        act(isRunning() && isShown());
    }
    void onTouchesMoved(const Touches& touches) override { act(claimed_.contains(touches.back())); }
    void onTouchesEnded(const Touches& touches) override {
        bool known = true;
        for (auto& touch : touches) known = claimed_.erase(touch) && known;
        act(known);
    }

    static long calls;

private:
    void act(bool asItShouldBe);
    void misbehave();

    static std::vector<Weak<Rogue>> all;
    Ref<EditBox> box_ = EditBox::create({200, 50}, "");
    std::set<Touch*> claimed_;
    bool pushed_ = false;
};

long Rogue::calls = 0;
std::vector<Weak<Rogue>> Rogue::all;

Ref<Rogue> Rogue::create() {
    static constexpr TouchRole roles[] = {
        {.priority = 0}, {.priority = -1, .swallows = true}, {.priority = 2}, {.allFingers = true}};
    auto rogue = engine::create<Rogue>();
    rogue->setPosition(pick(320), pick(568));
    rogue->setTouchRole(roles[pick(4)]);
    rogue->setTouchEnabled(true);
    rogue->setKeypadEnabled(true);
    rogue->schedule(&Rogue::tick, static_cast<float>(pick(10)) * 0.02f);
    rogue->runAction(repeatForever(sequence({moveBy(0.05f, {1, 1}), call(rogue.get(), &Rogue::acted)})));
    NotificationCentre::sharedNotificationCentre()->addObserver(rogue.get(), &Rogue::noted, "rogues");
    auto button = ControlButton::create();
    button->setPreferredSize({300, 300});
    button->addTarget(rogue.get(), &Rogue::tapped, 1 | 16 | 32);
    rogue->addChild(button);
    rogue->addChild(rogue->box_);
    rogue->box_->setDelegate(rogue.get());
    all.push_back(rogue);
    return rogue;
}

Ref<Rogue> Rogue::any() {
    std::erase_if(all, [](auto& rogue) { return !rogue.alive(); });
    return all.empty() ? Ref<Rogue>() : all[pick(static_cast<int>(all.size()))].lock();
}

void Rogue::act(bool asItShouldBe) {
    static int depth = 0;
    EXPECT_TRUE(asItShouldBe);
    ++calls;
    if (depth == 3) return;
    ++depth;
    misbehave();
    if (Rogue* other = any()) other->misbehave();  // held by nobody here
    --depth;
    setTag(pick(5));  // the rest of a handler still runs
}

void Rogue::misbehave() {
    auto* centre = NotificationCentre::sharedNotificationCentre();
    switch (pick(24)) {
        case 0:
            return removeFromParent();
        case 1:
            return parent() ? parent()->removeFromParent() : void();
        case 2:
            return addChild(create(), pick(3) - 1);
        case 3:
            return setZOrder(pick(3) - 1);
        case 4:
            return setVisible(pick(3) > 0);
        case 5:
            return setTouchEnabled(pick(2) > 0);
        case 6:
            return setTouchPriority(pick(3));
        case 7:
            return stopAllActions();
        case 8:
            return runAction(together({fadeOut(0.1f), call(this, &Rogue::acted)}));
        case 9:
            return unscheduleAll();
        case 10:
            return scheduleOnce(&Rogue::tick, 0.05f);
        case 11:
            return centre->postNotification("rogues", this);
        case 12:
            return centre->removeAllObservers(this);
        case 13:
            return box_->beginEditing();
        case 14:
            return box_->endEditing();
        case 15:
            if (pick(20) == 0) Director::sharedDirector()->replaceScene(Scene::create());
            return;
        default:
            return;
    }
}

TEST(Handlers, MayDoWhatTheyPlease) {
    Stage stage;
    auto* touches = TouchDispatcher::sharedTouchDispatcher();
    for (int frame = 0; frame < 1500; ++frame) {
        while (stage.scene()->children().size() < 15) stage.add(Rogue::create());
        if (stage.scene()->children().size() > 40) stage.run(Scene::create());
        const Point where{static_cast<float>(pick(640)), static_cast<float>(pick(1136))};
        const int finger = pick(3);
        if (frame % 4 < 2) touches->began(finger, where);
        if (frame % 4 == 2) touches->moved(finger, where);
        if (frame % 4 == 3) touches->ended(finger, where);
        if (frame % 10 == 0) keys::pressed(keys::Key::Back);
        stage.step();
    }
    EXPECT_GT(Rogue::calls, 10000);
}

}  // namespace
