#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <set>

#include "engine/base/Log.h"
#include "engine/draw/Picture.h"
#include "engine/input/TouchDispatcher.h"
#include "engine/service/Files.h"
#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/ControlButtonEx.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseTouchState.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameElementNode.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameGraySprite.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameScrollView.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameUILogic.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameZoomLayer2.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Tabs.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/UIhelper.h"
#include "game/GamePlatFun/GameProgressBar/GameProgressBar.h"
#include "game/GamePlatFun/GameProgressBar/GameResProgressBar.h"
#include "game/launch/GameCCBIConfig.h"
#include "tests/support/Stage.h"

using testing::HasSubstr;

namespace {

// Counts the taps and notifications that reach it.
struct Ear : Object {
    void tapped(Node*, int) { ++taps; }
    void heard(const Payload& payload) {
        ++notes;
        last = payload;
    }
    int taps = 0, notes = 0;
    Payload last;
};

template <class Button>
Ref<Button> tapArea(Point where, Ear* ear) {
    Ref<Button> button = Button::create();
    button->setPreferredSize({100, 60});
    button->setPosition(where);
    button->addTarget(ear, &Ear::tapped, ControlEvent::TouchUpInside);
    return button;
}

// --- Screens

TEST(Registry, KnowsEveryClassAndOpensFilesByTheirWholeName) {
    Stage stage;
    GameCCBIConfig::sharedGameCCBIConfig()->setCCBIConfig();
    GameCCBIHelper* registry = GameCCBIHelper::sharedGameCCBIHelper();
    const std::vector<std::string>& names = registry->registeredNames();
    EXPECT_EQ(std::set(names.begin(), names.end()).size(), names.size());

    Ref<Node> one = registry->getCCBNodeWithCCBIFile("GameElement.ccbi", nullptr);
    EXPECT_TRUE(dynamic_cast<GameElementNode*>(one.get()));
    EXPECT_NE(one, registry->getCCBNodeWithCCBIFile("GameElement.ccbi", nullptr));
    EXPECT_FALSE(loadLayout<GameProgressBar>("GameElement.ccbi", nullptr));
    log::take();
    for (const char* name : {"GameElement", "Game.Element.ccbi"}) {
        EXPECT_FALSE(registry->getCCBNodeWithCCBIFile(name, nullptr));
        EXPECT_THAT(log::take(), testing::ElementsAre(std::string(name) + ": no such layout"));
    }
}

TEST(Screens, AnEmptyTimelineTellsItsKey) {
    Stage stage;
    auto ear = make<Ear>();
    auto* centre = NotificationCentre::sharedNotificationCentre();
    centre->addObserver(ear.get(), &Ear::heard, "_GameBaseUINode_CCBIAniDefaultNotify");
    auto node = engine::create<GameBaseUINode>();
    node->runCCBAnimationWithAniKey("none such", "G9");
    EXPECT_EQ(ear->notes, 0);
    node->runCCBAnimationWithAniKey("", "G9");
    EXPECT_EQ(ear->last.text(), "G9");
    node->setPosition(5, 6);
    node->setSize(30, 40);
    EXPECT_EQ(node->getNodeRect({}).origin, (Point{5, 6}));
    EXPECT_EQ(node->getNodeRect({10, 20}).origin, (Point{10, 20}));
}

TEST(Screens, ButtonsAreFoundThroughPlainNodesOnly) {
    Stage stage;
    auto screen = engine::create<GameBaseUILayer>();
    auto addButton = [&](const Ref<Node>& holder) {
        auto button = ControlButton::create();
        holder->addChild(button, 0, 10003);
        screen->addChild(holder);
        return button;
    };
    auto unseen = addButton(Sprite::create()), first = addButton(Layer::create()),
         second = addButton(Node::create());
    screen->setButtonEnabled(screen, "", "");
    screen->setButtonEnabled(screen, "7|8", "10003|9");
    EXPECT_TRUE(unseen->isEnabled());
    EXPECT_FALSE(first->isEnabled());
    EXPECT_TRUE(second->isEnabled());
    screen->setButtonEnabled(screen, "10003", "");
    EXPECT_TRUE(first->isEnabled());
}

TEST(Transitions, LeadWhereTheySayAndThenDoWhatIsAsked) {
    Stage stage;
    struct {
        NodeSwitchTypes transition;
        ActCallbackTypes after;
        float seconds;
        Point end;
        bool visible, stays;
    } const cases[] = {
        {kNodeSwitch_MoveUp, kActCallBack_None, 0.2f, {320, 1704}, true, true},
        {kNodeSwitch_MoveDown, kActCallBack_Clean, 0.2f, {320, -568}, true, false},
        {kNodeSwitch_MoveLeft, kActCallBack_Hide, 0.2f, {-320, 568}, false, true},
        {kNodeSwitch_MoveRight, kActCallBack_None, 0.2f, {960, 568}, true, true},
        {kNodeSwitch_SlideDown, kActCallBack_None, 0.1f, {320, 318}, true, true},
        {kNodeSwitch_SlideUp, kActCallBack_None, 0.1f, {320, 818}, true, true},
        {kNodeSwitch_Pop, kActCallBack_None, 0.15f, {320, 568}, true, true},
        {kNodeSwitch_PopBig, kActCallBack_Clean, 0.2f, {320, 568}, true, false},
        {kNodeSwitch_FadeOut, kActCallBack_Clean, 0.01f, {320, 568}, true, false},
        {NodeSwitchTypes(7), kActCallBack_Hide, 0, {320, 568}, false, true},
    };
    for (const auto& [transition, after, seconds, end, visible, stays] : cases) {
        SCOPED_TRACE(transition);
        auto node = Node::create();
        node->setPosition(320, 568);
        node->setSize(100, 200);
        node->setScale(0.98f);
        GameUILogic::sharedGameUILogic()->nodeSwitch(node, after, transition);
        stage.add(node);  // it waits for the stage
        if (seconds > 0.05f) {
            stage.step(seconds - 0.04f);
            EXPECT_TRUE(node->parent() && node->isVisible());
        }
        stage.step(0.07f);
        EXPECT_NEAR(distance(node->position(), end), 0, 0.01f);
        EXPECT_EQ(node->isVisible(), visible);
        EXPECT_EQ(node->parent() != nullptr, stays);
        if (transition == kNodeSwitch_Pop) {
            EXPECT_EQ(node->scale(), 1);
        }
    }
}

// --- Buttons on a map

TEST(TapSafeButton, OnlyAStepOfMoreThanFivePointsIsADrag) {
    Stage stage;
    auto ear = make<Ear>();
    auto button = stage.add(tapArea<ControlButtonEx>({100, 100}, ear));
    stage.press({100, 100});
    stage.move({103, 100});
    stage.move({106, 100});
    stage.release();
    EXPECT_EQ(ear->taps, 1);

    stage.press({100, 100});
    stage.move({106, 100});
    stage.move({100, 100});
    stage.release();
    EXPECT_EQ(ear->taps, 1);
    EXPECT_FALSE(button->isHighlighted());
}

TEST(TapSafeButton, OneHeldKeepsTheOthersUp) {
    Stage stage;
    auto ear = make<Ear>();
    auto held = stage.add(tapArea<ControlButtonEx>({100, 100}, ear));
    auto other = stage.add(tapArea<ControlButtonEx>({300, 100}, ear));
    stage.press({10, 10});  // on neither
    stage.press({100, 100}, 1);
    EXPECT_TRUE(held->isPushed());
    stage.press({300, 100}, 2);
    EXPECT_FALSE(other->isPushed());
    stage.release(2);
    stage.move({101, 100}, 1);
    stage.tap({300, 100}, 2);
    EXPECT_EQ(ear->taps, 0);

    stage.release(1);
    stage.press({100, 100}, 1);
    held->removeFromParent();
    stage.tap({300, 100}, 2);
    EXPECT_EQ(ear->taps, 2);
}

TEST(GreySprite, AMissingFrameGivesNothingAndIsSaid) {
    Stage stage;
    EXPECT_TRUE(GameGraySprite::createWithSpriteFrameName("icon_anchor.png"));
    log::take();
    EXPECT_FALSE(GameGraySprite::createWithSpriteFrameName("none.png"));
    EXPECT_THAT(log::take(),
                testing::Contains(HasSubstr("Assert failed: Invalid spriteFrameName: none.png")));
}

// --- The map behind its window

struct ZoomLayer : testing::Test {
    ZoomLayer() {
        files::setAssetFolder(stage.folder());
        EXPECT_TRUE(writePng(stage.folder() + "map.png", Picture(1280, 1136)));
        zoom = stage.add(GameZoomLayer2::create());
        zoom->initLayerWithFile("map.png", {{0, 140}, {640, 946}}, 0.9f, 1.5f, -201);
        zoom->setExTouchEnabeld(true);
    }
    // Two fingers around the middle of the screen.
    void spread(float distance) {
        TouchDispatcher* touches = TouchDispatcher::sharedTouchDispatcher();
        touches->moved(1, {320 - distance / 2, 600});
        touches->moved(2, {320 + distance / 2, 600});
        stage.step();
    }
    void pinch(float distance) {
        stage.press({320 - distance / 2, 600}, 1);
        stage.press({320 + distance / 2, 600}, 2);
    }
    Stage stage;
    Ref<GameZoomLayer2> zoom;
};

TEST_F(ZoomLayer, ThePictureAlwaysCoversTheWindow) {
    struct {
        Point wanted, place;
    } const cases[] = {{{800, 600}, {640, 600}},
                       {{-100, 600}, {0, 600}},
                       {{300, 500}, {300, 518}},
                       {{300, 900}, {300, 708}}};
    for (auto& [wanted, place] : cases) {
        zoom->setContentOffsetPos(wanted);
        EXPECT_EQ(zoom->getContentOffsetPos(), place);
    }
}

TEST_F(ZoomLayer, OneFingerDragsAlsoThroughABuilding) {
    auto ear = make<Ear>();
    auto building = tapArea<ControlButtonEx>({640, 568}, ear);
    zoom->content()->addChild(building);
    zoom->setContentOffsetPos({320, 600});
    stage.drag({320, 600}, {420, 580});
    EXPECT_EQ(zoom->getContentOffsetPos(), (Point{420, 580}));
    EXPECT_EQ(ear->taps, 0);
    stage.tap({420, 580});
    EXPECT_EQ(ear->taps, 1);
    zoom->setExTouchEnabeld(false);
    stage.drag({320, 600}, {220, 600});
    EXPECT_EQ(zoom->getContentOffsetPos(), (Point{420, 580}));
}

TEST_F(ZoomLayer, TwoFingersZoomInSmallSteps) {
    pinch(200);
    spread(208);
    EXPECT_NEAR(zoom->content()->scale(), 1.04f, 0.001f);
    spread(210);  // below three points: counts with the next one
    EXPECT_NEAR(zoom->content()->scale(), 1.04f, 0.001f);
    spread(212);
    EXPECT_NEAR(zoom->content()->scale(), 1.06f, 0.001f);
    spread(300);  // a jump
    EXPECT_NEAR(zoom->content()->scale(), 1.06f, 0.001f);
    for (float distance = 300; distance < 600; distance += 6) spread(distance);
    EXPECT_EQ(zoom->content()->scale(), 1.5f);

    stage.release(2);
    Point before = zoom->getContentOffsetPos();
    stage.move({30, 600}, 1);
    EXPECT_NE(zoom->getContentOffsetPos(), before);  // the finger that is left drags
}

TEST_F(ZoomLayer, FingersThatRestLeaveTheZoomAlone) {
    pinch(200);
    spread(208);
    for (float jitter : {209.0f, 207.5f, 208.5f, 207.0f, 208.0f}) {
        spread(jitter);
        EXPECT_NEAR(zoom->content()->scale(), 1.04f, 0.001f);
    }
}

// --- Taps that a list passes on

struct ReplayingList : testing::Test {
    ReplayingList() {
        auto container = Layer::create();
        container->setSize(640, 1000);
        list = stage.add(GameScrollView::create({640, 400}, container));
        button = tapArea<ControlButton>({100, 100}, ear);
        container->addChild(button);
        list->addTouchObj(button, "_GameScrollView_SupportControl_ControlButton");
    }
    Stage stage;
    Ref<Ear> ear = make<Ear>();
    Ref<GameScrollView> list;
    Ref<ControlButton> button;
};

TEST_F(ReplayingList, ATapPressesAtOnceAndActsAMomentLater) {
    stage.press({100, 100});
    EXPECT_FALSE(button->isPushed());
    stage.move({101, 102});  // no finger is quite still
    stage.release();
    EXPECT_TRUE(button->isPushed());
    stage.step(0.15f);
    EXPECT_EQ(ear->taps, 0);
    stage.step(0.1f);
    EXPECT_EQ(ear->taps, 1);
    EXPECT_FALSE(button->isPushed());
}

TEST_F(ReplayingList, WhatIsNoTapPressesNothing) {
    struct Case {
        const char* name;
        std::function<void()> act;
    };
    const Case cases[] = {
        {"moved",
         [&] {
             stage.drag({100, 100}, {100, 110});
         }},
        {"outside",
         [&] {
             stage.tap({100, 500});
         }},
        {"held back by the screen",
         [&] {
             GameBaseTouchState::sharedGameBaseTouchState()->setHasTouched(true);
             stage.tap({100, 100});
         }},
        {"a second touch drops it",
         [&] {
             stage.tap({100, 100});
             stage.tap({300, 300});
         }},
        {"disabled by its screen",
         [&] {
             button->setEnabled(false);
             stage.tap({100, 100});
         }},
        {"gone from the stage",
         [&] {
             button->setEnabled(true);
             button->removeFromParent();
             stage.tap({100, 100});
         }},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.name);
        one.act();
        stage.step(0.5f);
        EXPECT_EQ(ear->taps, 0);
        EXPECT_FALSE(GameBaseTouchState::sharedGameBaseTouchState()->getHasTouched());
    }
}

// --- Tabs

TEST(Tabs, TheChosenOneIsLit) {
    Stage stage;
    struct Screen : GameBaseUINode {
        void bind(LayoutBinder& layout) override {
            tabs.bind(layout, {{"_mail", "_mailCaption"}, {"_reports"}, {"_sent", "_sentCaption"}});
        }
        Tabs tabs;
    };
    Ref<Screen> screen = engine::create<Screen>();
    EXPECT_EQ(LayoutBinder::namesOf(screen).size(), 5u);
    for (int number = 1; number <= 3; ++number) screen->tabs[number].button = ControlButton::create();
    screen->tabs[3].caption = Label::create();
    screen->tabs.choose(2);
    EXPECT_FALSE(screen->tabs[3].button->isHighlighted());
    EXPECT_EQ(screen->tabs[3].caption->color(), (Color{0, 207, 244}));
    screen->tabs.choose(3);
    EXPECT_FALSE(screen->tabs[2].button->isHighlighted());
    EXPECT_TRUE(screen->tabs[3].button->isHighlighted());
    EXPECT_EQ(screen->tabs[3].caption->color(), (Color{255, 255, 255}));
    EXPECT_EQ(screen->tabs.chosen(), 3);
}

// --- Bars

Ref<GameProgressBar> countdown(int now, int end, bool postWhenDone) {
    return GameProgressBar::create("bar_light.png", "bar_groove.png", now, 0, end, true, postWhenDone);
}

TEST(ProgressBar, CountsDownAndTellsItsEndOnce) {
    Stage stage;
    auto ear = make<Ear>();
    auto bar = stage.add(countdown(25, 100, true));
    bar->initProgressNotify(ear.get(), &Ear::heard, "done");
    bar->startProgress();
    EXPECT_EQ(bar->percentage(), 25);
    EXPECT_EQ(bar->label()->text(), "1m15s");
    stage.step(74.5f);
    EXPECT_EQ(ear->notes, 0);
    stage.step(1);
    EXPECT_EQ(bar->percentage(), 100);
    EXPECT_EQ(ear->notes, 1);
    EXPECT_EQ(ear->last.as<GameProgressBar>(), bar.get());
    stage.step(5);
    EXPECT_EQ(ear->notes, 1);

    bar->refreshProgress(300, 0, 100, true, true);  // complete from the start
    bar->startProgress();
    stage.step(5);
    EXPECT_EQ(bar->percentage(), 100);
    EXPECT_EQ(bar->label()->text(), "0m00s");
    EXPECT_EQ(ear->notes, 2);
    bar->cleanProgressNotify(ear);
    bar->finishProgress();
    EXPECT_EQ(ear->notes, 2);
}

TEST(ProgressBar, ACountdownStandsInItsPlaceOnce) {
    Stage stage;
    auto row = stage.add(Node::create()), groove = Node::create();
    groove->setPosition(30, 40);
    groove->setVisible(false);
    row->addChild(groove);
    GameProgressBar::countDown(groove, "bar_light.png", 100, 90);
    GameProgressBar* bar = GameProgressBar::countDown(groove, "bar_light.png", 200, 50);
    EXPECT_TRUE(groove->isVisible());
    EXPECT_EQ(row->children().size(), 2u);
    EXPECT_EQ(bar->position(), (Point{30, 40}));
    stage.step(10.5f);
    EXPECT_EQ(bar->label()->text(), "0m40s");
    EXPECT_EQ(bar->percentage(), 80);
    EXPECT_FALSE(GameProgressBar::countDown(nullptr, "bar_light.png", 100, 90));
}

TEST(ProgressBar, RefreshingKeepsItTicking) {
    Stage stage;
    auto bar = stage.add(countdown(-10, 100, false));
    EXPECT_EQ(bar->percentage(), 0);
    bar->startProgress();
    stage.step(2);
    bar->refreshProgress(50, 0, 200, false, false);
    stage.step(50);
    EXPECT_EQ(bar->percentage(), 50);
    EXPECT_FALSE(bar->label()->isVisible());
    bar->refreshProgress(0, 0, 0, false, false);
    EXPECT_EQ(bar->percentage(), 100);
}

TEST(ResourceBar, GrowsOrShrinksByItsStep) {
    Stage stage;
    auto ear = make<Ear>();
    auto make = [&](int current, int step) {
        auto bar = stage.add(GameResProgressBar::create("bar_light.png", "", current, step, 100, true, true,
                                                        "%s/%s", "Courier", 20));
        bar->initProgressNotify(ear.get(), &Ear::heard, "done");
        bar->startProgress();
        return bar;
    };
    auto growing = make(10, 5), shrinking = make(40, -10);
    EXPECT_FLOAT_EQ(growing->percentage(), 15);
    EXPECT_EQ(growing->label()->text(), "15/100");
    EXPECT_FLOAT_EQ(shrinking->percentage(), 70);
    EXPECT_EQ(shrinking->label()->text(), "30");
    auto overfull = make(98, 5), drained = make(12, -10);
    EXPECT_EQ(overfull->label()->text(), "100/100");
    stage.step(1.1f);
    EXPECT_EQ(drained->label()->text(), "0");
    ear->notes = 0;
    stage.step(2);
    EXPECT_EQ(shrinking->label()->text(), "0");
    EXPECT_EQ(ear->notes, 1);
    stage.step(30);
    EXPECT_EQ(growing->percentage(), 100);
    EXPECT_EQ(ear->notes, 2);
}

TEST(RemainingTime, HasTwoOrThreeUnits) {
    const std::pair<long, const char*> cases[] = {
        {86400, "24h00m"}, {86401, "1d0h00m"}, {90061, "1d1h01m"}, {3600, "60m00s"}, {3601, "1h00m"},
        {3599, "59m59s"},  {61, "01m01s"},     {60, "60s"},        {5, "05s"},       {0, "00s"}};
    for (auto& [seconds, text] : cases) EXPECT_EQ(UIhelper::sharedUIhelper()->getUitime(seconds), text);
}

}  // namespace
