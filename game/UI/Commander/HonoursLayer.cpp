/*
 * Fills four medal pieces, found by tag, and opens or shuts their buttons together by what awardOf
 * says of the commander. onNodeLoaded gives the pieces their kind first, because texts, price and
 * question code all derive from it. A tap on a piece asks a question, whose code names the
 * purchase to make.
 */
#include "game/UI/Commander/HonoursLayer.h"

#include "game/UI/Shared/Screen.h"
#include "game/rules/Prices.h"
#include "game/rules/Raises.h"

namespace {

constexpr int kFirstPiece = 901, kMedals = 4;

}  // namespace

void HonoursLayer::bind(LayoutBinder& layout) {
    layout.member("lbl_title2", _whyNot);
    layout.handler("CloseButton", &HonoursLayer::CloseButton);
    layout.handler("onBackButton1", &HonoursLayer::onBackButton1);
}

void HonoursLayer::onNodeLoaded() {
    // Tags 901 to 904 become kinds 1 to 4. The kind must stand before RefreshPiece, which returns
    // at once on 0, and before RefreshLayer, which has the prices read at kind - 1.
    for (int i = 0; i < kMedals; ++i) {
        auto* piece = childByTag<HonoursPiece>(kFirstPiece + i);
        if (!piece) continue;
        piece->kind = i + 1;
        piece->RefreshPiece();
    }
    RefreshLayer();
}

void HonoursLayer::RefreshLayer() {
    const Award award = awardOf(player().playerCommanderInfo);
    _whyNot->setVisible(award != Award::Open);
    setText(_whyNot, award == Award::Useless ? "reputation is highest" : "reputation_scene_have_accept");
    for (int i = 0; i < kMedals; ++i)
        if (auto* piece = childByTag<HonoursPiece>(kFirstPiece + i))
            piece->RefreshButtonState(award == Award::Open);
}

void HonoursLayer::CloseButton(Node*, int) {
    playClick();
    // The parent is fetched before removeFromParent, which cuts the link to it.
    if (Node* commander = parent()) {
        changeScreenTitle(commander, gameText("playerRole"));
        coverScreen(commander);
    }
    removeFromParent();
}

void HonoursPiece::bind(LayoutBinder& layout) {
    _face.bind(layout, {.picture = "honours_icon",
                        .title = "honours_info01",
                        .note = "honours_info02",
                        .button = "honours_button"});
    layout.handler("HonoursButton", &HonoursPiece::HonoursButton);
}

void HonoursPiece::RefreshPiece() {
    if (kind < 1 || kind > kMedals) return;
    const price::Popularity& offer = price::kPopularity[kind - 1];
    // The text keys run in pairs, title then note: kind 1 takes 3 and 4, kind 4 takes 9 and 10.
    // The pictures run from 07 to 10.
    _face.show({gameText(formatText("reputation_scene_medal_info_%d", 2 * kind + 1)), "",
                formatText("item_xunzhang_%02d.png", kind + 6)},
               gameText(formatText("reputation_scene_medal_info_%d", 2 * kind + 2),
                        offer.crystals > 0 ? offer.crystals : offer.money, offer.gain));
}

void HonoursPiece::RefreshButtonState(bool canBuy) {
    const price::Popularity& offer = price::kPopularity[kind - 1];
    if (offer.crystals > 0)
        _face.offerFor(offer.crystals, "take");
    else
        _face.offerFor({RewardKind::Money, 0, offer.money}, "take", {});
    _face.button->setEnabled(canBuy);
    if (!canBuy) paint(_face.button, ButtonLook::Waits);
}

void HonoursPiece::HonoursButton(Node*, int) {
    playClick();
    askQuestion(screenAround(this), formatText("B3%d", kind), _face.note->text(), {.z = 100, .tag = 7000});
}
