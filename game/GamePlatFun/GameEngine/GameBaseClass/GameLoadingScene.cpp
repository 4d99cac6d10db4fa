#include "game/GamePlatFun/GameEngine/GameBaseClass/GameLoadingScene.h"

#include "engine/draw/Label.h"
#include "engine/scene/Director.h"
#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Tags.h"

namespace {

constexpr float kTransitionSeconds = 0.8f;

void addLayout(Scene& scene, std::string_view file, int z, int tag) {
    Ref<Node> root = loadLayout(file, &scene);
    if (root) scene.addChild(root, z, tag);
}

}  // namespace

Ref<Scene> GameLoadingScene::scene(GameSceneType from, GameSceneType to, const Dict&) {
    Ref<Scene> scene = Scene::create();
    if (Ref<GameLoadingScene> layer = create()) {
        layer->setSceneReplaceParameter(from, to);
        scene->addChild(layer);
    }
    return scene;
}

bool GameLoadingScene::init() {
    if (!Layer::init()) return false;
    if (Ref<Node> picture = loadLayout("LoadingPicture.ccbi", this)) addChild(picture);
    const Size window = Director::sharedDirector()->windowSize();
    Ref<Label> label = Label::create("Loading...", "Helvetica", 30);
    label->setPosition(window.width * 0.5f, window.height * 0.5f + 100);
    addChild(label);
    return true;
}

void GameLoadingScene::setSceneReplaceParameter(GameSceneType from, GameSceneType to) {
    _from = from;
    _to = to;
}

void GameLoadingScene::onEnterTransitionDidFinish() { schedule(&GameLoadingScene::updateReplaceScene, 1); }

void GameLoadingScene::updateReplaceScene(float) {
    unschedule(&GameLoadingScene::updateReplaceScene);
    _next = Scene::create();
    if (_from == kGameSceneLogin && _to == kGameSceneMainMap)
        addLayout(*_next, "MainMapLayer_all.ccbi", 1, kTagMainScene);
    else if (_from == kGameSceneMainMap && _to == kGameSceneLogin)
        addLayout(*_next, "HomeLayer.ccbi", 0, -1);
    else
        return;
    scheduleOnce(&GameLoadingScene::prepare, 0);  // in a frame of its own
}

void GameLoadingScene::prepare(float) {
    _preparation = std::make_unique<Preparation>(*_next);
    setFrameUpdates(true);
}

void GameLoadingScene::onFrame(float) {
    if (!_preparation->proceed()) return;
    setFrameUpdates(false);
    Director::sharedDirector()->replaceScene(_next, kTransitionSeconds);
}
