#include "game/UI/Items/PropsTimeLayer.h"

#include "game/UI/Items/PropsPiece.h"
#include "game/UI/Shared/BusyLine.h"
#include "game/UI/Shared/Screen.h"

// What the model holds shows at once; the reply brings what is on offer now. Until then nobody knows whether
// that is nothing.
void PropsTimeLayer::onNodeLoaded() {
    page = Shop;
    PropsSceneLayer::onNodeLoaded();
    setText(_pages[1].caption, "限时商店");
    _pages[2].button->setEnabled(false);
    showWhen(false, {_pages[2].button, _pages[2].caption});
    _pages.choose(1);
    GameSysLoginInfo::sharedGameSysLoginInfo()->PropShopListH1();
}

void PropsTimeLayer::showPage(int) {}

// A pack that was just bought keeps its place, without its button: a hasty tap there must not pay for the next.
void PropsTimeLayer::playerChanged(const ServerReply& reply) {
    PropsSceneLayer::playerChanged(reply);
    if (reply.changed(Part::Offers) && reply.id != "H2") market_all_node(0);
    if (reply.changed(Part::Day)) askAgain(0);  // it has other offers
}

// The same offers, too, stand there anew: the pack whose purchase has failed can be bought again.
void PropsTimeLayer::replyArrived(const ServerReply& reply) {
    if (reply.id != "H1") return;
    _isKnown = true;
    market_all_node(0);
}

// A purchase that has waited for news of an earlier order fails under that one's id.
void PropsTimeLayer::requestRefused(const ServerReply& reply) {
    constexpr float kAfterRefusal = 3;  // the player record comes first
    if (reply.id == "H1" || !reply.isUnawaited()) scheduleOnce(&PropsTimeLayer::askAgain, kAfterRefusal);
}

void PropsTimeLayer::askAgain(float) {
    askOnceFree<&PropsTimeLayer::askAgain>(*this,
                                           facade().inBackground([] { return facade().PropShopListH1(); }));
}

void PropsTimeLayer::market_all_node(float) { fill(RowList::Shows::SamePlace); }

std::vector<PropsSceneLayer::Entry> PropsTimeLayer::entries(int kind) const {
    constexpr std::size_t kIdWidth = 4;
    const GamePlayerInfo& player = *GamePlayerInfo::sharedGamePlayerInfo();
    const std::vector<std::string>* offers[] = {&player.m_arrShop1, &player.m_arrShop2, &player.m_arrShop3,
                                                &player.m_arrShop4};
    std::vector<Entry> found;
    for (const std::string& offer : *offers[kind]) {
        if (offer.size() <= kIdWidth) continue;
        found.push_back({.item = readNumber(offer.substr(0, kIdWidth)),
                         .use = PropsPiece::LimitedOffer,
                         .discount = readNumber(offer.substr(kIdWidth, 1)),
                         .tag = RowList::tagOf(offer.substr(0, kIdWidth + 1))});
    }
    return found;
}

const char* PropsTimeLayer::emptyKey(int) const { return _isKnown ? "noOffers" : ""; }
