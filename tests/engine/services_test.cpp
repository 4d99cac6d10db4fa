/*
 * Tests of notifications, settings, secrets, property lists and sound, each checked through what a
 * caller can observe. A Stage gives a test its surroundings, among them the folder that holds the
 * settings file and the device key. The store keeps its values in memory until a flush writes
 * them, and a reload drops them and reads the file again, which stands for a restart. Faults are
 * checked through the log, which hands out its lines and empties itself, so a test takes it once
 * beforehand where older lines would disturb.
 */
#include <gmock/gmock.h>

#include <filesystem>

#include "engine/base/Log.h"
#include "engine/service/Files.h"
#include "engine/service/NotificationCentre.h"
#include "engine/service/PropertyList.h"
#include "engine/service/Sound.h"
#include "engine/service/Store.h"
#include "tests/support/Stage.h"

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

NotificationCentre& centre() { return *NotificationCentre::sharedNotificationCentre(); }

// --- Notifications

class Listener : public Object {
public:
    void hear(const Payload& payload) {
        heard.push_back(payload.text());
        // The callback is moved out before it runs. A nested post that reaches this listener again
        // thus finds it empty, and the closure stays alive even if it destroys the listener.
        if (then) std::exchange(then, nullptr)();
    }
    void listen(std::string_view name = "news") { centre().addObserver(this, &Listener::hear, name); }

    std::vector<std::string> heard;
    std::function<void()> then;  // once, inside the next call
};

TEST(Notifications, ReachWhoObservesTheName) {
    Stage stage;
    auto one = make<Listener>(), two = make<Listener>();
    one->listen();
    // Registering twice for the same name must count once: the post of "a" below is heard a single
    // time.
    one->listen();
    two->listen("other");
    centre().postNotification("news", "a");
    // A Dict carries no text, so the listener records an empty string; that entry proves the
    // delivery.
    centre().postNotification("other", Dict{{"key", "value"}});
    centre().postNotification("nobody", "b");
    EXPECT_THAT(one->heard, ElementsAre("a"));
    EXPECT_THAT(two->heard, ElementsAre(""));

    // Removing a registration that does not exist has to pass quietly; after the real removal "c"
    // is no longer heard.
    centre().removeObserver(one, "never observed");
    centre().removeObserver(one, "news");
    centre().postNotification("news", "c");
    EXPECT_THAT(one->heard, ElementsAre("a"));
}

TEST(Notifications, ObserversChangeDuringAPost) {
    Stage stage;
    auto first = make<Listener>(), stopped = make<Listener>(), destroyed = make<Listener>(),
         late = make<Listener>();
    // The braces hold copies of the references only until the loop ends, so the later reset of
    // destroyed gives up the test's last one. The order matters too: first must hear the post
    // before the other two.
    for (auto& listener : {first, stopped, destroyed}) listener->listen();
    // Everything happens while "outer" is being delivered. Those removed or destroyed before their
    // turn must not be called, and late, which joined in the middle, hears the nested post but not
    // the one under way.
    first->then = [&] {
        centre().removeObserver(first, "news");
        centre().removeObserver(stopped, "news");
        destroyed = nullptr;
        late->listen();
        centre().postNotification("news", "inner");
    };
    centre().postNotification("news", "outer");
    EXPECT_THAT(first->heard, ElementsAre("outer"));
    EXPECT_THAT(stopped->heard, IsEmpty());
    EXPECT_THAT(late->heard, ElementsAre("inner"));
}

TEST(Notifications, AnObserverMayDestroyItself) {
    Stage stage;
    auto listener = make<Listener>();
    Weak<Listener> watched(listener);
    std::vector<std::string> heard;
    listener->listen();
    // self is a plain pointer on purpose: a Ref in the closure would keep the listener alive by
    // itself and prove nothing about the centre.
    listener->then = [&, self = listener.get()] {
        listener = nullptr;
        heard = self->heard;  // still there until the handler returns
    };
    centre().postNotification("news", "bye");
    EXPECT_THAT(heard, ElementsAre("bye"));
    EXPECT_FALSE(watched.alive());
}

// --- Settings

TEST(Store, KeepsTextsOverARestart) {
    Stage stage;
    EXPECT_EQ(store::getText("server", "none"), "none");
    // The text holds a tab, a backslash followed by the letter n, a real line break and a
    // backslash at the end. The backslash with its n must not come back as a line break.
    store::setText("server", "a\tb\\n\nc\\");
    store::setText("", "no key");
    store::setBool("music", true);
    store::flush();
    store::setText("server", "never flushed");
    store::reload();
    EXPECT_EQ(store::getText("server"), "a\tb\\n\nc\\");
    EXPECT_EQ(store::getText(""), "no key");
    EXPECT_TRUE(store::getBool("music"));
    // This key was never set, so the default decides.
    EXPECT_TRUE(store::getBool("sound", true));
}

TEST(Store, ADamagedFileIsKeptAndFreshSettingsBegin) {
    Stage stage;
    store::setText("name", "Nemo");
    store::setText("readFlag", "1");
    store::flush();
    std::string path = stage.folder() + "settings";
    std::string whole = *files::readPath(path);
    std::string flipped = whole;
    // One changed bit leaves the length as it was, so the damage can't be noticed by size.
    flipped[6] ^= 1;

    std::vector<std::string> broken{flipped, "garbage"};
    // Each shorter beginning of the file counts as damaged, from the empty file up to one that
    // lacks a single byte.
    for (std::size_t length = 0; length < whole.size(); ++length) broken.push_back(whole.substr(0, length));
    for (auto& content : broken) {
        ASSERT_TRUE(files::replace(path, content));
        log::take();
        store::reload();
        // Nothing may be taken over from a damaged file, not even the entries before the damage.
        EXPECT_EQ(store::getText("name"), "") << content;
        EXPECT_THAT(log::take(), ElementsAre(HasSubstr("is damaged")));
        std::string kept;
        // The name of the kept copy is left open. The loop remembers the last path it meets and so
        // relies on a single file in the folder, which is why the copy is removed after each
        // round.
        for (auto& file : std::filesystem::directory_iterator(stage.folder())) kept = file.path();
        EXPECT_EQ(files::readPath(kept), content);
        std::filesystem::remove(kept);
    }
    store::setText("name", "Ned");
    store::flush();
    store::reload();
    EXPECT_EQ(store::getText("name"), "Ned");
}

TEST(Store, AFlushCutInTheMiddleLeavesTheFormerFile) {
    Stage stage;
    store::setText("name", "Nemo");
    store::flush();
    ASSERT_TRUE(files::replace(stage.folder() + "settings.new", "name\tNe"));  // what a crash leaves behind
    store::reload();
    EXPECT_EQ(store::getText("name"), "Nemo");
    // The unfinished file is still there, and the next flush has to get past it.
    store::setText("name", "Ned");
    store::flush();
    store::reload();
    EXPECT_EQ(store::getText("name"), "Ned");
}

TEST(Secrets, OpenOnlyOnThisDevice) {
    Stage stage;
    std::string hidden = store::protect("p4ss|*##wörd");
    EXPECT_THAT(hidden, testing::Not(HasSubstr("p4ss")));
    EXPECT_EQ(hidden.find_first_not_of("0123456789abcdef"), std::string::npos);
    // The same text is hidden differently each time, so equal secrets don't show as equal.
    EXPECT_NE(hidden, store::protect("p4ss|*##wörd"));
    EXPECT_EQ(store::unprotect(hidden), "p4ss|*##wörd");
    EXPECT_EQ(store::protect(""), "");

    std::string changed = hidden;
    // The last digit becomes another valid one, so the text surely differs but still has the right
    // form and length.
    changed.back() = changed.back() == '0' ? '1' : '0';
    for (std::string bad : {std::string(), changed, hidden.substr(2), hidden + "0", hidden.substr(0, 20),
                            std::string("clear text")})
        EXPECT_EQ(store::unprotect(bad), "") << bad;

    auto keyFile = std::filesystem::path(stage.folder() + "device.key");
    EXPECT_EQ(std::filesystem::status(keyFile).permissions(), std::filesystem::perms(0600));
    // The hidden text depends on this file: without it the result is empty, as for a changed text.
    std::filesystem::remove(keyFile);
    EXPECT_EQ(store::unprotect(hidden), "");
}

// --- Property lists

TEST(PropertyLists, AFaultIsLoggedWithItsPlace) {
    auto texts = parsePropertyList(
        "<?xml version=\"1.0\"?><plist><dict>"
        "<key>a</key><string>1 &lt; 2</string><key>b</key><integer>7</integer>"
        "<key>blank</key><string> </string></dict></plist>",
        "good.plist");
    EXPECT_EQ(texts, (TextTable{{"a", "1 < 2"}, {"b", "7"}, {"blank", " "}}));
    log::take();
    // The wrong closing tag stands in the third line, hence the 3 after the file name in the log.
    EXPECT_TRUE(parsePropertyList("<plist>\n<dict>\n<key>a</kye></dict></plist>", "bad.plist").empty());
    EXPECT_TRUE(parsePropertyList("<plist/>", "empty.plist").empty());
    EXPECT_TRUE(readPropertyList("none.plist").empty());
    EXPECT_THAT(log::take(),
                ElementsAre(HasSubstr("bad.plist:3:"), HasSubstr("empty.plist"), HasSubstr("none.plist")));
}

// --- Sound

TEST(Sound, MusicPlaysUntilItIsStoppedOrReplaced) {
    Stage stage;
    sound::playMusic("background.mp3", true);
    EXPECT_TRUE(sound::isMusicPlaying());
    sound::playMusic("background.mp3", true);
    sound::playEffect("click.mp3");
    EXPECT_TRUE(sound::isMusicPlaying());
    EXPECT_THAT(log::take(), IsEmpty());
    sound::stopMusic();
    EXPECT_FALSE(sound::isMusicPlaying());
}

TEST(Sound, MissingFilesAreSilent) {
    Stage stage;
    sound::playEffect("no such file.mp3");
    sound::playMusic("no such music.mp3", true);
    EXPECT_FALSE(sound::isMusicPlaying());
    sound::stopMusic();
    // The history tells what was asked for, in order, even if nothing could be played. Taking it
    // empties it.
    EXPECT_THAT(sound::takeHistory(),
                ElementsAre("effect no such file.mp3", "music no such music.mp3 loop", "stop music"));
    EXPECT_THAT(sound::takeHistory(), IsEmpty());
}

}  // namespace
