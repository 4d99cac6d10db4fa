#include "game/UI/Items/IslandStateLayer.h"

#include <algorithm>

#include "engine/scene/Director.h"
#include "game/UI/Items/PropsPiece.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/SubSecondStage.h"
#include "game/UI/Shared/TextColors.h"
#include "game/core/GameQenHelper.h"
#include "game/tables/Levels.h"

namespace {

constexpr Color kMakes{0, 207, 244};
constexpr float kRowHeight = 105, kItemHeight = 165;

// Positions of the items that start the boosts of fleets and of the island.
std::vector<int> boostItems() {
    std::vector<int> items = {17, 18, 19, 20};
    if (hasNewLayouts()) items.insert(items.end(), {34, 35, 36, 37});
    return items;
}

struct Resource {
    const char *name, *icon;
    GamePlayerBufferInfo::Buff boost;
    int GamePlayerInfo::*aMinute;
    int GamePlayerInfo::*most;
    int (GamePlayerResourcesInfo::*amount)() const;
    int items[3];  // positions
};
using Buffs = GamePlayerBufferInfo;
using Stores = GamePlayerResourcesInfo;
const Resource kResources[] = {
    {"award_5",
     "item_resourse_gold_2.png",
     Buffs::MoneyProduction,
     &GamePlayerInfo::m_iMoneyProduce,
     &GamePlayerInfo::m_iMoneyMax,
     &Stores::getmoneyNumber,
     {16, 25, 30}},
    {"award_1",
     "item_resourse_metal_2.png",
     Buffs::MetalProduction,
     &GamePlayerInfo::m_iMetalProduce,
     &GamePlayerInfo::m_iMetalMax,
     &Stores::getmetalNumber,
     {12, 21, 26}},
    {"award_2",
     "item_resourse_oil_2.png",
     Buffs::OilProduction,
     &GamePlayerInfo::m_iOilProduce,
     &GamePlayerInfo::m_iOilMax,
     &Stores::getoilNumber,
     {13, 22, 27}},
    {"award_3",
     "item_resourse_silicon_2.png",
     Buffs::SiliconProduction,
     &GamePlayerInfo::m_iSiliconProduce,
     &GamePlayerInfo::m_iSiliconMax,
     &Stores::getsiliconNumber,
     {14, 23, 28}},
    {"award_4",
     "item_resourse_uranium_2.png",
     Buffs::UraniumProduction,
     &GamePlayerInfo::m_iUraniumProduce,
     &GamePlayerInfo::m_iUraniumMax,
     &Stores::geturaniumNumber,
     {15, 24, 29}},
};

}  // namespace

void IslandStateLayer::bind(LayoutBinder& layout) {
    _tabs.bind(layout, {{"_Box4Button1", "lbl_resourceState"}, {"_Box4Button3", "lbl_islandState"}});
    layout.member("lbl_resource_protected_tip", _tip);
    layout.handler("Box4Button1", &IslandStateLayer::Box4Button1);
    layout.handler("Box4Button3", &IslandStateLayer::Box4Button3);
    layout.handler("CloseButton", &IslandStateLayer::CloseButton);
}

void IslandStateLayer::onNodeLoaded() {
    addScreenFrame(this, gameText("islandState"));
    setText(_tip, "resource_protected_tip", GameQenHelper::getUINumber(player().m_iProtectedResources));
    constexpr float kAbove = 226, kBelowResources = 100, kBelow = 55;
    const float height = Director::sharedDirector()->windowSize().height - kAbove;
    auto add = [&](float below, float rowHeight, int tag, int rowsTag) {
        Ref<RowList> list = RowList::create({{0, below}, {640, height - below}}, rowHeight, rowsTag);
        addChild(list, 1, tag);
        return list;
    };
    _resources = add(kBelowResources, kRowHeight, kTagResources, kTagResourceRows);
    _boosts = add(kBelow, kItemHeight, kTagBoosts, kTagBoostRows);
    AddNode();
    AddStateNode();
    showPage(1);
}

void IslandStateLayer::showPage(int page) {
    _tabs.choose(page == 2 ? 2 : 1);
    RefreshButtonState();
}

void IslandStateLayer::RefreshButtonState() {
    const bool showsResources = _tabs.chosen() == 1;
    showWhen(showsResources, {_resources, _tip});
    showWhen(!showsResources, {_boosts});
}

void IslandStateLayer::Box4Button1(Node*, int) {
    playClick();
    showPage(1);
}

void IslandStateLayer::Box4Button3(Node*, int) {
    playClick();
    showPage(2);
}

void IslandStateLayer::AddNode() {
    _resources->fill(1 + static_cast<int>(std::size(kResources)), [this](int index) {
        if (index == 0) {
            if (auto* row = _resources->add<IslandStateGem>("IslandStateGem.ccbi", 0, kTagGemRow))
                row->RefreshPiece();
            return;
        }
        auto* row = _resources->add<IslandStatePiece>("IslandStatePiece.ccbi", index, kTagGemRow + index);
        if (!row) return;
        row->kind = index;
        row->RefreshPiece();
    });
}

void IslandStateLayer::AddStateNode() {
    const std::vector<int> items = boostItems();
    _boosts->fill(static_cast<int>(items.size()), [&](int index) {
        auto* row = _boosts->add<PropsPiece>("PropsPiece.ccbi", index, kTagBoostRow + index);
        if (!row) return;
        row->useType = PropsPiece::BuyAndUse;
        row->RefreshIslandStateProps(items[index]);
    });
}

void IslandStateLayer::playerChanged(const ServerReply& reply) {
    if (reply.changed(Part::Resources, Part::Boosts, Part::Items, Part::Commander)) RefreshSelf();
}

void IslandStateLayer::RefreshSelf() {
    for (const Ref<IslandStateGem>& row : _resources->rows<IslandStateGem>()) row->RefreshPiece();
    for (const Ref<IslandStatePiece>& row : _resources->rows<IslandStatePiece>()) row->RefreshPiece();
    for (const Ref<PropsPiece>& row : _boosts->rows<PropsPiece>()) row->RefreshIslandStateProps(row->itemRef);
}

void IslandStateLayer::CloseButton(Node*, int) {
    playClick();
    closeScreen(this);
}

// --- Crystals

void IslandStateGem::bind(LayoutBinder& layout) {
    layout.member("lbl_ownedGem", lbl_ownedGem);
    layout.handler("RechargeButton", &IslandStateGem::RechargeButton);
}

void IslandStateGem::RefreshPiece() {
    setText(lbl_ownedGem, "ownedGem", player().playerResourcesInfo.getdiamondNumber());
}

void IslandStateGem::RechargeButton(Node*, int) {
    playClick();
    if (GameScene* game = gameScene()) openGemShop(game->root(), this);
}

// --- A resource

void IslandStatePiece::bind(LayoutBinder& layout) {
    layout.member("Boxname", _name);
    layout.member("lbl_produceSpeed", _speed);
    layout.member("lbl_capacityRate", _rate);
    layout.member("lbl_buffState", _boost);
    layout.member("Boxlogo", _icon);
    layout.member("_Boxlistlogo", _arrow);
    layout.member("percentageBg", _filling);
    layout.handler("Boxlist", &IslandStatePiece::Boxlist);
}

void IslandStatePiece::RefreshPiece() {
    const Resource& resource = kResources[kind - 1];
    const int amount = (player().playerResourcesInfo.*resource.amount)(), most = player().*resource.most;
    setText(_name, resource.name);
    _icon->setFrame(resource.icon);
    _filling->setScaleX(most > 0 ? std::min(1.0f, static_cast<float>(amount) / static_cast<float>(most)) : 0);
    // A full store makes nothing.
    const bool isFull = amount > 0 && amount >= most;
    _speed->setColor(isFull ? textColor::kMissing : kMakes);
    _rate->setColor(isFull ? textColor::kMissing : Color{255, 255, 255});
    setText(_speed, "produceSpeed", GameQenHelper::getUINumber(player().*resource.aMinute * 60));
    _rate->setText(
        formatText("%s / %s", GameQenHelper::getUINumber(amount), GameQenHelper::getUINumber(most)));
    showBoost();
    for (int i = 0; i < 3; ++i)
        if (auto* item = childByTag<PropsPiece>(kTagItem + i))
            item->RefreshIslandStateProps(resource.items[i]);
}

// A boost adds half as much again; each defence point another percent, for good.
void IslandStatePiece::showBoost() {
    const int left = player().secondsLeft(player().playerBufferInfo.seconds[kResources[kind - 1].boost]);
    const int bonus = player().playerCommanderInfo.defencePoints;
    _boost->removeAllChildren();
    _boost->setVisible(left > 0 || bonus > 0);
    if (left > 0)
        countDown(_boost, left, formatText("+%d%%%%  %%s", bonus + kProductionBoost));
    else
        _boost->setText(formatText("+%d%%", bonus));
}

void IslandStatePiece::Boxlist(Node*, int) {
    playClick();
    isOpen() ? fold() : unfold();
}

void IslandStatePiece::unfold() {
    RowList* list = RowList::around(this);
    if (!list) return;
    for (int i = 2; i >= 0; --i) {
        Ref<PropsPiece> item = loadLayout<PropsPiece>("PropsPiece.ccbi", this);
        if (!item) return;
        item->useType = PropsPiece::BuyAndUseInPiece;
        if (i == 2) {  // the lowest one makes room for all
            list->unfold(this, item, kTagItem + i, 3 * kItemHeight);
        } else {
            item->setPosition(0, -kItemHeight * static_cast<float>(i + 1));
            addChild(item, 11, kTagItem + i);
        }
        item->RefreshIslandStateProps(kResources[kind - 1].items[i]);
    }
    _arrow->setFrame("ty_10.png");
}

void IslandStatePiece::fold() {
    RowList* list = RowList::around(this);
    if (!list) return;
    removeChildByTag(kTagItem);
    removeChildByTag(kTagItem + 1);
    list->fold(this, kTagItem + 2, 3 * kItemHeight);
    _arrow->setFrame("ty_12.png");
}
