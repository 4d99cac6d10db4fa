#include <gmock/gmock.h>

#include <functional>

#include "engine/device/InputLine.h"
#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/UI/Mail/EmailLayer.h"
#include "game/UI/Mail/MailLine.h"
#include "game/UI/Mail/ReadEmailLayer.h"
#include "game/UI/Mail/WriteEmailLayer.h"
#include "game/UI/Notices/AnnouncementLayer.h"
#include "game/UI/Notices/Podium.h"
#include "game/UI/Shared/Err1Bar.h"
#include "game/launch/GameCCBIConfig.h"
#include "tests/support/Notices.h"
#include "tests/support/OpenGame.h"
#include "tests/support/PlayedGame.h"
#include "tests/support/SentMessages.h"

namespace {

class MailScreensTest : public SentMessagesTest {
protected:
    MailScreensTest() {
        GameCCBIConfig::sharedGameCCBIConfig()->setCCBIConfig();
        facade.ServerchangeDefTextList(3);
    }
};

TEST_F(MailScreensTest, ReportsAreCalledByWhoFoughtWhom) {
    const std::string name = "05Alice" + std::string(23, ' ');
    const struct {
        std::string code, title;
    } kCases[] = {
        {"1" + name, "Battle report: attacked by Alice"},
        {"2" + name, "Battle report: attack on Alice"},
        {"205Alice", "Battle report"},
        {"299Alice" + std::string(30, ' '), "Battle report: attack on Alice" + std::string(30, ' ')},
        {"8", "Battle report: attack on " + gameText("world_island_6")},
        {"9", "Battle report"},
        {"", "Battle report"},
    };
    for (const auto& one : kCases)
        EXPECT_EQ(mailLine(MailLine::Battle, {"7", "2", one.code, "GM", "0", "1800000000"}).title, one.title);
    EXPECT_EQ(mailLine(MailLine::Received, {"7", "1", "Hi", "GM", "0", "1800000000"}).party, "GM");
}

// What cannot be sent stays where it was typed, and the player hears why.
TEST_F(MailScreensTest, ARefusedLetterStaysInTheComposer) {
    const struct {
        const char* receiver;
        std::string text;
        const char* notice;  // none when the letter goes out
    } kCases[] = {
        {"", "Hello", "email_receiver_null"},
        {"Bob", "Number #1", "emailTXT is not valid"},
        {"Bob", "this|that", "emailTXT is not valid"},
        {"Bob", std::string(9'990, 'x'), "email_too_long"},
        {"Bob", "你好 😀\nsecond line", ""},
    };
    for (const auto& one : kCases) {
        free();
        auto paper = stage.add(loadLayout<WriteEmailLayer>("WriteEmailLayer.ccbi", stage.scene()));
        paper->address(one.receiver, "Title");
        paper->Game_Input_BackKey(one.text);
        stage.tapOn(paper, "SendEmailButton");
        const std::string request = "F4|A123456789||Bob|Title|" + one.text;
        EXPECT_EQ(sent(), *one.notice ? "" : request) << one.notice;
        Err1Bar* notice = noticeOn(paper.get()) ? noticeOn(paper.get()) : noticeOn(stage.scene());
        EXPECT_EQ(notice ? notice->notice() : "", gameText(one.notice));
        EXPECT_TRUE(paper->parent());
        if (notice) notice->removeFromParent();
        paper->removeFromParent();
    }
}

TEST_F(MailScreensTest, FromItsTitleTheTextIsOneTapAway) {
    auto paper = stage.add(loadLayout<WriteEmailLayer>("WriteEmailLayer.ccbi", stage.scene()));
    paper->address("Bob", "");
    stage.step(0.5f);
    auto* title = paper->childByTag<EditBox>(WriteEmailLayer::kTagTitle);
    stage.tap(centreOf(title));
    ASSERT_TRUE(title->isEditing());
    stage.tap(centreOf(paper->childByTag<TextPage>(WriteEmailLayer::kTagText)));
    EXPECT_TRUE(dynamic_cast<InputLine*>(EditBox::edited()));
}

// Some of the letters that come are the game's own.
TEST_F(MailScreensTest, OnlyWhoeverHasWrittenCanBeAnswered) {
    const struct {
        MailLine::Kind kind;
        char type;
        bool isAnswerable;
    } kCases[] = {
        {MailLine::Received, '1', true}, {MailLine::Received, '9', false}, {MailLine::Sent, '3', false}};
    for (const auto& one : kCases) {
        SCOPED_TRACE(one.type);
        free();
        auto reader = stage.add(loadLayout<ReadEmailLayer>("ReadEmailLayer.ccbi", stage.scene()));
        reader->read(one.kind, "42");
        EXPECT_FALSE(Control::byTapName(*reader, "WriteEmailButton")) << "to whom, it doesn't know yet";
        ASSERT_EQ(answer(one.type + std::string("|No battle|your staff|1800000000|Nobody was there.")), "00");
        reader->replyArrived(ServerReply(heard.back().second.dict()));
        EXPECT_EQ(Control::byTapName(*reader, "WriteEmailButton") != nullptr, one.isAnswerable);
        const float middle = Director::sharedDirector()->windowSize().width / 2;
        EXPECT_EQ(centreOf(Control::byTapName(*reader, "ClearEmailButton")).x == middle, !one.isAnswerable);
        reader->removeFromParent();
    }
}

TEST_F(MailScreensTest, ActivitiesGoByTheServersClock) {
    const struct {
        int from, until;
        Span::When when;
        int left;
    } kCases[] = {
        {10, 20, Span::Before, 10}, {-10, 0, Span::Now, 0}, {-10, 5, Span::Now, 5}, {-9, -1, Span::After, 0}};
    const long long now = 1'700'000'000;
    player.m_lUpdateTime = now;
    for (const auto& one : kCases) {
        const Span span =
            spanOf({.from = std::to_string(now + one.from), .until = std::to_string(now + one.until)});
        EXPECT_EQ(span.when, one.when);
        EXPECT_EQ(span.secondsLeft, one.left);
    }
    EXPECT_TRUE(giftsOf("0001500003000150000300").empty()) << "a list that is cut short";
}

TEST_F(MailScreensTest, OpenNewsKeepUpWithTheTime) {
    const long long now = 1'700'000'000;
    player.setUpdateTime(now);
    auto news = stage.add(loadLayout<AnnouncementLayer>("AnnouncementLayer.ccbi", stage.scene()));
    stage.step(0.5f);
    ASSERT_EQ(answer(formatText("7|0|1||4#8#%d#%d#Double loot", now + 60, now + 120)), "00");
    news->replyArrived(ServerReply(heard.back().second.dict()));
    for (const char* state : {"activity_expect", "activity_time_remaining_title", "activity_Over"}) {
        stage.step(1);
        EXPECT_TRUE(nodeWithWords(*news, gameText(state))) << state;
        clock::advance(61);
    }
    const std::tm then = clock::localTime(now + 183);
    stage.step(1);
    EXPECT_TRUE(nodeWithWords(
        *news,
        formatText("%s %04d-%02d-%02d %02d:%02d:%02d", gameText("server_time_title"), then.tm_year + 1900,
                   then.tm_mon + 1, then.tm_mday, then.tm_hour, then.tm_min, then.tm_sec)));
}

// Not only those that have been looked at.
TEST_F(MailScreensTest, ThePlayerIsToldHowManyLettersWouldGo) {
    auto box = stage.add(loadLayout<EmailLayer>("EmailLayer.ccbi", stage.scene()));
    stage.step(0.5f);
    std::string page = "45*";
    for (int i = 0; i < 20; ++i)
        page += formatText("%d|1|Title|Bob|%d|%d*", 100 + i, i > 3, 1'800'000'000 - i);
    facade.MailTopF2(1, 1);
    answer(page);
    box->replyArrived(ServerReply(heard.back().second.dict()));
    stage.step(2);
    EXPECT_TRUE(nodeWithWords(*box, gameText("email_total_num", 45)));
    EXPECT_TRUE(nodeWithWords(*box, gameText("email_unread_more", 4)));
    stage.tapOn(box.get(), "ClearEmailButton");
    EXPECT_TRUE(nodeWithWords(*stage.scene(), gameText("email_clear_confirm", 45)));
}

// However fast the list comes.
TEST_F(MailScreensTest, AnEmptyBoxOffersNothingToDelete) {
    auto box = stage.add(loadLayout<EmailLayer>("EmailLayer.ccbi", stage.scene()));
    facade.MailTopF2(1, 1);
    answer("0*");
    box->replyArrived(ServerReply(heard.back().second.dict()));
    stage.step(2);
    EXPECT_FALSE(Control::byTapName(*box, "ClearEmailButton"));
    EXPECT_TRUE(Control::byTapName(*box, "WriteEmailButton"));
}

// Not every page has been looked at.
TEST_F(MailScreensTest, TheServerKnowsWhetherSomethingIsUnread) {
    auto box = stage.add(loadLayout<EmailLayer>("EmailLayer.ccbi", stage.scene()));
    stage.step(0.5f);
    free();
    player.m_bMailNotice = false;
    stage.tapOn(box, "CloseButton");
    EXPECT_EQ(sent(), "24|A123456789");
    answer("0|1|0");
    EXPECT_TRUE(player.m_bMailNotice);
}

TEST_F(MailScreensTest, NewsWhoseReplyWasLostAreAskedForAgain) {
    auto news = stage.add(loadLayout<AnnouncementLayer>("AnnouncementLayer.ccbi", stage.scene()));
    stage.step(0.5f);
    EXPECT_EQ(sent(), "C5|A123456789|1");
    free();
    news->button02();
    EXPECT_EQ(sent(), "C5|A123456789|1");
    ASSERT_EQ(answer("7|0|1||"), "00");
    news->replyArrived(ServerReply(heard.back().second.dict()));
    news->button02();
    EXPECT_EQ(sent(), "") << "the list is there";
}

// The server has brought the list as it is now.
TEST_F(MailScreensTest, APrizeThatCannotBeTakenLeavesTheBoard) {
    auto board = stage.add(loadLayout<Podium>("Podium.ccbi", stage.scene()));
    const std::string head = "7|1|3||", prize = "3#10#2026-12-24#Snow#0050100002#0";
    for (const char* code : {"D1", "CL"}) {
        ASSERT_EQ(answer(head + prize, "00", "C5"), "00");
        board->replyArrived(ServerReply(heard.back().second.dict()));
        stage.step(0.5f);
        EXPECT_TRUE(nodeWithWords(*board, "Snow"));
        ASSERT_EQ(answer(head, code, "C7"), code);
        board->requestRefused(ServerReply(heard.back().second.dict()));
        EXPECT_FALSE(nodeWithWords(*board, "Snow"));
        EXPECT_TRUE(nodeWithWords(*board, gameText("award_none")));
    }
}

// The one that stood there has just been taken.
TEST_F(MailScreensTest, ATapOpensThePrizeThatItWasMeantFor) {
    auto board = stage.add(loadLayout<Podium>("Podium.ccbi", stage.scene()));
    const std::string rain = "3#11#2026-12-24#Rain#0050100002#0";
    for (const std::string& prizes : {"3#10#2026-12-24#Snow#0050100002#0*" + rain, rain}) {
        ASSERT_EQ(answer("7|1|3||" + prizes, "00", "C5"), "00");
        board->replyArrived(ServerReply(heard.back().second.dict()));
        stage.step(0.4f);  // they have slid in
    }
    for (bool opens : {false, true}) {
        stage.tap(centreOf(Control::byTapName(*board, "Boxlist")));
        EXPECT_EQ(board->getChildByTag(NoticeScreen::kTagDetails)->children().size(), opens);
        stage.step(0.5f);
    }
}

using LostReplyTest = OpenGameTest;

TEST_F(LostReplyTest, WhatItWasToShowIsAskedForAgain) {
    player.playerGiftInfo = {};
    const struct {
        const char* layout;
        int page;
        std::function<void(Node* screen)> ask;
        const char* request;
    } cases[] = {
        {"EmailLayer", 1, [&](Node*) { facade.MailTopF2(1, 1); }, "F2|A123456789|1|1"},
        {"ReadEmailLayer", 1, [](Node* screen) { dynamic_cast<ReadEmailLayer&>(*screen).read(1, "42"); },
         "F3|A123456789|42"},
        {"Arena_Email_Layer", 1, [](Node*) {}, "F2|A123456789|5|1"},
        {"AnnouncementLayer", 1, [](Node*) {}, "C5|A123456789|1"},
        {"Podium", 1, [&](Node*) { facade.GiftC5(3); }, "C5|A123456789|3"},
        {"DailyBaiLeHui", 2, [](Node*) {}, "B9|A123456789"},
    };
    for (const auto& each : cases) {
        SCOPED_TRACE(each.layout);
        free();
        Node* screen = openScreen(each.layout, {.page = each.page});
        ASSERT_TRUE(screen);
        each.ask(screen);
        stage.step(1);
        EXPECT_EQ(sent(), each.request);
        lose();
        stage.step(1);
        EXPECT_EQ(sent(), "");
        stage.step(3);
        EXPECT_EQ(sent(), each.request);
        EXPECT_TRUE(facade.isAskingByItself());
        game->leaveScreen(screen);
        stage.step(1);
    }
}

struct MailBoxTest : OpenGameTest {
    void receive(const char* layout, const std::vector<int>& ids) {
        std::string page = std::to_string(ids.size()) + "*";
        for (int id : ids) page += formatText("%d|1|Letter %d|Bob|0|%d*", id, id, 1'800'000'000 + id);
        free();
        facade.MailTopF2(std::string_view(layout) == "EmailLayer" ? MailLine::Received : MailLine::Arena, 1);
        answer(page);
        stage.step();
        free();
    }
    void tapFirstRow(Node& box) {
        for (const Ref<Node>& child : box.children())
            if (auto* list = dynamic_cast<RowList*>(child.get()); list && list->isVisible())
                stage.tap(list->toWorldSpace({320, list->viewSize().height - 50}));
    }
};

// One has come on top of them: for a moment a tap is meant for the one that stood there.
TEST_F(MailBoxTest, ATapOpensTheLetterThatItWasMeantFor) {
    for (const char* layout : {"EmailLayer", "Arena_Email_Layer"}) {
        SCOPED_TRACE(layout);
        Node* box = openScreen(layout);
        stage.step(1);
        receive(layout, {42, 41});
        stage.step(1);
        receive(layout, {43, 42});
        tapFirstRow(*box);
        EXPECT_EQ(sent(), "");
        stage.step(1);
        tapFirstRow(*box);
        stage.step(0.5f);
        EXPECT_EQ(sent(), "F3|A123456789|43");
        while (Node* screen = game->frontScreen()) game->leaveScreen(screen);
        stage.step(1);
    }
}

// The other one has just been deleted.
TEST_F(MailBoxTest, ALetterOpensThoughItsTabWasLeftAtOnce) {
    Node* box = openScreen("EmailLayer");
    stage.step(1);
    receive("EmailLayer", {43, 42});
    stage.step(1);
    receive("EmailLayer", {43});
    for (const char* tab : {"Box4Button2", "Box4Button1"}) {
        stage.tapOn(box, tab);
        stage.step(0.5f);
        free();
        stage.step(0.5f);
    }
    tapFirstRow(*box);
    stage.step(0.5f);
    EXPECT_EQ(sent(), "F3|A123456789|43");
}

// By taps, against the real server: a letter to himself arrives as it was written, is read and deleted.
using MailRoadTest = PlayedGame;

TEST_F(MailRoadTest, ALetterArrivesAsItWasWritten) {
    enterPort("Nelson");
    ASSERT_TRUE(waitFor([] { return facade().MailTopF2(1, 1) == kRequestSent; }));
    openScreen("EmailLayer");
    settle();
    const std::string text = "Dear me,\n你好 😀 – 100 % & more";
    writeLetter("Nelson", port()->getChildByTag(kTagMailBox), "Hello");
    settle();
    port()->getChildByTag(5999)->childByTag<TextPage>(WriteEmailLayer::kTagText)->show(text);
    tap("email_send_button");
    EXPECT_FALSE(port()->getChildByTag(5999));
    tap("email_email");
    ASSERT_TRUE(waitFor([this] { return shows("Hello"); }));
    press("Hello");
    EXPECT_TRUE(waitFor([&] { return shows(text); }));
    settle();
    tap("email_delete");
    EXPECT_FALSE(shows("Hello"));
    EXPECT_TRUE(shows(gameText("email_none")));
}

}  // namespace
