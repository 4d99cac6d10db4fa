/*
 * Dresses one cell node for what lies there and draws it in separate groups. RefreshIslandsNode
 * copies the place, resets what an earlier place left behind, and then fills the node as a
 * player's island, as wild land, or not at all. A node can be refreshed for another place, so both
 * fillings set picture, scale and level plate anew. drawTurn draws one group at a time for its
 * caller, and a tap hands the node itself to the map.
 */
#include "game/UI/World/IslandsNode.h"

#include "engine/draw/Renderer.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/World/WorldBg.h"
#include "game/core/GameQenHelper.h"

namespace {

constexpr float kLongestName = 128, kNameHeight = 26;
constexpr Point kLevelOfWildLand{80, 26};
constexpr float kLineOfName = 18;

// The colour of an island's flag and lights.
Color colorOf(IslandsNode::Owner owner) {
    switch (owner) {
        case IslandsNode::Owner::Player:
            return {0, 207, 244};
        case IslandsNode::Owner::Ally:
            return {0, 230, 118};
        default:
            return {255, 84, 72};
    }
}

// Nearer and further islands, as their places have it.
float scaleAt(int placeCode) {
    constexpr float kScales[] = {1, 0.9f, 0.8f, 1};
    // The last digit of the code picks the scale in steps of three: 0 to 2 give 1, 3 to 5 give
    // 0.9, 6 to 8 give 0.8, and 9 gives 1 again. Code 1234 ends in 4, and 4 / 3 is 1, so 0.9. The
    // code must not be negative, or the index would be too.
    return kScales[placeCode % 10 / 3];
}

}  // namespace

void IslandsNode::bind(LayoutBinder& layout) {
    layout.member("islands_button", _button);
    layout.member("land", _turns[Land]);
    layout.member("plates", _turns[Plates]);
    layout.member("words", _turns[Words]);
    layout.member("islandsIcon", _island);
    layout.member("alliance_mark", _flag);
    layout.member("island_lights", _lights);
    layout.member("island_protect_icon", _dome);
    layout.member("island_name_bg", _namePlate);
    layout.member("island_name", _name);
    layout.member("islands_Levelbg", _levelPlate);
    layout.member("islands_Levelvalue", _level);
    layout.handler("IslandsButton", &IslandsNode::IslandsButton);
}

void IslandsNode::RefreshIslandsNode(const GameWorldListOne& place, Owner owner) {
    _place = place;
    const bool isPlayer = owner != Owner::Nobody;
    // The owner counts before the kind: with any owner but Nobody the cell is land, whatever
    // place.kind says. Without one, only kWildLand is land and the rest is open sea.
    _isLand = isPlayer || place.kind == GameWorldListOne::kWildLand;
    stopAllActions();
    for (const Member<Node>& turn : _turns) {
        // Stops a fade that appear() may have begun for the former place; it would go on changing
        // the opacity that is set here.
        turn->stopAllActions();
        turn->setOpacity(255);
    }
    showWhen(_isLand, {_island, _levelPlate, _level});
    showWhen(isPlayer, {_flag, _lights, _namePlate, _name});
    _dome->setVisible(_isLand && place.isProtected);
    if (_dome->isVisible()) runCCBAnimationWithAniKey("protectAni", "G9");
    if (isPlayer) showPlayer(owner);
    if (_isLand && !isPlayer) showWildLand();
}

void IslandsNode::showPlayer(Owner owner) {
    _island->setFrame("world_island_0.png");
    _island->setScale(1);
    _flag->setColor(colorOf(owner));
    _lights->setColor(colorOf(owner));
    // Set before the plate's width is measured below, as wild land may have left the other frame
    // on it.
    _levelPlate->setFrame("build_level_border.png");

    // Drops the fixed size of the last name, so that the label measures the new one at its own
    // width. A name 200 wide is then held to 128, one 90 wide keeps 90.
    _name->setDimensions({});
    _name->setText(_place.name);
    const float width = std::min(_name->size().width, kLongestName);
    _name->setDimensions({width, kNameHeight});
    // The level and the name stand side by side, in the middle together.
    const float level = _levelPlate->size().width, left = (size().width - level - width) / 2;
    showLevel({left + level / 2, kLineOfName});
    // With a node 200 wide, a plate of 30 and a name of 100, left is 35: the plate is centred at
    // 50 and the name at 35 + 30 + 50 + 2 = 117.
    const Point middle{left + level + width / 2 + 2, kLineOfName};
    _name->setPosition(middle);
    _namePlate->setPosition(middle);
    _namePlate->setSize({width + 10, kNameHeight});
}

void IslandsNode::showWildLand() {
    _island->setFrame(_place.picture);
    _island->setScale(scaleAt(_place.placeCode));
    // Lit where one of the player's fleets stays.
    _levelPlate->setFrame(_place.isMarked ? "build_level_border1.png" : "build_level_border.png");
    showLevel(kLevelOfWildLand);
}

void IslandsNode::showLevel(Point place) {
    _level->setText(GameQenHelper::getStrFromInt(_place.level));
    _level->setPosition(place);
    _levelPlate->setPosition(place);
}

void IslandsNode::appear() {
    for (const Member<Node>& turn : _turns) {
        turn->setOpacity(0);
        turn->runAction(fadeIn(0.4f));
    }
}

void IslandsNode::drawTurn(Renderer& renderer, Turn turn) {
    const Affine outer = renderer.transform;
    // The turn is visited directly and not through this node, so the node's own place has to be
    // multiplied in here. The old transform goes back afterwards, or whatever is drawn next would
    // be shifted by this island.
    renderer.transform = outer * toParent();
    _turns[turn]->visit(renderer);
    renderer.transform = outer;
}

void IslandsNode::IslandsButton(Node*, int) {
    // The tile, the islands, what tilts with the device, the map.
    if (auto* map = ancestorAs<WorldBg>(3)) map->open(*this);
}
