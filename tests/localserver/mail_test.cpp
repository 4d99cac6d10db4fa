/*
 * Writes, lists, reads and deletes letters between players and compares what each side then sees.
 * The players share one server; write sends a letter, and listOf turns a page of received or sent
 * letters into fields, which hold the ids that reading and deleting need. A delivered letter
 * stands on two lists, the reader's and the writer's, and the tests follow the two separately.
 */
#include "engine/base/Clock.h"
#include "game/Gameplayerinfo/MailListEntry.h"
#include "tests/localserver/Player.h"

// Letters between players.

namespace {

using Mail = std::vector<std::string>;

std::vector<Mail> listOf(const Player& player, int kind, int page = 1) {
    std::vector<std::string> pieces =
        splitText(player.ask("F2", {std::to_string(kind), std::to_string(page)}).body, "*");
    std::vector<Mail> list;
    // The first piece is a head and the last is what follows the final *: 2*a|b*c|d* gives two
    // letters, and 0* gives none. Adding to at, instead of subtracting from the size, keeps an
    // empty list from wrapping below zero.
    for (std::size_t at = 1; at + 1 < pieces.size(); ++at) list.push_back(splitText(pieces[at], "|"));
    return list;
}

Player::Reply write(const Player& from, const std::string& to, const std::string& title,
                    const std::string& text) {
    // The first field names a false writer; the reader must still see the name of the player who
    // asks.
    return from.ask("F4", {"Somebody Else", to, title, text});
}

class MailBox : public testing::Test {
protected:
    // Declared first, as the players are built on it and must go before it does.
    LocalServer server;
    Player ann{server, "Captain.Ann"}, bob{server, "Captain.Bob"};
};

}  // namespace

TEST_F(MailBox, LettersArriveAsTheyWereWritten) {
    const std::string texts[] = {"Ahoy!", "", "第一行\n第二行 \\n",
                                 "A fleet ⚓️ of 👨‍👩‍👧‍👦 * and # signs",
                                 std::string(8'000, 'x')};
    for (const std::string& text : texts)
        EXPECT_EQ(write(ann, "captain.bob", "标题 of it", text).code, "00") << "whatever its capitals";
    EXPECT_EQ(bob.ask("24").body, "5|0|0");
    EXPECT_EQ(server.stop(), 0);
    server.start();

    const std::vector<Mail> list = listOf(bob, 1), sent = listOf(ann, 3);
    ASSERT_EQ(list.size(), std::size(texts));
    ASSERT_EQ(sent.size(), std::size(texts));
    for (std::size_t at = 0; at < list.size(); ++at) {
        const std::string& text = std::rbegin(texts)[at];  // the newest first
        const Mail read = splitText(bob.ask("F3", {list[at][MailListEntry::mailID]}).body, "|");
        ASSERT_EQ(read.size(), 5u);
        EXPECT_EQ(read[1], "标题 of it");
        EXPECT_EQ(read[2], "Captain.Ann") << "the server knows who writes";
        EXPECT_NEAR(readLong(read[3]), clock::now(), 20);
        EXPECT_EQ(read[4], text);
        EXPECT_EQ(sent[at][MailListEntry::mailTo], "Captain.Bob");
        EXPECT_EQ(splitText(ann.ask("F3", {sent[at][MailListEntry::mailID]}).body, "|")[4], text);
    }
    EXPECT_EQ(bob.ask("24").body, "0|0|0") << "all are read";
    EXPECT_EQ(ann.ask("F3", {list[0][MailListEntry::mailID]}).code, "C7") << "a letter is for one reader";

    bob.ask("F5", {"1", list[1][MailListEntry::mailID]});
    EXPECT_EQ(listOf(bob, 1).size(), 4u);
    // Kind 3 with 0 empties only his sent letters, so the four received ones stay; kind 1 with 0
    // then removes those. Ann's copies are her own.
    bob.ask("F5", {"3", "0"});
    EXPECT_EQ(listOf(bob, 1).size(), 4u);
    bob.ask("F5", {"1", "0"});
    EXPECT_EQ(bob.ask("F2", {"1", "1"}).body, "0*");
    EXPECT_EQ(listOf(ann, 3).size(), 5u);
}

// A request has more room for it than the reply to who reads it.
TEST_F(MailBox, TheLongestLetterCanBeRead) {
    EXPECT_EQ(write(ann, bob.name, "", std::string(9'900, 'x')).code, "00");
    const Mail read = splitText(bob.ask("F3", {listOf(bob, 1).at(0)[MailListEntry::mailID]}).body, "|");
    ASSERT_EQ(read.size(), 5u);
    // The text may come back shorter than the 9900 characters written, but by less than 400.
    EXPECT_GT(read[4].size(), 9'500u);
}

TEST_F(MailBox, WhatIsRefusedIsToldAndSentNowhere) {
    EXPECT_EQ(write(ann, "Captain.Nobody", "Ahoy", "Who are you?").code, "C8");
    EXPECT_EQ(write(ann, bob.name, "Ahoy", "one|two").code, "CJ");
    bob.ask("79", {"Captain.Ann#2"});
    EXPECT_EQ(write(ann, bob.name, "Ahoy", "Do you hear me?").code, "00") << "she does not learn of it";
    EXPECT_EQ(listOf(ann, 3).size(), 1u);
    EXPECT_EQ(listOf(bob, 1).size(), 0u);
    bob.ask("79", {"Captain.Ann#1"});
    // Counts the letters accepted until the writer's limit answers 07. The count has to match the
    // reader's list, so the letter held back earlier must not turn up later.
    int accepted = 0;
    while (write(ann, bob.name, "Ahoy", std::to_string(accepted)).code == "00") ASSERT_LT(++accepted, 100);
    EXPECT_EQ(write(ann, bob.name, "Ahoy", "again").code, "07") << "not so many at a time";
    EXPECT_EQ(listOf(bob, 1).size(), std::size_t(accepted));
    EXPECT_EQ(write(bob, ann.name, "Ahoy", "I may").code, "00");
}

TEST_F(MailBox, PagesHoldTwentyAndTheOldestGoes) {
    std::vector<std::unique_ptr<Player>> writers;
    for (int number = 0; number < 7; ++number) {
        writers.push_back(std::make_unique<Player>(server, "Writer." + std::to_string(number)));
        // 105 letters numbered from 0; with seven writers, nobody has to send more than 15.
        for (int letter = 0; letter < 15; ++letter)
            write(*writers.back(), bob.name, std::to_string(15 * number + letter), "");
    }
    for (int page = 1; page <= 6; ++page) {
        const std::vector<Mail> list = listOf(bob, 1, page);
        ASSERT_EQ(list.size(), page <= 5 ? 20u : 0u);
        // Five pages of 20 hold the numbers 104 down to 5: the last on page 5 is 104 - 80 - 19.
        // Numbers 0 to 4 have gone.
        for (std::size_t at = 0; at < list.size(); ++at)
            EXPECT_EQ(list[at][MailListEntry::mailTitle], std::to_string(104 - 20 * (page - 1) - int(at)));
    }
}

TEST_F(MailBox, ANewLetterIsAnnouncedToWhoGetsIt) {
    Ear ear(server, bob);
    write(bob, ann.name, "Ahoy", "This one is for her");
    write(ann, bob.name, "Ahoy", "This one is for you");
    EXPECT_EQ(ear.hear()[0], "94");
    EXPECT_EQ(bob.ask("24").body, "1|0|0");
}
