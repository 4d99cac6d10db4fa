// Every layout of the game, built as the game builds it.

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <iterator>
#include <set>

#include "engine/base/Log.h"
#include "engine/layout/Layout.h"
#include "engine/layout/LayoutFile.h"
#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/launch/GameCCBIConfig.h"
#include "tests/support/Stage.h"

namespace {

std::vector<std::filesystem::path> layoutFiles() {
    std::vector<std::filesystem::path> files;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(SOURCE_FOLDER "/assets/layouts"))
        if (entry.is_regular_file()) files.push_back(entry.path());
    std::sort(files.begin(), files.end());
    return files;
}

std::string textOf(const std::filesystem::path& path) {
    std::ifstream file(path);
    return {std::istreambuf_iterator<char>(file), {}};
}

struct LayoutFiles : testing::TestWithParam<float> {};

TEST_P(LayoutFiles, LoadAndRunWithoutAComplaint) {
    for (const std::filesystem::path& path : layoutFiles()) {
        SCOPED_TRACE(path.filename());
        Stage stage({640, GetParam()});
        GameCCBIConfig::sharedGameCCBIConfig()->setCCBIConfig();
        GameBaseTextLoader::sharedGameBaseTextLoaderWithSetList("translation_en.plist|faq_en.plist");
        Ref<Node> root = loadLayout(path.filename().string(), nullptr);
        ASSERT_TRUE(root) << testing::PrintToString(log::take(log::Level::Error));
        stage.add(root);
        stage.step(0.5f);
        stage.draw();
        EXPECT_THAT(log::take(log::Level::Error), testing::IsEmpty());
    }
}

INSTANTIATE_TEST_SUITE_P(Heights, LayoutFiles, testing::Values(1136.0f, 960.0f));

// What the layout names, in the files that it takes in too.
void collectNames(const LayoutElement& element, std::set<std::string>& names) {
    names.insert(element.member);
    for (const LayoutElement::Handler& handler : element.handlers) names.insert(handler.name);
    for (const LayoutTimeline& timeline : element.timelines)
        for (const LayoutTimeline::Event& event : timeline.events) names.insert(event.handler);
    for (const LayoutElement& child : element.children) collectNames(child, names);
}

// A name that a class lists and its layout does not know is a slip of the pen: nothing else would tell.
TEST(LayoutFiles, HoldWhatTheirClassesAskFor) {
    Stage stage;
    GameCCBIConfig::sharedGameCCBIConfig()->setCCBIConfig();
    for (const std::filesystem::path& path : layoutFiles()) {
        const std::string file = path.filename().string();
        std::set<std::string> names;
        collectNames(parseLayoutFile(file)->root, names);
        for (const std::string& name : LayoutBinder::namesOf(loadLayout(file, nullptr)))
            EXPECT_THAT(names, testing::Contains(name)) << file;
    }
}

TEST(LayoutFiles, TheirTextsExistInEveryLanguage) {
    Stage stage;
    for (const char* language : {"hans", "hant", "en"}) {
        auto* texts = GameBaseTextLoader::sharedGameBaseTextLoaderWithSetList(
            "translation_" + std::string(language) + ".plist");
        for (const std::filesystem::path& path : layoutFiles()) {
            const std::string content = textOf(path);
            constexpr std::string_view kKey = " key=\"";
            for (std::size_t at = 0; (at = content.find(kKey, at)) != std::string::npos;) {
                at += kKey.size();
                const std::string key = content.substr(at, content.find('"', at) - at);
                if (key.find("${") != std::string::npos) continue;
                EXPECT_NE(texts->getTextWithKey(key), "")
                    << path.filename() << ": " << key << ", " << language;
            }
        }
    }
}

}  // namespace
