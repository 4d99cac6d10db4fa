/*
 * Builds the common ground of the list screens: a cover button over the whole window, a scrolling
 * RowList above it and an observer for a server list that fails to come. A subclass calls
 * buildList in its init, which creates the rows' container, and only then may it use fillList.
 * Closing runs one scaling on the panel and its curtain, then ClearLayer removes both.
 */
#include "game/UI/Start/ListPanel.h"

#include "engine/scene/Director.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/SelectLayer.h"
#include "game/core/Notifications.h"

namespace {

constexpr int kTagScroll = 8001, kTagRows = 9001, kTagCover = 9400;
// In the game the cross of the settings lies behind them, at -10.
constexpr int kPriority = -12;  // that of the panel's and the rows' buttons

}  // namespace

bool ListPanel::buildList(Rect view, float rowHeight) {
    if (!GameBaseUILayer::init()) return false;
    // Takes the taps beside the panel's own buttons.
    Ref<ControlButton> cover = ControlButton::create();
    cover->setAnchor(0, 0);
    cover->setPreferredSize(Director::sharedDirector()->windowSize());
    cover->setZoomOnTouch(false);
    // A lower number is asked first: the rows at -12 come before this cover at -11, and the cover
    // before the settings' cross at -10.
    cover->setTouchPriority(kPriority + 1);
    cover->addTarget(this, &ListPanel::Fullbutton, ControlEvent::TouchUpInside);
    addChild(cover, 0, kTagCover);

    _rows = RowList::create(view, rowHeight, kTagRows);
    _rows->setTouchPriority(kPriority);
    addChild(_rows, 1, kTagScroll);
    NotificationCentre::sharedNotificationCentre()->addObserver(this, &ListPanel::returnErr,
                                                                notification::serverListError);
    return true;
}

void ListPanel::Fullbutton(Node*, int) { HelperX::gameCCLog("ServiceListLayer::Fullbutton,sview:zorder"); }

void ListPanel::onBackButton1(Node*, int) {
    tapped("onBackButton1");
    stopAllActions();
    shieldFromTaps(this);
    // The curtain is a sibling, not a child, so it needs an action of its own to move with the
    // panel.
    if (Node* curtain = parent() ? parent()->getChildByTag(kTagListCurtain) : nullptr)
        curtain->runAction(scaleTo(0.15f, 1.02f));
    runAction(sequence({scaleTo(0.15f, 1.02f), call(this, &ListPanel::ClearLayer)}));
}

void ListPanel::onBackButton2(Node*, int) { HelperX::gameCCLog("onBackButton2 ok"); }

void ListPanel::removeCurtain() {
    if (parent()) parent()->removeChildByTag(kTagListCurtain);
}

void ListPanel::ClearLayer() {
    // The curtain goes first, since it is found through the parent, which the panel loses on the
    // next line.
    removeCurtain();
    removeFromParent();
}

void ListPanel::returnErr(const Payload&) {
    HelperX::gameCCLog("获取服务器列表失败！");
    askQuestion(this, SelectLayer::kServersAgain, gameText("cannotGetServerAddress"), {.tag = kTagNotice});
}
