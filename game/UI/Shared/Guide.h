#pragma once

// The guide leads a new player through his first minutes, step by step. What each step points at and what is
// left out stands in UI/Main/GuideSteps.cpp. Other screens know these few steps, and tell what the player's
// record does not:
//
//     gameScene()->tellGuide(GuideEvent::FightWon);
namespace guide {
constexpr int kIntro = 0, kToFirstFight = 12, kFirstFight = 14, kClosingCard = 98, kOver = 99;
}

enum class GuideEvent {
    FightOver,  // that of the intro
    FightWon,
    TaskRewarded,
    ItemUsed,
    Skipped,  // the player does not want to be guided
};
