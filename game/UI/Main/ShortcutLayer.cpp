/*
 * Drives the shortcut icons: seven quick ways that fold out below a button, and status icons that
 * stand below one another at the side. Icons are found by tag and may be missing, so the code
 * checks each before use. Changes of the player's data arrive in playerChanged, which refreshes
 * counts and status icons and then closes gaps in the column. _isOut tells whether the quick ways
 * are out; it is what decides if a refresh may add new ones.
 */
#include "game/UI/Main/ShortcutLayer.h"

#include <algorithm>

#include "game/UI/Main/CharacterBar.h"
#include "game/UI/Shared/Screen.h"

namespace {

constexpr int kTagQuick = 3000;  // and the kind, 1 to 7
// A tag is mostly 3000 and the kind, but the reward board has kind 15 and tag 3020. So
// onNodeLoaded pairs tag and kind by hand.
constexpr int kTagTasks = 3011, kTagDaily = 3012, kTagFleets = 3013, kTagAttacks = 3014,
              kTagLimitedShop = 3016, kTagRewardBoard = 3020;
constexpr float kPitch = 80;

using Buffs = GamePlayerBufferInfo;
using Buildings = GamePlayerBuildingInfo;

int levelOf(int building) { return player().playerBuildingInfo.levelOf(building); }

// A buff counts while it has seconds left; one that has just reached 0 does not.
int running(std::initializer_list<Buffs::Buff> buffs) {
    return static_cast<int>(std::count_if(buffs.begin(), buffs.end(), [](Buffs::Buff buff) {
        return player().secondsLeft(player().playerBufferInfo.seconds[buff]) > 0;
    }));
}

// How much of each quick way is in use.
std::string countOf(int kind) {
    const GamePlayerWorkingInfo& work = player().playerWorkingInfo;
    // Workshop and Research set just the first number, so a busy workshop reads "1/1" and an idle
    // one "0/1".
    int used = 0, most = 1;
    switch (kind) {
        case ShortcutNode::Production:
            used = running({Buffs::MoneyProduction, Buffs::MetalProduction, Buffs::OilProduction,
                            Buffs::SiliconProduction, Buffs::UraniumProduction});
            most = 5;
            break;
        case ShortcutNode::Combat:
            used = running({Buffs::Attack1, Buffs::Defence1, Buffs::Speed, Buffs::Peace});
            most = 4;
            // The second four buffs count only with the new layouts. With two of the first and one
            // of the second running the text is "3/8".
            if (!hasNewLayouts()) break;
            used += running({Buffs::Attack2, Buffs::Defence2, Buffs::CriticalStrike, Buffs::Tenacity});
            most = 8;
            break;
        case ShortcutNode::Workshop:
            used = work.items[0].isBusy();
            break;
        case ShortcutNode::Research:
            used = work.research[0].isBusy();
            break;
        case ShortcutNode::Shipyards:
            // The second line is looked at only when its shipyard stands, and each line counts as
            // busy by its first place.
            most = levelOf(Buildings::kSecondShipyard) > 0 ? 2 : 1;
            for (int line = 0; line < most; ++line) used += work.shipLines[line][0].isBusy();
            break;
        case ShortcutNode::Builders:
            for (const ProductionQueueSlot& job : work.buildings) used += job.isBusy();
            // The limit comes from the player's data, not from the length of the job list.
            most = readNumber(work.m_strBuildingSlots);
            break;
        default:
            // Kinds without a count give an empty text.
            return {};
    }
    return formatText("%d/%d", used, most);
}

// The ways to buildings that do not stand yet are not offered.
bool isOffered(int kind) {
    // Level 0 means that the building does not stand. The remaining kinds need no building and are
    // offered at once.
    if (kind == ShortcutNode::Workshop) return levelOf(Buildings::kWorkshop) > 0;
    if (kind == ShortcutNode::Research) return levelOf(Buildings::kResearchCentre) > 0;
    if (kind == ShortcutNode::Shipyards) return levelOf(Buildings::kShipyard) > 0;
    return true;
}

}  // namespace

bool ShortcutLayer::init() {
    if (!GameBaseUINode::init()) return false;
    Ref<ShortcutNode> board = loadLayout<ShortcutNode>("ShortcutNode.ccbi", this);
    // A missing board is no failure: the layer works on, because each use of the icon tests for
    // null.
    if (!board) return true;
    // Hidden until placeStatusIcons finds prizes.
    board->setVisible(false);
    addChild(board, 20, kTagRewardBoard);
    return true;
}

void ShortcutLayer::bind(LayoutBinder& layout) {
    layout.member("VipLever", _vipLevel);
    layout.member("shortcut_button", _fold);
    layout.handler("ShortcutButton", &ShortcutLayer::ShortcutButton);
    layout.handler("VipButton", &ShortcutLayer::VipButton);
    layout.handler("SocialButton", &ShortcutLayer::SocialButton);
}

void ShortcutLayer::onNodeLoaded() {
    for (int kind = ShortcutNode::Production; kind <= ShortcutNode::MoreBuilders; ++kind) {
        ShortcutNode* quick = icon(kTagQuick + kind);
        if (!quick) continue;
        quick->setKind(kind);
        // They wait hidden behind the fold button, which is where foldOut starts them from.
        quick->setPosition(_fold->position());
        quick->setVisible(false);
    }
    constexpr std::pair<int, int> kStatus[] = {{kTagTasks, ShortcutNode::Tasks},
                                               {kTagDaily, ShortcutNode::Daily},
                                               {kTagFleets, ShortcutNode::Fleets},
                                               {kTagAttacks, ShortcutNode::Attacks},
                                               {kTagRewardBoard, ShortcutNode::RewardBoard},
                                               {kTagLimitedShop, ShortcutNode::LimitedShop}};
    for (auto [tag, kind] : kStatus)
        if (ShortcutNode* status = icon(tag)) status->setKind(kind);
    // Comes last, since setKind has by now shown or hidden the fleet and attack icons, and the
    // column is laid out by what is visible.
    RefreshNodeValue();
}

ShortcutNode* ShortcutLayer::icon(int tag) const { return childByTag<ShortcutNode>(tag); }

// --- What it shows

void ShortcutLayer::playerChanged(const ServerReply&) {
    // The fleet and attack refreshes follow and lay the column out again, as they may show or hide
    // their icons.
    RefreshNodeValue();
    RefreshNode12Value();
    RefreshFleetNode();
    RefreshAttackedNode();
}

void ShortcutLayer::RefreshNodeValue() {
    RefreshBuffTime();
    // While folded in, the quick ways are hidden, and a new one must not appear by itself.
    if (_isOut) addNewWays();
    placeStatusIcons();
}

void ShortcutLayer::RefreshBuffTime() {
    HelperX::gameCCLog("刷新快捷栏 数值");
    // The commander's bar shows buffs too, so it is refreshed together with the counts. Each step
    // on the way to it may be missing.
    if (GameScene* game = gameScene())
        if (Node* bars = game->root()->getChildByTag(kTagBarLayer))
            if (auto* bar = bars->childByTag<CharacterBar>(kTagCharacterBar)) bar->RefreshBuff();
    _vipLevel->setText(std::to_string(player().getPlayerVipLevel()));
    if (ShortcutNode* tasks = icon(kTagTasks)) tasks->RefreshTask();
    // Stops at Builders, because MoreBuilders has no count.
    for (int kind = ShortcutNode::Production; kind <= ShortcutNode::Builders; ++kind)
        if (ShortcutNode* quick = icon(kTagQuick + kind)) quick->RefreshNode(countOf(kind));
}

void ShortcutLayer::RefreshNode12Value() {
    if (ShortcutNode* daily = icon(kTagDaily)) daily->RefreshTask();
}

void ShortcutLayer::RefreshFleetNode() {
    if (ShortcutNode* fleets = icon(kTagFleets)) fleets->RefreshTask();
    // The icon may have appeared or gone, so those below it must move.
    placeStatusIcons();
}

void ShortcutLayer::RefreshAttackedNode() {
    if (ShortcutNode* attacks = icon(kTagAttacks)) attacks->RefreshTask();
    placeStatusIcons();
}

// Below one another from the day's rewards on, without gaps.
void ShortcutLayer::placeStatusIcons() {
    const bool hasPrizes = player().m_C_NoticeInfo.m_iRewardCount > 0;
    if (ShortcutNode* board = icon(kTagRewardBoard)) board->setVisible(hasPrizes);
    if (ShortcutNode* shop = icon(kTagLimitedShop)) shop->setVisible(player().m_bShortcutFlag);
    const ShortcutNode* above = icon(kTagDaily);
    // The daily icon is the fixed point of the column; without it nothing is moved.
    if (!above) return;
    Point place = above->position();
    for (int tag : {kTagFleets, kTagAttacks, kTagRewardBoard, kTagLimitedShop}) {
        ShortcutNode* status = icon(tag);
        if (!status || !status->isVisible()) continue;
        // Hidden icons take no room. With the daily icon at y 400, fleets shown, attacks hidden
        // and the board shown, fleets stand at 320 and the board at 240.
        place.y -= kPitch;
        status->setPosition(place);
    }
}

// --- The quick ways

void ShortcutLayer::ShortcutButton(Node*, int) {
    tapped("ShortcutButton");
    // Turned before the pictures and the folding, which both go by the new state.
    _isOut = !_isOut;
    const char* normal = _isOut ? "vip_suofang_01.png" : "vip_suofang_02.png";
    _fold->setBackground(normal, ControlButton::Normal);
    _fold->setBackground(_isOut ? "vip_suofang_03.png" : "vip_suofang_04.png", ControlButton::Highlighted);
    _isOut ? foldOut() : foldIn();
}

// Seven end above the chat's lines in the short window too.
Point ShortcutLayer::placeBelow(int place) const {
    // The seventh icon stands 7 * 72 = 504 below the button in a short window, and 560 otherwise.
    const float pitch = isShortWindow() ? 72 : kPitch;
    return _fold->position() - Point{0, pitch * static_cast<float>(place)};
}

// A building has come to stand while they are out.
void ShortcutLayer::addNewWays() {
    std::vector<ShortcutNode*> offered;
    bool isNew = false;
    for (int kind = ShortcutNode::Production; kind <= ShortcutNode::MoreBuilders; ++kind) {
        ShortcutNode* quick = icon(kTagQuick + kind);
        if (!quick || !isOffered(kind)) continue;
        // An offered icon that is still hidden is a new one.
        isNew |= !quick->isVisible();
        offered.push_back(quick);
    }
    // With nothing new the icons are left alone, so a refresh does not cut off a fold-out that is
    // still running.
    if (!isNew) return;
    int place = 0;
    // All offered ones are set again, not just the new: when the workshop is added, it takes place
    // 3 and research moves from 3 to 4. Moves under way are stopped, as they lead to the old
    // places.
    for (ShortcutNode* quick : offered) {
        quick->stopAllActions();
        quick->setPosition(placeBelow(++place));
        quick->setVisible(true);
    }
}

// Each drops past its place and comes back to it.
void ShortcutLayer::foldOut() {
    // The counts are brought up to date before the icons can be seen.
    RefreshBuffTime();
    int place = 0;
    for (int kind = ShortcutNode::Production; kind <= ShortcutNode::MoreBuilders; ++kind) {
        ShortcutNode* quick = icon(kTagQuick + kind);
        if (!quick) continue;
        // Drops a fold-in still under way, whose last step would hide the icon again.
        quick->stopAllActions();
        quick->setVisible(isOffered(kind));
        if (!isOffered(kind)) continue;
        // The place goes up only for offered kinds, so missing buildings leave no gap.
        const Point from = _fold->position(), way = placeBelow(++place) - from;
        quick->setPosition(from);
        // For the first icon at a pitch of 80 the stops are 81.6, 74.4 and then 80 below the
        // button.
        quick->runAction(sequence({moveTo(place <= 2 ? 0.3f : 0.2f, from + way * 1.02f),
                                   moveTo(0.2f, from + way * 0.93f), moveTo(0.2f, from + way)}));
    }
}

void ShortcutLayer::foldIn() {
    for (int kind = ShortcutNode::Production; kind <= ShortcutNode::MoreBuilders; ++kind) {
        ShortcutNode* quick = icon(kTagQuick + kind);
        if (!quick) continue;
        quick->stopAllActions();
        // Hiding is the last step of the sequence, so the icon stays visible until it has reached
        // the button.
        quick->runAction(sequence({moveTo(0.1f, _fold->position()),
                                   call([](Node* icon) { GameUILogic::actCallBack_Hide(icon); })}));
    }
}

// --- The buttons

void ShortcutLayer::VipButton(Node*, int) {
    tapped("VipButton");
    openScreen("VIPLayer", {.z = 20});
}

// The reply opens the friends' screen.
void ShortcutLayer::SocialButton(Node*, int) {
    tapped("SocialButton");
    facade().World78(2);
}
