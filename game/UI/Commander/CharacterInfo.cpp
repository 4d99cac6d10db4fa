/*
 * Shows the commander's experience, honours, level and energy, and passes each refresh on to the
 * four bars below. onNodeLoaded sets name and head once; RefreshCharacterInfo redraws the rest
 * from the shared player and can be called at any time after that. A timer of one second keeps the
 * energy countdown moving while energy is below its maximum.
 */
#include "game/UI/Commander/CharacterInfo.h"

#include <algorithm>

#include "game/UI/Commander/CommanderBars.h"
#include "game/UI/Shared/Screen.h"
#include "game/rules/Prices.h"
#include "game/tables/Levels.h"

namespace {

const GamePlayerCommanderInfo& commander() { return player().playerCommanderInfo; }

}  // namespace

void CharacterInfo::bind(LayoutBinder& layout) {
    layout.member("UserName", _name);
    layout.member("CharacteraLevel", _level);
    layout.member("CharacterLabel3", _honour);
    layout.member("CharacterLabel_Exp", _experience);
    layout.member("CharacterLabel_Energy", _energy);
    layout.member("CharacterHead", _head);
    layout.member("CharacterLabel1", _experienceBar);
    layout.member("CharacterLabel2", _energyBar);
    layout.member("Button_EnergyUpdate", _buyEnergy);
    layout.handler("EnergyUpdateButton", &CharacterInfo::EnergyUpdateButton);
}

void CharacterInfo::onNodeLoaded() {
    _name->setText(player().m_strNickName);
    // A profession that starts with 2 gets the second head; any other, an empty one included, gets
    // the first.
    _head->setFrame(player().m_strProfession.starts_with('2') ? "player_head2.png" : "player_head1.png");
    RefreshCharacterInfo();
}

void CharacterInfo::RefreshCharacterInfo() {
    // The part lies between 0 and 1 and serves both bar and text. 150 of 200 gives 0.75 and "75%";
    // fractions are cut off, so 199 of 200 still reads 99%.
    const float part = partOf(commander().experience, commander().experienceNeeded());
    _experienceBar->setScaleX(part);
    _experience->setText(formatText("%d%%", static_cast<int>(part * 100)));
    _honour->setText(std::to_string(commander().honours));
    _level->setText(commander().getCommanderLevel());
    _energyBar->setScaleX(partOf(commander().energy, GamePlayerCommanderInfo::kEnergyMaximum));
    RefreshCharacterInfo_EnergyUpdateButton();

    // Stopping the timer first keeps it single however often a refresh comes. The direct call
    // afterwards draws the text at once, not a second later.
    unschedule(&CharacterInfo::showEnergy);
    if (commander().energy < GamePlayerCommanderInfo::kEnergyMaximum) schedule(&CharacterInfo::showEnergy, 1);
    showEnergy(0);

    // The bars are looked up by tag at each refresh, and one that is not there is passed over.
    if (auto* rank = childByTag<RankBar>(kTagRank)) rank->RefreshRankBar();
    if (auto* leadership = childByTag<CommandingForceBar>(kTagLeadership))
        leadership->RefreshCommandingForceBar();
    if (auto* fame = childByTag<FameBar>(kTagFame)) fame->RefreshFameBar();
    if (auto* defence = childByTag<DefendBar>(kTagDefence)) defence->RefreshDefendBar();
}

// The energy itself is the model's matter; here the time to the next point goes by.
void CharacterInfo::showEnergy(float) {
    constexpr int kMost = GamePlayerCommanderInfo::kEnergyMaximum;
    const int energy = commander().energy;
    // At full energy there is no next point to wait for, so the time is left out.
    if (energy >= kMost) return _energy->setText(formatText("%d/%d", energy, kMost));
    const std::string left = HelperX::diffOfTimesBylong(0, commander().getCommanderEnergyTime(), 0);
    _energy->setText(formatText("%d/%d (%s)", energy, kMost, left));
}

void CharacterInfo::RefreshCharacterInfo_EnergyUpdateButton() {
    const bool isFull = commander().energy >= GamePlayerCommanderInfo::kEnergyMaximum;
    // The limit depends on the VIP level. Where it is 3, the button still shows after two
    // purchases and is gone after the third.
    const bool isSold = commander().energyPurchases < EnergyBuyLimitTable[player().getPlayerVipLevel()];
    HelperX::gameCCLog("energy %d", isFull ? 2 : isSold ? 0 : 3);
    _buyEnergy->setVisible(!isFull && isSold);
    // The price follows from the purchases already made, so it is set anew at each refresh.
    showPrice(_buyEnergy, price::energy(commander().energyPurchases));
}

void CharacterInfo::EnergyUpdateButton(Node*, int) {
    playClick();
    offerEnergy(screenAround(this), {.z = 90, .tag = 7000});
}
