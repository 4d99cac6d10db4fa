#pragma once

#include <memory>

#include "engine/base/Dict.h"
#include "engine/draw/Preparation.h"
#include "engine/scene/Layer.h"

enum GameSceneType { kGameSceneLogin = 1, kGameSceneMainMap = 2 };

// Stands for a second between the login scene and the game scene, then builds the next one, and leaves when
// its pictures are ready.
class GameLoadingScene : public Layer {
public:
    // The dictionary is not used.
    static Ref<Scene> scene(GameSceneType from, GameSceneType to, const Dict& unused);
    static Ref<GameLoadingScene> create() { return engine::create<GameLoadingScene>(); }
    bool init() override;

    void setSceneReplaceParameter(GameSceneType from, GameSceneType to);
    void onEnterTransitionDidFinish() override;
    void updateReplaceScene(float elapsed);
    void prepare(float elapsed);
    void onFrame(float elapsed) override;

private:
    GameSceneType _from = kGameSceneLogin, _to = kGameSceneMainMap;
    Ref<Scene> _next;
    std::unique_ptr<Preparation> _preparation;  // of the next scene
};
