#include "game/UI/Fleet/RepairFleetLayer.h"

#include <vector>

#include "engine/scene/Director.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/SelectLayer.h"
#include "game/core/GameQenHelper.h"
#include "game/rules/Repairs.h"
#include "game/tables/Catalogue.h"
#include "game/tables/Levels.h"

namespace {

constexpr float kBelow = 100, kAbove = 320, kRow = 120;
constexpr int kTagShips = 4001, kTagRows = 4100;
constexpr int kAll = 0, kShort = 8;

int damaged(int index) { return player().m_C_PlayerShipInfoPK.getPKShipQuantity(index); }

void showPrice(int index, Label* crystals, Label* money) {
    const RepairPrice price = repairPrice(player().m_C_PlayerShipInfoPK, index);
    crystals->setText(GameQenHelper::getUINumber(price.crystals));
    money->setText(GameQenHelper::getUINumber(price.money));
}

void repairForMoney(Node* screen, int index) {
    showResult(screen, facade().ShipPK85(index, kRepairForMoney),
               {{kShort, "money not enough"},
                {9, "dataType is wrong"},
                {kRequestBusy, "db not cause"},
                {kRequestNoServer, "db not cause"},
                {kOtherResult, "db not cause"}},
               kNoticePlain, 101);
}

}  // namespace

// --- The list

void RepairFleetLayer::bind(LayoutBinder& layout) {
    layout.member("lbl_allNeedGem", _crystals);
    layout.member("lbl_allNeedGold", _money);
    layout.member("all", _all);
    layout.handler("AllRepairGemButton", &RepairFleetLayer::AllRepairGemButton);
    layout.handler("AllRepairGoldButton", &RepairFleetLayer::AllRepairGoldButton);
}

void RepairFleetLayer::onNodeLoaded() {
    const float height = Director::sharedDirector()->windowSize().height;
    _ships = RowList::create({{5, kBelow}, {630, height - kBelow - kAbove}}, kRow, kTagRows);
    addChild(_ships, 2, kTagShips);
    AddNode();
}

// Enemies raise the prices while he looks: each row's tag tells its own.
void RepairFleetLayer::AddNode() {
    std::vector<int> places;
    for (int place = kShipIndexes; place >= 1; --place)
        if (damaged(ShipOrderTable[place]) > 0) places.push_back(place);
    _ships->sayWhenEmpty(player().m_C_PlayerShipInfoPK.isKnown ? "nothingToRepair" : "");
    _ships->refill(static_cast<int>(places.size()), [&](int row) {
        const int index = ShipOrderTable[places[row]];
        const int tag = RowList::tagOf(formatText("%d*%d", index, damaged(index)));
        if (auto* piece = _ships->add<RepairFleetPiece>("RepairFleetPiece.ccbi", row, tag))
            piece->RefreshNode(index);
    });
    showPrice(kAll, _crystals, _money);
    showWhen(!places.empty(), {_all});
}

void RepairFleetLayer::AllRepairGoldButton(Node*, int) {
    tapped("AllRepairGoldButton");
    if (_ships->hasMoved()) return;
    repairForMoney(parent(), kAll);
}

void RepairFleetLayer::AllRepairGemButton(Node*, int) {
    tapped("AllRepairGemButton");
    if (_ships->hasMoved()) return;
    const int result = facade().ShipPK85(kAll, kRepairForCrystals);
    if (result == kShort) {
        SelectLayer* question = askQuestion(parent(), SelectLayer::kBuyCrystals, gameText("pleaseBuyGem"),
                                            {.z = 101, .tag = 7000});
        if (question) question->setButtonTitleLayer(SelectLayer::kCrystalCaptions);
        return;
    }
    showResult(parent(), result,
               {{9, "dataType is wrong"},
                {kRequestBusy, "db not cause"},
                {kRequestNoServer, "db not cause"},
                {kOtherResult, "db not cause"}},
               kNoticePlain, 101);
}

// --- The ships of one kind

void RepairFleetPiece::bind(LayoutBinder& layout) {
    _ships.bind(layout, "BoxImg", "tier", "shipQuantity");
    layout.member("lbl_shipUame", _name);
    layout.member("lbl_allNeedGem", _crystals);
    layout.member("lbl_allNeedGold", _money);
    layout.handler("RepairGemButton", &RepairFleetPiece::RepairGemButton);
    layout.handler("RepairGoldButton", &RepairFleetPiece::RepairGoldButton);
}

void RepairFleetPiece::RefreshNode(int index) {
    _index = index;
    _ships.show(index, damaged(index));
    _name->setText(ShipCell::nameOf(index));
    showPrice(index, _crystals, _money);
}

void RepairFleetPiece::RepairGoldButton(Node*, int) {
    tapped("RepairGoldButton");
    repairForMoney(screenAround(this), _index);
}

// What is short, the server says.
void RepairFleetPiece::RepairGemButton(Node*, int) {
    tapped("RepairGemButton");
    facade().ShipPK85(_index, kRepairForCrystals);
}
