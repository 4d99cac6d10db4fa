/*
 * Drives the channel SDK wrapper, its payment front end, the push helper, the download opener and
 * the desktop text input, with a scriptable local channel in place of a real one. A test sets
 * fields of localChannel() or buildSettings(), calls through sdk() or game(), and compares the log
 * lines and notifications that come out. Where a result is due on a later frame, the stage has to
 * be stepped before the listener holds it. Where log lines are compared, log::take() runs first so
 * that lines from the setup don't count.
 */
#include <gmock/gmock.h>

#include <chrono>
#include <thread>

#include "engine/base/Log.h"
#include "engine/device/ChannelAgent.h"
#include "engine/device/JavaBridge.h"
#include "engine/service/NotificationCentre.h"
#include "engine/widget/ControlButton.h"
#include "engine/widget/EditBox.h"
#include "game/core/BuildSettings.h"
#include "game/core/GameChannelPayment_ChannelSDK.h"
#include "game/core/GameChannelSDKHelper.h"
#include "game/core/GameChannelSDKPushHelper.h"
#include "game/core/HelperX.h"
#include "game/core/Notifications.h"
#include "game/net/transport/GameInputUILogic.h"
#include "game/net/transport/GameNetMsgInfo.h"
#include "tests/support/MainThreadEar.h"
#include "tests/support/Stage.h"

using channel::localChannel;
using testing::Contains;
using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;

namespace {

// stage_ is declared before listener_, so it is built first and destroyed last; the fixture lets
// go of its listener while the stage still exists.
class ChannelSdk : public testing::Test {
protected:
    // The settings are shared by the whole process. Without this reset, the download hosts set in
    // one test would still be in force in the next.
    ~ChannelSdk() override { buildSettings() = BuildSettings(); }

    static GameChannelSDKHelper& sdk() { return *GameChannelSDKHelper::sharedGameChannelSDKHelper(); }
    static GameChannelPayment_ChannelSDK& game() {
        return *GameChannelPayment_ChannelSDK::sharedGameChannelPayment_ChannelSDK();
    }
    // What the next frames bring.
    std::vector<std::string> heard() {
        // Results wait for a frame, so one short step runs before the listener is drained. Call
        // listener_->take() directly to check what has arrived without a frame.
        stage_.step(0.05f);
        return listener_->take();
    }

    Stage stage_;
    Ref<MainThreadEar> listener_ = make<MainThreadEar>(std::initializer_list<const char*>{
        notification::channelAction, notification::channelPayment, notification::inputValue});
};

using TypedText = ChannelSdk;

}  // namespace

TEST_F(ChannelSdk, NamesTheChannelAndItsProducts) {
    localChannel().channelId = "X";
    EXPECT_EQ(game().channelSDK_GetChannelID(), "8X");
    // The id "8X" from above returns inside each product key. Each entry ends in ",*", the last
    // one too, so splitting at asterisks leaves an empty piece at the end.
    EXPECT_EQ(game().channelSDK_GetProductList(),
              "vlmr.8X.p01,50个水晶,￥6.00,0,*vlmr.8X.p02,160个水晶,￥18.00,5,*"
              "vlmr.8X.p03,460个水晶,￥50.00,10,*vlmr.8X.p04,960个水晶,￥98.00,15,*"
              "vlmr.8X.p05,3420个水晶,￥328.00,20,*vlmr.8X.p06,8400个水晶,￥648.00,35,*");
}

TEST_F(ChannelSdk, TurnsResultsIntoNotificationsOfTheMainThread) {
    // Gets the shared instance before the log is emptied and the thread starts, so that a first
    // access can't add to what is counted below.
    sdk();
    log::take();
    std::thread([] {
        // Both loops run past the codes that mean something: the 19 action codes give 16
        // notifications and the 10 payment codes give 6, so the rest must pass silently.
        for (int code = -1; code <= 17; ++code) sdk().onActionResult(code, "");
        for (int code = -1; code <= 8; ++code) sdk().onPayResult(code, "");
    }).join();
    // The thread has been joined, so an empty listener means that the results are queued for a
    // frame, not that they are still being produced.
    EXPECT_THAT(listener_->take(), IsEmpty());
    const auto lines = log::take();
    EXPECT_EQ(std::count(lines.begin(), lines.end(), "切换账号成功回调"), 2);
    EXPECT_THAT(lines, Contains("error login: fail").Times(1));

    std::vector<std::string> expected;
    // The order is that of the ascending codes, not of the names, which is why 06 comes before 05.
    for (const char* number :
         {"01", "02", "03", "04", "06", "05", "07", "08", "09", "10", "11", "12", "13", "14", "15", "16"})
        expected.push_back(std::string("CHANNELSDK_A") + number);
    for (const char* number : {"01", "02", "03", "04", "05", "06"})
        expected.push_back(std::string("CHANNELSDK_P") + number);
    EXPECT_EQ(heard(), expected);
}

TEST_F(ChannelSdk, SignsAPlayerInAnewAsTheChannelCan) {
    sdk().initPlugins();
    // With a player the id is longer: "80001localplayer" below has 16 characters. Ten or fewer
    // therefore means that the user's part is absent.
    EXPECT_LE(HelperX::getGameID().size(), 10u) << "nobody is signed in";
    // The same call takes three routes here: a login while nobody is signed in (A03 after a
    // frame), a plain success when somebody is (A03 without a frame), and an account switch once
    // the channel lists "accountSwitch" (A15).
    game().channelSDK_ReLogin();
    EXPECT_THAT(heard(), ElementsAre("CHANNELSDK_A03"));
    EXPECT_EQ(HelperX::getGameID(), "80001localplayer");

    game().channelSDK_ReLogin();
    EXPECT_THAT(listener_->take(), ElementsAre("CHANNELSDK_A03")) << "at once";
    localChannel().functions.push_back("accountSwitch");
    game().channelSDK_ReLogin();
    EXPECT_THAT(heard(), ElementsAre("CHANNELSDK_A15"));

    game().channelSDK_Logout();
    EXPECT_THAT(heard(), ElementsAre("CHANNELSDK_A07"));
    localChannel().loginResult = channel::UserResult::LoginCancelled;
    // The first 0.05 seconds are too short for ten frames. After 0.2 more, and the 0.05 that
    // heard() adds, the cancelled login has come through.
    localChannel().delayFrames = 10;
    game().channelSDK_ReLogin();
    EXPECT_THAT(heard(), IsEmpty());
    stage_.step(0.2f);
    EXPECT_THAT(heard(), ElementsAre("CHANNELSDK_A05"));
    EXPECT_FALSE(sdk().isLogined());
}

TEST_F(ChannelSdk, AsksThePluginOnlyForWhatItSupports) {
    localChannel().functions = {"exit", "showToolBar"};
    // The front end takes flag names of its own and answers from the channel's function list. The
    // channel's own word "exit" is not a flag, so it is refused although the function is listed.
    EXPECT_TRUE(game().channelSDK_GetSupportFunctionFlag("_GameChannelSDK_FlagType_ExitGame"));
    EXPECT_FALSE(game().channelSDK_GetSupportFunctionFlag("_GameChannelSDK_FlagType_Logout"));
    EXPECT_FALSE(game().channelSDK_GetSupportFunctionFlag("exit"));
    log::take();
    sdk().showToolBar(3);
    sdk().destroySDK();
    // showToolBar is listed and reaches the plugin, while destroy is not and ends in the "Not
    // found" line. The spelling there is the logged one and has to match.
    EXPECT_THAT(log::take(), ElementsAre("Channel SDK...showToolBar", "showToolBar 3",
                                         "Channel SDK...destroy", "Not found destory"));
    game().channelSDK_ExitGame();
    EXPECT_THAT(log::take(), Contains("exit"));

    localChannel().hasUserPlugin = false;
    sdk().hideToolBar();
    EXPECT_THAT(log::take(), ElementsAre("Channel SDK...hideToolBar"));
    // "FF" is the user id when there is no plugin to ask, whereas the player id is then empty.
    EXPECT_EQ(sdk().getUserId(), "FF");
    EXPECT_EQ(sdk().getGamePlayerID(), "");
    // "exit" is still in the function list from above, so it is the absent plugin that makes this
    // false.
    EXPECT_FALSE(sdk().isSupportFunction("exit"));
}

TEST_F(ChannelSdk, PaysThroughTheOnlyPaymentPlugin) {
    const Dict order{{"Product_Id", "vlmr.80001.p01"}, {"EXT", "77"}, {"surplus", "1"}};
    sdk().initPlugins();
    // The plugins are not initialised again inside the loop, so the new count takes effect at the
    // payment itself. The pay event is logged each time, but an order and its single notification
    // follow only when there is exactly one plugin.
    for (int plugins : {0, 2, 1}) {
        localChannel().paymentPlugins = plugins;
        log::take();
        game().channelSDK_PayProduct(order);
        const auto lines = log::take();
        EXPECT_THAT(lines, Contains("event pay, 10 details"));
        EXPECT_THAT(lines, Contains("pay for vlmr.80001.p01, order 77").Times(plugins == 1 ? 1 : 0));
        EXPECT_EQ(heard().size(), plugins == 1 ? 1u : 0u);
    }
}

TEST_F(ChannelSdk, HearsTheAgentsOwnThread) {
    localChannel().fromOwnThread = true;
    sdk().initPlugins();
    sdk().login();
    std::vector<std::string> results;
    // The result comes from a real thread, so its frame can't be foretold. The loop stops at the
    // first result and gives up after 5000 rounds, so a lost result fails the test instead of
    // hanging it.
    for (int i = 0; i < 5000 && results.empty(); ++i) {
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
        results = heard();
    }
    EXPECT_THAT(results, ElementsAre("CHANNELSDK_A03"));
}

TEST_F(ChannelSdk, LoadsItsPluginsAgainAfterTheGameWasClosed) {
    sdk().initPlugins();
    game().channelSDK_CloseGame();
    // Closing the game drops the signed-in user, and the id falls back to "FF" until the plugins
    // are loaded again.
    EXPECT_EQ(sdk().getUserId(), "FF");
    sdk().initPlugins();
    sdk().login();
    EXPECT_THAT(heard(), ElementsAre("CHANNELSDK_A03"));
}

TEST_F(ChannelSdk, LogsNoCredentialsAndNoIds) {
    log::take();
    sdk().initPlugins();
    sdk().login();
    HelperX::getGameID();
    const std::string address = HelperX::getMacAddress();
    // Every string contains the empty one, and a very short address could turn up by chance, so
    // the length is settled before the search.
    ASSERT_GT(address.size(), 9u);
    const BuildSettings& settings = buildSettings();
    const auto lines = log::take();
    for (const std::string& secret : {settings.channelKey, settings.channelSecret, settings.channelPrivateKey,
                                      localChannel().userId, address})
        EXPECT_THAT(lines, Each(Not(HasSubstr(secret))));
}

TEST_F(ChannelSdk, PassesPushTagsOnAsAList) {
    sdk();
    log::take();
    GameChannelSDKPushHelper::sharedGameChannelSDKPushHelper()->setTags("A007|sharks");
    EXPECT_THAT(log::take(), Contains("push tags A007, sharks"));
    // The push result is logged only after a frame, separately from the line written during the
    // call.
    stage_.step();
    EXPECT_THAT(log::take(), Contains("ChannelSDK_Push:[0][push tags A007, sharks]"));
}

TEST_F(ChannelSdk, OpensDownloadsOfTrustedHostsOnly) {
    std::vector<std::string> opened;
    java::setStandIn("download", "(Ljava/lang/String;)Z", [&](const std::vector<std::string>& arguments) {
        opened.push_back(arguments.front());
        return java::Answer{.text = "", .truth = true};
    });
    buildSettings().downloadHosts = {"game.example"};
    // An address needs both https and a host equal to the listed one. The refused ones have
    // another scheme, a longer host that merely begins with the name, or the name before an @ or
    // in the path.
    for (const char* address :
         {"https://game.example/next?v=2", "https://game.example", "", "http://game.example/next",
          "https://game.example.evil/", "https://game.example@evil/", "https://evil/game.example",
          "file:///etc/passwd"})
        HelperX::openDownLoadURL(address);
    EXPECT_THAT(opened, ElementsAre("https://game.example/next?v=2", "https://game.example"));

    // This also ends the lambda's hold on the local vector. Without a method behind it, the call
    // leaves only a log line.
    java::setStandIn("download", "(Ljava/lang/String;)Z", nullptr);
    log::take();
    HelperX::openDownLoadURL("https://game.example");
    EXPECT_THAT(log::take(), Contains("JNI:此函数channelSDK_JNI_Download不存在"));
}

// --- The desktop's text input

TEST_F(TypedText, AnswersOnceHoweverItEnds) {
    // Runs the update that hands on the typed text by hand, then drains the listener.
    auto typed = [&] {
        GameNetMsgInfo::sharedGameNetMsgInfo()->msgSendscheduleUpdate(0);
        return listener_->take();
    };
    const std::string old = "old|*GNM1*|";
    // Each answer is the "0001" passed in, followed directly by the text. Ending or tapping beside
    // the line keeps "new", cancelling or changing the scene gives the old text back, and an
    // emptied line leaves the bare "0001".
    const std::vector<std::pair<std::function<void()>, std::string>> endings = {
        {[] { EditBox::edited()->endEditing(); }, "0001" + old + "new"},
        {[&] {
             stage_.tap({320, 100});
         },
         "0001" + old + "new"},
        {[] { EditBox::edited()->cancelEditing(); }, "0001" + old},
        {[&] { stage_.run(Scene::create()); }, "0001" + old},
        {[] {
             while (!EditBox::edited()->text().empty()) EditBox::edited()->deleteBackward();
             EditBox::edited()->endEditing();
         },
         "0001"},
    };
    for (const auto& [end, expected] : endings) {
        GameInputUILogic::sharedGameInputUILogic()->showOSInputView({}, "0001", old, true);
        stage_.step();
        // Fatal, because the next lines use the edit box without a check.
        ASSERT_TRUE(EditBox::edited());
        EditBox::edited()->insert("new");
        EXPECT_THAT(typed(), IsEmpty());
        end();
        stage_.step();
        EXPECT_THAT(typed(), ElementsAre(expected));
        EXPECT_EQ(EditBox::edited(), nullptr);
        EXPECT_THAT(stage_.scene()->children(), IsEmpty());
    }
}

TEST_F(TypedText, ATapIntoTheLineReachesNothingBehindIt) {
    struct Behind : ControlButton {
        void tapped(Node*, int) { ADD_FAILURE() << "a button behind the line was tapped"; }
    };
    auto behind = stage_.add(engine::create<Behind>());
    behind->setPreferredSize({640, 1136});
    behind->setPosition(320, 568);
    behind->setTouchPriority(-18);
    behind->addTarget(behind.get(), &Behind::tapped, ControlEvent::TouchUpInside);
    GameInputUILogic::sharedGameInputUILogic()->showOSInputView({}, "0001", "", true);
    stage_.step();
    // This tap lands on the line itself, at a height of 795.2, so editing goes on; the tap at
    // height 100 in the test above ended it.
    stage_.tap({320, 1136 * 0.7f});
    EXPECT_TRUE(EditBox::edited());
}
