/*
 * Shows which arena places earn which rewards, in a scrolling window. The outer node makes the
 * scroll view and loads the tables into it; the tables fill themselves from the daily and weekly
 * bands as soon as they are loaded. Nothing is asked of the server, since the bands are constants
 * of the rules.
 */
#include "game/UI/Arena/ArenaNoticeNode.h"

#include <iterator>

#include "game/UI/Shared/RewardViews.h"
#include "game/UI/Shared/Screen.h"
#include "game/rules/Arena.h"

namespace {

std::string placesOf(const arena::Band& band) {
    // A band of a single place has its own wording; one from 4 to 10 reads "4-10".
    if (band.first == band.last) return gameText("arena_notice_rank", band.first);
    return formatText("%d-%d", band.first, band.last);
}

void showCell(Node& inside, int tag, const Reward& reward) {
    auto* cell = inside.childByTag<RewardButton>(tag);
    // A cell that the layout does not have is passed over.
    if (!cell) return;
    cell->setTouch(-18);
    cell->show(reward);
}

}  // namespace

void ArenaNoticeNode::bind(LayoutBinder& layout) {
    layout.handler("onBackButton1", &ArenaNoticeNode::onBackButton1);
    layout.handler("CloseButton", &ArenaNoticeNode::CloseButton);
}

void ArenaNoticeNode::onNodeLoaded() {
    constexpr float kHead = 70;
    // Leaves 70 free above and 16 below: a node 600 high gets a view of 514. The view must exist
    // before RefreshNode() fills it.
    _view = ScrollView::create({size().width, size().height - kHead - 16}, Layer::create());
    _view->setPosition(0, 16);
    _view->setTouchPriority(-19);
    addChild(_view, 1, 8003);
    RefreshNode();
}

void ArenaNoticeNode::RefreshNode() {
    Ref<Node> tables = loadLayout<Node>("ArenaNoticeInfo2.ccbi", this);
    if (!tables) return;
    Node& content = *_view->container();
    // Clears the old tables only once the new ones have loaded, so a failed load leaves the
    // content as it was.
    content.removeAllChildren();
    content.setSize(tables->size().width, tables->size().height);
    content.addChild(tables, 31, 1000);
    // Starts at the top of the tables: a view of 514 and tables of 900 give an offset of -386.
    _view->setContentOffset({0, _view->viewSize().height - tables->size().height});
}

void ArenaNoticeNode::onBackButton1(Node*, int) { HelperX::gameCCLog("onBackButton1 ok"); }

void ArenaNoticeNode::CloseButton(Node*, int) {
    playClick();
    closePopup(this);
}

// --- The tables

void ArenaNoticeInfo2::bind(LayoutBinder& layout) {
    // The names in the layout count from 1, the arrays from 0.
    for (int i = 0; i < kDaily; ++i) layout.member(formatText("Reward_day_%d", i + 1), _daily[i]);
    for (int i = 0; i < kWeekly; ++i) layout.member(formatText("Reward_week_%d", i + 1), _weekly[i]);
}

void ArenaNoticeInfo2::onNodeLoaded() { RefreshArenaNoticeInfo2(); }

void ArenaNoticeInfo2::RefreshArenaNoticeInfo2() {
    // Stops the build when a table of bands and its labels differ in number, as the loops index
    // both alike.
    static_assert(std::size(arena::kDailyBands) == kDaily && std::size(arena::kWeeklyBands) == kWeekly);
    for (int i = 0; i < kDaily; ++i) {
        const arena::Band& band = arena::kDailyBands[i];
        // Each day's row has two cells, ten tags from the next row: 711 and 712, then 721 and 722.
        const int tag = 711 + 10 * i;
        _daily[i]->setText(placesOf(band));
        showCell(*this, tag, {RewardKind::Crystals, 0, band.crystals});
        showCell(*this, tag + 1, {RewardKind::Item, band.item, 1});
    }
    for (int i = 0; i < kWeekly; ++i) {
        const arena::Band& band = arena::kWeeklyBands[i];
        _weekly[i]->setText(placesOf(band));
        // Weekly rows have one cell each, with tags that follow one another from 811.
        showCell(*this, 811 + i, {RewardKind::Crystals, 0, band.crystals});
    }
}
