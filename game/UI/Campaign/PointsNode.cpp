/*
 * Draws one island of the campaign map and hands a tap on it to the map. The owner fills the
 * public fields island, stars, isOpen and hasArrow, and showState turns them into what is seen.
 * RefreshNode sets pictures and texts from its argument without storing the number; RefreshNodeNew
 * stores the number and the open state, so PointsButton and createGrayBG depend on the field
 * having been set.
 */
#include "game/UI/Campaign/PointsNode.h"

#include <algorithm>

#include "engine/scene/Director.h"
#include "game/UI/Campaign/Islands.h"
#include "game/UI/Campaign/PointsMap.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/TextColors.h"

namespace {

constexpr int kTagGrey = 3000, kTagArrow = 3001;
constexpr float kBadgeRoom = 26;    // before the name of an open island
constexpr float kBelowTitle = 110;  // there an arrow shows whole, from the window's upper edge
constexpr Color kFarAway{70, 104, 132}, kNameClosed{120, 160, 186};

// Island 3 gives "story_building3.png". A number outside 1 to kIslands gives "ERR" and no file
// name.
std::string numbered(const char* name, int island) {
    return island >= 1 && island <= kIslands ? formatText("%s%d.png", name, island) : "ERR";
}

}  // namespace

// The tag keeps the arrow single: while one stands, a further call returns early and the old place
// and scale remain. To move it, take it away first.
void pointAt(Node* node, bool points, Point place, float scale) {
    if (!points) return node->removeChildByTag(kTagArrow);
    if (node->getChildByTag(kTagArrow)) return;
    Ref<Node> arrow = loadLayout("ArrowAnimation.ccbi", node);
    if (!arrow) return;
    arrow->setPosition(place);
    arrow->setScale(scale);
    node->addChild(arrow, 99, kTagArrow);
}

void PointsNode::bind(LayoutBinder& layout) {
    layout.member("points_button", points_button);
    layout.member("pointsLogo", pointsLogo);
    layout.member("lockState", lockState);
    layout.member("rankIcon", rankIcon);
    layout.member("start_value_bg", start_value_bg);
    layout.member("startIcon", startIcon);
    layout.member("start_value", start_value);
    layout.member("level_bg", level_bg);
    layout.member("level", level);
    layout.member("_name", _name);
    layout.member("_mist", _mist);
    layout.handler("PointsButton", &PointsNode::PointsButton);
}

void PointsNode::onNodeLoaded() {
    pointsLogo->setVisible(false);
    points_button->standsFor(pointsLogo);
}

std::string PointsNode::PointsPNG(int island) { return numbered("story_building", island); }
std::string PointsNode::RankPNG(int island) { return numbered("ui_rank_", island); }

// Needs the island field and the bound logo. The copy lies one step above the logo and stays
// hidden until showState finds the island closed.
void PointsNode::createGrayBG() {
    _grey = GameGraySprite::createWithSpriteFrameName(PointsPNG(island));
    if (!_grey) return;
    _grey->setColor(kFarAway);
    _grey->setVisible(false);
    addChild(_grey, pointsLogo->zOrder() + 1, kTagGrey);
}

void PointsNode::RefreshNode(int number) {
    HelperX::gameCCLog("RefreshNode %d 关卡状态刷新", number);
    pointsLogo->setFrame(PointsPNG(number));
    rankIcon->setFrame(RankPNG(number));
    level->setText(std::to_string(number));
    setText(_name, formatText("sea_%d", number));
    showState();
}

void PointsNode::RefreshNodeNew(int number, bool isOpenNow) {
    island = number;
    isOpen = isOpenNow;
    showState();
}

void PointsNode::showState() {
    showWhen(isOpen, {pointsLogo, points_button, rankIcon, level, start_value_bg, startIcon, start_value});
    showWhen(!isOpen, {lockState, _grey, _mist});
    start_value->setText(formatText("%d/%d", stars, kStarsOfIsland));
    _name->setColor(isOpen ? textColor::kText : kNameClosed);
    // An open island's name begins at 26 and its background shifts by half of that, 13, to stay
    // centred behind both. A closed one has both at 0.
    const float room = isOpen ? kBadgeRoom : 0;
    level_bg->setPosition(room / 2, level_bg->position().y);
    _name->setPosition(room, _name->position().y);
    ArrowAdd();
}

void PointsNode::ArrowAdd() {
    // Subtracting the node's own height gives the room above it in its own coordinates. With a
    // window 960 high and the node at 800, 50 is left, so the arrow stands at 50 if the logo's top
    // place would be higher.
    const float room = Director::sharedDirector()->windowSize().height - kBelowTitle - position().y;
    pointAt(this, hasArrow, {0, std::min(pointsLogo->position().y + 84, room)}, 0.8f);
}

void PointsNode::PointsButton(Node*, int) {
    playClick();
    auto* map = ancestorAs<PointsMap>(2);
    // A drag that ends on the button opens nothing.
    if (map && !map->isMoved()) map->openIsland(island);
}
