/*
 * Runs the bridge between the game and Java inside a JVM that the suite starts once, with the Java
 * class TestPhone playing the phone. Some tests let Java call the native methods and read the
 * resulting notifications from ear; others call the game's functions and ask TestPhone what
 * reached it. Notifications caused by Java wait for the main thread, so the stage must be stepped
 * before ear holds them.
 */
#include <gmock/gmock.h>
#include <jni.h>

#include <chrono>
#include <thread>

#include "engine/base/Log.h"
#include "engine/device/JavaBridge.h"
#include "engine/service/NotificationCentre.h"
#include "game/core/BuildSettings.h"
#include "game/core/GameChannelPayment_ChannelSDK.h"
#include "game/core/HelperX.h"
#include "game/core/Notifications.h"
#include "game/net/GameAndroidMsg.h"
#include "game/net/transport/GameInputUILogic.h"
#include "game/net/transport/GameNetMsgInfo.h"
#include "tests/support/MainThreadEar.h"
#include "tests/support/Stage.h"

// The game in a real JVM, with its Java side around it. A plain build runs these: JVMs and sanitizers both
// want the signals for themselves.

using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

// JNI finds a method by name and descriptor together, so these must match the Java declarations
// exactly: no argument or two strings in, a string out.
constexpr const char* kText = "()Ljava/lang/String;";
constexpr const char* kTwoTexts = "(Ljava/lang/String;Ljava/lang/String;)Ljava/lang/String;";

// A missing answer is recorded as a failure and then returned as "", so the calling test carries
// on; the return value alone doesn't tell it from an empty answer.
std::string ask(const char* method, const char* signature = kText,
                const std::vector<std::string>& arguments = {}) {
    auto answer = java::callStatic("TestPhone", method, signature, arguments);
    EXPECT_TRUE(answer) << method;
    return answer ? answer->text : "";
}

class JavaVmTest : public testing::Test {
protected:
    // A process can have one JVM in its life.
    static void SetUpTestSuite() {
        // The VM options below only point into these strings, so the array has to live until
        // JNI_CreateJavaVM has returned.
        std::string options[] = {"-Djava.class.path=" JAVA_CLASS_PATH, "-Djava.library.path=" BUILD_FOLDER,
                                 "-Xcheck:jni"};
        JavaVMOption passed[std::size(options)]{};
        for (std::size_t i = 0; i < std::size(options); ++i) passed[i].optionString = options[i].data();
        JavaVMInitArgs arguments{JNI_VERSION_1_6, std::size(options), passed, JNI_FALSE};
        JavaVM* machine = nullptr;
        void* environment = nullptr;
        ASSERT_EQ(JNI_CreateJavaVM(&machine, &environment, &arguments), JNI_OK);

        auto* java = static_cast<JNIEnv*>(environment);
        jclass phone = java->FindClass("TestPhone");
        ASSERT_TRUE(phone);
        java->CallStaticVoidMethod(phone, java->GetStaticMethodID(phone, "start", "()V"));
        if (java->ExceptionCheck()) java->ExceptionDescribe();
        ASSERT_FALSE(java->ExceptionCheck());
    }

    ~JavaVmTest() override { buildSettings() = BuildSettings(); }

    Stage stage;
    Ref<MainThreadEar> ear = make<MainThreadEar>(std::initializer_list<const char*>{
        notification::channelCallback, notification::inputTyped, notification::inputValue});
};

}  // namespace

TEST_F(JavaVmTest, EveryThreadCanCallTheNativeMethods) {
    for (const char* caller : {"callNatives", "callNativesFromAnotherThread"}) {
        SCOPED_TRACE(caller);
        // Keeps the first caller's lines out of the second caller's count of six.
        log::take();
        EXPECT_EQ(ask(caller, kTwoTexts, {"666", "CF"}), "OK OK OK OK OK OK OK OK OK");
        EXPECT_FALSE(ear->hasHeard()) << "notifications wait for the main thread";
        stage.step();
        // The two arguments arrive once joined by a bar and once as the second alone.
        EXPECT_THAT(ear->take(), ElementsAre("666|CF", "CF"));
        const std::vector<std::string> lines = log::take();
        EXPECT_EQ(std::count_if(lines.begin(), lines.end(),
                                [](const std::string& line) { return line.ends_with("Android , [666|CF]"); }),
                  6);
        for (const char* line :
             {"event Load begins", "session starts", "session stops", "push closes", "SDK...destroy",
              "unloadPlugins", "Close Game", "Android Callback Over, [666|CF]"})
            EXPECT_THAT(lines, Contains(HasSubstr(line)));
    }
}

TEST_F(JavaVmTest, TextsCrossAsTheyAre) {
    // The texts cover an empty one, the bar that also joins the two arguments, and an emoji, which
    // JNI's modified UTF-8 writes as two surrogates of three bytes each instead of the usual four
    // bytes.
    for (const std::string text : {"", "a|b", "港口🐋", "|*GNM1*|"}) {
        ask("callNatives", kTwoTexts, {text, text});
        stage.step();
        EXPECT_THAT(ear->take(), ElementsAre(text + "|" + text, text));
    }
}

TEST_F(JavaVmTest, TheActivityServesTheGame) {
    // A download is passed on only for a listed host, so without this the "open" line would be
    // absent below.
    buildSettings().downloadHosts = {"farwater.example"};
    EXPECT_EQ(HelperX::getMacAddress(), "0a:1b:2c:3d:4e:5f");
    auto& channel = *GameChannelPayment_ChannelSDK::sharedGameChannelPayment_ChannelSDK();
    channel.channelSDK_JNI_CloseChannelSDK();
    channel.channelSDK_JNI_Download({{"_DownloadURL", "https://farwater.example/game"}});
    channel.channelSDK_ExitGame();
    GameAndroidMsg::createLocalNotifyWithInfo("Farwater", "船造好了", 507, 3600);
    GameAndroidMsg::removeLocalNotifyWithIdx("507|12");
    GameAndroidMsg::setPushTagsAndAlias("A123456789,0042,GameVelmora|A123456789");
    // The lines come in the order of the calls. "507|12" turns into two cancellations, and in the
    // tag text commas part the tags while the bar sets off the alias.
    EXPECT_EQ(ask("take"),
              "close\n"
              "open https://farwater.example/game\n"
              "leave\n"
              "remind 507 Farwater 船造好了 3600\n"
              "cancel 507\ncancel 12\n"
              "tags A123456789 0042 GameVelmora for A123456789\n");
}

TEST_F(JavaVmTest, ATypedTextComesBack) {
    GameInputUILogic::sharedGameInputUILogic()->showOSInputView({}, "0007", "Blue", false);
    // The answer comes from the Java side at a time of its own, so frames are run until something
    // is heard, for at most 500 rounds of 10 milliseconds or a little more.
    for (int frame = 0; frame < 500 && !ear->hasHeard(); ++frame) {
        std::this_thread::sleep_for(std::chrono::milliseconds(10));
        stage.step();
    }
    // ear listens for the typed text and for the value handed on from it. This update brings the
    // second, hence the same text twice.
    GameNetMsgInfo::sharedGameNetMsgInfo()->msgSendscheduleUpdate(0);
    EXPECT_THAT(ear->take(), ElementsAre("0007Blue|鲸鱼🐋", "0007Blue|鲸鱼🐋"));
}

TEST_F(JavaVmTest, MissingAndFailingMethodsDoNoHarm) {
    EXPECT_FALSE(java::callStatic("TestPhone", "noSuchMethod", "()V"));
    EXPECT_FALSE(java::callStatic("no/such/Phone", "take", kText));
    log::take();
    EXPECT_EQ(ask("fail"), "");
    EXPECT_THAT(log::take(log::Level::Error), Contains(HasSubstr("fail has thrown an exception")));
    // An exception left pending would spoil later JNI calls; this one works, so it has been
    // cleared.
    EXPECT_EQ(ask("take"), "");
}
