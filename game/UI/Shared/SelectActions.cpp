// What "yes" does: a table by number, and one by transaction code.

#include <algorithm>
#include <initializer_list>

#include "game/GamePlatFun/GameEngine/GameBaseClass/Popup.h"
#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/Gameplayerinfo/GamePlayerArena.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/Gameplayerinfo/GameWorldSimpleOne.h"
#include "game/UI/Shared/Err1Bar.h"
#include "game/UI/Shared/FleetHub.h"
#include "game/UI/Shared/GameScene.h"
#include "game/UI/Shared/Hosts.h"
#include "game/UI/Shared/SceneTags.h"
#include "game/UI/Shared/SelectLayer.h"
#include "game/core/HelperX.h"
#include "game/net/GameSysLoginInfo.h"
#include "game/rules/Prices.h"
#include "game/tables/Levels.h"

namespace {

constexpr int kQueueRow = 7000;  // the dialog's own tag tells the place of the queue

// --- Actions that send a request. A result is answered by the first row that fits; 0 and -1 close the dialog
// when no row says otherwise.

constexpr int kShort = 11;   // and above: so many crystals and 10 are missing
constexpr int kOther = 999;  // every result that has no row

struct Answer {
    int result;
    enum Does {
        Close,
        Stay,
        Tell,
        Sell,       // the dialog asks whether to buy crystals
        SellLevel,  // the same, for a higher VIP level
    } does;
    const char* text = "";  // a key; "%d" in a text takes the missing crystals
    int number = 0;         // of the question that follows
    const char* log = "";   // may name the dialog's number and code
};
constexpr auto Close = Answer::Close, Stay = Answer::Stay, Tell = Answer::Tell, Sell = Answer::Sell,
               SellLevel = Answer::SellLevel;

struct Request {
    int number;             // selectNo, or
    std::string_view code;  // the transaction
    int (*send)(SelectLayer& dialog);
    std::initializer_list<Answer> answers;
    int noticeType = kNoticePlain;
    int noticeSteps = 1;  // up to the screen that shows the notice
    int noticeZ = 99;
};

constexpr const char* kShortLog = "行这项操作还需要 %%d 个水晶.是否购买?";
constexpr const char* kLimitLog =
    "今日购买能量次数已达上限,升级VIP等级可提高购买次数上限 selectNo[%d] TransType[%s] ";

constexpr int kBuy = SelectLayer::kBuyCrystals, kBuyShortcut = SelectLayer::kBuyCrystalsShortcut;
constexpr Answer kTooLate{2, Tell, "netretcode_11"};
constexpr Answer kNetWrong{kOther, Tell, "net is wrong"};
constexpr Answer kClose1{1, Close};
constexpr Answer kSellMissing{kShort, Sell, "gemNotEnough", kBuy, kShortLog};
constexpr Answer kTellMissing{kShort, Tell, "还差%d水晶才能完成这项工作"};
constexpr Answer kSell3{3, Sell, "pleaseBuyGem", kBuy};
constexpr Answer kSell4{4, Sell, "pleaseBuyGem", kBuy};
constexpr Answer kMedalToday{5, Tell, "reputation_scene_have_accept"};
constexpr Answer kAboveCommander{6, Tell, "netretcode_36", 0, kLimitLog};

int place(const SelectLayer& dialog) { return dialog.tag() - kQueueRow; }

// The four ship lines belong to buildings.
using Finish = int (GameSysLoginInfo::*)();
using Cancel = int (GameSysLoginInfo::*)(int);
struct ShipLine {
    int building;
    const char* log;
    Finish finish;
    Cancel cancel;
};
constexpr ShipLine kShipLines[] = {
    {GamePlayerBuildingInfo::kShipyard, "船厂1", &GameSysLoginInfo::ShipCompleteWorking,
     &GameSysLoginInfo::ShipCancelWorking},
    {GamePlayerBuildingInfo::kSecondShipyard, "船厂2", &GameSysLoginInfo::Ship2CompleteWorking,
     &GameSysLoginInfo::Ship2CancelWorking},
    {GamePlayerBuildingInfo::kRefitYard, "改船厂1", &GameSysLoginInfo::RefitShipCompleteWorking,
     &GameSysLoginInfo::RefitShipCancelWorking},
    {GamePlayerBuildingInfo::kStrengtheningWorkshop, "强化厂1", &GameSysLoginInfo::UpdateShipCompleteWorking,
     &GameSysLoginInfo::UpdateShipCancelWorking},
};

template <class Send>
int sendToShipLine(SelectLayer& dialog, const Send& send) {
    const int building = GamePlayerBuildingOne::sharedGamePlayerBuildingOne()->number;
    for (const ShipLine& line : kShipLines) {
        if (line.building != building) continue;
        HelperX::gameCCLog(line.log);
        return dialog.m_iLastResult = send(line);
    }
    return 0;
}

int finishShips(SelectLayer& dialog) {
    return sendToShipLine(dialog, [](const ShipLine& line) { return (facade().*line.finish)(); });
}
int cancelShips(SelectLayer& dialog) {
    return sendToShipLine(dialog,
                          [&](const ShipLine& line) { return (facade().*line.cancel)(place(dialog)); });
}

// The island does not move while a fleet is at sea.
constexpr int kFleetIsOut = -98;
bool isFleetOut() { return player().m_C_PlayerShipInfoPK.m_iFleetCount > 0; }
int moveIsland(const SelectLayer& dialog, int payment) {
    if (isFleetOut()) return kFleetIsOut;
    return facade().World77(dialog.m_iSelectArg / 1000, dialog.m_iSelectArg % 1000, payment);
}

template <int choice>
int buyPopularity(SelectLayer&) {
    return facade().CommerderBuyPopularity(choice);
}

int fight(SelectLayer& dialog) {
    const int rank = GamePlayerArena::sharedGamePlayerArena()->entries[0].rank;
    HelperX::gameCCLog("确认挑战玩家,当前排名[%d]", rank);
    facade().m_iTransArg1 = rank;
    return facade().ArenaG3(dialog.m_iArenaArg, dialog.m_strOpponentId);
}

// A new list takes touches again at once.
int refreshTasks(SelectLayer& dialog) {
    const int result = facade().TaskRefresh(1);
    for (int list : {kTagStoryTasks, kTagDailyTasks})
        if (Node* tasks = result == 0 && dialog.parent() ? dialog.parent()->getChildByTag(list) : nullptr)
            tasks->setTouchEnabled(true);
    return result;
}

const Request kRequests[] = {
    {33,
     "",
     [](SelectLayer&) { return facade().BuildingDestroy(); },
     {{8, Tell, "can not delete this build"}, {9, Tell, "netretcode_14"}}},
    {32, "", [](SelectLayer&) { return facade().BuildingCancelWorking(); }, {kTooLate}},
    {31, "", [](SelectLayer&) { return facade().BuildingCompleteWorking(); }, {kTooLate, kSellMissing}},
    {41, "", [](SelectLayer&) { return facade().TechnologyCompleteWorking(); }, {kTooLate, kTellMissing}, 41},
    {42, "", [](SelectLayer&) { return facade().TechnologyCancelWorking(); }, {kTooLate}, 41, 2},
    {61, "", [](SelectLayer&) { return facade().PropCompleteWorking(); }, {kTooLate, kTellMissing}, 61},
    {62,
     "",
     [](SelectLayer& dialog) { return facade().PropCancelWorking(place(dialog)); },
     {kTooLate},
     62,
     2},
    {51, "", finishShips, {kTooLate, kTellMissing}, kNoticePlain, 2},
    {52, "", cancelShips, {kTooLate}, kNoticePlain, 2},
    {SelectLayer::kBuyPlaceShortcut,
     "",
     [](SelectLayer&) { return facade().BuildingAreaBuy(); },
     {{-1, Stay},
      {1, Stay},
      {10, SellLevel, "chooseType is wrong", kBuyShortcut, "vip购买 这项操作还需要 %%d 个水晶.是否购买?"},
      {kShort, Sell, "gemNotEnough", kBuyShortcut, kShortLog},
      kNetWrong}},
    {SelectLayer::kBuyPlaceNow,
     "",
     [](SelectLayer&) { return facade().BuildingAreaBuy(); },
     {{-1, Stay},
      {1, Stay},
      {10, SellLevel, "chooseType is wrong", kBuy, "vip购买 这项操作还需要 %%d 个水晶.是否购买?"},
      kSellMissing,
      kNetWrong}},
    {771,
     "",
     [](SelectLayer& dialog) { return moveIsland(dialog, 0); },
     {{kFleetIsOut, Tell, "ship is out side"}, {2, Tell, "坐标错误"}, {4, Tell, "道具不足"}}},
    {772,
     "",
     [](SelectLayer& dialog) { return moveIsland(dialog, 1); },
     {{kFleetIsOut, Tell, "ship is out side"},
      {2, Tell, "坐标错误"},
      {5, Sell, "pleaseBuyGem", kBuy, "水晶不足.是否购买?"}}},
    {123457,
     "",
     [](SelectLayer& dialog) { return facade().PayGetOrderTrace(dialog.m_strProductId, 1); },
     {},
     1,
     1,
     999},

    {0,
     "B6",
     [](SelectLayer&) { return facade().CommerderBuyPower(); },
     {{5, Tell, "energy today times limite", 0, kLimitLog}, kSell4, kClose1, kNetWrong}},
    {0,
     "B7",
     [](SelectLayer&) { return facade().CommerderLeadershipUpdate(); },
     {kAboveCommander, kSell4, kClose1, kNetWrong}},
    {0,
     "BB",
     [](SelectLayer&) { return facade().CommerderDefenseUpdate(); },
     {kAboveCommander, kSell4, kClose1, kNetWrong}},
    {0,
     "B31",
     buyPopularity<1>,
     {{5, Tell, "reputation_scene_prompt_2"},
      {1, Tell, "reputation_scene_prompt_3"},
      {-1, Tell, "reputation_scene_prompt_3"},
      {3, Tell, "reputation_scene_prompt_0"},
      kNetWrong}},
    {0, "B32", buyPopularity<2>, {kSell4, kMedalToday, kClose1, kNetWrong}},
    {0, "B33", buyPopularity<3>, {kSell4, kMedalToday, kClose1, kNetWrong}},
    {0, "B34", buyPopularity<4>, {kSell4, kMedalToday, kClose1, kNetWrong}},
    {0,
     "B2",
     [](SelectLayer&) { return facade().CommerderSkillReset(); },
     {{2, Tell, "no_skill_to_clear", 0, "当前所有技能等级为0，无需重置. selectNo[%d] TransType[%s] "},
      kSell4,
      kClose1,
      kNetWrong},
     229},
    {0,
     "A1",
     [](SelectLayer& dialog) { return facade().TaskComplete(dialog.m_iSelectArg, 1); },
     {{2, Tell, "netretcode_17"}, kSell3},
     129},
    {0, "A2", refreshTasks, {kSell3, kClose1, kNetWrong}, 129, 1, 999},
    {0,
     "A2b",
     [](SelectLayer&) { return facade().TaskRefresh(2); },
     {{4, Tell, "energy today times limite", 0, kLimitLog}, kSell3, kClose1, kNetWrong},
     129,
     1,
     999},
    {0,
     "83",
     [](SelectLayer& dialog) { return facade().ShipPK83(dialog.m_strFleetId); },
     {{4, Tell, "haveNoActionFleet", 0, "舰队不在采矿状态"}, kClose1, kNetWrong},
     839,
     1,
     999},
    {0,
     "82",
     [](SelectLayer& dialog) { return facade().ShipPK82(dialog.m_strFleetId); },
     {{7, Tell, "netretcode_17"}, {8, Tell, "Fleet_waiting"}, kSellMissing, kClose1, kNetWrong},
     839,
     1,
     999},
    {0, "G3", fight, {kClose1, kNetWrong}},
    {0,
     "G5",
     [](SelectLayer&) {
         HelperX::gameCCLog("刷新竞技场次数");
         return facade().ArenaG5();
     },
     {kClose1, kNetWrong}},
};

// Nothing for a result that is answered as everywhere.
const Answer* answerFor(const Request& request, int result) {
    for (const Answer& answer : request.answers)
        if (answer.result == result || (answer.result == kShort && result >= kShort)) return &answer;
    if (result == kRequestSent || result == kRequestBusy) return nullptr;
    for (const Answer& answer : request.answers)
        if (answer.result == kOther) return &answer;
    return nullptr;
}

void send(SelectLayer& dialog, const Request& request) {
    Ref<SelectLayer> kept(&dialog);
    Ref<Node> screen(dialog.ancestor(request.noticeSteps));
    const int result = request.send(dialog);
    const Answer* found = answerFor(request, result);
    if (!found) {
        showResult(screen, result, {}, request.noticeType, request.noticeZ);
        return dialog.removeFromParent();
    }
    const Answer& answer = *found;
    if (*answer.log) HelperX::gameCCLog(answer.log, dialog.selectNo, dialog.TransType);
    if (answer.does == Stay) return;
    const std::string text = gameText(answer.text, std::max(result - 10, 0));
    if (answer.does == Sell || answer.does == SellLevel) {
        dialog.ask(answer.number, text);
        return dialog.setButtonTitleLayer(answer.does == Sell ? SelectLayer::kCrystalCaptions
                                                              : SelectLayer::kLevelCaptions);
    }
    if (answer.does == Tell) showNotice(screen, text, request.noticeType, request.noticeZ);
    dialog.removeFromParent();
}

// --- Actions of another kind.

// Whoever the popup under the dialog asks about is seen to: it goes, and the dialog with it.
void leaveTarget(SelectLayer& dialog) {
    Node* target = dialog.parent();
    if (!target) return;
    if (Node* scene = target->parent(); scene && scene->tag() == kTagMainScene)
        if (Node* list = scene->getChildByTag(kTagSharedScreen)) list->setVisible(false);
    target->removeFromParent();
}

void scout(SelectLayer& dialog) {
    constexpr int kPlayersIsland = 6, kMoneyShort = 3;
    const GameWorldSimpleOne& cell = *GameWorldSimpleOne::sharedGameWorldSimpleOne();
    const int result = facade().World72(cell.pixelX, cell.pixelY, cell.level, cell.kind != kPlayersIsland);
    if (result == kMoneyShort)
        showNotice(dialog.ancestor(2), gameText("city_info_not_enough_money", ScoutCostTable[cell.level]));
    leaveTarget(dialog);
}

// The place's popup goes first: the hub opens over the screen behind it.
void attack(SelectLayer& dialog) {
    Ref<SelectLayer> kept(&dialog);
    if (Node* target = dialog.parent()) target->removeFromParent();
    openFleetHub(FleetHubMode::Attack);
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

// The code tells the place in the list, from 1.
void deleteBookmark(SelectLayer& dialog) {
    const int place = readNumber(dialog.TransType);
    GamePlayerInfo::Rows& bookmarks = player().m_arrBookmark;
    if (place >= 1 && place <= static_cast<int>(bookmarks.size())) {
        facade().m_bCollectListChanged = true;
        bookmarks.erase(bookmarks.begin() + place - 1);
        HelperX::gameCCLog("删除收藏信息成功");
    }
    dialog.removeFromParent();
}

void deleteFriend(SelectLayer& dialog) {
    constexpr int kDelete = 3, kBadPlace = 4, kMost = 40;
    Node* screen = dialog.parent();
    const int result = facade().World79(dialog.m_strSocialName, kDelete, 0, dialog.m_iSocialIndex);
    if (result == kBadPlace)
        showNotice(screen, gameText("Social_Friend_Max", kMost));
    else
        showResult(screen, result, {{kRequestNoServer, ""}, {kOtherResult, "net is wrong"}});
    dialog.removeFromParent();
}

void skipGuide(SelectLayer& dialog) {
    constexpr int kSkipped = 9800, kClosingCard = 98;
    if (GameScene* game = gameScene()) {
        facade().UserSetGuideStep(kSkipped + game->guideStep());
        game->endGuide(kClosingCard);
    }
    dialog.removeAllChildren();
}

void serversAgain(SelectLayer& dialog) {
    facade().ServergetServerList("1", false);
    dialog.removeFromParent();
}

void acceptAgreement(SelectLayer& dialog) {
    facade().setreadFlag(true);
    Ref<SelectLayer> kept(&dialog);
    if (auto* gate = dynamic_cast<AgreementGate*>(dialog.parent())) gate->goOn();
    closePopup(&dialog);
}

void shop(SelectLayer& dialog) { dialog.openShop(); }

void askForReset(SelectLayer& dialog) {
    askQuestion(dialog.parent(), "A2b", gameText("dailyTaskResetRemind", price::kFurtherTasks),
                {.z = 98, .tag = 99});
    dialog.removeFromParent();
}

void clearMail(SelectLayer& dialog) {
    constexpr int kArenaMail = 5;
    const int tab = dialog.TransType.back() - '0';
    Node* box =
        dialog.parent() ? dialog.parent()->getChildByTag(tab == 4 ? kTagArenaReports : kTagMailBox) : nullptr;
    if (box) facade().MailTopF5("0", tab == 4 ? kArenaMail : tab);
    dialog.removeFromParent();
}

void logRefusal(int result) {
    if (result == 0) return;
    HelperX::gameCCLog(result == 1 ? "选择服务器" : result == -1 ? "网络繁忙" : "其他错误");
}

void leaveAlliance(SelectLayer& dialog) {
    logRefusal(facade().UnionE6());
    dialog.removeFromParent();
}

void changeMember(SelectLayer& dialog) {
    const int action = dialog.TransType.back() - '0';
    logRefusal(facade().UnionEA(dialog.m_strMemberId, action, dialog.m_iMemberValue));
    if (dialog.parent()) dialog.parent()->removeFromParent();
}

// The elite battle's screen waits behind the items.
void openItems(SelectLayer& dialog) {
    if (GameScene* game = gameScene())
        openScreen("PropsSceneLayer", {.frame = 3, .over = game->root()->getChildByTag(kTagEliteScreen)});
    dialog.removeFromParent();
}

template <int steps>
void showVip(SelectLayer& dialog) {
    if (auto* scene = dialog.ancestorAs<GameScene>(steps)) scene->ShowVipLayer();
    dialog.removeFromParent();
}

struct Action {
    int number;
    std::string_view code;
    void (*run)(SelectLayer& dialog);
    const char* log = "";
};
constexpr Action kActions[] = {
    {20, "", scout},
    {81, "", attack},
    {76, "", moveAnywhere},
    {100, "", deleteBookmark},
    {79, "", deleteFriend, "好友变更"},
    {888880, "", skipGuide},
    {SelectLayer::kServersAgain, "", serversAgain, "刷新服务器列表"},
    {SelectLayer::kAgreement, "", acceptAgreement, "同意用户协议"},
    {773, "", shop},
    {SelectLayer::kBuyCrystals, "", shop},
    {SelectLayer::kBuyCrystalsShortcut, "", shop},
    {8508, "", shop},

    {0, "653", shop, "VipButton  ok"},
    {0, "9B", shop},
    {0, "A2c", askForReset},
    {0, "F51", clearMail},
    {0, "F52", clearMail},
    {0, "F53", clearMail},
    {0, "F54", clearMail},
    {0, "E6", leaveAlliance, "退出联盟"},
    {0, "EA1", changeMember, "设置成员 会长"},
    {0, "EA2", changeMember, "设置成员 副会长"},
    {0, "EA3", changeMember, "设置成员 成员"},
    {0, "EA4", changeMember, "设置成员 移除"},
    {0, "EC1", openItems, "精英使用道具"},
    {0, "ShowVipLayer", showVip<2>, "显示vip页面"},
    {0, "ShowVipLayer2", showVip<1>, "显示vip页面2"},
};

// False when nothing goes by this number or code.
bool act(SelectLayer& dialog, int number, std::string_view code) {
    for (const Request& request : kRequests)
        if (request.number == number && request.code == code) return send(dialog, request), true;
    for (const Action& action : kActions) {
        if (action.number != number || action.code != code) continue;
        if (*action.log) HelperX::gameCCLog(action.log);
        return action.run(dialog), true;
    }
    return false;
}

// "Yes" is yellow where it pays and red where it ends something; everywhere else it is green.
struct Colour {
    const char* button;
    std::initializer_list<int> numbers;
    std::initializer_list<std::string_view> codes;
};
const Colour kColours[] = {
    {"yellow",
     {31, 41, 51, 61, 35, 36, 772, 773, 8508, kBuy, kBuyShortcut},
     {"B6", "B7", "BB", "B32", "B33", "B34", "B2", "A1", "A2", "A2b", "A2c", "82", "G5", "653", "9B"}},
    {"red", {32, 33, 42, 52, 62, 79, 100}, {"F51", "F52", "F53", "F54", "E6", "EA4"}},
    {"green", {}, {}},
};

template <class T>
bool contains(std::initializer_list<T> list, const T& value) {
    return std::find(list.begin(), list.end(), value) != list.end();
}

}  // namespace

void SelectLayer::showMeaning() {
    const Colour* colour = std::begin(kColours);
    while (colour != std::end(kColours) - 1 &&
           !(selectNo == kTransaction ? contains<std::string_view>(colour->codes, TransType)
                                      : contains(colour->numbers, selectNo)))
        ++colour;
    _confirmButton->setBackground(formatText("button%s_normal.png", colour->button), ControlButton::Normal);
    _confirmButton->setBackground(formatText("button%s_down.png", colour->button),
                                  ControlButton::Highlighted);
}

void SelectLayer::ConfirmButton(Node*, int) {
    playClick();
    HelperX::gameCCLog("ConfirmButton ok selectNo[%d] TransType[%s]", selectNo, TransType);
    if (!getActivateNodeState()) return removeFromParent();
    if (selectNo == kTransaction) return Trans_Process_By_TransType(TransType);
    if (!act(*this, selectNo, "")) removeFromParent();
}

void SelectLayer::Trans_Process_By_TransType(const std::string& code) {
    if (!code.empty()) act(*this, 0, code);
}
