#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/scene/Layer.h"
#include "game/UI/Shared/Guide.h"

struct ServerReply;

// What the game scene shows behind its screens.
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

// The z orders of a screen's frame: usually the background below the screen and the cover above it.
struct FrameOrder {
    int titleBar, bottomBar, background, cover;
};

// What of a screen's place differs this time; the rest comes from its row.
struct ScreenOpening {
    std::optional<int> tag{}, z{}, frame{};
    std::string_view title{};  // a key
    std::optional<FrameOrder> order{};
    int page = 1;          // of a PagedScreen
    Node* over = nullptr;  // this screen waits hidden and comes back when the new one goes
};

// All that screens know of the game scene; MainMapLayer_all implements it.
class GameScene {
public:
    virtual ~GameScene() = default;

    virtual Node* openScreen(std::string_view layout, const ScreenOpening& opening) = 0;
    // The screen goes, and what it has covered is back: the views, or the screen over which it was opened.
    virtual void leaveScreen(Node* screen) = 0;
    // The frame of a screen that is about to leave goes first.
    virtual void removeTop(int frame) = 0;
    // Keeps fingers off for the time in which a screen would open.
    virtual void lockForScreen(float seconds = 0.2f) = 0;
    // The full screen that the player sees; nothing while it is the views.
    virtual Node* screenInFront() const = 0;
    // Until the views are back.
    virtual void lockUntilViews() = 0;
    virtual void MainMapRefresh(int number) = 0;
    virtual void enterPort() = 0;  // from another view
    // A notice with an OK button, over everything.
    virtual void onCreateErrNode(const std::string& text, int errType) = 0;
    // What the reply has changed of the player shows in the bars, on the maps and on every screen.
    virtual void showChanges(ServerReply& reply) = 0;
    virtual void ShowVipLayer() = 0;
    // The language in which the scene was built; the one in force may be another by now.
    virtual int language() const = 0;
    virtual int guideStep() const = 0;
    virtual void tellGuide(GuideEvent event) = 0;
    virtual void backToLogin() = 0;
    // The parent of all screens, for popups.
    virtual Node* root() = 0;
};

// The game scene on stage; nothing around the login.
GameScene* gameScene();
// A new first scene, where the player signs in.
Ref<Scene> loginScene();

// Opens a full screen by the name of its layout, from wherever it is called:
//
//     openScreen("EmailLayer");
//     openScreen("PropsSceneLayer", {.frame = 3, .page = 2});
//
// Nothing opens around the login, or when the layout is not there.
Node* openScreen(std::string_view layout, const ScreenOpening& opening = {});
template <class Screen>
Screen* openScreen(std::string_view layout, const ScreenOpening& opening = {}) {
    return dynamic_cast<Screen*>(openScreen(layout, opening));
}
