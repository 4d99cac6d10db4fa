/*
 * Shows a popup with the values of the shared ship and, beside them, the bonuses that apply. open
 * chooses the ship and loads the layout; onNodeLoaded then writes the plain values, makes the
 * hidden bonus labels and calls Refresh, which places and shows those that have something to say.
 * Refresh relies on both earlier steps, because it uses the labels and the widths of the written
 * values.
 */
#include "game/UI/Production/ShipmxLayer.h"

#include "game/GameplayerOne/GamePlayerShipOne.h"
#include "game/UI/Shared/Screen.h"

namespace {

// No bonus gives an empty text, which Refresh skips: 0 becomes \"\" and 12 becomes \"+12\".
std::string plus(int bonus) { return bonus == 0 ? "" : "+" + std::to_string(bonus); }
// Bonuses that come as text are compared as text, so just these two spellings of zero count as
// none; \"0.50\" becomes \"+0.50\".
std::string plus(const std::string& bonus) { return bonus == "0" || bonus == "0.00" ? "" : "+" + bonus; }

}  // namespace

void ShipmxLayer::open(Node* screen, Node* owner, int shipNumber, int level) {
    // The ship must be in the shared model before the layout is loaded, because onNodeLoaded takes
    // it from there.
    GamePlayerShipOne::sharedGamePlayerShipOne()->getOneShipInfobyNumber(shipNumber, level);
    openPopup(loadLayout("ShipmxLayer.ccbi", owner).get(), screen, {.z = 70, .tag = kTagShipDetails});
}

void ShipmxLayer::bind(LayoutBinder& layout) {
    layout.member("_shipName", _shipName);
    layout.member("l_title", l_title);
    layout.member("_number", _number);
    layout.member("_attacktype", _attacktype);
    layout.member("_description", _description);
    layout.member("_attack", _attack);
    layout.member("_accuracy", _accuracy);
    layout.member("_crit", _crit);
    layout.member("_life", _life);
    layout.member("_leida", _leida);
    layout.member("_defense", _defense);
    layout.member("shipLogo", shipLogo);
    layout.member("attacktype", attacktype);
    layout.member("Full_button", Full_button);
    layout.handler("Fullbutton", &ShipmxLayer::Fullbutton);
}

void ShipmxLayer::onNodeLoaded() {
    const GamePlayerShipOne& ship = *GamePlayerShipOne::sharedGamePlayerShipOne();
    // A ship with index 0 leaves the layout's own texts in place, and no bonus labels are made.
    if (ship.index == 0) return;
    _shipName->setText(ship.name);
    _number->setText(std::to_string(ship.owned));
    beside(_number.get(), l_title.get(), 5);
    _attacktype->setText(attackdz(ship.shipClass));
    _description->setText(ship.description);
    const std::pair<Label*, int> values[] = {{_attack.get(), ship.attack}, {_accuracy.get(), ship.hit},
                                             {_crit.get(), ship.critical}, {_life.get(), ship.life},
                                             {_leida.get(), ship.evasion}, {_defense.get(), ship.tenacity}};
    // A value whose label the layout lacks is passed over.
    for (const auto& [label, value] : values)
        if (label) label->setText(std::to_string(value));
    shipLogo->setFrame(ship.icon);
    attacktype->setFrame(attackPNG(ship.shipClass));
    // All six labels start hidden, since a ship may have no bonus for some values.
    for (Ref<Label>& bonus : _bonuses) {
        bonus = Label::create("", "Helvetica", 24);
        bonus->setVisible(false);
        addChild(bonus);
    }
    Refresh();
}

void ShipmxLayer::Refresh() {
    const GamePlayerShipOne& ship = *GamePlayerShipOne::sharedGamePlayerShipOne();
    // The position in this list is the only link to _bonuses, so both must keep six entries.
    const std::pair<Label*, std::string> values[] = {
        {_attack.get(), plus(ship.attackBonus)}, {_accuracy.get(), plus(ship.hitBonus)},
        {_crit.get(), plus(ship.criticalBonus)}, {_life.get(), plus(ship.lifeBonus)},
        {_leida.get(), plus(ship.evasionBonus)}, {_defense.get(), plus(ship.tenacityBonus)}};
    for (std::size_t i = 0; i < _bonuses.size(); ++i) {
        const auto& [value, text] = values[i];
        if (text.empty() || !value) continue;
        Label& bonus = *_bonuses[i];
        bonus.setAnchor(0, 0);
        bonus.setColor({0, 255, 0});
        // The bonus starts one label width to the right of the value's position: a value at x 100
        // that is 40 wide puts it at x 140.
        bonus.setPosition(value->position() + Point{value->size().width, 0});
        bonus.setText(text);
        bonus.setVisible(true);
    }
}

void ShipmxLayer::Fullbutton(Node*, int) {
    tapped("ShipmxLayer::Fullbutton");
    closePopup(this);
}
