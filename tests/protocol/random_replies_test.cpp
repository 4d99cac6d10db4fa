/*
 * Feeds damaged replies to the game for the ids that registeredIds() gives, in two ways. One test
 * changes the sample bodies at random, or replaces them by a run of one character, and then
 * questions the player. The other cuts them at random lengths and compares the player's sections
 * with those from before and with those of `other`, from whom the samples were made. Both begin
 * each try with beginAnew().
 */
#include <random>

#include "localserver/PlayerRecordWriter.h"
#include "tests/support/SampleReplies.h"
#include "tests/support/SentMessages.h"

// Whatever a server sends, the game bears it, and each record takes effect whole or not at all.

namespace {

class RandomRepliesTest : public SentMessagesTest {
protected:
    using Section = std::string (PlayerRecordWriter::*)() const;
    // Not the tasks: what is complete follows from the other sections.
    static constexpr Section kSections[] = {
        &PlayerRecordWriter::buildings, &PlayerRecordWriter::technologies, &PlayerRecordWriter::checkPoints,
        &PlayerRecordWriter::resources, &PlayerRecordWriter::ships,        &PlayerRecordWriter::jobs,
        &PlayerRecordWriter::buffs,     &PlayerRecordWriter::items,        &PlayerRecordWriter::commander,
        &PlayerRecordWriter::gifts,     &PlayerRecordWriter::options,      &PlayerRecordWriter::membership,
        &PlayerRecordWriter::counters,
    };

    // Written section by section so that each can be compared alone. The order is that of
    // kSections, and the number in a failure message counts in it from 0.
    std::vector<std::string> sections(const PlayerRecord& record) const {
        std::vector<std::string> texts;
        for (Section section : kSections) texts.push_back((PlayerRecordWriter(record, true).*section)());
        return texts;
    }
    // Random arguments take the place of a request, since some replies are read by what was asked
    // for. They are drawn anew for each try.
    void beginAnew() {
        player.cleanSharedPlayerInfo();
        player.m_strPlayerID = "A123456789";
        player.m_C_PlayerWorldInfo.centreX = 4;
        player.m_C_PlayerWorldInfo.centreY = 5;
        facade.m_szServerType = "1";
        facade.m_iTransArg1 = random() % 8;
        facade.m_iTransArg2 = random() % 4;
        facade.m_iFollowStep = random() % 4;
    }

    const PlayerRecord other = grownPlayer();
    std::map<std::string, std::string> bodies = sampleReplies(other);
    // The seed is fixed, so that a failure comes back in the next run. One draw more or less
    // shifts all that follow.
    std::mt19937 random{11};
};

}  // namespace

TEST_F(RandomRepliesTest, AreReadOrRefused) {
    for (const std::string& id : registeredIds()) {
        SCOPED_TRACE(id);
        for (int round = 0; round < 60; ++round) {
            beginAnew();
            setDataVersion(round % 8 == 0 ? "112" : "113");
            // Rounds 0, 10, 20 and so on get up to 599 times the same character, the others a
            // changed sample. The returned code is not compared, for either outcome is allowed.
            answer(round % 10 == 0 ? std::string(random() % 600, "0|*&#"[random() % 5])
                                   : changedAtRandom(bodies[id], random),
                   "00", id);
            askEverything(player);
        }
    }
}

TEST_F(RandomRepliesTest, ARecordCountsWholeOrNotAtAll) {
    // What these give is added to what the player has, or is less than a section.
    const std::string_view withoutRecord = "12 14 35 72 84 BA C1 C3 C4 C7 D2 ED EF G3 G4 G5 H2";
    for (const std::string& id : registeredIds()) {
        if (withoutRecord.find(id) != std::string_view::npos) continue;
        SCOPED_TRACE(id);
        const std::string& body = bodies[id];
        // The empty body comes first; further cuts lie 1 to 40 characters apart.
        for (std::size_t length = 0; length <= body.size(); length += 1 + random() % 40) {
            beginAnew();
            const std::vector<std::string> before = sections(player), sent = sections(other);
            answer(body.substr(0, length), "00", id);
            const std::vector<std::string> after = sections(player);
            // One section may be old and the next one new, but none may be a mixture of both.
            for (std::size_t i = 0; i < after.size(); ++i)
                EXPECT_TRUE(after[i] == before[i] || after[i] == sent[i])
                    << "section " << i << " after " << length << " characters: " << after[i];
            if (HasFailure()) break;
        }
    }
}
