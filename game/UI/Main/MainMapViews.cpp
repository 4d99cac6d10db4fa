#include "engine/input/TouchDispatcher.h"
#include "engine/scene/Director.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/ControlButtonEx.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameZoomLayer2.h"
#include "game/UI/Main/CharacterBar.h"
#include "game/UI/Main/IslandMap.h"
#include "game/UI/Main/MainMap.h"
#include "game/UI/Main/MainMapLayer_all.h"
#include "game/UI/Main/Menu0Bar.h"
#include "game/UI/Main/MenuBar.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/StageMap.h"
#include "game/core/GameBaseSound.h"
#include "game/core/Notifications.h"
#include "game/net/GameSysMsgInfo.h"

namespace {

constexpr int kPortPriority = -201, kPlanetPriority = -202, kStageClosePriority = -7;
// How much of the maps the player sees first: the port from the command centre to the quay, the island from
// coast to coast.
constexpr float kFirstPortZoom = 0.85f, kFirstPlanetZoom = 0.9f;

Size window() { return Director::sharedDirector()->windowSize(); }

Ref<Node> addHolder(Node* parent, int z, int tag, bool visible = true) {
    auto holder = Node::create();
    holder->setSize(window());
    holder->setVisible(visible);
    parent->addChild(holder, z, tag);
    return holder;
}

// A part that a later version of the game may bring: without its layout its place stays empty.
Ref<Node> addPart(Node* parent, std::string_view file, Point position, int z, int tag) {
    Ref<Node> part = parent ? loadLayoutIfThere(file, parent) : nullptr;
    if (!part) return nullptr;
    part->setPosition(position);
    parent->addChild(part, z, tag);
    return part;
}

void showWithTouches(Node* node, bool shown) {
    if (!node) return;
    node->setVisible(shown);
    node->setTouchEnabled(shown);
}

void setShown(Node* node, bool visible) {
    if (node) node->setVisible(visible);
}

// What a view shows. Parts that it does not name are hidden; the campaign's frame may stay as it is.
struct View {
    int number;
    const char* log;
    enum Part { Port = 1, Planet = 2, World = 4, Stage = 8, Coordinates = 16, Bars = 32, TopBar = 64 };
    int parts;
    enum StageFrame { Keep, Hide, HideWithClose, Show } stageFrame;
};
constexpr View kViews[] = {
    {kMapPlanet, "岛屿", View::Planet | View::Bars | View::TopBar, View::Hide},
    {kMapPort, "港口", View::Port | View::Bars | View::TopBar, View::Hide},
    {kMapWorld, "世界", View::World | View::Coordinates | View::Bars, View::Hide},
    {kMapHideAll, "mainShowState false 全部关闭", 0, View::HideWithClose},
    {kMapStage, "关卡", View::Stage, View::Show},
};
constexpr View kOtherView{0, "港口", View::Port | View::Bars | View::TopBar, View::Keep};

const View& viewFor(int number) {
    for (const View& view : kViews)
        if (view.number == number) return view;
    return kOtherView;
}

}  // namespace

MainMapLayer_all::~MainMapLayer_all() = default;

bool MainMapLayer_all::init() {
    if (!GameBaseUILayer::init()) return false;
    setTouchEnabled(true);
    setKeypadEnabled(true);
    m_iGuideStep = facade().m_iGuideStep;
    _language = facade().language();
    addZoomViews();
    addStageView();
    addHolder(this, 3, kTagBarLayer);
    addHolder(this, 4, kTagShortcutHolder);
    addHolder(this, 4, kTagCoordHolder, false);
    addHolder(this, 9999, kTagPromptHolder);

    auto* centre = NotificationCentre::sharedNotificationCentre();
    using namespace notification;
    centre->addObserver(this, &MainMapLayer_all::netReturnNotifyToMainMapAll, mainReply);
    centre->addObserver(this, &MainMapLayer_all::netReturnErrorToMainMapAll, mainError);
    centre->addObserver(this, &MainMapLayer_all::netReturnMsgToMainMapAll, mainPrompt);
    centre->addObserver(this, &MainMapLayer_all::netReturnMsgToMainMapAllNow, mainPromptNow);
    centre->addObserver(this, &MainMapLayer_all::ShowLockLayer, mainLock);
    centre->addObserver(this, &MainMapLayer_all::showGuideToMainMapAll, mainGuide);
    facade().m_bInGame = true;
    playMusic();
    return true;
}

void MainMapLayer_all::addZoomViews() {
    auto add = [&](std::string_view picture, float heightTaken, float minZoom, int priority, int z, int tag) {
        auto view = GameZoomLayer2::create();
        view->initLayerWithFile(picture, {{0, 140}, {window().width, window().height - heightTaken}}, minZoom,
                                1.5f, priority);
        addChild(view, z, tag);
        return view;
    };
    m_pPortZoom = add("Ui_resources/port_scene_bg.png", 190, 0.7f, kPortPriority, 1, kTagPortZoom);
    m_pPlanetZoom = add("Ui_resources/island_scene_bg.png", 260, 0.85f, kPlanetPriority, 2, kTagPlanetZoom);
    showWithTouches(m_pPortZoom.get(), true);
    showWithTouches(m_pPlanetZoom.get(), false);

    auto city = ControlButtonEx::create("      ", "", 30);  // the harbour in the island's picture
    city->setPosition(880, 202);
    city->setPreferredSize({400, 280});
    city->addTarget(this, &MainMapLayer_all::CityButton, ControlEvent::TouchUpInside);
    m_pPlanetZoom->content()->addChild(city, 2, kTagCityButton);
}

// The campaign's map lies over an empty view that lends it a scroll view's touches.
void MainMapLayer_all::addStageView() {
    auto container = Layer::create();
    container->setSize(2048, 1136);
    container->setTag(kTagStageContainer);
    auto view = ScrollView::create({640, 1136}, container.get());
    view->setDirection(ScrollView::Direction::Both);
    view->setBounces(false);
    view->setDelegate(this);
    view->setVisible(false);
    addChild(view, 12, kTagStageScroll);

    auto close = ControlButton::create();
    close->setAnchor(1, 1);
    close->setPosition(window().width, window().height);
    close->setPreferredSize({78, 78});
    close->setBackground("ty_08.png");
    close->setBackground("ty_09.png", ControlButton::Selected);
    close->setTouchPriority(kStageClosePriority);
    close->addTarget(this, &MainMapLayer_all::PointCloseButton, ControlEvent::TouchDown);
    close->setVisible(false);
    addChild(close, 13, kTagStageClose);
}

void MainMapLayer_all::playMusic() {
    auto* sound = GameBaseSound::sharedGameBaseSound();
    bool music = facade().m_strMusicFlag == "1";
    if (music) HelperX::gameCCLog("音乐开启");
    sound->setPlayMusicEnabled(music);
    sound->setPlaySoundEnabled(facade().m_strSoundFlag == "1");
    sound->setSoundPlayStateWithSoundPlayMode(kPlayModeMusic, "background.mp3");
    sound->setSoundPlayStateWithSoundPlayMode(kPlayModeEffects, "");
}

void MainMapLayer_all::onNodeLoaded() {
    setTag(kTagMainScene);
    schedule(&MainMapLayer_all::watchBoosts, 1);
    m_iMainMapNo = kMapPort;
    const float top = window().height;

    addPart(m_pPlanetZoom->content(), "IslandMap.ccbi", {0, 0}, 2, kTagPlanetMap);
    if (IslandMap* map = planetMap()) map->fristAddNode();
    addPart(m_pPortZoom->content(), "MainMap.ccbi", {0, 0}, 1, kTagPortMap);
    showFirstViews();
    if (MainMap* map = portMap()) map->initStart();

    addPart(barLayer(), "CharacterBar.ccbi", {0, top}, 3, kTagCharacterBar);
    addPart(barLayer(), "ChatBar.ccbi", {0, 130}, 3, kTagChatBar);
    addPart(barLayer(), "MenuBar.ccbi", {0, 0}, 3, kTagMenuBar);
    if (MainMap* map = portMap()) map->onAddArenaInfo();
    addPart(getChildByTag(kTagShortcutHolder), "ShortcutLayer.ccbi", {0, top - 340}, 4, kTagShortcutLayer);
    if (auto world = addPart(this, "WorldBg.ccbi", {0, 0}, 2, kTagWorldMap)) world->setVisible(false);
    addPart(getChildByTag(kTagCoordHolder), "CoordinateBar.ccbi", {0, top}, 4, kTagCoordinateBar);

    if (auto strip = addPart(getChildByTag(kTagPromptHolder), "PromptLayer.ccbi",
                             {window().width / 2, top - 292}, 9999, kTagPromptLayer))
        strip->setVisible(false);
    const std::string& prompts = GamePlayerInfo::sharedGamePlayerInfo()->m_strMsgBuffer;
    for (std::size_t at = 0; at + 3 <= prompts.size(); at += 3) {
        facade().addMsgByNo(0, prompts.substr(at, 3));
        schedule(&MainMapLayer_all::msgSendschedule, 0.5f);
    }

    MainMapRefresh(kMapPort);
    GuideStep(m_iGuideStep);
    if (m_iGuideStep > 97) {
        HelperX::gameCCLog("弹出公告");
        facade().m_iFollowStep = kFollowNotices;
        NoticeShowType();
    }
    showArenaSign();
}

// The free plots, and the upper part of the port with the command centre, in a short window too.
void MainMapLayer_all::showFirstViews() {
    constexpr float kTall = 1136;
    m_pPlanetZoom->ctZoom(kFirstPlanetZoom);
    m_pPlanetZoom->setContentOffsetPos({363, 381});
    m_pPortZoom->ctZoom(kFirstPortZoom);
    m_pPortZoom->setContentOffsetPos({752, 648 - (kTall - window().height)});
}

// Who leads the arena.
void MainMapLayer_all::showArenaSign() {
    const std::string& text = GamePlayerInfo::sharedGamePlayerInfo()->m_strArenaInfo;
    const bool known = text.size() > 2;
    if (MainMap* map = portMap()) map->setArenaInfo(known, known ? text.c_str() : "");
}

void MainMapLayer_all::onEnterTransitionDidFinish() {
    GameBaseUILayer::onEnterTransitionDidFinish();
    for (Node* view : {static_cast<Node*>(m_pPlanetZoom.get()), getChildByTag(kTagWorldMap)})
        if (view) m_arrViewPictures.push_back(std::make_unique<Preparation>(*view));
    setFrameUpdates(true);
    // A second later the chat connects.
    GameSysMsgInfo::sharedGameSysMsgInfo()->addSysMsg(jobId::connectChat, "", "", 1);
}

MainMapLayer_all* MainMapLayer_all::of(Node* node) {
    for (; node; node = node->parent())
        if (auto* scene = dynamic_cast<MainMapLayer_all*>(node)) return scene;
    return nullptr;
}

void MainMapLayer_all::MainMapRefresh(int number) {
    HelperX::gameCCLog("MainMapLayer_all::MainMapRefresh start");
    if (number == kMapRestore) {
        removeTop1();
        m_bShowState = true;
        number = m_iMainMapNo;
        removeChildByTag(kLockTagSwitch);
        // The news has closed before it could ask for anything: what follows its request goes on.
        if (facade().m_iFollowStep == kFollowNotices) facade().GiftC5(1);
    }
    HelperX::gameCCLog("场景编号%d", number);
    if (number == kMapNone) return HelperX::gameCCLog("不处理");
    if (number == kMapLockTouch || number == kMapUnlockTouch)
        return setTouchesOfShown(number == kMapUnlockTouch);
    if (number == kMapHideAll && m_bShowState) return HelperX::gameCCLog("mainShowState true 不处理");

    const View& view = viewFor(number);
    HelperX::gameCCLog("%s", view.log);
    auto has = [&](int part) { return (view.parts & part) != 0; };
    showWithTouches(m_pPortZoom.get(), has(View::Port));
    showWithTouches(m_pPlanetZoom.get(), has(View::Planet));
    showWithTouches(getChildByTag(kTagWorldMap), has(View::World));
    showWithTouches(getChildByTag(kTagStageMap), has(View::Stage));
    setShown(getChildByTag(kTagCoordHolder), has(View::Coordinates));
    setShown(getChildByTag(kTagShortcutHolder), has(View::Bars));
    setShown(barLayer(), has(View::Bars));
    if (has(View::Bars)) {
        setShown(characterBar(), has(View::TopBar));
        setShown(barLayer()->getChildByTag(kTagChatBar), true);
        showWithTouches(menuBar(), true);
    }
    if (view.stageFrame != View::Keep)
        showWithTouches(getChildByTag(kTagStageScroll), view.stageFrame == View::Show);
    if (view.stageFrame == View::HideWithClose) setShown(getChildByTag(kTagStageClose), false);
    if (view.stageFrame == View::Show) setShown(getChildByTag(kTagStageClose), true);

    // Only the three maps catch up with what has changed meanwhile.
    if (number != kMapPlanet && number != kMapPort && number != kMapWorld) return;
    if (number == kMapPlanet && m_bPlanetDirty) refreshPlanet();
    if (number == kMapPort && m_bPortDirty) refreshPortBuildings();
    if (number == kMapPort && m_bShipDirty) refreshPortShips();
    if (m_bHudDirty) refreshHud();
    if (m_bMenuDirty) refreshMenu();
}

// A finger that moves a map goes on: the lock keeps off those that come.
void MainMapLayer_all::setTouchesOfShown(bool enabled) {
    HelperX::gameCCLog(enabled ? "解屏" : "锁屏");
    MenuBar* menu = menuBar();
    for (Node* node : {static_cast<Node*>(m_pPortZoom.get()), static_cast<Node*>(m_pPlanetZoom.get()),
                       getChildByTag(kTagWorldMap), static_cast<Node*>(menu),
                       menu ? menu->getChildByTag(kTagMenuScroll) : nullptr})
        if (auto* map = dynamic_cast<GameZoomLayer2*>(node);
            node && node->isVisible() && !(map && map->isHeld()))
            node->setTouchEnabled(enabled);
}

void MainMapLayer_all::refreshPortBuildings() {
    m_bPortDirty = !isPortVisible();
    if (MainMap* map = portMap(); map && !m_bPortDirty) map->RefreshPortBulidingAll();
}

void MainMapLayer_all::refreshPortShips() {
    m_bShipDirty = !isPortVisible();
    if (MainMap* map = portMap(); map && !m_bShipDirty) map->RefreshShipinfoAll();
}

void MainMapLayer_all::refreshPlanet() {
    m_bPlanetDirty = !isPlanetVisible();
    if (IslandMap* map = planetMap(); map && !m_bPlanetDirty) map->RefreshIslandBulidingAll();
}

void MainMapLayer_all::refreshHud() {
    m_bHudDirty = false;
    CharacterBar* bar = characterBar();
    if (!bar) return;
    bar->RefreshCharacterInfo();
    bar->RefreshResourceInfo();
}

void MainMapLayer_all::refreshMenu() {
    m_bMenuDirty = false;
    if (Menu0Bar* menu = functionMenu()) menu->refreshNotice();
}

void MainMapLayer_all::CityButton(Node*, int) {
    HelperX::gameCCLog("MainMapLayer_all::CityButton Clicked");
    HelperX::gameCCLog("切换到港口");
    TouchDispatcher::sharedTouchDispatcher()->passOverSecondTap();  // which would enter a building there
    m_iMainMapNo = kMapPort;
    MainMapRefresh(kMapPort);
    if (MenuBar* menu = menuBar()) menu->changeButtonIcon();
}

void MainMapLayer_all::PointCloseButton(Node*, int) {
    tapped("PointCloseButton");
    TouchDispatcher::sharedTouchDispatcher()->passOverSecondTap();  // it acts before the finger lifts
    if (auto* map = childByTag<StageMap>(kTagStageMap); map && map->backToIslands()) return;
    m_iMainMapNo = kMapPort;
    MainMapRefresh(kMapPort);
    if (MenuBar* menu = menuBar()) menu->changeButtonIcon();
    removeChildByTag(kTagStageMap);
    setShown(getChildByTag(kTagStageClose), false);
}

void MainMapLayer_all::cleanNotify() {
    NotificationCentre::sharedNotificationCentre()->removeAllObservers(this);
}

void MainMapLayer_all::cleanButtonNotify() {
    if (MainMap* map = portMap()) map->cleanButtonNotify();
    if (IslandMap* map = planetMap()) map->cleanButtonNotify();
}

void MainMapLayer_all::registerWithTouchDispatcher() {
    setTouchRole({.priority = 0, .swallows = false});
    GameBaseUILayer::registerWithTouchDispatcher();
}

bool MainMapLayer_all::onTouchBegan(Touch* touch) {
    m_touchBegin = Director::sharedDirector()->toView(touch->location);
    if (m_iMainMapNo == kMapStage) m_bStageMoved = false;
    return true;
}

void MainMapLayer_all::onTouchMoved(Touch* touch) {
    Point now = Director::sharedDirector()->toView(touch->location);
    if (m_iMainMapNo == kMapStage && distance(m_touchBegin, now) > Touch::kTapRadius) m_bStageMoved = true;
}

void MainMapLayer_all::keyBackClicked() {
    HelperX::gameCCLog("Android back key clicked! mainmap");
    NotificationCentre::sharedNotificationCentre()->postNotification(notification::backKey);
}

MainMap* MainMapLayer_all::portMap() const {
    return m_pPortZoom ? m_pPortZoom->content()->childByTag<MainMap>(kTagPortMap) : nullptr;
}

IslandMap* MainMapLayer_all::planetMap() const {
    // The button to the port is the map's neighbour.
    return m_pPlanetZoom ? m_pPlanetZoom->content()->childByTag<IslandMap>(kTagPlanetMap) : nullptr;
}

CharacterBar* MainMapLayer_all::characterBar() const {
    return barLayer() ? barLayer()->childByTag<CharacterBar>(kTagCharacterBar) : nullptr;
}

MenuBar* MainMapLayer_all::menuBar() const {
    return barLayer() ? barLayer()->childByTag<MenuBar>(kTagMenuBar) : nullptr;
}

Menu0Bar* MainMapLayer_all::functionMenu() const { return menuBar() ? menuBar()->functionMenu() : nullptr; }

bool MainMapLayer_all::isPortVisible() const { return m_pPortZoom && m_pPortZoom->isVisible(); }
bool MainMapLayer_all::isPlanetVisible() const { return m_pPlanetZoom && m_pPlanetZoom->isVisible(); }
bool MainMapLayer_all::areBarsVisible() const { return barLayer() && barLayer()->isVisible(); }
