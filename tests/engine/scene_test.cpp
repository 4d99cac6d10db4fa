/*
 * Checks the life of objects, the node tree, the replacing of scenes and the work posted to the
 * main thread. Nodes and callbacks write what happens to them into the shared heard, and takeHeard
 * empties it, so the tests compare the exact order of events. Where a frame is needed, the Stage
 * of the fixture provides a running scene and moves time on.
 */
#include <gmock/gmock.h>

#include <thread>

#include "engine/base/MainThread.h"
#include "engine/draw/Renderer.h"
#include "engine/input/TouchDispatcher.h"
#include "tests/support/Stage.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

std::vector<std::string> heard;
std::vector<std::string> takeHeard() { return std::exchange(heard, {}); }

struct Staged : testing::Test {
    // Actors still on stage at the end of a test write when the stage is destroyed, after the last
    // check, so leftovers have to go.
    Staged() { heard.clear(); }
    Stage stage;
};
using NodesOnStage = Staged;
using Scenes = Staged;
using MainThread = Staged;

// --- Lifetime

TEST(Objects, AreKeptByRefsAlone) {
    struct Refusing : Object {
        bool init(int value) { return value > 0; }
    };
    EXPECT_TRUE(create<Refusing>(1));
    EXPECT_FALSE(create<Refusing>(0));

    // A copy has a life of its own.
    auto object = make<Refusing>();
    Weak<Refusing> watched(object);
    Refusing copy = *object;
    copy = *object;
    // The count belongs to the object and not to its value: neither copying nor assigning may
    // carry over the Ref that holds the original.
    EXPECT_EQ(copy.referenceCount(), 0);
    EXPECT_TRUE(watched.lock());
    const Ref<Refusing>& itself = object;
    // Assigns the sole Ref to itself. Letting go of the old object before taking the new one would
    // destroy it here.
    object = itself;
    EXPECT_EQ(object->referenceCount(), 1);
    object = nullptr;
    EXPECT_FALSE(watched.lock());

    // A destructor may hand itself to others.
    struct Leaving : Node {
        // The count goes up and back to zero while the object is already being destroyed; that
        // must not start a second destruction.
        ~Leaving() override { Ref<Node> held(this); }
    };
    make<Leaving>();
}

// --- The tree

TEST(NodeTree, ChildrenStandByZThenByOrderOfAdding) {
    auto parent = Node::create();
    for (int tag : {1, 2, 3, 4}) parent->addChild(Node::create(), tag == 2 ? -1 : 0, tag);
    auto tags = [&] {
        std::vector<int> found;
        for (auto& child : parent->children()) found.push_back(child->tag());
        return found;
    };
    EXPECT_THAT(tags(), ElementsAre(2, 1, 3, 4));
    parent->getChildByTag(1)->setZOrder(5);
    EXPECT_THAT(tags(), ElementsAre(2, 3, 4, 1));
    // A new z puts the node behind those that already have it in the list, so 3 comes after 1
    // although it was added later and 1 was moved first.
    parent->getChildByTag(3)->setZOrder(5);
    EXPECT_THAT(tags(), ElementsAre(2, 4, 1, 3));
}

TEST(NodeTree, TagsFindTheFirstDirectChild) {
    auto parent = Node::create(), grandchild = Node::create();
    auto behind = Layer::create(), front = Layer::create();
    parent->addChild(front, 99, 103);
    parent->addChild(behind, 10, 103);
    behind->addChild(grandchild, 0, 7);
    // First means first in the order of z: behind, at 10, is found before front, at 99, although
    // it was added later. Once it is removed, the same tag finds front.
    EXPECT_EQ(parent->getChildByTag(103), behind.get());
    EXPECT_EQ(parent->getChildByTag(7), nullptr);
    EXPECT_EQ(parent->childByTag<Scene>(103), nullptr);
    EXPECT_EQ(grandchild->ancestorAs<Layer>(1), behind.get());
    EXPECT_EQ(grandchild->ancestor(2), parent.get());
    EXPECT_EQ(grandchild->ancestor(3), nullptr);
    parent->addChild(nullptr);
    parent->removeChildByTag(1);
    parent->removeChildByTag(103);
    EXPECT_EQ(parent->getChildByTag(103), front.get());
}

TEST_F(NodesOnStage, AParentKeepsItsChildrenAndNobodyElseDoes) {
    auto node = stage.add(Node::create());
    Weak<Node> watched(node);
    // An endless action must not hold its node, or the node would outlive its removal below.
    node->runAction(repeatForever(delay(1)));
    node = nullptr;
    EXPECT_TRUE(watched.alive());
    stage.scene()->removeAllChildren();
    EXPECT_FALSE(watched.alive());
}

TEST(NodeTree, SpacesFollowPositionAnchorScaleAndRotation) {
    auto parent = Node::create(), node = Node::create();
    parent->addChild(node);
    parent->setPosition(100, 200);
    parent->setScale(2);
    node->setSize(10, 20);
    node->setAnchor(0.5f, 0.5f);
    node->setPosition(30, 40);
    node->setScaleX(3);
    // In the parent's space: 10 * 3 = 30 wide and 20 high, centred on (30, 40), so the corner is
    // (15, 30). In the world that corner is (100 + 15 * 2, 200 + 30 * 2) = (130, 260).
    EXPECT_EQ(node->boundingBox(), (Rect{{15, 30}, {30, 20}}));
    EXPECT_EQ(node->toWorldSpace({0, 0}), (Point{130, 260}));
    EXPECT_LT(distance(node->toNodeSpace({160, 280}), {5, 10}), 1e-4f);
    // Clockwise: what points up points right.
    node->setScale(1);
    node->setRotation(90);
    // The middle of the top edge, 10 above the anchor point. A quarter turn clockwise puts it 10
    // to the right of (30, 40).
    Point top = node->toParent().apply({5, 20});
    EXPECT_NEAR(top.x, 40, 1e-4f);
    EXPECT_NEAR(top.y, 40, 1e-4f);
}

TEST(NodeTree, OpacityReachesChildrenOnlyWherePassedOn) {
    auto parent = Node::create(), child = Node::create();
    parent->addChild(child);
    parent->setOpacity(100);
    // Too large a value is cut to 255. Passed on, the parent's 100 then scales it to 100.
    child->setOpacity(300);
    EXPECT_EQ(child->drawnOpacity(), 255);
    parent->setPassesOpacity(true);
    EXPECT_EQ(child->drawnOpacity(), 100);
}

TEST_F(NodesOnStage, DrawsBehindAndInFront) {
    struct Picture : Node {
        void draw(Renderer& renderer) override {
            heard.push_back(std::to_string(tag()));
            EXPECT_EQ(renderer.transform.apply({}), toWorldSpace({}));
        }
    };
    auto picture = stage.add(make<Picture>());
    picture->setTag(0);
    picture->setPosition(10, 20);
    // Here z is also the tag. A negative z is drawn before the parent, the others after it, and
    // the hidden 2 not at all.
    for (int z : {1, -1, 2}) picture->addChild(make<Picture>(), z, z);
    picture->getChildByTag(2)->setVisible(false);
    stage.draw();
    EXPECT_THAT(takeHeard(), ElementsAre("-1", "0", "1"));
}

// --- On stage

class Actor : public Layer {
public:
    static Ref<Actor> create(std::string name) {
        // Needs the engine:: in front, as a bare create would find this class's own.
        auto actor = engine::create<Actor>();
        actor->name = std::move(name);
        return actor;
    }
    void onEnter() override { say("enters"); }
    void onEnterTransitionDidFinish() override { say("stands"); }
    void onExit() override { say("leaves"); }
    ~Actor() override { heard.push_back(name + " goes"); }

    std::string name;
    // Called after the note, so whatever it sets off is heard later. The lambdas capture their
    // actor as a raw pointer: a Ref would make the actor hold itself.
    std::function<void(const std::string&)> then;

private:
    void say(const std::string& what) {
        heard.push_back(name + " " + what);
        if (then) then(what);
    }
};

Ref<Scene> sceneOf(const Ref<Node>& node) {
    auto scene = Scene::create();
    scene->addChild(node);
    return scene;
}

TEST_F(NodesOnStage, EachNodeEntersStandsAndLeavesOnce) {
    auto root = Actor::create("root");
    root->then = [root = root.get()](const std::string& what) {
        if (what == "enters") root->addChild(Actor::create("a"));
        if (what == "stands") root->addChild(Actor::create("b"));
    };
    stage.run(sceneOf(root));
    // Added while root stands, b catches up at once with entering and standing, before the turn of
    // a. Nobody stands twice.
    EXPECT_THAT(takeHeard(),
                ElementsAre("root enters", "a enters", "root stands", "b enters", "b stands", "a stands"));
    root = nullptr;
    stage.run(Scene::create());
    // Children leave before their parent but go after it, since root's destructor writes its line
    // before its base lets go of the children.
    EXPECT_THAT(takeHeard(),
                ElementsAre("a leaves", "b leaves", "root leaves", "root goes", "a goes", "b goes"));
}

TEST_F(NodesOnStage, ANodeMayLeaveWhileItEnters) {
    auto actor = Actor::create("actor");
    actor->then = [actor = actor.get()](const std::string& what) {
        if (what == "enters") actor->removeFromParent();
    };
    stage.scene()->addChild(actor);
    EXPECT_THAT(takeHeard(), ElementsAre("actor enters", "actor leaves"));
    EXPECT_EQ(actor->parent(), nullptr);
}

TEST_F(NodesOnStage, WhatEntersMayTakeItsParentAlong) {
    auto parent = stage.add(Actor::create("parent"));
    auto child = Actor::create("child");
    child->then = [child = child.get()](const std::string& what) {
        if (what == "enters") child->parent()->removeFromParent();
    };
    Actor* raw = parent;
    // From here on the tree alone holds the parent. It is removed while its own addChild is
    // running, so it must be kept until that is done: "parent goes" comes last.
    parent = nullptr;
    takeHeard();
    raw->addChild(child);
    EXPECT_THAT(takeHeard(), ElementsAre("child enters", "child leaves", "parent leaves", "parent goes"));
}

// --- Replacing the scene

class Quitter : public Node {
public:
    void quit(float) {
        auto* director = Director::sharedDirector();
        Scene* before = director->runningScene();
        director->replaceScene(Scene::create());
        // The tree held the last Ref, as the test has dropped its own. The line below therefore
        // uses locals and no members.
        parent()->removeChild(this);
        heard.push_back(director->runningScene() == before ? "still in the old scene" : "too early");
    }
};

TEST_F(Scenes, AreReplacedAfterTheCurrentHandler) {
    Weak<Scene> before(stage.scene());
    auto quitter = stage.add(make<Quitter>());
    quitter->scheduleOnce(&Quitter::quit, 0.1f);
    quitter = nullptr;
    stage.step(0.1f);
    EXPECT_THAT(takeHeard(), ElementsAre("still in the old scene"));
    EXPECT_FALSE(before.alive());
    EXPECT_TRUE(stage.scene());
}

// What the same frame still has in store for the old scene stays undone.
TEST_F(Scenes, AReplacedOneHearsNoMore) {
    struct Screen : Layer {
        void leave(float) { replace("timer"); }
        void act() { replace("action"); }
        void keyBackClicked() override { replace("key"); }
        bool onTouchBegan(Touch*) override { return true; }
        void onTouchEnded(Touch*) override { replace("touch"); }
        static void replace(const char* how) {
            heard.push_back(how);
            Director::sharedDirector()->replaceScene(Scene::create());
        }
    };
    auto* touches = TouchDispatcher::sharedTouchDispatcher();
    const std::pair<const char*, std::function<void(Screen&)>> ways[] = {
        {"timer", [](Screen& screen) { screen.scheduleOnce(&Screen::leave, 0); }},
        {"action", [](Screen& screen) { screen.runAction(call(&screen, &Screen::act)); }},
        {"key", [](Screen& screen) { screen.setKeypadEnabled(true); }},
        {"touch", [](Screen& screen) { screen.setTouchEnabled(true); }},
    };
    // Two screens are ready to answer in the same frame. The first one replaces the scene, so the
    // second must stay silent and a single note remains. Touches and the back key are sent in each
    // round, whichever way was prepared.
    for (auto& [name, prepare] : ways) {
        for (int i = 0; i < 2; ++i) prepare(*stage.add(make<Screen>()));
        touches->began(1, {10, 10});
        touches->began(2, {10, 10});
        touches->ended(1, {10, 10});
        touches->ended(2, {10, 10});
        stage.pressBack();
        EXPECT_THAT(takeHeard(), ElementsAre(name));
    }
}

// Notes the clipping that the transition asks for.
class ClipWatcher : public NullRenderer {
public:
    // Keeps the x of the second corner as the uncovered edge; -1 means that no clipping was asked
    // for.
    void pushClip(const Affine&, std::span<const Point> corners) override { edge = corners[1].x; }
    float edge = -1;
};

TEST_F(Scenes, ATransitionUncoversTheNewOneFromTheLeft) {
    stage.run(sceneOf(Actor::create("old")));
    Director* director = Director::sharedDirector();
    director->replaceScene(sceneOf(Actor::create("new")), 0.8f);
    takeHeard();
    stage.step(0.4f);
    // Leaving and entering come as the transition starts. The old scene lives on until the end,
    // and the new one stands only then.
    EXPECT_THAT(takeHeard(), ElementsAre("old leaves", "new enters"));
    ClipWatcher watcher;
    director->draw(watcher);
    // Half of 0.8 s has uncovered half of the width of 640.
    EXPECT_NEAR(watcher.edge, 320, 11);

    // Touches rest meanwhile.
    auto* touches = TouchDispatcher::sharedTouchDispatcher();
    // Notes a touch as soon as it is handed out, whoever might want it, so silence means that the
    // tap was held back altogether.
    touches->setGuard([](Touch&) {
        heard.push_back("touch");
        return TouchDispatcher::nobody;
    });
    stage.tap({10, 10});
    EXPECT_THAT(takeHeard(), IsEmpty());

    stage.step(0.4f);
    EXPECT_THAT(takeHeard(), ElementsAre("old goes", "new stands"));
    // Reset, since the watcher still has the values from the transition. Afterwards neither
    // clipping nor quads are expected until the stats are turned on.
    watcher.edge = -1;
    watcher.quads = 0;
    director->draw(watcher);
    EXPECT_EQ(watcher.edge, -1);
    EXPECT_EQ(watcher.quads, 0);
    director->setDisplayStats(true);
    director->draw(watcher);
    EXPECT_GT(watcher.quads, 0);
    stage.tap({10, 10});
    EXPECT_THAT(takeHeard(), ElementsAre("touch"));
}

TEST_F(Scenes, ANewOneMayInterruptATransition) {
    Director* director = Director::sharedDirector();
    director->replaceScene(sceneOf(Actor::create("first")), 0.8f);
    stage.step(0.1f);
    // Takes over in the middle of the transition: the first scene has entered, so it must leave,
    // but it never stood. Without a duration the second enters and stands in one step.
    director->replaceScene(sceneOf(Actor::create("second")));
    stage.step(0.1f);
    EXPECT_THAT(takeHeard(),
                ElementsAre("first enters", "first leaves", "first goes", "second enters", "second stands"));
}

// --- The frame

TEST_F(MainThread, WorkOfOtherThreadsKeepsItsOrder) {
    // The thread has ended before the first check, yet nothing is heard: posted work waits for the
    // next step. It runs there and not on the posting thread, so heard needs no lock.
    std::thread([] {
        for (int i = 0; i < 3; ++i) mainThread::post([i] { heard.push_back(std::to_string(i)); });
        // Work posted by posted work waits for the following frame, so something that posts itself
        // anew cannot hold up the current one.
        mainThread::post([] { mainThread::post([] { heard.push_back("next frame"); }); });
    }).join();
    EXPECT_THAT(takeHeard(), IsEmpty());
    stage.step();
    EXPECT_THAT(takeHeard(), ElementsAre("0", "1", "2"));
    stage.step();
    EXPECT_THAT(takeHeard(), ElementsAre("next frame"));
}

}  // namespace
