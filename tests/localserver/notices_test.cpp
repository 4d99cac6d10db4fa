/*
 * Replaces the operator's table while the server runs, and checks what a player is then told,
 * given and spared. C5 brings a list, C6 a single text and C7 a gift, the last two by the number
 * in the table. The neighbours' part sets a player's shield and the time of the next attack and
 * waits for reports; it also whispers to one neighbour after another until somebody answers.
 */
#include <thread>

#include "engine/base/Clock.h"
#include "tests/localserver/Player.h"

// What the operator announces, and what neighbours do by the clock.

namespace {

class NoticeBoard : public testing::Test {
protected:
    void announce(const std::string& table) {
        EXPECT_TRUE(files::replace(server.folder() / "notices.tsv", table));
    }
    // The entries of a list, each as its fields; its head comes first.
    std::vector<std::vector<std::string>> listOf(const Player& player, int kind) const {
        // The fifth field holds the entries, divided by & and then by #. The list has the head at
        // 0, so a size of 1 means that there are no entries.
        const std::vector<std::string> parts = splitText(player.ask("C5", {std::to_string(kind)}).body, "|");
        std::vector<std::vector<std::string>> list = {parts};
        for (const std::string& entry : splitText(parts.at(4), "&"))
            if (!entry.empty()) list.push_back(splitText(entry, "#"));
        return list;
    }

    LocalServer server{{"--speed", "100000"}};
    Player ann{server, "Captain.Ann"};
};

}  // namespace

TEST_F(NoticeBoard, AreThereFromTheFirstDay) {
    for (int kind : {1, 2, 3}) {
        const auto list = listOf(ann, kind);
        ASSERT_GT(list.size(), 1u) << kind;
        for (std::size_t at = 1; at < list.size(); ++at) {
            EXPECT_GE(list[at].size(), 4u);
            const Player::Reply content = ann.ask("C6", {std::to_string(kind), list[at][1]});
            EXPECT_EQ(content.code, "00");
            EXPECT_EQ(splitText(content.body, "|")[0], list[at][0]);
        }
    }
}

TEST_F(NoticeBoard, FollowTheOperatorsTable) {
    // The short last row is left out. In the title |, & and # become spaces, since they divide the
    // reply; in the text the written \n becomes a new line.
    announce(
        "news\t7\t2026-12-24\t\tSnow|&# today\tOne\\nTwo\n"
        "event\t8\t2020-01-01 00:00\t2099-01-01 00:00\tLong one\tText\tnothing\n"
        "event\t9\t2098-01-01\t2099-01-01\tLater\tText\tnothing\n"
        "prize\t10\t\t\tThings\tText\tcrystals 7, item 2021 5,ship 6 3\n"
        "news\t6\n");
    const auto news = listOf(ann, 2), events = listOf(ann, 1), prizes = listOf(ann, 3);
    EXPECT_EQ(news[0][0], "7") << "the version";
    EXPECT_EQ(news[0][1], "1") << "a prize waits";
    ASSERT_EQ(news.size(), 2u);
    EXPECT_EQ(news[1], (std::vector<std::string>{"2", "7", "2026-12-24", "Snow    today"}));
    EXPECT_EQ(ann.ask("C6", {"2", "7"}).body, "2|Snow    today|One\nTwo|||");
    EXPECT_EQ(ann.ask("C6", {"2", "5"}).code, "CK");
    ASSERT_EQ(events.size(), 3u);
    EXPECT_EQ(events[1][0], "1");
    EXPECT_EQ(events[2][0], "4") << "it comes later";
    ASSERT_EQ(prizes.size(), 2u);
    // Groups of five digits, in pairs of thing and number: 99999 and 00007 for the crystals, 02021
    // and 00005 for the item, 10006 and 00003 for ship 6.
    EXPECT_EQ(prizes[1][4], "999990000702021000051000600003");

    const int crystals = ann.amount(GamePlayerResourcesInfo::Diamonds), ships = ann.ships(6),
              medals = ann.record.playerPropInfo.getPropQuantity_By_PropID(2021);
    EXPECT_EQ(ann.ask("C7", {"10"}).body, prizes[1][4]);
    EXPECT_EQ(ann.ask("C7", {"10"}).code, "D1") << "once";
    EXPECT_EQ(ann.ask("C7", {"10"}).body, "7|0|3||") << "and hears what is left";
    EXPECT_EQ(ann.ask("C7", {"7"}).code, "CL");
    EXPECT_EQ(listOf(ann, 3).size(), 1u);
    ann.look();
    EXPECT_EQ(ann.amount(GamePlayerResourcesInfo::Diamonds), crystals + 7);
    EXPECT_EQ(ann.ships(6), ships + 3);
    EXPECT_EQ(ann.record.playerPropInfo.getPropQuantity_By_PropID(2021), medals + 5);
    EXPECT_EQ(Player(server, "Captain.Bob").ask("C7", {"10"}).code, "00") << "everybody once";
}

// --- Neighbours.

TEST_F(NoticeBoard, ANeighbourAttacksOnceAndNeverUnderAShieldOrATruce) {
    const std::string truce = "event\t1\t00:00\t24:00\tTruce\tText\ttruce\n";
    struct Case {
        const char* what;
        std::string table;
        int shield;
        std::size_t reports;
    };
    // The order counts, as the reports add up: the last case finds the one from the case before
    // and must find no second.
    const Case cases[] = {
        {"truce", truce, 0, 0}, {"shield", "#", 900, 0}, {"neither", "#", 0, 1}, {"once", "#", 0, 1}};
    for (const Case& each : cases) {
        SCOPED_TRACE(each.what);
        announce(each.table);
        // Set in each case, so that the third also loses the shield of the second.
        ann.become(server, [&](PlayerRecord& record) {
            record.playerBufferInfo.seconds[GamePlayerBufferInfo::Peace] = each.shield;
        });
        // A time one second ago makes the attack due at once.
        if (std::string(each.what) != "once")
            ann.changeFile(server, "raid", std::to_string(clock::now() - 1));
        // Where no report is expected, the loop still waits for one, for about three seconds; a
        // bound of 0 would end it before an attack could come.
        for (int tries = 0; tries < 60 && ann.reports().size() < std::max<std::size_t>(each.reports, 1);
             ++tries)
            std::this_thread::sleep_for(std::chrono::milliseconds(50));
        EXPECT_EQ(ann.reports().size(), each.reports);
    }
    EXPECT_EQ(ann.reports()[0][0], "2");
}

TEST_F(NoticeBoard, ANeighbourAnswersAWhisper) {
    std::string awake;
    Ear ear(server, ann);
    for (const char* name :
         {"Barnacle Ben", "Tilda Tern", "Old Pete", "Rowan Reed", "Muddy Maud", "Lucky Finn"}) {
        ear.say(92, "Ahoy", name);
        const std::vector<std::string> answer = ear.hear();  // a copy, or that he is away
        // Thirteen fields are a copy of the whisper; another length means that this neighbour is
        // away, and the next is tried.
        if (answer.size() != 13) continue;
        awake = name;
        break;
    }
    ASSERT_FALSE(awake.empty());
    std::string speaker = ear.next()[line::Name];
    if (speaker != awake) speaker = ear.next()[line::Name];  // another has said something to all meanwhile
    EXPECT_EQ(speaker, awake);
}
