#pragma once

#include <string>

#include "app/Words.h"
#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/UI/Main/MainMapLayer_all.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/launch/GameCCBIConfig.h"
#include "tests/support/SamplePlayer.h"
#include "tests/support/SentMessages.h"

// The game scene of a grown player, in English, with a server played by hand. The finger looks for words:
//
//     openScreen("Arena_Layer");
//     reply("G1", "EEEE");
//     tap("autoMaxPower");
class OpenGameTest : public SentMessagesTest {
protected:
    OpenGameTest() {
        GameCCBIConfig::sharedGameCCBIConfig()->setCCBIConfig();
        facade.ServerchangeDefTextList(3);
        facade.m_iGuideStep = 50;  // neither the guide nor the news
        static_cast<PlayerRecord&>(player) = grownPlayer();
        player.m_strPlayerID = "A123456789";
        player.setUpdateTime(clock::now());
        player.Calculated_on_basic_data();
        auto scene = Scene::create();
        Ref<Node> root = loadLayout("MainMapLayer_all.ccbi", scene);
        scene->addChild(root, 1);
        stage.run(scene);
        game = dynamic_cast<MainMapLayer_all*>(root.get());
        stage.step(1);
        free();
    }

    // The server answers what was asked last, which is to be this, and the screens have caught up.
    void reply(std::string_view id, const std::string& body, std::string_view code = "00") {
        EXPECT_EQ(sent().substr(0, 2), id);
        answer(body, code);
        stage.step(1);
    }
    // The reply to this request is lost: after a while the game asks again, by itself.
    void loseOnce(const std::string& request) {
        lose();
        stage.step(1);
        EXPECT_EQ(sent(), "");
        stage.step(3);
        EXPECT_EQ(sent(), request);
        EXPECT_TRUE(facade.isAskingByItself());
    }
    bool shows(std::string_view words) { return nodeWithWords(*stage.scene(), words); }
    void press(const std::string& words) {
        const Node* node = nodeWithWords(*stage.scene(), words);
        ASSERT_TRUE(node) << words;
        stage.tap(centreOf(node));
        stage.step(1);
    }
    void tap(std::string_view key) { press(gameText(key)); }
    // A notice says so; it is put away.
    bool isTold(std::string_view key) {
        const bool stands = shows(gameText(key));
        if (stands) tap("ok");
        return stands;
    }

    MainMapLayer_all* game = nullptr;
};
