/*
 * Gives any reward the name, description and icon that a row or popup needs. Items and ships are
 * looked up through their own view models, the other kinds have fixed texts and pictures. Kinds
 * without a description leave it empty.
 */
#include "game/GameplayerOne/Thing.h"

#include "game/GameplayerOne/GamePlayerPropOne.h"
#include "game/GameplayerOne/GamePlayerShipOne.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/rules/Rewards.h"
#include "game/tables/Levels.h"

Thing thingOf(const Reward& reward) {
    // Local view models are used so that the shared ones keep what a screen is showing.
    GamePlayerPropOne item;
    GamePlayerShipOne ship;
    switch (reward.kind) {
        case RewardKind::None:
            return {};
        case RewardKind::Reputation:
            return {gameText("honor"), gameText("player_honor_tip_3"), "player_shengwang.png"};
        case RewardKind::Crystals:
            return {gameText("gem"), gameText("player_gem_tip_1"), "resourse_normal_gem.png"};
        case RewardKind::Item:
            item.getOnepropInfobyPropID(reward.id);
            // Returning the item as a Thing copies its base part and drops the rest; the ship
            // below is treated alike.
            return item;
        case RewardKind::Ship:
            ship.getOneShipInfobyIndex(reward.id, kHighestLevel);
            return ship;
        case RewardKind::Experience:
            return {gameText("sample_general_exp"), "", "player_exp.png"};
        case RewardKind::Metal:
            return {gameText("metal"), "", "resourse_normal_metal.png"};
        case RewardKind::Oil:
            return {gameText("oil"), "", "resourse_normal_oil.png"};
        case RewardKind::Silicon:
            return {gameText("silicon"), "", "resourse_normal_silicon.png"};
        case RewardKind::Uranium:
            return {gameText("uranium"), "", "resourse_normal_uranium.png"};
        case RewardKind::Money:
            return {gameText("money"), "", "resourse_normal_gold.png"};
    }
    // Reached by a value that no case names, which then counts as an empty reward.
    return {};
}
