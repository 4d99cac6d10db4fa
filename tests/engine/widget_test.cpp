/*
 * Drives buttons, switches, sliders, scroll views and edit boxes with pretended fingers and
 * passing time, then checks what they report, hold or draw. Every test builds its own Stage, adds
 * controls to it and sends touches through it, or calls a control directly where code may do so
 * too. Listener and Writer collect what the controls tell them, and take() empties the record, so
 * a check sees only what came after the one before. Positions are stage points with y growing
 * upwards, and buttons lie centred on theirs, which is where the expected numbers come from.
 */
#include <gtest/gtest.h>

#include "engine/draw/Renderer.h"
#include "engine/widget/ControlButton.h"
#include "engine/widget/ControlSlider.h"
#include "engine/widget/ControlSwitch.h"
#include "engine/widget/EditBox.h"
#include "engine/widget/ScrollView.h"
#include "tests/support/Stage.h"

namespace {

using Events = std::vector<int>;

// Notes what controls tell it.
struct Listener : Object {
    // Notes the event before calling then, so the record is complete even when then removes the
    // sender or lets go of other targets.
    void heard(Node* sender, int event) {
        events.push_back(event);
        if (then) then(sender, event);
    }
    // Hands over the record and leaves an empty one. A second call with nothing in between gives
    // an empty list, which is how tests show that nothing more was told.
    Events take() { return std::exchange(events, {}); }
    Events events;
    // Runs inside the control's own telling of its targets, so it can change or remove controls in
    // mid-press. What it captures by reference must live as long as touches may still arrive.
    std::function<void(Node*, int)> then;
};

constexpr int kAll = ControlEvent::TouchDown | ControlEvent::DragExit | ControlEvent::TouchUpInside |
                     ControlEvent::ValueChanged;

// The button is 100 by 60 around its position: at {100, 100} it reaches from 50 to 150 across and
// from 70 to 130 up. Touch points in the tests rely on these edges. Without a listener it has no
// targets, and the caller adds its own.
Ref<ControlButton> buttonAt(Point where, Listener* listener) {
    auto button = ControlButton::create();
    button->setPreferredSize({100, 60});
    button->setPosition(where);
    if (listener) button->addTarget(listener, &Listener::heard, kAll);
    return button;
}

// Watches touches as screens do: claims all of them at priority 0 and takes none away.
struct Watcher : Layer {
    bool onTouchBegan(Touch*) override {
        ++began;
        return true;
    }
    void onTouchMoved(Touch*) override { ++moved; }
    int began = 0, moved = 0;
};

// --- Buttons

// A finger on a ship lights the ship and not the sea around it.
TEST(Button, AnEmptyOneLightsWhatItStandsForWhileItIsPressed) {
    struct Eye : NullRenderer {
        void quad(const Affine&, const std::array<Vertex, 4>&, Texture*) override {
            // Counts a quad by whether the renderer is in its glowing state when the quad arrives.
            ++(glows ? lights : others);
        }
        int lights = 0, others = 0;
    };
    for (bool standsForPicture : {false, true}) {
        Stage stage;
        auto ship = stage.add(Sprite::create("Ui_resources/switch-on.png"));
        auto listener = make<Listener>();
        auto button = stage.add(buttonAt({100, 100}, listener.get()));
        button->setZoomOnTouch(false);
        if (standsForPicture) button->standsFor(ship);
        // The last round, after the release, checks that the light goes out again.
        for (bool isPressed : {false, true, false}) {
            if (isPressed) stage.press({100, 100});
            Eye eye;
            stage.scene()->visit(eye);
            EXPECT_EQ(eye.lights, isPressed && standsForPicture);
            // The ship itself is always one plain quad. A pressed button that stands for nothing
            // adds a second plain one, while one that stands for the ship adds a glowing quad
            // instead, so the plain count stays at 1.
            EXPECT_EQ(eye.others, isPressed && !standsForPicture ? 2 : 1);
            if (isPressed) stage.release();
        }
    }
}

TEST(Button, EveryPressEndsInOneWay) {
    Stage stage;
    auto parent = stage.add(Node::create());
    auto listener = make<Listener>();
    // Declared before the cases because their lambdas hold it by reference: each round puts a new
    // button here and the endings act on that one.
    Ref<ControlButton> button;
    struct Case {
        const char* ending;
        std::function<void()> end;
        int event;
    };
    const Case cases[] = {
        {"lifted inside", [&] { stage.release(); }, ControlEvent::TouchUpInside},
        {"left",
         [&] {
             stage.move({400, 300});
         },
         ControlEvent::DragExit},
        {"left and came back",
         [&] {
             // Leaving ends the press for good. Coming back neither starts it again nor turns the
             // later release into a TouchUpInside, so one DragExit is all that is heard.
             stage.move({400, 300});
             stage.move({100, 100});
         },
         ControlEvent::DragExit},
        {"hidden", [&] { button->setVisible(false); }, ControlEvent::DragExit},
        {"hidden with its parent", [&] { parent->setVisible(false); }, ControlEvent::DragExit},
        {"disabled", [&] { button->setEnabled(false); }, ControlEvent::DragExit},
        {"removed", [&] { button->removeFromParent(); }, ControlEvent::DragExit},
        {"switched off", [&] { button->setTouchEnabled(false); }, ControlEvent::DragExit},
        {"cancelled", [&] { stage.cancel(); }, ControlEvent::DragExit},
    };
    for (const Case& ending : cases) {
        SCOPED_TRACE(ending.ending);
        // The round that hides the parent leaves it hidden, and a button under it could not be
        // pressed in the next round.
        parent->setVisible(true);
        button = buttonAt({100, 100}, listener);
        parent->addChild(button);
        stage.press({120, 110});
        EXPECT_TRUE(button->isPushed() && button->isHighlighted());
        EXPECT_EQ(listener->take(), Events{ControlEvent::TouchDown});
        ending.end();
        // The finger goes up after every ending, even when the press is long over or the finger
        // has been lifted already. The exact match below fails if this adds a second event.
        stage.release();
        EXPECT_EQ(listener->take(), Events{ending.event});
        EXPECT_FALSE(button->isPushed() || button->isHighlighted());
        // Taking away a button whose press has ended must stay silent. In the round that removed
        // it already, this is a second removal without a parent.
        button->removeFromParent();
        EXPECT_EQ(listener->take(), Events{});
    }
}

TEST(Button, AHandlerMayHighlightItsTabAndTheHighlightOutlastsADrag) {
    Stage stage;
    auto listener = make<Listener>();
    auto tab = stage.add(buttonAt({100, 100}, listener));
    // Sets the highlight to false on TouchDown and to true on TouchUpInside. The button must
    // therefore not clear its highlight after telling its targets, or the handler's choice would
    // be lost.
    listener->then = [&](Node*, int event) { tab->setHighlighted(event == ControlEvent::TouchUpInside); };
    stage.tap({100, 100});
    EXPECT_TRUE(tab->isHighlighted());
    // With the handler gone, only the button itself could change the highlight during the drag,
    // which leaves it at x = 150.
    listener->then = nullptr;
    stage.drag({100, 100}, {300, 100});
    EXPECT_TRUE(tab->isHighlighted());
}

TEST(Button, AHandlerMayRemoveItsScreenAndGoOn) {
    Stage stage;
    auto listener = make<Listener>();
    auto second = make<Listener>();
    auto screen = stage.add(Layer::create());
    auto button = buttonAt({100, 100}, listener);
    button->addTarget(second.get(), &Listener::heard, ControlEvent::TouchUpInside);
    screen->addChild(button);
    // The test keeps only a weak reference, so the button lives through its screen alone and the
    // check after the tap shows whether anything still holds it.
    Weak<Node> gone(button.get());
    button = nullptr;
    bool finished = false;
    // The plain pointer is taken now because the handler clears screen first. After that the
    // stage's hold on the layer is the last one the test knows of, and removing the layer gives
    // that up too.
    listener->then = [&, held = screen.get()](Node* sender, int event) {
        if (event != ControlEvent::TouchUpInside) return;
        screen = nullptr;
        held->removeFromParent();
        // The sender has lost its screen but must stay alive until the handler returns, so it can
        // still be written to and read.
        sender->setTag(5);
        finished = sender->tag() == 5;
        second = nullptr;  // the next target is gone before its turn
    };
    stage.tap({100, 100});
    EXPECT_TRUE(finished);
    EXPECT_FALSE(gone.alive());
    EXPECT_EQ(listener->events, (Events{ControlEvent::TouchDown, ControlEvent::TouchUpInside}));
}

TEST(Button, TargetsHearWhatTheyAskedForOnce) {
    Stage stage;
    auto one = make<Listener>(), other = make<Listener>();
    auto button = stage.add(buttonAt({100, 100}, nullptr));
    button->addTarget(one.get(), &Listener::heard, ControlEvent::TouchUpInside);
    // The same target, method and event a second time must not make it hear the event twice.
    button->addTarget(one.get(), &Listener::heard, ControlEvent::TouchUpInside);
    button->addTarget(other.get(), &Listener::heard, ControlEvent::TouchDown | ControlEvent::TouchUpInside);
    stage.tap({100, 100});
    EXPECT_EQ(one->take(), Events{ControlEvent::TouchUpInside});
    EXPECT_EQ(other->take(), (Events{ControlEvent::TouchDown, ControlEvent::TouchUpInside}));
}

TEST(Button, ScreenAndListSeeTheTouchOfARowsButton) {
    Stage stage;
    auto screen = make<Watcher>();
    screen->init();
    screen->setTouchEnabled(true);
    stage.add(screen);
    auto rows = Layer::create();
    rows->setSize(640, 2000);
    auto list = ScrollView::create({640, 500}, rows);
    // Moves the content down by 1500, so the row button at 1800 shows at 300, right over the
    // covered button on the screen.
    list->setContentOffset({0, -1500});
    screen->addChild(list);
    auto listener = make<Listener>(), behind = make<Listener>();
    rows->addChild(buttonAt({100, 1800}, listener));
    auto covered = buttonAt({100, 300}, behind);
    screen->addChild(covered, -1);
    stage.press({100, 300});
    // The list follows the finger by 10, from -1500 to -1490, and carries the row button with it.
    // The finger stays inside the button, so the press survives and the release still counts as
    // inside.
    stage.move({110, 310});
    EXPECT_EQ(screen->began, 1);
    EXPECT_EQ(screen->moved, 1);
    EXPECT_EQ(list->contentOffset().y, -1490);
    EXPECT_TRUE(list->isDragging());
    stage.release();
    EXPECT_EQ(listener->take(), (Events{ControlEvent::TouchDown, ControlEvent::TouchUpInside}));
    EXPECT_EQ(behind->take(), Events{});
}

TEST(Button, SmallOnesAreTouchedFromAroundThemButForTheirNeighbours) {
    Stage stage;
    auto around = make<Listener>(), small = make<Listener>(), tiny = make<Listener>(),
         large = make<Listener>();
    auto add = [&](Listener* listener, Point where, Size size) {
        stage.add(buttonAt(where, listener))->setPreferredSize(size);
    };
    // Lies under all the others from 0 to 600 both ways, so it catches each tap that no other
    // button claims.
    add(around, {300, 300}, {600, 600});
    add(small, {200, 200}, {30, 30});
    add(tiny, {250, 200}, {10, 10});
    add(large, {200, 260}, {100, 60});  // from 230 up
    struct Case {
        Point where;
        Listener* hit;
    };
    // A small button reaches beyond its edges: {170, 170} is 30 from the small one's centre each
    // way and hits it, while {167, 200} is 33 away and falls through. Between two small ones the
    // nearer centre wins: x = 224 is 24 from 200 and 26 from 250, and x = 226 is the other way
    // round. Reach never takes a point from inside a neighbour such as the large one, which starts
    // at 230.
    const Case cases[] = {
        {{170, 170}, small}, {{224, 200}, small}, {{226, 200}, tiny},
        {{200, 229}, small}, {{200, 231}, large}, {{167, 200}, around},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(testing::PrintToString(one.where));
        stage.tap(one.where);
        for (Listener* listener : {around.get(), small.get(), tiny.get(), large.get()})
            EXPECT_EQ(listener->take().size(), listener == one.hit ? 2u : 0u);
    }
}

TEST(Button, ACaptionLiesInFrontOfTheSeaBehindItsMenu) {
    for (const int priority : {1, -7}) {
        Stage stage;
        auto menu = make<Listener>(), sea = make<Listener>();
        stage.add(buttonAt({300, 100}, sea))->setPreferredSize({600, 200});
        auto button = stage.add(buttonAt({300, 250}, menu));
        button->setPreferredSize({80, 80});
        // The button's own area ends at 210, and the caption carries it 36 further down, to 174.
        // The tap at 190 is thus in the caption and also in the sea, which goes up to 200.
        // Priority -7 gives it to the menu, priority 1 to the sea.
        button->setCaptionBelow(36);
        button->setTouchPriority(priority);
        stage.tap({300, 190});
        EXPECT_EQ(menu->take().size(), priority < 1 ? 2u : 0u);
        EXPECT_EQ(sea->take().size(), priority < 1 ? 0u : 2u) << "a neighbour";
    }
}

TEST(Button, TwoFingersPressOne) {
    Stage stage;
    auto one = make<Listener>(), other = make<Listener>();
    stage.add(buttonAt({100, 100}, one));
    stage.add(buttonAt({400, 100}, other));
    stage.press({100, 100}, 0);
    // While the first finger holds one button, a second finger on another presses nothing, and
    // lifting it later tells nothing either.
    stage.press({400, 100}, 1);
    stage.release(0);
    stage.release(1);
    EXPECT_EQ(one->take().size(), 2u);
    EXPECT_EQ(other->take().size(), 0u);
    // The same second finger works once no other press is going on, so the refusal above leaves
    // nothing behind.
    stage.tap({400, 100}, 1);
    EXPECT_EQ(other->take().size(), 2u);
}

// Lists hand a tap on to their rows' buttons after the finger has gone.
TEST(Button, TakesATouchFromCode) {
    Stage stage;
    auto listener = make<Listener>();
    auto button = stage.add(buttonAt({100, 100}, listener));
    auto touch = make<Touch>();
    touch->location = {100, 100};
    EXPECT_TRUE(button->onTouchBegan(touch));
    EXPECT_TRUE(button->isPushed());
    button->onTouchEnded(touch);
    EXPECT_EQ(listener->take(), (Events{ControlEvent::TouchDown, ControlEvent::TouchUpInside}));
    // A press begun from code also has to end when touches are switched off, although the stage
    // knows of no finger here.
    button->onTouchBegan(touch);
    button->setTouchEnabled(false);
    EXPECT_FALSE(button->isPushed());
    EXPECT_EQ(listener->take(), (Events{ControlEvent::TouchDown, ControlEvent::DragExit}));
}

TEST(Button, StatesShowTheNormalLooksWhereTheyHaveNone) {
    Stage stage;
    auto button = stage.add(ControlButton::create("Build", "Helvetica", 24));
    EXPECT_EQ(button->size(), button->titleLabel()->size());
    button->setTitle("Full", ControlButton::Disabled);
    button->setTitle("Chosen", ControlButton::Selected);
    // No title was set for Highlighted, so the normal one stays on show.
    button->setHighlighted(true);
    EXPECT_EQ(button->titleLabel()->text(), "Build");
    button->setHighlighted(false);
    button->setSelected(true);
    EXPECT_EQ(button->titleLabel()->text(), "Chosen");
    // The button is still selected here, so this also checks that the disabled look goes before
    // the selected one.
    button->setEnabled(false);
    EXPECT_EQ(button->titleLabel()->text(), "Full");
    // Asking for a state's title gives what was set for that state, not the normal title shown in
    // its place.
    EXPECT_EQ(button->title(ControlButton::Highlighted), "");
    stage.draw();
}

// --- Switch and slider

TEST(Switch, ReportsTapsDragsAndWhatCodeSets) {
    Stage stage;
    auto listener = make<Listener>();
    auto flip = stage.add(ControlSwitch::create(
        "Ui_resources/switch-mask.png", "Ui_resources/switch-on.png", "Ui_resources/switch-off.png",
        "Ui_resources/switch-thumb.png", Label::create("yes", "Helvetica", 30), nullptr));
    flip->setSize(120, 44);
    flip->setPosition(200, 200);
    flip->addTarget(listener.get(), &Listener::heard, ControlEvent::ValueChanged);
    // Braces make a list holding this one event. Parentheses would make a list with that many
    // zeros.
    const Events once{ControlEvent::ValueChanged};
    flip->setOn(true);
    EXPECT_EQ(listener->take(), once);
    stage.tap({200, 200});
    EXPECT_FALSE(flip->isOn());
    EXPECT_EQ(listener->take(), once);
    stage.drag({160, 200}, {250, 200});
    EXPECT_TRUE(flip->isOn());
    EXPECT_EQ(listener->take(), once);
    // A press that is cancelled leaves the switch as it was and reports nothing.
    stage.press({200, 200});
    stage.cancel();
    EXPECT_EQ(listener->take(), Events{});
    stage.step(0.3f);
    stage.draw();
}

// The slider is 200 wide and the tests place its centre at x = 200, so its track runs from 100 to
// 300. The lower end is left as created, and the expected values need it to be 0.
Ref<ControlSlider> sliderFrom0To10(Listener* listener) {
    auto slider = ControlSlider::create("", "", "");
    slider->setSize(200, 40);
    slider->setMaximumValue(10);
    if (listener) slider->addTarget(listener, &Listener::heard, ControlEvent::ValueChanged);
    return slider;
}

TEST(Slider, ReportsEveryChangeAndBearsAnEmptyRange) {
    Stage stage;
    auto listener = make<Listener>();
    auto slider = stage.add(sliderFrom0To10(listener));
    slider->setPosition(200, 200);
    slider->setValue(8);
    EXPECT_EQ(listener->take().size(), 1u);
    // The value 8 still fits, so there is no change to report.
    slider->setMaximumValue(20);
    EXPECT_EQ(listener->take().size(), 0u);
    // Now 8 is too much: the value is pulled down to 5, and that counts as a change like any
    // other.
    slider->setMaximumValue(5);
    EXPECT_EQ(slider->value(), 5);
    EXPECT_EQ(listener->take().size(), 1u);
    // The middle of the track: (200 - 100) / 200 of 5 is 2.5.
    stage.press({200, 200});
    EXPECT_EQ(slider->value(), 2.5f);
    // Far outside the slider the finger still leads it, and the value stops at the end of the
    // range.
    stage.move({500, 900});
    EXPECT_EQ(slider->value(), 5);
    stage.release();
    slider->setMinimumValue(1);
    slider->setMaximumValue(1);
    EXPECT_EQ(slider->value(), 1);
    // The maximum is now below the minimum of 1. The minimum wins, and the drag that follows
    // cannot move the value either.
    slider->setMaximumValue(0);  // nothing affordable
    EXPECT_EQ(slider->value(), 1);
    stage.drag({120, 200}, {280, 200});
    EXPECT_EQ(slider->value(), 1);
    stage.draw();
}

TEST(Slider, HoldsTheListAroundItStill) {
    Stage stage;
    auto rows = Layer::create();
    rows->setSize(640, 2000);
    auto list = stage.add(ScrollView::create({640, 500}, rows));
    auto slider = sliderFrom0To10(nullptr);
    slider->setPosition(200, 300);
    rows->addChild(slider);
    stage.press({150, 300});
    // Goes 40 up as well as 100 across. The list would follow the upward part if it had the touch;
    // the slider takes (250 - 100) / 200 of 10, which is 7.5.
    stage.move({250, 340});
    EXPECT_EQ(list->contentOffset(), Point{});
    EXPECT_EQ(slider->value(), 7.5f);
    stage.release();
    // Beside the slider the same list does move, so the check above did not pass merely because
    // the list could not scroll.
    stage.drag({500, 100}, {500, 90});
    EXPECT_NE(list->contentOffset(), Point{});
}

// --- Scroll view

struct List {
    explicit List(Stage& stage, Size content, Size view = {640, 500}) : container(Layer::create()) {
        container->setSize(content);
        container->setTag(9001);
        scroll = stage.add(ScrollView::create(view, container));
        scroll->setContentSize(content);
        // Puts the top of the content at the top of the view: 500 - 2000 = -1500 for a long list,
        // 500 - 120 = 380 for one that is too short to fill it. A long list scrolls from here up
        // to 0, where its lower end shows.
        scroll->setContentOffset({0, view.height - content.height});
    }
    float y() const { return scroll->contentOffset().y; }
    Ref<Layer> container;
    Ref<ScrollView> scroll;
};

TEST(ScrollView, ShortListsStartAtTheTopAndComeBackThere) {
    for (float height : {0.0f, 120.0f, 500.0f}) {
        SCOPED_TRACE(height);
        Stage stage;
        List list(stage, {640, height});
        EXPECT_EQ(list.y(), 500 - height);
        EXPECT_EQ(list.scroll->getChildByTag(9001), list.container);
        stage.press({300, 300});
        // A short list can be pulled from its place, but after the release it must return to
        // exactly where it started.
        stage.move({300, 200});
        EXPECT_LT(list.y(), 500 - height);
        stage.release();
        stage.step(1.5f);
        EXPECT_EQ(list.y(), 500 - height);
    }
}

TEST(ScrollView, TakesOffsetsAsGivenUntilItIsDragged) {
    Stage stage;
    List list(stage, {640, 2000});
    list.scroll->setContentOffset({0, 77});
    // The offset 77 lies beyond the end at 0, and a tap without movement must not make the list
    // correct it.
    stage.tap({300, 300});
    stage.step(1);
    EXPECT_EQ(list.y(), 77);
    list.scroll->setContentOffset({0, -300}, 1);
    // Half of the one second has passed, so the list is about halfway from 77 to -300, at -111.5.
    stage.step(0.5f);
    EXPECT_NEAR(list.y(), -111, 8);
    // A tap does not stop a move that code asked for: 0.6 seconds later it has arrived.
    stage.tap({300, 300});
    stage.step(0.6f);
    EXPECT_EQ(list.y(), -300);
    // Clears what is scheduled on the view, which must not keep it from settling after the drag
    // below.
    list.scroll->unscheduleAll();
    list.scroll->setContentOffset({0, 77});
    stage.drag({300, 300}, {300, 310});
    stage.step(2);
    EXPECT_EQ(list.y(), 0);
}

TEST(ScrollView, TheFingerFindsItsRowAgainAfterPullingBeyondTheEnd) {
    Stage stage;
    List list(stage, {640, 2000});
    stage.press({300, 300});
    stage.move({300, 320});
    // The finger is now 200 below where it began, which would be -1700. All of that is beyond the
    // end at -1500, and only half of it counts, giving -1600.
    stage.move({300, 100});
    EXPECT_EQ(list.y(), -1500 - 200 / 2);
    // The offset comes from the whole way since the press, 50 up from -1500. Adding this step of
    // 250 to the halved -1600 would give -1350 and leave the row away from the finger.
    stage.move({300, 350});
    EXPECT_EQ(list.y(), -1450);
}

TEST(ScrollView, SlidesOnAndStopsInsideItsContent) {
    Stage stage;
    List list(stage, {640, 4000});
    stage.drag({300, 100}, {300, 200});
    float lifted = list.y();
    EXPECT_NEAR(lifted, -3400, 15);
    stage.step(0.2f);
    EXPECT_GT(list.y(), lifted + 20);
    stage.press({300, 100});  // a finger holds it
    float held = list.y();
    stage.step(0.3f);
    EXPECT_EQ(list.y(), held);
    stage.release();
    // Twelve drags of 400 make 4800, more than the whole way of 3500, so the list must meet its
    // end and settle at 0.
    for (int i = 0; i < 12; ++i) stage.drag({300, 50}, {300, 450});
    stage.step(3);
    EXPECT_EQ(list.y(), 0);
}

TEST(ScrollView, ATapThatStopsItPressesNothingInside) {
    Stage stage;
    List list(stage, {640, 4000});
    auto row = make<Listener>(), beside = make<Listener>();
    auto button = buttonAt({300, 2000}, row);
    // Fills the whole content, so wherever the list has slid to, a touch inside the view meets
    // this button.
    button->setPreferredSize({640, 4000});
    list.container->addChild(button);
    stage.add(buttonAt({300, 600}, beside));
    stage.drag({300, 100}, {300, 200});
    // Throws away what the drag itself told the button; only the taps that follow matter.
    row->take();
    stage.tap({300, 300});
    const float stopped = list.y();
    EXPECT_EQ(row->take(), Events{});
    stage.step(0.2f);
    EXPECT_EQ(list.y(), stopped);
    // The list is at rest now, so the same tap presses the button.
    stage.tap({300, 300});
    EXPECT_EQ(row->take().size(), 2u);
    stage.drag({300, 100}, {300, 200});
    // This button is at 600, above the view's 500. Taps outside a sliding list are not swallowed.
    stage.tap({300, 600});
    EXPECT_EQ(beside->take().size(), 2u);
}

TEST(ScrollView, MovesOnlyAlongItsDirectionAndWithItsTouchesOn) {
    Stage stage;
    List list(stage, {2000, 2000});
    list.scroll->setDirection(ScrollView::Direction::Horizontal);
    list.scroll->setBounces(false);
    list.scroll->setContentOffset({});
    stage.press({300, 100});
    // Moves 50 to the left and 60 up, but only the sideways part may count.
    stage.move({250, 160});
    EXPECT_EQ(list.scroll->contentOffset(), (Point{-50, 0}));
    // The finger is 200 to the right of its start, and without bouncing the list stops at 0
    // instead of passing it.
    stage.move({500, 160});
    EXPECT_EQ(list.scroll->contentOffset(), Point{});
    // Switched off in the middle of a drag, the list drops the finger at once. Its content can
    // still be touched, as the button below shows.
    list.scroll->setTouchEnabled(false);
    stage.move({100, 160});
    EXPECT_EQ(list.scroll->contentOffset(), Point{});
    stage.release();
    auto listener = make<Listener>();
    list.container->addChild(buttonAt({300, 100}, listener));
    stage.tap({300, 100});
    EXPECT_EQ(listener->take().size(), 2u);
    // Beyond the window nothing is touched.
    list.container->addChild(buttonAt({300, 520}, listener));
    // The button reaches from 490 to 550, so the finger is on it but above the view's upper edge
    // at 500.
    stage.tap({300, 520});
    EXPECT_EQ(listener->take().size(), 0u);
}

TEST(ScrollView, KeepsItsTouchesFromTheMapBehind) {
    struct Map : Layer {
        void onTouchesBegan(const Touches& touches) override { fingers += touches.size(); }
        std::size_t fingers = 0;
    };
    Stage stage;
    auto map = make<Map>();
    // Even with this low priority the map gets no finger that lands in the list; only the tap
    // above the view reaches it.
    map->setTouchRole({.priority = -201, .allFingers = true});
    map->setTouchEnabled(true);
    stage.add(map);
    List list(stage, {640, 2000});
    stage.tap({300, 300});
    EXPECT_EQ(map->fingers, 0u);
    stage.tap({300, 700});
    EXPECT_EQ(map->fingers, 1u);
}

// --- Edit box

struct Writer : Object, EditBoxDelegate {
    void editBoxEditingDidBegin(EditBox*) override { log += "began "; }
    void editBoxEditingDidEnd(EditBox* box) override {
        log += "ended ";
        // Takes the box off the stage from inside its own report, which must not lead to a second
        // one.
        if (removesBox) box->removeFromParent();
    }
    void editBoxTextChanged(EditBox* box, const std::string& text) override {
        log += "[" + text + "] ";
        // Changes the text while the box is reporting a change. Text set from code is not
        // reported, so this does not call back into here.
        if (text == "x") box->setText("1");
    }
    void editBoxReturn(EditBox*) override { log += "return "; }
    std::string take() { return std::exchange(log, {}); }
    std::string log;
    bool removesBox = false;
};

TEST(EditBox, EveryEndingIsToldOnce) {
    Stage stage;
    auto writer = make<Writer>();
    auto listener = make<Listener>();
    auto button = stage.add(buttonAt({300, 300}, listener));
    auto box = stage.add(EditBox::create({200, 50}, ""));
    box->setPosition(300, 600);
    box->setDelegate(writer.get());
    // Starts each round from a fresh edit and empties the log, so the checks that follow see the
    // ending alone.
    auto edit = [&] {
        stage.tap({300, 600});
        EXPECT_EQ(EditBox::edited(), box);
        EXPECT_EQ(writer->take(), "began ");
    };
    edit();
    stage.tap({310, 610});  // in the box: goes on
    EXPECT_TRUE(box->isEditing());
    stage.tap({300, 300});  // a button acts at once
    EXPECT_EQ(writer->take(), "ended ");
    EXPECT_EQ(listener->take().size(), 2u);

    edit();
    // Ending and return are told in this order, and the second call finds nothing to end.
    box->pressReturn();
    box->pressReturn();
    EXPECT_EQ(writer->take(), "ended return ");
    edit();
    box->endEditing();
    box->endEditing();
    EXPECT_EQ(writer->take(), "ended ");
    edit();
    box->setEnabled(false);
    EXPECT_EQ(writer->take(), "ended ");
    box->setEnabled(true);
    edit();
    auto other = stage.add(EditBox::create({200, 50}, ""));
    // Only one box is edited at a time, so starting another ends this one and tells its delegate.
    other->beginEditing();
    EXPECT_EQ(writer->take(), "ended ");
    EXPECT_EQ(EditBox::edited(), other);
    other->removeFromParent();

    edit();
    // Unlike the other endings, removal is silent: the editing stops, but the delegate hears
    // nothing.
    box->removeFromParent();
    EXPECT_EQ(EditBox::edited(), nullptr);
    EXPECT_EQ(writer->take(), "");
    // No trace of the edit may remain that would keep this tap from the button.
    stage.tap({300, 300});
    EXPECT_EQ(listener->take().size(), 2u);
    stage.add(box);
    edit();
    writer->removesBox = true;
    stage.tap({300, 300});
    EXPECT_EQ(writer->take(), "ended ");
}

TEST(EditBox, TheTapThatEndsItPressesButtonsOnly) {
    Stage stage;
    auto screen = make<Watcher>();
    screen->init();
    screen->setTouchEnabled(true);
    stage.add(screen);
    auto listener = make<Listener>();
    stage.add(buttonAt({100, 100}, listener));  // behind the dialog
    auto dimmer = stage.add(buttonAt({320, 568}, listener));
    // Covers the whole area from {0, 0} to {640, 1136}, and with it the button at {100, 100}. The
    // controls added after it lie in front.
    dimmer->setPreferredSize({640, 1136});
    stage.add(buttonAt({300, 300}, listener));
    auto send = stage.add(buttonAt({500, 600}, listener));
    List list(stage, {640, 200}, {640, 200});
    list.scroll->setPosition(0, 800);
    list.container->addChild(buttonAt({300, 100}, listener));
    auto box = stage.add(EditBox::create({200, 50}, ""));
    box->setPosition(300, 600);
    box->addCompanion(send);
    struct Case {
        const char* what;
        Point where;
        // acts tells whether the tap presses a button. goesOn tells whether the editing survives
        // it, and the watching screen sees the touch in just that case.
        bool acts, goesOn;
    };
    const Case cases[] = {
        {"a button", {300, 300}, true, false},
        {"a row's button", {300, 900}, false, false},
        {"the dimmer", {100, 100}, false, false},
        {"its companion", {500, 600}, true, true},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.what);
        // The earlier taps end the editing, so each round has to begin it again.
        box->beginEditing();
        screen->began = 0;
        stage.tap(one.where);
        EXPECT_EQ(listener->take().size(), one.acts ? 2u : 0u);
        EXPECT_EQ(box->isEditing(), one.goesOn);
        EXPECT_EQ(screen->began, one.goesOn ? 1 : 0);
    }
}

TEST(EditBox, CompanionsActWhileItIsEdited) {
    Stage stage;
    auto listener = make<Listener>();
    auto send = stage.add(buttonAt({300, 300}, listener));
    auto box = stage.add(EditBox::create({200, 50}, "")), next = stage.add(EditBox::create({200, 50}, ""));
    box->setPosition(300, 600);
    next->setPosition(300, 800);
    box->addCompanion(send.get());
    // A companion may be another box. Tapping it moves the editing there, and the first box has
    // then not ended by return.
    box->addCompanion(next.get());
    box->beginEditing();
    stage.tap({300, 300});
    EXPECT_EQ(listener->take().size(), 2u);
    EXPECT_TRUE(box->isEditing());
    stage.tap({300, 800});
    EXPECT_TRUE(next->isEditing());
    EXPECT_FALSE(box->endedByReturn());
    next->pressReturn();
    EXPECT_TRUE(next->endedByReturn());
}

TEST(EditBox, ItsScreenMayCloseWhenTheEditingEnds) {
    struct Screen : Layer, EditBoxDelegate {
        void editBoxEditingDidEnd(EditBox*) override {
            // This may drop the last hold on the screen while its own method is running. It must
            // live until the method returns, since the next line writes to it.
            removeFromParent();
            setTag(5);
        }
    };
    Stage stage;
    auto screen = stage.add(make<Screen>());
    auto box = EditBox::create({200, 50}, "");
    screen->addChild(box);
    box->setDelegate(screen.get());
    box->beginEditing();
    Weak<Node> watched(screen.get());
    screen = nullptr;
    box->endEditing();
    EXPECT_FALSE(watched.alive());
    stage.add(box);
    // The box still has the vanished screen as its delegate, so beginning and typing must both
    // notice that there is nobody to tell.
    box->beginEditing();
    box->insert("nobody hears this");
}

TEST(EditBox, CountsCharactersAndReportsWhatIsTyped) {
    Stage stage;
    auto writer = make<Writer>();
    auto box = stage.add(EditBox::create({200, 50}, ""));
    box->setDelegate(writer.get());
    // Counts characters, not bytes: the one set below takes three bytes in UTF-8 but only one of
    // the four places.
    box->setMaxLength(4);
    box->setText("海");
    box->beginEditing();
    writer->take();
    // The line break is dropped, and three places are free for four characters, so the last one is
    // cut off.
    box->insert("狼 \n号了");
    EXPECT_EQ(box->text(), "海狼 号");
    // The box is full, so nothing changes and nothing is reported.
    box->insert("x");
    EXPECT_EQ(writer->take(), "[海狼 号] ");
    // Takes away one whole character, not just its last byte.
    box->deleteBackward();
    EXPECT_EQ(writer->take(), "[海狼 ] ");
    box->setText("");
    box->deleteBackward();
    EXPECT_EQ(writer->take(), "");
    box->insert("x");  // the delegate puts another text in its place
    EXPECT_EQ(box->text(), "1");
    EXPECT_EQ(writer->take(), "[x] ");
    box->setPassword(true);
    stage.draw();
}

}  // namespace
