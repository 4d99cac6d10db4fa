#include "game/UI/Fleet/RepairFleetLayer.h"

#include <vector>

#include "engine/scene/Director.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/SelectLayer.h"
#include "game/core/GameQenHelper.h"
#include "game/tables/Catalogue.h"
#include "game/tables/Levels.h"

namespace {

constexpr float kBelow = 100, kAbove = 320, kRow = 120;
constexpr int kTagShips = 4001, kTagRows = 4100, kTagFirstRow = 5100;
constexpr int kAll = 0, kForMoney = 1, kForCrystals = 2, kShort = 8;

int damaged(int index) { return player().m_C_PlayerShipInfoPK.getPKShipQuantity(index); }

void repairForMoney(Node* screen, int index) {
    showResult(screen, facade().ShipPK85(index, kForMoney),
               {{kShort, "money not enough"},
                {9, "dataType is wrong"},
                {kRequestBusy, "db not cause"},
                {kRequestNoServer, "db not cause"},
                {kOtherResult, "db not cause"}},
               kNoticePlain, 101);
}

}  // namespace

RepairPrice repairPrice(int shipIndex, int ships) {
    auto sum = [&](ShipTable::Column price) {
        // A fraction of more than a tenth counts whole; sums of tenths are not exact.
        return static_cast<int>(ShipLib.decimal(ShipLib.row(shipIndex), price) * ships + 0.9 + 1e-6);
    };
    return {sum(ShipTable::repairMoney), sum(ShipTable::repairCrystals)};
}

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
    _ships->sayWhenEmpty("nothingToRepair");
    addChild(_ships, 2, kTagShips);
    AddNode();
}

void RepairFleetLayer::AddNode() {
    std::vector<int> places;
    RepairPrice all;
    for (int place = kShipIndexes; place >= 1; --place) {
        const int index = ShipOrderTable[place], ships = damaged(index);
        if (ships <= 0) continue;
        places.push_back(place);
        const RepairPrice price = repairPrice(index, ships);
        all.money += price.money;
        all.crystals += price.crystals;
    }
    _ships->refill(static_cast<int>(places.size()), [&](int row) {
        if (auto* piece =
                _ships->add<RepairFleetPiece>("RepairFleetPiece.ccbi", row, kTagFirstRow + places[row]))
            piece->RefreshNode(ShipOrderTable[places[row]]);
    });
    _crystals->setText(GameQenHelper::getUINumber(all.crystals));
    _money->setText(GameQenHelper::getUINumber(all.money));
    showWhen(!places.empty(), {_all});
}

void RepairFleetLayer::AllRepairGoldButton(Node*, int) {
    tapped("AllRepairGoldButton");
    repairForMoney(parent(), kAll);
}

void RepairFleetLayer::AllRepairGemButton(Node*, int) {
    tapped("AllRepairGemButton");
    const int result = facade().ShipPK85(kAll, kForCrystals);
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
    const RepairPrice price = repairPrice(index, damaged(index));
    _ships.show(index, damaged(index));
    _name->setText(ShipCell::nameOf(index));
    _crystals->setText(GameQenHelper::getUINumber(price.crystals));
    _money->setText(GameQenHelper::getUINumber(price.money));
}

void RepairFleetPiece::RepairGoldButton(Node*, int) {
    tapped("RepairGoldButton");
    repairForMoney(screenAround(this), _index);
}

// What is short, the server says.
void RepairFleetPiece::RepairGemButton(Node*, int) {
    tapped("RepairGemButton");
    facade().ShipPK85(_index, kForCrystals);
}
