/*
 * Runs the game in an SDL window: it sets up an OpenGL ES context, turns SDL events into touches,
 * keys and text, and draws frames. Each pass of run() empties the event queue, brings text input
 * in line with the edited box, advances the wheel's pinch, lets the director update and draw,
 * swaps, and then sleeps if needed. Mouse, wheel and real fingers feed the same touch dispatcher
 * under ids that do not overlap. open() has to succeed before anything else is called, since the
 * frame and event code relies on the renderer and window it creates.
 */
#include <SDL.h>

#include "engine/base/Log.h"
#include "engine/device/Application.h"
#include "engine/draw/GlRenderer.h"
#include "engine/input/Keys.h"
#include "engine/input/TouchDispatcher.h"
#include "engine/scene/Director.h"
#include "engine/widget/EditBox.h"

namespace engine {

namespace {

// Negative like the wheel's -2 and -3, because finger() keeps real ids within 0 to 65535.
constexpr int kMouseFinger = -1;

// The wheel as two fingers: they land on the pointer, part, and then move a little each frame. At the end
// they are cancelled and not lifted, so that nothing under them takes a tap.
class WheelPinch {
public:
    // Just collects; frame() uses the steps up one by one. Opposite notches cancel out.
    void turn(int notches) { steps_ += notches * kStepsPerNotch; }

    // One notch up gives 5 steps: the fingers land 1 apart, next frame jump to 240, then grow by 2
    // % in each of five frames to about 265, and are cancelled in the frame after. A notch that
    // arrives before that prolongs the same pinch.
    void frame(Point pointer) {
        TouchDispatcher* touches = TouchDispatcher::sharedTouchDispatcher();
        if (steps_ == 0) {
            if (apart_ > 0) {
                touches->cancelled(kFingers[0]);
                touches->cancelled(kFingers[1]);
            }
            apart_ = 0;
            return;
        }
        if (apart_ == 0) {
            centre_ = pointer;
            apart_ = 1;
            for (int i = 0; i < 2; ++i) touches->began(kFingers[i], place(i));
            return;
        }
        // The landing and the first spread use up no step, so even a single notch gets its five
        // scalings.
        if (apart_ == 1) {
            apart_ = kReach;
        } else {
            apart_ *= steps_ > 0 ? kStep : 1 / kStep;
            steps_ += steps_ > 0 ? -1 : 1;
            // Stops below 160 or above 720; the fingers are cancelled in the next frame unless the
            // wheel has turned again.
            if (apart_ < kReach / 1.5f || apart_ > kReach * 3) steps_ = 0;
        }
        for (int i = 0; i < 2; ++i) touches->moved(kFingers[i], place(i));
    }

private:
    static constexpr int kFingers[2] = {-2, -3};
    static constexpr int kStepsPerNotch = 5;
    static constexpr float kReach = 240, kStep = 1.02f;

    Point place(int finger) const { return {centre_.x + (finger == 0 ? -apart_ : apart_) / 2, centre_.y}; }

    Point centre_;
    float apart_ = 0;  // 0: no fingers down
    int steps_ = 0;
};

class SdlWindow : public Window {
public:
    ~SdlWindow() override {
        // Goes while the context still exists, which any GL call in the renderer's destructor
        // needs.
        renderer_.reset();
        if (context_) SDL_GL_DeleteContext(context_);
        if (window_) SDL_DestroyWindow(window_);
    }

    bool open(const WindowOptions& options) {
        offscreen_ = options.offscreen;
        if (offscreen_) {
            // Drivers are chosen when a subsystem starts, so the hints have to come first.
            SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
            SDL_SetHint(SDL_HINT_AUDIODRIVER, "dummy");  // nobody listens either
        }
        // Otherwise SDL would also report each touch as a mouse event, and one finger would reach
        // the dispatcher twice.
        SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
        if (SDL_InitSubSystem(SDL_INIT_VIDEO) != 0) return false;
        // Where a display lets nobody in, the game would run unseen.
        if (!offscreen_ && std::string_view(SDL_GetCurrentVideoDriver()) == "offscreen")
            return SDL_SetError("the display cannot be reached"), false;
        // Attributes apply to windows created afterwards, so they are set before SDL_CreateWindow.
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 2);
        SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
        SDL_GL_LoadLibrary(nullptr);  // held until the process ends: graphics drivers bear no unloading
        Size size = offscreen_ ? options.size : fitting(options.size);
        window_ = SDL_CreateWindow(options.title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                   static_cast<int>(size.width), static_cast<int>(size.height),
                                   SDL_WINDOW_OPENGL | SDL_WINDOW_ALLOW_HIGHDPI);
        if (window_) context_ = SDL_GL_CreateContext(window_);
        if (!context_) return false;
        SDL_DisplayMode mode{};
        SDL_GetCurrentDisplayMode(0, &mode);
        // Waits for every nth refresh: 120 Hz gives 2 and so 60 frames a second; an unknown rate
        // of 0 still gives 1.
        SDL_GL_SetSwapInterval(std::max(1, mode.refresh_rate / 60));
        renderer_ = std::make_unique<GlRenderer>();
        measure();
        // SDL may begin with text input switched on; takeText() starts it when a box needs it.
        SDL_StopTextInput();
        keys::isOnScreen = SDL_HasScreenKeyboardSupport();
        openAccelerometer();
        return true;
    }

    void run(Application& application) override {
        Uint64 last = SDL_GetPerformanceCounter();
        for (bool open = true; open;) {
            for (SDL_Event event; SDL_PollEvent(&event);) {
                if (event.type == SDL_QUIT) open = false;
                handle(event, application);
            }
            takeText();
            wheel_.frame(pointer_);
            // Measured from the same point in each pass, so the time spent swapping and resting is
            // part of the next frame's elapsed time.
            Uint64 now = SDL_GetPerformanceCounter();
            double elapsed =
                static_cast<double>(now - last) / static_cast<double>(SDL_GetPerformanceFrequency());
            last = now;
            frame(static_cast<float>(elapsed));
            SDL_GL_SwapWindow(window_);
            rest(now);
        }
        // Reports the background at the end too; if the window was already there, setBackground
        // does nothing.
        setBackground(true, application);
    }

    void frame(float elapsed) override {
        Director* director = Director::sharedDirector();
        director->frame(elapsed);
        renderer_->begin(director->windowSize(), director->frameSize());
        director->draw(*renderer_);
        renderer_->end();
    }

    bool saveFrame(const std::string& path) override { return writePng(path, renderer_->readFrame()); }
    int drawCalls() const override { return renderer_->drawCalls; }

private:
    // A phone's; its readings come as events.
    static void openAccelerometer() {
        if (SDL_InitSubSystem(SDL_INIT_SENSOR) != 0) return;
        // Stops at the first that opens, because handle() takes every sensor reading for the
        // accelerometer's.
        for (int i = 0; i < SDL_NumSensors(); ++i)
            if (SDL_SensorGetDeviceType(i) == SDL_SENSOR_ACCEL && SDL_SensorOpen(i)) return;
    }

    // A window that is higher than the display's free area is made smaller, in the same shape.
    static Size fitting(Size size) {
        SDL_Rect area;
        if (SDL_GetDisplayUsableBounds(0, &area) != 0) return size;
        constexpr float titleBar = 40;
        // A 640 x 1136 window on a free area of 1920 x 1040 gets 1000 / 1136 = 0.88, so about 563
        // x 1000. The 1.0 prevents enlarging.
        float share = std::min({1.0f, (static_cast<float>(area.h) - titleBar) / size.height,
                                static_cast<float>(area.w) / size.width});
        // An area no higher than the title bar would give nothing or less, so the size is kept.
        return share > 0 ? Size{size.width * share, size.height * share} : size;
    }

    // Asks for pixels, which on a high-density display outnumber the window units that mouse
    // positions use.
    void measure() {
        int width = 0, height = 0;
        SDL_GL_GetDrawableSize(window_, &width, &height);
        Director::sharedDirector()->setFrameSize({static_cast<float>(width), static_cast<float>(height)});
    }

    // From shares of the window, y down, to points of the scene.
    static Point scenePoint(float x, float y) {
        Size size = Director::sharedDirector()->windowSize();
        // In a 960 x 640 scene the shares 0.25, 0.25 become 240, 480.
        return {x * size.width, (1 - y) * size.height};
    }
    Point mousePoint(int x, int y) const {
        int width = 1, height = 1;
        SDL_GetWindowSize(window_, &width, &height);
        // Mouse positions come in window units, while SDL gives fingers as shares already.
        return scenePoint(static_cast<float>(x) / static_cast<float>(width),
                          static_cast<float>(y) / static_cast<float>(height));
    }

    void handle(const SDL_Event& event, Application& application) {
        switch (event.type) {
            case SDL_MOUSEBUTTONDOWN:
            case SDL_MOUSEBUTTONUP:
            case SDL_MOUSEMOTION:
                return mouse(event);
            case SDL_MOUSEWHEEL:
                return wheel_.turn(event.wheel.y);
            case SDL_FINGERDOWN:
            case SDL_FINGERMOTION:
            case SDL_FINGERUP:
                return finger(event.tfinger);
            case SDL_KEYDOWN:
                // Only deleting goes on while its key is held.
                if (event.key.repeat && event.key.keysym.sym != SDLK_BACKSPACE) return;
                return key(event.key.keysym.sym);
            case SDL_SENSORUPDATE:
                // SDL reports metres per second squared; the division gives multiples of gravity.
                return keys::accelerated(event.sensor.data[0] / SDL_STANDARD_GRAVITY,
                                         event.sensor.data[1] / SDL_STANDARD_GRAVITY);
            case SDL_TEXTINPUT:
                if (EditBox* box = EditBox::edited()) box->insert(event.text.text);
                return;
            case SDL_WINDOWEVENT:
                return window(event.window.event, application);
            case SDL_RENDER_DEVICE_RESET:
                return renderer_->contextLost();
            default:
                return;
        }
    }

    void mouse(const SDL_Event& event) {
        TouchDispatcher* touches = TouchDispatcher::sharedTouchDispatcher();
        if (event.type == SDL_MOUSEMOTION) {
            pointer_ = mousePoint(event.motion.x, event.motion.y);
            // The pointer is followed without a button as well, since the wheel's pinch starts
            // there.
            if (pressed_) touches->moved(kMouseFinger, pointer_);
            return;
        }
        if (event.button.button != SDL_BUTTON_LEFT) return;
        pointer_ = mousePoint(event.button.x, event.button.y);
        pressed_ = event.type == SDL_MOUSEBUTTONDOWN;
        if (pressed_)
            touches->began(kMouseFinger, pointer_);
        else
            touches->ended(kMouseFinger, pointer_);
    }

    static void finger(const SDL_TouchFingerEvent& event) {
        TouchDispatcher* touches = TouchDispatcher::sharedTouchDispatcher();
        const auto id = static_cast<int>(event.fingerId & 0xFFFF);
        const Point place = scenePoint(event.x, event.y);
        if (event.type == SDL_FINGERDOWN)
            touches->began(id, place);
        else if (event.type == SDL_FINGERMOTION)
            touches->moved(id, place);
        else
            touches->ended(id, place);
    }

    void window(int change, Application& application) {
        if (change == SDL_WINDOWEVENT_SIZE_CHANGED) measure();
        // Minimizing can bring both events; setBackground passes on just the first.
        if (change == SDL_WINDOWEVENT_FOCUS_LOST || change == SDL_WINDOWEVENT_MINIMIZED)
            setBackground(true, application);
        if (change == SDL_WINDOWEVENT_FOCUS_GAINED || change == SDL_WINDOWEVENT_RESTORED)
            setBackground(false, application);
    }

    // Escape leaves a text box and does nothing else: the phone's back key may end the game.
    static void key(SDL_Keycode code) {
        // The edited box comes first, so the back key cancels it and reaches the game only when
        // none is edited. Letters arrive as SDL_TEXTINPUT.
        EditBox* box = EditBox::edited();
        if (box && (code == SDLK_RETURN || code == SDLK_KP_ENTER))
            box->pressReturn();
        else if (box && (code == SDLK_ESCAPE || code == SDLK_AC_BACK))
            box->cancelEditing();
        else if (box && code == SDLK_BACKSPACE)
            box->deleteBackward();
        else if (code == SDLK_AC_BACK)
            keys::pressed(keys::Key::Back);
        else if (code == SDLK_MENU)
            keys::pressed(keys::Key::Menu);
    }

    // The keyboard writes, and shows on a phone, while a box is edited.
    void takeText() {
        EditBox* box = EditBox::edited();
        if (box && written_.is(box)) {
            if (!SDL_IsTextInputActive())
                box->cancelEditing();  // the player has put the phone's keyboard away
            return;
        }
        // Moving from one box to another stops and restarts input, so that the new rectangle takes
        // effect.
        if (SDL_IsTextInputActive()) SDL_StopTextInput();
        written_ = box;
        if (!box) return;
        SDL_Rect place = placeOf(*box);
        SDL_SetTextInputRect(&place);  // a phone moves the picture until the keyboard leaves this free
        SDL_StartTextInput();
    }

    // In the window's own units, y down.
    SDL_Rect placeOf(const Node& node) const {
        int width = 0, height = 0;
        SDL_GetWindowSize(window_, &width, &height);
        Director* director = Director::sharedDirector();
        const Size design = director->windowSize();
        // In a window 1280 wide, a scene 960 wide gives 4/3, so x = 300 lands at 400.
        const float perX = static_cast<float>(width) / design.width,
                    perY = static_cast<float>(height) / design.height;
        const Point upperLeft = director->toView(node.toWorldSpace({0, node.size().height}));
        const Point lowerRight = director->toView(node.toWorldSpace({node.size().width, 0}));
        const Point size = lowerRight - upperLeft;
        return {static_cast<int>(upperLeft.x * perX), static_cast<int>(upperLeft.y * perY),
                static_cast<int>(size.x * perX), static_cast<int>(size.y * perY)};
    }

    void setBackground(bool background, Application& application) {
        if (background == background_) return;
        background_ = background;
        if (background)
            application.applicationDidEnterBackground();
        else
            application.applicationWillEnterForeground();
    }

    // Where the display does not set the pace, the director's interval does; in the background little is due.
    void rest(Uint64 frameBegan) const {
        // At 60 frames a second the interval is 16.7 ms. A frame done in 2 ms sleeps 14; one that
        // took 13.3 ms at a 75 Hz display exceeds 7.5 ms, so the swap is taken to set the pace.
        // The background gets about ten frames a second.
        double interval = background_ ? 0.1 : Director::sharedDirector()->animationInterval();
        double used = static_cast<double>(SDL_GetPerformanceCounter() - frameBegan) /
                      static_cast<double>(SDL_GetPerformanceFrequency());
        bool paced = !background_ && used > interval * 0.45;  // displays show 60 to 120 frames a second
        if (!paced && used < interval) SDL_Delay(static_cast<Uint32>((interval - used) * 1000));
    }

    SDL_Window* window_ = nullptr;
    SDL_GLContext context_ = nullptr;
    std::unique_ptr<GlRenderer> renderer_;
    WheelPinch wheel_;
    Point pointer_;
    Weak<EditBox> written_;  // the keyboard writes into it
    bool offscreen_ = false, pressed_ = false, background_ = false;
};

}  // namespace

std::unique_ptr<Window> Window::open(const WindowOptions& options) {
    auto window = std::make_unique<SdlWindow>();
    if (window->open(options)) return window;
    // The error is read before the window's destructor runs, whose SDL calls might replace it.
    log::error("no window with a graphics context: %s", SDL_GetError());
    return nullptr;
}

}  // namespace engine
