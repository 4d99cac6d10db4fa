/*
 * Shows the player's record on the strip and opens the screens behind its buttons. Once the layout
 * is loaded, two progress bars are added to it, and then the refresh methods copy the current
 * values into labels, bars and icons. Nothing here watches the record, so a refresh has to be
 * called again after it changes. The handlers keep no state of their own and act through the game
 * scene or openScreen.
 */
#include "game/UI/Main/CharacterBar.h"

#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/SubSecondStage.h"
#include "game/core/GameQenHelper.h"

namespace {

constexpr float kNameWidth = 262;  // up to the badge of the rank

// How strong a commander is shows in the colour.
struct PowerColor {
    int below;
    Color color;
};
// Rows must stay in ascending order, because powerColor takes the first limit that lies above the
// power.
constexpr PowerColor kPowerColors[] = {{1'000, {202, 202, 202}},
                                       {10'000, {255, 255, 255}},
                                       {100'000, {0, 255, 0}},
                                       {200'000, {54, 103, 236}},
                                       {300'000, {252, 227, 0}}};
constexpr Color kStrongest{222, 112, 14};

// A limit itself belongs to the next row: 999 gives the first colour, 1'000 the second, and
// 300'000 passes every row and gets kStrongest.
Color powerColor(int power) {
    for (const PowerColor& row : kPowerColors)
        if (power < row.below) return row.color;
    return kStrongest;
}

constexpr Color kRoom{255, 255, 255}, kAlmostFull{255, 155, 0}, kFull{255, 0, 0};

// Full is tested before almost full, so red wins where both hold. With capacity 5000 and warning
// 3000, 2999 is white, 3000 orange and 5000 red. An amount of 0 stays white even if capacity or
// warning is 0 too.
void showAmount(const Member<Label>& label, int amount, int capacity, int warning) {
    label->setText(GameQenHelper::getUINumber(amount));
    const bool any = amount > 0;  // nothing cannot be too much
    label->setColor(any && amount >= capacity ? kFull : any && amount >= warning ? kAlmostFull : kRoom);
}

// Takes away the child of the root with this tag before opening the layout, so that an earlier
// copy does not stay beneath the new one. The tag therefore has to be the one that screen carries.
// Without a game scene only the removal is skipped.
void openAnew(std::string_view layout, int tag) {
    if (GameScene* game = gameScene()) game->root()->removeChildByTag(tag);
    openScreen(layout);
}

}  // namespace

// The strings are the names used in the layout and must match it letter for letter; some differ
// from the fields, as "IronQuantity" fills _metal and "GemQuantity" fills _crystals.
void CharacterBar::bind(LayoutBinder& layout) {
    layout.member("UserName", _userName);
    layout.member("UserNameBG", _userNameBG);
    layout.member("CharacteraLevel", _level);
    layout.member("power", _power);
    layout.member("powerBG", _powerBG);
    layout.member("GemQuantity", _crystals);
    layout.member("IronQuantity", _metal);
    layout.member("SliconQuantity", _silicon);
    layout.member("CoinQuantity", _money);
    layout.member("OilQuantity", _oil);
    layout.member("UraniumQuantity", _uranium);
    layout.member("CharacterHead", _head);
    layout.member("Experience", _experiencePlace);
    layout.member("mobility_value", _energyPlace);
    layout.member("rank_logo", _rankPlace);
    layout.member("attackicon", _attack);
    layout.member("defenseicon", _defence);
    layout.member("speedupicon", _speed);
    layout.member("peaceicon", _peace);
    layout.handler("onCharacterButton", &CharacterBar::onCharacterButton);
    layout.handler("onCharacterNameButton", &CharacterBar::onCharacterNameButton);
    layout.handler("onResourcesButton", &CharacterBar::onResourcesButton);
    layout.handler("onStatusButton", &CharacterBar::onStatusButton);
    layout.handler("onRanklistButton", &CharacterBar::onRanklistButton);
    layout.handler("onRechargeButton", &CharacterBar::onRechargeButton);
    layout.handler("onCharacterEnergeButton", &CharacterBar::onCharacterEnergeButton);
}

void CharacterBar::onNodeLoaded() {
    // The bars have to exist before the first refresh, which passes over a missing bar and would
    // leave it without the commander's values.
    _experience = addBar("progressbar1value.png", _experiencePlace.get(), kTagExperience);
    _energy = addBar("progressbar2value.png", _energyPlace.get(), kTagEnergy);
    RefreshCharacterInfo();
    RefreshResourceInfo();
}

// Returns null when the bar cannot be created, which the refresh allows for. The position of the
// place is copied unchanged, so both must share the same parent coordinates; without a place the
// bar keeps its default position.
Ref<GameProgressBar> CharacterBar::addBar(std::string_view frame, Node* place, int tag) {
    auto bar = GameProgressBar::create(frame, "", 99, 0, 100, false, false, "%s", "Courier", 16);
    if (!bar) return nullptr;
    if (place) bar->setPosition(place->position());
    addChild(bar, 100, tag);
    return bar;
}

// May be called any number of times: texts and bars are overwritten, and the rank badge is
// replaced.
void CharacterBar::RefreshCharacterInfo() {
    const GamePlayerCommanderInfo& commander = player().playerCommanderInfo;
    if (_experience)
        _experience->refreshProgress(commander.experience, 0, commander.experienceNeeded(), false, false);
    if (_energy)
        _energy->refreshProgress(commander.energy, 0, GamePlayerCommanderInfo::kEnergyMaximum, false, false);
    // The name is written twice, to the label and to the one behind it, and both get the same
    // width limit so that they stay aligned.
    for (const Member<Label>& label : {_userName, _userNameBG}) {
        label->setText(player().m_strNickName);
        label->fitWidth(kNameWidth);
    }
    for (const Member<Label>& label : {_power, _powerBG})
        label->setText(std::to_string(commander.maximumBattle));
    // Only the front label takes the colour of the power; the one behind keeps its own.
    _power->setColor(powerColor(commander.maximumBattle));
    _level->setText(commander.getCommanderLevel());

    // The old badge goes first, or badges would pile up under one tag. If the new rank has no
    // picture, no badge is shown rather than an outdated one.
    removeChildByTag(kTagRank);
    if (auto badge = Sprite::create(formatText("ui_rank_%d.png", commander.rank)); badge && _rankPlace) {
        badge->setScale(0.4f);
        badge->setPosition(_rankPlace->position());
        addChild(badge, 9, kTagRank);
    }
    // Any profession that does not start with '2', an empty one included, gets the first head.
    _head->setFrame(player().m_strProfession.starts_with('2') ? "player_head2.png" : "player_head1.png");
}

void CharacterBar::RefreshResourceInfo() {
    const GamePlayerInfo& owner = player();
    const GamePlayerResourcesInfo& resources = owner.playerResourcesInfo;
    // One threshold serves all five stored resources, while each has its own capacity. Crystals
    // have neither, so their label is set without a colour.
    const int warning = owner.m_iProtectedResources;
    _crystals->setText(GameQenHelper::getUINumber(resources.getdiamondNumber()));
    showAmount(_metal, resources.getmetalNumber(), owner.m_iMetalMax, warning);
    showAmount(_silicon, resources.getsiliconNumber(), owner.m_iSiliconMax, warning);
    showAmount(_uranium, resources.geturaniumNumber(), owner.m_iUraniumMax, warning);
    showAmount(_oil, resources.getoilNumber(), owner.m_iOilMax, warning);
    showAmount(_money, resources.getmoneyNumber(), owner.m_iMoneyMax, warning);
    RefreshBuff();
}

// Also runs at the end of RefreshResourceInfo, so a caller of that need not call it again.
void CharacterBar::RefreshBuff() {
    const GamePlayerBufferInfo& buffs = player().playerBufferInfo;
    struct Icon {
        const Member<Sprite>& picture;
        int seconds;
    };
    // An icon is white while at least one second is left and black otherwise. A value of 0 or less
    // counts as not running and is not passed to secondsLeft.
    for (const Icon& icon :
         {Icon{_attack, buffs.get_atkBuffer1Time()}, Icon{_defence, buffs.get_defBuffer1Time()},
          Icon{_speed, buffs.get_speedTime()}, Icon{_peace, buffs.get_peaceTime()}})
        icon.picture->setColor(icon.seconds > 0 && player().secondsLeft(icon.seconds) >= 1
                                   ? Color{255, 255, 255}
                                   : Color{0, 0, 0});
}

void CharacterBar::onCharacterButton(Node*, int) {
    HelperX::gameCCLog("onCharacterButton");
    openAnew("CharacterLayer", kTagCommander);
}

void CharacterBar::onCharacterNameButton(Node* sender, int event) { onCharacterButton(sender, event); }

void CharacterBar::onResourcesButton(Node*, int) {
    HelperX::gameCCLog("onResourcesButton");
    openAnew("IslandStateLayer", kTagIslandState);
}

// Opens the same layout as onResourcesButton, but on page 2 and at its own depth.
void CharacterBar::onStatusButton(Node*, int) {
    HelperX::gameCCLog("onStatusButton");
    openScreen("IslandStateLayer", {.z = 14, .page = 2});
}

void CharacterBar::onRanklistButton(Node*, int) {
    HelperX::gameCCLog("onRanklistButton");
    playClick();
    openScreen("RankLayer");
}

void CharacterBar::onRechargeButton(Node*, int) {
    HelperX::gameCCLog("onRechargeButton");
    playClick();
    // The shop is hung on the scene's root, so without a scene the tap has no effect beyond the
    // click.
    if (GameScene* game = gameScene()) openGemShop(game->root(), this);
}

void CharacterBar::onCharacterEnergeButton(Node*, int) {
    HelperX::gameCCLog("onCharacterEnergeButton");
    tapped("ResetButton");
    if (GameScene* game = gameScene()) offerEnergy(game->root(), {.z = 90, .tag = 7000});
}
