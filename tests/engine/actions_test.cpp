/*
 * Runs actions and timers on a Stage whose time moves only when a test steps it, then compares
 * places, counts and the order of call-backs with what that much time must have brought. Each test
 * makes its own Stage, puts nodes on it, starts something, steps and looks. The first half is
 * about actions that change a node, the second about timers that call a method. Call-backs write
 * into locals they hold by reference, so those locals have to outlive the steps.
 */
#include <gmock/gmock.h>

#include "tests/support/Stage.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// --- Actions

TEST(Actions, ReachTheirEndInTime) {
    // halfWay is asked only in rows of more than 0.05 s, atEnd in all of them. Both see a node
    // that began at (10, 10) with opacity 100.
    struct Case {
        const char* name;
        Ref<Action> action;
        float seconds;
        std::function<bool(const Node&)> halfWay, atEnd;
    };
    // The bounds follow from that start: half of moveTo brings x to 55, over 40, and half of
    // fadeIn brings opacity from 100 to about 177, over 150. In "together" the move is over after
    // 0.1 s, so at 0.15 s the node has arrived but is still shrinking, and the null entry must not
    // disturb the others.
    const Case cases[] = {
        {"moveTo", moveTo(0.2f, {100, 50}), 0.2f, [](auto& node) { return node.position().x > 40; },
         [](auto& node) {
             return node.position() == Point{100, 50};
         }},
        {"moveBy", moveBy(0.1f, {0, 120}), 0.1f, [](auto& node) { return node.position().y < 130; },
         [](auto& node) {
             return node.position() == Point{10, 130};
         }},
        {"scaleTo", scaleTo(0.05f, 1.5f), 0.05f, [](auto& node) { return node.scale() > 1; },
         [](auto& node) { return node.scaleX() == 1.5f && node.scaleY() == 1.5f; }},
        {"scaleTo apart", scaleTo(1, 2, 3), 1, [](auto& node) { return node.scaleY() > node.scaleX(); },
         [](auto& node) { return node.scaleX() == 2 && node.scaleY() == 3; }},
        {"rotateBy", rotateBy(0.2f, -180), 0.2f, [](auto& node) { return node.rotation() < 0; },
         [](auto& node) { return node.rotation() == -180; }},
        {"fadeIn from where it is", fadeIn(1), 1, [](auto& node) { return node.opacity() > 150; },
         [](auto& node) { return node.opacity() == 255; }},
        {"fadeOut", fadeOut(0.01f), 0.01f, [](auto&) { return true; },
         [](auto& node) { return node.opacity() == 0; }},
        {"fadeTo", fadeTo(2, 20), 2, [](auto& node) { return node.opacity() < 90; },
         [](auto& node) { return node.opacity() == 20; }},
        {"together", together({moveTo(0.1f, {}), scaleTo(0.3f, 0), nullptr}), 0.3f,
         [](auto& node) { return node.position() == Point{} && node.scale() > 0; },
         [](auto& node) { return node.scale() == 0; }},
        {"shake", shake(0.1f, 6), 0.1f,
         [](auto& node) {
             // A shake may carry the node less than its strength of 6 away from where it stood.
             return distance(node.position(), {10, 10}) < 6;
         },
         [](auto& node) {
             // Compared exactly: a shake that left even a small offset behind would let nodes
             // drift with each one.
             return node.position() == Point{10, 10};
         }},
        {"at once", sequence({hide(), moveTo(0, {7, 8})}), 0, [](auto&) { return true; },
         [](auto& node) {
             // Neither step takes time, so both have to be done within a step of 0 seconds.
             return !node.isVisible() && node.position() == Point{7, 8};
         }},
    };
    Stage stage;
    for (auto& [name, action, seconds, halfWay, atEnd] : cases) {
        SCOPED_TRACE(name);
        auto node = stage.add(Node::create());
        node->setPosition(10, 10);
        node->setOpacity(100);
        bool over = false;
        // The call stands behind the action in one sequence, so over turns true when the action
        // has ended and not before.
        node->runAction(sequence({action, call([&](Node*) { over = true; })}));
        if (seconds > 0.05f) {
            stage.step(seconds / 2);
            EXPECT_FALSE(over);
            EXPECT_TRUE(halfWay(*node));
            stage.step(seconds / 2);
        } else {
            stage.step(seconds);
        }
        EXPECT_TRUE(over);
        EXPECT_TRUE(atEnd(*node));
    }
}

// Paces multiply down the tree: 3 of the parent times 2 of its own makes 6, so half a second on
// stage is 3 s for the ship. That is half of its 6 s move, x = 30, and 3 / 0.6 = 5 ticks.
TEST(Actions, ANodesPaceIsThatOfAllInIt) {
    struct Ticker : Node {
        void tick(float) { ++ticks; }
        int ticks = 0;
    };
    Stage stage;
    auto show = stage.add(Node::create());
    auto ship = make<Ticker>();
    show->addChild(ship);
    show->setPace(3);
    ship->setPace(2);
    ship->runAction(moveBy(6, {60, 0}));
    ship->schedule(&Ticker::tick, 0.6f);
    stage.step(0.5f);
    EXPECT_NEAR(ship->position().x, 30, 0.01f);
    EXPECT_EQ(ship->ticks, 5);
}

// Several actions may work on one position. Each has to add its share of a frame to where the node
// is; one that wrote a place reckoned from its own start would wipe out the others.
TEST(Actions, OverlappingMovesAddUp) {
    Stage stage;
    auto node = stage.add(Node::create());
    node->runAction(moveBy(0.2f, {10, 0}));
    node->runAction(shake(0.1f, 6));
    stage.step(0.1f);
    node->runAction(moveBy(0.2f, {10, 5}));
    // A jump from outside in the middle of both moves must survive them: 10 + 10 + 100 = 120 in x,
    // 5 in y, and nothing from the shake.
    node->setPosition(node->position() + Point{100, 0});
    // Longer than the 0.1 s left of the first move and the 0.2 s of the second, so both are
    // complete.
    stage.step(0.3f);
    EXPECT_NEAR(node->position().x, 120, 0.001f);
    EXPECT_NEAR(node->position().y, 5, 0.001f);
}

TEST(Actions, ASequenceLosesNoTime) {
    Stage stage;
    auto node = stage.add(Node::create());
    int rounds = 0;
    // At 60 frames a second a frame lasts about 0.0167 s, more than two delays of 0.007 s. The
    // time left over when a step ends has to pass to the next one, within the frame and beyond it:
    // 7 / 0.007 = 1000 rounds. One round a frame would give 420.
    node->runAction(repeatForever(sequence({delay(0.007f), nullptr, call([&](Node*) { ++rounds; })})));
    stage.step(7);
    EXPECT_NEAR(rounds, 1000, 1);

    // A round that takes no time comes once a frame.
    rounds = 0;
    // Without this the first repeat would go on adding to the same counter.
    node->stopAllActions();
    node->runAction(repeatForever(call([&](Node*) { ++rounds; })));
    // A repeat of nothing has neither a length nor an end, and the step must still return.
    node->runAction(repeatForever(nullptr));
    stage.step(0.1f);
    EXPECT_EQ(rounds, 6);
}

TEST(Actions, WaitOffStageAndGoOnWhileHidden) {
    Stage stage;
    auto node = Node::create();
    node->runAction(moveBy(1, {60, 0}));
    node->setVisible(false);
    // Two seconds would be enough for the whole move, but the node has no stage yet, so none of
    // them count.
    stage.step(2);
    EXPECT_EQ(node->position().x, 0);
    stage.add(node);
    stage.step(0.5f);
    EXPECT_NEAR(node->position().x, 30, 6) << "hidden ones move in longer steps";
    node->setVisible(true);
    // Once visible the node has caught up: 0.5 s hidden and 0.1 s shown make 0.6 s of 60 points
    // each, which is 36.
    stage.step(0.1f);
    EXPECT_NEAR(node->position().x, 36, 0.01f) << "which nobody sees";
    // A move to another parent ends nothing, a removal does.
    auto other = stage.add(Node::create());
    other->addChild(node);
    stage.step(0.15f);
    EXPECT_NEAR(node->position().x, 45, 0.01f);
    // The node is removed along with its parent, which ends its move too. Coming back on stage
    // does not revive it, so x stays at 45.
    other->removeFromParent();
    stage.add(other);
    stage.step(1);
    EXPECT_NEAR(node->position().x, 45, 0.01f);
}

TEST(Actions, WhatBeginsOnAHiddenNodeHasItsWholeTime) {
    Stage stage;
    auto node = stage.add(Node::create());
    node->setVisible(false);
    // Keeps the hidden node busy, so that it has time waiting for its next longer step when the
    // move begins.
    node->runAction(repeatForever(delay(1)));
    // One to seven hidden frames try different moments within a longer step. If a waiting frame
    // were credited to the new move, it would stand at 31 after half a second and not at 30.
    for (int frames = 1; frames <= 7; ++frames) {
        stage.step(static_cast<float>(frames) / 60);
        node->setPosition(0, 0);
        node->setVisible(true);
        node->runAction(moveBy(1, {60, 0}));
        stage.step(0.5f);
        EXPECT_NEAR(node->position().x, 30, 0.01f) << frames;
        // Finishes the move, so that it does not run on into the next round.
        stage.step(0.5f);
        node->setVisible(false);
    }
}

TEST(Actions, StoppingEndsTheNodesOwn) {
    Stage stage;
    auto parent = stage.add(Node::create());
    auto child = Node::create();
    parent->addChild(child);
    std::vector<std::string> calls;
    // The text is copied into the call-back because it runs long after say has returned; the list
    // is shared by reference.
    auto say = [&](std::string what) { return call([&calls, what](Node*) { calls.push_back(what); }); };
    child->runAction(sequence({delay(0.1f), say("child")}));
    parent->runAction(sequence({delay(0.1f), say("pending")}));
    parent->runAction(shake(1, 6));
    stage.step(0.05f);
    parent->stopAllActions();
    // The shake was stopped in the middle, and stopping has to take its offset back as well.
    EXPECT_EQ(parent->position(), Point{});
    parent->runAction(say("started right after"));
    stage.step(0.1f);
    // The parent's stop leaves the child's sequence alone: it has 0.05 s to go, so it comes after
    // the call that needs no time.
    EXPECT_THAT(calls, ElementsAre("started right after", "child"));
}

TEST(Actions, ACallBackMayStopRemoveAndStart) {
    Stage stage;
    auto node = stage.add(Node::create());
    std::vector<std::string> calls;
    auto never = call([&](Node*) { calls.push_back("never"); });
    // The first call stops the very sequence it runs in. Neither the rest of that sequence nor the
    // node's second action may follow, while the action started after the stop has to run.
    node->runAction(sequence({call([&](Node* runner) {
                                  runner->stopAllActions();
                                  runner->runAction(call([&](Node*) { calls.push_back("next"); }));
                              }),
                              never}));
    node->runAction(never);
    stage.step(0.1f);
    EXPECT_THAT(calls, ElementsAre("next"));

    calls.clear();
    Weak<Node> watched(node);
    // The call-back gives up both the stage's hold on the node and the test's own. The runner
    // still has to live until the call returns, since its parent is read afterwards, and must be
    // gone once the step is over.
    node->runAction(together({call([&](Node* runner) {
                                  runner->parent()->removeAllChildren();
                                  node = nullptr;
                                  calls.push_back(runner->parent() ? "on stage" : "removed");
                              }),
                              never}));
    stage.step();
    EXPECT_THAT(calls, ElementsAre("removed"));
    EXPECT_FALSE(watched.alive());
}

TEST(Actions, CallMethodsOfWhoStillLives) {
    struct Screen : Node {
        void over() { ++calls; }
        void overWith(Node* node) { calls += node->tag(); }
        int calls = 0;
    };
    Stage stage;
    auto screen = make<Screen>(), gone = make<Screen>();
    auto node = stage.add(Node::create());
    node->setTag(10);
    // call with an object and a method does not keep the object alive. The first adds 1, the
    // second is handed the running node and adds its tag of 10, and the third finds its object
    // gone and is passed over.
    node->runAction(sequence({call(screen.get(), &Screen::over), call(screen.get(), &Screen::overWith),
                              call(gone.get(), &Screen::over)}));
    gone = nullptr;
    stage.step();
    EXPECT_EQ(screen->calls, 11);
}

// --- Timers

class Ticker : public Node {
public:
    void tick(float elapsed) {
        told.push_back(elapsed);
        // Comes last because it may unschedule the ticker or give up the last references to it.
        if (then) then();
    }
    // No elapsed time is negative, so -1 tells a tock from a tick.
    void tock(float) { told.push_back(-1); }

    std::vector<float> told;
    std::function<void()> then;
};

// Counts ticks and tocks of this span alone and leaves them in told for a closer look. The ticker
// is read again after the step, so no call-back may set the caller's reference to null meanwhile.
std::size_t ticksIn(Stage& stage, const Ref<Ticker>& ticker, float seconds) {
    ticker->told.clear();
    stage.step(seconds);
    return ticker->told.size();
}

TEST(Timers, AnHourHas3600Seconds) {
    Stage stage;
    auto ticker = stage.add(make<Ticker>());
    ticker->schedule(&Ticker::tick, 1);
    EXPECT_EQ(ticksIn(stage, ticker, 0.98f), 0u);
    // Exact, not near: rounding errors of some 216,000 frames must not add up to a lost or an
    // extra second.
    EXPECT_EQ(ticksIn(stage, ticker, 3599.02f), 3600u);
}

TEST(Timers, KeepTheirPace) {
    Stage stage;
    auto ticker = stage.add(make<Ticker>());
    // Ten seconds are 600 frames, and a timer calls at most once in each. So 0.01 s gives 600 and
    // not 1000, the same as 0.
    for (auto [interval, calls] :
         {std::pair(1 / 33.0f, 330), {0.01f, 600}, {0.0f, 600}, {0.4f, 25}, {3.0f, 3}}) {
        ticker->schedule(&Ticker::tick, interval);
        EXPECT_NEAR(ticksIn(stage, ticker, 10), calls, 1) << interval;
    }
    // A long frame counts 0.1 s and calls once.
    ticker->schedule(&Ticker::tick, 0.03f);
    ticker->told.clear();
    Director::sharedDirector()->frame(5);
    EXPECT_THAT(ticker->told, ElementsAre(testing::FloatNear(0.1f, 1e-4f)));
}

TEST(Timers, OnePerObjectAndFunction) {
    Stage stage;
    auto ticker = stage.add(make<Ticker>());
    ticker->schedule(&Ticker::tick, 1);
    ticker->schedule(&Ticker::tock, 1);
    stage.step(0.9f);
    // Scheduling the same method again replaces its timer and counts from zero: the tick is due at
    // 1.4 s, the tock still at 1 s.
    ticker->schedule(&Ticker::tick, 0.5f);
    EXPECT_EQ(ticksIn(stage, ticker, 0.45f), 1u);  // tock
    EXPECT_EQ(ticksIn(stage, ticker, 0.1f), 1u);
    ticker->unschedule(&Ticker::tock);
    ticker->unschedule(&Ticker::tock);
    ticker->scheduleOnce(&Ticker::tick, 0.2f);
    EXPECT_EQ(ticksIn(stage, ticker, 5), 1u);
}

TEST(Timers, WaitOffStageAndGoOnWhileHidden) {
    Stage stage;
    auto ticker = make<Ticker>();
    ticker->scheduleOnce(&Ticker::tick, 0.3f);
    ticker->setVisible(false);
    EXPECT_EQ(ticksIn(stage, ticker, 1), 0u);
    stage.add(ticker);
    EXPECT_EQ(ticksIn(stage, ticker, 0.25f), 0u);
    EXPECT_EQ(ticksIn(stage, ticker, 0.05f), 1u);
}

TEST(Timers, TimeInTheBackgroundIsNone) {
    Stage stage;
    auto ticker = stage.add(make<Ticker>());
    ticker->schedule(&Ticker::tick, 0.1f);
    Director::sharedDirector()->pause();
    EXPECT_EQ(ticksIn(stage, ticker, 1), 0u);
    Director::sharedDirector()->resume();
    // Not even the 0.1 s that a long frame counts may come of this one, or the timer would call.
    Director::sharedDirector()->frame(3600);
    EXPECT_THAT(ticker->told, IsEmpty());
}

TEST(Timers, ACallBackMayCancelRearmAndDestroy) {
    Stage stage;
    auto ticker = stage.add(make<Ticker>());
    ticker->then = [&] { ticker->unscheduleAll(); };
    ticker->schedule(&Ticker::tick, 0.1f);
    EXPECT_EQ(ticksIn(stage, ticker, 1), 1u);

    ticker->then = [&] { ticker->scheduleOnce(&Ticker::tick, 0.1f); };
    ticker->scheduleOnce(&Ticker::tick, 0.1f);
    // Re-arming from within the call must not cost a frame: with 7 frames a round in place of 6
    // there would be 8 calls.
    EXPECT_EQ(ticksIn(stage, ticker, 1), 10u);

    Weak<Ticker> watched(ticker);
    int after = 0;
    ticker->then = [&] {
        stage.scene()->removeAllChildren();
        ticker = nullptr;
        // The function running here belongs to the ticker, so the ticker has to live until its
        // tick returns.
        after += watched.alive();
    };
    ticker->schedule(&Ticker::tick, 0.1f);
    ticker->schedule(&Ticker::tock, 0.1f);
    // The tock is due in the same frame and must not reach the ticker once it was removed.
    stage.step(1);
    EXPECT_EQ(after, 1);
    EXPECT_FALSE(watched.alive());
}

TEST(Timers, RunForObjectsThatAreNoNodes) {
    struct Pump : Object {
        void run(float) { ++runs; }
        int runs = 0;
    };
    Stage stage;
    auto pump = make<Pump>();
    // A plain Object is never on a stage, so its timer has none to wait for.
    Scheduler::sharedScheduler()->schedule(pump.get(), &Pump::run, 0.1f);
    EXPECT_TRUE(Scheduler::sharedScheduler()->isScheduled(pump, &Pump::run));
    stage.step(1);
    EXPECT_EQ(pump->runs, 10);
}

}  // namespace
