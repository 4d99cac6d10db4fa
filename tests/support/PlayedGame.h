#pragma once

#include <gtest/gtest.h>

#include <chrono>
#include <functional>
#include <string>
#include <thread>

#include "app/Highlights.h"
#include "engine/device/ChannelAgent.h"
#include "engine/widget/EditBox.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Tags.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/UI/Main/MainMapLayer_all.h"
#include "game/UI/Start/HomeLayer.h"
#include "game/UI/Start/StartScreens.h"
#include "game/core/BuildSettings.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/launch/GameApplication.h"
#include "game/net/GameSysLoginInfo.h"
#include "tests/support/LocalServer.h"
#include "tests/support/Stage.h"

// The whole game with a real server, played by a finger that looks for words. Work takes a hundredth of its
// time.
class PlayedGame : public testing::Test {
protected:
    explicit PlayedGame(const char* userId = "firstplayer") {
        setBuildOption("--server", "127.0.0.1:" + std::to_string(server.port()));
        facade().ServerchangeDefTextList(3);
        channel::localChannel().userId = userId;
        game.applicationDidFinishLaunching();
        EXPECT_TRUE(waitFor([] { return home() && !facade().m_pServerNames.empty(); }));
        settle();
    }
    ~PlayedGame() override { buildSettings() = BuildSettings(); }

    // A record that is lost on its way comes again within a minute.
    bool waitFor(const std::function<bool()>& condition) {
        for (auto end = std::chrono::steady_clock::now() + std::chrono::seconds(90);
             std::chrono::steady_clock::now() < end;) {
            if (condition()) return true;
            stage.step();
            // A busy machine must not look like a server that is gone.
            std::this_thread::sleep_for(facade().m_bNetBusy ? std::chrono::milliseconds(8)
                                                            : std::chrono::milliseconds(1));
        }
        return false;
    }
    // What was asked for has come, and nothing moves any more.
    void settle() {
        stage.step(0.6f);
        EXPECT_TRUE(waitFor([] { return !facade().m_bNetBusy; }));
        stage.step(0.6f);
    }

    bool shows(const std::string& words) { return nodeWithWords(*stage.scene(), words); }
    void press(const std::string& words) {
        const Node* node = nodeWithWords(*stage.scene(), words);
        ASSERT_TRUE(node) << words;
        stage.tap(centreOf(node));
    }
    void tap(std::string_view key) {
        press(gameText(key));
        settle();
    }

    template <class T>
    static T* root(int tag) {
        Director* director = Director::sharedDirector();
        return director->isChanging() ? nullptr : director->runningScene()->childByTag<T>(tag);
    }
    static HomeLayer* home() { return root<HomeLayer>(kTagHomeLayer); }
    static MainMapLayer_all* port() { return root<MainMapLayer_all>(kTagMainScene); }

    // The game may come up at once: whoever goes without his guide must not wait here.
    void nameRole(const char* name) {
        ASSERT_TRUE(waitFor([] { return home()->getChildByTag(kTagNewRole); }));
        settle();
        home()->getChildByTag(kTagNewRole)->childByTag<EditBox>(100)->setText(name);
        press(gameText("createRole"));
    }
    // A player without a role gets one with this name.
    void enterPort(const char* name = "") {
        signIn(name);
        arrive();
    }
    // A new player meets his guide.
    void signIn(const char* name = "") {
        tap("login");
        if (shows(gameText("agreeTTF"))) tap("agreeTTF");
        ASSERT_TRUE(waitFor([] { return !home() || home()->getChildByTag(kTagNewRole); }));
        if (home()) nameRole(name);
    }
    // A new player goes without his guide. The news opens by itself, and is put away; so is the adjutant's.
    void arrive() {
        bool isNew = false;
        ASSERT_TRUE(waitFor([&] { return isNew |= leaveOutGuide(), port(); }));
        if (isNew) port()->storeGuideStep(guide::kOver);
        settle();
        if (Node* news = port()->getChildByTag(kTagAnnouncement)) port()->leaveScreen(news);
        settle();
        port()->removeChildByTag(kTagGuide2);
    }

    // She may have come with news: a tap anywhere takes it.
    void hearAdjutant() {
        if (const std::optional<Point> spot = highlight(*port())) stage.tap(*spot);
    }

    static GameSysLoginInfo& facade() { return *GameSysLoginInfo::sharedGameSysLoginInfo(); }
    static GamePlayerInfo& player() { return *GamePlayerInfo::sharedGamePlayerInfo(); }

    LocalServer server{{"--speed", "100"}};
    Stage stage;
    GameApplication game;
};
