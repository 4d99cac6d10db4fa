/*
 * Checks how the facade asks for mail and files the replies in the player's lists. A test calls a
 * request, compares the text that went out, then feeds a reply to answer(), which returns 00 when
 * the reply could be read and 96 when it could not. What the screens were told is taken from the
 * last notification heard. In the paging test the lists carry over from case to case, so its order
 * matters.
 */
#include "tests/support/SentMessages.h"

namespace {

// Later letters of the alphabet are older.
std::string mail(const std::string& id, const char* flag = "0") {
    // The time falls with the code of the first character: A (65) gives 1799999935, B (66)
    // 1799999934. Digits have lower codes, so 3 (51) is newer than the letters.
    return id + "|1|Title|Bob|" + flag + "|" + std::to_string(1'800'000'000 - id[0]) + "*";
}

std::string ids(const GamePlayerInfo::Rows& list) {
    std::string text;
    for (const auto& mail : list) text += mail[0];
    return text;
}

class MailMessagesTest : public SentMessagesTest {
protected:
    int fetch(int type, int page) {
        facade.m_bNetBusy = false;
        return facade.MailTopF2(type, page);
    }
    // Needs at least one notification in heard, since back() of an empty list is undefined.
    std::string screenText(const char* key) const { return heard.back().second.dict().get(key); }
};

}  // namespace

TEST_F(MailMessagesTest, AsksForMailAndRankings) {
    player.m_strNickName = "Wolf";
    auto next = [&] { facade.m_bNetBusy = false; };
    EXPECT_EQ(facade.MailTopF1(3, 2), 0);
    EXPECT_EQ(sent(), "F1|A123456789|3|2");
    EXPECT_EQ(facade.MailTopF1(1, 1), kRequestBusy);
    EXPECT_EQ(answer("rows"), "00");
    EXPECT_EQ(screenText("retData"), "rows");
    EXPECT_EQ(screenText("retDataType"), "3") << "a refused request changes nothing";
    EXPECT_EQ(fetch(5, 2), 0);
    EXPECT_EQ(sent(), "F2|A123456789|5|2");
    next();
    EXPECT_EQ(facade.MailTopF3("42", 2), 0);
    // The 2 passed to MailTopF3 stays on this side; only the id goes out.
    EXPECT_EQ(sent(), "F3|A123456789|42");
    next();
    EXPECT_EQ(facade.MailTopF4("Bob", "Hi", "How are you?"), 0);
    EXPECT_EQ(sent(), "F4|A123456789|Wolf|Bob|Hi|How are you?");
    EXPECT_EQ(answer(""), "00");
    EXPECT_EQ(facade.m_strTransArg, "A123456789|Wolf|Bob|Hi|How are you?");
    EXPECT_EQ(facade.MailTopF5("0", 3), 0);
    EXPECT_EQ(sent(), "F5|A123456789|3|0");
}

TEST_F(MailMessagesTest, CollectsThePagesOfAList) {
    // A first page replaces the stretch it covers: B and E remove A and D but keep the older F and
    // G. If it shares no mail with the list, as with 3 and 4, the list starts anew. Later pages
    // are merged by time. The record x has five fields instead of six and H lacks its closing
    // star, so both are left out. An empty body changes nothing.
    const struct {
        int type, page;
        std::string body;
        const char* mails;
    } kPages[] = {
        {1, 1, "9*" + mail("D") + mail("F"), "DF"},
        {1, 1, "9*" + mail("A") + mail("B") + mail("D"), "ABDF"},
        {1, 2, "9*" + mail("E") + "x|1|2|3|4*" + mail("G") + "H|1|Title|Bob|0|1800000000", "ABDEFG"},
        {4, 1, "9*" + mail("X"), "ABDEFG"},
        {3, 1, "9*" + mail("Y"), "ABDEFG"},
        {1, 1, "", "ABDEFG"},
        {1, 1, "9*" + mail("B") + mail("E"), "BEFG"},  // A and D were deleted, and the reply was lost
        {1, 2, "9*" + mail("H"), "BEFGH"},
        {1, 1, "9*" + mail("3") + mail("4"), "34"},  // there are newer ones before B
        {1, 2, "9*" + mail("5") + mail("B"), "345B"},
        {1, 1, "1*" + mail("5"), "5"},
        {1, 1, "0*", ""},
    };
    for (const auto& page : kPages) {
        ASSERT_EQ(fetch(page.type, page.page), 0);
        EXPECT_EQ(answer(page.body), "00");
        EXPECT_EQ(ids(player.m_arrMail), page.mails) << page.body;
        // Only the count before the star is passed on; an empty body gives an empty text.
        EXPECT_EQ(screenText("retData"), page.body.substr(0, 1));
    }
    EXPECT_EQ(ids(player.m_arrSentMail), "Y");
    EXPECT_TRUE(player.m_arrArenaMail.empty());
}

TEST_F(MailMessagesTest, MarksUnreadMail) {
    for (int type : {1, 5}) {
        ASSERT_EQ(fetch(type, 1), 0);
        EXPECT_EQ(answer("2*" + mail("1") + mail("2", "1")), "00");
    }
    player.m_arrMail.push_back(player.m_arrMail.front());
    EXPECT_TRUE(player.m_bMailNotice);

    // What is not in the lists tells nothing about them: a mark may speak of a page that was never fetched.
    const GamePlayerInfo::Rows mail = std::exchange(player.m_arrMail, {});
    facade.m_bNetBusy = false;
    ASSERT_EQ(facade.MailTopF3("77", 2), 0);
    EXPECT_EQ(answer("2|Title|Bob|1800000000|Shared in the chat"), "00");
    EXPECT_TRUE(player.m_bMailNotice);
    player.m_arrMail = mail;

    facade.m_bNetBusy = false;
    ASSERT_EQ(facade.MailTopF3("1", 1), 0);
    EXPECT_EQ(answer("1|Title|Bob|1800000000"), "96");
    EXPECT_TRUE(player.m_bMailNotice);
    EXPECT_EQ(answer("1|Title|Bob|1800000000|Text"), "00");
    EXPECT_EQ(screenText("retData"), "1|Title|Bob|1800000000|Text");
    EXPECT_EQ(player.m_arrMail[0][4] + player.m_arrMail[2][4], "11") << "also when it is there twice";
    EXPECT_FALSE(player.m_bMailNotice) << "arena reports do not count";
}

TEST_F(MailMessagesTest, DeletesMail) {
    // Field 4 is the read mark: 1 is unread, 2 is read. Deleting 1 therefore leaves no unread
    // mail, while the unknown id 7 changes nothing.
    const GamePlayerInfo::Rows some = {{"1", "", "", "", "0", ""}, {"2", "", "", "", "1", ""}};
    // The id 0 empties the whole list of its type, and for type 2 the scout reports as well; type
    // 4 touches none of these lists.
    const struct {
        int type;
        const char* id;
        std::size_t mails, reports, sentMails, arena, scouts;
        bool hasUnreadMail, hasUnreadReport;
    } kCases[] = {
        {1, "1", 1, 2, 2, 2, 1, false, true}, {1, "7", 2, 2, 2, 2, 1, true, true},
        {2, "0", 2, 0, 2, 2, 0, true, false}, {3, "0", 2, 2, 0, 2, 1, true, true},
        {5, "0", 2, 2, 2, 0, 1, true, true},  {4, "0", 2, 2, 2, 2, 1, true, true},
    };
    for (const auto& test : kCases) {
        player.m_arrMail = player.m_arrReport = player.m_arrSentMail = player.m_arrArenaMail = some;
        player.m_arrScoutReport = {"0"};
        player.m_bUnreadMail = player.m_bUnreadReport = true;
        facade.m_bNetBusy = false;
        ASSERT_EQ(facade.MailTopF5(test.id, test.type), 0);
        EXPECT_EQ(answer(""), "00");
        EXPECT_EQ(player.m_arrMail.size(), test.mails);
        EXPECT_EQ(player.m_arrReport.size(), test.reports);
        EXPECT_EQ(player.m_arrSentMail.size(), test.sentMails);
        EXPECT_EQ(player.m_arrArenaMail.size(), test.arena);
        EXPECT_EQ(player.m_arrScoutReport.size(), test.scouts);
        EXPECT_EQ(player.m_bUnreadMail, test.hasUnreadMail);
        EXPECT_EQ(player.m_bUnreadReport, test.hasUnreadReport);
    }
}

TEST_F(MailMessagesTest, ListsAlarms) {
    const std::string attack = std::string(26, '1') + "1800000500" + std::string(30, '1');
    facade.m_iFollowStep = 2;
    EXPECT_EQ(answer("180000000001" + attack, "00", "26"), "00");
    EXPECT_EQ(player.m_C_AlarmInfo.count, 1);
    EXPECT_EQ(facade.m_iFollowStep, 0);
    // A body opens with ten digits and a two-digit count. These break off early or promise two
    // entries without sending one, so the old list with its one alarm stays.
    for (const char* body : {"180000000", "180000000002", "1800000000"}) {
        EXPECT_EQ(answer(body, "00", "26"), "96");
        EXPECT_EQ(heard.back().first, notification::mainReply) << "the screens are told all the same";
        EXPECT_EQ(player.m_C_AlarmInfo.count, 1);
    }
    EXPECT_EQ(answer("180000000000", "00", "26"), "00");
    EXPECT_EQ(player.m_C_AlarmInfo.count, 0);
}
