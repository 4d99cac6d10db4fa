#include <gtest/gtest.h>

#include <functional>

#include "engine/base/Clock.h"
#include "game/Gameplayerinfo/ShownPlayer.h"
#include "localserver/PlayerRecordWriter.h"
#include "tests/support/SamplePlayer.h"

namespace {

PlayerParts parts(std::initializer_list<Part> all) {
    PlayerParts set;
    for (Part part : all) set.set(static_cast<std::size_t>(part));
    return set;
}

class ShownPlayerTest : public testing::Test {
protected:
    ShownPlayerTest() {
        clock::set(1'700'000'000);
        static_cast<PlayerRecord&>(player()) = grownPlayer();
        read();
    }
    ~ShownPlayerTest() override { player().cleanSharedPlayerInfo(); }
    // The server's record of the player as he is now.
    void read() {
        PlayerRecord told = player();
        told.m_lUpdateTime = clock::now();
        ASSERT_EQ(player().initWithNetStringNew(PlayerRecordWriter(told, true).record()), 0);
    }
};

TEST_F(ShownPlayerTest, TellsWhatHasChangedWhoeverWroteIt) {
    struct Case {
        std::function<void(GamePlayerInfo&)> change;
        std::initializer_list<Part> told;
    };
    const Case cases[] = {
        {[](GamePlayerInfo&) {}, {}},
        {[](GamePlayerInfo& all) { all.playerBuildingInfo.setLevel(1, 37); }, {Part::Buildings}},
        {[](GamePlayerInfo& all) { all.playerPropInfo.addPropQuantity_By_PropID(501, 1); }, {Part::Items}},
        {[](GamePlayerInfo& all) { all.playerResourcesInfo.addDiamond(5); }, {Part::Resources}},
        {[](GamePlayerInfo& all) { all.m_strVipLevel = "7"; }, {Part::Account}},
        {[](GamePlayerInfo& all) {
             all.m_arrSocial = {{"Ann", "1"}};
         },
         {Part::Friends}},
        {[](GamePlayerInfo& all) { all.m_bMailNotice = !all.m_bMailNotice; }, {Part::Mail}},
        {[](GamePlayerInfo& all) { all.playerWorkingInfo.items[0] = {}; }, {Part::Work}},
        {[](GamePlayerInfo& all) { all.playerBufferInfo.seconds[3] += 3600; }, {Part::Boosts}},
        {[](GamePlayerInfo&) { GamePlayerArena::sharedGamePlayerArena()->fightCount++; }, {Part::Arena}},
        {[](GamePlayerInfo& all) {
             all.playerShipInfo.addShipQuantity(1, 9);
             all.playerTaskInfo.dailyCount++;
         },
         {Part::Ships, Part::Tasks}},
    };
    ShownPlayer shown;
    for (const Case& each : cases) {
        each.change(player());
        EXPECT_EQ(shown.catchUp(), parts(each.told)) << "case " << &each - cases;
        EXPECT_TRUE(shown.catchUp().none());
    }
}

// Jobs and boosts tell their seconds anew in each record.
TEST_F(ShownPlayerTest, WhatRunsOnHasNotChanged) {
    ShownPlayer shown;
    clock::advance(40);
    GamePlayerInfo& now = player();
    GamePlayerWorkingInfo& work = now.playerWorkingInfo;
    for (ProductionQueueSlot& job : work.buildings) job.seconds -= 40;
    for (auto* queue : {&work.research, &work.items, &work.shipLines[0], &work.shipLines[1],
                        &work.shipLines[2], &work.shipLines[3]})
        (*queue)[0].seconds -= 41;  // the server rounds
    for (int& boost : now.playerBufferInfo.seconds) boost -= 40;
    now.m_lParseTime = clock::now();
    EXPECT_TRUE(shown.catchUp().none());
    work.research[0].seconds -= 600;
    EXPECT_EQ(shown.catchUp(), parts({Part::Work}));
}

TEST_F(ShownPlayerTest, ADayBeginsOnce) {
    ShownPlayer shown;
    const std::pair<const char*, bool> kDays[] = {
        {"20270115", false}, {"20270115", false}, {"", false}, {"20270116", true}, {"20270116", false}};
    for (const auto& [day, isNew] : kDays)
        EXPECT_EQ(shown.catchUp(day), isNew ? parts({Part::Day}) : PlayerParts()) << day;
}

TEST_F(ShownPlayerTest, ABoostEndsWithoutAWord) {
    player().playerBufferInfo.seconds = {};
    player().playerBufferInfo.seconds[GamePlayerBufferInfo::Peace] = 100;
    ShownPlayer shown;
    shown.catchUp();
    clock::advance(99);
    EXPECT_TRUE(shown.catchUp().none());
    clock::advance(1);
    EXPECT_EQ(shown.catchUp(), parts({Part::Boosts}));
    EXPECT_TRUE(shown.catchUp().none());
}

}  // namespace
