#pragma once

#include <span>
#include <string_view>
#include <type_traits>

#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameUILogic.h"
#include "game/UI/Shared/GameScene.h"

// How a full screen opens over the game scene.
struct ScreenPlace {
    int tag = 0;
    int z = 14;
    int frame = 0;             // 1 to 5, 0 for none
    std::string_view title{};  // the key of the frame's title
    FrameOrder order{16, 16, 13, 15};
    float viewsHiddenAfter = 0.2f;  // seconds
};

// A layout, the class that it makes, and for full screens how they open. Every subject lists its own in its
// Screens.cpp:
//
//     constexpr ScreenRow kScreens[] = {
//         {"FAQlayer", layer<FAQlayer>, {.tag = 1101}},
//         {"EmailPiece", node<EmailPiece>},
//     };
//     ScreenRows settingsScreens() { return kScreens; }
struct ScreenRow {
    std::string_view layout;
    GameCCBIHelper::Maker make;
    ScreenPlace place{};
    int numbered = 0;  // stands for so many layouts, the number behind each
};
using ScreenRows = std::span<const ScreenRow>;

// Popups, bars, rows and effects. Without a class of its own a node only plays its layout's timelines.
template <class T = GameBaseUINode>
Ref<Node> node() {
    static_assert(std::is_base_of_v<GameBaseUINode, T>);
    return engine::create<T>();
}

// Full screens and some lists.
template <class T = GameBaseUILayer>
Ref<Node> layer() {
    static_assert(std::is_base_of_v<GameBaseUILayer, T>);
    return engine::create<T>();
}

// From now on layouts may name these classes, and openScreen() knows the places. The rows must stay.
void registerScreens(ScreenRows rows);
// How the layout's screen opens; the usual place for one that no row names.
const ScreenPlace& placeOf(std::string_view layout);
