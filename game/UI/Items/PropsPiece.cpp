#include "game/UI/Items/PropsPiece.h"

#include "engine/input/TouchDispatcher.h"
#include "game/GameplayerOne/GamePlayerPropOne.h"
#include "game/UI/Shared/Marks.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/SelectLayer.h"
#include "game/rules/Prices.h"
#include "game/tables/Levels.h"

namespace {

constexpr int kNoticeItems = 64;
constexpr PopupPlace kOffer{.z = 95, .tag = 7000};

GamePlayerPropOne itemAt(int position) {
    GamePlayerPropOne item;
    item.getOnepropInfobyIndex(position);
    return item;
}

GamePlayerPropOne itemOf(int id) {
    GamePlayerPropOne item;
    item.getOnepropInfobyPropID(id);
    return item;
}

// What the items of the island's state start, by position, and the percent that are told with the time left.
struct Boost {
    int position;
    GamePlayerBufferInfo::Buff buff;
    int percent = 0;
};
constexpr Boost kBoosts[] = {
    {17, GamePlayerBufferInfo::Defence1, kBattleBoost},
    {18, GamePlayerBufferInfo::Attack1, kBattleBoost},
    {19, GamePlayerBufferInfo::Speed, kSailingBoost},
    {20, GamePlayerBufferInfo::Peace},
    {34, GamePlayerBufferInfo::Attack2},
    {35, GamePlayerBufferInfo::Defence2},
    {36, GamePlayerBufferInfo::CriticalStrike},
    {37, GamePlayerBufferInfo::Tenacity},
};

// Crystals are short for something that would be used at once.
void offerCrystalsToUse(Node* screen) {
    if (SelectLayer* dialog = askQuestion(screen, "653", gameText("pleaseBuyGem"), kOffer))
        dialog->setButtonTitleLayer(SelectLayer::kCrystalCaptions);
}

}  // namespace

void PropsPiece::bind(LayoutBinder& layout) {
    _face.bind(layout, {.picture = "props_icon",
                        .title = "lbl_props_title",
                        .number = "lbl_props_quantity",
                        .note = "lbl_props_description",
                        .button = "props_use_button"});
    layout.member("lbl_buffState", _state);
    layout.handler("PropsUseButton", &PropsPiece::PropsUseButton);
}

// Once the last one is used, the next tap on "Use" would buy another, or use what moves up there.
void PropsPiece::showOwned(int id, int owned) {
    constexpr float kRoom = 128;  // below the picture
    const bool isFull = owned >= GamePlayerPropInfo::mostOf(id);
    _face.number->setText(formatText(isFull ? "%s%d(MAX)" : "%s%d", gameText("propHave"), owned));
    _face.number->fitWidth(kRoom);
    if (owned == 0 && (useType == FromBag || useType == UseInPiece))
        TouchDispatcher::sharedTouchDispatcher()->passOverTapsOn(*_face.button);
}

void PropsPiece::RefreshPropsPiece() {
    _state->setVisible(false);
    if (useType == Pick) return _face.number->setText(gameText("propHave"));
    if (useType == FromBag || useType == Buy || useType == LimitedOffer) PropBasicParameters(itemRef);
}

void PropsPiece::PropBasicParameters(int ref) {
    const GamePlayerPropOne item = useType == LimitedOffer ? itemOf(ref) : itemAt(ref);
    _face.show(item, item.description);
    showOwned(item.id, item.owned);
    if (useType == FromBag) {
        _face.offer("use");
        _face.button->setVisible(item.isUsable);
        return;
    }
    const bool isOffer = useType == LimitedOffer;
    _face.offerFor(isOffer ? price::offerOf(item.id, discount) : item.price, "buy");
    _state->setVisible(isOffer && discount > 0);
    if (!isOffer || discount == 0) return;
    const bool isEnglish = facade().language() == 3;  // tells what one saves, Chinese what one pays
    setText(_state, "%d 折", isEnglish ? (10 - discount) * 10 : discount);
}

void PropsPiece::RefreshValue() {
    const GamePlayerPropOne item = useType == LimitedOffer ? itemOf(itemRef) : itemAt(itemRef);
    showOwned(item.id, item.owned);
}

void PropsPiece::addFrameAni() { highlight(this, {320, 80}, {640, 180}, 3); }

void PropsPiece::RefreshIslandStateProps(int position) {
    itemRef = position;
    RefreshPropsPiece();
    const GamePlayerPropOne item = itemAt(position);
    _face.show(item, item.description);
    showOwned(item.id, item.owned);

    const GamePlayerInfo& player = *GamePlayerInfo::sharedGamePlayerInfo();
    for (const Boost& boost : kBoosts) {
        if (boost.position != position) continue;
        const int left = player.secondsLeft(player.playerBufferInfo.seconds[boost.buff]);
        _state->setVisible(left > 0);
        if (left > 0)
            countDown(_state, left, boost.percent ? formatText("+%d%%%%  %%s", boost.percent) : "%s");
    }

    const bool isInPiece = useType == UseInPiece || useType == BuyAndUseInPiece;
    if (item.owned > 0) {
        useType = isInPiece ? UseInPiece : FromBag;
        _face.offer("use");
    } else {
        useType = isInPiece ? BuyAndUseInPiece : BuyAndUse;
        _face.offerFor(item.price, "buyAndUse");
    }
}

// --- The button

void PropsPiece::PropsUseButton(Node*, int) {
    HelperX::gameCCLog("item %d use %d tag %d", itemRef, useType, tag());
    playClick();
    switch (useType) {
        case Pick:
            return pick();
        case FromBag:
        case UseInPiece:
            return use();
        case Buy:
            return buy();
        case BuyAndUse:
        case BuyAndUseInPiece:
            return buyAndUse();
        case LimitedOffer:
            return buyOffer();
    }
}

void PropsPiece::use() {
    showResult(screenAround(this), facade().PropUse(itemRef),
               {{kRequestNoServer, ""}, {3, "not enough prop"}, {kOtherResult, "cannotConnect"}});
}

void PropsPiece::buy() {
    constexpr int kCrystalsShort = 3;
    Node* screen = screenAround(this);
    const int result = facade().PropBuy(itemRef);
    if (result == kCrystalsShort) {
        offerCrystals(screen, kOffer);
        return;
    }
    showResult(screen, result,
               {{kRequestNoServer, "net is wrong"}, {4, "prop_Max"}, {kOtherResult, "cannotConnect"}},
               kNoticeItems);
}

void PropsPiece::buyAndUse() {
    constexpr int kCrystalsShort = 3;
    Node* screen = screenAround(this);
    const int result = facade().PropBuyAndUse(itemRef);
    if (result == kCrystalsShort) return offerCrystalsToUse(screen);
    showResult(screen, result, {{kRequestNoServer, ""}, {kOtherResult, "net is wrong"}});
}

void PropsPiece::buyOffer() {
    constexpr int kCrystalsShort = 3;
    Node* screen = screenAround(this);
    const int result = facade().PropBuyFromShopH2(itemRef, discount);
    if (result == kCrystalsShort) {
        offerCrystals(screen, kOffer);
        return;
    }
    if (result == kRequestSent && itemId::isOneTimePack(itemRef)) _face.button->setVisible(false);
    showResult(screen, result, {{kRequestNoServer, "net is wrong"}, {kOtherResult, "cannotConnect"}},
               kNoticeItems);
}

// --- Elite battles

void PropsPiece::RefreshAlliancePropsInfo(int position) {
    RefreshPropsPiece();
    const GamePlayerPropOne item = itemAt(position);
    constexpr const char* kDescriptions[] = {"alliance_challenge_assist_des", "alliance_challenge_emp_des"};
    const bool isNamed = position == 1 || position == 2;
    _face.show(item, isNamed ? gameText(kDescriptions[position - 1]) : item.description);
    _face.offer(picked ? "cancel" : "use");
    RefreshAlliancepropsValue(position);
}

void PropsPiece::RefreshAlliancepropsValue(int position) {
    const GamePlayerPropOne item = itemAt(position);
    heldCount = item.owned;
    showOwned(item.id, item.owned);
}

void PropsPiece::pick() {
    if (!picked && heldCount <= 0) {
        askQuestion(screenAround(this), "EC1", gameText("open_shop_tip"), {.z = 98, .tag = 99103});
        return;
    }
    picked = !picked;
    TouchDispatcher::sharedTouchDispatcher()->passOverSecondTap();  // which would take it back
    setCaption(_face.button, gameText(picked ? "cancel" : "use"));
    paint(_face.button, picked ? ButtonLook::Ends : ButtonLook::Acts);
}
