// The animated battle, played at a hundredfold speed.

#include <gmock/gmock.h>
#include <malloc.h>

#include <random>

#include "engine/base/Log.h"
#include "engine/service/Sound.h"
#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/GameFightShow/CombatBackground.h"
#include "game/GameFightShow/FightHost.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/launch/GameCCBIConfig.h"
#include "tests/support/Stage.h"

using testing::Contains;
using testing::IsEmpty;

namespace {

// With the address sanitizer the heap is its own.
extern "C" std::size_t __sanitizer_get_current_allocated_bytes() __attribute__((weak));
// The weak symbol has a null address when no sanitizer is linked in, so testing it picks the
// counter at run time. Without the sanitizer glibc's mallinfo2 answers, whose uordblks is the
// bytes in allocated blocks.
std::size_t bytesInUse() {
    return __sanitizer_get_current_allocated_bytes ? __sanitizer_get_current_allocated_bytes()
                                                   : mallinfo2().uordblks;
}

// shownIn tells the twelve count labels from other labels by this z order, and isOver takes a
// child with this tag as the end of a fight.
constexpr int kCountOrder = 200, kPopupTag = 99;

// Six stacks of any ships with up to so many in each, some slots empty, and every strength there is.
std::string fighter(std::mt19937& random, int most) {
    // Gives 0 to below - 1; the generator is unsigned, so the remainder cannot be negative.
    const auto any = [&](int below) { return static_cast<int>(random() % below); };
    std::string text = formatText("%d%02d", any(3) == 0 ? 9 : any(3), 1 + any(40));
    for (int slot = 0; slot < 6; ++slot)
        text += any(4) == 0 ? "-0001000"
                            : formatText("%05d%03d", any(7) == 0 ? any(2075) : any(20), 1 + any(most));
    while (text.size() < 109) text += any(3) == 0 ? static_cast<char>('0' + any(10)) : '0';
    return text;
}

// Five digits and two fighters of 109 characters each give 223, the length that EndsByWhoWatches
// also asserts for its handwritten battles. The same seed gives the same battle again within one
// build.
std::string battle(std::mt19937& random, int most = 12) {
    return formatText("%04d%d", static_cast<int>(random() % 10000), static_cast<int>(random() % 2)) +
           fighter(random, most) + fighter(random, most);
}

class FightShow : public testing::Test {
protected:
    // What the setup has logged is taken out at the end, so that a later check for errors sees
    // just what the fights have logged.
    FightShow() {
        GameCCBIConfig::sharedGameCCBIConfig()->setCCBIConfig();
        GameBaseTextLoader::sharedGameBaseTextLoaderWithSetList("translation_en.plist");
        sea = stage.add(Node::create());
        log::take();
    }

    // The engine has fought when this returns.
    Ref<CombatBackground> open(const std::string& text, FightType kind = FightType::CheckPoint,
                               int tag = kTagFight, int side = 1) {
        // The engine is a singleton and the next fight overwrites its ships, so the survivors are
        // copied right after PlayVsAni: left slots to 0 to 5, right slots to 6 to 11. The guide
        // fight is measured against a fixed result instead. Since outcome is overwritten too, it
        // belongs to the show opened last.
        GameFightOne fight;
        fight.getPlayerFight(text, side, "Ann", "Bo");
        fight.kind = kind;
        fight.battle = text;
        Ref<CombatBackground> show = loadLayout<CombatBackground>("CombatBackground.ccbi", sea);
        sea->addChild(show, 80, tag);
        show->setInfo(fight);
        show->PlayVsAni();
        GamePKReplay& engine = *GamePKReplay::sharedGamePKReplay();
        for (int i = 0; i < 6; ++i) {
            outcome[i] = engine.m_LeftShips[i].m_iShipNum;
            outcome[i + 6] = engine.m_RightShips[i].m_iShipNum;
        }
        if (kind == FightType::Guide) outcome = {0, 0, 0, 1, 0, 0, 2, 2, 5, 10, 10, 10};
        return show;
    }
    // A show ends in one of two ways: it leaves its parent, or it stays and puts up a popup. In
    // the first case the caller's Ref is what keeps it alive for further questions.
    static bool isOver(const CombatBackground& show) {
        return !show.parent() || show.getChildByTag(kPopupTag);
    }

    // Until its end, or for so many seconds; answers how many it took.
    float play(CombatBackground& show, float seconds = 600) {
        // Counts stage time, not real time, at a sixtieth of a second for each step. The limit
        // makes a fight that hangs fail in the caller's check: 600 seconds are about 36000 steps.
        float played = 0;
        for (; !isOver(show) && played < seconds; played += 1.0f / 60) stage.step();
        return played;
    }

    // What the player sees: the visible counts, and the units on the water.
    static std::array<int, 12> shownIn(const CombatBackground& show) {
        // The labels must come in slot order among the children, left side first, to match
        // outcome; a thirteenth would make at() throw. Ships are found by tag: 2001 to 2006 on the
        // left, 1001 to 1006 on the right, so index 7 is tag 1002. A ship must stand exactly where
        // its count is above zero, and one that is playing "sink" no longer stands.
        std::array<int, 12> shown{};
        std::size_t slot = 0;
        const Node* field = nullptr;
        for (const Ref<Node>& child : show.children()) {
            if (child->getChildByTag(10000)) field = child;
            auto* count = dynamic_cast<Label*>(child.get());
            if (count && count->zOrder() == kCountOrder)
                shown.at(slot++) = count->isVisible() ? readNumber(count->text()) : 0;
        }
        EXPECT_EQ(slot, 12u);
        for (int i = 0; i < 12; ++i) {
            auto* ship = field ? field->childByTag<FightNode>(i < 6 ? 2001 + i : 1001 + i - 6) : nullptr;
            const bool stands = ship && ship->isVisible() && ship->aniName() != "sink";
            EXPECT_EQ(stands, shown[i] > 0) << "slot " << i + 1;
        }
        return shown;
    }

    // Declared before sea, so the stage exists before the node is added to it and is destroyed
    // after the Ref to it.
    Stage stage;
    Ref<Node> sea;
    std::array<int, 12> outcome{};
};

// Taken in turn by i % 5 while every second fight is skipped. Five and two share no factor, so
// each kind is both played out and cut short: Player is skipped at i = 1 and played out at i = 6.
constexpr FightType kKinds[] = {FightType::CheckPoint, FightType::Player, FightType::UnionStage,
                                FightType::Arena, FightType::None};

// Five times a hundred fights, so that they play side by side.
struct ManyFights : FightShow, testing::WithParamInterface<int> {};

TEST_P(ManyFights, EndAsTheEngineSays) {
    std::mt19937 random(GetParam());
    sea->setPace(100);
    for (int i = 0; i < 100; ++i) {
        const std::string text = battle(random);
        SCOPED_TRACE(text);
        const bool isGuide = i == 0;
        Ref<CombatBackground> show = open(text, isGuide ? FightType::Guide : kKinds[i % 5]);
        const bool skips = i % 2;
        if (skips) {
            // Lets the fight run for up to 99 steps, so that the skip comes at different moments,
            // then waits until the button is there or the fight has ended.
            play(*show, static_cast<float>(random() % 100) / 60);
            while (!isOver(*show) && !Control::byTapName(*show, "onSkipPK")) stage.step();
            // It may end under the finger.
            if (!isOver(*show)) stage.tap(centreOf(Control::byTapName(*show, "onSkipPK")));
        } else {
            play(*show);
        }
        ASSERT_TRUE(isOver(*show));
        EXPECT_EQ(shownIn(*show), outcome);
        sea->removeAllChildren();
        stage.step(1);  // until then a tap there was meant for this one
    }
    EXPECT_THAT(log::take(log::Level::Error), IsEmpty());
}

// Range leaves out its end, so the seeds are 1 to 5.
INSTANTIATE_TEST_SUITE_P(Seeds, ManyFights, testing::Range(1, 6));

TEST_F(FightShow, AHundredBattlesLeaveNothingBehind) {
    sea->setPace(100);
    std::size_t afterSome = 0;
    for (int i = 0; i < 100; ++i) {
        // Seeded anew in each round, so the same battle is played a hundred times and a difference
        // in memory cannot come from different ships.
        std::mt19937 random(7);
        Ref<CombatBackground> show = open(battle(random));
        play(*show);
        sea->removeAllChildren();
        // The reference is dropped and both histories are emptied before measuring, or they would
        // count as growth. The first five rounds may fill caches; the other 95 together must stay
        // below 50'000 bytes, about 526 for each.
        show = nullptr;
        log::take();
        sound::takeHistory();
        if (i == 4) afterSome = bytesInUse();
    }
    EXPECT_LT(bytesInUse(), afterSome + 50'000);
}

TEST_F(FightShow, AnOrdinaryFightTakesLessThanAMinute) {
    std::mt19937 random(3);
    for (int i = 0; i < 3; ++i) {
        Ref<CombatBackground> show = open(battle(random, 30));
        // No pace is set here, so these are seconds at the normal speed, with up to 30 ships in a
        // stack.
        EXPECT_LT(play(*show), 75);
        sea->removeAllChildren();
    }
}

TEST_F(FightShow, WaitsForNothingThatNeverComes) {
    std::mt19937 random(5);
    Ref<CombatBackground> show = open(battle(random));
    play(*show, 4);
    // Whatever plays is torn away again and again: nothing tells of an end any more.
    std::function<void(Node&)> stopAll = [&](Node& node) {
        if (dynamic_cast<FightNode*>(&node)) node.stopAllActions();
        for (const Ref<Node>& child : std::vector(node.children())) stopAll(*child);
    };
    sea->setPace(20);
    // At most 6000 steps, or 100 seconds of stage time, so a show that waits forever fails at the
    // assertion below.
    for (int i = 0; i < 6000 && !isOver(*show); ++i) {
        stopAll(*show);
        stage.step();
    }
    ASSERT_TRUE(isOver(*show));
    EXPECT_EQ(shownIn(*show), outcome);
}

TEST_F(FightShow, TwoShowsDoNotDisturbEachOther) {
    std::mt19937 random(9);
    const std::string text = battle(random);
    Ref<CombatBackground> alone = open(text);
    const float seconds = play(*alone);
    sea->removeAllChildren();
    // Both shows are on the stage and each step moves both, though only the first is timed. The
    // second open has already replaced the engine's ships, so the first must play from what it
    // holds itself. The tolerance of 0.2 seconds is twelve steps.
    Ref<CombatBackground> one = open(text), other = open(text);
    EXPECT_NEAR(play(*one), seconds, 0.2f);
}

// The report that lies below has a button of its own there.
TEST_F(FightShow, TapsOnSkipThatComeTooLateReachNobody) {
    struct Below : Node {
        // The raised count is never zero, so the touch is also claimed.
        bool onTouchBegan(Touch*) override { return ++taps; }
        int taps = 0;
    };
    auto below = make<Below>();
    below->setTouchRole({.priority = -11, .swallows = true});
    below->setTouchEnabled(true);
    sea->addChild(below);
    std::mt19937 random(3);
    Ref<CombatBackground> show = open(battle(random, 30), FightType::Player, kTagFightSeen);
    play(*show, 6);
    const Ref<Control> skip(Control::byTapName(*show, "onSkipPK"));
    ASSERT_TRUE(skip);
    // Worked out while the button is still there, since the taps come after the fight has ended.
    // The six seconds before must not outlast the fight.
    const Point corner = skip->toWorldSpace({skip->size().width, skip->size().height});
    play(*show);
    // Leaving aside any time a tap itself takes, the last of these falls 1.25 seconds after the
    // end and must still be caught. The tap after the loop comes 0.6 seconds later and must get
    // through.
    for (int hasty = 0; hasty < 6; ++hasty) {
        stage.tap(corner);
        EXPECT_EQ(below->taps, 0);
        stage.step(0.25f);
    }
    stage.step(0.35f);
    stage.tap(corner);
    EXPECT_EQ(below->taps, 1);
}

TEST_F(FightShow, EndsByWhoWatches) {
    // The left side wins at once, or loses; or nobody is there. Who has held his island has won.
    const std::string none(58, '0'), weak = "001-0001000-0001000-0001000-0001000-0001000-0001000";
    const std::string strong =
        "120"
        "00004099"
        "00004099"
        "00004099"
        "00004099"
        "00004099"
        "00004099";
    // Cutting eleven characters off weak removes its three leading digits and its first slot. One
    // stack of a single ship takes that place, so the side is again 51 characters long before its
    // 58 zeros.
    const std::string won = "00001" + strong + none +
                            "001"
                            "00000001" +
                            weak.substr(11) + none;
    const std::string lost = "00001" +
                             ("001"
                              "00000001" +
                              weak.substr(11)) +
                             none + strong + none;
    const std::string drawn = "00001" + weak + none + weak + none;
    const struct {
        const std::string& text;
        int side;
        bool isWon;
    } fights[] = {{won, 1, true}, {lost, 1, false}, {drawn, 1, false}, {drawn, 2, true}};
    for (int tag : {kTagFightSeen, kTagFightReplay, kTagFight}) {
        for (const auto& [text, side, isWon] : fights) {
            Ref<CombatBackground> show = open(text, FightType::Player, tag, side);
            ASSERT_EQ(text.size(), 223u);
            // Emptied before each fight, so the music found below was started by this one.
            sound::takeHistory();
            play(*show);
            EXPECT_TRUE(isOver(*show));
            // With kTagFightSeen the show leaves whatever the result; with the other two tags only
            // a victory removes it, and after a defeat it stays with its popup.
            EXPECT_EQ(!show->parent(), tag == kTagFightSeen || isWon) << tag;
            if (!show->parent()) {
                EXPECT_THAT(sound::takeHistory(), Contains("music background.mp3 loop"));
            }
            sea->removeAllChildren();
        }
    }
    // A text that cannot be a battle must make the show leave within about six steps, without a
    // popup.
    Ref<CombatBackground> refused = open("too short");
    EXPECT_LT(play(*refused), 0.1f);
    EXPECT_FALSE(refused->parent());
}

}  // namespace
