/*
 * Fills the popup from the one shared target and offers what can be done with it. Loading runs
 * RefreshNode(), which aims the shared fleet first and then sets texts, pictures and buttons by
 * whose place it is. The button handlers read the same shared target again at the moment of the
 * tap, refuse with a notice what the rules forbid, and otherwise lead on to a question, an attack,
 * another popup, a letter or the port.
 */
#include "game/UI/World/WorldTargetInfo.h"

#include "game/Gameplayerinfo/GameWorldSimpleOne.h"
#include "game/UI/Shared/Letters.h"
#include "game/UI/Shared/Ranks.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/World/Attack.h"
#include "game/UI/World/CollectBorderLayer.h"
#include "game/core/GameQenHelper.h"
#include "game/tables/Levels.h"

namespace {

constexpr int kPlayersIsland = GameWorldSimpleOne::kToldPlayerIsland;
constexpr PopupPlace kQuestion{.z = 95, .tag = 1110};

const GameWorldSimpleOne& target() { return *GameWorldSimpleOne::sharedGameWorldSimpleOne(); }
bool isPlayers() {
    return target().kind == kPlayersIsland || target().kind == GameWorldSimpleOne::kPlayerIsland;
}

}  // namespace

void WorldTargetInfo::bind(LayoutBinder& layout) {
    layout.member("scout_content_target_info", _title);
    layout.member("lblIslandType", _name);
    layout.member("lblIslandPosition", _place);
    layout.member("lblPowerNum", _power);
    layout.member("lblAllianceName", _alliance);
    layout.member("Protection", _protection);
    layout.member("Notice", _notice);
    layout.member("head_icon", _picture);
    layout.member("owner", _owner);
    layout.member("email_button", _mail);
    layout.member("collect_button", _bookmark);
    layout.member("scout_button", _scout);
    layout.member("attack_button", _attack);
    layout.member("port_button", _port);
    // The quoted names are the keys by which the layout finds its handlers, so their spelling has
    // to agree with the layout, whatever the methods are called.
    layout.handler("ScoutButton", &WorldTargetInfo::ScoutButton);
    layout.handler("AccackButton", &WorldTargetInfo::AccackButton);
    layout.handler("CollectButton", &WorldTargetInfo::CollectButton);
    layout.handler("EmailButton", &WorldTargetInfo::EmailButton);
    layout.handler("PortButton", &WorldTargetInfo::PortButton);
    layout.handler("CloseButton", &WorldTargetInfo::CloseButton);
    layout.handler("onBackButton1", &WorldTargetInfo::onBackButton1);
}

void WorldTargetInfo::RefreshNode() {
    aimFleet();
    // isOwn can also hold for wild land, where it brings up the notice and bars scouting and
    // attack; only together with isPlayers() does it mean the player's home.
    const bool isOwnIsland = isPlayers() && target().isOwn;
    setText(_place, "city_info_coordinate_style", target().placeCode / 1000, target().placeCode % 1000);
    setText(_name, "city_info_playerInfo", target().name, target().level,
            isPlayers() ? rankName(target().rank) : std::string());
    showWhen(isPlayers(), {_owner});
    showWhen(isOwnIsland, {_port});
    // Wild land that is the player's own keeps these buttons; scouting and attack are refused when
    // tapped.
    showWhen(!isOwnIsland, {_scout, _attack, _bookmark});
    showWhen(isPlayers() && !isOwnIsland, {_mail});
    showWhen(isPlayers() && target().isProtected, {_protection});
    showWhen(!isPlayers() && target().isOwn, {_notice});
    if (isOwnIsland) setText(_title, "city_info_myIsland");
    if (isPlayers())
        showPlayer();
    else if (target().kind == GameWorldSimpleOne::kWildLand)
        _picture->setFrame(target().picture);
    else
        HelperX::gameCCLog("空地");
}

void WorldTargetInfo::showPlayer() {
    _picture->setFrame(target().gender == "2" ? "player_head2.png" : "player_head1.png");
    _power->setText(std::to_string(target().power));
    // "FFFF" counts as no alliance, just like an empty name.
    const bool hasAlliance = !target().allianceName.empty() && target().allianceName != "FFFF";
    _alliance->setText(hasAlliance ? target().allianceName : "---");
}

void WorldTargetInfo::aimFleet() {
    GamePlayerFleet& fleet = *GamePlayerFleet::sharedGamePlayerFleet();
    // Cleaned before anything is set, so that nothing of an earlier target remains and the new
    // values are not wiped.
    fleet.cleanSharedFleetInfo();
    // A place code is x * 1000 + y: 12034 gives 12 here and 34 below.
    fleet.set_iEndPOS_X(target().placeCode / 1000);
    fleet.set_iEndPOS_Y(target().placeCode % 1000);
    if (target().kind <= 0) HelperX::gameCCLog("  type  异常 ");
    // With a kind of zero or less the fleet keeps the type that cleaning left.
    if (target().kind > 0) fleet.set_m_iPKType(target().kind == kPlayersIsland ? ToPlayer : ToWildLand);
    fleet.set_strDesc(target().name);
    fleet.set_strLevel(GameQenHelper::getStrFromInt(target().level));
}

// --- What can be done there

void WorldTargetInfo::ScoutButton(Node*, int) {
    tapped("ScoutButton");
    const bool isPlayer = target().kind == kPlayersIsland;
    // The shield counts for players' islands and ownership for wild land. The cost is looked up
    // directly by the target's level, which therefore has to lie within the table.
    if (isPlayer && target().isProtected)
        showNotice(parent(), gameText("player have noFightBuff view"));
    else if (!isPlayer && target().isOwn)
        showNotice(parent(), gameText("city_info_cant_scout_tip"));
    else
        askQuestion(
            this, 20,
            gameText("city_info_scout_tip", GameQenHelper::getUINumber(ScoutCostTable[target().level])),
            kQuestion);
}

void WorldTargetInfo::AccackButton(Node*, int) {
    tapped("AccackButton");
    const bool isPlayer = target().kind == kPlayersIsland;
    // Alliance comes before the shield, so an ally under protection is refused as an ally. The
    // fleet needs no aiming here: RefreshNode() has done that.
    if (isPlayer && target().isAlly)
        return void(showNotice(parent(), gameText("city_info_cant_attack_tip_1")));
    if (isPlayer && target().isProtected)
        return void(showNotice(parent(), gameText("player have noFightBuff attack")));
    if (!isPlayer && target().isOwn) return void(showNotice(parent(), gameText("city_info_cant_attack_tip")));
    attackFrom(this);
}

void WorldTargetInfo::CollectButton(Node*, int) {
    tapped("CollectButton");
    // Opened before this node leaves the scene, while parent() still leads to it.
    openPopup("CollectBorderLayer.ccbi", parent(), {.z = 31, .tag = 1110});
    removeFromParent();
}

// The island may have been looked up from a report.
void WorldTargetInfo::EmailButton(Node*, int) {
    tapped("EmailButton");
    // Leaving the scene may drop the last reference to this node while its own method still runs;
    // this one holds it until the end.
    Ref<Node> kept(this);
    removeFromParent();
    if (GameScene* game = gameScene()) writeLetter(target().name, game->screenInFront());
}

void WorldTargetInfo::PortButton(Node*, int) {
    tapped("PortButton");
    if (GameScene* game = gameScene()) game->enterPort();
    // Last, because the node may be gone afterwards.
    removeFromParent();
}

void WorldTargetInfo::CloseButton(Node*, int) {
    playClick();
    removeFromParent();
}

// A tap here writes a log entry and leaves the popup open.
void WorldTargetInfo::onBackButton1(Node*, int) { HelperX::gameCCLog("请点击关闭按钮"); }
