#pragma once

#include <memory>
#include <string>

#include "engine/base/Geometry.h"

namespace engine {

// The game as the phone sees it. All calls come on the main thread.
class Application {
public:
    virtual ~Application() = default;
    virtual bool applicationDidFinishLaunching() = 0;
    virtual void applicationDidEnterBackground() = 0;
    virtual void applicationWillEnterForeground() = 0;
};

struct WindowOptions {
    Size size{640, 1136};  // pixels; offscreen exactly these
    bool offscreen = false;
    std::string title = "Farwater";
};

// The window with its graphics context, or the same without a display.
class Window {
public:
    // Nothing, with a log line, when no graphics context can be had.
    static std::unique_ptr<Window> open(const WindowOptions& options);
    virtual ~Window() = default;

    // Runs frames until the window is closed; the application has been launched before. It hears of the
    // background when the window is minimised, loses the focus or closes.
    virtual void run(Application& application) = 0;
    // Offscreen: one frame of so many seconds, drawn; then the picture as a PNG.
    virtual void frame(float elapsed) = 0;
    [[nodiscard]] virtual bool saveFrame(const std::string& path) = 0;
    virtual int drawCalls() const = 0;  // of the last frame
};

}  // namespace engine
