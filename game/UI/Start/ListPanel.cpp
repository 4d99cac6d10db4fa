#include "game/UI/Start/ListPanel.h"

#include "engine/scene/Director.h"
#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Popup.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Tags.h"
#include "game/UI/Shared/SelectLayer.h"
#include "game/core/HelperX.h"
#include "game/core/Notifications.h"

namespace {

constexpr int kTagScroll = 8001, kTagRows = 9001, kTagFirstRow = 100, kTagCover = 9400;
constexpr int kPriority = -9;

}  // namespace

ListPanel::~ListPanel() {
    if (_scroll) _scroll->setDelegate(nullptr);
}

bool ListPanel::buildList(Rect view) {
    if (!GameBaseUILayer::init()) return false;
    // Takes the taps beside the panel's own buttons.
    Ref<ControlButton> cover = ControlButton::create();
    cover->setAnchor(0, 0);
    cover->setPreferredSize(Director::sharedDirector()->windowSize());
    cover->setZoomOnTouch(false);
    cover->setTouchPriority(-1);
    cover->addTarget(this, &ListPanel::Fullbutton, ControlEvent::TouchUpInside);
    addChild(cover, 0, kTagCover);

    _rows = Layer::create();
    _rows->setTag(kTagRows);
    _scroll = GameScrollView::create();
    _scroll->setPosition(view.origin);
    _scroll->setViewSize(view.size);
    _scroll->setContainer(_rows);
    _scroll->setDelegate(this);
    _scroll->setTouchEnabled(true);
    addChild(_scroll, 1, kTagScroll);
    makeRoom(0, 0);

    setTouchEnabled(true);
    NotificationCentre::sharedNotificationCentre()->addObserver(this, &ListPanel::returnErr,
                                                                notification::serverListError);
    return true;
}

void ListPanel::makeRoom(int rows, float rowHeight) {
    _rows->removeAllChildren();
    const Size content{340, static_cast<float>(rows) * rowHeight};
    _rows->setSize(content);
    _scroll->setContentSize(content);
    _scroll->setContentOffset({0, _scroll->viewSize().height - content.height});
}

void ListPanel::addRow(Node* row, int index, float rowHeight) {
    row->setPosition(2, static_cast<float>(index) * rowHeight);
    _rows->addChild(row, 1, kTagFirstRow + index);
}

void ListPanel::registerWithTouchDispatcher() {
    setTouchRole({.priority = kPriority});
    GameBaseUILayer::registerWithTouchDispatcher();
}

bool ListPanel::onTouchBegan(Touch* touch) {
    const Point corner = _scroll->toWorldSpace({});
    const Size view = _scroll->viewSize();
    const Point opposite = _scroll->toWorldSpace({view.width, view.height});
    _watch.began(*touch, {corner, {opposite.x - corner.x, opposite.y - corner.y}});
    return true;
}

void ListPanel::onTouchMoved(Touch* touch) { _watch.moved(*touch); }

void ListPanel::Fullbutton(Node*, int) {
    HelperX::gameCCLog(true, "ServiceListLayer::Fullbutton,sview:zorder");
}

void ListPanel::onBackButton1(Node*, int) {
    tapped("onBackButton1");
    stopAllActions();
    if (Node* curtain = parent() ? parent()->getChildByTag(kTagListCurtain) : nullptr)
        curtain->runAction(scaleTo(0.15f, 1.02f));
    runAction(sequence({scaleTo(0.15f, 1.02f), call(this, &ListPanel::ClearLayer)}));
}

void ListPanel::onBackButton2(Node*, int) { HelperX::gameCCLog(true, "onBackButton2 ok"); }

void ListPanel::removeCurtain() {
    if (parent()) parent()->removeChildByTag(kTagListCurtain);
}

void ListPanel::ClearLayer() {
    removeCurtain();
    removeFromParent();
}

void ListPanel::returnErr(const Payload&) {
    HelperX::gameCCLog(true, "获取服务器列表失败！");
    askQuestion(this, SelectLayer::kServersAgain, gameText("cannotGetServerAddress"), {.tag = kTagNotice});
}
