#include <gmock/gmock.h>

#include "app/Words.h"
#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/UI/Items/BuyGemsLayer.h"
#include "game/UI/Items/IslandStateLayer.h"
#include "game/UI/Items/PropsPiece.h"
#include "game/UI/Items/PropsTimeLayer.h"
#include "game/UI/Shared/SelectLayer.h"
#include "game/UI/Shared/ShowNotice.h"
#include "game/UI/Shared/TextColors.h"
#include "game/launch/GameCCBIConfig.h"
#include "game/tables/Catalogue.h"
#include "game/tables/ItemIds.h"
#include "tests/support/SamplePlayer.h"
#include "tests/support/SentMessages.h"

using testing::ElementsAre;
using testing::StartsWith;

namespace {

constexpr int kRich = 100'000;

class ItemsTest : public SentMessagesTest {
protected:
    ItemsTest() {
        GameCCBIConfig::sharedGameCCBIConfig()->setCCBIConfig();
        facade.ServerchangeDefTextList(3);
        static_cast<PlayerRecord&>(player) = grownPlayer();
        player.m_strPlayerID = "A123456789";
        player.playerResourcesInfo.amounts[kCrystals] = kRich;
        own({{2022, 2}, {501, 1}});
    }
    // These items and no others.
    void own(const std::vector<std::pair<int, int>>& items) {
        for (int position = 1; position <= 85; ++position)
            player.playerPropInfo.setPropQuantity_By_PropID(GamePlayerPropInfo::propIdAt(position), 0);
        for (auto [id, count] : items) player.playerPropInfo.setPropQuantity_By_PropID(id, count);
    }
    template <class Screen>
    Screen* open(const char* layout, int page = 1) {
        Ref<Screen> screen = loadLayout<Screen>(layout, stage.scene());
        stage.add(screen);
        screen->showPage(page);
        stage.step(0.3f);
        return screen.get();
    }
    static std::vector<Ref<PropsPiece>> rowsOf(Node* screen, int listTag) {
        auto* list = screen->childByTag<RowList>(listTag);
        return list ? list->rows<PropsPiece>() : std::vector<Ref<PropsPiece>>();
    }
    static std::vector<int> itemsOf(Node* screen, int listTag) {
        std::vector<int> items;
        for (const Ref<PropsPiece>& row : rowsOf(screen, listTag)) items.push_back(row->itemRef);
        return items;
    }

    // The offers that can be bought.
    static int pricesIn(Node* screen) {
        int count = 0;
        for (const Ref<PropsPiece>& row : rowsOf(screen, kShop))
            count += nodeWithWords(*row, "Buy") != nullptr;
        return count;
    }

    static constexpr int kCrystals = 5, kBag = 4001, kShop = 5001;
};

TEST_F(ItemsTest, TheBagHoldsWhatThePlayerOwnsAndTheShopWhatIsForSale) {
    auto* screen = open<PropsSceneLayer>("PropsSceneLayer.ccbi");
    EXPECT_THAT(itemsOf(screen, kBag), ElementsAre(8, 12));
    stage.tapOn(screen, "Box4Button2");
    EXPECT_EQ(itemsOf(screen, kShop).size(), 30u);
    stage.tapOn(screen, "SortButton03");
    for (const auto& row : rowsOf(screen, kShop))
        EXPECT_EQ(PropLib.number(PropLib.row(GamePlayerPropInfo::propIdAt(row->itemRef)), PropLib.kind), 2);
    stage.tapOn(screen, "Box4Button1");  // its own kind is still chosen
    EXPECT_THAT(itemsOf(screen, kBag), ElementsAre(8, 12));
}

TEST_F(ItemsTest, TheShopLeadsToWhatIsWanted) {
    auto reads = [this](const std::string& words) {
        const std::vector<const Node*> all = readableWords(*stage.scene());
        return std::any_of(all.begin(), all.end(), [&](const Node* node) { return wordsOf(*node) == words; });
    };
    const std::string medal = gameText("sample_prop_name_2021");
    open<PropsSceneLayer>("PropsSceneLayer.ccbi", PropsSceneLayer::Shop);
    EXPECT_FALSE(reads(medal));
    open<PropsSceneLayer>("PropsSceneLayer.ccbi", itemId::kMedal);
    stage.step(1);
    EXPECT_TRUE(reads(medal));
}

// Whoever uses one after the other taps on the same button.
TEST_F(ItemsTest, OnlyTheLastPieceLeavesTheBag) {
    auto* screen = open<PropsSceneLayer>("PropsSceneLayer.ccbi");
    const auto rows = rowsOf(screen, kBag);
    own({{501, 3}, {2022, 1}});
    screen->playerChanged(allChanged());
    EXPECT_EQ(rowsOf(screen, kBag), rows);
    for (const char* owned : {"3", "1"})
        EXPECT_TRUE(nodeWithWords(*screen, gameText("propHave") + owned)) << owned;
    own({{2022, 2}});
    screen->playerChanged(allChanged());
    EXPECT_THAT(itemsOf(screen, kBag), ElementsAre(8));
}

// What a tap on the row's button sends, or says instead.
TEST_F(ItemsTest, ARowUsesOrBuysItsItem) {
    struct Case {
        const char* what;
        int use, item, crystals, owned;
        const char* sent;
        int dialog = 0;  // the tag of what opens instead
    };
    const Case cases[] = {
        {"used from the bag", PropsPiece::FromBag, 12, kRich, 2, "63"},
        {"none left", PropsPiece::FromBag, 12, kRich, 0, "", kTagNotice},
        {"bought", PropsPiece::Buy, 8, kRich, 2, "64"},
        {"crystals short", PropsPiece::Buy, 8, 1, 2, "", 7000},
        {"as many as one may have", PropsPiece::Buy, 8, kRich, 999, "", kTagNotice},
        {"bought and used", PropsPiece::BuyAndUse, 8, kRich, 0, "65"},
        {"crystals short for using", PropsPiece::BuyAndUse, 8, 1, 0, "", 7000},
        {"a limited offer", PropsPiece::LimitedOffer, 2022, kRich, 2, "H2"},
    };
    for (const Case& each : cases) {
        SCOPED_TRACE(each.what);
        own({{501, each.owned}, {2022, each.owned}});
        player.playerResourcesInfo.amounts[kCrystals] = each.crystals;
        auto screen = stage.add(Node::create());
        auto list = RowList::create({{0, 0}, {640, 800}}, 165);
        screen->addChild(list);
        list->makeRoom(165);
        auto* row = list->add<PropsPiece>("PropsPiece.ccbi", 0, 1);
        row->useType = each.use;
        row->itemRef = each.item;
        row->RefreshPropsPiece();
        stage.step(1);  // no hasty finger
        sent();
        stage.tapOn(row, "PropsUseButton");
        EXPECT_THAT(sent(), StartsWith(each.sent));
        if (!*each.sent) {
            EXPECT_TRUE(screen->getChildByTag(each.dialog));
        }
        free();
        screen->removeFromParent();
    }
}

TEST_F(ItemsTest, ANewDayBringsOtherOffers) {
    auto* shop = open<PropsTimeLayer>("PropsTimeLayer.ccbi");
    free();
    ServerReply reply({});
    shop->playerChanged(reply);
    EXPECT_EQ(sent(), "");
    reply.changes.set(static_cast<std::size_t>(Part::Day));
    shop->playerChanged(reply);
    EXPECT_THAT(sent(), StartsWith("H1"));
}

TEST_F(ItemsTest, NothingIsOnOfferOnlyOnceTheServerHasSaidSo) {
    player.m_arrShop1.clear();
    auto* screen = open<PropsTimeLayer>("PropsTimeLayer.ccbi");
    EXPECT_FALSE(nodeWithWords(*screen, gameText("noOffers")));
    screen->replyArrived(ServerReply({{"_Net_TransType", "H1"}}));
    EXPECT_TRUE(nodeWithWords(*screen, gameText("noOffers")));
}

TEST_F(ItemsTest, LimitedOffersTellWhatTheySave) {
    player.m_arrShop1 = {"20227", "05010"};
    auto* screen = open<PropsTimeLayer>("PropsTimeLayer.ccbi");
    EXPECT_THAT(itemsOf(screen, kShop), ElementsAre(2022, 501));
    player.m_arrShop1 = {"05010"};
    screen->playerChanged(allChanged());
    EXPECT_THAT(itemsOf(screen, kShop), ElementsAre(501));
}

TEST_F(ItemsTest, NothingMovesWhereAPackWasBought) {
    player.m_arrShop1 = {"20105", "05010"};
    auto* screen = open<PropsTimeLayer>("PropsTimeLayer.ccbi");
    free();
    const auto rows = rowsOf(screen, kShop);
    stage.tapOn(rows[0], "PropsUseButton");
    player.m_arrShop1 = {"05010"};
    ServerReply bought({{"_Net_TransType", "H2"}});
    bought.changes.set();
    screen->playerChanged(bought);
    EXPECT_EQ(rowsOf(screen, kShop), rows);
    EXPECT_EQ(pricesIn(screen), 1);
}

// An order that has waited for news of an earlier one fails under that one's id.
TEST_F(ItemsTest, AnOfferWhosePurchaseFailedStandsAgain) {
    player.m_arrShop1 = {"20105", "05010"};
    auto* screen = open<PropsTimeLayer>("PropsTimeLayer.ccbi");
    for (const auto& [id, code] : {std::pair("H2", "3"), {"50", lostOrder::unknownStill}}) {
        SCOPED_TRACE(id);
        free();
        stage.tapOn(rowsOf(screen, kShop)[0], "PropsUseButton");
        EXPECT_THAT(sent(), StartsWith("H2"));
        free();
        screen->requestRefused(ServerReply(requestError(id, code)));
        stage.step(3.1f);
        EXPECT_THAT(sent(), StartsWith("H1"));
        EXPECT_TRUE(facade.isAskingByItself());
        EXPECT_EQ(pricesIn(screen), 1);
        screen->replyArrived(ServerReply({{"_Net_TransType", "H1"}}));
        EXPECT_EQ(pricesIn(screen), 2);
    }
}

TEST_F(ItemsTest, AFullStoreIsRed) {
    Ref<IslandStateLayer> island = loadLayout<IslandStateLayer>("IslandStateLayer.ccbi", stage.scene());
    stage.add(island);
    const int most = player.m_iMoneyMax = 1'000;
    player.m_iMoneyProduce = 5;
    island->playerChanged(allChanged());
    const auto* speed = dynamic_cast<const Label*>(nodeWithWords(*island, "+300/h"));
    ASSERT_TRUE(speed);
    const auto isRed = [&] { return speed->color() == textColor::kMissing; };
    for (int amount : {0, most - 1, most, most + 1}) {
        player.playerResourcesInfo.setmoneyNumber(amount);
        island->playerChanged(allChanged());
        EXPECT_EQ(isRed(), amount >= most) << amount;
    }
}

TEST_F(ItemsTest, BoughtCrystalsShowInTheShop) {
    player.m_strFirstRecharge = "0";
    auto shop = stage.add(loadLayout<BuyGemsLayer>("BuyGemsLayer.ccbi", stage.scene()));
    EXPECT_TRUE(nodeWithWords(*shop, "Your crystals: 100000"));
    EXPECT_TRUE(nodeWithWords(*shop, gameText("buyGemsFirst")));
    player.playerResourcesInfo.amounts[kCrystals] = kRich + 160;
    player.m_strFirstRecharge = "1";
    shop->playerChanged(allChanged());
    EXPECT_FALSE(nodeWithWords(*shop, gameText("buyGemsFirst"))) << "that was the first purchase";
    EXPECT_TRUE(nodeWithWords(*shop, "Your crystals: 100160"));
}

TEST_F(ItemsTest, WhoNeverBoughtCrystalsIsAskedFirst) {
    facade.readProducts("p1,60个水晶,6.00,10*p2,300,30.00,0");
    auto shop = stage.add(loadLayout<BuyGemsLayer>("BuyGemsLayer.ccbi", stage.scene()));
    auto* rows = shop->childByTag<RowList>(8001);
    ASSERT_EQ(rows->rows<BuyGemsPiece>().size(), 2u);
    player.m_strFirstRecharge = "0";
    stage.tapOn(rows->rows<BuyGemsPiece>()[1], "Boxlist");
    auto* question = shop->childByTag<SelectLayer>(176);
    ASSERT_TRUE(question);
    EXPECT_EQ(question->m_strProductId, "p2");
    for (const char* pack : {"60 crystals", "300 crystals"}) EXPECT_TRUE(nodeWithWords(*shop, pack)) << pack;
}

}  // namespace
