/*
 * Lets players talk over long connections to a running server and checks who hears what. An Ear is
 * one player's connection: say sends a line, while hear, text and next take incoming ones in their
 * order. A line that a test leaves unread is therefore the next one read, and several tests depend
 * on that. Silence is shown in the same way, by a later line that has to arrive first.
 */
#include <thread>

#include "engine/base/Clock.h"
#include "tests/localserver/Player.h"

// What players on long connections hear from each other.

namespace {

using namespace line;

class Talk : public testing::Test {
protected:
    LocalServer server;
    Player ann{server, "Captain.Ann"}, bob{server, "Captain.Bob"}, cleo{server, "Captain.Cleo"};
};

}  // namespace

TEST_F(Talk, LinesSayWhoSpeaksWhateverTheClientClaims) {
    Ear one(server, ann), two(server, bob);
    one.say(93, "Ahoy");
    // The speaker gets her own line back as well, with the same fields that the server has filled
    // in.
    for (Ear* ear : {&one, &two}) {
        const std::vector<std::string> line = ear->hear();
        EXPECT_EQ(line[Name], "Captain.Ann");
        EXPECT_EQ(line[Channel], "1");
        EXPECT_EQ(line[AllianceId], "FFFF");
        EXPECT_EQ(line[Level], "01");
        EXPECT_EQ(line[Rank], "01");
        EXPECT_EQ(line[Profession], "1");
        EXPECT_NEAR(readNumber(line[Time]), clock::now(), 20);
        EXPECT_EQ(line[Text], "Ahoy");
        EXPECT_EQ(joinText(line, "|").find(ann.id), std::string::npos) << "who knows her id could act as her";
    }
    // The last argument arrives as the kind of the line.
    one.say(93, "17*Attack", "", "2");
    EXPECT_EQ(two.hear()[Kind], "2") << "a report is shared";
}

TEST_F(Talk, WhoComesLaterHearsWhatWasSaid) {
    {
        Ear one(server, ann);
        for (int number = 0; number < 5; ++number) one.say(93, std::to_string(number));
        // Waits until the five lines have come back, so that they have been said before the
        // connection closes.
        for (int number = 0; number < 5; ++number) EXPECT_EQ(one.text(), std::to_string(number));
    }
    Ear two(server, bob);
    for (int number = 0; number < 5; ++number) EXPECT_EQ(two.text(), std::to_string(number));
}

// A client keeps a line once, and knows it by all its fields, whatever has become of the speaker.
TEST_F(Talk, AfterARestartTheSameHasBeenSaid) {
    Ear before(server, ann);
    before.say(93, "Ahoy");
    std::vector<std::vector<std::string>> lines;
    while (lines.empty() || lines.back().back() != "Ahoy") lines.push_back(before.next());
    auto isKept = [&] {
        return files::readPath(server.folder() / "chat").value_or("").find("Ahoy") != std::string::npos;
    };
    // Up to ten seconds for the line to reach the file; it has to be there before the server is
    // changed below.
    for (int tries = 0; tries < 500 && !isKept(); ++tries)
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
    // Her new level must not show in the old line, which keeps the one that she spoke with.
    ann.become(server, [](PlayerRecord& record) { record.playerCommanderInfo.level = 9; });
    Ear after(server, ann);
    for (const auto& line : lines) EXPECT_EQ(after.next(), line);
}

TEST_F(Talk, AWhisperIsForOne) {
    Ear one(server, ann), two(server, bob), three(server, cleo);
    one.say(92, "Psst", "Captain.Bob");
    // The receiver gets the whisper on channel 3, the speaker her copy on channel 6 with the
    // receiver's name.
    EXPECT_EQ(two.hear()[Channel], "3");
    const std::vector<std::string> copy = one.hear();
    EXPECT_EQ(copy[Channel], "6");
    EXPECT_EQ(copy[Who], "Captain.Bob");
    // Nobody can wait for silence, so a line to all serves as a mark: if Cleo hears it first, the
    // whisper has not reached her. The other two then have to read the mark as well.
    three.expectSilence(one, 93, "Hello all");
    EXPECT_EQ(one.text(), "Hello all");
    EXPECT_EQ(two.text(), "Hello all");
    one.say(92, "Psst", "Captain.Nobody");
    // C8 is the answer for a name that no player has; a player who is away gives C9 in the test
    // below.
    EXPECT_EQ(one.hear(), (std::vector<std::string>{"92", "C8", ""}));

    // From here on Bob refuses to hear Ann, yet her copy still comes back.
    bob.ask("79", {"Captain.Ann#2"});
    one.say(92, "Do you hear me?", "Captain.Bob");
    EXPECT_EQ(one.text(), "Do you hear me?") << "she does not learn of it";
    two.expectSilence(one, 93, "Hello again");
}

TEST_F(Talk, WhoHasLeftIsAway) {
    Ear one(server, ann);
    { Ear two(server, bob); }
    std::vector<std::string> answer;
    for (int tries = 0; tries < 50 && (answer.empty() || answer[0] != "92");
         ++tries) {  // until the end is noticed
        std::this_thread::sleep_for(std::chrono::milliseconds(20));
        // Whispers only at every ninth try, six times at most, to stay below the number of lines
        // after which a speaker is told to wait.
        if (tries % 9 != 0) continue;
        one.say(92, "Psst", "Captain.Bob");
        answer = one.hear();
    }
    EXPECT_EQ(answer, (std::vector<std::string>{"92", "C9", ""}));

    Ear again(server, ann);
    EXPECT_EQ(one.hear()[0], "97") << "the account plays elsewhere now";
    EXPECT_EQ(one.hear()[0], "") << "and the connection has ended";
}

TEST_F(Talk, AnAllianceIsAmongItself) {
    for (Player* player : {&ann, &bob})
        player->become(server, [](PlayerRecord& record) {
            // Two digits of length, the name, and zeros up to 20 characters.
            record.m_C_PlayerUnionInfo.Join_The_Union("A001", "08Lanterns0000000000");
        });
    Ear one(server, ann), two(server, bob), three(server, cleo);
    // Said before Ann's line, so it would be the first that the two allies hear if it reached
    // them.
    three.say(96, "I am none of you");
    one.say(96, "Sharks!");
    for (Ear* ear : {&one, &two}) {
        const std::vector<std::string> line = ear->hear();
        EXPECT_EQ(line[Text], "Sharks!");
        EXPECT_EQ(line[AllianceId], "A001");
        EXPECT_EQ(line[Channel], "2");
    }
    three.expectSilence(one, 93, "Hello all");
}

TEST_F(Talk, NobodyTalksAllOthersDown) {
    Ear one(server, ann), two(server, bob);
    for (int number = 0; number < 50; ++number) one.say(93, std::to_string(number));
    std::vector<std::string> line = one.hear();
    int heard = 0;
    // An ordinary line has 13 fields; the first answer with another number of them ends the count.
    // The numbers also show that the lines came in order and without a gap.
    for (; line.size() == 13; line = one.hear()) EXPECT_EQ(line[Text], std::to_string(heard++));
    EXPECT_EQ(heard, 10);
    EXPECT_EQ(line[0], "9D") << "he is told to wait";
    // Bob has to read the ten lines first, so that his own is the next. It comes through because
    // the limit is Ann's alone.
    for (int number = 0; number < heard; ++number) two.text();
    two.expectSilence(two, 93, "My turn");
}

// Garbage, requests without end, and a long connection that never reads.
TEST_F(Talk, WhoFloodsTheServerDisturbsNobody) {
    std::string binds, requests;
    while (binds.size() < 1'000'000)
        binds += GameQenHelper::getSendNetMsgLong("101", 90, bob.id + "|FFFF|101");
    while (requests.size() < 1'000'000) requests += GameQenHelper::getSendNetMsg("101", "22", bob.id + "|1");
    std::vector<std::thread> floods;
    for (const std::string& flood :
         {std::string(1'000'000, '9'), std::string(1'000'000, 'x'), requests, binds})
        floods.emplace_back([this, flood] { BareClient(server.port()).send(flood); });
    // Another player has to be answered while the four of them are still sending.
    for (int round = 0; round < 100; ++round) ASSERT_EQ(ann.ask("22", {"1"}).code, "00") << round;
    // Stops before the threads are joined: a client whose data nobody takes could wait in send for
    // good, and the end of its connection releases it.
    server.stop();
    for (std::thread& flood : floods) flood.join();
}
