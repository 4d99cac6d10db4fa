#include "app/shots/Shots.h"

#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>
#include <filesystem>

#include "app/shots/Walker.h"
#include "engine/base/Log.h"
#include "engine/device/ChannelAgent.h"
#include "engine/service/Files.h"
#include "game/launch/GameApplication.h"

namespace {

struct Setting {
    int height;
    const char* language;
    int number;  // of the language
};
constexpr Setting kSettings[] = {{1136, "hans", 1}, {1136, "hant", 2}, {1136, "en", 3},
                                 {960, "hans", 1},  {960, "hant", 2},  {960, "en", 3}};

bool walk(const Setting& setting, const Chapter& chapter, const std::string& folder) {
    const std::string name = std::to_string(setting.height) + "-" + setting.language;
    auto failed = [&](const char* step, const char* reason) {
        for (const std::string& line : log::take()) std::fprintf(stderr, "  %s\n", line.c_str());
        std::fprintf(stderr, "shots %s, %s: \"%s\" %s\n", name.c_str(), chapter.name, step, reason);
        return false;
    };
    std::filesystem::create_directories(folder + "/" + name);
    auto window = Window::open({{640, static_cast<float>(setting.height)}, true, "Farwater"});
    if (!window) return failed("window", "could not be opened");
    // Everybody is new.
    channel::localChannel().userId = "walker" + name + chapter.name + (chapter.isVeteran ? "-veteran" : "");
    GameSysLoginInfo::sharedGameSysLoginInfo()->ServerchangeDefTextList(setting.number);
    GameApplication game;
    if (!game.applicationDidFinishLaunching()) return failed("launch", "was refused");
    srand48(setting.height + setting.number);  // and goes by a name of his own
    Walker walker(*window);
    for (const Step& step : chapter.steps) {
        if (!step.act() || (step.lasts && !Walker::settle()))
            return failed(step.picture, "could not be reached");
        if (!walker.save(folder + "/" + name + "/" + step.picture + ".png"))
            return failed(step.picture, "could not be saved");
    }
    return true;
}

// A process of its own for each walk: the game keeps its state until the process ends.
pid_t start(const Setting& setting, const Chapter& chapter, const std::string& folder) {
    std::fflush(nullptr);
    pid_t child = fork();
    if (child != 0) return child;
    std::string settings = std::filesystem::temp_directory_path() / "farwater-shots-XXXXXX";
    if (!mkdtemp(settings.data())) _exit(1);
    files::setWritableFolder(settings);
    bool fine = walk(setting, chapter, folder);
    std::filesystem::remove_all(settings);
    std::fflush(nullptr);
    _exit(fine ? 0 : 1);
}

}  // namespace

int takeShots(const std::string& folder, std::string_view chapterName) {
    int walks = 0, failures = 0;
    for (const auto& make : {startChapter, productionChapter, fleetChapter}) {
        const Chapter chapter = make();
        if (!chapterName.empty() && chapterName != chapter.name) continue;
        std::vector<pid_t> walkers;
        for (const Setting& setting : kSettings) walkers.push_back(start(setting, chapter, folder));
        for (pid_t child : walkers) {
            int status = 1;
            ++walks;
            if (child < 0 || waitpid(child, &status, 0) < 0 || status != 0) ++failures;
            if (WIFSIGNALED(status))
                std::fprintf(stderr, "shots: a walk ended by signal %d\n", WTERMSIG(status));
        }
    }
    if (walks == 0) std::fprintf(stderr, "shots: there is no such chapter\n");
    if (walks && failures == 0) std::printf("%d walks saved their pictures in %s\n", walks, folder.c_str());
    return walks && failures == 0 ? 0 : 1;
}
