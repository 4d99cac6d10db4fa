#include "game/UI/Shared/GameScene.h"

#include "engine/scene/Director.h"
#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Tags.h"

GameScene* gameScene() {
    Scene* running = Director::sharedDirector()->runningScene();
    return running ? running->childByTag<GameScene>(kTagMainScene) : nullptr;
}

Node* openScreen(std::string_view layout, const ScreenOpening& opening) {
    GameScene* game = gameScene();
    return game ? game->openScreen(layout, opening) : nullptr;
}

Ref<Scene> loginScene() {
    Ref<Scene> scene = Scene::create();
    if (Ref<Node> home = loadLayout("HomeLayer.ccbi", scene)) scene->addChild(home);
    return scene;
}
