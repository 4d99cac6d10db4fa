/*
 * Lists the player's VIP level and those above it as cards, with a bar towards the next level on
 * the first. RefreshVipLayer does the counting from the level and the amount bought, on load and
 * again when the account changes. A card must get RefreshPiece before RefreshVipProgress, which
 * compares with the level stored there.
 */
#include "game/UI/Tasks/VIPLayer.h"

#include <algorithm>

#include "engine/scene/Director.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/SubSecondStage.h"
#include "game/tables/Products.h"

namespace {

constexpr int kHighest = std::size(kVipThresholds);
constexpr int kListPriority = -50;  // before the ground

}  // namespace

void VIPLayer::bind(LayoutBinder& layout) {
    layout.member("vip_information", _level);
    layout.handler("RechargeButton", &VIPLayer::RechargeButton);
    layout.handler("CloseButton", &VIPLayer::CloseButton);
}

void VIPLayer::onNodeLoaded() {
    addScreenFrame(this, "VIP");
    constexpr float kBelow = 150, kTaken = 390;
    const float height = Director::sharedDirector()->windowSize().height - kTaken;
    _cards = RowList::create({{0, kBelow}, {640, height}}, VIPPiece::kHeight, 9001);
    _cards->setTouchPriority(kListPriority);
    addChild(_cards, 11, 8001);
    RefreshVipLayer();
}

void VIPLayer::playerChanged(const ServerReply& reply) {
    if (reply.changed(Part::Account)) RefreshVipLayer();
}

void VIPLayer::RefreshVipLayer() {
    const int level = player().getPlayerVipLevel(), bought = readNumber(player().m_strVipValue);
    const bool isHighest = level >= kHighest;
    // kVipThresholds[n - 1] is what level n takes, and level 0 starts from 0. With thresholds of
    // 100 and 500, say, a player of level 1 who has bought 300 lacks 200, and his card shows
    // 200/400.
    const int from = level > 0 ? kVipThresholds[level - 1] : 0,
              next = isHighest ? from : kVipThresholds[level];
    if (isHighest)
        setText(_level, "richMan");
    else
        setText(_level, "currentVip", level, gameText("nextVip", std::max(next - bought, 0), level + 1));
    // One card for the player's own level and one for each above it: kHighest + 1 cards at level
    // 0, a single one at the top.
    _cards->refill(kHighest - level + 1, [&](int index) {
        auto* card = _cards->add<VIPPiece>("VIPPiece.ccbi", index, 5100 + level + index);
        if (!card) return;
        card->RefreshPiece(level + index);
        card->RefreshVipProgress(level, next - from, bought - from);
    });
}

void VIPLayer::RechargeButton(Node*, int) {
    playClick();
    if (GameScene* game = gameScene()) openGemShop(game->root(), this);
}

void VIPLayer::CloseButton(Node*, int) {
    playClick();
    closeScreen(this);
}

// --- A level

void VIPPiece::bind(LayoutBinder& layout) {
    layout.member("lbl_vipNo", _title);
    layout.member("lbl_vipDescription", _privileges);
    layout.member("Progress_bg", _groove);
    layout.member("Progress_filling", _filling);
    layout.member("Progress_text", _progress);
}

// The text names the level, and then each thing that it brings.
void VIPPiece::RefreshPiece(int level) {
    _level = level;
    const std::vector<std::string> parts = splitText(gameText(formatText("VIP%d", level)), "|");
    _title->setText(parts.front());
    std::string lines;
    // Part 0 is the title, so the lines start at 1: Title|a|b puts a and b on two lines, with no
    // break before a.
    for (std::size_t i = 1; i < parts.size(); ++i) lines += (i > 1 ? "\n" : "") + parts[i];
    _privileges->setText(lines);
}

void VIPPiece::RefreshVipProgress(int current, int span, int done) {
    // The check of span also keeps the division below from a zero divisor.
    const bool isCurrent = _level == current && current != kHighest && span > 0;
    showWhen(isCurrent, {_groove, _filling, _progress});
    if (!isCurrent) return;
    // The bar is held between empty and full, while the text gives the plain numbers.
    _filling->setScaleX(std::clamp(static_cast<float>(done) / static_cast<float>(span), 0.0f, 1.0f));
    _progress->setText(formatText("%d/%d", done, span));
}
