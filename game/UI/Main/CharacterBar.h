/*
 * Declares the strip as a node whose layout supplies the labels and sprites, while the two
 * progress bars and the rank badge are added by code. The public refresh methods are separate so
 * that a caller can update just the part that changed.
 */
#pragma once

#include <string_view>

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/GamePlatFun/GameProgressBar/GameProgressBar.h"

// The strip at the top of the game scene: the commander, the six resources, running buffs, and the ways to
// the screens behind them.
class CharacterBar : public GameBaseUINode {
public:
    // The badge is found again only by its tag, whereas the bars are also held in fields.
    enum Tag { kTagExperience = 1000, kTagEnergy = 1001, kTagRank = 100033 };

    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;

    void RefreshCharacterInfo();
    void RefreshResourceInfo();
    void RefreshBuff();

    void onCharacterButton(Node* sender, int event);
    void onCharacterNameButton(Node* sender, int event);
    void onResourcesButton(Node* sender, int event);
    void onStatusButton(Node* sender, int event);
    void onRanklistButton(Node* sender, int event);
    void onRechargeButton(Node* sender, int event);
    void onCharacterEnergeButton(Node* sender, int event);

private:
    Ref<GameProgressBar> addBar(std::string_view frame, Node* place, int tag);

    Member<Label> _userName, _userNameBG, _level, _power, _powerBG;
    Member<Label> _crystals, _metal, _silicon, _money, _oil, _uranium;
    // The three places only lend their positions to the bars and the badge.
    Member<Sprite> _head, _experiencePlace, _energyPlace, _rankPlace;
    Member<Sprite> _attack, _defence, _speed, _peace;
    // Either may be null if its creation failed; test before use.
    Ref<GameProgressBar> _experience, _energy;
};
