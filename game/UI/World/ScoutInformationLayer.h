#pragma once

#include <array>

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/Gameplayerinfo/GameWorldDetailedOne.h"
#include "game/Gameplayerinfo/GameWorldListOne.h"

// Else it is wild land, with its ore.
inline bool isPlayersIsland(const GameWorldDetailedOne& place) {
    return place.kind == GameWorldListOne::kToldPlayerIsland;
}

// What the scout has seen: whose place it is, what there is to take, and who defends it.
class ScoutInformationLayer : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;

private:
    void showPlayer();
    void showWildLand();
    void showGarrison();

    struct Ships {
        Member<Sprite> icon;
        Member<Label> info;
    };
    Member<Label> _island, _time, _defender, _defenceLevel, _yield, _collected;
    Member<Node> _plunder, _mine;
    std::array<Member<Label>, 5> _resources;
    std::array<Ships, 6> _garrison;
};
