#include "game/UI/Items/PropsSceneLayer.h"

#include <algorithm>
#include <utility>

#include "engine/scene/Director.h"
#include "game/UI/Items/PropsPiece.h"
#include "game/UI/Shared/Screen.h"
#include "game/tables/ItemIds.h"

namespace {

constexpr float kBelow = 55, kAbove = 270, kRowHeight = 165;
constexpr int kTagBag = 4001, kTagBagRows = 4100, kTagShop = 5001;

const std::vector<int>& positionsOf(const GamePlayerPropInfo::Positions& positions, int kind) {
    return kind == 0 ? positions.all : positions.kinds[kind - 1];
}

}  // namespace

void PropsSceneLayer::bind(LayoutBinder& layout) {
    _pages.bind(layout, {{"_Box4Button1", "lbl_button01_name"}, {"_Box4Button2", "lbl_button02_name"}});
    _kinds.bind(layout, {{"props_sort_button01", "sort_button_title01"},
                         {"props_sort_button02", "sort_button_title02"},
                         {"props_sort_button03", "sort_button_title03"},
                         {"props_sort_button04", "sort_button_title04"}});
    layout.handler("Box4Button1", &PropsSceneLayer::Box4Button1);
    layout.handler("Box4Button2", &PropsSceneLayer::Box4Button2);
    layout.handler("SortButton01", &PropsSceneLayer::SortButton01);
    layout.handler("SortButton02", &PropsSceneLayer::SortButton02);
    layout.handler("SortButton03", &PropsSceneLayer::SortButton03);
    layout.handler("SortButton04", &PropsSceneLayer::SortButton04);
    layout.handler("CloseButton", &PropsSceneLayer::CloseButton);
}

void PropsSceneLayer::onNodeLoaded() {
    const Size window = Director::sharedDirector()->windowSize();
    auto add = [&](int tag, int rowsTag) {
        Ref<RowList> list =
            RowList::create({{0, kBelow}, {640, window.height - kBelow - kAbove}}, kRowHeight, rowsTag);
        addChild(list, 2, tag);
        return list;
    };
    _bag = add(kTagBag, kTagBagRows);
    _shop = add(kTagShop, kTagShopRows);
    RefreshLayer();
}

void PropsSceneLayer::showPage(int number) {
    page = number == Bag ? Bag : Shop;
    setPropsContenOffset(number == ShopWithFrame);
    if (number > ShopWithFrame) _wanted = number;
    RefreshLayer();
}

void PropsSceneLayer::RefreshLayer() {
    _pages.choose(page);
    showWhen(page == Bag, {_bag.get()});
    showWhen(page == Shop, {_shop.get()});
    fill(RowList::Shows::Top);
}

void PropsSceneLayer::playerChanged(const ServerReply& reply) {
    if (!reply.changed(Part::Items)) return;
    RefreshBundleHaveValue();
    RefreshMarketHaveValue();
}

// As long as the same items are there, their rows stay: a hasty tap on "Use" is meant for the one that it hits.
void PropsSceneLayer::RefreshBundleHaveValue() {
    if (page != Bag) return;
    const std::vector<Ref<PropsPiece>> rows = _bag->rows<PropsPiece>();
    const std::vector<Entry> held = entries(_kindOf[Bag - 1] - 1);
    const bool isSame =
        std::equal(rows.begin(), rows.end(), held.begin(), held.end(),
                   [](const PropsPiece* row, const Entry& item) { return row->tag() == item.tag; });
    for (const Ref<PropsPiece>& row : rows) row->RefreshValue();
    if (!isSame) fill(RowList::Shows::SamePlace);
}

void PropsSceneLayer::RefreshMarketHaveValue() {
    for (const Ref<PropsPiece>& row : _shop->rows<PropsPiece>()) row->RefreshValue();
}

// --- Rows

std::vector<PropsSceneLayer::Entry> PropsSceneLayer::entries(int kind) const {
    const GamePlayerPropInfo& items = GamePlayerInfo::sharedGamePlayerInfo()->playerPropInfo;
    std::vector<Entry> found;
    if (page == Bag) {
        for (int position : positionsOf(items.bag, kind))
            found.push_back(
                {.item = position, .use = PropsPiece::FromBag, .tag = kTagBagRows + 100 * kind + position});
        return found;
    }
    const std::vector<int>& all = items.shop.all;
    for (int position : positionsOf(items.shop, kind)) {
        const auto place = std::find(all.begin(), all.end(), position) - all.begin() + 1;
        found.push_back(
            {.item = position, .use = PropsPiece::Buy, .tag = kTagShopRows + static_cast<int>(place)});
    }
    return found;
}

const char* PropsSceneLayer::emptyKey(int kind) const {
    return kind == 0 && page == Bag ? "bundleNoProps" : "noPropsOfKind";
}

void PropsSceneLayer::fill(RowList::Shows shows) {
    const int kind = _kindOf[page - 1] - 1;
    _kinds.choose(kind + 1);
    const std::vector<Entry> shown = entries(kind);
    list()->sayWhenEmpty(emptyKey(kind));
    list()->fill(shows, static_cast<int>(shown.size()), [&](int index) {
        const Entry& entry = shown[index];
        auto* row = list()->add<PropsPiece>("PropsPiece.ccbi", index, entry.tag);
        if (!row) return;
        row->itemRef = entry.item;
        row->useType = entry.use;
        row->discount = entry.discount;
        row->RefreshPropsPiece();
    });
    if (page == Shop && kind == 0) leadToWanted();
}

void PropsSceneLayer::leadToWanted() {
    const int other = std::exchange(_wanted, 0);
    const int item = std::exchange(scrollToRow11, false) ? itemId::kDriftingChart : other;
    if (item == 0) return;
    for (const Ref<PropsPiece>& row : _shop->rows<PropsPiece>()) {
        if (GamePlayerPropInfo::propIdAt(row->itemRef) != item) continue;
        _shop->showFromTop(row, 1);
        row->addFrameAni();
    }
}

// --- Buttons

void PropsSceneLayer::Box4Button1(Node*, int) {
    playClick();
    page = Bag;
    RefreshLayer();
}

void PropsSceneLayer::Box4Button2(Node*, int) {
    playClick();
    page = Shop;
    RefreshLayer();
}

void PropsSceneLayer::sortBy(int tab) {
    playClick();
    _kindOf[page - 1] = tab;
    fill(RowList::Shows::Top);
}

void PropsSceneLayer::CloseButton(Node*, int) {
    playClick();
    if (GameScene* game = gameScene()) game->leaveScreen(this);
}
