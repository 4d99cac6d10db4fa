#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/UI/Shared/GameScene.h"
#include "game/UI/Shared/Question.h"
#include "game/UI/Shared/Subjects.h"
#include "game/net/GameSysLoginInfo.h"
#include "game/tables/Levels.h"

namespace {

Standing nextBuilder(const SelectLayer&) {
    const int owned = readNumber(player().playerWorkingInfo.m_strBuildingSlots);
    return {.thing = "builder", .price = BuildingSlotPriceTable[owned + 1]};
}

int buyBuilder(SelectLayer&) { return facade().BuildingAreaBuy(); }

void shop(SelectLayer& dialog) { dialog.openShop(); }

template <int steps>
void showVip(SelectLayer& dialog) {
    if (auto* scene = dialog.ancestorAs<GameScene>(steps)) scene->ShowVipLayer();
    dialog.removeFromParent();
}

constexpr int kBuy = SelectLayer::kBuyCrystals, kBuyShortcut = SelectLayer::kBuyCrystalsShortcut;
constexpr const char* kLevelLog = "vip购买 这项操作还需要 %%d 个水晶.是否购买?";

const Question kQuestions[] = {
    {.number = SelectLayer::kBuyPlaceShortcut,
     .yes = Question::Pays,
     .about = nextBuilder,
     .changed = "price has changed",
     .send = buyBuilder,
     .answers = {{-1, Answer::Stay},
                 {1, Answer::Stay},
                 {10, Answer::SellLevel, "chooseType is wrong", kBuyShortcut, kLevelLog},
                 {Answer::kShort, Answer::Sell, "gemNotEnough", kBuyShortcut, answer::kSellMissing.log},
                 answer::kNetWrong}},
    {.number = SelectLayer::kBuyPlaceNow,
     .yes = Question::Pays,
     .about = nextBuilder,
     .changed = "price has changed",
     .send = buyBuilder,
     .answers = {{-1, Answer::Stay},
                 {1, Answer::Stay},
                 {10, Answer::SellLevel, "chooseType is wrong", kBuy, kLevelLog},
                 answer::kSellMissing,
                 answer::kNetWrong}},

    {.number = kBuy, .yes = Question::Pays, .act = shop},
    {.number = kBuyShortcut, .yes = Question::Pays, .act = shop},
    {.number = 8508, .yes = Question::Pays, .act = shop},
    {.code = "9B", .yes = Question::Pays, .act = shop},
    {.code = "ShowVipLayer", .log = "显示vip页面", .act = showVip<2>},
    {.code = "ShowVipLayer2", .log = "显示vip页面2", .act = showVip<1>},
};

}  // namespace

Questions sharedQuestions() { return kQuestions; }
