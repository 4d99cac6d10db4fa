/*
 * Checks the timed jobs that GameSysMsgInfo keeps for a signed-in player: how they are added,
 * replaced and run, and how they become prompts, server requests and notices on the phone. A test
 * adds jobs directly or has the facade make them from the player's data, then calls pass(), which
 * moves the test clock and runs a single update. The effects are read from the ears, sent(),
 * notices and waiting(). The facade's m_bNetBusy decides whether a request goes out or is put off
 * as a later job, so tests set or clear it between steps.
 */
#include <algorithm>
#include <functional>
#include <map>

#include "engine/device/JavaBridge.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/net/FinishedWork.h"
#include "game/net/GameSysMsgInfo.h"
#include "localserver/PlayerRecordWriter.h"
#include "tests/support/SentMessages.h"

namespace {

constexpr const char* kTextToText = "(Ljava/lang/String;)Ljava/lang/String;";

// The timed jobs of a signed-in player, with a phone that keeps notices.
class Jobs : public SentMessagesTest {
protected:
    // Keeps the texts of one notification. A test can set then to act in the middle of a delivery,
    // after the text has been stored.
    struct Ear : Object {
        void hear(const Payload& payload) {
            texts.push_back(payload.text());
            if (then) then();
        }
        std::vector<std::string> texts;
        std::function<void()> then;
    };
    struct Notice {
        std::string text;
        long long seconds;
    };

    Jobs() {
        // The maps are members, so they are already filled when this body runs and can be
        // registered here.
        for (auto& [name, ear] : ears)
            NotificationCentre::sharedNotificationCentre()->addObserver(ear.get(), &Ear::hear, name);
        java::setStandIn("addLocalMsg", kTextToText, [this](const std::vector<std::string>& arguments) {
            // The text of the notice is the second field, its id the third and its delay the
            // fourth. A notice with a known id replaces the old one.
            const std::vector<std::string> fields = splitText(arguments[0], "|");
            EXPECT_EQ(fields.size(), 4u);
            notices[readNumber(fields[2])] = {fields[1], readLong(fields[3])};
            return java::Answer{};
        });
        java::setStandIn("delLocalMsg", kTextToText, [this](const std::vector<std::string>& arguments) {
            // One call may cancel several notices, with their ids parted by bars.
            for (const std::string& id : splitText(arguments[0], "|")) notices.erase(readNumber(id));
            return java::Answer{};
        });
    }
    ~Jobs() override {
        java::setStandIn("addLocalMsg", kTextToText, nullptr);
        java::setStandIn("delLocalMsg", kTextToText, nullptr);
    }

    // The jobs that wait as "id+seconds", in the order of their time.
    std::string waiting() const {
        // Sorts a copy, because tests also look into m_pJobs by position. The stable sort keeps
        // jobs of the same second in their queue order.
        std::vector<SysMsgJob> sorted = jobs.m_pJobs;
        std::stable_sort(sorted.begin(), sorted.end(),
                         [](const SysMsgJob& a, const SysMsgJob& b) { return a.time < b.time; });
        std::vector<std::string> texts;
        for (const SysMsgJob& job : sorted)
            texts.push_back(formatText("%s+%d", job.msgID, job.time - clock::now()));
        return joinText(texts, " ");
    }
    // The clock jumps in one go and a single update follows, so all jobs that fell due in between
    // meet in the same run. A job added with a delay of 0 is run by pass(1).
    void pass(long long seconds) {
        clock::advance(seconds);
        jobs.msgSendscheduleUpdate(0);
    }
    // Empties the ear as it reads, so each check sees only what is new. A name without an ear
    // throws.
    std::vector<std::string> take(const std::string& name) { return std::exchange(ears.at(name)->texts, {}); }

    GameSysMsgInfo& jobs = *GameSysMsgInfo::sharedGameSysMsgInfo();
    std::map<std::string, Ref<Ear>> ears = {{notification::mainPrompt, make<Ear>()},
                                            {notification::mainGuide, make<Ear>()},
                                            {"_NetNotify_Input_chat", make<Ear>()}};
    std::map<int, Notice> notices;  // of the phone, by id
};

TEST_F(Jobs, SomeExistOnceAndTakeThePlaceOfTheOld) {
    jobs.addSysMsg(jobId::settleBuildings, "", "", 5);
    jobs.addSysMsg(jobId::fetchPlayer, "1", "", 9);
    jobs.addSysMsg(jobId::passTypedText, "a", "x", 20);
    jobs.addSysMsg(jobId::passTypedText, "b", "x", 20);
    jobs.addSysMsg(jobId::fetchPlayer, "2", "", 5);
    // The delays don't all read back alike: fetchPlayer added for 5 waits 6 seconds,
    // settleBuildings added for 5 waits 5. The typed text may wait twice, while the second
    // fetchPlayer has ousted the first.
    EXPECT_EQ(waiting(), "34+5 22+6 2001+21 2001+21");
    // The new job stands at the old one's position in the queue, not at its end.
    EXPECT_EQ(jobs.m_pJobs[1].data, "2");
    // Deletes both jobs with this id, not just the first.
    jobs.deleteSysMsg(jobId::passTypedText);
    EXPECT_EQ(waiting(), "34+5 22+6");
}

TEST_F(Jobs, FinishedWorkIsToldOnceAndSettledWhenTheLineIsFree) {
    const struct {
        // The id of the finished work, the job that waits while the line is busy, and the start of
        // the request sent in the end. Buildings and items share 34, ships and research share 36,
        // while 26 and 22 repeat themselves after 2 seconds.
        const char *id, *retry, *sent;
    } cases[] = {{"705", "34+5", "34"}, {"613", "34+5", "34"}, {"112", "36+5", "36"}, {"528", "36+5", "36"},
                 {"401", "36+5", "36"}, {"26", "26+2", "26"},  {"22", "22+2", "22"}};
    for (const auto& each : cases) {
        SCOPED_TRACE(each.id);
        facade.m_bNetBusy = true;
        jobs.addSysMsg(each.id, "4", "Done", 0);
        pass(1);
        EXPECT_EQ(take(notification::mainPrompt), std::vector<std::string>{"Done"});
        EXPECT_EQ(waiting(), each.retry);
        // A job at +5 is not yet due here and goes out after the 3 seconds below. One at +2 is due
        // now, finds the line busy and is put off again, so it also goes out below.
        pass(2);
        facade.m_bNetBusy = false;
        pass(3);
        // The put-off job carries no prompt, so the player isn't told twice.
        EXPECT_TRUE(take(notification::mainPrompt).empty());
        EXPECT_EQ(sent().substr(0, 2), each.sent);
        EXPECT_EQ(waiting(), "");
    }
}

TEST_F(Jobs, WorkThatEndsTogetherIsSettledByOneRequestOfEachKind) {
    for (const char* id : {"101", "205", "402", "705", "706"}) jobs.addSysMsg(id, "4", "", 0);
    pass(1);
    EXPECT_EQ(sent().substr(0, 2), "34");
    // The first request occupies the line. What remains shrinks to one job of each kind: the three
    // of kind 36 wait as one.
    EXPECT_EQ(waiting(), "34+5 36+5");
}

TEST_F(Jobs, TheLineCheckNeverEnds) {
    facade.m_bInGame = false;  // where the player record comes every minute, too
    jobs.addSysMsg(jobId::checkLine, "", "", 0);
    for (int minute = 0; minute < 3; ++minute) {
        // The first check is due after a second; each run then adds the next one for 60 seconds
        // later.
        pass(minute ? 60 : 1);
        EXPECT_EQ(sent(), "27|A123456789|101");
        EXPECT_EQ(waiting(), "27+60");
        // Takes the place of the server's answer, which would otherwise be awaited before the next
        // check.
        facade.m_bNetBusy = false;
    }
}

TEST_F(Jobs, ARequestOfTheirOwnLeavesTheScreensTheirArguments) {
    facade.m_iTransArg1 = 7;
    jobs.addSysMsg(jobId::fetchAlarms, "", "", 0);
    pass(1);
    // The request gets arguments of its own, so the 7 that a screen left in the facade neither
    // travels with it nor is overwritten.
    EXPECT_EQ(arguments().m_iTransArg1, 0);
    EXPECT_EQ(facade.m_iTransArg1, 7);
}

TEST_F(Jobs, NewLevelsTellWhatTheyOpen) {
    auto text = [](const char* key) { return gameText(key) + "! "; };
    const std::string tens = text("command_finish_tip_x10"), twos = text("command_finish_tip_x2");
    auto ship = [](const char* key) { return gameText("shipyard_finish_tip", gameText(key)) + "! "; };
    // Tips can add up: level 6 has a text of its own plus the one for two, 10 has those for ten
    // and for two, 50 only the one for ten, and 60 only its own. Level 9, or another building at
    // level 10, has none.
    const struct {
        const char *id, *level;
        std::string tip;
    } cases[] = {
        {"701", "3", text("command_finish_tip_3")},
        {"701", "6", text("command_finish_tip_6") + twos},
        {"701", "10", tens + twos},
        {"701", "50", tens},
        {"701", "60", text("command_finish_tip_60")},
        {"701", "9", ""},
        {"702", "10", ""},
        {"711", "13", ship("sample_ship_name_a2")},
        {"711", "58", ship("sample_ship_name_d5")},
        {"711", "59", ""},
        {"712", "7", ""},  // the other shipyard is further
        {"711", "10", ""},
    };
    player.playerBuildingInfo.setLevel(11, 13);  // as a record says that comes just before
    player.playerBuildingInfo.setLevel(12, 10);
    for (const auto& each : cases) {
        SCOPED_TRACE(std::string(each.id) + " " + each.level);
        // Each case counts the chat entries from zero.
        player.m_arrWorldChat.clear();
        jobs.addSysMsg(each.id, each.level, "Built", 0);
        pass(1);
        // The prompt stays bare; the tip goes into the last of the 13 fields of a chat entry, and
        // one guide notification announces it.
        EXPECT_EQ(take(notification::mainPrompt)[0], "Built") << "the adjutant tells the rest";
        EXPECT_EQ(take(notification::mainGuide).size(), each.tip.empty() ? 0u : 1u);
        ASSERT_EQ(player.m_arrWorldChat.size(), each.tip.empty() ? 0u : 1u);
        if (!each.tip.empty()) {
            ASSERT_EQ(player.m_arrWorldChat[0].size(), 13u);
            EXPECT_EQ(player.m_arrWorldChat[0][12], each.tip);
        }
    }
    facade.m_iGuideStep = 20;  // she leads a new player
    jobs.addSysMsg("701", "3", "Built", 0);
    pass(1);
    // While the guide is running, the tip is joined to the prompt instead, and no guide
    // notification is sent.
    EXPECT_EQ(take(notification::mainPrompt)[0], "Built!!!  " + text("command_finish_tip_3"));
    EXPECT_TRUE(take(notification::mainGuide).empty());
}

TEST_F(Jobs, WhatWasDueLongBeforeTheReturnOnlyShowsItsPrompt) {
    jobs.addSysMsg("705", "4", "Late", 0);
    // The job is due at now + 1, so this return comes exactly 60 seconds after it, which is
    // already too late for a request. The second job misses that limit by one second (59) and is
    // still settled.
    jobs.m_lForegroundTime = clock::now() + 1 + 60;
    pass(100);
    EXPECT_EQ(take(notification::mainPrompt).size(), 1u);
    EXPECT_EQ(sent(), "");
    jobs.addSysMsg("705", "4", "In time", 0);
    jobs.m_lForegroundTime = clock::now() + 1 + 59;
    pass(100);
    EXPECT_EQ(sent().substr(0, 2), "34");
}

TEST_F(Jobs, WhoeverHearsOfOneMayAddAndDeleteOthers) {
    Ear& screen = *ears.at("_NetNotify_Input_chat");
    screen.then = [this] {
        // 705 was added first, yet it must not have had its turn when the typed text is told, or
        // its prompt would be heard below.
        jobs.deleteSysMsg("705");  // due in the same run
        jobs.addSysMsg(jobId::settleShips, "", "", 5);
    };
    jobs.addSysMsg("705", "4", "Gone", 0);
    jobs.addSysMsg(jobId::passTypedText, "Hello", "_NetNotify_Input_chat", 0);
    pass(1);
    EXPECT_EQ(screen.texts, std::vector<std::string>{"Hello"});
    EXPECT_TRUE(take(notification::mainPrompt).empty());
    EXPECT_EQ(waiting(), "36+6");
}

TEST_F(Jobs, RunningWorkHasAJobAndANotice) {
    GamePlayerWorkingInfo& work = player.playerWorkingInfo;
    // The first number of a slot is added to a base of its kind and the last is the seconds left:
    // building 2 with 100 seconds becomes "702+101", research 26 becomes 426 and item 13 becomes
    // 613.
    work.buildings[0] = {2, 0, 100};
    work.buildings[1] = {-1, 0, 100};  // of a broken record
    work.research[0] = {26, 0, 200};
    work.items[0] = {13, 1, 300};
    // The lines use bases 100, 200, 300 and then 500, because 400 belongs to research. Hence 128,
    // 228, 328 and 528 for the same ship.
    for (int line = 0; line < 4; ++line) work.shipLines[line][0] = {28, 5, 400 + line};
    work.shipLines[0][1] = {3, 5, 0};  // waits for its turn
    facade.UsermakeMassage();
    EXPECT_EQ(waiting(), "702+101 426+201 613+301 128+401 228+402 328+403 528+404");
    EXPECT_TRUE(notices.empty());  // the player does not want them
    // The prompt names the level being reached, one above the present one.
    EXPECT_EQ(jobs.m_pJobs[0].msgContent, gameText("promptBuildFinish", gameText("sample_build_name_05"),
                                                   player.playerBuildingInfo.levelOf(2) + 1));

    jobs.addSysMsg(jobId::fetchFleets, "", "", 7);
    jobs.addSysMsg("801", "", "", 8);
    player.m_C_PlayerConfigInfo.set_m_iComplete_Building_Notification(1);
    // Clears only the jobs of running work; the fleet jobs 80 and 801 stay, and so stand first in
    // the queue afterwards.
    facade.UsercleanAllMassage();
    EXPECT_EQ(waiting(), "80+8 801+9");
    clock::advance(50);  // what is left counts from the record
    facade.UsermakeMassage();
    // One setting brings notices for all seven works, not just the building.
    EXPECT_EQ(notices.size(), 7u);
    // The record said 100 seconds and 50 have passed since, so 50 are left.
    EXPECT_EQ(notices[702].seconds, 50);
    EXPECT_EQ(notices[702].text, jobs.m_pJobs[2].msgContent);
    facade.UsercleanAllMassage();
    EXPECT_TRUE(notices.empty());
}

// Whatever brings the record at that moment: an order, a refresh, the end of other work.
TEST_F(Jobs, WorkIsToldThoughAPlayerRecordKnowsSoonerThatItIsOver) {
    PlayerRecord later;
    const auto record = [&] { return PlayerRecordWriter(later, true).record(); };
    const std::string done = finishedWorkText('6', 4);
    const struct {
        // The reply's code, the seconds gone by when it comes, the seconds its record still
        // leaves, and whether the end is told.
        const char* reply;
        int after, left;
        bool isTold;
    } cases[] = {{"50", 10, 0, true}, {"22", 9, 0, true},  {"22", 9, 1, false},
                 {"61", 5, 0, false}, {"62", 9, 0, false}, {"22", 10, 600, true}};
    // The item's job was made for 10 seconds. An empty slot at second 9 counts as finished after
    // reply 22 but not after 62, and with 1 second left nothing is told yet. New work of 600
    // seconds in the slot doesn't hide the end of the old.
    for (const auto& [reply, after, left, isTold] : cases) {
        SCOPED_TRACE(testing::Message() << reply << " after " << after << ", left " << left);
        // The cases share one job list, so each must start with an empty one.
        jobs.cleanGameSysMsgInfo();
        player.m_lParseTime = clock::now();
        player.playerWorkingInfo.items[0] = {4, 1, 10};
        facade.UsermakeMassage();
        // No update runs after this, so a prompt can only come from handling the reply.
        clock::advance(after);
        later.playerWorkingInfo.items[0] = left ? ProductionQueueSlot{4, 1, left} : ProductionQueueSlot();
        ASSERT_EQ(answer(record(), "00", reply), "00");
        EXPECT_EQ(take(notification::mainPrompt),
                  isTold ? std::vector<std::string>{done} : std::vector<std::string>());
    }
}

TEST_F(Jobs, EnergyAndDefenceComeBackPointByPoint) {
    GamePlayerCommanderInfo& commander = player.playerCommanderInfo;
    player.m_C_PlayerConfigInfo.set_m_iEnergy_Full_Notification(1);
    commander.energyTimer = 600;
    commander.energy = 10;
    facade.UsermakePowerMassage();
    // Ten points are missing to 20: the first comes in 600 seconds and the other nine take 1800
    // each, so 600 + 9 * 1800 = 16800. With 18 points below it is 600 + 1800 = 2400.
    EXPECT_EQ(notices[1100].seconds, 16800);
    facade.UsercleanPowerMassage();
    EXPECT_TRUE(notices.empty());

    commander.energy = 18;
    commander.defenceLevel = 5;
    commander.defencePoints = 4;
    commander.defenceTimer = 1000;
    facade.UsermakePowerMassage();
    EXPECT_EQ(notices[1100].seconds, 2400);
    EXPECT_EQ(waiting(), "1101+601 1102+1001");
    // Drops what was heard so far, so that the point gained next accounts for the single message.
    heard.clear();
    pass(601);
    EXPECT_EQ(commander.energy, 19);
    ASSERT_EQ(heard.size(), 1u);
    EXPECT_EQ(heard[0].second.dict().get("_Net_TransType"), "B0");
    pass(1801);
    EXPECT_EQ(commander.energy, 20);
    EXPECT_EQ(commander.defencePoints, 5);
    // Energy has reached 20 and defence 5, so neither adds a job for a further point.
    EXPECT_EQ(waiting(), "");
    facade.UsercleanPowerMassage();
    facade.UsermakePowerMassage();
    EXPECT_EQ(notices[1100].seconds, 3600);
}

TEST_F(Jobs, FleetsAreAwaited) {
    player.m_lUpdateTime = 5'000'000;  // the server's clock is another one
    // Start and sailing time are chosen so that exactly the given seconds remain at the time of
    // the record; a negative number means the fleet is overdue.
    auto sail = [&](int kind, int remaining) {
        GamePlayerFleet fleet;
        fleet.set_FleetID(std::string_view("4711"));
        fleet.m_iPKType = kind;
        fleet.lStartTime = player.m_lUpdateTime - 1000;
        fleet.m_iSailingTime = 1000 + remaining;
        player.m_C_PlayerShipInfoPK.m_iMaxFleets = 7;
        ASSERT_EQ(player.m_C_PlayerShipInfoPK.addOneFleet(fleet), 0);
    };
    sail(1, 100);
    sail(3, 100);
    sail(5, 200);
    sail(4, -31);
    sail(2, -30);
    sail(6, -40);
    clock::advance(10);
    facade.UsermakeShipMassage();
    // Of the 100 seconds 10 have passed and 5 are added on top, which gives 95, and likewise 195
    // from 200. The two fleets due together need only one job, and the overdue ones get none here.
    EXPECT_EQ(waiting(), "801+95 803+195");
    EXPECT_EQ(jobs.m_pJobs[0].msgContent, "null");
    EXPECT_EQ(jobs.m_pJobs[1].msgContent, gameText("promptFleetBackHome"));
    facade.UsercleanShipAllMassage();
    EXPECT_EQ(waiting(), "");

    facade.m_iFollowStep = 1;  // the player is entering the game
    facade.UsermakeShipMassage();
    // The overdue fleets of kinds 4 and 6 now get jobs 904 and 906, five seconds apart. The one
    // only 30 seconds late gets none.
    EXPECT_EQ(waiting(), "904+6 906+11 801+95 803+195") << "the line carries one request at a time";
    const auto overdue = std::find_if(jobs.m_pJobs.begin(), jobs.m_pJobs.end(),
                                      [](const SysMsgJob& job) { return job.msgID == "904"; });
    // The job carries the fleet's kind as data and its id as content, which is what the check
    // before settling needs.
    EXPECT_EQ(overdue->data, "4");
    EXPECT_EQ(overdue->msgContent, "4711");
}

TEST_F(Jobs, FleetsAreFetchedWhenTheyAreDue) {
    jobs.addSysMsg("802", "fleet", "Back in port", 0);
    facade.m_bNetBusy = true;
    pass(1);
    EXPECT_EQ(take(notification::mainPrompt).size(), 1u);
    // The busy line turns the arrival into a job for fetching the fleets; the prompt has been
    // shown regardless.
    EXPECT_EQ(waiting(), "80+5");
    facade.m_bNetBusy = false;
    pass(5);
    EXPECT_EQ(sent().substr(0, 2), "80");
    EXPECT_EQ(facade.m_iFleetHomeFlag, 1);

    // An overdue one is settled only as long as its kind is still the same.
    GamePlayerFleet fleet;
    fleet.set_FleetID(std::string_view("4711"));
    fleet.m_iPKType = 4;
    ASSERT_EQ(player.m_C_PlayerShipInfoPK.addOneFleet(fleet), 0);
    facade.m_iTransArg1 = 4;
    for (const char* kind : {"5", "4"}) {
        // Frees the line in both rounds, so that the kind alone decides whether a request goes
        // out.
        facade.m_bNetBusy = false;
        jobs.addSysMsg("901", kind, "4711", 0);
        pass(1);
        EXPECT_EQ(sent(), *kind == '4' ? "82|A123456789|4711|4" : "");
    }
}

}  // namespace
