/*
 * Gives one shortcut icon its look, its live state and its tap. setKind must come first: it picks
 * the picture from kLooks, and the kind then steers RefreshTask and NodeButton. Quick ways get
 * their number from outside through RefreshNode, while fleets and attacks work out their own and
 * keep it going with tick. showTimeLeft stores the end in _endsAt, and tick counts down to it by
 * the clock.
 */
#include "engine/base/Clock.h"
#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/Gameplayerinfo/GameAlarmInfoDetail.h"
#include "game/Gameplayerinfo/ServerTime.h"
#include "game/UI/Main/ShortcutLayer.h"
#include "game/UI/Shared/FleetHub.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/SelectLayer.h"
#include "game/core/RecordCutter.h"
#include "game/net/GameSysMsgInfo.h"
#include "game/rules/Holds.h"
#include "game/rules/Voyages.h"

namespace {

struct Look {
    int kind;
    const char* picture;
    float scale;
    bool hasNumber;
};
// Tasks has no row, because RefreshTask picks its picture from the player's tasks.
constexpr Look kLooks[] = {
    {ShortcutNode::Production, "item_buff_gold_up.png", 0.75f, true},
    {ShortcutNode::Combat, "item_buff_damage_plus.png", 0.75f, true},
    {ShortcutNode::Workshop, "bldg_zhi_zao_che_jian.png", 0.5f, true},
    {ShortcutNode::Research, "bldg_ke_yan_zhong_xin.png", 0.5f, true},
    {ShortcutNode::Shipyards, "bldg_chuan_wu.png", 0.5f, true},
    {ShortcutNode::Builders, "tech_build_speed_up.png", 0.5f, true},
    {ShortcutNode::MoreBuilders, "new_build_process.png", 0.75f, false},
    {ShortcutNode::Daily, "item_baoxiang_09.png", 0.75f, false},
    {ShortcutNode::Fleets, "fleet_opt_attack.png", 0.75f, true},
    {ShortcutNode::Attacks, "attack_warning.png", 0.75f, true},
    {ShortcutNode::RewardBoard, "node_mark.png", 0.75f, false},
    {ShortcutNode::LimitedShop, "limite_chest.png", 0.75f, false},
};

// The order counts twice: a higher value goes first in fleetToShow, and showFleets uses the value
// as an index for its pictures.
enum Way { Out, Stays, Home };
Way wayOf(const GamePlayerFleet& fleet) {
    return fleet.m_iPKType < Collects ? Out : fleet.m_iPKType == Collects ? Stays : Home;
}

// The one that the player waits for: coming home before collecting, collecting before sailing out, and of
// each the one that is done first.
const GamePlayerFleet* fleetToShow() {
    const GamePlayerFleet* shown = nullptr;
    int shownValue = 0;
    for (const GamePlayerFleet& fleet : player().m_C_PlayerShipInfoPK.fleets()) {
        // Fleets with a type outside this range are never shown.
        if (fleet.m_iPKType < ToPlayer || fleet.m_iPKType > Recalled) continue;
        const Way way = wayOf(fleet);
        // Both values are seconds, to a full hold or to the end of the voyage, so they can be
        // compared.
        const int value = way == Stays ? holdOf(fleet, serverNow()).secondsToFull() : secondsLeft(fleet);
        // Of two homecoming fleets with 90 and 40 seconds left, the one with 40 is kept; with
        // equal values the earlier in the list stays.
        const bool isFirst = !shown || (way == wayOf(*shown) ? value < shownValue : way > wayOf(*shown)) ||
                             (way == Stays && wayOf(*shown) == Home && value < shownValue);
        if (!isFirst) continue;
        shown = &fleet;
        shownValue = value;
    }
    return shown;
}

void openBuilding(int number, std::string_view layout, int z) {
    GamePlayerBuildingOne::sharedGamePlayerBuildingOne()->getOneBuildingInfobyNumber(number);
    // The building's number goes into the tag, so each building's screen has its own.
    openScreen(layout, {.tag = kTagBuildingScreen + number, .z = z, .page = 2});
}

}  // namespace

void ShortcutNode::bind(LayoutBinder& layout) {
    layout.member("node_button", _button);
    layout.member("node_num", _number);
    layout.member("node_pic", _picture);
    layout.member("node_bg", _plate);
    layout.handler("NodeButton", &ShortcutNode::NodeButton);
}

void ShortcutNode::setKind(int number) {
    kind = number;
    for (const Look& look : kLooks) {
        // A kind without a row keeps the picture and scale it had.
        if (look.kind != kind) continue;
        _picture->setFrame(look.picture);
        _picture->setScale(look.scale);
        showWhen(look.hasNumber, {_number, _plate});
    }
    // The board pulses from the start, as RefreshTask has no case for it.
    if (kind == RewardBoard) pulse(true);
    // Gives status icons their state at once; for the quick ways it does nothing.
    RefreshTask();
}

void ShortcutNode::RefreshNode(const std::string& count) { _number->setText(count); }

// --- What goes on

void ShortcutNode::pulse(bool pulses) {
    // Stopping may leave the picture half faded, so the opacity is set back before a new pulse
    // begins. Each pulse fades to 100 in one second and back in another.
    _picture->stopAllActions();
    _picture->setOpacity(255);
    if (pulses) _picture->runAction(repeatForever(sequence({fadeTo(1, 100), fadeIn(1)})));
}

void ShortcutNode::RefreshTask() {
    switch (kind) {
        case Tasks: {
            constexpr float kLarge = 100;
            _picture->setFrame(player().playerTaskInfo.getMainMapTaskIcon());
            // Measured after the new picture is set, since the pictures differ in size.
            _picture->setScale(_picture->size().width > kLarge ? 0.5f : 0.75f);
            showWhen(false, {_number, _plate});
            // One of the three flags is enough to make it pulse.
            return pulse(player().m_bTaskNotice || player().m_bTaskFlag1 || player().m_bTaskFlag2);
        }
        case Daily:
            return pulse(player().playerGiftInfo.get_getPopularityCount() == 0);
        case Fleets:
            return showFleets();
        case Attacks:
            return showAttacks();
        default:
            return;
    }
}

void ShortcutNode::showFleets() {
    const GamePlayerFleet* fleet = fleetToShow();
    setVisible(fleet != nullptr);
    // The old timer goes first, because the new state may need another interval, or none when no
    // fleet is left.
    unschedule(&ShortcutNode::tick);
    if (!fleet) return;
    constexpr const char* kPictures[] = {"fleet_opt_attack.png", "fleet_opt_stay.png",
                                         "fleet_opt_return.png"};
    const Way way = wayOf(*fleet);
    _picture->setFrame(kPictures[way]);
    if (way != Stays) return showTimeLeft(std::max(secondsLeft(*fleet) + kSettled, 0));
    showWhen(true, {_number, _plate});
    _number->setText(formatText("%d%%", holdOf(*fleet, serverNow()).percent()));
    // A hold fills slowly, so the percentage is renewed once a minute, while a countdown ticks
    // each second.
    schedule(&ShortcutNode::tick, 60);
}

// The first of the attacks on the way; once it has come, the server is asked for the others.
void ShortcutNode::showAttacks() {
    const GameAlarmInfo& alarms = player().m_C_AlarmInfo;
    setVisible(alarms.count > 0);
    unschedule(&ShortcutNode::tick);
    if (alarms.count <= 0) return;
    // Also the upper limit: an arrival further off than this counts as 120000.
    int first = 120'000;
    for (int i = 0; i < alarms.count; ++i) {
        GameAlarmInfoDetail attack;
        // The records lie end to end at a fixed width, so number i starts at i * kWidth. The text
        // must hold as many as count says, since substr throws when the start lies past the end.
        attack.getGameAlarmInfoDetailFromString(
            std::string_view(alarms.entries)
                .substr(i * GameAlarmInfoDetail::kWidth, GameAlarmInfoDetail::kWidth));
        first = std::min(first, readNumber(attack.arrival));
    }
    // Arrivals count from the time of receipt. With first 300, receipt at 1000 and the clock at
    // 1100, 200 seconds remain, plus kSettled.
    const int left = boundedSum(first + alarms.receiveTime, kSettled - clock::now());
    GameSysMsgInfo* jobs = GameSysMsgInfo::sharedGameSysMsgInfo();
    // The waiting job is taken out before a new one is added, so repeated refreshes do not pile up
    // requests. The job gets at least 1, even when the time is already past.
    jobs->deleteSysMsg(jobId::fetchAlarms);
    jobs->addSysMsg(jobId::fetchAlarms, "", "", std::max(left, 1));
    showTimeLeft(left);
}

void ShortcutNode::showTimeLeft(int secondsLeft) {
    // The end is kept as a point in time, so a late tick does not make the countdown drift.
    _endsAt = clock::now() + secondsLeft;
    showWhen(true, {_number, _plate});
    // Scheduled before the first tick, which unschedules again if the time is already up. That
    // direct call also fills in the number without a second's wait.
    schedule(&ShortcutNode::tick, 1);
    tick(0);
}

void ShortcutNode::tick(float) {
    // The fleet is looked up anew at each tick and may be gone by then, hence the test for null.
    if (kind == Fleets && fleetToShow() && wayOf(*fleetToShow()) == Stays) {
        _number->setText(formatText("%d%%", holdOf(*fleetToShow(), serverNow()).percent()));
        return;
    }
    const long long left = _endsAt - clock::now();
    // The text stops at zero, even if the tick comes late.
    _number->setText(HelperX::diffOfTimesBylong(0, std::max(left, 0LL), 0));
    if (left > 0) return;
    // At the end just the number and its plate go; the icon itself stays until the next
    // RefreshTask.
    unschedule(&ShortcutNode::tick);
    showWhen(false, {_number, _plate});
}

// --- Taps

void ShortcutNode::offerBuilder() {
    Node* scene = gameScene() ? gameScene()->root() : nullptr;
    const GamePlayerWorkingInfo& work = player().playerWorkingInfo;
    // With the highest number of places reached there is nothing left to buy, so a notice takes
    // the place of the offer.
    if (readNumber(work.m_strBuildingSlots) >= work.kMostBuilders) {
        showNotice(scene, gameText("buidQueueMax"));
        return;
    }
    if (auto* offer =
            askQuestion(scene, SelectLayer::kBuyPlaceShortcut, "", {.z = 98, .tag = kTagSharedScreen}))
        offer->RefreshLayer();
}

void ShortcutNode::NodeButton(Node*, int) {
    HelperX::gameCCLog("NodeButton %d ok", kind);
    playClick();
    using Buildings = GamePlayerBuildingInfo;
    switch (kind) {
        case Production:
        case Combat:
            // The kind serves as the page: 1 for production, 2 for combat.
            openScreen("IslandStateLayer", {.z = 14, .page = kind});
            return;
        case Workshop:
            // Workshop and shipyard share one layout; the building's number tells them apart, and
            // research has a layout of its own.
            return openBuilding(Buildings::kWorkshop, "Zhihuizhongxin_Layer2", 4);
        case Research:
            return openBuilding(Buildings::kResearchCentre, "Zhihuizhongxin_Layer", 14);
        case Shipyards:
            return openBuilding(Buildings::kShipyard, "Zhihuizhongxin_Layer2", 4);
        case Builders:
            openScreen("CharacterLayer", {.z = 14, .page = 3});
            return;
        case MoreBuilders:
            return offerBuilder();
        case Tasks:
            openScreen("TaskLayer");
            return;
        case Daily:
            openScreen("DailyBaiLeHui");
            return;
        case Fleets:
            openFleetHub(FleetHubMode::Defence, 0, FleetHub::Missions);
            return;
        case Attacks:
            if (GameScene* game = gameScene())
                openPopup("AttackedWarning.ccbi", game->root(), {.z = 14, .tag = 652});
            return;
        case RewardBoard:
            // The podium opens only when the request has gone out; otherwise the tap has no
            // further effect.
            if (GameSysLoginInfo::sharedGameSysLoginInfo()->GiftC5(3) == kRequestSent) openScreen("Podium");
            return;
        case LimitedShop:
            openScreen("PropsTimeLayer");
            return;
    }
}
