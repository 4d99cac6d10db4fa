#include "game/UI/Shared/LockLayer.h"

#include "game/GamePlatFun/GameEngine/GameBaseClass/Popup.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Tags.h"
#include "game/UI/Shared/GameScene.h"
#include "game/UI/Shared/ShowNotice.h"
#include "game/core/HelperX.h"
#include "game/net/GameSysLoginInfo.h"

namespace {

constexpr int kGiveUpNotice = 1, kTagGiveUpNotice = 999;

}  // namespace

void LockLayer::bind(LayoutBinder& layout) {
    layout.member("_onBackButton1", _backButton);
    layout.member("icon", _icon);
    layout.member("icon1", _icons[0]);
    layout.member("icon2", _icons[1]);
    layout.member("icon3", _icons[2]);
    layout.handler("onBackButton1", &LockLayer::onBackButton1);
}

void LockLayer::onNodeLoaded() {
    m_lblNotice = Label::create("", "Helvetica", 30);
    m_lblNotice->setColor({255, 127, 0});
    m_lblNotice->setVisible(false);
    addChild(m_lblNotice);
    schedule(&LockLayer::showIcon, 1);
    schedule(&LockLayer::QuitGame, 20);
}

void LockLayer::onEnter() {
    GameBaseUINode::onEnter();
    if (tag() != kLockTagSwitch) _tap = TouchDispatcher::sharedTouchDispatcher()->lastTap();
}

// The answer has moved other rows and buttons under the finger: a second tap must not pay for them.
void LockLayer::onExit() {
    setVisible(false);  // it takes no tap any more
    TouchDispatcher::sharedTouchDispatcher()->passOverIfChanged(_tap);
    GameBaseUINode::onExit();
}

void LockLayer::showIcon(float) {
    unschedule(&LockLayer::showIcon);
    for (const Member<Sprite>& icon : _icons) icon->setVisible(true);
}

void LockLayer::showNotice(std::string_view text) {
    _backButton->setOpacity(100);
    m_lblNotice->setPosition(_icon->position() + Point{0, 100});
    m_lblNotice->setText(text);
    m_lblNotice->setVisible(true);
}

void LockLayer::onBackButton1(Node*, int) {
    if (tag() == kLockTagNet) return HelperX::gameCCLog("%d等待网络返回", tag());
    if (tag() == kLockTagRecharge) return HelperX::gameCCLog("%d 等待关键交易网络返回", tag());
    if (tag() == kLockTagSwitch) return HelperX::gameCCLog("%d 等待页面创建完成返回", tag());
    HelperX::gameCCLog(" %d 等待其他封层返回", tag());
    scheduleOnce(&LockLayer::onClearLayer, 1);
}

void LockLayer::onClearLayer(float) { removeFromParent(); }

// The reply counts as lost: the player may go on.
void LockLayer::QuitGame(float) {
    if (!m_bQuitGame || !parent()) return;
    if (parent()->tag() == kTagHomeLayer) HelperX::gameCCLog("登陆界面");
    const char* text = facade().giveUpWaiting() ? "netretcode_L3" : "net is wrong";
    ::showNotice(parent(), gameText(text), kGiveUpNotice, 99, kTagGiveUpNotice);
    if (auto* scene = dynamic_cast<GameScene*>(parent())) scene->MainMapRefresh(kMapUnlockTouch);
    removeFromParent();
}
