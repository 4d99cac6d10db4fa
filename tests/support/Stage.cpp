#include "tests/support/Stage.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <cstdlib>
#include <filesystem>
#include <typeinfo>

#include "engine/base/Clock.h"
#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/base/Shared.h"
#include "engine/draw/Renderer.h"
#include "engine/input/Keys.h"
#include "engine/input/TouchDispatcher.h"
#include "engine/service/Files.h"
#include "engine/service/Sound.h"
#include "engine/widget/Control.h"
#include "engine/widget/ScrollView.h"

using namespace engine;

namespace {
TouchDispatcher& touches() { return *TouchDispatcher::sharedTouchDispatcher(); }

// The classes of a node and of all around it.
std::string pathOf(const Node* node) {
    std::string path;
    for (; node; node = node->parent()) path += std::string(" ") + typeid(*node).name();
    return path;
}
}  // namespace

Stage::Stage(Size window) {
    resetShared();
    mainThread::clear();
    log::take();
    setenv("SDL_AUDIODRIVER", "dummy", 0);
    sound::takeHistory();
    std::string folder = std::filesystem::temp_directory_path() / "farwater-XXXXXX";
    folder_ = std::string(mkdtemp(folder.data())) + "/";
    files::setWritableFolder(folder_);
    files::setAssetFolder(BUILD_FOLDER "/assets");
    Director* director = Director::sharedDirector();
    director->setFrameSize(window);
    director->setDesignResolution(window);
    run(Scene::create());
}

Stage::~Stage() {
    Director::sharedDirector()->end();
    resetShared();
    mainThread::clear();
    clock::release();
    std::error_code ignored;
    std::filesystem::remove_all(folder_, ignored);
}

void Stage::run(const Ref<Scene>& scene) {
    Director::sharedDirector()->runScene(scene);
    step();
}

void Stage::step(float seconds) { Director::sharedDirector()->step(seconds); }

void Stage::press(Point where, int finger) {
    if (fingers_.size() <= static_cast<std::size_t>(finger)) fingers_.resize(finger + 1);
    fingers_[finger] = where;
    touches().began(finger, where);
    step();
}

void Stage::move(Point where, int finger) {
    fingers_[finger] = where;
    touches().moved(finger, where);
    step();
}

void Stage::release(int finger) {
    touches().ended(finger, fingers_[finger]);
    step();
}

void Stage::cancel(int finger) {
    touches().cancelled(finger);
    step();
}

void Stage::tap(Point where, int finger) {
    press(where, finger);
    release(finger);
}

void Stage::tapOn(Node* inside, std::string_view handler) {
    const Ref<Control> button(inside ? Control::byTapName(*inside, handler) : nullptr);
    if (!button) {
        ADD_FAILURE() << "nothing shows a button with " << handler;
        return;
    }
    if (touches().tappedJustNow()) step(0.6f);  // a hasty finger is passed over
    scrollTo(button);
    press(centreOf(button));
    const std::vector<Ref<Node>> holders = touches().holders(0);
    if (std::find(holders.begin(), holders.end(), button) == holders.end())
        ADD_FAILURE() << "the touch of " << handler << " goes to"
                      << (holders.empty() ? " nobody" : pathOf(holders.front()));
    release();
}

void Stage::scrollTo(const Node* node) {
    for (const Node* around = node->parent(); around; around = around->parent()) {
        const auto* list = dynamic_cast<const ScrollView*>(around);
        if (!list || !list->clipsAway(centreOf(node))) continue;
        const Point from = centreOf(list), way = from - centreOf(node);
        press(from);
        for (int i = 1; i <= 10; ++i) move(from + way * (i / 10.0f));
        step(0.2f);  // a finger that rests lets the list rest
        release();
        step(1);
    }
}

void Stage::drag(Point from, Point to, int finger) {
    press(from, finger);
    for (int i = 1; i <= 10; ++i) move(from + (to - from) * (i / 10.0f), finger);
    release(finger);
}

void Stage::pressBack() {
    keys::pressed(keys::Key::Back);
    step();
}

void Stage::draw() {
    NullRenderer nowhere;
    Director::sharedDirector()->draw(nowhere);
}

Point centreOf(const Node* node) {
    return node->toWorldSpace({node->size().width / 2, node->size().height / 2});
}
