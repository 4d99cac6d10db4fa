/*
 * Plays out the life of an alliance on a local server, with three prepared captains sending
 * requests and reading the replies. Most tests begin with found, which has Ann create the
 * alliance, takes the others in and sets the id that later requests and helpers send along.
 * Replies are checked by result code, by fields cut at | and by fixed positions in packed strings.
 * Amounts and ships come from the last record fetched, so look has to run between a deed and its
 * check. Messages pushed to a player are heard on an Ear opened before the deed.
 */
#include <algorithm>
#include <thread>

#include "game/Gameplayerinfo/AllianceRecords.h"
#include "game/core/RecordCutter.h"
#include "game/tables/ItemIds.h"
#include "tests/localserver/Kills.h"
#include "tests/localserver/Player.h"

// What members of an alliance do together.

namespace {

class Alliances : public testing::Test {
protected:
    Alliances() {
        int power = 300'000;
        // Each become rewrites one player's file between a stop and a start of the server, so the
        // changes are in place before a test sends anything.
        for (Player* player : {&ann, &bob, &cleo})
            player->become(server, [&](PlayerRecord& record) {
                record.playerResourcesInfo.amounts = {9'000'000, 9'000'000, 9'000'000,
                                                      9'000'000, 9'000'000, 5'000};
                record.playerCommanderInfo.level = 20;
                record.playerCommanderInfo.leadershipLevel = 30;
                for (int ship : {1, 5}) record.playerShipInfo.setShipQuantity(ship, 900);
                // Lowered before it is stored: Ann gets 299,000, Bob 298,000 and Cleo 297,000.
                record.playerCommanderInfo.maximumBattle = power -= 1'000;
            });
    }

    // Ann's, with the others in it.
    void found(std::initializer_list<Player*> others = {}) {
        ASSERT_EQ(ann.ask("E5", {"Sharks"}).code, "00");
        // Has to be read before the others apply, as E4 and EH name the alliance by this id.
        id = membershipOf(ann).get_UnionID();
        for (Player* other : others) {
            EXPECT_EQ(other->ask("E4", {id, "1"}).code, "00");
            EXPECT_EQ(ann.ask("EH", {id, other->name, "1", ann.name}).code, "00");
        }
    }
    static GamePlayerUnionInfo membershipOf(Player& player) { return player.look().m_C_PlayerUnionInfo; }
    static std::vector<std::string> fieldsOf(const Player::Reply& reply) {
        return splitText(reply.body, "|");
    }
    // "1Captain.Ann 2Captain.Bob"
    std::string members() const {
        std::string list;
        for (const AllianceMemberRecord& member :
             AllianceMemberRecord::list(fieldsOf(ann.ask("E9", {id, "1"})).at(1)))
            list += (list.empty() ? "" : " ") + std::string(1, member.duty) + nameFromSlot(member.name);
        return list;
    }
    std::vector<std::string> events() const {
        std::vector<std::string> texts;
        for (const std::string& event : splitText(ann.ask("E7", {id, "1"}).body, "*"))
            texts.push_back(splitText(event, "|")[0]);
        return texts;
    }

    // In each of the first places.
    static std::string fleetOf(int ship, std::initializer_list<int> counts) {
        GamePlayerFleet fleet;
        // Slots count from 1, so {25, 25} fills slots 1 and 2.
        int slot = 0;
        for (int count : counts) fleet.setDiverErurQuantity(++slot, ship, count);
        return fleet.getQenStringFleetInfo();
    }
    Player::Reply attack(const Player& player, int stage, const std::string& fleet) const {
        return player.ask("EF", {id, std::to_string(stage), fleet, "0", "0"});
    }
    // Of a stage in a status: "1" once it is beaten, then how many ships are left.
    static std::pair<char, int> stageOf(std::string_view status, int stage) {
        // A stage takes 19 characters: a flag and six counts of three digits. Stage 2 therefore
        // starts at 19, with its counts at 20, 23 and so on up to 35.
        const std::string_view record = status.substr(19 * (stage - 1), 19);
        int left = 0;
        for (int slot = 0; slot < 6; ++slot) left += readNumber(record.substr(1 + 3 * slot, 3));
        return {record[0], left};
    }

    // Declared before the players, because their constructors already talk to it and members are
    // built in this order.
    LocalServer server;
    Player ann{server, "Captain.Ann"}, bob{server, "Captain.Bob"}, cleo{server, "Captain.Cleo"};
    std::string id;
};

}  // namespace

TEST_F(Alliances, AreFoundedForMoneyUnderANameOfTheirOwn) {
    // E0 refuses the name itself, A4 one that is taken, whatever its case.
    for (const auto& [name, code] :
         std::initializer_list<std::pair<const char*, const char*>>{{"", "E0"},
                                                                    {"Sea Wolves", "E0"},
                                                                    {"GMteam", "E0"},
                                                                    {"七個中文字名字", "E0"},
                                                                    {"Irontide", "A4"},
                                                                    {"irontide", "A4"}})
        EXPECT_EQ(ann.ask("E5", {name}).code, code) << name;
    EXPECT_EQ(ann.amount(GamePlayerResourcesInfo::Money), 9'000'000);
    // This one hasn't been through become and so lacks the level that the three captains were
    // given.
    Player newcomer(server, "Captain.New");
    for (const auto& [request, argument] : {std::pair{"E5", "Minnows"}, {"E4", "A001"}, {"G1", ""}})
        EXPECT_EQ(newcomer.ask(request, {argument, "1"}).code, "03") << "the hall and the arena are shut";
    found();
    EXPECT_EQ(ann.ask("E5", {"Whales"}).code, "E3");
    ann.look();
    EXPECT_EQ(ann.amount(GamePlayerResourcesInfo::Money), 8'500'000);
    const std::vector<std::string> home = fieldsOf(ann.ask("E8", {id}));
    ASSERT_EQ(home.size(), 11u);
    // Names carry their length in two digits: Sharks has 6 characters, Captain.Ann 11.
    EXPECT_EQ(home[1] + ' ' + home[2] + ' ' + home[3] + ' ' + home[8], "06Sharks 11Captain.Ann 1 1");

    const std::string row = bob.ask("E2", {"Sharks"}).body;
    EXPECT_EQ(row.size(), 38u);
    EXPECT_EQ(row.substr(4, 4), id);
    EXPECT_EQ(bob.ask("E2", {"sharks"}).body, row);
    EXPECT_EQ(bob.ask("E2", {"Nobody"}).code, "E1");
    const std::vector<std::string> details = fieldsOf(bob.ask("E3", {"Sharks", id}));
    ASSERT_EQ(details.size(), 7u);
    EXPECT_EQ(details[5], "11Captain.Ann");
}

TEST_F(Alliances, TakeInWhoHasAskedAndTellHim) {
    found();
    // The last field applies with 1 and withdraws with 2. Doing either twice in a row is refused,
    // each with its own code.
    EXPECT_EQ(bob.ask("E4", {id, "1"}).code, "00");
    EXPECT_EQ(bob.ask("E4", {id, "1"}).code, "E8");
    EXPECT_EQ(bob.ask("E4", {id, "2"}).code, "00");
    EXPECT_EQ(bob.ask("E4", {id, "2"}).code, "E9");
    EXPECT_EQ(ann.ask("EG", {id}).body, "0");
    for (const Player* applicant : {&bob, &cleo}) applicant->ask("E4", {id, "1"});
    const auto applicants = AllianceApplicationRecord::list(ann.ask("EG", {id}).body);
    ASSERT_EQ(applicants.size(), 2u);
    EXPECT_EQ(applicants[0].level, 20);

    Ear ear(server, bob);
    const Player::Reply accepted = ann.ask("EH", {id, bob.name, "1", ann.name});
    // Cleo is still waiting. The second field counts the members, now two, and refusing her below
    // leaves it at two.
    EXPECT_EQ(AllianceApplicationRecord::list(fieldsOf(accepted)[0]).size(), 1u);
    EXPECT_EQ(fieldsOf(accepted)[1], "2");
    EXPECT_EQ(ear.hear()[0], "9C");
    EXPECT_EQ(membershipOf(bob).get_UnionID(), id);
    Ear refused(server, cleo);
    EXPECT_EQ(fieldsOf(ann.ask("EH", {id, cleo.name, "2", ann.name}))[1], "2");
    const std::vector<std::string> told = refused.hear();
    EXPECT_EQ(told[0], "9C");
    // The Ear puts id and result before the fields, hence the 2.
    EXPECT_EQ(told.size(), 2u + 6) << "clients hear nothing shorter";
    EXPECT_FALSE(membershipOf(cleo).hasAppliedTo(id));
    const Player::Reply late = ann.ask("EH", {id, cleo.name, "1", ann.name});
    EXPECT_EQ(late.code + late.body, "EA0") << "with the list as it is";
    EXPECT_EQ(members(), "1Captain.Ann 3Captain.Bob");
    // The newest comes first, and the refusal has left no event.
    EXPECT_EQ(events(),
              (std::vector<std::string>{"Captain.Bob has joined.", "Captain.Ann has founded the alliance."}));
}

TEST_F(Alliances, DutiesSayWhoMayDoWhat) {
    found({&bob, &cleo});
    // Action 1 hands over the lead, 2 raises a member to duty 2, and 4 puts him out.
    auto change = [&](const Player& who, const Player& whom, const char* action) {
        return who.ask("EA", {id, whom.name, action, "1", who.name}).code;
    };
    for (const char* request : {"EG", "EH", "EI", "EJ"})
        EXPECT_EQ(bob.ask(request, {id, "x", "1"}).code, "E6");
    EXPECT_EQ(change(bob, cleo, "4"), "E6");
    EXPECT_EQ(change(ann, ann, "4"), "E6");
    EXPECT_EQ(change(ann, bob, "2"), "00");
    EXPECT_EQ(members(), "1Captain.Ann 2Captain.Bob 3Captain.Cleo");
    EXPECT_EQ(bob.ask("EG", {id}).code, "00");
    EXPECT_EQ(change(ann, cleo, "1"), "00");
    // There is one leader at a time: Ann drops to duty 2 as Cleo takes duty 1.
    EXPECT_EQ(members(), "1Captain.Cleo 2Captain.Ann 2Captain.Bob");
    EXPECT_EQ(change(ann, cleo, "4"), "E6");

    Ear ear(server, bob);
    const Player::Reply removed = cleo.ask("EA", {id, bob.name, "4", "1", cleo.name});
    EXPECT_EQ(AllianceMemberRecord::list(fieldsOf(removed)[0]).size(), 2u);
    EXPECT_EQ(fieldsOf(removed)[1], "2");
    EXPECT_EQ(ear.hear()[0], "9C");
    EXPECT_FALSE(membershipOf(bob).isInUnion());
    EXPECT_EQ(bob.ask("E8", {id}).code, "E4");
    EXPECT_EQ(change(cleo, bob, "2"), "EC") << "he has left";

    cleo.ask("E6", {id});
    EXPECT_EQ(members(), "1Captain.Ann") << "the next one leads";
    // Bob applies so that something is still pending when Ann, the last member, leaves. His
    // application must vanish along with the alliance.
    bob.ask("E4", {id, "1"});
    ann.ask("E6", {id});
    EXPECT_EQ(bob.ask("E2", {"Sharks"}).code, "E1") << "the last one took it with him";
    EXPECT_FALSE(membershipOf(bob).hasAppliedTo(id));
    const std::string former = id;
    found();
    EXPECT_NE(id, former) << "what was said and shared in one is not for the next";
}

TEST_F(Alliances, WriteTextsAndLetters) {
    found({&bob});
    EXPECT_EQ(ann.ask("EI", {id, "Come in!", "1"}).body, "Come in!");
    EXPECT_EQ(ann.ask("EI", {id, "Who is awake?\nFight!", "2"}).code, "00");
    for (const char* refused : {"100% ours", "What the fuck"})
        EXPECT_EQ(ann.ask("EI", {id, refused, "1"}).code, "CJ") << refused;
    // Cleo, an outsider, reads text 1 as it was before the refused ones. Text 2 turns up in the
    // members' view below.
    EXPECT_EQ(fieldsOf(cleo.ask("E3", {"Sharks", id}))[6], "Come in!");
    const std::vector<std::string> home = fieldsOf(bob.ask("E8", {id}));
    EXPECT_EQ(home[6] + '/' + home[9], "Come in!/Who is awake?\nFight!");
    Ear ear(server, bob);
    EXPECT_EQ(ann.ask("EJ", {id, ann.name, "Tonight", "Stage 3."}).code, "00");
    EXPECT_EQ(ear.hear()[0], "94");
    for (const auto& [player, list, party] : {std::tuple(&bob, "1", "Captain.Ann"), {&ann, "3", "Sharks"}})
        EXPECT_EQ(splitText(splitText(player->ask("F2", {list, "1"}).body, "*").at(1), "|")[3], party);
    // Long ones leave the mail boxes open.
    for (int letter = 0; letter < 4; ++letter)
        EXPECT_EQ(ann.ask("EJ", {id, ann.name, std::string(9'000, 't'), "Stage 4."}).code, "00");
    // Five letters, the first and four long ones, make seven pieces: one more stands before the
    // first asterisk and one after the last.
    EXPECT_EQ(splitText(bob.ask("F2", {"1", "1"}).body, "*").size(), 7u);
}

TEST_F(Alliances, GrowByGiftsAndStrengthenTheirMembers) {
    found({&bob});
    const std::string money = "1", oil = "3", itself = "0", attack = "9";
    EXPECT_EQ(ann.ask("EB", {id, "1", oil, "1"}).code, "EB") << "hits need level 4";
    EXPECT_EQ(ann.ask("EB", {id, attack, oil, "1"}).code, "00");
    EXPECT_EQ(ann.ask("EB", {id, attack, oil, "1"}).code, "00");
    ann.look();
    // Gifts of kind 1 are paid in the resource itself, and the two come to 450,000.
    EXPECT_EQ(ann.amount(GamePlayerResourcesInfo::Oil), 9'000'000 - 450'000);
    for (int gift = 3; gift <= 6; ++gift) EXPECT_EQ(ann.ask("EB", {id, attack, oil, "2"}).code, "00");
    EXPECT_EQ(ann.ask("EB", {id, attack, oil, "2"}).code, "17") << "six a day";
    ann.look();
    // Gifts of kind 2 are paid in diamonds, 90 for the four. The refused seventh costs nothing.
    EXPECT_EQ(ann.amount(GamePlayerResourcesInfo::Diamonds), 5'000 - 90);
    for (int gift = 1; gift <= 6; ++gift) bob.ask("EB", {id, attack, money, "2"});
    // Bob's seventh gift still goes through, as it names another goal and another resource than
    // his six before.
    const std::string given = bob.ask("EB", {id, itself, oil, "2"}).body;
    EXPECT_EQ(given.substr(58, 6), "010001") << "the alliance's level and experience";
    EXPECT_EQ(given.substr(58 + 66, 5), "00022");
    EXPECT_EQ(ann.ask("EK", {id}).body, given.substr(58, 66));
    // The 66 characters are six for the alliance itself and ten entries of six. Attack, entry 9,
    // begins at 6 + 8 * 6 = 54. Its 0002 are the points that remain of 42 once 40 have gone into a
    // level, and its 01 is that level.
    EXPECT_EQ(ann.ask("EK", {id}).body.substr(6 + 8 * 6, 6), "000201") << "42 points, and 40 for a level";

    // Cleo comes later, and her ships are stronger at once: in the login, and in what the server fights.
    const auto login = [&] { return splitText(cleo.ask("20", {cleo.id}).body, "&"); };
    EXPECT_EQ(login()[3], std::string(60, '0'));
    cleo.ask("E4", {id, "1"});
    ann.ask("EH", {id, cleo.name, "1", ann.name});
    // In the login the entries come without the alliance's own six characters, so attack lies at 8
    // * 6 = 48.
    EXPECT_EQ(login()[2] + login()[3].substr(48, 6), "01000201");
    GamePlayerFleet fleet;
    fleet.setDiverErurQuantity(1, 1, 5);
    const std::string fighter = cleo.ask("D2", {fleet.getQenStringFleetInfo(), "1"}).body.substr(5, 109);
    EXPECT_EQ(fighter.substr(0, 1) + fighter.substr(99, 6), "2001000");
    cleo.ask("E6", {id});
    EXPECT_EQ(login()[3], std::string(60, '0'));
}

// --- The elite challenge.

TEST_F(Alliances, WearAStageDownTogetherUntilItsBoxOpens) {
    found({&bob});
    EXPECT_EQ(stageOf(ann.ask("EC", {id}).body, 1), std::pair('0', 48));
    EXPECT_EQ(ann.ask("ED", {id, "1"}).code, "EG");
    const Player* fighters[] = {&ann, &bob};
    int left = 48, fights = 0;
    // The two take turns until the flag changes; the bound of ten ends the loop even if the stage
    // won't fall.
    for (char state = '0'; state == '0' && fights < 10; ++fights) {
        const Player& fighter = *fighters[fights % 2];
        const std::vector<std::string> fought = fieldsOf(attack(fighter, 1, fleetOf(1, {25, 25})));
        ASSERT_EQ(fought.size(), 6u);
        // Attacks are counted for each player: fights 0 and 1 give 1, fights 2 and 3 give 2.
        EXPECT_EQ(fought[0], std::to_string(fights / 2 + 1));
        const auto [next, ships] = stageOf(fought[3], 1);
        // If 48 ships went down to 20, this would be 28 / 2 = 14. The factor holds for stage 1,
        // which is fought here.
        EXPECT_EQ(fought[1], std::to_string((left - ships) / 2)) << "half the stage's number for each ship";
        EXPECT_EQ(fought[5], next == '0' ? "010000" : "010001");
        state = next, left = ships;
    }
    EXPECT_EQ(left, 0);
    EXPECT_GT(fights, 1) << "it took both";
    ann.look();
    EXPECT_EQ(ann.ships(1), 900) << "none is lost";
    EXPECT_EQ(ann.fleets.getPKShipQuantity(1), 0);
    EXPECT_EQ(ann.record.playerCommanderInfo.energy, 20);

    // A beaten stage takes no further attack, but the refusal still carries the state of the
    // stages, here in field 2.
    const Player::Reply late = attack(ann, 1, fleetOf(1, {25, 25}));
    EXPECT_EQ(late.code, "EJ");
    EXPECT_EQ(stageOf(fieldsOf(late).at(2), 1).first, '1');
    EXPECT_EQ(ann.ask("ED", {id, "1"}).code, "17") << "she has given nothing";
    for (int gift = 0; gift < 3; ++gift) ann.ask("EB", {id, "9", "1", "2"});
    // Counted after the gifts and before the box, so that the difference is the box's alone. The
    // second try, refused with EH, must add nothing.
    const int medals = ann.look().playerPropInfo.getPropQuantity_By_PropID(itemId::kMedal);
    EXPECT_EQ(fieldsOf(ann.ask("ED", {id, "1"})).size(), 2u);
    EXPECT_EQ(ann.ask("ED", {id, "1"}).code, "EH");
    EXPECT_EQ(ann.look().playerPropInfo.getPropQuantity_By_PropID(itemId::kMedal), medals + 1);
}

TEST_F(Alliances, BothAttackTheSameStageAtTheSameMoment) {
    found({&bob});
    // 540 ships, enough to beat the stage in a single attack, so that whichever comes second finds
    // it beaten.
    const std::string strong = fleetOf(5, {90, 90, 90, 90, 90, 90});
    Player::Reply first, second;
    std::thread one([&] { first = attack(ann, 2, strong); }), two([&] { second = attack(bob, 2, strong); });
    one.join();
    two.join();
    // Either thread may win. After the swap, first is the winner's reply, and the loser's must
    // show the stage as beaten with no ships left.
    if (first.code != "00") std::swap(first, second);
    EXPECT_EQ(first.code + second.code, "00EJ") << "who comes too late sees that it is beaten";
    EXPECT_EQ(stageOf(fieldsOf(second).at(2), 2), std::pair('1', 0));
    const std::vector<std::string> told = events();
    // Two attacks but one victory: a second such event would mean that the stage had been beaten
    // twice.
    EXPECT_EQ(std::count_if(told.begin(), told.end(),
                            [](const std::string& text) {
                                return text.ends_with("beaten stage 2 of the elite challenge.");
                            }),
              1);
}

// Whoever changes his alliance has the same day behind him. At midnight everything begins anew.
TEST_F(Alliances, ADaysLimitsHoldUntilMidnight) {
    found({&bob});
    for (int gift = 1; gift <= 6; ++gift) ann.ask("EB", {id, "9", "1", "2"});
    const std::string strong = fleetOf(5, {90, 90, 90, 90, 90, 90});
    // One attack on each of five stages uses up the day; the sixth below gets EK.
    for (int fight = 1; fight <= 5; ++fight) EXPECT_EQ(attack(ann, fight, strong).code, "00") << fight;
    EXPECT_EQ(ann.ask("ED", {id, "3"}).code, "00");
    ann.ask("E6", {id});
    ann.ask("E4", {id, "1"});
    // Bob is the one member left and so leads, which lets him take Ann in again.
    bob.ask("EH", {id, ann.name, "1", bob.name});
    EXPECT_EQ(ann.ask("EB", {id, "9", "1", "2"}).code, "17");
    EXPECT_EQ(attack(ann, 6, strong).code, "EK");
    EXPECT_EQ(ann.ask("ED", {id, "3"}).code, "EH");
    EXPECT_EQ(fieldsOf(ann.ask("E8", {id})).back(), "0") << "what she has given in all begins anew";

    server.stop();
    server.start({"--day", "1"});
    // A day later the stage has its 48 ships back, and below a gift is taken again, stage 3 can be
    // attacked once more and the flag of its opened box is cleared.
    EXPECT_EQ(stageOf(ann.ask("EC", {id}).body, 1), std::pair('0', 48));
    EXPECT_EQ(ann.ask("EB", {id, "0", "1", "2"}).code, "00");
    EXPECT_EQ(attack(ann, 3, strong).code, "00");
    EXPECT_EQ(membershipOf(ann).get_EliteGiftFlag(3), 0);
}

TEST_F(Alliances, AFoundingIsOneDeedWheneverTheServerEnds) {
    const int kills = killAtEveryWrite(
        server, {}, [&] { return ann.isAnswered("E5", {"Sharks"}); },
        [&] {
            // Has to come first, because it fetches the record that amount reads next. Membership,
            // price and name must agree after each restart: 8,500,000 and 00, or 9,000,000 and E1,
            // with no mixture.
            const bool isMember = membershipOf(ann).isInUnion();
            EXPECT_EQ(ann.amount(GamePlayerResourcesInfo::Money), isMember ? 8'500'000 : 9'000'000);
            EXPECT_EQ(bob.ask("E2", {"Sharks"}).code, isMember ? "00" : "E1");
        });
    // Makes sure that the founding was really cut short at several points, and didn't just get
    // through at the first try.
    EXPECT_GT(kills, 5);
}
