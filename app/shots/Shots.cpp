#include "app/shots/Shots.h"

#include <sys/prctl.h>
#include <sys/wait.h>
#include <unistd.h>

#include <algorithm>
#include <csignal>
#include <cstdio>
#include <filesystem>
#include <set>
#include <thread>

#include "app/shots/Walker.h"
#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/device/ChannelAgent.h"
#include "engine/service/Files.h"
#include "game/core/Languages.h"
#include "game/launch/GameApplication.h"

namespace {

struct Setting {
    std::string name;
    int height;
    int language;  // its number
};

// At each of its pictures a notice comes: the others would find the same.
constexpr std::string_view kNoticed = "1136-en";

// Each height in each language.
std::vector<Setting> everySetting() {
    std::vector<Setting> settings;
    for (int height : {1136, 960})
        for (int language = 1; language <= static_cast<int>(std::size(kLanguages)); ++language)
            settings.push_back(
                {formatText("%d-%s", height, kLanguages[language - 1].name), height, language});
    return settings;
}

// One to a line, so that changes of several people keep apart.
// clang-format off
constexpr Chapter (*kChapters[])() = {
    startChapter,
    guideChapter,
    productionChapter,
    researchChapter,
    plotsChapter,
    itemsChapter,
    commanderChapter,
    tasksChapter,
    fleetChapter,
    talkChapter,
    campaignChapter,
    seaChapter,
    battleChapter,
    lettersChapter,
    arenaChapter,
    allianceChapter,
};
// clang-format on

bool walk(const Setting& setting, const Chapter& chapter, const std::string& folder) {
    std::filesystem::create_directories(folder);
    auto failed = [&](const std::string& step, const char* reason) {
        std::string report =
            formatText("shots %s, %s: \"%s\" %s\n", setting.name, chapter.name, step, reason);
        const std::vector<std::string> lines = log::take();
        constexpr std::size_t kLast = 20;
        for (std::size_t at = lines.size() - std::min(lines.size(), kLast); at < lines.size(); ++at)
            report += "    " + lines[at] + '\n';
        std::fputs(report.c_str(), stderr);  // in one piece: others walk too
        return false;
    };
    auto window = Window::open({{640, static_cast<float>(setting.height)}, true, "Farwater"});
    if (!window) return failed("window", "could not be opened");
    // Everybody is new, on a server that has seen walks before too.
    channel::localChannel().userId = formatText("walker%s%s%d%s", setting.name, chapter.name, clock::now(),
                                                chapter.isVeteran ? "-veteran" : "");
    GameSysLoginInfo::sharedGameSysLoginInfo()->ServerchangeDefTextList(setting.language);
    GameApplication game;
    if (!game.applicationDidFinishLaunching()) return failed("launch", "was refused");
    Walker walker(*window);
    bool isFine = true;
    for (const Step& step : chapter.steps) {
        const std::string picture = folder + "/" + step.picture;
        if (!step.act() || (step.lasts && !Walker::settle())) {
            const bool isSaved = walker.save(picture + "-failed.png");
            return failed(step.picture,
                          isSaved ? "could not be reached: see its picture" : "could not be reached");
        }
        if (!walker.save(picture + ".png")) return failed(step.picture, "could not be saved");
        std::vector<std::string> blocks = stumblingBlocks();
        if (Node* root = Walker::game(); root && setting.name == kNoticed) {
            const std::vector<std::string> hidden = blocksOfNotice(*root);
            blocks.insert(blocks.end(), hidden.begin(), hidden.end());
        }
        for (const std::string& block : blocks) {
            std::fprintf(stderr, "shots %s, %s: on \"%s\" %s\n", setting.name.c_str(), chapter.name,
                         step.picture, block.c_str());
            isFine = false;
        }
    }
    return isFine;
}

// A process of its own for each walk: the game keeps its state until the process ends.
pid_t start(const Setting& setting, const Chapter& chapter, const std::string& folder) {
    std::fflush(nullptr);
    pid_t child = fork();
    if (child != 0) return child;
    ::prctl(PR_SET_PDEATHSIG, SIGKILL);  // whoever ends the program ends its walks
    std::string settings = std::filesystem::temp_directory_path() / "farwater-shots-XXXXXX";
    if (!mkdtemp(settings.data())) _exit(1);
    files::setWritableFolder(settings);
    bool fine = walk(setting, chapter, folder + "/" + setting.name);
    std::filesystem::remove_all(settings);
    std::fflush(nullptr);
    _exit(fine ? 0 : 1);
}

// Waits for the next walk that ends.
bool isNextFine() {
    int status = 1;
    if (waitpid(-1, &status, 0) < 0) return false;
    if (WIFSIGNALED(status)) std::fprintf(stderr, "shots: a walk ended by signal %d\n", WTERMSIG(status));
    return status == 0;
}

// Takes the word out when it is there.
bool pick(std::vector<std::string>& words, std::string_view word) { return std::erase(words, word) > 0; }

}  // namespace

int takeShots(const std::string& folder, std::string_view only) {
    std::vector<std::string> words = only.empty() ? std::vector<std::string>{} : splitText(only, ",");
    const std::vector<Setting> every = everySetting();
    std::vector<const Setting*> settings, allSettings;
    for (const Setting& setting : every) {
        allSettings.push_back(&setting);
        if (pick(words, setting.name)) settings.push_back(&setting);
    }
    std::vector<Chapter> chapters, allChapters;
    for (const auto& make : kChapters) {
        allChapters.push_back(make());
        if (pick(words, allChapters.back().name)) chapters.push_back(allChapters.back());
    }
    std::set<std::string_view> pictures;
    for (const Chapter& chapter : allChapters)
        for (const Step& step : chapter.steps) {
            if (pictures.insert(step.picture).second) continue;
            std::fprintf(stderr, "shots: two pictures are called %s\n", step.picture);
            return 1;
        }
    if (!words.empty()) {
        std::fprintf(stderr, "shots: nothing is called %s; there are", words.front().c_str());
        for (const Chapter& chapter : allChapters) std::fprintf(stderr, " %s", chapter.name);
        for (const Setting& setting : every) std::fprintf(stderr, " %s", setting.name.c_str());
        std::fputs("\n", stderr);
        return 1;
    }

    std::error_code error;
    std::filesystem::create_directories(folder, error);
    if (error) {
        std::fprintf(stderr, "shots: %s cannot be made: %s\n", folder.c_str(), error.message().c_str());
        return 1;
    }

    const unsigned cores = std::max(1u, std::thread::hardware_concurrency());
    unsigned walks = 0, ended = 0, failures = 0;
    for (const Chapter& chapter : chapters.empty() ? allChapters : chapters)
        for (const Setting* setting : settings.empty() ? allSettings : settings) {
            if (walks - ended == cores) ++ended, failures += !isNextFine();
            if (start(*setting, chapter, folder) < 0) return std::perror("shots"), 1;
            ++walks;
        }
    for (; ended < walks; ++ended) failures += !isNextFine();
    if (failures == 0) std::printf("%u walks saved their pictures in %s\n", walks, folder.c_str());
    return failures == 0 ? 0 : 1;
}
