/*
 * Walks from an empty start through the first scene into the port, on to the settings and the
 * help, then into a port filled with large figures, and at last back to the first scene with long
 * lists. Every step goes on from the screen that the one before it left open, so steps can't be
 * moved or dropped alone. The late screens get their contents from prosper and fillLists, which
 * write straight into the client's shared objects and then have the screens told.
 */
#include "app/shots/Walker.h"
#include "engine/base/Clock.h"
#include "engine/service/NotificationCentre.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameLoadingScene.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/core/Notifications.h"

namespace {

// Makes the player one of many months, for this client alone: the port is full, and so are the numbers.
bool prosper() {
    MainMapLayer_all* game = Walker::root<MainMapLayer_all>(kTagMainScene);
    if (!game) return false;
    GamePlayerInfo& player = *GamePlayerInfo::sharedGamePlayerInfo();
    // The four literals join into one string without anything between them, so a character added
    // to one shifts all that follow. Any answer but 0 ends the step here, before jobs, ships or
    // resources are touched.
    const int refused = player.playerBuildingInfo.getBuildingInfoFromNetString(
        "38242118000112-2-2-21815-1-200"                                // levels of the port,
        "141311120908070605041200000803060709050403020100-1-1-1-1-1-1"  // of the island's plots
        "070503-1-1"                                                    // and of its uranium mines,
        "123112311230012312312310000000");                              // and what the plots make
    if (refused) return false;
    GamePlayerWorkingInfo& jobs = player.playerWorkingInfo;
    jobs.buildings[0] = {1, 0, 24'000};
    jobs.buildings[1] = {5, 0, 30};
    jobs.buildings[2] = {18, 0, 600};
    jobs.research[0] = {4, 0, 7'000};
    jobs.items[0] = {2, 5, 600};
    // The first numbers of the four lines are 2, 6, 10 and 14.
    for (int line = 0; line < 4; ++line) jobs.shipLines[line][0] = {4 * line + 2, 120, 5'000};
    // Dividing twice makes the numbers fall quickly from wide to narrow ones without reaching
    // zero: 12,345 of ship 1, 3,086 of ship 2 and 21 of ship 24.
    for (int ship = 1; ship <= 24; ++ship) player.playerShipInfo.setShipQuantity(ship, 12'345 / ship / ship);
    player.playerResourcesInfo.amounts = {345'678, 287'654, 302'345, 99'999, 1'234'567, 1'234'567};
    player.playerCommanderInfo.level = 58;
    player.playerCommanderInfo.experience = 1'000'000;
    player.playerCommanderInfo.maximumBattle = 7'123'456;
    player.playerCommanderInfo.rank = 12;
    player.playerBufferInfo.seconds.fill(86'400);
    player.m_strNickName = "Alexandra.Constantinopolis";
    player.m_lParseTime = clock::now();
    player.Calculated_on_basic_data();
    // The flags are raised after the last figure is in place and before the refresh is asked for.
    game->m_bPortDirty = game->m_bShipDirty = game->m_bPlanetDirty = game->m_bHudDirty = true;
    game->MainMapRefresh(kMapPort);
    return true;
}

// The lists at their fullest, with short and long names.
bool fillLists() {
    static constexpr const char* kNames[] = {"Farwater", "North Atlantic Convoy", "太平洋舰队第一战区"};
    GameSysLoginInfo& facade = *GameSysLoginInfo::sharedGameSysLoginInfo();
    // These are added to the servers already there. The digit runs through six values and the name
    // through three, so 15 entries hold only six different texts: 0, 6 and 12 all give
    // "0Farwater". Odd entries get the address as their account, even ones "Guest".
    for (int i = 0; i < 15; ++i) {
        const std::string server = std::to_string(i % 6) + kNames[i % 3];
        facade.m_pServerNames.push_back(server);
        facade.m_pUsedAccounts.push_back({server, i % 2 ? "captain@farwater.example" : "Guest", "", "", "1"});
    }
    NotificationCentre::sharedNotificationCentre()->postNotification(notification::serverList);
    return true;
}

// Only the first child of the scene is looked at, and a scene still without children counts as not
// loading.
bool isLoading() {
    const auto& roots = Director::sharedDirector()->runningScene()->children();
    return !roots.empty() && dynamic_cast<GameLoadingScene*>(roots.front().get());
}

}  // namespace

// The first scene, the port, the settings.
Chapter startChapter() {
    return {
        "start",
        false,
        {
            // From nothing into the port.
            {"first-scene",
             [] { return Walker::waitFor(Walker::home) && Walker::waitFor(Walker::hasServers); }},
            {"agreement-question", [] { return Walker::tap("login"); }},
            {"agreement", [] { return Walker::tap("readTTF"); }},
            {"new-role", [] { return Walker::tap("agreeTTF") && Walker::takeName(); }},
            {"loading",
             [] {
                 // Pressed and not tapped: tap would settle, and the loading scene could be gone
                 // by then. For the same reason the step is marked as one that does not last.
                 // Without a button nothing is pressed, and the step fails without waiting for the
                 // scene.
                 const std::optional<Point> button = Walker::placeOf("createRole");
                 if (button) Walker::press(*button);
                 return button && Walker::waitFor(isLoading);
             },
             false},
            {"port", [] { return Walker::arrive() && Walker::closeNews(); }},
            {"refusal", [] { return Walker::tap("alliance_scene_title"); }, false},
            {"locked-building", [] { return Walker::wait(3), Walker::tap("sample_build_name_08"); }},
            {"energy-full", [] { return Walker::tap("confirm") && Walker::tap("onCharacterEnergeButton"); }},
            {"island", [] { return Walker::tap("ok") && Walker::tap("button"); }},
            {"menu", [] { return Walker::tap("button") && Walker::tap("onRightButton"); }},

            // The settings and the help.
            {"settings", [] { return Walker::tap("ShezhiButton"); }},
            {"game-settings", [] { return Walker::tap("gameSetting"); }},
            {"invitation-code", [] { return Walker::tap("CloseButton") && Walker::tap("invetidTitle"); }},
            {"language", [] { return Walker::tap("CloseButton") && Walker::tap("choiceLanguage"); }},
            {"contact", [] { return Walker::tap("CloseButton") && Walker::tap("optContactUs"); }},
            {"servers-in-game", [] { return Walker::tap("confirm") && Walker::tap("serverListOpt"); }},
            {"help",
             [] {
                 return Walker::tap("onBackButton1") && Walker::tap("goBack") && Walker::tap("FAQButton");
             }},

            // After many months.
            {"busy-port",
             [] { return Walker::tap("CloseButton") && Walker::tap("onLeftButton") && prosper(); }},
            {"harbour",
             [] {
                 // The second point is the way and not the end: the finger goes from (500, 300) to
                 // (20, 600), in twelve moves of 40 to the left and 25 up. A drag answers nothing,
                 // so the step can't fail.
                 return Walker::drag({500, 300}, {-480, 300}), true;
             }},
            {"busy-island", [] { return Walker::tap("button"); }},

            // Back at the first scene as somebody else.
            {"signed-out",
             [] {
                 // Leaves the island first, as the menu is reached from the port. Settling heeds
                 // requests and not a change of scene, hence the wait for the first scene at the
                 // end.
                 return Walker::tap("button") && Walker::tap("onRightButton") &&
                        Walker::tap("ShezhiButton") && Walker::tap("changeAccount") &&
                        Walker::waitFor(Walker::home);
             }},
            {"servers", [] { return Walker::tap("ServerListButton"); }},
            {"many-servers", fillLists},
            {"accounts",
             [] { return Walker::tap("onBackButton1") && (Walker::home()->SetButton(nullptr, 0), true); }},
            {"login-box", [] { return Walker::tap("other_accounts"); }},
        }};
}
