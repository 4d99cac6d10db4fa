/*
 * Tests of how fingers find their way to nodes. The stage or the dispatcher is told of presses,
 * moves and releases, the nodes write what they hear into one shared list, and each check takes
 * that list and so empties it. Nodes with single touches are asked in order of priority and follow
 * a finger only if they claim it, while nodes for all fingers get the touches gathered. A large
 * part concerns quick second taps, which must not hit something that the first tap has uncovered
 * or brought up. The last test covers the back key and the accelerometer.
 */
#include <gmock/gmock.h>

#include "engine/base/Text.h"
#include "engine/input/Keys.h"
#include "engine/input/TouchDispatcher.h"
#include "tests/support/Stage.h"

using testing::Contains;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Not;

namespace {

std::vector<std::string> heard;
std::vector<std::string> takeHeard() { return std::exchange(heard, {}); }

// Empties the shared list before each test, so that a failed one leaves nothing to the next. The
// aliases below give this one fixture several suite names.
struct Listening : testing::Test {
    Listening() { heard.clear(); }
};
using TouchOrder = Listening;
using SingleTouches = Listening;
using AllFingers = Listening;
using Keys = Listening;

// A node 100 points wide and high that says what it hears.
class Pad : public Node {
public:
    static Ref<Pad> create(std::string name, TouchRole role = {}, Point where = {}) {
        auto pad = make<Pad>();
        pad->name = std::move(name);
        pad->setTouchRole(role);
        pad->setTouchEnabled(true);
        pad->setPosition(where);
        pad->setSize(100, 100);
        return pad;
    }
    bool onTouchBegan(Touch* touch) override {
        // The line is written before the place is checked, so "began" alone means that the pad was
        // asked, not that it claimed the touch.
        say("began");
        return Rect{{}, size()}.contains(toNodeSpace(touch->location));
    }
    void onTouchMoved(Touch*) override { say("moved"); }
    void onTouchEnded(Touch*) override { say("ended"); }
    void onTouchCancelled(Touch*) override { say("cancelled"); }

    std::string name;
    std::function<void()> then;  // once, inside the next call

private:
    void say(const std::string& what) {
        heard.push_back(name + " " + what);
        // Taken out before the call, so it runs once. It may remove or release this very pad,
        // while the handler that called it still goes on to use the pad's members.
        if (then) std::exchange(then, nullptr)();
    }
};

// A map that hears all fingers.
class Map : public Node {
public:
    // Its role makes it hear the lists of touches below instead of single ones.
    static Ref<Map> create() {
        auto map = make<Map>();
        map->setTouchRole({.allFingers = true});
        map->setTouchEnabled(true);
        return map;
    }
    void onTouchesBegan(const Touches& touches) override { say("began", touches); }
    void onTouchesMoved(const Touches& touches) override { say("moved", touches); }
    void onTouchesEnded(const Touches& touches) override { say("ended", touches); }

private:
    static void say(const std::string& what, const Touches& touches) {
        std::string line = "map " + what;
        // Writes number, place and way of each finger along x: " 3:30+10" is finger 3, now at 30,
        // having moved by 10.
        for (auto& touch : touches)
            line += formatText(" %d:%d%+d", touch->id, touch->location.x, touch->delta().x);
        heard.push_back(line);
    }
};

// Lower numbers are asked first, so -18 comes before 0.
constexpr TouchRole swallowing(int priority) { return {.priority = priority, .swallows = true}; }

// guide comes first by its priority although it lies far behind. At -18 the list precedes the
// swallowing pads because it does not swallow, and of those button is in front: it was added after
// cover, and the third lies at -1. button then swallows the touch, so neither the other two nor
// watcher hear of it.
TEST_F(TouchOrder, PriorityThenNotSwallowingThenDrawnInFront) {
    Stage stage;
    stage.add(Pad::create("watcher", {.priority = 0}), 0);
    auto popup = stage.add(Node::create(), 5);
    popup->addChild(Pad::create("cover", swallowing(-18)));
    popup->addChild(Pad::create("button", swallowing(-18)));
    popup->addChild(Pad::create("behind all", swallowing(-18)), -1);
    stage.add(Pad::create("list", {.priority = -18}), -9);
    stage.add(Pad::create("guide", {.priority = -19}), -9);
    stage.press({50, 50});
    EXPECT_THAT(takeHeard(), ElementsAre("guide began", "list began", "button began"));
    stage.move({60, 50});
    EXPECT_THAT(takeHeard(), ElementsAre("guide moved", "list moved", "button moved"));
    stage.release();
    EXPECT_THAT(takeHeard(), ElementsAre("guide ended", "list ended", "button ended"));
}

// The answer lists who would be asked, in order, without calling a handler. Since claims are
// unknown until then, button is listed behind a ground that would swallow the touch; the invisible
// pad is left out.
TEST_F(TouchOrder, AQuestionForItTouchesNobody) {
    Stage stage;
    auto ground = stage.add(Pad::create("ground", swallowing(-1)));
    auto button = stage.add(Pad::create("button", swallowing(1)), 5);
    stage.add(Pad::create("hidden", swallowing(-2)))->setVisible(false);
    EXPECT_THAT(TouchDispatcher::sharedTouchDispatcher()->offeredAt({50, 50}),
                ElementsAre(Ref<Node>(ground), Ref<Node>(button)));
    stage.step();
    EXPECT_THAT(takeHeard(), IsEmpty());
}

TEST_F(TouchOrder, WhoDoesNotClaimHearsNoMore) {
    Stage stage;
    // far is asked first but the touch is outside its square. A pad that does not claim swallows
    // nothing either, so near gets its turn.
    stage.add(Pad::create("far", swallowing(1), {300, 300}));
    stage.add(Pad::create("near", swallowing(2)));
    stage.tap({50, 50});
    EXPECT_THAT(takeHeard(), ElementsAre("far began", "near began", "near ended"));
}

TEST_F(TouchOrder, APriorityCountsFromTheNextTouch) {
    Stage stage;
    auto one = stage.add(Pad::create("one", swallowing(0)));
    auto two = stage.add(Pad::create("two", swallowing(0)));
    // Runs while two hears the first touch. That touch stays with two to its end, and only the
    // second tap goes to one, which then swallows it.
    two->then = [&] { one->setTouchPriority(-1); };
    stage.tap({50, 50});
    stage.tap({50, 50});
    EXPECT_THAT(takeHeard(), ElementsAre("two began", "two ended", "one began", "one ended"));
}

TEST_F(SingleTouches, HiddenAndCutAwayNodesGetNone) {
    class Window : public Node {
        // Cuts the window off above 50: the row is 100 high, yet a tap at 60 misses it and one at
        // 40 reaches it.
        bool clipsAway(Point point) const override { return point.y > 50; }
    };
    Stage stage;
    auto group = stage.add(Node::create());
    group->addChild(Pad::create("hidden"));
    group->setVisible(false);
    auto window = stage.add(make<Window>());
    window->addChild(Pad::create("row"));
    stage.tap({10, 60});
    EXPECT_THAT(takeHeard(), IsEmpty());
    stage.tap({10, 40});
    EXPECT_THAT(takeHeard(), ElementsAre("row began", "row ended"));

    // Opacity does not matter; hidden in mid-touch, the touch ends.
    group->setVisible(true);
    group->getChildByTag(-1)->setOpacity(0);
    // At this height the row is cut away, so only the pad in the group can hear the finger.
    stage.press({10, 60});
    group->setVisible(false);
    stage.move({10, 61});
    stage.release();
    EXPECT_THAT(takeHeard(), ElementsAre("hidden began", "hidden cancelled"));
}

TEST_F(SingleTouches, EndOnceWithCancelledWhenTheHandlerGoes) {
    // Each way takes its own reference, so the pad outlives its removal from the stage.
    std::function<void(Ref<Pad>)> ways[] = {
        [](Ref<Pad> pad) { pad->setTouchEnabled(false); },
        [](Ref<Pad> pad) { pad->removeFromParent(); },
        [](Ref<Pad> pad) { pad->parent()->removeFromParent(); },
        [](Ref<Pad>) { Director::sharedDirector()->replaceScene(Scene::create()); },
    };
    for (auto& leave : ways) {
        Stage stage;
        auto group = stage.add(Node::create());
        auto pad = Pad::create("pad");
        group->addChild(pad);
        stage.press({50, 50});
        leave(pad);
        stage.step();
        // The finger goes on after the handler has gone. The pad must have heard one cancellation
        // by then and nothing after it.
        stage.move({60, 50});
        stage.release();
        EXPECT_THAT(takeHeard(), ElementsAre("pad began", "pad cancelled"));

        // The same from inside its own handler.
        if (!pad->parent()) group->addChild(pad);
        if (!group->parent()) stage.add(group);
        pad->setTouchEnabled(true);
        // A pad that is not running gets no touch, so there is nothing to repeat for it.
        if (!pad->isRunning()) continue;
        pad->then = [&] { leave(pad); };
        stage.tap({50, 50});
        // The pad still claims the touch by its return value, but it has already gone, so a
        // cancellation follows at once.
        EXPECT_THAT(takeHeard(), ElementsAre("pad began", "pad cancelled"));
    }
}

TEST_F(SingleTouches, HandlersComeAndGoDuringADispatch) {
    Stage stage;
    auto first = stage.add(Pad::create("first", {.priority = -3}));
    auto removed = stage.add(Pad::create("removed", {.priority = -2}));
    stage.add(Pad::create("last", {.priority = -1}));
    // Changes the list of handlers while it is being walked. removed must not be asked any more,
    // late must wait for the next touch although its priority has not been reached yet, and last
    // must not be skipped. first gives up its last reference inside its own handler, so the
    // dispatcher has to hold the node until the call returns.
    first->then = [&] {
        removed->removeFromParent();
        removed = nullptr;
        stage.scene()->addChild(Pad::create("late", {.priority = -2}));
        first->removeFromParent();
        first = nullptr;
    };
    stage.tap({50, 50});
    EXPECT_THAT(takeHeard(), ElementsAre("first began", "first cancelled", "last began", "last ended"));
    stage.tap({50, 50});
    EXPECT_THAT(takeHeard(), ElementsAre("late began", "last began", "late ended", "last ended"));
}

// Off the stage, switching on is only remembered and the registration follows on entering.
// Switching on once more must not register a second time.
TEST_F(SingleTouches, SwitchingOnCountsFromEntering) {
    struct Counting : Node {
        void registerWithTouchDispatcher() override {
            ++registered;
            Node::registerWithTouchDispatcher();
        }
        int registered = 0;
    };
    Stage stage;
    auto node = make<Counting>();
    node->setTouchEnabled(true);
    EXPECT_EQ(node->registered, 0);
    stage.add(node);
    node->setTouchEnabled(true);
    EXPECT_EQ(node->registered, 1);
}

// What a screen switches off when a touch begins, it switches on again when the touch ends.
TEST_F(SingleTouches, SwitchedOnWhileItLeavesANodeTakesNone) {
    Stage stage;
    auto first = stage.add(Pad::create("first", {.priority = -1}));
    auto leaving = stage.add(Pad::create("leaving"));
    stage.press({50, 50});
    // Set after the first press, so it runs at the next thing this pad hears: the cancellation
    // caused by its removal. Switched on again at that moment, the pad must not be offered the
    // second finger, hence no further "leaving began".
    leaving->then = [&] {
        leaving->setTouchEnabled(false);
        leaving->setTouchEnabled(true);
    };
    first->then = [&] { leaving->removeFromParent(); };
    stage.press({50, 50}, 1);
    EXPECT_THAT(takeHeard(), ElementsAre("first began", "leaving began", "first began", "leaving cancelled"));
}

TEST_F(SingleTouches, AGuardTakesTouchesAway) {
    Stage stage;
    stage.add(Pad::create("pad"));
    auto* touches = TouchDispatcher::sharedTouchDispatcher();
    // The guard is asked before the nodes and can give a touch to nobody; the whole tap is then
    // lost, its end included. It takes itself out during its own call, so the second tap gets
    // through.
    touches->setGuard([=](Touch&) {
        touches->setGuard(nullptr);
        return TouchDispatcher::nobody;
    });
    stage.tap({50, 50});
    EXPECT_THAT(takeHeard(), IsEmpty());
    stage.tap({50, 50});
    EXPECT_THAT(takeHeard(), ElementsAre("pad began", "pad ended"));
}

TEST_F(SingleTouches, TheSecondTapOfADoubleTapReachesNobodyBehindWhatTheFirstClosed) {
    Stage stage;
    stage.add(Pad::create("behind"), 0);
    auto tapTwice = [&](bool closes, float seconds, Point beside = {}) {
        // Half a second of rest keeps one round from affecting the next.
        stage.step(0.5f);
        Ref<Pad> front = stage.add(Pad::create("front", swallowing(-1)), 1);
        stage.press({50, 50});
        // Set after the press, so the front pad goes when the finger lifts, as a button does that
        // closes its window.
        if (closes) front->then = [&] { front->removeFromParent(); };
        stage.release();
        stage.step(seconds);
        takeHeard();
        stage.tap(Point{50, 50} + beside);
        front->removeFromParent();
        return takeHeard();
    };
    // With the front gone, a second tap after 0.3 seconds reaches nobody. After 0.5 seconds, or 45
    // points to the side, it counts for what lies behind. If the front stays, even a quick tap is
    // meant for it.
    EXPECT_THAT(tapTwice(true, 0.3f), IsEmpty());
    EXPECT_THAT(tapTwice(true, 0.5f), ElementsAre("behind began", "behind ended"));
    EXPECT_THAT(tapTwice(true, 0.1f, {45, 0}), ElementsAre("behind began", "behind ended"));
    EXPECT_THAT(tapTwice(false, 0.1f), ElementsAre("front began", "front ended"));
}

TEST_F(SingleTouches, TheSecondTapOfADoubleTapReachesNothingThatTheFirstHasBrought) {
    Stage stage;
    Ref<Pad> row = stage.add(Pad::create("row", swallowing(1)), 0), pays = Pad::create("pays", swallowing(1));
    // Makes the change at the end of a first tap and returns what a second one reaches at once. A
    // third, after half a second, must arrive at the new pad, which shows that it was only kept
    // back for a time.
    auto tapTwice = [&](const std::function<void()>& change) {
        stage.press({50, 50});
        row->then = change;
        stage.release();
        row->then = nullptr;
        takeHeard();
        stage.tap({50, 50});
        const std::vector<std::string> heard = takeHeard();
        stage.step(0.5f);
        stage.tap({50, 50});
        EXPECT_THAT(takeHeard(), Contains("pays ended")) << "who has seen it";
        pays->removeFromParent();
        row->setPosition(0, 0);
        stage.step(0.5f);
        return heard;
    };
    EXPECT_THAT(tapTwice([&] { stage.add(pays, 1); }), IsEmpty()) << "a question";
    // Nothing is laid over the row here: it moves away, and the new pad turns up at the tapped
    // place.
    auto unfold = [&] {
        row->setPosition(0, 200);
        stage.add(pays, 0);
    };
    EXPECT_THAT(tapTwice(unfold), IsEmpty()) << "a card below a row that moves up";
}

TEST_F(SingleTouches, NoTapIsTakenWhereTheAnswerToOneHasJustArrived) {
    Stage stage;
    stage.add(Pad::create("moved here"));
    auto* touches = TouchDispatcher::sharedTouchDispatcher();
    EXPECT_FALSE(touches->tappedJustNow());
    stage.tap({50, 50});
    // Gives the place of a recent tap, and nothing before the first tap or a second after the
    // last.
    EXPECT_EQ(touches->tappedJustNow(), (Point{50, 50}));
    stage.step(1);
    EXPECT_FALSE(touches->tappedJustNow());

    stage.tap({50, 50});
    // From here on a tap near the last one is passed over: 5 points beside it is still the same
    // place, 45 points is not.
    touches->passOverSecondTap();
    takeHeard();
    stage.step(0.3f);
    stage.tap({55, 50});
    EXPECT_THAT(takeHeard(), IsEmpty());
    stage.tap({95, 50});
    EXPECT_THAT(takeHeard(), ElementsAre("moved here began", "moved here ended"));
    // The steps since the call add up to only 0.4 seconds, yet the first place takes taps again,
    // because a tap elsewhere has come in between.
    stage.step(0.1f);
    stage.tap({50, 50});
    EXPECT_THAT(takeHeard(), ElementsAre("moved here began", "moved here ended"));
}

// A slow answer has not made the button another one.
TEST_F(SingleTouches, ATapCountsWhereTheAnswerToTheLastOneHasChangedNothing) {
    Stage stage;
    Ref<Pad> button = stage.add(Pad::create("button", swallowing(1)));
    stage.add(Pad::create("below", swallowing(1)), -1);
    auto* touches = TouchDispatcher::sharedTouchDispatcher();
    auto tapAfterAnswer = [&](Point buttonMovesTo) {
        stage.tap({50, 50});
        // Remembers the tap that asked the question, to be compared with the stage when the answer
        // arrives.
        const TouchDispatcher::Tap asked = touches->lastTap();
        // Longer than the half second that normally keeps a second tap back, so what is passed
        // over below is due to the change alone.
        stage.step(0.6f);
        button->setPosition(buttonMovesTo);
        touches->passOverIfChanged(asked);
        takeHeard();
        stage.tap({50, 50});
        return takeHeard();
    };
    EXPECT_THAT(tapAfterAnswer({0, 0}), ElementsAre("button began", "button ended"));
    // The button has moved up and the pad below now lies under the finger, so the tap must not
    // reach it.
    EXPECT_THAT(tapAfterAnswer({0, 200}), IsEmpty());
}

// Until the answer comes, something lies before it.
TEST_F(SingleTouches, OnlyWhereOneTapsManyTimesTheNextTapCountsAtOnce) {
    Stage stage;
    Ref<Pad> button = stage.add(Pad::create("button", swallowing(1))), lock;
    auto* touches = TouchDispatcher::sharedTouchDispatcher();
    for (const bool isOneOfMany : {false, true}) {
        TouchDispatcher::Tap asked;
        stage.press({50, 50});
        // The tap is remembered before the lock is laid over the button, so it tells of the stage
        // as the player saw it.
        button->then = [&] {
            if (isOneOfMany) touches->expectMoreTaps();
            asked = touches->lastTap();
            lock = stage.add(Pad::create("lock", swallowing(-1)), 1);
        };
        stage.release();
        stage.step(0.1f);
        lock->removeFromParent();
        touches->passOverIfChanged(asked);
        takeHeard();
        stage.tap({50, 50});
        // Announced as one of many, the tap 0.1 seconds later gives "began" and "ended". Otherwise
        // it reaches nobody, although the button is in front again.
        EXPECT_EQ(takeHeard().size(), isOneOfMany ? 2u : 0u);
        stage.step(0.5f);
    }
}

// What comes up under a finger that goes on tapping may cost something.
TEST_F(SingleTouches, AQuestionHearsNothingUntilTheFingerRests) {
    Stage stage;
    Ref<Pad> button = stage.add(Pad::create("button", swallowing(1)));
    stage.press({50, 50});
    button->then = [&] {
        TouchDispatcher::sharedTouchDispatcher()->passOverHastyTaps();
        stage.add(Pad::create("question", swallowing(-1)), 1);
    };
    stage.release();
    takeHeard();
    // Six taps, a quarter of a second apart, last 1.5 seconds in all. The question stays deaf
    // throughout, so the pause counts from the latest tap and not from the first.
    for (int hasty = 0; hasty < 6; ++hasty) {
        stage.step(0.25f);
        stage.tap({50, 50});
        EXPECT_THAT(takeHeard(), IsEmpty());
    }
    stage.step(0.6f);
    stage.tap({50, 50});
    EXPECT_THAT(takeHeard(), ElementsAre("question began", "question ended"));
}

TEST_F(SingleTouches, ASwipeWhereATapHasJustClosedSomethingMovesWhatLiesBelow) {
    Stage stage;
    stage.add(Pad::create("list", {.drags = true}));
    stage.add(Pad::create("row"));
    // Once without movement and once by 50 points. The row hears neither, while the list, whose
    // role is to drag, may begin in both cases and gets a proper end only if the finger has really
    // moved.
    for (const float way : {0.0f, 50.0f}) {
        Ref<Pad> front = stage.add(Pad::create("front", swallowing(-1)), 1);
        stage.press({50, 50});
        front->then = [&] { front->removeFromParent(); };
        stage.release();
        takeHeard();
        stage.drag({50, 50}, {50, 50 + way});
        const std::vector<std::string> heard = takeHeard();
        EXPECT_EQ(heard.front(), "list began");
        EXPECT_EQ(heard.back(), way > 0 ? "list ended" : "list cancelled")
            << "it is no tap for the list, either";
        EXPECT_THAT(heard, Not(Contains("row began")));
        stage.step(0.5f);
    }
}

TEST_F(SingleTouches, TellTheirPlacesInBothSpaces) {
    Stage stage({640, 960});
    struct Keeper : Node {
        // The assignment both keeps the touch and, being not null, claims it.
        bool onTouchBegan(Touch* touch) override { return kept = touch; }
        Ref<Touch> kept;
    };
    auto keeper = stage.add(make<Keeper>());
    keeper->setTouchEnabled(true);
    stage.press({100, 200});
    stage.move({110, 230});
    EXPECT_EQ(keeper->kept->delta(), (Point{10, 30}));
    // The view counts from the top: of 960 points in height, 230 from below are 730 from above.
    EXPECT_EQ(keeper->kept->viewLocation(), (Point{110, 730}));
    stage.release();
    // The kept reference still tells the last place after the touch is over.
    EXPECT_EQ(keeper->kept->location, (Point{110, 230}));
}

// --- All fingers

TEST_F(AllFingers, AreGatheredInTheOrderTheyLanded) {
    Stage stage;
    stage.add(Map::create());
    auto* window = TouchDispatcher::sharedTouchDispatcher();
    // The dispatcher only collects these reports; the map hears them with the next step, in the
    // order of landing and not of numbers.
    window->began(7, {10, 0});
    window->began(3, {20, 0});
    stage.step();
    EXPECT_THAT(takeHeard(), ElementsAre("map began 7:10+0 3:20+0"));
    window->moved(3, {25, 0});
    // Two moves within a step arrive as one, from 20 to 30, and the finger at rest is listed with
    // +0. The step after it has nothing to tell.
    window->moved(3, {30, 0});
    stage.step();
    EXPECT_THAT(takeHeard(), ElementsAre("map moved 7:10+0 3:30+10"));
    stage.step();
    EXPECT_THAT(takeHeard(), IsEmpty());
    window->ended(7, {11, 0});
    window->moved(3, {31, 0});
    // A finger that moves and ends in the same step is reported in both phases, its way counted
    // once: +1 for the move, then +0. To the map a cancelled finger is simply an ended one.
    window->cancelled(3);
    stage.step();
    EXPECT_THAT(takeHeard(), ElementsAre("map ended 7:11+1", "map moved 3:31+1", "map ended 3:31+0"));
}

// The system has taken the fingers, and may report them as lifted.
TEST_F(AllFingers, AreGoneWhenTheGameGoesAway) {
    Stage stage;
    stage.add(Map::create());
    stage.add(Pad::create("button", swallowing(5)));
    stage.press({50, 50}, 1);
    stage.press({110, 0}, 2);
    takeHeard();
    auto* window = TouchDispatcher::sharedTouchDispatcher();
    // This lift is still waiting when all fingers are let go, so the button hears a cancellation
    // and is not pressed.
    window->ended(1, {50, 50});
    window->letGo();
    EXPECT_THAT(takeHeard(), ElementsAre("button cancelled", "map ended 2:110+0"));
    // A late report about a finger already gone must do no harm; the new finger is then the only
    // one the map knows.
    stage.release(2);
    stage.press({120, 0}, 3);
    takeHeard();
    stage.move({130, 0}, 3);
    EXPECT_THAT(takeHeard(), ElementsAre("map moved 3:130+10")) << "one finger alone";
}

TEST_F(AllFingers, NeverSeeASwallowedTouch) {
    Stage stage;
    stage.add(Pad::create("button", swallowing(5), {0, 0}));
    stage.add(Pad::create("list", {.priority = 0, .keepsFromAllFingers = true}, {100, 0}));
    stage.add(Pad::create("screen", {.priority = 6}, {200, 0}));
    auto map = stage.add(Map::create(), 9);
    // Even asked before everyone and drawn in front, the map must not see a touch that another
    // node keeps from it.
    map->setTouchPriority(-201);
    // One finger on each pad, numbered by its place. The button swallows its finger and the list
    // withholds its own by its role, so the map learns of 250 alone.
    for (float x : {50, 150, 250}) stage.press({x, 50}, static_cast<int>(x));
    EXPECT_EQ(std::count(heard.begin(), heard.end(), "map began 250:250+0"), 1);
    takeHeard();
    stage.move({251, 50}, 250);
    EXPECT_THAT(takeHeard(), ElementsAre("screen moved", "map moved 250:251+1"));
    // Switched off in mid-touch, the map gets an end for its finger at the last known place and
    // way, before the finger is lifted.
    map->setTouchEnabled(false);
    stage.release(250);
    EXPECT_THAT(takeHeard(), ElementsAre("map ended 250:251+1", "screen ended"));
}

// --- Keys and the accelerometer

TEST_F(Keys, ReachEveryLayerOnStage) {
    struct Screen : Layer {
        void keyBackClicked() override {
            // Each layer takes itself away when it hears the key, so it can be heard only once.
            heard.push_back("back");
            removeFromParent();
        }
        void didAccelerate(double x, double) override { heard.push_back(formatText("%.1f", x)); }
    };
    Stage stage;
    auto hidden = stage.add(make<Screen>()), shown = stage.add(make<Screen>()),
         deaf = stage.add(make<Screen>());
    hidden->setVisible(false);
    hidden->setKeypadEnabled(true);
    shown->setKeypadEnabled(true);
    deaf->setAccelerometerEnabled(true);
    stage.pressBack();
    stage.pressBack();
    // Two layers have the keypad on and both are reached, the invisible one too, unlike with
    // touches. The third listens only to the accelerometer.
    EXPECT_THAT(takeHeard(), ElementsAre("back", "back"));
    keys::accelerated(0.5, 0);
    stage.step();
    EXPECT_THAT(takeHeard(), ElementsAre("0.5"));
}

}  // namespace
