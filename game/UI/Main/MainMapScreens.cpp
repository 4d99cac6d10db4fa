#include <utility>

#include "engine/base/Log.h"
#include "engine/scene/Director.h"
#include "game/UI/Main/MainMapLayer_all.h"
#include "game/UI/Shared/LockLayer.h"
#include "game/UI/Shared/PagedScreen.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/ScreenRow.h"
#include "game/UI/Shared/SubMenuBG.h"
#include "game/UI/Shared/SubMenuBottom.h"
#include "game/UI/Shared/SubMenuTop.h"

namespace {

// The five sub-menu frames may stand one over another. Their parts follow the frame's first tag.
enum FramePart { Background, TitleBar, BottomBar, Cover };
constexpr int kFrames = 5, kFramesWithBackground = 3;
constexpr int partTag(int frame, FramePart part) { return kFrameTags[frame] + part; }

Size window() { return Director::sharedDirector()->windowSize(); }

// Goes with a screen that has opened over another one, and brings that one back.
constexpr int kTagCovered = 19999;
class CoveredScreen : public Node {
public:
    void onExit() override {
        screen->setVisible(true);
        for (const Ref<Node>& bar : bars) bar->setVisible(true);
    }
    Ref<Node> screen;
    std::vector<Ref<Node>> bars;  // of the frame in which it stands
    int frame = 0;                // of the one in front
};

}  // namespace

void MainMapLayer_all::addFrame(int frame, std::string_view title, const FrameOrder& order) {
    const int tag = partTag(frame, Background);
    if (frame <= kFramesWithBackground && !getChildByTag(tag))
        if (Ref<SubMenuBG> background = loadLayout<SubMenuBG>("SubMenuBG.ccbi", this)) {
            background->setPosition(window().width / 2, window().height / 2);
            addChild(background, order.background, tag);
        }
    addScreenFrame(this, title, {partTag(frame, TitleBar), order.titleBar, order.bottomBar, order.cover});
}

void MainMapLayer_all::AddTopButtomBgNode1(std::string_view title, int titleZ, int bottomZ, int backgroundZ,
                                           int coverZ) {
    addFrame(1, title, {titleZ, bottomZ, backgroundZ, coverZ});
}
void MainMapLayer_all::AddTopButtomBgNode2(std::string_view title, int titleZ, int bottomZ, int backgroundZ,
                                           int coverZ) {
    addFrame(2, title, {titleZ, bottomZ, backgroundZ, coverZ});
}
void MainMapLayer_all::AddTopButtomBgNode3(std::string_view title, int titleZ, int bottomZ, int backgroundZ,
                                           int coverZ) {
    addFrame(3, title, {titleZ, bottomZ, backgroundZ, coverZ});
}
void MainMapLayer_all::AddTopButtomBgNode4(std::string_view title, int titleZ, int bottomZ, int unused,
                                           int coverZ) {
    addFrame(4, title, {titleZ, bottomZ, unused, coverZ});
}
void MainMapLayer_all::AddTopButtomBgNode5(std::string_view title, int titleZ, int bottomZ, int unused,
                                           int coverZ) {
    addFrame(5, title, {titleZ, bottomZ, unused, coverZ});
}

void MainMapLayer_all::removeTop(int frame) {
    if (frame < 1 || frame > kFrames) return removeTop1();
    auto* titleBar = childByTag<SubMenuTop>(partTag(frame, TitleBar));
    auto* bottomBar = childByTag<SubMenuBottom>(partTag(frame, BottomBar));
    Node* cover = getChildByTag(partTag(frame, Cover));
    if (frame == 5) {  // goes at once
        for (Node* part : {static_cast<Node*>(titleBar), static_cast<Node*>(bottomBar), cover})
            if (part) part->removeFromParent();
        return;
    }
    auto* background = childByTag<SubMenuBG>(partTag(frame, Background));
    if (background) background->RemoveAndClearBg();
    if (titleBar) titleBar->RemoveAndClearTop();
    if (bottomBar) bottomBar->RemoveAndClearBottom();
    // While they slide away, a hasty finger may open the next screen: it brings its own.
    for (Node* part : std::initializer_list<Node*>{background, titleBar, bottomBar})
        if (part) part->setTag(-1);
    if (!cover) return;
    if (frame == 4)
        cover->runAction(sequence({fadeTo(0.2f, 200), call(this, &MainMapLayer_all::ClearLayerBg)}));
    else
        cover->removeFromParent();
}

void MainMapLayer_all::removeTop1() {
    for (int frame = 1; frame <= kFrames; ++frame) removeTop(frame);
}

void MainMapLayer_all::HideTop(int frame, bool show) {
    if (frame != 4) return;
    if (auto* titleBar = childByTag<SubMenuTop>(partTag(4, TitleBar))) titleBar->HideTop(show);
    if (auto* bottomBar = childByTag<SubMenuBottom>(partTag(4, BottomBar))) bottomBar->HideTop(show);
}

void MainMapLayer_all::ClearLayerBg() {
    removeChildByTag(partTag(4, Cover));
    removeChildByTag(partTag(5, Cover));
}

Node* MainMapLayer_all::openScreen(std::string_view layout, const ScreenOpening& opening) {
    CreateLockLayer("QHLOCK");
    showOpened();  // the one before
    Ref<Node> screen = loadLayoutIfThere(std::string(layout) + ".ccbi", this);
    if (!screen) {
        HelperX::gameCCLog("%s.ccbi is not there", layout);
        CreateLockLayer("");
        return nullptr;
    }
    const ScreenPlace& place = placeOf(layout);
    const int frame = opening.frame.value_or(place.frame);
    if (frame)
        addFrame(frame, gameText(opening.title.empty() ? place.title : opening.title),
                 opening.order.value_or(place.order));
    screen->setVisible(false);
    addChild(screen, opening.z.value_or(place.z), opening.tag.value_or(place.tag));
    if (auto* pages = dynamic_cast<PagedScreen*>(screen.get())) pages->showPage(opening.page);
    if (opening.over) {
        Ref<CoveredScreen> covered = engine::create<CoveredScreen>();
        covered->screen = opening.over;
        covered->frame = frame;
        for (int other = 1; other <= kFrames; ++other)
            for (FramePart part : {TitleBar, BottomBar})
                if (Node* bar = getChildByTag(partTag(other, part));
                    bar && other != frame && bar->isVisible()) {
                    covered->bars.emplace_back(bar);
                    bar->setVisible(false);
                }
        screen->addChild(covered, 0, kTagCovered);
        opening.over->setVisible(false);
    }
    showPrepared(screen);
    SetShowState(false);
    scheduleOnce(&MainMapLayer_all::screenStands, place.viewsHiddenAfter);
    return screen;
}

// A screen shows with the next frame, or as soon as all its pictures are there, but no later than the views
// go.
void MainMapLayer_all::showPrepared(Node* screen) {
    m_pOpening = screen;
    m_pScreenPictures = std::make_unique<Preparation>(*screen);
    setFrameUpdates(true);
}

void MainMapLayer_all::showOpened() {
    m_pScreenPictures = nullptr;
    if (Ref<Node> screen = std::exchange(m_pOpening, {}).lock()) screen->setVisible(true);
}

void MainMapLayer_all::onFrame(float) {
    if (m_pScreenPictures && !m_pScreenPictures->proceed()) return;
    showOpened();
    if (!m_arrViewPictures.empty() && m_arrViewPictures.front()->proceed())
        m_arrViewPictures.erase(m_arrViewPictures.begin());
    if (m_arrViewPictures.empty()) setFrameUpdates(false);
}

void MainMapLayer_all::leaveScreen(Node* screen) {
    auto* covered = screen->childByTag<CoveredScreen>(kTagCovered);
    if (covered && covered->frame) removeTop(covered->frame);
    const bool bringsBack = covered && covered->screen->parent();  // unless that one has closed meanwhile
    if (!bringsBack && frontScreen(screen))                        // hasty fingers have opened another one
        removeChildByTag(kLockTagSwitch);
    else if (!bringsBack)
        MainMapRefresh(kMapRestore);
    screen->removeFromParent();
}

void MainMapLayer_all::lockForScreen(float seconds) {
    CreateLockLayer("QHLOCK");
    scheduleOnce(&MainMapLayer_all::screenStands, seconds);
}

// The views are hidden only once the screen has been built and covers them; the campaign is a view itself.
void MainMapLayer_all::screenStands(float) {
    showOpened();  // whatever its pictures still lack
    CreateLockLayer("");
    MainMapRefresh(m_bShowState && m_iMainMapNo == kMapStage ? kMapStage : kMapHideAll);
}

void MainMapLayer_all::CreateLockLayer(std::string_view command) {
    if (command != "QHLOCK") {
        HelperX::gameCCLog("解除 切换场景时加载的锁定层");
        return removeChildByTag(kLockTagSwitch);
    }
    HelperX::gameCCLog("切换场景 加载锁定层");
    if (getChildByTag(kLockTagSwitch)) return;
    auto lock = loadLayout<LockLayer>("LockLayer.ccbi", this);
    if (!lock) return;
    lock->unschedule(&LockLayer::showIcon);
    lock->unschedule(&LockLayer::QuitGame);
    addChild(lock, 9998, kLockTagSwitch);
}

void MainMapLayer_all::ShowLockLayer(const Payload& command) {
    if (command.text() == "1" || command.text() == "2") return addNetLock(command.text() == "1");
    const bool paid = command.text() == "CZUNLOCK";
    HelperX::gameCCLog(paid ? "解除充值锁定层" : "解除锁定层");
    removeChildByTag(paid ? kLockTagRecharge : kLockTagNet);
    MainMapRefresh(kMapUnlockTouch);
}

void MainMapLayer_all::addNetLock(bool givesUp) {
    HelperX::gameCCLog("加载锁定层");
    if (getChildByTag(kLockTagNet)) return;
    auto lock = loadLayout<LockLayer>("LockLayer.ccbi", this);
    if (!lock) return;
    lock->m_bQuitGame = givesUp;
    addChild(lock, 9999, kLockTagNet);
    MainMapRefresh(kMapLockTouch);
}

// The emptied lock stays until the views come back: it takes no touch any more, but no second one is added.
// The port is hidden only now: what the scene shows when it is made ready is ready when the news closes.
void MainMapLayer_all::mainShow(float) {
    unschedule(&MainMapLayer_all::mainShow);
    MainMapRefresh(kMapHideAll);
    if (Node* lock = getChildByTag(kLockTagSwitch)) lock->removeAllChildren();
}

void MainMapLayer_all::NoticeShowType() {
    Ref<Node> news = loadLayoutIfThere("AnnouncementLayer.ccbi", this);
    if (!news) {
        GameSysLoginInfo::sharedGameSysLoginInfo()->GiftC5(1);
        return;
    }
    CreateLockLayer("QHLOCK");
    addChild(news, 14, kTagAnnouncement);
    SetShowState(false);
    schedule(&MainMapLayer_all::mainShow, 0.2f);
}

Node* MainMapLayer_all::screenInFront() const { return m_bShowState ? nullptr : frontScreen(); }

// The sea and the campaign are views: a screen that opens twice has them behind it for a moment.
Node* MainMapLayer_all::frontScreen(const Node* except) const {
    constexpr int kLowestPopup = 60;
    Node* front = nullptr;
    for (const Ref<Node>& child : children())
        if (child != except && (child->isVisible() || m_pOpening.is(child)) &&
            child->zOrder() < kLowestPopup && child->tag() != kTagWorldMap && child->tag() != kTagStageMap &&
            child->size().height >= window().height && dynamic_cast<GameBaseUI*>(child.get()))
            front = child.get();
    return front;
}

// Over whatever screen has asked for it, which comes back afterwards.
void MainMapLayer_all::ShowVipLayer() { openScreen("VIPLayer", {.over = screenInFront()}); }

void MainMapLayer_all::onCreateErrNode(const std::string& text, int errType) {
    HelperX::gameCCLog("MainMapLayer_all::onCreateErrNode %s", text);
    ::showNotice(this, text, errType, 999);
}
