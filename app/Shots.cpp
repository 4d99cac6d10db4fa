#include "app/Shots.h"

#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <filesystem>
#include <functional>
#include <vector>

#include "app/Demo.h"
#include "engine/base/Log.h"
#include "engine/device/Application.h"
#include "engine/input/TouchDispatcher.h"
#include "engine/scene/Director.h"
#include "engine/service/Files.h"

namespace {

// A player without a face: waits, taps and looks.
class Walker {
public:
    explicit Walker(Window& window) : window_(window) {}

    void wait(float seconds) {
        for (float passed = 0; passed < seconds; passed += kFrame) window_.frame(kFrame);
    }
    // The node below the running scene by its tags, step by step; nothing when one is missing.
    static Node* find(std::initializer_list<int> tags) {
        Node* node = Director::sharedDirector()->runningScene();
        for (int tag : tags)
            if (node) node = node->getChildByTag(tag);
        return node;
    }
    // A tap on the middle of a node. False when it is not there to be tapped.
    bool tap(Node* node) {
        if (!node || !node->isShown()) return false;
        press(node);
        TouchDispatcher::sharedTouchDispatcher()->ended(0, middle(node));
        wait(kFrame);
        return true;
    }
    bool press(Node* node) {
        if (!node || !node->isShown()) return false;
        TouchDispatcher::sharedTouchDispatcher()->began(0, middle(node));
        wait(2 * kFrame);
        return true;
    }

private:
    static constexpr float kFrame = 1.0f / 60;

    static Point middle(const Node* node) {
        return node->toWorldSpace({node->size().width / 2, node->size().height / 2});
    }

    Window& window_;
};

// One screen after the other: what leads there, and the name of its picture.
struct Step {
    const char* picture;
    std::function<bool(Walker&)> act;
};
const std::vector<Step> kSteps = {
    {"demo", [](Walker& walker) { return walker.wait(2), true; }},
    {"demo-pressed",
     [](Walker& walker) {
         return walker.press(Walker::find({Demo::kPage, Demo::kGreenButton}));
     }},
};

struct Setting {
    int height;
    const char* language;
};
constexpr Setting kSettings[] = {{1136, "hans"}, {1136, "hant"}, {1136, "en"},
                                 {960, "hans"},  {960, "hant"},  {960, "en"}};

bool walk(const Setting& setting, const std::string& folder) {
    const std::string name = std::to_string(setting.height) + "-" + setting.language;
    auto failed = [&](const char* step, const char* reason) {
        for (const std::string& line : log::take()) std::fprintf(stderr, "  %s\n", line.c_str());
        std::fprintf(stderr, "shots %s: \"%s\" %s\n", name.c_str(), step, reason);
        return false;
    };
    std::filesystem::create_directories(folder + "/" + name);
    auto window = Window::open({{640, static_cast<float>(setting.height)}, true, "Farwater"});
    if (!window) return failed("window", "could not be opened");
    Demo game(setting.language);
    if (!game.applicationDidFinishLaunching()) return failed("launch", "was refused");
    Walker walker(*window);
    for (const Step& step : kSteps) {
        if (!step.act(walker)) return failed(step.picture, "could not be reached");
        if (!window->saveFrame(folder + "/" + name + "/" + step.picture + ".png"))
            return failed(step.picture, "could not be saved");
    }
    return true;
}

// A process of its own for each walk: the game keeps its state until the process ends.
pid_t start(const Setting& setting, const std::string& folder) {
    std::fflush(nullptr);
    pid_t child = fork();
    if (child != 0) return child;
    std::string settings = std::filesystem::temp_directory_path() / "farwater-shots-XXXXXX";
    if (!mkdtemp(settings.data())) _exit(1);
    files::setWritableFolder(settings);
    bool fine = walk(setting, folder);
    std::filesystem::remove_all(settings);
    std::fflush(nullptr);
    _exit(fine ? 0 : 1);
}

}  // namespace

int takeShots(const std::string& folder) {
    std::vector<pid_t> walks;
    for (const Setting& setting : kSettings) walks.push_back(start(setting, folder));
    int failures = 0;
    for (pid_t child : walks) {
        int status = 1;
        if (child < 0 || waitpid(child, &status, 0) < 0 || status != 0) ++failures;
        if (WIFSIGNALED(status)) std::fprintf(stderr, "shots: a walk ended by signal %d\n", WTERMSIG(status));
    }
    if (failures == 0) std::printf("%zu walks saved their pictures in %s\n", walks.size(), folder.c_str());
    return failures == 0 ? 0 : 1;
}
