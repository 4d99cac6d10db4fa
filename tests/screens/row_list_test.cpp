/*
 * Checks a scrolling list by where its rows are seen and how many taps reach them. The fixture
 * puts a list with a window four rows high on a stage, and finds rows again by tags counted from
 * 1000. Tests fill the list, let time pass or send touches, then compare distances from the
 * window's upper edge. As y grows upwards, {320, 450} lies in the first row while the list stands
 * at its top.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/widget/ControlButton.h"
#include "game/UI/Shared/RowList.h"
#include "tests/support/Stage.h"

using testing::ElementsAre;

namespace {

// A row that is a button as well, and counts its taps.
struct TapRow : ControlButton {
    void tapped(Node*, int) { ++taps; }
    int taps = 0;
};

struct Rows : testing::Test {
    static constexpr float kPitch = 100;

    Rows() { screen->addChild(list); }
    // The anchor is the lower left corner, so the place handed over is that of the row's lower
    // edge: 100 from the top for row 0, 200 for row 1.
    void addRow(int index, int priority = 0) {
        Ref<TapRow> row = engine::create<TapRow>();
        row->setTouchPriority(priority);
        row->setAnchor(0, 0);
        row->setPreferredSize({640, kPitch});
        row->addTarget(row.get(), &TapRow::tapped, ControlEvent::TouchUpInside);
        list->place(row, static_cast<float>(index + 1) * kPitch, 1000 + index);
    }
    void fill(int count, float interval = 0) {
        list->fill(
            count, [this](int index) { addRow(index); }, interval);
    }
    TapRow* row(int index) const { return list->container()->childByTag<TapRow>(1000 + index); }
    // Where a row's upper edge is seen, from the upper edge of the list's window.
    float seen(int index) const {
        // The row must exist. With y 900 and an offset of -600 this gives 400 - (900 + 100 - 600)
        // = 0, the top; negative results lie above the window.
        return list->viewSize().height - (row(index)->position().y + kPitch + list->contentOffset().y);
    }

    Stage stage;
    // Members are built in order of declaration, so the stage must stand before the screen.
    Ref<Node> screen = stage.add(Node::create());
    Ref<RowList> list = RowList::create({{0, 100}, {640, 400}}, kPitch);
};

TEST_F(Rows, TheFirstShowsAtTheTopOfLongAndShortLists) {
    for (int count : {0, 1, 2, 4, 30}) {
        fill(count);
        EXPECT_EQ(list->container()->children().size(), static_cast<std::size_t>(count));
        for (int i = 0; i < count; ++i) EXPECT_EQ(seen(i), static_cast<float>(i) * kPitch);
    }
}

TEST_F(Rows, OneATickUntilTheListIsFilledAnewOrGone) {
    fill(3, 0.05f);
    EXPECT_FALSE(row(0));
    stage.step(0.06f);
    EXPECT_TRUE(row(0));
    EXPECT_FALSE(row(1));
    // Drops row 0 and the two still to come; exactly two rows after a long step show that the old
    // filling adds none.
    fill(2, 0.05f);
    EXPECT_FALSE(row(0));
    stage.step(1);
    EXPECT_EQ(list->container()->children().size(), 2u);
}

TEST_F(Rows, ANewListMayStayWhereThePlayerLookedAtIt) {
    fill(10);
    // Row 5 is now seen at 500 - 300 = 200 and must stay there with nine rows. Two rows cannot
    // fill the window, so they go back to the top.
    list->setContentOffset({0, -300});
    const float place = seen(5);
    auto add = [this](int index) { addRow(index); };
    list->refill(9, add);
    EXPECT_EQ(seen(5), place);
    list->refill(2, add);
    EXPECT_EQ(seen(0), 0);
}

// As when a job ends: a tap that is on its way was meant for the row that stood there.
TEST_F(Rows, ATapPassesOverRowsThatHaveJustChangedPlaces) {
    // A swap or a shorter list counts as moved; a row added at the end does not.
    const struct {
        std::vector<int> rows;
        bool hasMoved;
    } cases[] = {{{0, 1, 2}, false}, {{0, 1, 2, 3}, false}, {{1, 0, 2}, true}, {{0, 1}, true}};
    for (const auto& each : cases) {
        fill(3);
        list->refill(static_cast<int>(each.rows.size()), [&](int index) {
            addRow(index);
            // addRow tags by place; this tag says instead which former row it stands for.
            list->container()->children().back()->setTag(1000 + each.rows[index]);
        });
        stage.tap({320, 450});
        EXPECT_EQ(row(each.rows[0])->taps, !each.hasMoved);
        stage.step(0.6f);
        stage.tap({320, 450});
        EXPECT_EQ(row(each.rows[0])->taps, 1 + !each.hasMoved);
    }
}

TEST_F(Rows, ACardUnfoldsBelowItsRow) {
    fill(6);
    Ref<Node> card = Node::create();
    list->unfold(row(2), card, 2002, 250);
    EXPECT_EQ(seen(2), 0);
    EXPECT_EQ(seen(1), -kPitch);
    EXPECT_EQ(seen(3), kPitch + 250);  // the card stands between
    EXPECT_EQ(row(2)->getChildByTag(2002), card.get());
    EXPECT_EQ(RowList::screenOf(card), screen.get());

    list->fold(row(2), 2002, 250);
    EXPECT_FALSE(row(2)->getChildByTag(2002));
    EXPECT_EQ(seen(3) - seen(2), kPitch);
    EXPECT_EQ(seen(5) - seen(0), 5 * kPitch);

    fill(2);  // less than the window shows
    // The test's own Ref keeps the card alive after the first fold, so it can be used again.
    list->unfold(row(0), card, 2000, 250);
    list->fold(row(0), 2000, 250);
    EXPECT_EQ(seen(0), 0);
}

TEST_F(Rows, WhatComesLaterStandsBelowAnOpenCard) {
    fill(6, 0.05f);
    // Three ticks of 0.05 fit into 0.17, so rows 0 to 2 stand and three are to come.
    stage.step(0.17f);
    ASSERT_TRUE(row(2) && !row(3));
    list->unfold(row(1), Node::create(), 2001, 250);
    stage.step(1);
    EXPECT_EQ(seen(2) - seen(1), kPitch + 250);
    EXPECT_EQ(seen(5) - seen(2), 3 * kPitch);
}

TEST_F(Rows, RowsThatTakeTouchesEarlyKeepNoneFromTheirList) {
    list->fill(10, [this](int index) { addRow(index, -9); });
    stage.drag({320, 450}, {320, 500});
    EXPECT_EQ(row(0)->taps, 0);
    EXPECT_LT(seen(0), 0);
}

TEST_F(Rows, ADragIsNoTap) {
    fill(10);
    stage.tap({320, 450});
    EXPECT_EQ(row(0)->taps, 1);
    // Ten units are still a tap, twelve below are not.
    stage.drag({320, 450}, {320, 440});
    EXPECT_EQ(row(0)->taps, 2);
    stage.drag({320, 450}, {320, 438});
    EXPECT_EQ(row(0)->taps, 2);
    stage.step(1);
    stage.press({320, 450});
    stage.move({320, 430});
    EXPECT_FALSE(row(0)->isPushed());
    stage.move({320, 450});  // back to where it began
    stage.release();
    EXPECT_EQ(row(0)->taps, 2);
    fill(10);
    stage.tap({320, 450});
    EXPECT_EQ(row(0)->taps, 1);

    stage.drag({320, 450}, {320, 400});
    list->setTouchEnabled(false);  // its rows still take taps
    // 400 - 1000 = -600 brings the first row back to the top after the drag.
    list->setContentOffset({0, -600});
    stage.tap({320, 450});
    EXPECT_EQ(row(0)->taps, 2);
}

}  // namespace
