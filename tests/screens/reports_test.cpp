// What a battle leaves: the seven kinds of reports, and the popups at its end.

#include <gmock/gmock.h>

#include "engine/base/Log.h"
#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/Gameplayerinfo/MailListEntry.h"
#include "game/UI/Battle/BattleReportDetails.h"
#include "game/UI/Battle/BattleReports.h"
#include "game/UI/Shared/FightShow.h"
#include "game/UI/Shared/SceneTags.h"
#include "game/launch/GameCCBIConfig.h"
#include "game/net/GameSysChatLogic.h"
#include "tests/support/PlayedGame.h"

using testing::IsEmpty;

namespace {

TEST(BattleReport, ReadsNamesAndLossesAsTheyAreWritten) {
    struct Case {
        std::string name, readName, alliance, readAlliance, losses;
        // Six counts come out in each case. The last three digits of 03010 are the count, 10. Two
        // entries instead of six give six zeros, while in a full list an entry that can't be used,
        // such as 29003 or 0100, costs only itself and the others keep their places.
        std::vector<int> counts;
    };
    const std::string thirty(30, 'x');
    // A name carries its length in two leading digits: 05abcdefgh gives abcde and the rest is
    // dropped. The length counts bytes. In 04海狼Wolf the first character takes three in UTF-8 and
    // the fourth byte would split the next, so only 海 remains. Some prefixes are not taken as a
    // length, and 03abc stays as it stands, whereas -9abcdef comes out empty.
    const Case cases[] = {
        {"06abcdef",
         "abcdef",
         "05Fleet",
         "Fleet",
         "03010!00000!00000!00000!00000!00000",
         {10, 0, 0, 0, 0, 0}},
        {"05abcdefgh", "abcde", "", "", "03010!03010", {0, 0, 0, 0, 0, 0}},
        {"03abc", "03abc", "---", "---", "01005!00000!29003!0100!16010!05000", {5, 0, 0, 0, 10, 0}},
        {"30" + thirty, thirty, "20" + thirty.substr(9), "20" + thirty.substr(9), "", {0, 0, 0, 0, 0, 0}},
        {"04海狼Wolf", "海", "-9abcdef", "", "", {0, 0, 0, 0, 0, 0}},
    };
    for (const Case& c : cases) {
        // Split at # and counted from 0, the name is field 11, the alliance field 12 and the
        // defender's losses field 16. The text ends there, so the report has no battle.
        const auto report =
            readBattleReport("1#0#0#123045#1#0#1#0#0#0##" + c.name + "#" + c.alliance + "####" + c.losses);
        ASSERT_TRUE(report) << c.name;
        EXPECT_EQ(report->attacker.name, c.readName);
        EXPECT_EQ(report->attacker.alliance, c.readAlliance);
        EXPECT_FALSE(report->battle);
        std::vector<int> counts;
        for (const BattleReport::Loss& loss : report->defender.losses) counts.push_back(loss.count);
        EXPECT_EQ(counts, c.counts) << c.losses;
    }
    EXPECT_FALSE(readBattleReport("1#2#3"));
}

class ReportBody : public testing::Test {
protected:
    ReportBody() {
        GameCCBIConfig::sharedGameCCBIConfig()->setCCBIConfig();
        GameBaseTextLoader::sharedGameBaseTextLoaderWithSetList("translation_en.plist");
        // Clears away what loading has logged, so that a later check for errors covers only the
        // reports shown by the test.
        log::take();
    }
    // A battle in which the attacker has lost nothing.
    void show(int kind, bool attackerWon, const std::string& gains, const std::string& tail = "",
              bool isShared = false) {
        // gains fills three fields at once and so needs exactly two # signs: 12#50#0 is 12
        // honours, 50 experience and no item. The empty field before the defender's losses is the
        // attacker's. tail goes on after the last field and has to bring its own #.
        const auto report = readBattleReport(
            formatText(
                "%d#2#12#123045#006007#1700000000#%d#%s#1000!0!3!4!5#05Alpha#05Fleet#05Bravo#06Harbor##"
                "01005!00000!00000!00000!00000!00000#none",
                kind, attackerWon, gains) +
            tail);
        ASSERT_TRUE(report);
        // A fresh body is loaded for each report, and shows() searches inside it, so words left
        // from an earlier report can't satisfy a later case.
        body = stage.add(loadLayout<BattleReportDetails>("BattleReportDetails.ccbi", stage.scene()));
        body->RefreshLayer(*report, isShared);
    }
    bool shows(std::string_view words) { return nodeWithWords(*body, words); }
    bool showsRed(std::string_view words) {
        const Node* node = nodeWithWords(*body, words);
        return node && node->color() == Color{255, 0, 0};
    }

    Stage stage;
    Ref<BattleReportDetails> body;
};

TEST_F(ReportBody, TellsEachKindFromItsOwnersSide) {
    struct Case {
        int kind;
        bool attackerWon;
        std::string gains;  // honours, experience, item
        std::vector<std::string> shown;
        std::string red;
        float height;
    };
    // The place in the text is 123045, that is 123 thousands and 45, hence (123,45). Honour 12
    // becomes -12 when the owner has lost: as the attacker in kind 1, as the defender in kind 2,
    // where attackerWon is true.
    const Case cases[] = {
        {1,
         true,
         "12#50#0",
         {"You attacked the island of Bravo(Harbor)", "Place: Bravo (123,45)", "+50"},
         "",
         1510},
        {1, false, "12#50#0", {"Honour: -12", "0"}, "Result: the attacker lost", 1510},
        {2, true, "12#50#0", {"Alpha(Fleet) attacked your island"}, "Honour: -12", 1510},
        {3,
         true,
         "12#50#502",
         {"You attacked Oil Island, level 12", "Honour: 12", "+1", "Metal +1.00K"},
         "",
         1510},
        {4,
         true,
         "12#50#0",
         {"Your Oil Island was attacked by Alpha(Fleet)", "Result: the defender lost"},
         "",
         1510},
        {5, true, "12#50#0", {"You attacked Bravo(Harbor) at Oil Island"}, "", 1510},
        {6, true, "2#10003#0", {"+1"}, "", 1075},
        {6, false, "0#0#0", {}, "Result: the attacker lost", 925},
        {7, false, "0#0#0", {"Result: the defender won"}, "", 925},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.kind);
        show(c.kind, c.attackerWon, c.gains);
        for (const std::string& words : c.shown) EXPECT_TRUE(shows(words)) << words;
        if (c.red.empty())
            EXPECT_FALSE(showsRed("Result: the defender lost"));
        else
            EXPECT_TRUE(showsRed(c.red));
        EXPECT_EQ(body->size().height, c.height);
    }
    // The tail adds one more field with the value 3, and the gain reads +2 where the report
    // without it read +1.
    show(3, true, "12#50#502", "#3", true);
    EXPECT_TRUE(shows("+2"));
    EXPECT_TRUE(shows("Place: Oil Island"));
    EXPECT_THAT(log::take(log::Level::Error), IsEmpty());
}

TEST_F(ReportBody, TellsOthersWhoItWas) {
    struct Case {
        int kind;
        bool attackerWon;
        std::vector<std::string> shown;
    };
    // Kind 7 reads two of the same fields as ranks: 006007 loses its zeros, and 123045 stays whole
    // instead of splitting into a place.
    const Case cases[] = {
        {1,
         false,
         {"Alpha(Fleet) attacked the island of Bravo(Harbor)", "Honour of Alpha(Fleet): -12",
          "Spoils of Alpha(Fleet)", "Result: the attacker lost"}},
        {2,
         true,
         {"Alpha(Fleet) attacked the island of Bravo(Harbor)", "Honour of Bravo(Harbor): -12",
          "Metal -1.00K"}},
        {3, true, {"Alpha(Fleet) attacked Oil Island, level 12"}},
        {4, true, {"Alpha(Fleet) attacked Bravo(Harbor) at Oil Island"}},
        {5, true, {"Alpha(Fleet) attacked Bravo(Harbor) at Oil Island"}},
        {7, true, {"Alpha(Fleet) (rank 6007) challenged Bravo(Harbor) (rank 123045)"}},
    };
    for (const Case& c : cases) {
        SCOPED_TRACE(c.kind);
        show(c.kind, c.attackerWon, "12#50#0", "", true);
        for (const std::string& words : c.shown) {
            EXPECT_TRUE(shows(words)) << words;
            // A lost result or an honour of -12 is red for the owner but must stay plain here,
            // since the loss isn't the reader's.
            EXPECT_FALSE(showsRed(words)) << words;
        }
    }
}

// --- With a server

class Veteran : public PlayedGame {
protected:
    Veteran() : PlayedGame("old-veteran") { enterPort("Seawolf"); }

    // Looks the screen up at each call and gives null once it has closed, so canTap() and
    // tapButton() need an open report.
    static BattleReports* report() { return port()->childByTag<BattleReports>(kTagSharedScreen); }
    void open(const std::vector<std::string>& mail, int list, bool isShared = false) {
        ASSERT_TRUE(openBattleReport(
            {.id = mail[MailListEntry::mailID], .title = "A fight", .list = list, .isShared = isShared},
            nullptr));
        settle();
    }
    const GamePlayerInfo::Rows& fetch(int list) {
        facade().MailTopF2(list, 1);
        settle();
        // This is a reference to the player's own list, not a copy, so a row that is needed after
        // a deletion has to be copied first.
        return list == ReportLink::Arena ? player().m_arrArenaMail : player().m_arrReport;
    }
    bool canTap(std::string_view key) {
        // A missing word, a parent that is no button and a disabled button all give false, so the
        // result doesn't tell a hidden offer from a disabled one.
        const Node* word = nodeWithWords(*report(), gameText(key));
        auto* button = word ? dynamic_cast<const ControlButton*>(word->parent()) : nullptr;
        return button && button->isEnabled();
    }
    void tapButton(std::string_view key) {
        const Node* word = nodeWithWords(*report(), gameText(key));
        ASSERT_TRUE(word) << key;
        stage.tap(centreOf(word->parent()));
        settle();
    }

    // Until the report is back. A lost battle of one's own gives its advice first.
    void watchReplay(int tag) {
        tapButton("report_replay");
        ASSERT_TRUE(port()->getChildByTag(tag));
        ASSERT_TRUE(waitFor([&] { return shows(gameText("skipPlay")); }));
        tap("skipPlay");
        // isLost needs both the words of defeat and a fight that still stands. The next line
        // allows that only under kTagFightReplay and together with the advice; under another tag
        // the fight has to close by itself after the skip.
        const bool isLost = shows(gameText("fight_lost")) && port()->getChildByTag(tag);
        EXPECT_EQ(isLost, tag == kTagFightReplay && shows(gameText("fight_fail_tip")));
        if (isLost) tap("fight_close");
        EXPECT_FALSE(port()->getChildByTag(tag));
        EXPECT_TRUE(report() && report()->isVisible());
        EXPECT_FALSE(port()->isPortVisible());
    }
};

TEST_F(Veteran, OpensEveryReportAndDoesWhatItOffers) {
    struct Offer {
        int list;
        bool reply, attack;
    };
    // The newest first: an attack, one at home, a wild island, a lost mine, a mine taken; then the arena's.
    const Offer offers[] = {{2, false, false}, {2, true, true},  {2, false, false}, {2, true, true},
                            {2, false, false}, {5, true, false}, {5, true, false}};
    // A list's counter starts at 0 on first use, so the seven offers walk through rows 0 to 4 of
    // list 2 and rows 0 and 1 of list 5.
    std::map<int, std::size_t> read;
    for (const Offer& offer : offers) {
        const auto& mails = fetch(offer.list);
        const std::size_t index = read[offer.list]++;
        SCOPED_TRACE(formatText("list %d, report %d", offer.list, index));
        ASSERT_GT(mails.size(), index);
        open(mails[index], offer.list);
        EXPECT_TRUE(canTap("report_replay"));
        EXPECT_TRUE(canTap("report_share") && canTap("report_delete"));
        EXPECT_EQ(canTap("report_reply"), offer.reply);
        EXPECT_EQ(canTap("report_strike_back"), offer.attack);
        if (offer.attack) {
            tapButton("report_strike_back");
            ASSERT_TRUE(port()->getChildByTag(kTagTargetPopup));
            stage.tapOn(port()->getChildByTag(kTagTargetPopup), "EmailButton");
            settle();
            EXPECT_FALSE(report()->isVisible()) << "a letter takes its place";
            stage.tapOn(port()->screenInFront(), "CloseButton");
            settle();
            EXPECT_TRUE(report()->isVisible());
        }
        watchReplay(offer.list == ReportLink::Arena ? kTagFightSeen : kTagFightReplay);
        stage.tapOn(report(), "CloseButton");
        settle();
        EXPECT_FALSE(report());
    }

    // Copied, because the same mail is opened once more after its row has been deleted from the
    // list.
    const std::vector<std::string> mail = player().m_arrReport.front();
    open(mail, 2, true);  // as somebody finds it in the chat
    EXPECT_TRUE(canTap("report_replay"));
    EXPECT_FALSE(shows(gameText("fight_won")) || shows(gameText("fight_lost")));
    EXPECT_FALSE(canTap("report_share") || canTap("report_delete") || canTap("report_reply"));
    stage.tapOn(report(), "CloseButton");
    settle();

    open(mail, 2);
    // Sharing to the world is tried only after the chat logic reports its state as true.
    ASSERT_TRUE(waitFor([] { return GameSysChatLogic::sharedGameSysChatLogic()->getNetBingState(); }));
    tapButton("report_share");
    EXPECT_FALSE(shows(gameText("report_to_alliance"))) << "he belongs to none";
    stage.tapOn(report(), "SendToWorld");
    EXPECT_GT(facade().m_iLastShareTime, 0);
    const std::size_t before = player().m_arrReport.size();
    tapButton("report_delete");
    EXPECT_FALSE(report());
    EXPECT_EQ(player().m_arrReport.size(), before - 1);
    // openBattleReport() has to return true even for the deleted mail, or open() would fail; the
    // screen is gone only after settling.
    open(mail, 2);  // it is gone: the screen goes too, and a notice tells why
    EXPECT_FALSE(report());
}

TEST_F(Veteran, LeavesALostBattleForWhatMakesHimStronger) {
    // Both blocks are 51 characters long: weak is 3 + 8 + 5 * 8, strong is 3 + 8 + 32 + 8. Each is
    // followed by 58 zeros, so the two sides fill equal space. The weak one goes first, and it is
    // the first side's defeat that brings the advice.
    const std::string weak = "001" + std::string("00000001") + "-0001000-0001000-0001000-0001000-0001000",
                      strong =
                          "120" + std::string("00004099") + "00004099000040990000409900004099" + "00004099",
                      none(58, '0');
    const std::pair<const char*, int> ways[] = {{"fight_fail_tip_3", kTagBuildingScreen + 3},
                                                {"fight_fail_tip_4", kTagCommander},
                                                {"fight_fail_tip_5", kTagCommander},
                                                {"fight_fail_tip_6", kTagBuildingScreen + 11}};
    player().playerBuildingInfo.setLevel(11, 5);
    player().playerBuildingInfo.setLevel(12, 5);
    for (const auto& [advice, tag] : ways) {
        GameFightOne fight;
        ASSERT_EQ(fight.getPlayerFight("00001" + weak + none + strong + none, 1, "Wolf", "Shark"), 0);
        showFight(fight);
        stage.step(6);
        // The fight may have run to its end within the step of 6, and then there is nothing left
        // to skip.
        if (shows(gameText("skipPlay"))) tap("skipPlay");
        ASSERT_TRUE(waitFor([&] { return shows(gameText(advice)); })) << advice;
        settle();
        // The button is searched for inside the row of this advice, because other rows may carry
        // the same words and a search of the whole scene could find one of theirs.
        const Node* row = nodeWithWords(*stage.scene(), gameText(advice))->parent();
        stage.tap(centreOf(nodeWithWords(*row, gameText("fight_fail_go"))));
        settle();
        EXPECT_FALSE(port()->getChildByTag(kTagFight));
        ASSERT_TRUE(port()->getChildByTag(tag)) << advice;
        // The screen is left before the next round, so that each fight starts from the port. Two
        // of the ways lead to the same tag, and a commander screen left open would satisfy the
        // second check by itself.
        port()->leaveScreen(port()->getChildByTag(tag));
        settle();
    }
}

}  // namespace
