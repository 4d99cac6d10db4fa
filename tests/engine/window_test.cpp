/*
 * Feeds synthetic SDL events through a real window loop and compares what comes out at the other
 * end. The helpers build one event each; heardOf queues them, lets the window run until it meets
 * the quit event, and hands back the text that the screen has gathered. Application callbacks
 * gather in the game's own text, which isn't emptied between runs. Window, stage and game last for
 * a whole test, so later steps build on earlier ones.
 */
#include <SDL.h>
#include <gtest/gtest.h>

#include <cstring>

#include "engine/base/Text.h"
#include "engine/device/Application.h"
#include "engine/widget/EditBox.h"
#include "tests/support/Stage.h"

namespace {

// A screen over the whole window that notes what reaches it.
struct Screen : Layer {
    bool onTouchBegan(Touch* touch) override { return note("down", touch); }
    void onTouchMoved(Touch* touch) override { note("move", touch); }
    void onTouchEnded(Touch* touch) override { note("up", touch); }
    void onTouchCancelled(Touch* touch) override { note("cancelled", touch); }
    void keyBackClicked() override { heard += "back "; }
    void didAccelerate(double x, double y) override { heard += formatText("tilt %.1f %.1f ", x, y); }
    // Yields for example "down 20,1096 ", in whole points and with a space to part it from the
    // next entry. The constant true serves as onTouchBegan's answer.
    bool note(std::string_view what, Touch* touch) {
        heard += formatText("%s %.0f,%.0f ", what, touch->location.x, touch->location.y);
        return true;
    }
    std::string heard;
};

struct Game : Application {
    bool applicationDidFinishLaunching() override { return true; }
    void applicationDidEnterBackground() override { heard += "rests "; }
    void applicationWillEnterForeground() override { heard += "plays "; }
    std::string heard;
};

class InWindow : public testing::Test {
protected:
    void SetUp() override {
        // Half as large as the design, so that pixels and points differ.
        window_ = Window::open({{320, 568}, true, "test"});
        ASSERT_TRUE(window_);
        screen_ = stage_.add(make<Screen>());
        screen_->init();
        screen_->setTouchEnabled(true);
        screen_->setKeypadEnabled(true);
        screen_->setAccelerometerEnabled(true);
    }
    // Runs the window's own loop until these have been handled.
    std::string heardOf(std::vector<SDL_Event> events) {
        // The quit event goes last, so the loop gets to the others first and then returns.
        events.push_back({.type = SDL_QUIT});
        for (SDL_Event& event : events) SDL_PushEvent(&event);
        window_->run(game_);
        // Emptied on the way out, so that the next call answers with its own events alone.
        return std::exchange(screen_->heard, {});
    }

    Stage stage_;
    std::unique_ptr<Window> window_;
    Ref<Screen> screen_;
    Game game_;
};

SDL_Event mouse(unsigned type, int x, int y) {
    SDL_Event event{.type = type};
    if (type == SDL_MOUSEMOTION)
        event.motion.x = x, event.motion.y = y;
    else
        event.button.button = SDL_BUTTON_LEFT, event.button.x = x, event.button.y = y;
    return event;
}

SDL_Event finger(unsigned type, float x, float y) {
    SDL_Event event{.type = type};
    event.tfinger.fingerId = 3;
    event.tfinger.x = x, event.tfinger.y = y;
    return event;
}

SDL_Event key(SDL_Keycode code) {
    SDL_Event event{.type = SDL_KEYDOWN};
    event.key.keysym.sym = code;
    return event;
}

SDL_Event windowEvent(SDL_WindowEventID what) {
    SDL_Event event{.type = SDL_WINDOWEVENT};
    event.window.event = what;
    return event;
}

TEST_F(InWindow, MouseAndFingersTouchTheScene) {
    // Pixels are doubled and y is counted from the bottom: (10, 20) becomes 20 and 1136 - 2 * 20 =
    // 1096. The first motion comes with no button down and leaves no trace.
    EXPECT_EQ(heardOf({mouse(SDL_MOUSEMOTION, 5, 5), mouse(SDL_MOUSEBUTTONDOWN, 10, 20),
                       mouse(SDL_MOUSEMOTION, 15, 20), mouse(SDL_MOUSEBUTTONUP, 15, 30)}),
              "down 20,1096 move 30,1096 up 30,1076 ");
    // Fingers come as fractions of the window: 0.25 from the top is 0.75 * 1136 = 852 from the
    // bottom.
    EXPECT_EQ(heardOf({finger(SDL_FINGERDOWN, 0.5f, 0.25f), finger(SDL_FINGERUP, 0.5f, 0.5f)}),
              "down 320,852 up 320,568 ");
}

TEST_F(InWindow, KeysAndTheAccelerometerReachTheScene) {
    SDL_Event tilt{.type = SDL_SENSORUPDATE};
    tilt.sensor.data[0] = SDL_STANDARD_GRAVITY / 2;
    tilt.sensor.data[1] = -SDL_STANDARD_GRAVITY;
    // Tilt is expected in units of gravity. Escape and the back key in one batch make a single
    // "back", the letter none.
    EXPECT_EQ(heardOf({key(SDLK_ESCAPE), key(SDLK_AC_BACK), key(SDLK_a), tilt}), "back tilt 0.5 -1.0 ");
}

TEST_F(InWindow, TheKeyboardWritesIntoTheEditedBox) {
    auto box = stage_.add(EditBox::create({200, 50}, ""));
    box->beginEditing();
    SDL_Event typed{.type = SDL_TEXTINPUT};
    std::strcpy(typed.text.text, "海狼");
    EXPECT_EQ(heardOf({typed, typed, key(SDLK_BACKSPACE)}), "");
    // Four characters less one: the backspace takes the whole last one, which is three bytes in
    // UTF-8.
    EXPECT_EQ(box->text(), "海狼海");
    SDL_Event held = key(SDLK_ESCAPE);
    held.key.repeat = 1;
    EXPECT_EQ(heardOf({key(SDLK_ESCAPE), held}), "") << "ends the editing and no more";
    EXPECT_FALSE(box->isEditing());

    box->beginEditing();
    // Even an empty batch runs the loop up to the quit event, by which time text input must be on.
    heardOf({});
    EXPECT_TRUE(SDL_IsTextInputActive());
    SDL_StopTextInput();  // as the phone does when its keyboard is put away
    heardOf({});
    EXPECT_FALSE(box->isEditing());
    EXPECT_FALSE(SDL_IsTextInputActive());
}

TEST_F(InWindow, TheGameHearsOfTheBackgroundOnce) {
    heardOf({windowEvent(SDL_WINDOWEVENT_FOCUS_LOST), windowEvent(SDL_WINDOWEVENT_MINIMIZED),
             windowEvent(SDL_WINDOWEVENT_RESTORED), windowEvent(SDL_WINDOWEVENT_FOCUS_GAINED)});
    // Losing the focus and being minimized count as one rest, and coming back in two steps as one
    // return.
    EXPECT_EQ(game_.heard, "rests plays rests ") << "the last one when the window closes";
}

TEST_F(InWindow, TheWheelPinchesAndTapsNothing) {
    struct Map : Layer {
        void onTouchesMoved(const Touches& touches) override {
            if (touches.size() == 2)
                distances.push_back(distance(touches[0]->location, touches[1]->location));
        }
        std::vector<float> distances;
    };
    // The fixture's reference keeps the screen alive, as heardOf still reads it.
    screen_->removeFromParent();
    auto map = stage_.add(make<Map>());
    map->setTouchRole({.allFingers = true});
    map->setTouchEnabled(true);
    SDL_Event wheel{.type = SDL_MOUSEWHEEL};
    wheel.wheel.y = 1;
    heardOf({mouse(SDL_MOUSEMOTION, 160, 284), wheel});
    // The pinch goes on over several runs of the loop, and its two touches must move apart for y =
    // 1.
    for (int frame = 0; frame < 7; ++frame) heardOf({});
    ASSERT_GT(map->distances.size(), 3u);
    EXPECT_GT(map->distances.back(), map->distances.front());
}

}  // namespace
