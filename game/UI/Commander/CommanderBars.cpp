/*
 * Draws the four things a commander raises, rank, leadership, reputation and defence, and sends
 * the requests to raise them. Each bar binds a RowFace, is redrawn by its own refresh method from
 * the shared player, and keeps no copy of the values. Leadership and defence share offerRaise for
 * the button and showRaiseResult for the outcome, and costsCrystals decides both what the button
 * shows and whether a tap asks first. Defence also has points that return with time and a panel to
 * refill them.
 */
#include "game/UI/Commander/CommanderBars.h"

#include <algorithm>

#include "engine/input/TouchDispatcher.h"
#include "game/UI/Commander/CharacterLayer.h"
#include "game/UI/Commander/HonoursLayer.h"
#include "game/UI/Commander/InformationLayer.h"
#include "game/UI/Shared/Ranks.h"
#include "game/UI/Shared/Screen.h"
#include "game/rules/Prices.h"
#include "game/rules/Raises.h"
#include "game/rules/Rewards.h"
#include "game/tables/ItemIds.h"
#include "game/tables/Levels.h"

namespace {

constexpr PopupPlace kQuestion{.z = 90, .tag = 7000};
constexpr int kCrystalsShort = 4;

const GamePlayerCommanderInfo& commander() { return player().playerCommanderInfo; }
bool owns(int item) { return player().playerPropInfo.getPropQuantity_By_PropID(item) > 0; }

// Leadership and defence rise up to the commander's level, by an order or for crystals, and may fail: the
// chance is told before.
Needs needsOfRaise(int level) { return {{"commanderLevel", level + 1, commander().level}}; }
// Only who can rise and has no order is asked for crystals.
bool costsCrystals(int level, int order) { return !owns(order) && isMet(needsOfRaise(level)); }

// The button has three faces. Without an order, but with the commander's level high enough, it
// shows the price in crystals; with an order it shows the order; with neither it shows only the
// need. From level 10 the commander has to be at 11, and at the highest raise the button goes
// away.
void offerRaise(RowFace& face, int level, int order) {
    const bool isHighest = level >= highestRaise();
    face.button->setVisible(!isHighest);
    if (isHighest) return;
    if (costsCrystals(level, order))
        face.offerFor(price::kRaise, "raise");
    else if (owns(order))
        face.offerFor({RewardKind::Item, order, 1}, "raise", needsOfRaise(level));
    else
        face.offer("raise", needsOfRaise(level));
}

// Too few crystals leads to the offer to buy some and to no other message. The text for result 6
// comes from the caller, because it differs between a raise and a refill.
void showRaiseResult(Node* inside, int result, std::string_view aboveCommander) {
    Node* screen = screenAround(inside);
    if (result == kCrystalsShort) {
        offerCrystals(screen, kQuestion);
        return;
    }
    showResult(screen, result,
               {{kRequestNoServer, ""}, {6, aboveCommander}, {kOtherResult, "DBCCAccess.class.getName("}});
}

}  // namespace

// Gives the filled part of a bar: 30 of 40 is 0.75, and 50 of 40 stops at 1. A whole of 0 or less
// gives 0 and avoids the division.
float partOf(int amount, int whole) {
    return whole > 0 ? std::clamp(static_cast<float>(amount) / static_cast<float>(whole), 0.0f, 1.0f) : 0;
}

// --- Rank

void RankBar::bind(LayoutBinder& layout) {
    _face.bind(layout, {.picture = "rank_logo",
                        .title = "rank",
                        .number = "rank_number",
                        .note = "rank_directions",
                        .button = "rank_update"});
    layout.handler("RankInfoButton", &RankBar::RankInfoButton);
    layout.handler("RankUpdateButton", &RankBar::RankUpdateButton);
}

void RankBar::RefreshRankBar() {
    const int rank = commander().rank;
    _face.show({rankName(rank), "", formatText("jun_xian_%d.png", rank)},
               gameText("rankInfo", loginReputation(rank)));
    const bool isHighest = rank >= highestRank();
    _face.button->setVisible(!isHighest);
    // The cost table is read by the current rank, so the highest rank has to leave before that
    // line.
    if (isHighest) return;
    const int gold = RankUpCostTable[rank];
    // The gold is listed as the price and again among the needs, next to what the player has, so
    // that a shortage can be shown.
    _face.offerFor({RewardKind::Money, 0, gold}, "raise",
                   {{"commanderLevel", commander().nextRankLevel(), commander().level},
                    {"money", gold, player().playerResourcesInfo.getmoneyNumber()}});
}

void RankBar::RankInfoButton(Node*, int) {
    playClick();
    InformationLayer::open(this, InformationLayer::Rank, 9901);
}

void RankBar::RankUpdateButton(Node*, int) {
    playClick();
    showResult(screenAround(this), facade().CommerderRandUpdate(),
               {{kRequestNoServer, ""},
                {2, "player level need:+PublicConst.MILITARY_RANK_LEVEL[nowLevel-1]"},
                {3, "reputation_scene_money_require"},
                {kOtherResult, "time out"}},
               kNoticePlain, 999);
}

// --- Leadership

void CommandingForceBar::bind(LayoutBinder& layout) {
    _face.bind(layout, {.picture = "commandingforce_logo",
                        .title = "commandingforce",
                        .number = "commandingforce_number",
                        .note = "commandingforce_directions",
                        .button = "commandingforce_update"});
    layout.handler("CommandingInfoButton", &CommandingForceBar::CommandingInfoButton);
    layout.handler("CommandingForceButton", &CommandingForceBar::CommandingForceButton);
}

void CommandingForceBar::RefreshCommandingForceBar() {
    const int level = commander().leadershipLevel;
    std::string ships = gameText("leadership") + std::to_string(commander().leadershipBase());
    // The bonus is shown from level 1 on, and the chance only while a further raise is possible.
    if (level > 0) ships += formatText(" +%d", commander().leadershipBonus());
    if (level < highestRaise()) ships += "\n" + gameText("tip_succeedRate", raiseChance(level));
    _face.show({gameText("leaderLevel", level), "", "skill_leadership.png"}, ships);
    offerRaise(_face, level, itemId::kCommandOrder);
}

void CommandingForceBar::CommandingInfoButton(Node*, int) {
    playClick();
    InformationLayer::open(this, InformationLayer::Leadership, 9902);
}

void CommandingForceBar::CommandingForceButton(Node*, int) {
    playClick();
    TouchDispatcher::sharedTouchDispatcher()->expectMoreTaps();
    // Crystals are asked for only when they would be spent. A player with an order goes straight
    // to the request, and so does one whose level is too low, who then gets the refusal as a
    // message. Keep this test the same as in offerRaise, or the button would promise something
    // else.
    if (!costsCrystals(commander().leadershipLevel, itemId::kCommandOrder))
        return showRaiseResult(this, facade().CommerderLeadershipUpdate(), "netretcode_36");
    askQuestion(screenAround(this), "B7", gameText("sureBuyAndUse", price::kRaise), kQuestion);
}

// --- Reputation

void FameBar::bind(LayoutBinder& layout) {
    _face.bind(layout, {.picture = "fame_logo",
                        .title = "fame",
                        .number = "fame_number",
                        .note = "fame_directions",
                        .button = "fame_update"});
    layout.member("fame_progress", _progress);
    layout.handler("FameInfoButton", &FameBar::FameInfoButton);
    layout.handler("FameUpdateButton", &FameBar::FameUpdateButton);
}

void FameBar::RefreshFameBar() {
    const int now = commander().popularity, needed = commander().popularityNeeded();
    _progress->setScaleX(partOf(now, needed));
    _face.show({gameText("honorLevel", commander().popularityLevel), "", "player_shengwang.png"},
               gameText("scheduleChapter", now, needed));
    _face.note->setColor({255, 255, 255});
    // Nothing is raised from this row: its button opens the honours, so it gets a fixed caption
    // and look in place of an offer.
    setCaption(_face.button, gameText("honours"));
    paint(_face.button, ButtonLook::Opens);
}

void FameBar::FameInfoButton(Node*, int) {
    playClick();
    InformationLayer::open(this, InformationLayer::Fame, 9903);
}

void FameBar::FameUpdateButton(Node*, int) {
    playClick();
    changeScreenTitle(screenAround(this), gameText("reputation_scene_title"));
    // The title changes at once and the honours follow a tenth of a second later, so showHonours
    // has to look up the screen again.
    scheduleOnce(&FameBar::showHonours, 0.1f);
}

void FameBar::showHonours(float) {
    Node* screen = screenAround(this);
    // Several taps can come before the delay is over; the tag keeps a second layer from being put
    // on the first.
    if (!screen || screen->getChildByTag(CharacterLayer::kTagHonours)) return;
    Ref<HonoursLayer> honours = loadLayout<HonoursLayer>("HonoursLayer.ccbi", screen);
    if (honours) screen->addChild(honours, 40, CharacterLayer::kTagHonours);
}

// --- Defence

void DefendBar::bind(LayoutBinder& layout) {
    // Two names are the same as in FameBar, but each bar binds them in its own layout. The number
    // label carries the chance of success here, as the level is already in the title.
    _face.bind(layout, {.picture = "defend_logo",
                        .title = "l_defend_title",
                        .number = "l_defend_directions",
                        .note = "fame_directions",
                        .button = "defend_update"});
    layout.member("fame_progress", _progress);
    layout.member("refresh_button", _refill);
    layout.member("refresh_one", _one);
    layout.member("refresh_five", _five);
    layout.member("refresh_all", _all);
    layout.member("catcher", _catcher);
    layout.handler("DefendInfoButton", &DefendBar::DefendInfoButton);
    layout.handler("DefendButton", &DefendBar::DefendButton);
    layout.handler("RefreshButton", &DefendBar::RefreshButton);
    layout.handler("closeRefill", &DefendBar::closeRefill);
    layout.handler("refillOne", &DefendBar::refillOne);
    layout.handler("refillFive", &DefendBar::refillFive);
    layout.handler("refillAll", &DefendBar::refillAll);
}

void DefendBar::RefreshDefendBar() {
    const int level = commander().defenceLevel;
    _face.show({gameText("defendLevel", level), "", "skill_defence.png"}, "");
    if (level < highestRaise()) _face.showNumber(gameText("chance_short", raiseChance(level)));
    offerRaise(_face, level, itemId::kDefenceOrder);
    // The level is also the most points that defence can hold. At level 8 with 6 points the bar
    // stands at 0.75 and the refill button shows.
    _progress->setScaleX(partOf(commander().defencePoints, level));
    const bool isShort = commander().defencePoints < level;
    _refill->setVisible(isShort);
    // As with the energy, the timer is stopped before it may start again, so there is one at most,
    // and none while the points are full.
    unschedule(&DefendBar::showPoints);
    if (isShort) schedule(&DefendBar::showPoints, 1);
    showPoints(0);
    // An open panel is drawn again because its amounts and prices depend on what is missing, and
    // it closes by itself once nothing is.
    showRefill(_isRefillOpen && isShort);
}

void DefendBar::showPoints(float) {
    const int points = commander().defencePoints, level = commander().defenceLevel;
    _face.note->setColor({255, 255, 255});
    // The time to the next point is added only while points are missing.
    if (points >= level) return _face.note->setText(gameText("scheduleChapter", points, level));
    const std::string left = HelperX::diffOfTimesBylong(0, commander().getDefenceTime(), 0);
    _face.note->setText(formatText("%d/%d (%s)", points, level, left));
}

void DefendBar::DefendInfoButton(Node*, int) {
    playClick();
    InformationLayer::open(this, InformationLayer::Defence, 9902);
}

void DefendBar::DefendButton(Node*, int) {
    playClick();
    TouchDispatcher::sharedTouchDispatcher()->expectMoreTaps();
    // The same rule as for leadership: the question comes only where crystals would pay.
    if (!costsCrystals(commander().defenceLevel, itemId::kDefenceOrder))
        return showRaiseResult(this, facade().CommerderDefenseUpdate(), "netretcode_36");
    askQuestion(screenAround(this), "BB", gameText("sureBuyAndUse3", price::kRaise), kQuestion);
}

void DefendBar::RefreshButton(Node*, int) { showRefill(true); }
void DefendBar::closeRefill(Node*, int) { showRefill(false); }

void DefendBar::showRefill(bool isOpen) {
    constexpr int kFive = 5;
    // Kept so that the next refresh can tell an open panel from a closed one.
    _isRefillOpen = isOpen;
    // Level 12 with 5 points leaves 7 missing, so the panel offers 1, 5 and 7. With 3 missing the
    // choice of five is hidden, since it would exceed what the level can hold.
    const int missing = commander().defenceLevel - commander().defencePoints;
    showPrice(_one, price::defencePoints(1), gameText("refresh_one", 1));
    showPrice(_five, price::defencePoints(kFive), gameText("refresh_five", kFive));
    showPrice(_all, price::defencePoints(missing), gameText("refresh_all", missing));
    showWhen(isOpen, {_one, _all, _catcher});
    showWhen(isOpen && missing >= kFive, {_five});
}

void DefendBar::refill(int points) {
    // The outcome goes the same way as that of a raise, so a lack of crystals leads to the same
    // offer. The panel is not closed here; RefreshDefendBar settles that from the new points.
    showRaiseResult(this, facade().CommerderDefenseRefresh(points), "netretcode_BZ");
}
