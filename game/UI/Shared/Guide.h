#pragma once

// The guide leads a new player through his first hour, step by step. What a step shows and what moves it on
// stands in UI/Main/Guide.cpp; other screens know these few steps, and tell what has happened:
//
//     gameScene()->tellGuide(GuideEvent::FightWon);
namespace guide {
constexpr int kIntro = 0, kToFirstFight = 12, kFirstFight = 16, kClosingCard = 98, kOver = 99;
}

enum class GuideEvent {
    BuildingBegun,  // of the port
    FactoryBegun,   // on a plot of the island
    ShipsOrdered,
    JobsSettled,  // a building stands, ships are there
    FightOver,
    FightWon,
    LeadershipRaised,
    SkillRaised,
    TaskRewarded,
    ItemUsed,
};
