/*
 * Checks how XML layouts become node trees and how their timelines then move them. Tests write
 * small .ccbi files into the stage's asset folder, read them through LayoutReader and look at the
 * nodes, the log and the order of calls. Screen plays the classes of a game: the class maker
 * builds one under the element's name, and it notes its calls in the shared steps, which takeSteps
 * empties so that the next check sees just what came since. Time passes through stage.step, in
 * seconds, so expected values can be worked out from the keys.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <set>

#include "engine/base/Log.h"
#include "engine/base/Shared.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/Layout.h"
#include "engine/service/Files.h"
#include "engine/widget/ControlButton.h"
#include "tests/support/Stage.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

std::vector<std::string> steps;

// A class of the game, as a screen or a row is one.
struct Screen : Layer, LayoutHost {
    explicit Screen(std::string name) : name(std::move(name)) {}
    bool init() override {
        steps.push_back(name + " init");
        return Layer::init() && name != "Refuses";
    }
    void bind(LayoutBinder& layout) override {
        layout.member("_title", title);
        layout.member("_button", button);
        layout.member("_row", row);
        layout.handler("Pressed", &Screen::Pressed);
        layout.callback("onOver", &Screen::onOver);
    }
    // Notes which members are set at this very moment, which shows that children are bound before
    // their class is told. The hook runs after the note, so layouts it loads add their steps
    // behind it.
    void onNodeLoaded() override {
        steps.push_back(name + " loaded" + (title ? " with title" : "") + (row ? " with row" : ""));
        if (whenLoaded) whenLoaded(*this);
    }
    void setAniManager(Timelines* manager) override { timelines = manager; }
    // The number tells the events apart: in the tests below 1 comes with the press, 32 with the
    // tap and 16 with leaving the button.
    void Pressed(Node* sender, int event) {
        steps.push_back(name + " pressed " + std::to_string(sender->tag()) + " " + std::to_string(event));
    }
    void onOver(Node* node) {
        steps.push_back(name + " over");
        if (whenOver) whenOver(node);
    }

    std::string name;
    Ref<Label> title;
    Ref<ControlButton> button;
    Ref<Screen> row;
    Ref<Timelines> timelines;
    std::function<void(Node*)> whenOver;
    // Static, since Screens are made and loaded inside read, before a test has hold of one. The
    // hooks capture locals of their test by reference, so the fixture clears this for the next.
    static inline std::function<void(Screen&)> whenLoaded;
};

class Layout : public testing::Test {
protected:
    Layout() {
        files::setAssetFolder(stage.folder());
        steps.clear();
        Screen::whenLoaded = nullptr;
        // Layouts can invent classes such as Popup or Ship7, as their names simply give a Screen.
        // Null, for Unknown or after a failed init, is what the reader reports as "no ... can be
        // made".
        LayoutReader::setClassMaker([](std::string_view name) -> Ref<Node> {
            if (name == "Unknown") return nullptr;
            auto screen = make<Screen>(std::string(name));
            return screen->init() ? screen : nullptr;
        });
        LayoutReader::setTextSource([](std::string_view key) { return "text of " + std::string(key); });
    }

    void write(const std::string& name, std::string_view content) {
        // An ASSERT returns from write alone; the calling test goes on with its failure recorded.
        ASSERT_TRUE(files::replace(stage.folder() + name + ".ccbi", content));
        files::setAssetFolder(stage.folder());
    }
    Ref<Node> read(const std::string& name, Node* owner = nullptr) {
        return LayoutReader::read(name + ".ccbi", owner);
    }
    // Writes, reads and puts on stage.
    Ref<Screen> open(std::string_view content) {
        // Each call writes over the same file. The cast below gives null if the root is missing or
        // no Screen, so a layout opened here needs a class as its root.
        write("Opened", content);
        Ref<Node> root = read("Opened");
        if (root) stage.add(root);
        return dynamic_cast<Screen*>(root.get());
    }
    std::vector<std::string> takeSteps() { return std::exchange(steps, {}); }

    Stage stage;
};

// Percentages, right and top are taken from the window, then the offset is added: "right-20
// top-44" gives 640-20 = 620 and 1136-44 = 1092, or 960-44 = 916 in the low window.
TEST_F(Layout, CoordinatesFitBothWindows) {
    struct Case {
        const char* pos;
        Point tall, low;
    };
    const Case cases[] = {
        {"20 30.5", {20, 30.5f}, {20, 30.5f}},        {"50% 50%", {320, 568}, {320, 480}},
        {"right-20 top-44", {620, 1092}, {620, 916}}, {"right top+60", {640, 1196}, {640, 1020}},
        {"50%-10 -5", {310, -5}, {310, -5}},          {"25%+1.5 100%", {161.5f, 1136}, {161.5f, 960}},
    };
    for (const Case& known : cases) {
        SCOPED_TRACE(known.pos);
        // The distance from the start of the array is the index that names the file. This works
        // because known is a reference into cases; a copy would have an address of its own.
        write("Place" + std::to_string(&known - cases), "<Node pos=\"" + std::string(known.pos) + "\"/>");
    }
    // The files are written once and read under both resolutions, so a position has to be worked
    // out at each reading.
    for (bool tall : {true, false}) {
        Director::sharedDirector()->setDesignResolution({640, tall ? 1136.0f : 960.0f});
        for (const Case& known : cases) {
            SCOPED_TRACE(known.pos);
            Ref<Node> node = read("Place" + std::to_string(&known - cases));
            EXPECT_EQ(node->position(), tall ? known.tall : known.low);
        }
    }
    EXPECT_THAT(log::take(), IsEmpty());
}

// One number serves both axes of anchor, while scale gives two. Inside the 400 by 200 root, "50%
// top-10" is (200, 190) and a size of "100% 20" is 400 by 20.
TEST_F(Layout, AttributesReachTheirNodes) {
    write("All", R"(<Node size="400 200" anchor="0.5" scale="2 0.5" rotation="90" visible="no" tag="7">
        <Label key="energy" fontSize="30" width="100" align="center" pos="50% top-10" color="#FF8000" z="-1"/>
        <Label text="two&#10;lines" opacity="50"/>
        <ColorLayer size="100% 20" color="#000000"/>
        <Button text="Go" fontSize="20" size="140 54" enabled="no" z="3"/>
    </Node>)");
    Ref<Node> root = read("All");
    EXPECT_EQ(root->size(), (Size{400, 200}));
    EXPECT_EQ(root->anchor(), (Point{0.5f, 0.5f}));
    EXPECT_EQ(root->scaleY(), 0.5f);
    EXPECT_EQ(root->rotation(), 90);
    EXPECT_FALSE(root->isVisible());
    EXPECT_EQ(root->tag(), 7);
    // Children stand by z, then as written. With -1, 0, 0 and 3 that is the order of the file,
    // which the indices below rely on.
    ASSERT_EQ(root->children().size(), 4u);
    auto* label = dynamic_cast<Label*>(root->children()[0].get());
    EXPECT_EQ(label->text(), "text of energy");
    EXPECT_EQ(label->size().width, 100);
    EXPECT_EQ(label->position(), (Point{200, 190}));
    EXPECT_EQ(label->color(), (Color{255, 128, 0}));
    EXPECT_EQ(dynamic_cast<Label*>(root->children()[1].get())->text(), "two\nlines");
    EXPECT_EQ(root->children()[2]->size(), (Size{400, 20}));
    EXPECT_EQ(root->children()[2]->opacity(), 255);
    auto* button = dynamic_cast<ControlButton*>(root->children()[3].get());
    EXPECT_EQ(button->title(), "Go");
    EXPECT_EQ(button->size(), (Size{140, 54}));
    EXPECT_FALSE(button->isEnabled());
    EXPECT_THAT(log::take(), IsEmpty());
}

// An empty Member tests as false, yet takes calls through -> and remembers them. What it was told
// is not handed on: the real label starts with an empty text.
TEST_F(Layout, AMemberThatIsNotThereMayBeUsed) {
    Member<Label> title;
    title->setText("Hello");
    EXPECT_FALSE(title);
    EXPECT_EQ(title->text(), "Hello");
    auto there = Label::create();
    title = there;
    EXPECT_EQ(title->text(), "");
}

// A priority on a container is meant for the buttons in it; the popup's own stays 0. It reaches
// through Use into Part, whose plain button gets -18 and not the -5 of Part's root. A button's own
// number, here -6, stands.
TEST_F(Layout, ButtonsHaveThePriorityOfWhatTheyStandIn) {
    write("Part", R"(<Node priority="-5"><Button tag="1"/><Button tag="2" priority="-6"/></Node>)");
    auto popup = open(R"(<Popup priority="-18">
                           <Button tag="3"/>
                           <Use layout="Part" tag="4"/>
                         </Popup>)");
    EXPECT_EQ(popup->touchPriority(), 0);
    EXPECT_EQ(popup->getChildByTag(3)->touchPriority(), -18);
    EXPECT_EQ(popup->getChildByTag(4)->getChildByTag(1)->touchPriority(), -18);
    EXPECT_EQ(popup->getChildByTag(4)->getChildByTag(2)->touchPriority(), -6);
}

// A member or handler goes to the nearest class around its element. The inner titles therefore
// land in Inner and Row, and Outer's title stays empty.
TEST_F(Layout, NestedClassesBindTheirOwnAndAreCompleteFirst) {
    write("Row", R"(<Row><Label member="_title"/></Row>)");
    auto screen = open(R"(<Outer>
        <Node><Inner member="_row"><Label member="_title"/><Button tap="Pressed" tag="1" size="50 50"/></Inner></Node>
        <Use layout="Row" tag="9"/>
        <Button member="_button" tap="Pressed" press="Pressed" leave="Pressed" tag="2" pos="300 300" size="50 50"/>
    </Outer>)");
    // A class gets init when its element opens and is loaded once its children are done, so Outer
    // begins first and finishes last, with its row already bound.
    EXPECT_THAT(takeSteps(), ElementsAre("Outer init", "Inner init", "Inner loaded with title", "Row init",
                                         "Row loaded with title", "Outer loaded with row"));
    ASSERT_TRUE(screen->row && screen->button);
    EXPECT_FALSE(screen->title);
    EXPECT_TRUE(screen->timelines);
    EXPECT_FALSE(screen->row->timelines);
    EXPECT_EQ(screen->childByTag<Screen>(9)->name, "Row");
    stage.tap({10, 10});
    stage.tap({300, 300});
    // Ends 200 points away from the button, so it gives a press and a leave but no tap.
    stage.drag({300, 300}, {500, 300});
    EXPECT_THAT(takeSteps(), ElementsAre("Inner pressed 1 32", "Outer pressed 2 1", "Outer pressed 2 32",
                                         "Outer pressed 2 1", "Outer pressed 2 16"));
}

// With no class around it, the label goes to the owner passed to read. If that is a bare Scene, or
// there is none, the member is dropped without a log line.
TEST_F(Layout, MembersOutsideAnyClassGoToTheOwner) {
    write("Plain", R"(<Node><Label member="_title"/></Node>)");
    auto owner = make<Screen>("Owner");
    read("Plain", owner);
    EXPECT_TRUE(owner->title);
    read("Plain", Scene::create());
    read("Plain");
    EXPECT_THAT(log::take(), IsEmpty());
}

TEST_F(Layout, AClassMayLoadLayoutsWhileItIsLoaded) {
    write("Row", R"(<Row><Label member="_title"/></Row>)");
    // This runs for Row too, as it is loaded from within; the check of the name keeps Row from
    // loading another Row.
    Screen::whenLoaded = [&](Screen& screen) {
        if (screen.name == "Outer") screen.addChild(read("Row", &screen), 0, 5);
    };
    auto screen = open("<Outer><Label member=\"_title\"/></Outer>");
    EXPECT_TRUE(screen->childByTag<Screen>(5)->title);
    // One that holds itself ends too.
    Screen::whenLoaded = [&](Screen& screen) { screen.addChild(read("Row")); };
    // Each Row now asks for another as soon as it is loaded. The reader breaks the chain, says so
    // once and still gives back the outermost Row.
    EXPECT_TRUE(read("Row"));
    EXPECT_THAT(log::take(), ElementsAre("Row.ccbi:1: its classes load it again and again"));
}

// Attributes of Use, and of an element with like, fill the ${...} of the file they name;
// attributes on that file's root serve as defaults. So Ship7 keeps Unit's side and shows "Left
// 07", while Ship8 brings its own and shows "Right 08". Flag gets hull by way of words, which is
// filled in before it is passed on.
TEST_F(Layout, FilesAreTakenIntoOthers) {
    write("Unit", R"(<Unit size="200 100" side="Left">
        <Label member="_title" text="${side} ${hull}"/>
        <Use layout="Flag" words="flag of ${hull}" pos="10 20"/>
        <Timeline name="ami"><Track node="_title" property="pos" keys="0: 5 5"/></Timeline>
    </Unit>)");
    write("Flag", R"(<Label text="${words}" pos="1 1" opacity="40"/>)");
    write("Ship7", R"(<Ship7 like="Unit" hull="07" size="300 100"><Node tag="3"/></Ship7>)");
    write("Ship8", R"(<Ship8 like="Unit" hull="08" side="Right"/>)");
    auto seven = read("Ship7"), eight = read("Ship8");
    auto* ship = dynamic_cast<Screen*>(seven.get());
    EXPECT_EQ(ship->name, "Ship7");
    EXPECT_EQ(ship->size(), (Size{300, 100}));
    EXPECT_EQ(ship->title->text(), "Left 07");
    EXPECT_TRUE(ship->getChildByTag(3));
    EXPECT_TRUE(ship->timelines->has("ami"));
    // Unit's children come before Ship7's own, which makes the flag the second child. The pos on
    // Use overrides the flag's; the opacity it does not mention stays 40.
    auto* flag = dynamic_cast<Label*>(ship->children()[1].get());
    EXPECT_EQ(flag->text(), "flag of 07");
    EXPECT_EQ(flag->position(), (Point{10, 20}));
    EXPECT_EQ(flag->opacity(), 40);
    EXPECT_EQ(dynamic_cast<Screen*>(eight.get())->title->text(), "Right 08");
    EXPECT_EQ(eight->size(), (Size{200, 100}));
    EXPECT_THAT(log::take(), IsEmpty());
}

// The damage stays local: a file that cannot be parsed or a root that cannot be made gives no
// root, an element that cannot be made is left out, and a bad attribute or track leaves its node
// standing. Loop and Pool contain each other, and Self is built on itself.
TEST_F(Layout, WhatIsWrongIsLoggedWithItsPlaceAndTheRestIsBuilt) {
    write("Loop", "<Node>\n<Use layout=\"Pool\"/></Node>");
    write("Pool", "<Node>\n\n<Node like=\"Loop\" tag=\"1\"/></Node>");
    write("Self", "<Node like=\"Self\"/>");
    struct Case {
        const char *content, *line;
        int children;  // -1: no root
    };
    const Case cases[] = {
        {"<Node>\n<Label></Node>", "Bad.ccbi:2: Start-end tags mismatch", -1},
        {"", "Bad.ccbi:1: No document element found", -1},
        {"\n<Unknown/>", "Bad.ccbi:2: no Unknown can be made", -1},
        {"<Refuses/>", "Bad.ccbi:1: no Refuses can be made", -1},
        {"<Node>\n\n<Unknown/><Label/></Node>", "Bad.ccbi:3: no Unknown can be made", 1},
        {"<Node>\n<Sprite frame=\"gone.png\"/></Node>", "Bad.ccbi:2: there is no picture gone.png", 1},
        {"<Node pos=\"5\" tag=\"1\"><Node/></Node>", "Bad.ccbi:1: pos cannot be \"5\"", 1},
        {"<Node pos=\"top5 nan\"/>", "Bad.ccbi:1: pos cannot be \"top5 nan\"", 0},
        {"<Node colour=\"#000000\"/>", "Bad.ccbi:1: Node has no colour", 0},
        {"<Sprite tap=\"Pressed\"/>", "Bad.ccbi:1: Sprite has no tap", 0},
        {"<Label text=\"a ${b}\"/>", "Bad.ccbi:1: nothing stands for ${b}", 0},
        {"<Outer><Sprite member=\"_title\"/></Outer>", "Bad.ccbi:1: the member _title is of another kind", 1},
        {"<Node><Use layout=\"Nowhere\"/><Node/></Node>", "Nowhere.ccbi: no such layout", 1},
        {"<Node><Use layout=\"Bad\"/><Node/></Node>", "Bad.ccbi:1: Bad.ccbi contains itself", 1},
        {"<Node><Use layout=\"Loop\"/></Node>", "contains itself", 1},
        {"<Use layout=\"Self\"/>", "Bad.ccbi:1: Self.ccbi contains itself", 0},
        {"<Node><Timeline><Track node=\"_x\" property=\"pos\" keys=\"0: 1 1\"/></Timeline></Node>",
         "Bad.ccbi:1: there is no node _x", 0},
        {"<Node><Timeline><Track property=\"size\" keys=\"0: 1 1\"/></Timeline></Node>",
         "Bad.ccbi:1: a timeline cannot change \"size\"", 0},
        {"<Node><Timeline><Track property=\"opacity\" keys=\"0: 1; 2; 1: 5\"/></Timeline></Node>",
         "Bad.ccbi:1: \"2\" is no key that may stand here", 0},
    };
    for (const Case& bad : cases) {
        SCOPED_TRACE(bad.content);
        write("Bad", bad.content);
        resetShared();  // parsed files are kept
        Ref<Node> root = read("Bad");
        // A single matcher for the whole log: one mistake gives one line, with no others in its
        // wake.
        EXPECT_THAT(log::take(), ElementsAre(HasSubstr(bad.line)));
        EXPECT_EQ(root ? static_cast<int>(root->children().size()) : -1, bad.children);
    }
    EXPECT_FALSE(read("Missing"));
    // Asking again gives null again, but the log holds the complaint once.
    EXPECT_FALSE(read("Missing"));
    EXPECT_THAT(log::take(), ElementsAre("Missing.ccbi: no such layout"));
}

// --- Timelines

constexpr const char* kBar = R"(<Bar size="600 100">
    <Label member="_title" pos="50% 50%" opacity="0"/>
    <Sprite name="wave" visible="no"/>
    <Timeline name="open">
        <Track node="_title" property="pos" keys="0: 50% top+60; 0.5: 50% top-40; 1: 0 0"/>
        <Track node="_title" property="opacity" keys="0.5: 0; 1: 200"/>
        <Track node="wave" property="visible" keys="0: no; 0.5: yes"/>
        <Track property="scale" keys="0: 1; 1: 3 2"/>
        <Call at="1" handler="onOver"/>
    </Timeline>
    <Timeline name="close">
        <Track node="_title" property="rotation" keys="0: 0; 0.5: 90"/>
        <Call at="0.5" handler="onOver"/>
    </Timeline>
</Bar>)";

// In the bar of 600 by 100 the title goes from (300, 160) to (300, 60) at 0.5 s and to the origin
// at 1 s. A track without a node moves the root.
TEST_F(Layout, TimelinesMoveTheirNodesAndCallBack) {
    auto bar = open(kBar);
    takeSteps();
    bar->timelines->run("nothing");
    bar->timelines->run("open");
    EXPECT_EQ(bar->title->position(), (Point{300, 160}));  // it shows its beginning at once
    stage.step(0.25f);
    // Halfway from 160 to 60. Visibility does not blend, so the wave stays hidden until its key at
    // 0.5.
    EXPECT_NEAR(bar->title->position().y, 110, 0.1f);
    EXPECT_FALSE(bar->children()[1]->isVisible());
    stage.step(0.5f);
    // At 0.75 s x is halfway from 300 to 0, opacity halfway from 0 to 200, and scaleY three
    // quarters of the way from 1 to 2.
    EXPECT_NEAR(bar->title->position().x, 150, 0.1f);
    EXPECT_EQ(bar->title->opacity(), 100);
    EXPECT_TRUE(bar->children()[1]->isVisible());
    EXPECT_NEAR(bar->scaleY(), 1.75f, 0.01f);
    EXPECT_THAT(takeSteps(), IsEmpty());
    stage.step(0.25f);
    EXPECT_THAT(takeSteps(), ElementsAre("Bar over"));
    EXPECT_EQ(bar->title->position(), Point{});
    EXPECT_EQ(bar->scaleX(), 3);
    EXPECT_FALSE(bar->timelines->isRunning());
    stage.step(2);
    EXPECT_THAT(takeSteps(), IsEmpty());
}

// The timeline close has no track for the position, so the title must stay where open was cut off,
// and the call of open at 1 s must not come.
TEST_F(Layout, ATimelineEndsTheOneBeforeItAlsoFromItsCallBack) {
    auto bar = open(kBar);
    takeSteps();
    bar->timelines->run("open");
    stage.step(0.5f);
    bar->timelines->run("close");
    Point left = bar->title->position();
    bar->whenOver = [&](Node* node) {
        EXPECT_EQ(node, bar.get());
        bar->whenOver = nullptr;
        bar->timelines->run("open");
    };
    stage.step(0.4f);
    EXPECT_EQ(bar->title->position(), left);
    // Now 0.9 s into close: its call at 0.5 has started open again, about 0.4 s ago. That is why
    // 0.7 s more are enough to reach the call of open at 1 s.
    stage.step(0.5f);
    EXPECT_THAT(takeSteps(), ElementsAre("Bar over"));
    EXPECT_TRUE(bar->timelines->isRunning());
    stage.step(0.7f);
    EXPECT_THAT(takeSteps(), ElementsAre("Bar over"));
}

// Stopping the title's actions halts its tracks, while the root's scale goes on: after 0.8 s it is
// 1 + 0.8 * 2 = 2.6. Stopping the root's actions ends the whole timeline.
TEST_F(Layout, StoppingActionsStopsTheTimeline) {
    auto bar = open(kBar);
    takeSteps();
    bar->timelines->run("open");
    stage.step(0.6f);
    bar->title->stopAllActions();  // what happens to the title, no more
    Point left = bar->title->position();
    stage.step(0.2f);
    EXPECT_EQ(bar->title->position(), left);
    EXPECT_NEAR(bar->scaleX(), 2.6f, 0.05f);
    bar->stopAllActions();
    EXPECT_FALSE(bar->timelines->isRunning());
    // An action given to the title directly is none of the timeline's, so stopping the root leaves
    // it to reach (1, 1).
    bar->title->runAction(moveTo(0.1f, {1, 1}));
    bar->stopAllActions();
    bar->timelines->run("close");  // right after it: it runs
    stage.step(1);
    EXPECT_EQ(bar->title->rotation(), 90);
    EXPECT_EQ(bar->title->position(), (Point{1, 1}));
    EXPECT_NEAR(bar->scaleX(), 2.6f, 0.05f);
    EXPECT_THAT(takeSteps(), ElementsAre("Bar over"));
}

// Off stage a timeline does not advance: a whole second passes without the call that close has at
// 0.5. Once added it runs, even though the bar is invisible.
TEST_F(Layout, TimelinesWaitOffStageAndRunHidden) {
    write("Bar", kBar);
    Ref<Node> root = read("Bar");
    Ref<Screen> bar = dynamic_cast<Screen*>(root.get());
    takeSteps();
    bar->timelines->run("close");
    stage.step(1);
    EXPECT_THAT(takeSteps(), IsEmpty());
    bar->setVisible(false);
    stage.add(bar);
    stage.step(0.6f);
    EXPECT_THAT(takeSteps(), ElementsAre("Bar over"));
    bar->timelines->run("close");
    bar->whenOver = [](Node* node) { node->removeFromParent(); };
    stage.step(0.6f);
    EXPECT_FALSE(bar->parent());
    // The timelines keep nobody.
    Ref<Timelines> timelines = bar->timelines;
    // The bar holds its timelines, so a Ref back from them would keep both alive for good. Running
    // a timeline after its node is gone has to be allowed.
    Weak<Node> gone(root);
    root = nullptr;
    bar = nullptr;
    EXPECT_FALSE(gone.alive());
    timelines->run("open");
}

// Easing works from key to key. At 0.25 s, in gives 0.25 * 0.25 = 6.25 %, out gives 1 - 0.75 *
// 0.75 = 43.75 %, and both gives 3 * 0.0625 - 2 * 0.015625, about 15.6 %. Eased over its full 2 s,
// the first track would be at 50 after 1 s, not at 100.
TEST_F(Layout, TracksMayBeginAndEndSoftly) {
    write("Soft", R"(<Node><Node tag="1" name="a"/><Node tag="2" name="b"/><Node tag="3" name="c"/>
        <Timeline auto="yes">
            <Track node="a" property="rotation" ease="in" keys="0: 0; 1: 100; 2: 200"/>
            <Track node="b" property="rotation" ease="out" keys="0: 0; 1: 100"/>
            <Track node="c" property="rotation" ease="both" keys="0: 0; 1: 100"/>
        </Timeline></Node>)");
    Ref<Node> root = stage.add(read("Soft"));
    stage.step(0.25f);
    EXPECT_NEAR(root->getChildByTag(1)->rotation(), 6.25f, 0.1f);
    EXPECT_NEAR(root->getChildByTag(2)->rotation(), 43.75f, 0.1f);
    EXPECT_NEAR(root->getChildByTag(3)->rotation(), 15.6f, 0.1f);
    stage.step(0.75f);
    EXPECT_NEAR(root->getChildByTag(1)->rotation(), 100, 0.1f);
}

// What Show adds stays as long as its own timeline runs. Blast comes at 0.1 s and lasts 0.5 s, so
// it is there at 0.15 and 0.55 and gone at 0.65.
TEST_F(Layout, TimelinesShowFilesThatLeaveByThemselves) {
    write("Blast", R"(<Node><Node name="fire" scale="${strength}"/>
        <Timeline auto="yes"><Track node="fire" property="opacity" keys="0: 255; 0.5: 0"/></Timeline></Node>)");
    write("Still", "<Node/>");
    write("Ship", R"(<Node size="200 100">
        <Timeline name="hit" auto="yes" loop="yes">
            <Show at="0.1" layout="Blast" strength="3" pos="50% 14" tag="1"/>
            <Show at="0.2" layout="Still"/><Call at="1" handler="onOver"/>
        </Timeline></Node>)");
    Ref<Node> ship = stage.add(read("Ship"));
    EXPECT_FALSE(ship->getChildByTag(1));
    stage.step(0.15f);
    Node* blast = ship->getChildByTag(1);
    ASSERT_TRUE(blast);
    EXPECT_EQ(blast->position(), (Point{100, 14}));
    EXPECT_EQ(blast->children()[0]->scale(), 3);
    stage.step(0.4f);
    // Just Blast: Still has no timeline that would end it, so it is reported and not shown.
    EXPECT_EQ(ship->children().size(), 1u);
    stage.step(0.1f);
    EXPECT_TRUE(ship->children().empty());
    EXPECT_THAT(
        log::take(),
        ElementsAre("Ship.ccbi:4: what is shown once needs a timeline that starts by itself and ends"));
    // At 1.15 s in all, the loop has begun again at 1 s and shown Blast anew at 1.1.
    stage.step(0.5f);
    EXPECT_EQ(ship->children().size(), 1u);  // the second round

    write(
        "Flash",
        R"(<Node><Timeline auto="yes"><Track property="opacity" keys="0: 255; 0.5: 0"/></Timeline></Node>)");
    Ref<Node> sea = stage.add(Node::create());
    EXPECT_TRUE(LayoutReader::showOnce("Flash.ccbi", sea));
    EXPECT_FALSE(LayoutReader::showOnce("Gone.ccbi", sea));
    stage.step(0.6f);
    EXPECT_TRUE(sea->children().empty());
}

// The random start shows in the rotation right after reading, before the node is on stage. Asking
// for ten different values out of twelve leaves room for chance repeats.
TEST_F(Layout, TimelinesOfAnyPhaseBeginApart) {
    write("Hull", R"(<Node><Timeline auto="yes" loop="yes" phase="any">
        <Track property="rotation" keys="0: 0; 4: 100"/></Timeline></Node>)");
    std::set<float> rotations;
    for (int i = 0; i < 12; ++i) rotations.insert(read("Hull")->rotation());
    EXPECT_GE(rotations.size(), 10u);
}

// Unit uses size and color as parameters, so Ship's values go there and are not applied to the
// root as well. A size that the file does not use in this way, as in the Ship7 layout, sets the
// root's size.
TEST_F(Layout, AParameterIsNoPropertyOfItsElement) {
    write("Unit", R"(<Node><Node scale="${size}" color="${color}"/></Node>)");
    write("Ship", R"(<Node like="Unit" size="0.6" color="#FF0000"/>)");
    Ref<Node> ship = read("Ship");
    EXPECT_EQ(ship->size(), Size{});
    EXPECT_EQ(ship->color(), Color{});
    EXPECT_EQ(ship->children()[0]->scale(), 0.6f);
    EXPECT_THAT(log::take(), IsEmpty());
}

// Both files have a _title, and a track finds the one of its own file: 10 for the star's, 20 for
// the screen's. Star has no class, so its handler is found in the class around the Use.
TEST_F(Layout, SomeTimelinesStartByThemselvesInNestedFilesToo) {
    write("Star", R"(<Sprite pos="0 0"><Node name="_title" tag="1"/>
        <Timeline auto="yes" loop="yes"><Track property="rotation" keys="0: 0; 1: 100"/>
        <Track node="_title" property="opacity" keys="0: 10"/><Call at="1" handler="onOver"/></Timeline></Sprite>)");
    auto screen = open(R"(<Outer><Use layout="Star" tag="5"/><Label member="_title"/>
        <Timeline name="fade" auto="yes"><Track node="_title" property="opacity" keys="0: 20"/></Timeline></Outer>)");
    takeSteps();
    Node* star = screen->getChildByTag(5);
    // Two and a half rounds of 1 s: the rotation is halfway to 100, and the call has come twice.
    stage.step(2.5f);
    EXPECT_NEAR(star->rotation(), 50, 2);
    EXPECT_EQ(star->getChildByTag(1)->opacity(), 10);
    EXPECT_EQ(screen->title->opacity(), 20);
    EXPECT_THAT(takeSteps(), ElementsAre("Outer over", "Outer over"));
}

}  // namespace
