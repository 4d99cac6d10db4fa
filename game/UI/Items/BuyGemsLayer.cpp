#include "game/UI/Items/BuyGemsLayer.h"

#include "game/UI/Shared/Marks.h"
#include "game/UI/Shared/Screen.h"

namespace {

constexpr Rect kWindow{{-30, 30}, {640, 630}};
constexpr float kRowHeight = 105;
constexpr int kTagView = 8001, kTagRows = 9001, kTagPacks = 7100;
constexpr int kListPriority = -59;

// The channel calls its packs "50个水晶" in every language.
std::string nameOfPack(const std::string& name) {
    return name.find_first_of("0123456789") == 0 ? gameText("pack_crystals", readNumber(name)) : name;
}

}  // namespace

void BuyGemsLayer::bind(LayoutBinder& layout) {
    layout.member("lbl_gems_Num", _owned);
    layout.member("lbl_notice1", _notice);
    layout.handler("CloseButton", &BuyGemsLayer::CloseButton);
    layout.handler("onBackButton1", &BuyGemsLayer::onBackButton1);
}

void BuyGemsLayer::onNodeLoaded() {
    _packs = RowList::create(kWindow, kRowHeight, kTagRows);
    _packs->setTouchPriority(kListPriority);
    addChild(_packs, 1, kTagView);
    AddNode();
}

void BuyGemsLayer::showOwned() {
    _owned->setText(gameText("have") + std::to_string(player().playerResourcesInfo.getdiamondNumber()));
    const GameSysLoginInfo& facade = *GameSysLoginInfo::sharedGameSysLoginInfo();
    const std::string offer = player().m_strFirstRecharge == "0" ? gameText("buyGemsFirst") : "";
    _notice->setText(facade.m_bPayNoticeMode ? facade.m_strPayNotice : offer);
}

// What was paid for has arrived.
void BuyGemsLayer::playerChanged(const ServerReply& reply) {
    if (reply.changed(Part::Resources, Part::Account)) showOwned();
}

void BuyGemsLayer::AddNode() {
    HelperX::gameCCLog("AddNode ok");
    showOwned();
    const auto& products = GameSysLoginInfo::sharedGameSysLoginInfo()->m_pProductRows;
    _packs->fill(static_cast<int>(products.size()), [&](int index) {
        auto* row = _packs->add<BuyGemsPiece>("BuyGemsPiece.ccbi", index, kTagPacks + index + 1);
        if (!row) return;
        row->rowIndex = index + 1;
        const std::vector<std::string>& product = products[index];
        row->RefreshPayInfo(product[0], product[1], product[2], product[3]);
    });
}

void BuyGemsLayer::CloseButton(Node*, int) {
    playClick();
    stopAllActions();
    shieldFromTaps(this);
    if (Node* curtain = parent() ? parent()->getChildByTag(kTagShopCurtain) : nullptr)
        curtain->runAction(scaleTo(0.15f, 1.02f));
    runAction(sequence({scaleTo(0.15f, 1.02f), call(this, &BuyGemsLayer::leave)}));
}

void BuyGemsLayer::leave() {
    if (parent()) parent()->removeChildByTag(kTagShopCurtain);
    removeFromParent();
}

// --- Packs

void BuyGemsPiece::bind(LayoutBinder& layout) {
    layout.member("lbl_gems_Num", _crystals);
    layout.member("lbl_gems_price", _price);
    layout.member("lbl_gems_discount", _discount);
    layout.member("_Boxlist", _row);
    layout.handler("Boxlist", &BuyGemsPiece::Boxlist);
}

void BuyGemsPiece::RefreshPayInfo(const std::string& id, const std::string& crystals,
                                  const std::string& price, const std::string& discount) {
    HelperX::gameCCLog("加载 %s", id);
    productId = id;
    _crystals->setText(nameOfPack(crystals));
    _price->setText(price);
    setText(_discount, "buyGemsDiscount", discount);
    _discount->setVisible(discount != "0");
    if (discount == "0") _crystals->setPosition(_crystals->position().x, _price->position().y);
}

// Who has never bought any hears of the reward for the first time before he pays.
void BuyGemsPiece::Boxlist(Node*, int) {
    HelperX::gameCCLog("Boxlist %d ok", rowIndex);
    constexpr int kFirstPurchase = 123457;
    const Size box = _row->size();
    highlight(this, {320, box.height / 2}, {box.width + 30, box.height + 30}, 1, 2);
    Node* shop = RowList::screenOf(this);
    if (GamePlayerInfo::sharedGamePlayerInfo()->m_strFirstRecharge == "0") {
        askQuestion(shop, kFirstPurchase, gameText("firstRecharg", _crystals->text()), {.z = 90, .tag = 176},
                    {.m_strProductId = productId});
        return;
    }
    const int result = GameSysLoginInfo::sharedGameSysLoginInfo()->PayGetOrderTrace(productId, 1);
    showResult(shop, result, {{kRequestNoServer, "netretcode_60"}}, 1, 999);
}
