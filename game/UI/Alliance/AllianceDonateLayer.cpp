/*
 * Offers gifts towards the alliance's level or one technology and sends the chosen one to the
 * server. The outer layer keeps a row for each resource, with kinds counted from 1; choosing a row
 * adds a piece as its child, tagged 1000 + kind, where the player pays from the stores or in
 * crystals. In both, the number of gifts already made today picks the price and the points.
 * Sending a gift changes no label here: playerChanged redraws the rows later and passes the
 * technology and kind on to a piece that is still open.
 */
#include "game/UI/Alliance/AllianceDonateLayer.h"

#include <algorithm>

#include "game/UI/Shared/AllianceHelp.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/SubSecondStage.h"
#include "game/core/GameQenHelper.h"
#include "game/core/RecordCutter.h"
#include "game/rules/Alliance.h"
#include "game/tables/Catalogue.h"

namespace {

// By kind.
constexpr const char* kIcons[] = {"item_resourse_gold_2.png", "item_resourse_metal_2.png",
                                  "item_resourse_oil_2.png", "item_resourse_silicon_2.png",
                                  "item_resourse_uranium_2.png"};
// Kinds count from 1 and the table from 0, so kind 1 reads kGiftResources[0], which in turn gives
// the index into the player's amounts. Nothing checks the range: kind has to be 1 to 5.
int ownedOf(int kind) { return player().playerResourcesInfo.amounts[alliance::kGiftResources[kind - 1]]; }
int givenToday(int kind) { return player().m_C_PlayerUnionInfo.get_DonateTimes(kind); }

}  // namespace

// Having exactly the price counts as enough: 500 of 500 stays white, 499 of 500 turns red. The
// price is placed last, once both texts are set, because their widths change with the numbers.
void GiftPrice::show(int has, int costs) {
    constexpr Color kEnough{255, 255, 255}, kShort{255, 0, 0};
    owned->setText(GameQenHelper::getUINumber(has));
    owned->setColor(has < costs ? kShort : kEnough);
    price->setText(" / " + GameQenHelper::getUINumber(costs));
    beside(price, owned, 0);
}

// Centres the two labels as one block and keeps their height. With widths of 60 and 40 and a
// button at x = 200, the owned amount goes to x = 150 and the price follows it. Call it after
// show(), since the widths come from the texts.
void GiftPrice::centreOver(const Node& button) {
    const float width = owned->size().width + price->size().width;
    owned->setPosition(button.position().x - width / 2, owned->position().y);
    beside(price, owned, 0);
}

// Technologies are numbered from 1 but their rows in the library from 0, so technology 3 is found
// in row 2. The alliance has no row there and takes its name from the player's record.
std::string technologyName(int number) {
    if (number == 0) return nameFromSlot(player().m_C_PlayerUnionInfo.get_UnionNickName());
    return gameText(UnionSkillLib.text(number - 1, UnionSkillLib.nameKey));
}

// --- All five

void AllianceDonateLayer::open(int technology) {
    Node* root = gameScene()->root();
    // The tag carries the technology: number 3 opens under 2003.
    if (auto* layer = openPopup<AllianceDonateLayer>("AllianceDonateLayer.ccbi", root,
                                                     {.z = 64, .tag = kTag + technology}))
        layer->RefreshDonate(technology);
}

void AllianceDonateLayer::bind(LayoutBinder& layout) {
    // The names in the layout count from 1, the rows from 0. Both sides have to stay in step, as
    // choose() and RefreshDonate() work with the kind.
    for (int kind = 1; kind <= kKinds; ++kind) {
        Row& row = _rows[kind - 1];
        layout.member(formatText("lbl_donate_request%d", kind), row.price.owned);
        layout.member(formatText("lbl_donate_cost%d", kind), row.price.price);
        layout.member(formatText("lbl_donate_point%d", kind), row.points);
        layout.member(formatText("donateTTF_button%d", kind), row.give);
    }
    layout.member("lbl_grow_notice", _target);
    layout.handler("onBackButton1", &AllianceDonateLayer::onBackButton1);
    layout.handler("DonateTTFButton1", &AllianceDonateLayer::DonateTTFButton1);
    layout.handler("DonateTTFButton2", &AllianceDonateLayer::DonateTTFButton2);
    layout.handler("DonateTTFButton3", &AllianceDonateLayer::DonateTTFButton3);
    layout.handler("DonateTTFButton4", &AllianceDonateLayer::DonateTTFButton4);
    layout.handler("DonateTTFButton5", &AllianceDonateLayer::DonateTTFButton5);
    layout.handler("AllianceGrowInfoButton", &AllianceDonateLayer::AllianceGrowInfoButton);
    layout.handler("CloseButton", &AllianceDonateLayer::CloseButton);
}

void AllianceDonateLayer::playerChanged(const ServerReply& reply) {
    // Leaving takes this layer out of its parent, so nothing more may be done with it here.
    if (!player().m_C_PlayerUnionInfo.isInUnion()) return leave();
    if (reply.changed(Part::Resources, Part::Alliance)) RefreshDonate(_technology);
}

// There is no alliance to give to any more.
void AllianceDonateLayer::leave() {
    // The curtain is a sibling, reached through parent(), so it has to go while this layer still
    // has a parent.
    parent()->removeChildByTag(kTagCurtain);
    removeFromParent();
}

// Also remembers the technology, which playerChanged and choose() use afterwards.
void AllianceDonateLayer::RefreshDonate(int technology) {
    _technology = technology;
    setText(_target, "donateDes", technologyName(technology));
    for (int kind = 1; kind <= kKinds; ++kind) {
        Row& row = _rows[kind - 1];
        const int given = givenToday(kind);
        const bool isLeft = given < alliance::kGiftsADay;
        // kGifts is indexed by the gifts already made, so it is read only while one is left: after
        // two gifts today the row shows kGifts[2]. When none is left, a cost of 0 keeps the owned
        // label white.
        row.price.show(ownedOf(kind), isLeft ? alliance::kGifts[given].amount : 0);
        // Has to follow show(), which would otherwise write the amount over this text.
        if (!isLeft) setText(row.price.owned, "donateCountMax");
        showWhen(isLeft, {row.price.price});
        row.points->setText(isLeft ? gameText("donatePoint", alliance::pointsOfGift(given))
                                   : gameText("donatePointMax"));
        row.give->setEnabled(isLeft);
        // A piece open for this kind moves on to the next gift, or removes itself if that was the
        // day's last.
        if (auto* piece = childByTag<AllianceDonatPiece>(1000 + kind))
            piece->RefreshDonatPieceInfo(technology, kind);
    }
}

void AllianceDonateLayer::choose(int kind) {
    tapped(formatText("DonateTTFButton%d", kind));
    // Asked before loading the piece, so a technology that takes no gifts now gives a notice
    // instead.
    if (!alliance::takesGifts(player().m_C_Union, _technology))
        return onCreateErrNode(gameText("allianceSkillDes"));
    Ref<AllianceDonatPiece> piece = loadLayout<AllianceDonatPiece>("AllianceDonatPiece.ccbi", this);
    if (!piece) return;
    piece->setPosition(size().width / 2, size().height / 2);
    // Add the piece before refreshing it: the refresh may call removeFromParent(). The tag is how
    // RefreshDonate() finds it again.
    addChild(piece, 10, 1000 + kind);
    piece->RefreshDonatPieceInfo(_technology, kind);
}

void AllianceDonateLayer::onCreateErrNode(const std::string& text) {
    HelperX::gameCCLog("AllianceDonateLayer::onCreateErrNode %s", text);
    showNotice(parent(), text, 1, 999);
}

void AllianceDonateLayer::onBackButton1(Node*, int) { HelperX::gameCCLog("onBackButton1 ok"); }

void AllianceDonateLayer::AllianceGrowInfoButton(Node*, int) {
    tapped("AllianceGrowInfoButton");
    auto* help = openPopup<Node>("InformationLayer.ccbi", parent(), {.z = 65, .tag = 1000});
    // The popup is opened as a plain Node, so the text is filled in only if the layout's root
    // really is an AllianceHelp.
    if (auto* text = dynamic_cast<AllianceHelp*>(help)) text->RefreshAllianceInfo();
}

void AllianceDonateLayer::CloseButton(Node*, int) {
    tapped("CloseButton");
    // Looked up while parent() can still be asked; the curtain may be absent, and then just the
    // layer closes.
    if (Node* curtain = parent()->getChildByTag(kTagCurtain)) closePopup(curtain);
    closePopup(this);
}

// --- One of them

void AllianceDonatPiece::bind(LayoutBinder& layout) {
    layout.member("lbl_donate_request1", _fromStores.owned);
    layout.member("lbl_donate_cost1", _fromStores.price);
    layout.member("lbl_donate_request2", _inCrystals.owned);
    layout.member("lbl_donate_cost2", _inCrystals.price);
    layout.member("lbl_donate_count", _count);
    layout.member("lbl_donate_point1", _points);
    layout.member("donate_resource_icon1", _icon);
    layout.member("donateTTF_button1", _stores);
    layout.member("donateTTF_button2", _crystals);
    layout.handler("onBackButton1", &AllianceDonatPiece::onBackButton1);
    layout.handler("DonateTTFButton1", &AllianceDonatPiece::DonateTTFButton1);
    layout.handler("DonateTTFButton2", &AllianceDonatPiece::DonateTTFButton2);
    layout.handler("CloseButton", &AllianceDonatPiece::CloseButton);
}

// Runs when the piece opens and again after each change RefreshDonate() passes on, so one piece
// can serve several gifts in a row.
void AllianceDonatPiece::RefreshDonatPieceInfo(int technology, int kind) {
    _technology = technology;
    _kind = kind;
    const int given = givenToday(kind);
    // With no gift left today there is no entry in kGifts to show. The return also keeps the rest
    // from working on a removed piece.
    if (given >= alliance::kGiftsADay) return removeFromParent();
    const alliance::Gift& gift = alliance::kGifts[given];
    const int crystals = player().playerResourcesInfo.getdiamondNumber();
    _icon->setFrame(kIcons[kind - 1]);
    setText(_count, "donateToday", given, alliance::kGiftsADay);
    setText(_points, "donatePoint", alliance::pointsOfGift(given));
    _fromStores.show(ownedOf(kind), gift.amount);
    _inCrystals.show(crystals, gift.crystals);
    // Centring measures the texts, so both prices have to be shown first.
    _fromStores.centreOver(*_stores);
    _inCrystals.centreOver(*_crystals);
    // Kept for the tap on the crystal button, which decides between giving and opening the gem
    // shop.
    _hasCrystals = crystals >= gift.crystals;
    _stores->setEnabled(ownedOf(kind) >= gift.amount);
    showPrice(_crystals, gift.crystals);
}

void AllianceDonatPiece::onBackButton1(Node*, int) { HelperX::gameCCLog("onBackButton1 ok"); }

void AllianceDonatPiece::DonateTTFButton1(Node*, int) {
    tapped("DonateTTFButton1");
    give(1);
}

void AllianceDonatPiece::DonateTTFButton2(Node*, int) {
    constexpr int kInFront = 79;
    tapped("DonateTTFButton2");
    HelperX::gameCCLog(_hasCrystals ? "水晶数量足够" : "水晶数量不够，跳转充值界面");
    // Without enough crystals no gift is sent; the shop opens, and the player has to tap again
    // after buying.
    if (_hasCrystals) return give(2);
    if (gameScene()) openGemShop(gameScene()->root(), this, kInFront);
}

// The last gift may have raised the technology as far as it can rise now.
void AllianceDonatPiece::give(int payment) {
    if (!alliance::takesGifts(player().m_C_Union, _technology))
        return void(showNotice(gameScene()->root(), gameText("allianceSkillDes"), 1, 999));
    showResult(gameScene()->root(),
               facade().UnionEB(std::to_string(_technology), std::to_string(_kind), payment), {}, 1, 999);
}

// Closes just the piece; the layer with the five rows stays open beneath it.
void AllianceDonatPiece::CloseButton(Node*, int) {
    tapped("CloseButton");
    removeFromParent();
}
