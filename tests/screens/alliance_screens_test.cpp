/*
 * Plays through the alliance's screens with the tests speaking for the server: a test opens the
 * hall, taps, reads the request with sent and hands back a reply, written by hand or by
 * PlayerRecordWriter. Then it checks what stands on the screen or what is asked next.
 * AllianceScreensTest has the helpers for the hall and its pages, and EliteChallenge builds on
 * them for the sea of stages. Replies have to come in the order in which the game asks.
 */
#include <gmock/gmock.h>

#include "engine/widget/EditBox.h"
#include "game/Gameplayerinfo/AllianceRecords.h"
#include "game/UI/Alliance/AllianceBossMap.h"
#include "game/UI/Alliance/AllianceDonateLayer.h"
#include "game/UI/Alliance/AllianceHomeLayer.h"
#include "game/UI/Alliance/AllianceSceneLayer.h"
#include "game/UI/Alliance/AllianceSearch.h"
#include "game/UI/Alliance/AllianceSet.h"
#include "game/UI/Shared/FleetHub.h"
#include "game/core/RecordCutter.h"
#include "game/net/GameSysMsgInfo.h"
#include "game/rules/Alliance.h"
#include "game/rules/Prices.h"
#include "game/rules/Refusals.h"
#include "localserver/PlayerRecordWriter.h"
#include "tests/support/Notices.h"
#include "tests/support/OpenGame.h"

using testing::StartsWith;

namespace {

class AllianceScreensTest : public OpenGameTest {
protected:
    // Rank, name, leader, members, experience, level, both texts, technologies, own duty, own points.
    static std::string home(int duty, int points = 21) {
        // The names carry their length in two digits, hence 05 before Gulls and Alice. The leader
        // here is Alice in each test, so a page that shows another one must have learnt it from a
        // later reply.
        return formatText("5|05Gulls|05Alice|3|33|7|Welcome|%s|%d|Tonight at eight|%d", std::string(60, '0'),
                          duty, points);
    }
    static std::string member(const char* name, int duty) {
        // The duty goes in as a character: 1 becomes '1'. The tests join these rows without a
        // separator.
        return AllianceMemberRecord{
            static_cast<char>('0' + duty), nameSlot(name, 30), 20, 1'000, clock::now(), 9}
            .text();
    }
    // Leaves the hall open with its first question answered. The points are what the box of an
    // elite stage is measured against.
    void enter(int duty = alliance::Leader, int points = 21) {
        openScreen("AllianceSceneLayer");
        reply("E8", home(duty, points));
    }
    void push(const std::string& id, const std::string& body) {
        // News takes two steps: the facade receives it, and the notify pool hands it on when its
        // schedule runs. That schedule is called by hand here; the second after it lets the
        // screens follow.
        facade.newMsgFromSoketLong(id, body);
        GameSysNotifyPool::sharedGameSysNotifyPool()->msgSendscheduleUpdate(0);
        stage.step(1);
    }
    Node* hall() { return game->getChildByTag(AllianceSceneLayer::kTag); }
    // Goes through hall(), which is null once the hall has closed, so it may be called only while
    // the hall is open.
    Node* page(int tag) { return hall()->getChildByTag(tag); }
};

// One alliance in the ranking, and the membership of who has applied to it.
std::string row(int number) {
    return formatText("A%03d", number) + nameSlot(formatText("Fleet %d", number), 20) + "0700001000";
}

TEST_F(AllianceScreensTest, ThePagesOfTheRankingTurnWithTheirRequest) {
    player.m_C_PlayerUnionInfo.Exit_The_Union();
    openScreen("AllianceSceneLayer");
    // The first number counts the alliances, not the rows: 170 at 20 to a page make the 9 pages of
    // the label. Page 2 brings the numbers 21 to 40.
    auto list = [&](int page, int all) {
        std::string rows = std::to_string(all) + '|';
        for (int i = 1; i <= 20; ++i) rows += row(20 * (page - 1) + i) + '|';
        return rows;
    };
    reply("E1", list(1, 170));
    auto* ranking = dynamic_cast<AllianceListScene*>(page(AllianceSceneLayer::kTagList));
    for (int next = 2; next <= 5; ++next) {
        stage.tapOn(ranking, "RightPageButton");
        EXPECT_FALSE(shows(gameText("scheduleChapter", next, 9))) << "it has not come yet";
        reply("E1", list(next, 170));
        EXPECT_TRUE(shows(gameText("scheduleChapter", next, 9)));
    }
    stage.tapOn(ranking, "RightPageButton");
    EXPECT_EQ(sent(), "") << "the server tells of five";
    tap("alliance_list_scene_search");
    // The way through the search ends on page 5 again, but its rows are asked for anew.
    tap("alliance_list_scene_list");
    EXPECT_THAT(sent(), StartsWith("E1|A123456789|5")) << "others may have been founded";
}

TEST_F(AllianceScreensTest, ANameHasToBeOneThatPlayersCanSearchFor) {
    player.m_C_PlayerUnionInfo.Exit_The_Union();
    // Exactly the price of founding, so that money does not stand in the way of the last case.
    player.playerResourcesInfo.setmoneyNumber(price::kFoundAlliance);
    openScreen("AllianceSceneLayer");
    reply("E1", "0|");
    tap("alliance_list_scene_create");
    auto* form = dynamic_cast<AllianceCreate*>(page(AllianceSceneLayer::kTagCreate));
    // Seven Chinese characters take 21 bytes in UTF-8 and are too many; four take 12 and pass. The
    // name that is accepted comes last, because one form serves the whole loop and the request for
    // it stays unanswered.
    const struct {
        const char *name, *notice;  // no notice when it is founded
    } kCases[] = {{"", "alliance_list_scene_name_require"},
                  {"Night Owls", "netretcode_E0"},
                  {"[Owls]", "netretcode_E0"},
                  {"GMs", "netretcode_E0"},
                  {"七海之上的联盟", "alliance_name_too_long"},
                  {"四海同盟", nullptr}};
    for (const auto& each : kCases) {
        form->childByTag<EditBox>(100)->setText(each.name);
        stage.tapOn(form, "AllianceCreateButton");
        stage.step(1);
        if (each.notice) {
            EXPECT_TRUE(isTold(each.notice)) << each.name;
        }
        EXPECT_EQ(sent(), each.notice ? "" : "E5|A123456789|" + std::string(each.name));
    }
}

TEST_F(AllianceScreensTest, LeadersAloneWriteAndAnswerApplications) {
    for (int duty : {alliance::Leader, alliance::Deputy, alliance::Member}) {
        SCOPED_TRACE(duty);
        enter(duty);
        const bool leads = duty != alliance::Member;
        EXPECT_EQ(shows(gameText("alliance_scene_setting")), leads);
        EXPECT_EQ(shows(gameText("alliance_scene_email")), leads);
        tap("alliance_scene_button_member");
        reply("E9", "2|" + member("Alice", 1) + member("Bob", 3));
        EXPECT_EQ(shows(gameText("alliance_scene_alliance_request_title")), leads);
        // The hall has to close before the next duty, since enter opens it anew.
        game->leaveScreen(hall());
    }
}

TEST_F(AllianceScreensTest, ANewDutyShowsWithTheMembers) {
    enter(alliance::Member);
    tap("alliance_scene_button_member");
    // The hall was told Member, but this list has the player himself with duty 2. That is enough
    // to bring up the applications, without another E8.
    reply("E9", "2|" + member("Alice", 1) + member(player.m_strNickName.c_str(), 2));
    tap("alliance_scene_alliance_request_title");
    reply("EG", "0");
    tap("alliance_scene_button_info");
    // Now the duty is taken away again, while the applications are the list that he looked at
    // last.
    reply("E8", home(alliance::Member));
    tap("alliance_scene_button_member");
    EXPECT_THAT(sent(), StartsWith("E9")) << "who leads no more is back among the members";
}

TEST_F(AllianceScreensTest, TheHallLooksForNewsWhenItComesBack) {
    enter();
    tap("alliance_scene_setting");
    EXPECT_EQ(sent(), "");
    game->leaveScreen(game->screenInFront());
    stage.step(1);
    EXPECT_THAT(sent(), StartsWith("E8"));
    // Tells a question that the game asks of its own accord from one that a tap has caused.
    EXPECT_TRUE(facade.isAskingByItself());
}

TEST_F(AllianceScreensTest, TheHallLooksForNewsWhileItShows) {
    enter();
    const std::pair<const char*, const char*> kPages[] = {{"alliance_scene_button_info", "E8"},
                                                          {"alliance_scene_button_member", "E9"},
                                                          {"alliance_scene_button_other", "E7"}};
    for (const auto& [page, request] : kPages) {
        tap(page);
        // Clears away what the tap itself has asked, so that the request after 30 seconds is the
        // page's own: E8, E9 or E7, whichever page is in front.
        free();
        stage.step(30);
        EXPECT_THAT(sent(), StartsWith(request));
        EXPECT_TRUE(facade.isAskingByItself());
    }
    free();
    openScreen("ChatLayer", {.over = hall()});
    // More than twice the 30 seconds after which each page has asked above. With the chat over it
    // the hall has to stay silent.
    stage.step(61);
    EXPECT_EQ(sent(), "");
}

TEST_F(AllianceScreensTest, AMemberIsLookedAtWhileTheListComesAnew) {
    auto members = [](int points) {
        // Bob is not made with member(), because his points have to differ from reply to reply.
        AllianceMemberRecord bob{'3', nameSlot("Bob", 30), 20, 1'000, clock::now(), points};
        return "2|" + member("Alice", 1) + bob.text();
    };
    enter();
    tap("alliance_scene_button_member");
    reply("E9", members(9));
    auto askAgain = [&] {
        stage.step(30);
        EXPECT_THAT(sent(), StartsWith("E9"));
    };
    askAgain();
    // The finger goes down on Bob, the list is replaced under it, and then the finger comes up. It
    // still has to open Bob, with the 10 points of the new list and not the 9 of the one that he
    // was pressed in.
    stage.press(centreOf(nodeWithWords(*stage.scene(), "Bob")));
    answer(members(10));
    stage.step(1);
    stage.release();
    stage.step(1);
    EXPECT_TRUE(shows(gameText("alliance_member_setting_donate", 10)));
    askAgain();
    // The panel is open by now and has to follow the list too, from 10 to 26.
    answer(members(26));
    stage.step(1);
    EXPECT_TRUE(shows(gameText("alliance_member_setting_donate", 26)));
}

// A finger that is on its way refuses nobody else.
TEST_F(AllianceScreensTest, ANewApplicantTakesNoTapOfAnother) {
    auto applicants = [](std::initializer_list<const char*> names) {
        std::string rows = std::to_string(names.size());
        for (const char* name : names)
            rows += AllianceApplicationRecord{nameSlot(name, 30), 20, 1'000}.text();
        return rows;
    };
    enter();
    tap("alliance_scene_button_member");
    free();
    tap("alliance_scene_alliance_request_title");
    reply("EG", applicants({"Bob"}));
    // Kept as a point and not as a node: when the new list comes, Cleo's row stands where Bob's
    // was, and the same spot belongs to her button.
    const Point refuse = centreOf(nodeWithWords(*stage.scene(), gameText("alliance_refuse")));
    facade.inBackground([&] { return facade.UnionEG(); });
    // Takes the EG out of the way, so that the empty check below speaks of the tap alone.
    sent();
    answer(applicants({"Cleo", "Bob"}));
    // Hardly any time passes between the new rows and the tap, so it was meant for Bob and must
    // not refuse Cleo. A second later the same spot does.
    stage.step();
    stage.tap(refuse);
    EXPECT_EQ(sent(), "");
    stage.step(1);
    stage.tap(refuse);
    EXPECT_THAT(sent(), StartsWith("EH|A123456789|A007|Cleo|2"));
}

// With him it ends.
TEST_F(AllianceScreensTest, TheLastMemberIsAskedAnotherQuestion) {
    enter();
    tap("alliance_scene_button_other");
    for (const auto& [members, question] :
         {std::pair{"|3|33|", "alliance_scene_quit_tip"}, {"|1|33|", "alliance_scene_quit_last_tip"}}) {
        free();
        tap("alliance_scene_quit_alliance_title");
        // The variable hides the namespace of the same name, yet alliance::Leader still works:
        // before :: a name is looked up among namespaces and types, not variables.
        std::string alliance = home(alliance::Leader);
        // Six characters make way for six others: 3 members become 1, and the experience of 33
        // stays. In the first turn the text is replaced by itself.
        alliance.replace(alliance.find("|3|33|"), 6, members);
        // Quitting asks for the alliance first, as the number of members decides which question is
        // put.
        reply("E8", alliance);
        EXPECT_TRUE(shows(gameText(question)));
        tap("cancel");
    }
}

// The members, their number and who leads are right at once, on every page.
TEST_F(AllianceScreensTest, WhatBecomesOfAMemberShowsAtOnce) {
    enter();
    tap("alliance_scene_button_member");
    reply("E9", "3|" + member("Wolf", 1) + member("Bob", 3) + member("Cleo", 3));
    press("Cleo");
    tap("alliance_member_setting_remove");
    tap("ok");
    // The members who are left come first, then a bar and their number.
    reply("EA", member("Wolf", 1) + member("Bob", 3) + "|2");
    EXPECT_FALSE(shows("Cleo"));
    EXPECT_TRUE(shows("2/27"));

    press("Bob");
    tap("alliance_member_setting_leader");
    tap("ok");
    EXPECT_THAT(sent(), StartsWith("EA|A123456789|A007|Bob|1|1"));
    answer(member("Bob", 1) + member("Wolf", 2) + "|2");
    // Wolf is the player. His own row, now with duty 2, has to change the duty that the facade
    // keeps, though no E8 has come since.
    EXPECT_EQ(facade.m_iUnionDuty, alliance::Deputy);
    tap("alliance_scene_button_info");
    // The reply to E8 named Alice as the leader, so Bob can stand here only through the reply to
    // EA.
    EXPECT_TRUE(shows("Bob"));
}

TEST_F(AllianceScreensTest, WhatOthersHaveDoneMeanwhileIsAskedFor) {
    enter();
    tap("alliance_scene_button_member");
    reply("E9", "2|" + member("Wolf", 1) + member("Cleo", 3));
    press("Cleo");
    tap("alliance_member_setting_remove");
    tap("ok");
    // A refusal without a body: it says that something has changed, not what. So the list has to
    // be asked for again, or Cleo's row would stay.
    answer("", "EC");
    EXPECT_TRUE(isTold("netretcode_EC"));
    reply("E9", "1|" + member("Wolf", 1));
    EXPECT_FALSE(shows("Cleo"));
    EXPECT_TRUE(shows("1/27"));

    tap("alliance_scene_button_info");
    reply("E8", home(alliance::Leader));
    stage.tapOn(page(AllianceSceneLayer::kTagHome), "AllianceDonateButton");
    stage.step(1);
    reply("EK", "070033" + std::string(60, '0'));
    AllianceDonateLayer::open(9);
    // The number of the technology is added to the tag: 9 is found at kTag + 9, and 0 at kTag
    // itself.
    auto* gifts = game->childByTag<AllianceDonateLayer>(AllianceDonateLayer::kTag + 9);
    stage.tapOn(gifts, "DonateTTFButton1");
    stage.tapOn(gifts->childByTag<AllianceDonatPiece>(1001), "DonateTTFButton2");
    answer("", "EB");
    EXPECT_TRUE(isTold("allianceSkillDes"));
    // 48 and 12 digits make 60, as many as in the first reply. The single 7 among them is enough
    // to end the gifts for technology 9.
    reply("EK", "070033" + std::string(48, '0') + "000007000000");
    EXPECT_FALSE(alliance::takesGifts(player.m_C_Union, 9));
}

TEST_F(AllianceScreensTest, WhatALostReplyWasToShowIsAskedForAgain) {
    enter();
    for (const char* button : {"AllianceDonateButton", "EliteChallengeButton"}) {
        free();
        stage.tapOn(page(AllianceSceneLayer::kTagHome), button);
        stage.step(1);
        // The whole request is kept and handed to loseOnce, so the test need not know what each
        // button asks for.
        const std::string request = sent();
        EXPECT_THAT(request, StartsWith("E"));
        loseOnce(request);
        game->leaveScreen(game->screenInFront());
        // A notice may be left over, and it would lie over the hall when the next button is
        // tapped.
        if (noticeOn(game)) tap("ok");
    }
}

// The list that the player looks at, not the page's first one.
TEST_F(AllianceScreensTest, AListWhoseReplyWasLostComesAfterAll) {
    const struct {
        const char *page, *list, *request;
    } kCases[] = {{"alliance_scene_button_member", "alliance_scene_alliance_request_title", "EG"},
                  {"alliance_scene_button_other", "alliance_scene_other_alliance_title", "E1"}};
    enter();
    for (const auto& each : kCases) {
        free();
        tap(each.page);
        // The page opens with its first list and may ask for that one. Once this is cleared away,
        // the request that gets lost is that of the second list.
        free();
        tap(each.list);
        EXPECT_THAT(sent(), StartsWith(each.request));
        lose();
        stage.step(1);
        tap("ok");
        // Nobody taps the list again: after the notice is closed, the same request has to go out
        // within three seconds.
        stage.step(3);
        EXPECT_THAT(sent(), StartsWith(each.request));
    }
}

// Nobody has told him, since his connection was down.
TEST_F(AllianceScreensTest, WhoIsNoMemberAnyMoreLearnsItFromARefusal) {
    enter();
    tap("alliance_scene_button_member");
    reply("E9", "", refusal::kNoMember);
    // A copy, since player himself has to stay a member until the reply with the news is read.
    PlayerRecord alone = player;
    alone.m_C_PlayerUnionInfo.Exit_The_Union();
    // The refusal makes the game ask for the player's whole record, 22. That question goes out
    // when the schedule of GameSysMsgInfo runs, three seconds later here.
    clock::set(clock::now() + 3);
    GameSysMsgInfo::sharedGameSysMsgInfo()->msgSendscheduleUpdate(0);
    reply("22", PlayerRecordWriter(alone, true).record());
    EXPECT_FALSE(hall());
}

// With all that was opened over it, popups too.
TEST_F(AllianceScreensTest, TheHallGoesWithTheMembership) {
    enter();
    stage.tapOn(page(AllianceSceneLayer::kTagHome), "AllianceDonateButton");
    stage.step(1);
    reply("EK", "070033" + std::string(60, '0'));
    AllianceDonateLayer::open(0);
    stage.step(1);
    // The first news brings a popup, the second one the end of the membership, with FFFF where
    // A007 stood. The second has to take the popup along as well as the layers.
    push("9C", "A123456789|0|1|1|Welcome|A007");
    push("9C", "A123456789|0|1|1|You have been sent away|FFFF");
    EXPECT_TRUE(shows("You have been sent away"));
    EXPECT_FALSE(shows("Welcome")) << "it is no longer true";
    tap("ok");
    EXPECT_FALSE(hall());
    EXPECT_FALSE(game->getChildByTag(991)) << "the technologies";
    EXPECT_FALSE(game->getChildByTag(AllianceDonateLayer::kTag));
    EXPECT_FALSE(game->screenInFront());
}

TEST_F(AllianceScreensTest, NoCurtainStaysWithoutItsPanel) {
    enter();
    stage.tapOn(page(AllianceSceneLayer::kTagHome), "AllianceDonateButton");
    stage.step(1);
    reply("EK", "070033" + std::string(60, '0'));
    stage.tap(centreOf(nodeWithWords(*stage.scene(), gameText("donateTTF"))));
    // The curtain hangs on game and not on its panel, so it does not go by itself when the panel
    // is removed.
    EXPECT_TRUE(game->getChildByTag(AllianceDonateLayer::kTagCurtain));
    push("9C", "A123456789|0|1|1|You have been sent away|FFFF");
    EXPECT_FALSE(game->getChildByTag(AllianceDonateLayer::kTagCurtain));
}

TEST_F(AllianceScreensTest, ANewMemberLearnsTheNameWithHisRecord) {
    const std::string technologies = "070033" + std::string(60, '0');
    player.m_C_PlayerUnionInfo.Join_The_Union("A007", "");
    enter(alliance::Member);
    stage.tapOn(page(AllianceSceneLayer::kTagHome), "AllianceDonateButton");
    stage.step(1);
    reply("EK", technologies);
    PlayerRecord member = player;
    member.m_C_PlayerUnionInfo.Join_The_Union("A007", nameSlot("Terns", 20));
    // Nobody has asked for this record. It brings the name that was empty until now, and the open
    // screen then asks for the technologies once more.
    answer(PlayerRecordWriter(member, true).record(), "00", "22");
    reply("EK", technologies);
    EXPECT_TRUE(shows("Terns"));
}

// The sixth gift of a day is the last; the dialog shows each next one, then goes.
TEST_F(AllianceScreensTest, EachGiftShowsTheNext) {
    player.playerResourcesInfo.amounts.fill(900'000'000);
    // Four of six are given already, so the loop below gives the fifth and the sixth. The amounts
    // above are large enough for both.
    player.m_C_PlayerUnionInfo.set_moneyDonateTimes(4);
    enter();
    AllianceDonateLayer::open(0);
    auto* gifts = game->childByTag<AllianceDonateLayer>(AllianceDonateLayer::kTag);
    stage.tapOn(gifts, "DonateTTFButton1");
    // Stands for the server's side: giver counts up before each reply is written, and player has
    // to learn the number from the reply.
    PlayerRecord giver = player;
    for (int times = 5; times <= 6; ++times) {
        EXPECT_TRUE(shows(gameText("donateToday", times - 1, 6)));
        stage.tapOn(gifts->childByTag<AllianceDonatPiece>(1001), "DonateTTFButton1");
        giver.m_C_PlayerUnionInfo.set_moneyDonateTimes(times);
        const PlayerRecordWriter write(giver, true);
        reply("EB", write.membership() + "070038" + std::string(60, '0') + "00026" + write.resources());
    }
    EXPECT_FALSE(gifts->getChildByTag(1001));
    EXPECT_TRUE(shows(gameText("donateCountMax")));

    // The alliance is at level 7 according to home, too low for this one.
    gifts->RefreshDonate(5);  // it asks for level 15
    player.m_C_Union.setUnionSkillLevel(std::string(60, '7'));
    stage.tapOn(gifts, "DonateTTFButton2");
    stage.step(1);
    EXPECT_TRUE(isTold("allianceSkillDes"));
}

// What the phone's keyboard has typed arrives later than the tap on "Save".
TEST_F(AllianceScreensTest, WhatIsBeingTypedIsSaved) {
    enter();
    tap("alliance_scene_setting");
    auto* editor = game->childByTag<AllianceSet>(992);
    stage.tap(centreOf(editor->getChildByTag(8002)));
    stage.tapOn(editor, "SetButton2");
    // The tap has to wait, as the words are still with the keyboard. When they arrive in
    // Game_Input_BackKey2 they set off the EI that the tap wanted, and no second tap is needed.
    EXPECT_EQ(sent(), "");
    editor->Game_Input_BackKey2(std::string("At nine"));
    EXPECT_EQ(sent(), "EI|A123456789|A007|At nine|2");
    answer("At nine");
    stage.step(1);
    EXPECT_TRUE(isTold("alliance_scene_edit_info_sucess"));

    // The server has kept less of it.
    editor->Game_Input_BackKey2(std::string("At nine, or a little later"));
    // This time the text is there before the tap. The editor then has to show the server's shorter
    // version, not what was typed.
    stage.tapOn(editor, "SetButton2");
    reply("EI", "At nine, or");
    EXPECT_TRUE(isTold("alliance_text_cut"));
    EXPECT_EQ(editor->childByTag<TextPage>(8002)->text(), "At nine, or");

    // An E9 is under way when an EI arrives. Its text must not get into the editor, which keeps
    // what the server has confirmed.
    facade.UnionE9(70'000);
    facade.m_iTransArg1 = arguments().m_iTransArg1;
    answer("Nobody's", "00", "EI");  // which nobody has asked for
    EXPECT_EQ(editor->childByTag<TextPage>(8002)->text(), "At nine, or");
}

// --- The elite challenge

std::string stages(std::string_view first) {
    // A stage takes 19 characters, one digit and 18 more, and 380 make 20 stages. What is handed
    // in has to be a multiple of 19: a beginning of 10 would end at 390, with the stages after it
    // out of step.
    std::string all(first);
    while (all.size() < 380) all += "0" + std::string(18, '9');
    return all;
}

// As long as one stage, so it can be repeated: two of them mean that the stages 1 and 2 are
// beaten.
const std::string kBeaten = "1" + std::string(18, '0');

class EliteChallenge : public AllianceScreensTest {
protected:
    // From the hall, with the first stages as the server tells them.
    void openSea(std::string_view first) {
        // Needs the hall, so enter comes first. The sea asks for its stages a moment after it has
        // opened, hence the step before the reply.
        openScreen("AllianceBossMap", {.over = hall()});
        stage.step(1);
        reply("EC", stages(first));
    }
    AllianceBossMap* sea() { return game->childByTag<AllianceBossMap>(AllianceBossMap::kTag); }
    AllianceShipNode* stageAt(int number) {
        // Tags inside the scroll view begin at 1001 for the first stage.
        return sea()->childByTag<ScrollView>(8222)->container()->childByTag<AllianceShipNode>(1000 + number);
    }
    void tapStage(int number) { stage.tapOn(stageAt(number), "ShipButton"); }
    // Needs a first stage that still stands. It ends with the EF sent and unanswered, and each
    // test decides what becomes of it.
    void attackFirstStage() {
        tapStage(1);
        stage.step(1);
        for (const char* button : {"alliance_challenge_fight", "autoMaxPower", "attackGo"}) tap(button);
    }
};

TEST_F(EliteChallenge, TheBoxOfAStageOpensForWhoHasGivenEnough) {
    // 14 points are one short of the 15 for stage 3 and enough for stage 2. The three stages are
    // beaten below, so that a tap means the box and not a fight.
    enter(alliance::Member, 14);
    openSea(kBeaten + kBeaten + kBeaten);
    tapStage(3);
    stage.step(1);
    EXPECT_TRUE(shows(gameText("alliance_need_more_donate", 15)));
    tap("ok");
    tapStage(2);
    EXPECT_EQ(sent(), "ED|A123456789|A007|2");
    PlayerRecord member = player;
    member.m_C_PlayerUnionInfo.set_EliteGiftFlag(2, 1);
    // The stages are the same as before. That the box is empty can be seen from the flag in the
    // membership alone.
    answer(PlayerRecordWriter(member, true).membership() + '|' + stages(kBeaten + kBeaten + kBeaten));
    tapStage(2);
    EXPECT_EQ(sent(), "") << "it is empty";
}

TEST_F(EliteChallenge, TheStagesOfANewDayShowAtOnce) {
    player.m_C_PlayerUnionInfo.set_EliteGiftFlag(1, 1);
    enter();
    openSea(kBeaten);
    // Beaten, and its flag is set: that makes it Opened. Beaten without the flag would be Shut.
    EXPECT_EQ(stageAt(1)->state(), AllianceShipNode::Opened);
    PlayerRecord next = player;
    next.m_C_PlayerUnionInfo.set_EliteGiftFlag(1, 0);
    // The day changes before the record is written. The record clears the flag, the sea asks for
    // its stages again, and with none beaten the first one Stands.
    today = "20270116";
    answer(PlayerRecordWriter(next, true).record(), "00", "22");
    stage.step(1);
    reply("EC", stages(""));
    EXPECT_EQ(stageAt(1)->state(), AllianceShipNode::Stands);
}

// Another member was faster: the sea shows what he has left behind.
TEST_F(EliteChallenge, AStageMayFallWhileAFleetIsSetUp) {
    enter();
    openSea("");
    attackFirstStage();
    EXPECT_THAT(sent(), StartsWith("EF|A123456789|A007|1|"));
    const PlayerRecordWriter write(player, true);
    // This refusal has a body: items, membership and stages come with it, so the sea can show the
    // beaten stage without asking EC.
    answer(write.items() + '|' + write.membership() + '|' + stages(kBeaten), "EJ");
    stage.step(1);
    EXPECT_TRUE(isTold("netretcode_EJ"));
    EXPECT_EQ(game->screenInFront(), sea());
    EXPECT_EQ(stageAt(1)->state(), AllianceShipNode::Shut);
}

// The stage was opened before midnight: its first fight of the new day counts as many as there were.
TEST_F(EliteChallenge, AFightLeadsBackToTheSeaOnEveryDay) {
    player.m_C_PlayerUnionInfo.add_m_iChallengingTimes();
    enter();
    openSea("");
    attackFirstStage();
    // Written from the unchanged player, so the number of fights is the same before and after.
    // Waiting for it to grow would keep him at the fleet for good.
    const std::string commander = PlayerRecordWriter(player, true).commander();
    reply("EF", joinText({"1", "24", commander, stages(kBeaten), std::string(223, '1'), "070033"}, "|"));
    stage.step(1);
    EXPECT_EQ(game->screenInFront(), sea());
}

// The reply to his own fight is lost: he is back at the sea, and it shows what the fight has changed. What
// others do there shows a little later, without a tap.
TEST_F(EliteChallenge, TheSeaShowsWhatNobodyHasTold) {
    enter();
    openSea("");
    attackFirstStage();
    EXPECT_THAT(sent(), StartsWith("EF"));
    lose();
    stage.step(1);
    EXPECT_TRUE(shows(gameText("attackGo"))) << "perhaps the fleet has never left";
    PlayerRecord fought = player;
    fought.m_C_PlayerUnionInfo.add_m_iChallengingTimes();
    // One fight more than before is the proof that the fleet did leave. Now the screen for setting
    // it up can close.
    answer(PlayerRecordWriter(fought, true).record(), "00", "22");
    stage.step(1);
    EXPECT_TRUE(isTold("netretcode_L1"));
    EXPECT_EQ(game->screenInFront(), sea());
    EXPECT_TRUE(shows(gameText("alliance_challenge_fight_num", 1, alliance::kFightsADay)));
    reply("EC", stages(kBeaten));
    EXPECT_EQ(stageAt(1)->state(), AllianceShipNode::Shut);

    // Ten seconds without a tap are enough for the sea to ask again, and stage 2 turns out to be
    // beaten by somebody else.
    stage.step(10);
    EXPECT_TRUE(facade.isAskingByItself());
    reply("EC", stages(kBeaten + kBeaten));
    EXPECT_EQ(stageAt(2)->state(), AllianceShipNode::Shut);
}

}  // namespace
