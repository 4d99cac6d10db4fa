#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Preparation.h"
#include "engine/service/NotificationCentre.h"
#include "engine/widget/ScrollView.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameZoomLayer2.h"
#include "game/Gameplayerinfo/ShownPlayer.h"
#include "game/UI/Shared/GameScene.h"
#include "game/UI/Shared/SceneTags.h"
#include "game/net/ServerReply.h"

class CharacterBar;
class Guide2;
class IslandMap;
class MainMap;
class Menu0Bar;
class MenuBar;

// Root of the game scene: the port, the island's lots and the world, the bars over them, and the parent of
// every other screen in the game, which stands under a tag of its own. Replies, errors, notices and lock
// commands reach the open screens through it.
class MainMapLayer_all : public GameBaseUILayer, public GameScene, public ScrollViewDelegate {
public:
    ~MainMapLayer_all() override;
    bool init() override;
    void onNodeLoaded() override;
    void onEnterTransitionDidFinish() override;
    void onFrame(float elapsed) override;

    // The scene around a node, nothing outside the game.
    static MainMapLayer_all* of(Node* node);

    // --- Views (MainMapViews.cpp).
    void MainMapRefresh(int number) override;
    void enterPort() override { CityButton(nullptr, 0); }
    void SetShowState(bool shown) { m_bShowState = shown; }
    void CityButton(Node* sender, int event);
    void PointCloseButton(Node* sender, int event);

    // The remembered view; set it before calling MainMapRefresh with the same number.
    int m_iMainMapNo = kMapPort;
    bool m_bShowState = true;  // no full screen covers the views
    int m_iGuideStep = 0;

    // What a reply changed while it was out of sight; the next view that shows it is refreshed.
    bool m_bPortDirty = true, m_bShipDirty = false, m_bPlanetDirty = false, m_bHudDirty = false,
         m_bMenuDirty = false;
    bool m_bStageMoved = false;  // a touch in the campaign has strayed too far for a tap

    // Each part now when it is on screen, else when it comes up next.
    void refreshPortBuildings();
    void refreshPortShips();
    void refreshPlanet();
    void refreshHud();
    void refreshMenu();

    // --- Screens over the scene (MainMapScreens.cpp).
    // The whole way of opening: lock, frame, layout, and 0.2 s later the views behind it are hidden. When the
    // layout is not there, everything is taken back and nothing is returned.
    Node* openScreen(std::string_view layout, const ScreenOpening& opening) override;
    void leaveScreen(Node* screen) override;
    void lockForScreen(float seconds = 0.2f) override;
    Node* screenInFront() const override;
    // The highest full screen that stands, but for this one.
    Node* frontScreen(const Node* except = nullptr) const;
    void lockUntilViews() override { CreateLockLayer("QHLOCK"); }
    Node* root() override { return this; }
    void AddTopButtomBgNode1(std::string_view title, int titleZ, int bottomZ, int backgroundZ, int coverZ);
    void AddTopButtomBgNode2(std::string_view title, int titleZ, int bottomZ, int backgroundZ, int coverZ);
    void AddTopButtomBgNode3(std::string_view title, int titleZ, int bottomZ, int backgroundZ, int coverZ);
    // These two have no background.
    void AddTopButtomBgNode4(std::string_view title, int titleZ, int bottomZ, int unused, int coverZ);
    void AddTopButtomBgNode5(std::string_view title, int titleZ, int bottomZ, int unused, int coverZ);
    void removeTop(int frame) override;  // any number outside 1 to 5 closes all
    void removeTop1();
    void HideTop(int frame, bool show);  // frame 4 only
    void ClearLayerBg();
    void CreateLockLayer(std::string_view command);  // "QHLOCK" locks, anything else unlocks
    void ShowLockLayer(const Payload& command);
    void mainShow(float elapsed);
    void NoticeShowType();
    void ShowVipLayer() override;
    void onCreateErrNode(const std::string& text, int errType) override;
    int language() const override { return _language; }

    // --- Notices (MainMapNotices.cpp).
    void netReturnMsgToMainMapAll(const Payload& text);
    void netReturnMsgToMainMapAllNow(const Payload& text);
    void msgSendschedule(float elapsed);

    // --- The guide (Guide.cpp).
    void GuideStep(int step);
    void AddGuideNode(const std::string& text);
    void showGuideToMainMapAll(const Payload& text);
    int guideStep() const override { return m_iGuideStep; }
    void tellGuide(GuideEvent event) override;
    void showGuide(int step);
    void storeGuideStep(int step);
    void endGuide();

    // --- Replies and errors (MainMapReplies.cpp, MainMapErrors.cpp).
    void netReturnNotifyToMainMapAll(const Payload& reply);
    void netReturnErrorToMainMapAll(const Payload& error);
    void showChanges(ServerReply& reply) override;
    void showLateChanges(float elapsed);
    void tellScreens(const ServerReply& reply);

    void backToLogin() override;  // another account signs in

    // Before the scene is replaced: it and its maps stop observing.
    void cleanNotify();
    void cleanButtonNotify();

    // --- Touches and keys.
    void registerWithTouchDispatcher() override;
    bool onTouchBegan(Touch* touch) override;
    void onTouchMoved(Touch* touch) override;
    void keyBackClicked() override;

    // --- Parts of the scene, each nothing while it is absent.
    MainMap* portMap() const;
    IslandMap* planetMap() const;
    CharacterBar* characterBar() const;
    MenuBar* menuBar() const;
    Menu0Bar* functionMenu() const;
    bool isPortVisible() const;
    bool isPlanetVisible() const;
    bool areBarsVisible() const;

private:
    void showArenaSign();
    void addZoomViews();
    void addStageView();
    void showFirstViews();
    void playMusic();
    void setTouchesOfShown(bool enabled);
    void addFrame(int frame, std::string_view title, const FrameOrder& order);
    void screenStands(float elapsed);
    void showPrepared(Node* screen);
    void showOpened();
    void addNetLock(bool givesUp);
    void showNotice(std::string_view text, Color color, float seconds);
    Guide2* addGuide();
    void sendGuideStep(float elapsed);
    void watchBoosts(float elapsed);
    void guideStepStored(const ServerReply& reply);
    void askForNotices(float elapsed);
    void showError(const std::string& text);

    // What replies and errors refresh; their tables say when.
    void paymentResult(const ServerReply& reply);
    void kicked(const ServerReply& reply);
    void crystalsCredited(const ServerReply& reply);
    void buildingDestroyed(const ServerReply& reply);
    void jobFinished(const ServerReply& reply);
    void timedRefresh(const ServerReply& reply);
    void orderSettled(const ServerReply& reply);
    void buildingGivenUp(const ServerReply& reply);
    void friendsArrived(const ServerReply& reply);
    void prizesWait(const ServerReply& reply);
    void systemMessage(const ServerReply& reply);
    void chatStopped(const ServerReply& reply);

    void refreshBuildingScreen(const ServerReply& reply);
    void closeBuildingScreen(int number);

    Node* barLayer() const { return getChildByTag(kTagBarLayer); }

    Ref<GameZoomLayer2> m_pPortZoom, m_pPlanetZoom;
    ShownPlayer m_shown;
    std::optional<ServerReply> m_lateChanges;  // a finger is up first
    std::vector<ServerReply> m_lateReplies;    // the same
    // Pictures are made ready before they show: those of the screen that opens, and meanwhile of the other views.
    std::unique_ptr<Preparation> m_pScreenPictures;
    std::vector<std::unique_ptr<Preparation>> m_arrViewPictures;
    Weak<Node> m_pOpening;
    Point m_touchBegin;  // in view coordinates
    int m_iRefreshCount = 0;
    int _guideStepToStore = 0;
    int _language = 0;
};
