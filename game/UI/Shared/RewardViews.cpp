#include "game/UI/Shared/RewardViews.h"

#include <algorithm>

#include "engine/scene/Director.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Popup.h"
#include "game/GameplayerOne/Thing.h"
#include "game/UI/Shared/Cards.h"
#include "game/UI/Shared/GameScene.h"
#include "game/tables/ItemIds.h"

namespace {

constexpr int kTagArrival = 999;
constexpr int kArrivalOrder = 98;  // above whatever has brought it, below notices
constexpr float kArrivalSeconds = 0.25f, kCountSeconds = 0.4f, kLinesApart = 0.13f;

// In the middle of either window.
template <class Popup>
Popup* openArrival(std::string_view layout) {
    GameScene* game = gameScene();
    Ref<Popup> popup = game ? loadLayout<Popup>(layout, game->root()) : nullptr;
    if (!popup) return nullptr;
    const float middle = Director::sharedDirector()->windowSize().height / 2;
    popup->setPosition(0, middle - popup->size().height / 2);
    game->root()->removeChildByTag(kTagArrival);
    game->root()->addChild(popup, kArrivalOrder, kTagArrival);
    return popup.get();
}

}  // namespace

void showRewards(const Rewards& rewards, const std::string& title) {
    if (rewards.empty()) return;
    if (auto* popup = openArrival<LotteryResultsList>("LotteryResultsList.ccbi")) popup->show(rewards, title);
}

void showPrize(const Reward& prize, int draw) {
    if (prize.kind == RewardKind::None) return;
    if (auto* popup = openArrival<LotteryResults>("LotteryResults.ccbi")) popup->show(prize, draw);
}

// --- Cells

void RewardButton::bind(LayoutBinder& layout) {
    layout.member("node_pic", node_pic);
    layout.member("node_num", node_num);
    layout.member("node_button", node_button);
    layout.handler("NodeButton", &RewardButton::ExtractButton);
}

void RewardButton::show(const Reward& reward) {
    _reward = reward;
    const std::string icon = thingOf(reward).icon;
    showWhen(!icon.empty(), {node_pic, node_button});
    showWhen(!icon.empty() && reward.amount > 0 && reward.kind != RewardKind::Reputation, {node_num});
    if (icon.empty()) return;
    node_pic->setFrame(icon);
    node_num->setText(formatText("x%d", reward.amount));
}

void RewardButton::setTouch(int priority) { node_button->setTouchPriority(priority); }

void RewardButton::ExtractButton(Node*, int) {
    playClick();
    ThingInfo::open(this, [reward = _reward] { return ThingInfo::Text{thingOf(reward), {}}; });
}

// --- Lines

void RewardLine::bindLine(LayoutBinder& layout, const Names& names) {
    layout.member(names.icon, _icon);
    layout.member(names.name, _name);
    layout.member(names.amount, _amount);
}

void RewardLine::show(const Reward& reward) {
    const Thing thing = thingOf(reward);
    setVisible(!thing.icon.empty());
    if (thing.icon.empty()) return;
    _icon->setFrame(thing.icon);
    _name->setText(thing.name);
    _count = reward.amount;
    _amount->setText(std::to_string(_count));
}

void RewardLine::arrive(float after) {
    const Point place = position();
    setVisible(false);
    setPosition(place + Point{-60, 0});
    _amount->setText("0");
    runAction(sequence({delay(after), call(this, &RewardLine::begin), moveTo(kArrivalSeconds, place)}));
}

void RewardLine::begin() {
    setVisible(true);
    _passed = 0;
    schedule(&RewardLine::countUp, 0.01f);
}

void RewardLine::countUp(float elapsed) {
    _passed = std::min(_passed + elapsed, kCountSeconds);
    _amount->setText(std::to_string(static_cast<int>(static_cast<float>(_count) * _passed / kCountSeconds)));
    if (_passed < kCountSeconds) return;
    _amount->setText(std::to_string(_count));
    unschedule(&RewardLine::countUp);
}

void RewardNode::RefreshNode() {
    if (tag() == kExperience) show({RewardKind::Experience, 0, experience});
    if (tag() == kReputation) show({RewardKind::Reputation, 0, kCheckPointReputation});
    if (tag() == kItem) show({RewardKind::Item, itemId::kMedal, itemCount});
}

void RewardNode::RefreshCodeInfo(std::string_view itemId, std::string_view count) {
    const bool isCrystals = readNumber(itemId) == kCrystalsAsItem;
    show({isCrystals ? RewardKind::Crystals : RewardKind::Item, readNumber(itemId), readNumber(count)});
}

void RewardNode::RefreshArenaRewardInfo(std::string_view picture, std::string_view name,
                                        std::string_view count) {
    _icon->setFrame(picture);
    _name->setText(name);
    _count = readNumber(count);
    _amount->setText(std::to_string(_count));
}

// --- Arrivals

void LotteryResultsList::bind(LayoutBinder& layout) {
    layout.member("prizes_Information01", _title);
    layout.member("lottery_bg", _plate);
    layout.handler("onBackButton1", &LotteryResultsList::onBackButton1);
}

// More than ten arrive all the same, but show no line.
void LotteryResultsList::show(const Rewards& rewards, const std::string& title) {
    constexpr float kTitle = 32;  // of one line; more of them make the plate higher
    const int shown = std::min(static_cast<int>(rewards.size()), kLines);
    const float half = 40 * static_cast<float>(shown);
    _title->setText(title);
    _title->setPosition(_title->position().x, half + 582);
    const float more = std::max(0.0f, _title->size().height - kTitle);
    _plate->setSize(600, 2 * half + 118 + more);
    for (int i = 0; i < kLines; ++i) {
        auto* line = childByTag<LotteryBar>(kTagLine + i);
        if (!line) continue;
        line->setVisible(i < shown);
        if (i >= shown) continue;
        line->setPosition(line->position().x, half + 461 - more / 2 - 80 * static_cast<float>(i));
        line->show(rewards[i]);
        line->arrive(kLinesApart * static_cast<float>(i));
    }
}

void LotteryResultsList::onBackButton1(Node*, int) {
    playClick();
    removeFromParent();
}

void LotteryResults::bind(LayoutBinder& layout) {
    layout.member("chest_shut", _shut);
    layout.member("chest_open", _open);
    layout.member("prizes_icon", _prize);
    layout.member("prizes_Information01", _name);
    layout.member("prizes_Information02", _description);
    layout.handler("onBackButton1", &LotteryResults::onBackButton1);
}

void LotteryResults::show(const Reward& prize, int draw) {
    _shut->setFrame(formatText("chest_shut_%d.png", draw));
    _open->setFrame(formatText("chest_open_%d.png", draw));
    const Thing thing = thingOf(prize);
    _prize->setFrame(thing.icon);
    _name->setText(formatText("%s%s ×%d", gameText("daily_lotto_tip_10"), thing.name, prize.amount));
    _description->setText(thing.description);
}

// Whoever taps to hasten the chest does not yet know what is in it.
void LotteryResults::onBackButton1(Node*, int) {
    if (_name->opacity() == 0) return;
    playClick();
    closePopup(this);
}
