#include "game/UI/Shared/SelectLayer.h"

#include <cstdio>

#include "engine/input/TouchDispatcher.h"
#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Tags.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/UI/Shared/Question.h"
#include "game/UI/Shared/SceneTags.h"
#include "game/UI/Shared/SubSecondStage.h"
#include "game/core/HelperX.h"
#include "game/net/GameSysLoginInfo.h"
#include "game/rules/Prices.h"
#include "game/tables/Levels.h"

namespace {

struct CaptionKeys {
    int code;
    const char *confirm, *quit;
};
constexpr CaptionKeys kCaptions[] = {
    {SelectLayer::kCrystalCaptions, "buyQueueTitle", "buyQueueCancel"},
    {SelectLayer::kLevelCaptions, "needVipCost", "buyQueueCancel"},
    {SelectLayer::kServersAgain, "dailyTaskFlush", "buyQueueCancel"},
    {SelectLayer::kAgreement, "agreeTTF", "readTTF"},
    {0, "buyQueueOK", "buyQueueCancel"},  // all others
};

// The VIP level that allows one builder more than two to six of them; there are no more than seven.
constexpr int kBuilderVipLevels[] = {1, 3, 5, 7, 9};

}  // namespace

// The server's clock and this one may differ by a moment.
bool Standing::holdsFor(const Standing& now) const {
    constexpr int kClocksDiffer = 2;
    return !now.thing.empty() && now.thing == thing && now.price <= price &&
           now.endsAt <= endsAt + kClocksDiffer;
}

void SelectLayer::bind(LayoutBinder& layout) {
    layout.member("selectNotice", _selectNotice);
    layout.member("_quit", _quit);
    layout.member("_confirm", _confirm);
    layout.member("_quitButton", _quitButton);
    layout.member("_confirmButton", _confirmButton);
    layout.handler("QuitButton", &SelectLayer::QuitButton);
    layout.handler("ConfirmButton", &SelectLayer::ConfirmButton);
    layout.handler("onBackButton1", &SelectLayer::onBackButton1);
}

void SelectLayer::onNodeLoaded() { RefreshLayer(); }

void SelectLayer::ask(int number, std::string_view question) {
    selectNo = number;
    setNotice(question);
    takeMeaning();
}

void SelectLayer::setTransType(std::string_view code) {
    TransType = code;
    takeMeaning();
}

void SelectLayer::setButtonTitleLayer(int code) {
    for (const CaptionKeys& row : kCaptions) {
        if (row.code != code && row.code != 0) continue;
        setText(_confirm, row.confirm);
        return setText(_quit, row.quit);
    }
}

void SelectLayer::SocialSelect(const std::string& name, int index, int kind) {
    m_strSocialName = name;
    m_iSocialIndex = index;
    setNotice(gameText(kind == 1 ? "Social_Friends_Delete_Text" : "Social_Blacklist_Delete_Text", name));
}

// --- One more builder: for crystals, or with a higher VIP level, or not at all.

void SelectLayer::SetVipInfo() {
    setButtonTitleLayer(0);
    if (selectNo != kBuyPlace) return;
    offerBuilder("build_deque_prompt_buy", "build_deque_prompt", "ShowVipLayer", kBuyPlaceNow);
    setNotice(gameText("deque is full") + "\n" + notice());  // why he is asked
}

void SelectLayer::RefreshLayer() {
    setButtonTitleLayer(0);
    if (selectNo == kBuyPlaceShortcut)
        offerBuilder("buyQueueContent", "needVipContent", "ShowVipLayer2", kBuyPlaceShortcut);
}

void SelectLayer::offerBuilder(std::string_view priceKey, std::string_view levelKey,
                               std::string_view levelCode, int numberWhenSold) {
    const GamePlayerWorkingInfo& work = GamePlayerInfo::sharedGamePlayerInfo()->playerWorkingInfo;
    const int owned = readNumber(work.m_strBuildingSlots), allowed = work.m_iMaxBuildingSlots;
    const int level = allowed - 2;
    if (owned < allowed) {
        ask(numberWhenSold, gameText(priceKey, BuildingSlotPriceTable[owned + 1]));
    } else if (level >= 0 && level < static_cast<int>(std::size(kBuilderVipLevels))) {
        ask(kTransaction, gameText(levelKey, kBuilderVipLevels[level]));
        setTransType(levelCode);
        setText(_confirm, "readVip");
    } else {
        setNotice(gameText("buidQueueMax"));
        _quitButton->setEnabled(false);
    }
}

// --- Buttons.

void SelectLayer::takeMeaning() {
    const bool byCode = selectNo == kTransaction;
    const Question* question = questionOf(byCode ? 0 : selectNo, byCode ? TransType : "");
    const char* colour = !question || question->yes == Question::Green ? "green"
                         : question->yes == Question::Pays             ? "yellow"
                                                                       : "red";
    _confirmButton->setBackground(formatText("button%s_normal.png", colour), ControlButton::Normal);
    _confirmButton->setBackground(formatText("button%s_down.png", colour), ControlButton::Highlighted);
    asked = question && question->about ? question->about(*this) : Standing();
}

void SelectLayer::ConfirmButton(Node*, int) {
    playClick();
    HelperX::gameCCLog("ConfirmButton ok selectNo[%d] TransType[%s]", selectNo, TransType);
    if (!getActivateNodeState()) return removeFromParent();
    if (!asked.thing.empty()) facade().awaitNews();
    confirm(0);
}

// What the game is just asking for may change what the question is about, and so may an order whose answer is
// lost. When nobody knows what has become of that, the player has been told.
void SelectLayer::confirm(float) {
    constexpr float kAgain = 0.1f;
    if (!asked.thing.empty() && facade().isOrderInDoubt() && !facade().isOrderAwaited()) return;
    if (!asked.thing.empty() && (facade().isAskingByItself() || facade().isOrderInDoubt()))
        return scheduleOnce(&SelectLayer::confirm, kAgain);
    if (selectNo == kTransaction) return Trans_Process_By_TransType(TransType);
    const Question* question = questionOf(selectNo, "");
    question ? answerYes(*this, *question) : removeFromParent();
}

void SelectLayer::Trans_Process_By_TransType(const std::string& code) {
    if (const Question* question = code.empty() ? nullptr : questionOf(0, code)) answerYes(*this, *question);
}

void SelectLayer::QuitButton(Node* sender, int event) {
    playClick();
    std::puts("Call SelectLayer QuitButton ");
    if (Node* tasks = parent() ? parent()->getChildByTag(kTagTaskScreen) : nullptr)
        if (Node* list = tasks->getChildByTag(kTagDailyTasks)) list->setTouchEnabled(true);
    if (selectNo == kAgreement) readAgreement();
    Fullbutton(sender, event);
}

void SelectLayer::readAgreement() {
    HelperX::gameCCLog("阅读用户协议");
    Ref<Node> agreement = loadLayout("UserAgreement.ccbi", this);
    if (!agreement || !parent()) return;
    agreement->setPosition(0, isShortWindow() ? -88 : 0);
    agreement->setScale(0.8f);
    GameUILogic::sharedGameUILogic()->nodeSwitch(agreement, kActCallBack_Show, kNodeSwitch_Pop);
    parent()->addChild(agreement, 90, kTagAgreement);
}

void SelectLayer::Fullbutton(Node*, int) {
    HelperX::gameCCLog("SelectLayer::Fullbutton");
    playClick();
    unschedule(&SelectLayer::confirm);  // a "yes" that still waits is taken back
    closePopup(this);
}

void SelectLayer::onBackButton1(Node*, int) { std::puts("Call SelectLayer onBackButton1 "); }

// --- Buying crystals.

Node* SelectLayer::sceneAbove() const {
    Node* highest = nullptr;
    for (int steps = 1; steps <= 3; ++steps) {
        Node* node = ancestor(steps);
        if (node) highest = node;
        if (node && node->tag() == kTagMainScene) break;
    }
    return highest;
}

// The dialog waits behind the curtain until the shop stands.
void SelectLayer::openShop() {
    HelperX::gameCCLog("充值页面");
    openGemShop(sceneAbove(), this);
    scheduleOnce(&SelectLayer::scheduleBuyGemLayer, kCurtainSeconds);
}

void SelectLayer::scheduleBuyGemLayer(float) { removeFromParent(); }

// --- Opening.

SelectLayer* askQuestion(Node* parent, int selectNo, std::string_view question, const PopupPlace& place,
                         const QuestionArguments& about) {
    auto* dialog = openPopup<SelectLayer>("SelectLayer.ccbi", parent, place);
    if (!dialog) return nullptr;
    TouchDispatcher::sharedTouchDispatcher()->passOverHastyTaps();  // "yes" may lie where he taps
    static_cast<QuestionArguments&>(*dialog) = about;
    dialog->ask(selectNo, question);
    dialog->setButtonTitleLayer(selectNo);
    // What is over already is not asked about: the player reads at once what "yes" would have told him.
    const Question* row = selectNo == SelectLayer::kTransaction ? nullptr : questionOf(selectNo, "");
    if (!row || !row->about || !dialog->asked.thing.empty()) return dialog;
    answerYes(*dialog, *row);
    return nullptr;
}

SelectLayer* askQuestion(Node* parent, std::string_view transaction, std::string_view question,
                         const PopupPlace& place, const QuestionArguments& about) {
    SelectLayer* dialog = askQuestion(parent, SelectLayer::kTransaction, question, place, about);
    if (dialog) dialog->setTransType(transaction);
    return dialog;
}

void offerEnergy(Node* parent, const PopupPlace& place, std::string_view why) {
    const GamePlayerCommanderInfo& commander = player().playerCommanderInfo;
    const int points = price::energyPoints(commander.missingEnergy()), bought = commander.energyPurchases;
    const std::string before(why);
    if (points == 0)
        showNotice(parent, gameText("energy is full"));
    else if (bought >= EnergyBuyLimitTable[player().getPlayerVipLevel()])
        showNotice(parent, before + gameText("energy today times limite"));
    else
        askQuestion(parent, "B6", before + gameText("buyEnergy", price::energy(bought), points), place);
}

SelectLayer* offerCrystals(Node* parent, const PopupPlace& place) {
    SelectLayer* dialog = askQuestion(parent, "9B", gameText("pleaseBuyGem"), place);
    if (dialog) dialog->setButtonTitleLayer(SelectLayer::kCrystalCaptions);
    return dialog;
}
