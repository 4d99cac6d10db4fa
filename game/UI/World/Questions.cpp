/*
 * Carries out the player's answers to questions about the sea map: scouting, attacking, moving the
 * island, deleting a bookmark. Each row of the table ties a question's number to the functions
 * that describe its subject or act on it. These functions are given only the dialog; the rest
 * comes from its m_iSelectArg, the player's data, or the shared cell and fleet, which must be
 * filled before the question is asked.
 */
#include "game/Gameplayerinfo/GameWorldSimpleOne.h"
#include "game/UI/Shared/Question.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/Subjects.h"
#include "game/UI/World/Attack.h"
#include "game/UI/World/CollectLayer.h"
#include "game/core/GameQenHelper.h"
#include "game/tables/Levels.h"

namespace {

// The island does not move while a fleet is at sea.
constexpr int kFleetIsOut = -98;
bool isFleetOut() { return player().m_C_PlayerShipInfoPK.m_iFleetCount > 0; }

template <int payment>
int moveIsland(SelectLayer& dialog) {
    // A fleet at sea ends the move here, before any request is made.
    if (isFleetOut()) return kFleetIsOut;
    // The argument packs the cell as x * 1000 + y, so 123045 is asked for as x 123, y 45.
    return facade().World77(dialog.m_iSelectArg / 1000, dialog.m_iSelectArg % 1000, payment);
}

// Without the item that moves an island, the next question is whether to buy one.
void moveAnywhere(SelectLayer& dialog) {
    constexpr int kNoItem = 4;
    Node* screen = dialog.parent();
    const int result = isFleetOut() ? kFleetIsOut : facade().World76();
    if (result == kNoItem)
        askQuestion(screen, "EC1", gameText("open_shop_tip"), {.z = 98, .tag = 99103});
    else
        showResult(screen, result, {{kFleetIsOut, "ship is out side"}});
    dialog.removeFromParent();
}

// The shared cell is also the card of another player, who may have been looked up meanwhile.
Standing place(const SelectLayer&) {
    const GameWorldSimpleOne& cell = *GameWorldSimpleOne::sharedGameWorldSimpleOne();
    // The price is indexed by the cell's level, which must lie within ScoutCostTable.
    return {.thing = formatText("%d %s", cell.placeCode, cell.name), .price = ScoutCostTable[cell.level]};
}

Standing target(const SelectLayer&) {
    const GamePlayerFleet& fleet = *GamePlayerFleet::sharedGamePlayerFleet();
    return {.thing = formatText("%d %d", fleet.iEndPOS_X, fleet.iEndPOS_Y)};
}

// The report opens over whatever stands there, once it comes.
void scout(SelectLayer& dialog) {
    constexpr int kMoneyShort = 3;
    const GameWorldSimpleOne& cell = *GameWorldSimpleOne::sharedGameWorldSimpleOne();
    const int result =
        facade().World72(cell.pixelX, cell.pixelY, cell.level, cell.kind != cell.kToldPlayerIsland);
    // The notice hangs higher up than the dialog's parent, since that parent is removed next and
    // would take the notice with it.
    if (result == kMoneyShort)
        showNotice(dialog.ancestor(2), gameText("city_info_not_enough_money",
                                                GameQenHelper::getUINumber(ScoutCostTable[cell.level])));
    // The dialog goes together with its parent, so it must not be used after this.
    if (Node* target = dialog.parent()) target->removeFromParent();
}

void attack(SelectLayer& dialog) {
    // Both are held because the removal may drop the last reference to the dialog, and the asker
    // is still needed for openAttack after it.
    Ref<SelectLayer> kept(&dialog);
    Ref<Node> asker(dialog.parent());
    dialog.removeFromParent();
    openAttack(asker.get());
}

// A cell has one bookmark, wherever that stands in the list by now.
void deleteBookmark(SelectLayer& dialog) {
    const auto isThere = [&](const std::vector<std::string>& bookmark) {
        return bookmarkedCell(bookmark) == dialog.m_iSelectArg;
    };
    // The change flag is raised only if a bookmark really went; otherwise there is nothing new to
    // save. An open list is told in either case.
    if (std::erase_if(player().m_arrBookmark, isThere) > 0) {
        facade().m_bCollectListChanged = true;
        HelperX::gameCCLog("删除收藏信息成功");
    }
    if (GameScene* game = gameScene())
        if (auto* list = game->root()->childByTag<CollectLayer>(kTagBookmarks)) list->ClearNode();
    dialog.removeFromParent();
}

// Rows 771 and 772 send the same move with payment 0 or 1 and so differ in the shortage they
// answer: 4 for the item, 5 for crystals. Both need an entry for kFleetIsOut, because moveIsland
// returns it in place of a request's result.
const Question kQuestions[] = {
    {.number = 20, .about = place, .changed = "netretcode_17", .act = scout},
    {.number = 76, .act = moveAnywhere},
    {.number = 81, .yes = Question::Ends, .about = target, .changed = "netretcode_17", .act = attack},
    {.number = 100, .yes = Question::Ends, .act = deleteBookmark},
    {.number = 771,
     .send = moveIsland<0>,
     .answers = {{kFleetIsOut, Answer::Tell, "ship is out side"},
                 {2, Answer::Tell, "坐标错误"},
                 {4, Answer::Tell, "道具不足"}}},
    {.number = 772,
     .yes = Question::Pays,
     .send = moveIsland<1>,
     .answers = {{kFleetIsOut, Answer::Tell, "ship is out side"},
                 {2, Answer::Tell, "坐标错误"},
                 {5, Answer::Sell, "pleaseBuyGem", SelectLayer::kBuyCrystals, "水晶不足.是否购买?"}}},
    {.number = 773, .yes = Question::Pays, .act = [](SelectLayer& dialog) { dialog.openShop(); }},
};

}  // namespace

Questions worldQuestions() { return kQuestions; }
