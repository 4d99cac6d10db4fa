#include <gmock/gmock.h>

#include <functional>

#include "engine/base/Log.h"
#include "engine/service/NotificationCentre.h"
#include "game/core/GameLockNotifyPool.h"
#include "game/core/Notifications.h"
#include "game/net/transport/GameNetMsgInfo.h"
#include "game/net/transport/GameNetMsgLong.h"
#include "game/net/transport/GameSysNotifyPool.h"

using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class Listener : public Object {
public:
    Listener() {
        for (const char* name : {"a", "b", notification::longMessage})
            NotificationCentre::sharedNotificationCentre()->addObserver(this, &Listener::hear, name);
    }
    void hear(const Payload& payload) {
        heard.push_back(payload);
        if (then) then();
    }
    std::vector<Payload> take() { return std::exchange(heard, {}); }

    std::vector<Payload> heard;
    std::function<void()> then;
};

// What all four queues share. The text holds everything that ever separated entries.
template <class Add, class Pump, class Clean>
void expectQueue(Add add, Pump pump, Clean clean) {
    auto listener = make<Listener>();
    const std::string typed = "hi|*Notify1*|b|*Notify2*|1|*Notify3*|2|*GNM1*|b|*GNM2*|3";
    add("a", "1");
    add("b", "2");
    add("a", typed);
    pump();
    EXPECT_THAT(listener->take(), ElementsAre("1", "2", typed));

    listener->then = [&] { add("a", "again"); };
    add("a", "once");
    pump();
    EXPECT_THAT(listener->take(), ElementsAre("once")) << "what a handler adds waits for the next run";
    listener->then = nullptr;
    pump();
    EXPECT_THAT(listener->take(), ElementsAre("again"));

    add("a", "forgotten");
    clean();
    log::take();
    pump();
    EXPECT_THAT(listener->take(), IsEmpty());
    EXPECT_THAT(log::take(), IsEmpty()) << "an empty queue is silent";
}

class Queues : public testing::Test {
protected:
    ~Queues() override { resetShared(); }
};

}  // namespace

TEST_F(Queues, KeepOrderAndTextsWhateverTheyHold) {
    auto* locks = GameLockNotifyPool::sharedGameLockNotifyPool();
    auto* notices = GameSysNotifyPool::sharedGameSysNotifyPool();
    auto* shorts = GameNetMsgInfo::sharedGameNetMsgInfo();
    auto* longs = GameNetMsgLong::sharedGameNetMsgLong();
    expectQueue([&](const char* name, const std::string& text) { locks->addNotifyMsg(name, text); },
                [&] { locks->msgSendscheduleUpdate(0); }, [&] { locks->cleanGameLockNotifyPool(); });
    expectQueue([&](const char* name, const std::string& text) { notices->addNotifyMsg(name, text); },
                [&] { notices->msgSendscheduleUpdate(0); }, [&] { notices->cleanGameSysNotifyPool(); });
    expectQueue([&](const char* name, const std::string& text) { shorts->addSysMsg(name, text); },
                [&] { shorts->msgSendscheduleUpdate(0); }, [&] { shorts->cleanGameNetMsgInfo(); });
    expectQueue([&](const char* name, const std::string& text) { longs->addSysMsg(name, text); },
                [&] { longs->msgSendscheduleUpdate(0); }, [&] { longs->cleanGameNetMsgLong(); });
}

TEST_F(Queues, BringEmptyTextsEachInItsWay) {
    auto listener = make<Listener>();
    GameLockNotifyPool::sharedGameLockNotifyPool()->addNotifyMsg("a", "");
    GameLockNotifyPool::sharedGameLockNotifyPool()->msgSendscheduleUpdate(0);
    EXPECT_THAT(listener->take(), IsEmpty());
    GameNetMsgInfo::sharedGameNetMsgInfo()->addSysMsg("a", "");
    GameNetMsgInfo::sharedGameNetMsgInfo()->msgSendscheduleUpdate(0);
    EXPECT_THAT(listener->take(), ElementsAre(""));
}

TEST_F(Queues, BringDictionariesWithoutTheirEmptyPairs) {
    auto listener = make<Listener>();
    auto* notices = GameSysNotifyPool::sharedGameSysNotifyPool();
    for (Payload payload : {Payload(Dict{{"_Net_TransType", "30"}, {"empty", ""}, {"", "nameless"}}),
                            Payload(Dict{{"empty", ""}}), Payload(Dict()), Payload(""), Payload()})
        notices->addNotifyMsg("a", payload);
    notices->addNotifyMsg("", "nobody");
    notices->msgSendscheduleUpdate(0);
    EXPECT_THAT(listener->take(), ElementsAre(Dict{{"_Net_TransType", "30"}}, "0", "0", "0"));
}

TEST_F(Queues, DropWhatWasGivenUpMeanwhileAndLogNoTypedText) {
    auto listener = make<Listener>();
    auto* results = GameNetMsgInfo::sharedGameNetMsgInfo();
    auto given = std::make_shared<NetSource>(1), kept = std::make_shared<NetSource>(2);
    log::take();
    results->addSysMsg("a", "secret", given);
    results->addSysMsg("a", "kept", kept);
    given->givenUp = true;
    results->msgSendscheduleUpdate(0);
    EXPECT_THAT(listener->take(), ElementsAre("kept"));
    EXPECT_THAT(log::take(), testing::Each(testing::Not(testing::HasSubstr("secret"))));
}

TEST_F(Queues, KeepTheNewestLinesOfAFlood) {
    auto listener = make<Listener>();
    auto* longs = GameNetMsgLong::sharedGameNetMsgLong();
    auto message = [](const char* id, int number) {
        return formatText("113000220270115080000%s00%02d", id, number);
    };
    longs->addSysMsg(notification::longMessage, message("94", 0));
    for (int line = 1; line <= 40; ++line) longs->addSysMsg(notification::longMessage, message("93", line));
    longs->msgSendscheduleUpdate(0);
    const std::vector<Payload> heard = listener->take();
    ASSERT_EQ(heard.size(), 32u);
    EXPECT_EQ(heard[0].text(), message("94", 0)) << "no line";
    EXPECT_EQ(heard[1].text(), message("93", 10));
    EXPECT_EQ(heard[31].text(), message("93", 40));
}
