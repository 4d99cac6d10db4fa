#pragma once

#include <unistd.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <thread>
#include <vector>

#include "app/Highlights.h"
#include "app/Reach.h"
#include "app/Words.h"
#include "engine/device/Application.h"
#include "engine/input/TouchDispatcher.h"
#include "engine/scene/Director.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Tags.h"
#include "game/UI/Main/MainMapLayer_all.h"
#include "game/UI/Start/HomeLayer.h"
#include "game/UI/Start/StartScreens.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/net/GameSysLoginInfo.h"

// A player without a face: looks for words, taps on them and waits for what comes.
class Walker {
public:
    explicit Walker(Window& window) : _window(window) {}

    // Only what is looked at is drawn.
    static void wait(float seconds) {
        for (float passed = 0; passed < seconds; passed += kFrame) Director::sharedDirector()->frame(kFrame);
    }
    // The server answers in its own time.
    static bool waitFor(const std::function<bool()>& ready) {
        using Clock = std::chrono::steady_clock;
        for (const auto end = Clock::now() + std::chrono::seconds(20); Clock::now() < end;) {
            if (ready()) return true;
            wait(kFrame);
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        }
        return false;
    }
    // No request is in flight, and nothing moves any more.
    static bool settle() {
        wait(0.5f);
        return waitFor([] { return !GameSysLoginInfo::sharedGameSysLoginInfo()->m_bNetBusy; }) &&
               (wait(0.5f), true);
    }
    static void press(Point where) {
        TouchDispatcher* touches = TouchDispatcher::sharedTouchDispatcher();
        touches->began(0, where);
        wait(2 * kFrame);
        touches->ended(0, where);
        wait(kFrame);
    }
    static bool tap(Point where) {
        press(where);
        return settle();
    }
    static void drag(Point from, Point way) {
        constexpr int kMoves = 12;
        TouchDispatcher* touches = TouchDispatcher::sharedTouchDispatcher();
        touches->began(0, from);
        for (int i = 1; i <= kMoves; ++i) {
            touches->moved(0, from + way * (static_cast<float>(i) / kMoves));
            wait(kFrame);
        }
        touches->ended(0, from + way);
    }
    // Where the words under the key stand, or the button whose handler goes by this name, once they do; taps
    // on them, or so far beside them.
    static std::optional<Point> placeOf(std::string_view name) {
        const std::string words = gameText(name);
        const Node* found = nullptr;
        auto look = [&] {
            found = words.empty() ? Control::byTapName(*scene(), name) : nodeWithWords(*scene(), words);
            return found != nullptr;
        };
        if (!waitFor(look)) return {};
        return middleOf(*found);
    }
    static bool tap(std::string_view name, Point beside = {}) {
        const std::optional<Point> place = placeOf(name);
        return place && tap(*place + beside);
    }
    // The buttons of rows have the same handler: that of this row, counted from the top and from the left.
    static bool tapRow(std::string_view handler, std::size_t row = 0) {
        std::vector<Point> places;
        auto look = [&] {
            std::vector<const Control*> controls;
            collectControls(*scene(), controls);
            places.clear();
            for (const Control* control : controls)
                if (control->tapName() == handler && showsAt(*control, middleOf(*control)))
                    places.push_back(middleOf(*control));
            return places.size() > row;
        };
        if (!waitFor(look)) return false;
        std::sort(places.begin(), places.end(), [](Point one, Point other) {
            return one.y != other.y ? one.y > other.y : one.x < other.x;
        });
        return tap(places[row]);
    }
    // The root of the scene that stands, if it is this one.
    template <class T>
    static T* root(int tag) {
        return scene() && !Director::sharedDirector()->isChanging() ? scene()->childByTag<T>(tag) : nullptr;
    }
    static HomeLayer* home() { return root<HomeLayer>(kTagHomeLayer); }
    static MainMapLayer_all* game() { return root<MainMapLayer_all>(kTagMainScene); }
    static bool hasServers() { return !GameSysLoginInfo::sharedGameSysLoginInfo()->m_pServerNames.empty(); }
    static bool hasNewRole() { return home() && home()->getChildByTag(kTagNewRole); }
    // Walks beside each other draw from dice of their own: a name is taken only once.
    static bool takeName() {
        if (!waitFor(hasNewRole)) return false;
        srand48(getpid());
        return tap("randomRole");
    }
    // The news opens by itself when a player comes into the game, and the adjutant may have some too.
    static bool closeNews() {
        if (Node* news = game()->getChildByTag(kTagAnnouncement)) game()->leaveScreen(news);
        if (!settle()) return false;
        game()->removeChildByTag(kTagGuide2);
        return true;
    }
    // The game comes up, for a new player without his guide.
    static bool arrive(bool isGuided = false) {
        bool isNew = false;
        if (!waitFor([&] { return isNew |= !isGuided && leaveOutGuide(), game(); })) return false;
        if (isNew) game()->storeGuideStep(guide::kOver);
        return settle();
    }
    // From the first scene, as a newcomer or as somebody who has been here before.
    static bool enterPort(bool isGuided = false) {
        if (!waitFor(home) || !waitFor(hasServers) || !settle() || !tap("login")) return false;
        if (nodeWithWords(*scene(), gameText("agreeTTF")) && !tap("agreeTTF")) return false;
        if (!waitFor([] { return game() || hasNewRole(); })) return false;
        if (!game()) {
            const std::optional<Point> button = takeName() ? placeOf("createRole") : std::nullopt;
            if (!button) return false;
            press(*button);
        }
        return arrive(isGuided) && (isGuided || closeNews());
    }
    // Taps wherever the guide points until it has come to this step, or is over.
    static bool follow(int last, const std::function<void(int step)>& tell = [](int) {}) {
        using Clock = std::chrono::steady_clock;
        constexpr std::chrono::seconds kPatience{60};
        int step = -1;
        for (auto end = Clock::now() + kPatience; game() && Clock::now() < end;) {
            if (const int next = guideStepOf(*game()); next != step) {
                tell(step = next);
                end = Clock::now() + kPatience;
            }
            if (step == last || step == guide::kOver) return step == last;
            if (const std::optional<Point> spot = highlight(*game())) press(*spot);
            wait(kFrame);
            std::this_thread::sleep_for(std::chrono::milliseconds(5));
        }
        return false;
    }
    bool save(const std::string& path) {
        _window.frame(kFrame);
        return _window.saveFrame(path);
    }

private:
    static constexpr float kFrame = 1.0f / 60;

    static Scene* scene() { return Director::sharedDirector()->runningScene(); }

    Window& _window;
};

// One screen after the other: what leads there, and the name of its picture, which is taken when the screen
// has settled and no request is in flight; at once where it does not last.
struct Step {
    const char* picture;
    std::function<bool()> act;
    bool lasts = true;
};

// The walk through one subject, by an account of its own.
struct Chapter {
    const char* name;
    bool isVeteran;  // begins far into the game
    std::vector<Step> steps;
};
Chapter startChapter();
Chapter guideChapter();
Chapter productionChapter();
Chapter researchChapter();
Chapter plotsChapter();
Chapter itemsChapter();
Chapter commanderChapter();
Chapter tasksChapter();
Chapter fleetChapter();
Chapter campaignChapter();
Chapter talkChapter();
Chapter seaChapter();
Chapter battleChapter();
Chapter lettersChapter();
Chapter arenaChapter();
Chapter allianceChapter();

// Places counted from the window's upper right corner, or from its middle.
inline Point fromCorner(Point place) {
    const Size window = Director::sharedDirector()->windowSize();
    return Point{window.width, window.height} + place;
}
inline Point fromMiddle(Point place) {
    const Size window = Director::sharedDirector()->windowSize();
    return Point{window.width / 2, window.height / 2} + place;
}
