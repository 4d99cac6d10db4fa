#include "game/UI/Shared/SelectLayer.h"

#include <algorithm>

#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Popup.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Tags.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/UI/Shared/SubSecondStage.h"
#include "game/core/HelperX.h"

namespace {

constexpr int kPriority = -60;
constexpr int kTaskScreen = 951, kDailyTasks = 4002;
constexpr int kAgreementScreen = 88888888;

struct Captions {
    int code;
    const char *confirm, *quit;
};
constexpr Captions kCaptions[] = {
    {2, "buyQueueTitle", "buyQueueCancel"},
    {3, "needVipCost", "buyQueueCancel"},
    {SelectLayer::kServersAgain, "dailyTaskFlush", "buyQueueCancel"},
    {SelectLayer::kAgreement, "agreeTTF", "readTTF"},
    {0, "buyQueueOK", "buyQueueCancel"},  // all others
};

// The price of the next building place, for a player who has two to six.
constexpr int kPlacePrices[] = {50, 100, 150, 300, 600};
// The VIP level that allows one more than two to six places.
constexpr int kPlaceVipLevels[] = {1, 3, 5, 7, 9};

}  // namespace

void SelectLayer::bind(LayoutBinder& layout) {
    layout.member("selectNotice", _selectNotice);
    layout.member("_title", _title);
    layout.member("_quit", _quit);
    layout.member("_confirm", _confirm);
    layout.member("_onBackButton1", _backButton);
    layout.member("_quitButton", _quitButton);
    layout.member("_confirmButton", _confirmButton);
    layout.handler("QuitButton", &SelectLayer::QuitButton);
    layout.handler("ConfirmButton", &SelectLayer::ConfirmButton);
    layout.handler("onBackButton1", &SelectLayer::onBackButton1);
}

void SelectLayer::onNodeLoaded() {
    if (_backButton) _backButton->setOpacity(100);
    setText(_title.get(), "dialog_title_prompt");
    ::setTouchPriority(kPriority, {_backButton.get(), _quitButton.get(), _confirmButton.get()});
    m_iMemberValue = 1;
    RefreshLayer();
}

void SelectLayer::ask(int number, std::string_view question) {
    selectNo = number;
    setNotice(question);
}

void SelectLayer::setNotice(std::string_view question) {
    if (_selectNotice) _selectNotice->setText(question);
}

void SelectLayer::setButtonTitleLayer(int code) {
    for (const Captions& row : kCaptions) {
        if (row.code != code && row.code != 0) continue;
        setText(_confirm.get(), row.confirm);
        return setText(_quit.get(), row.quit);
    }
}

void SelectLayer::SocialSelect(const std::string& name, int index, int kind) {
    m_strSocialName = name;
    m_iSocialIndex = index;
    setNotice(gameText(kind == 1 ? "Social_Friends_Delete_Text" : "Social_Blacklist_Delete_Text", name));
}

// --- One more building place: for crystals, or with a higher VIP level, or not at all.

void SelectLayer::SetVipInfo() {
    setButtonTitleLayer(0);
    if (selectNo == kBuyPlace) offerBuildingPlace("build_deque_prompt_buy", "build_deque_prompt", "ShowVipLayer", kBuyPlaceNow);
}

void SelectLayer::RefreshLayer() {
    setButtonTitleLayer(0);
    if (selectNo == kBuyPlaceShortcut) offerBuildingPlace("buyQueueContent", "needVipContent", "ShowVipLayer2", kBuyPlaceShortcut);
}

void SelectLayer::offerBuildingPlace(std::string_view priceKey, std::string_view levelKey, std::string_view levelCode,
                                     int numberWhenSold) {
    const GamePlayerWorkingInfo& work = GamePlayerInfo::sharedGamePlayerInfo()->playerWorkingInfo;
    const int owned = std::clamp(readNumber(work.m_strBuildingSlots), 2, 7);
    const int allowed = std::clamp(work.m_iMaxBuildingSlots, 2, 7);
    if (owned < allowed) {
        ask(numberWhenSold, gameText(priceKey, kPlacePrices[owned - 2]));
    } else if (allowed < 7) {
        ask(kTransaction, gameText(levelKey, kPlaceVipLevels[allowed - 2]));
        setTransType(levelCode);
        if (numberWhenSold == kBuyPlaceNow) setText(_confirm.get(), "readVip");
    } else {
        setNotice(gameText("buidQueueMax"));
        if (_quitButton) _quitButton->setEnabled(false);
    }
}

// --- Buttons.

void SelectLayer::QuitButton(Node* sender, int event) {
    playClick();
    HelperX::gameCCLog(true, "Call SelectLayer QuitButton");
    if (Node* tasks = parent() ? parent()->getChildByTag(kTaskScreen) : nullptr)
        if (Node* list = tasks->getChildByTag(kDailyTasks)) list->setTouchEnabled(true);
    if (selectNo == kAgreement && parent()) {
        HelperX::gameCCLog(true, "阅读用户协议");
        if (Ref<Node> agreement = GameCCBIHelper::sharedGameCCBIHelper()->getCCBNodeWithCCBIFile("UserAgreement.ccbi", this)) {
            agreement->setPosition(0, isShortWindow() ? -88 : 0);
            agreement->setScale(0.8f);
            GameUILogic::sharedGameUILogic()->nodeSwitch(agreement.get(), kActCallBack_Show, kNodeSwitch_Pop);
            parent()->addChild(agreement.get(), 90, kAgreementScreen);
        }
    }
    Fullbutton(sender, event);
}

void SelectLayer::Fullbutton(Node*, int) {
    HelperX::gameCCLog(true, "SelectLayer::Fullbutton");
    playClick();
    runAction(sequence({scaleTo(0.1f, 1.05f), scaleTo(0.1f, 1), call(this, &SelectLayer::onClearNode)}));
}

void SelectLayer::onClearNode() { removeFromParent(); }

void SelectLayer::onBackButton1(Node*, int) { HelperX::gameCCLog(true, "Call SelectLayer onBackButton1"); }

// --- Buying crystals.

void SelectLayer::sellCrystals(int number, std::string_view question) {
    ask(number, question);
    setButtonTitleLayer(2);
}

Node* SelectLayer::sceneAbove() const {
    for (int steps = 1; steps <= 3; ++steps)
        if (Node* node = ancestor(steps); node && node->tag() == kTagMainScene) return node;
    for (int steps = 3; steps >= 1; --steps)
        if (Node* node = ancestor(steps)) return node;
    return nullptr;
}

// The dialog waits behind the curtain until the shop stands.
void SelectLayer::openShop() {
    HelperX::gameCCLog(true, "充值页面");
    openGemShop(sceneAbove(), this);
    scheduleOnce(&SelectLayer::scheduleBuyGemLayer, 0.4f);
}

void SelectLayer::scheduleBuyGemLayer(float) { removeFromParent(); }
