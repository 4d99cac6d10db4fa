/*
 * Fills the page of the draws and takes its taps. Refresh() shows the state of the first purchase
 * and hands each draw its kind, from which DailyTaskPiece picks texts, price and today's count.
 * Taps send a request through the facade, and showResult() turns its immediate result into a
 * message. The popup for gift codes checks a code before sending it and closes when the reply C3
 * comes.
 */
#include "game/UI/Tasks/DailyLotto.h"

#include <algorithm>

#include "game/UI/Shared/RewardViews.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/SubSecondStage.h"
#include "game/rules/Prices.h"

void DailyLotto::bind(LayoutBinder& layout) {
    layout.member("icon01_button", _take);
    layout.member("first_purchase", _firstPurchase);
    layout.handler("Icon01Button", &DailyLotto::FirstRechargeReward);
    layout.handler("RedemptionButton", &DailyLotto::RedemptionButton);
}

void DailyLotto::onNodeLoaded() { Refresh(); }

void DailyLotto::Refresh() {
    constexpr int kFirstCell = 801, kLastCell = 805, kFirstDraw = 901, kDraws = 3;
    // "0" leads to the shop and "1" to collecting; "9" hides the block altogether.
    const std::string& state = player().m_strFirstRecharge;
    _firstPurchase->setVisible(state != "9");
    setCaption(_take, gameText(state == "0" ? "recharge" : "collectTask"));
    paint(_take, state == "0" ? ButtonLook::Pays : ButtonLook::Acts);
    const Rewards rewards = firstRechargeReward();
    // Reward 0 goes to the cell tagged 801, reward 1 to 802 and so on. Cell 805 is filled
    // separately below.
    for (std::size_t i = 0; i < rewards.size(); ++i)
        if (auto* cell = _firstPurchase->childByTag<RewardButton>(kFirstCell + static_cast<int>(i)))
            cell->show(rewards[i]);
    // The crystals that one buys have come before the rest is collected.
    if (auto* bought = _firstPurchase->childByTag<RewardButton>(kLastCell))
        bought->show(state == "0" ? Reward{RewardKind::Crystals} : Reward{});
    for (int kind = 1; kind <= kDraws; ++kind) {
        auto* draw = childByTag<DailyTaskPiece>(kFirstDraw + kind - 1);
        if (!draw) continue;
        // Must come before RefreshPiece(), which shows nothing for the initial kind 0. Kind 1
        // belongs to tag 901, kind 3 to 903.
        draw->kind = kind;
        draw->RefreshPiece();
    }
}

void DailyLotto::FirstRechargeReward(Node*, int) {
    playClick();
    const std::string& state = player().m_strFirstRecharge;
    GameScene* game = gameScene();
    // Follows the same states as the caption in Refresh(): the shop for "0", the request for "1",
    // and for others a notice that the reward has been had.
    if (state == "0") {
        if (game) openGemShop(game->root(), this);
    } else if (state == "1") {
        showResult(screenAround(this), facade().GiftC4(), {{kOtherResult, "netretcode_Other"}});
    } else {
        showNotice(screenAround(this),
                   exclaimed(gameText("first_reward") + gameText("Arena_reward_have_get"), "!"));
    }
}

void DailyLotto::RedemptionButton(Node*, int) {
    playClick();
    openPopup("RedemptionCodeLayer.ccbi", screenAround(this), {.z = 50, .tag = 104});
}

// --- Draws

void DailyTaskPiece::bind(LayoutBinder& layout) {
    _face.bind(layout, {.picture = "task_icon",
                        .title = "task_info01",
                        .number = "task_info03",
                        .note = "task_info02",
                        .button = "extract_button"});
    layout.handler("ExtractButton", &DailyTaskPiece::ExtractButton);
}

void DailyTaskPiece::RefreshPiece() {
    struct Draw {
        const char *picture, *title, *note;
    };
    constexpr Draw kDraws[] = {{"item_baoxiang_04.png", "daily_lotto_tip_2", "daily_lotto_tip_4"},
                               {"item_baoxiang.png", "daily_lotto_tip_6", "daily_lotto_tip_8"},
                               {"item_baoxiang_09.png", "daily_lotto_tip_9", "daily_lotto_unlimited"}};
    // Keeps the index into kDraws within 0 to 2.
    if (kind < 1 || kind > 3) return;
    const Draw& draw = kDraws[kind - 1];
    const DrawsToday today = drawsToday(player().playerGiftInfo, kind);
    _face.show({gameText(draw.title), "", draw.picture}, gameText(draw.note));
    // A limit of 0 hides the count; otherwise it reads like 1/3 for one draw done of three.
    _face.number->setVisible(today.most > 0);
    if (today.most > 0) _face.showNumber(formatText("%d/%d", today.done, today.most));
    if (kind == 1)
        _face.offer("draw");
    else
        _face.offerFor(price::draw(kind), "draw");
    if (today.areUsed()) paint(_face.button, ButtonLook::Waits);
    // Set both ways, so that a later refresh opens the button again once draws are left.
    _face.button->setEnabled(!today.areUsed());
}

void DailyTaskPiece::ExtractButton(Node*, int) {
    playClick();
    constexpr int kCrystalsShort = 3;
    // Looked up from this piece, so that notices and offers appear over the surrounding screen and
    // not inside the row.
    Node* screen = screenAround(this);
    const int result = facade().GiftC1(kind);
    // This result opens the offer of crystals and returns, so that the table of messages below
    // does not answer it as well.
    if (result == kCrystalsShort) {
        offerCrystals(screen, {.z = 95, .tag = 7000});
        return;
    }
    showResult(screen, result,
               {{kRequestNoServer, ""}, {2, "lotto count limit"}, {kOtherResult, "cannotConnect"}});
}

// --- Gift codes

void RedemptionCodeLayer::bind(LayoutBinder& layout) {
    layout.member("code_bg", _place);
    layout.handler("ConfirmButton", &RedemptionCodeLayer::ConfirmButton);
    layout.handler("QuitButton", &RedemptionCodeLayer::QuitButton);
}

// Lays the input field over the place that the layout marks. Both have to share one coordinate
// system, since the position is copied as it is.
void RedemptionCodeLayer::onNodeLoaded() {
    constexpr int kMost = 10, kPriority = -19;
    _code = EditBox::create({380, 60}, "edit_field.png");
    _code->setFont("Helvetica", 26);
    // Together with kShortest in ConfirmButton() this admits codes of 8 to 10 characters.
    _code->setMaxLength(kMost);
    _code->setSensitive(true);
    _code->setTouchPriority(kPriority);
    _code->setPosition(_place->position());
    addChild(_code, 18, 10021);
}

// A code that is not taken can be mended.
void RedemptionCodeLayer::ConfirmButton(Node*, int) {
    playClick();
    constexpr std::size_t kShortest = 8;
    const std::string code = _code->text();
    Node* screen = parent();
    // Compares with ASCII ranges, so bytes of multi-byte characters fail whatever the locale. An
    // empty code passes here, but the length test comes first and catches it.
    const bool isPlain = std::all_of(code.begin(), code.end(), [](char c) {
        return (c >= '0' && c <= '9') || (c >= 'A' && c <= 'Z') || (c >= 'a' && c <= 'z');
    });
    // The checks run in order and the first failure is told: ABC is too short, and ABCD-123 is
    // long enough but has a hyphen. Neither is sent, and the popup stays open with the text.
    if (code.size() < kShortest)
        showNotice(screen, gameText("兑换码长度不足"), 1);
    else if (!isPlain)
        showNotice(screen, gameText("兑换码由数字和字母组成"), 1);
    else
        showResult(screen, facade().GiftC3(code),
                   {{kRequestBusy, "cannotConnect"}, {2, "netretcode_42"}, {kOtherResult, "cannotConnect"}},
                   1);
}

void RedemptionCodeLayer::replyArrived(const ServerReply& reply) {
    // Closing waits for this reply, not for the sending, so that a refused code stays in the
    // field.
    if (reply.id == "C3") removeFromParent();  // its gifts show in a popup of their own
}

void RedemptionCodeLayer::QuitButton(Node*, int) {
    playClick();
    closePopup(this);
}
