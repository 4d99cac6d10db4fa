// The engine's targets: a full screen costs at most 0.5 ms of CPU outside the driver and 30 draw calls, and
// 57 layouts load in one frame of 16 ms once parsed.
#include <cstdio>
#include <filesystem>
#include <vector>

#include "bench/Measure.h"
#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/Layout.h"
#include "engine/scene/Director.h"
#include "engine/service/Files.h"

namespace {

// 60 groups of 15 nodes: a group with a sprite, a nine-slice and a label in each, and plain nodes and sprites
// around them; a fifth of them moves.
Ref<Scene> fullScreen() {
    static constexpr const char* pictures[] = {"icon_anchor.png", "star.png", "buttonblue_normal.png",
                                               "row_plate.png"};
    auto scene = Scene::create();
    for (int i = 0; i < 60; ++i) {
        auto group = Node::create();
        group->setPosition(static_cast<float>(i % 6) * 100, static_cast<float>(i) * 18);
        scene->addChild(group);
        auto plate = NineSlice::create("row_raised.png");
        plate->setSize(90, 60);
        group->addChild(plate);
        group->addChild(Label::create("Fleet " + std::to_string(i), "Helvetica", 20), 2);
        for (int k = 0; k < 12; ++k) {
            auto sprite = Sprite::create(pictures[k % 4]);
            sprite->setScale(0.3f);
            sprite->setPosition(static_cast<float>(k) * 7, 20);
            if (k % 4 == 0)
                sprite->runAction(repeatForever(sequence({moveBy(1, {5, 5}), moveBy(1, {-5, -5})})));
            group->addChild(sprite, k % 3);
        }
    }
    return scene;
}

void measureFrames() {
    auto window = Window::open({{640, 1136}, true, "bench"});
    if (!window) return;
    Director::sharedDirector()->runScene(fullScreen());
    printFrames(*window, "900 nodes, 60 of them labels");
    Director::sharedDirector()->runScene(Scene::create());
    window->frame(0);
}

void measureLayouts() {
    const std::string file = std::string(ASSET_FOLDER) + "/EngineBench.ccbi";
    std::string layout = "<Node size=\"640 120\">\n";
    for (int i = 0; i < 5; ++i)
        layout +=
            "<NineSlice frame=\"row_plate.png\" pos=\"50% 50%\" size=\"600 100\"/>\n"
            "<Label key=\"fleet\" pos=\"40 top-30\" anchor=\"0 0.5\" fontSize=\"24\"/>\n"
            "<Button normal=\"buttonblue_normal.png\" down=\"buttonblue_down.png\" pos=\"right-90 50%\" "
            "size=\"140 54\"/>\n";
    if (!files::replace(file, layout + "</Node>\n")) return;
    files::setAssetFolder(ASSET_FOLDER);
    LayoutReader::read("EngineBench.ccbi", nullptr);
    std::vector<double> times;
    for (int i = 0; i < 50; ++i) {
        auto start = SteadyClock::now();
        std::vector<Ref<Node>> roots;
        for (int k = 0; k < 57; ++k) roots.push_back(LayoutReader::read("EngineBench.ccbi", nullptr));
        times.push_back(milliseconds(SteadyClock::now() - start));
    }
    std::printf("57 parsed layouts of 16 nodes: %.3f ms\n", median(times));
    std::filesystem::remove(file);
}

}  // namespace

int main() {
    files::setAssetFolder(ASSET_FOLDER);
    measureFrames();
    measureLayouts();
}
