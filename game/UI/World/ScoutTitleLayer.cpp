/*
 * Shows one kept scout report in a scrolling view and lets the player attack the place or delete
 * the report. showPage parses the record into the shared GameWorldDetailedOne, from which the
 * body, the attack button and the aim of the fleet are then set. It needs the view that
 * onNodeLoaded creates. An attack on wild land goes ahead at once, while for a player's island the
 * facade is first asked who lives at the cell.
 */
#include "game/UI/World/ScoutTitleLayer.h"

#include "engine/scene/Director.h"
#include "game/Gameplayerinfo/GameWorldDetailedOne.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/World/Attack.h"
#include "game/UI/World/ScoutInformationLayer.h"
#include "game/core/GameQenHelper.h"
#include "game/core/RecordCutter.h"

namespace {

constexpr float kBelow = 140, kAbove = 125;
constexpr char kOfPlayer = '0';  // how a kept report of a player's island begins

GameWorldDetailedOne& target() { return *GameWorldDetailedOne::sharedGameWorldDetailedOne(); }

int cellX() { return readNumber(target().ore.cellX); }
int cellY() { return readNumber(target().ore.cellY); }

// At wild land, which stays where it is.
void aimFleet() {
    GamePlayerFleet& fleet = *GamePlayerFleet::sharedGamePlayerFleet();
    // Comes first, so that nothing of an earlier target stays and the values set below are not
    // wiped.
    fleet.cleanSharedFleetInfo();
    fleet.set_iEndPOS_X(cellX());
    fleet.set_iEndPOS_Y(cellY());
    fleet.set_m_iPKType(ToWildLand);
    fleet.set_strDesc(target().name);
    fleet.set_strLevel(GameQenHelper::getStrFromInt(target().level));
}

}  // namespace

void ScoutTitleLayer::bind(LayoutBinder& layout) {
    layout.member("attack_button", _attack);
    layout.handler("AttackButton", &ScoutTitleLayer::AttackButton);
    layout.handler("DeleteButton", &ScoutTitleLayer::DeleteButton);
    layout.handler("CloseButton", &ScoutTitleLayer::CloseButton);
}

void ScoutTitleLayer::onNodeLoaded() {
    addScreenFrame(this, gameText("scout_content_scout_title"));
    const Size window = Director::sharedDirector()->windowSize();
    // In a window 960 high the view gets 960 - 140 - 125 = 695 and begins 140 above the bottom.
    _view = ScrollView::create({window.width, window.height - kBelow - kAbove}, Layer::create());
    _view->setDirection(ScrollView::Direction::Vertical);
    _view->setPosition(0, kBelow);
    addChild(_view, 12, kTagScroll);
}

void ScoutTitleLayer::showPage(int report) {
    _report = report;
    const std::vector<std::string>& kept = player().m_arrScoutReport;
    if (report < 1 || report > static_cast<int>(kept.size())) return;
    // The first character tells the kind of place and is cut off before parsing. A kept record
    // must have at least that one, as substr(1) throws on an empty string.
    const std::string_view record = std::string_view(kept[report - 1]).substr(1);
    if (kept[report - 1].front() == kOfPlayer)
        target().getGameWorldDetailedOneByAryPlayer(record);
    else
        target().getGameWorldDetailedOneByAryOre(record);

    // Takes away the body of a page shown before. The new one reads the shared report as it loads,
    // so the parsing above has to be done by now.
    _view->container()->removeAllChildren();
    Ref<ScoutInformationLayer> body = loadLayout<ScoutInformationLayer>("ScoutInformationLayer.ccbi", this);
    if (!body) return;
    _view->container()->setSize(body->size());
    _view->container()->addChild(body, 12, kTagBody);
    // Puts the top of the report at the top of the view: a body 900 high in a view of 695 gets the
    // offset -205.
    _view->setContentOffset({0, _view->viewSize().height - body->size().height});

    const std::string& own = player().m_C_PlayerUnionInfo.get_UnionNickName();
    // Membership is asked first, so that two empty alliance names do not pass for the same
    // alliance.
    const bool isAlly = player().m_C_PlayerUnionInfo.isInUnion() && isPlayersIsland(target()) &&
                        nameFromSlot(own) == nameFromSlot(target().allianceName);
    _attack->setEnabled(!isAlly);
}

// The fleet is on its way.
void ScoutTitleLayer::replyArrived(const ServerReply& reply) {
    // The id is that of the attack question, 81; other replies leave the screen open.
    if (reply.id == "81") closeScreen(this);
}

void ScoutTitleLayer::AttackButton(Node*, int) {
    tapped("AttackButton");
    if (isPlayersIsland(target())) return void(showResult(this, facade().askWhoLivesAt(cellX(), cellY())));
    aimFleet();
    attackFrom(this);
}

void ScoutTitleLayer::DeleteButton(Node*, int) {
    playClick();
    std::vector<std::string>& kept = player().m_arrScoutReport;
    // Pages count from 1, so page 3 erases element 2. The later reports then move up by one and
    // _report no longer names the same one, which is why the screen closes after this.
    if (_report >= 1 && _report <= static_cast<int>(kept.size())) kept.erase(kept.begin() + _report - 1);
    facade().keepScoutReports();
    closeScreen(this);
}

void ScoutTitleLayer::CloseButton(Node*, int) {
    tapped("CloseButton");
    closeScreen(this);
}
