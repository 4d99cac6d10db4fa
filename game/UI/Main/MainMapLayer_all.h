#pragma once

#include <string>
#include <string_view>

#include "engine/service/NotificationCentre.h"
#include "engine/widget/ScrollView.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameUILogic.h"
#include "game/UI/Main/MainTags.h"

class CharacterBar;
class ControlButtonEx;
class GameZoomLayer2;
class IslandMap;
class MainMap;
class Menu0Bar;
class MenuBar;

// What the game scene shows. Screens hide everything behind them with 4 and bring it back with 0.
enum MapNumber {
    kMapRestore = 0,  // the view that was there before a full screen
    kMapPlanet = 1,
    kMapPort = 2,
    kMapWorld = 3,
    kMapHideAll = 4,  // only while a full screen covers the views
    kMapStage = 5,    // the campaign
    kMapLockTouch = 9,
    kMapUnlockTouch = 10,
    kMapNone = 11,
};

// The z orders of a sub-menu frame: usually the background below the screen and the cover above it.
struct FrameOrder {
    int titleBar, bottomBar, background, cover;
};

// How a full screen opens over the game scene.
struct ScreenOpening {
    std::string_view file;
    int z = 14;
    int tag = 0;
    int frame = 0;  // 1 to 5, 0 for none
    std::string_view titleKey;
    FrameOrder order{16, 16, 13, 15};
    ActCallbackTypes after = kActCallBack_None;
};

// Root of the game scene: the port, the island's lots and the world, the bars over them, and the parent of
// every other screen in the game, which stands under a tag of its own. Replies, errors, notices and lock
// commands reach the open screens through it.
class MainMapLayer_all : public GameBaseUILayer, public ScrollViewDelegate {
public:
    ~MainMapLayer_all() override;
    bool init() override;
    void onNodeLoaded() override;
    void onEnterTransitionDidFinish() override;

    // The scene around a node, nothing outside the game.
    static MainMapLayer_all* of(Node* node);

    // --- Views.
    void MainMapRefresh(int number);
    void SetShowState(bool shown) { m_bShowState = shown; }
    void CityButton(Node* sender, int event);
    void PointCloseButton(Node* sender, int event);

    int m_iMainMapNo =
        kMapPort;  // the remembered view; set it before calling MainMapRefresh with the same number
    bool m_bShowState = true;  // no full screen covers the views
    int m_iGuideStep = 0;

    // What a reply changed while it was out of sight; the next view that shows it is refreshed.
    bool m_bPortDirty = true, m_bShipDirty = false, m_bPlanetDirty = false, m_bHudDirty = false,
         m_bMenuDirty = false;

    // --- Screens over the scene.
    // The whole way of opening: lock, frame, layout, and 0.2 s later the views behind it are hidden. When the
    // layout is not there, everything is taken back and nothing is returned.
    Node* openScreen(const ScreenOpening& opening);
    void AddTopButtomBgNode1(std::string_view title, int titleZ, int bottomZ, int backgroundZ, int coverZ);
    void AddTopButtomBgNode2(std::string_view title, int titleZ, int bottomZ, int backgroundZ, int coverZ);
    void AddTopButtomBgNode3(std::string_view title, int titleZ, int bottomZ, int backgroundZ, int coverZ);
    // These two have no background.
    void AddTopButtomBgNode4(std::string_view title, int titleZ, int bottomZ, int unused, int coverZ);
    void AddTopButtomBgNode5(std::string_view title, int titleZ, int bottomZ, int unused, int coverZ);
    void removeTop(int frame);  // any number outside 1 to 5 closes all
    void removeTop1();
    void HideTop(int frame, bool show);  // frame 4 only
    void ClearLayerBg();
    void CreateLockLayer(std::string_view command);  // "QHLOCK" locks, anything else unlocks
    void ShowLockLayer(const Payload& command);
    void mainShow(float elapsed);
    void NoticeShowType();
    void ShowVipLayer();
    void onCreateErrNode(const std::string& text, int errType);

    // --- Notices and the guide.
    void netReturnMsgToMainMapAll(const Payload& text);
    void netReturnMsgToMainMapAllNow(const Payload& text);
    void msgSendschedule(float elapsed);
    void GuideStep(int step);
    void AddGuideNode(const std::string& text);
    void showGuideToMainMapAll(const Payload& text);

    // --- Replies and errors.
    void netReturnNotifyToMainMapAll(const Payload& reply);
    void netReturnErrorToMainMapAll(const Payload& error);

    // Before the scene is replaced: it and its maps stop observing.
    void cleanNotify();
    void cleanButtonNotify();

    // --- Touches and keys.
    void registerWithTouchDispatcher() override;
    bool onTouchBegan(Touch* touch) override;
    void onTouchMoved(Touch* touch) override;
    void keyBackClicked() override;
    void scrollViewDidZoom(ScrollView* view) override;
    bool m_bStageMoved = false;  // a touch in the campaign moved more than 11 points: no tap

    // --- Parts of the scene, each nothing while it is absent.
    MainMap* portMap() const;
    IslandMap* planetMap() const;
    CharacterBar* characterBar() const;
    MenuBar* menuBar() const;
    Menu0Bar* functionMenu() const;
    bool isPortVisible() const;
    bool isPlanetVisible() const;
};
