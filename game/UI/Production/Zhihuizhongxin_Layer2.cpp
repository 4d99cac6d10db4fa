#include "game/UI/Production/Zhihuizhongxin_Layer2.h"

#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/GameplayerOne/GamePlayerServiceOne.h"
#include "game/GameplayerOne/GamePlayerShipOne.h"
#include "game/Gameplayerinfo/DataVersion.h"
#include "game/UI/Production/Box1.h"
#include "game/UI/Production/PropBuildingSequence.h"
#include "game/UI/Production/Propsbox1.h"
#include "game/UI/Production/ShipLines.h"
#include "game/UI/Production/ShipbuildingSequence.h"
#include "game/UI/Production/Transformbox1.h"
#include "game/UI/Shared/Screen.h"
#include "game/tables/Catalogue.h"

namespace {

enum BuildingType { Shipyard = 6, Workshop = 9, RefitYard = 14, StrengtheningWorkshop = 15 };

const GamePlayerBuildingOne& building() { return *GamePlayerBuildingOne::sharedGamePlayerBuildingOne(); }

const char* ordersKey(int type) {
    switch (type) {
        case Shipyard:
            return "build";
        case RefitYard:
            return "upgradeShip";
        case StrengtheningWorkshop:
            return "strengthen";
        default:
            return "startProduce";
    }
}

// The items of the workshop that can be made.
std::vector<int> producibleItems() {
    std::vector<int> numbers;
    for (int number = 1; number <= (hasNewLayouts() ? 13 : 8); ++number) {
        if (!hasNewLayouts() && (number == 6 || number == 7)) continue;
        GamePlayerServiceOne item;
        item.getOnepropInfobyNumber(number);
        HelperX::gameCCLog(item.isProducible ? "%d ,可见" : "%d ,不可见", number);
        if (item.isProducible) numbers.push_back(number);
    }
    return numbers;
}

}  // namespace

void Zhihuizhongxin_Layer2::bind(LayoutBinder& layout) {
    _tabs.bind(layout, {{"_Box4Button1", "Box4Button1Name"},
                        {"_Box4Button2", "Box4Button2Name"},
                        {"_Box4Button3", "Box4Button3Name"}});
    layout.member("_Box4Close", _close);
    layout.handler("Box4Button1", &Zhihuizhongxin_Layer2::Box4Button1);
    layout.handler("Box4Button2", &Zhihuizhongxin_Layer2::Box4Button2);
    layout.handler("Box4Button3", &Zhihuizhongxin_Layer2::Box4Button3);
    layout.handler("Box4Close", &Zhihuizhongxin_Layer2::Box4Close);
}

void Zhihuizhongxin_Layer2::onNodeLoaded() {
    showBuilding();
    setText(_tabs[2].caption, ordersKey(building().type));
    showTabs();
    _orders = addList(kTagOrders);
    _queue = addList(kTagSecondPage, 803);
    _queue->sayWhenEmpty("queue_is_empty");
    fillOrders();
    fillQueue();
    RefreshLayer(1);
}

// A building that does not stand yet takes no orders.
void Zhihuizhongxin_Layer2::showTabs() {
    const bool stands = building().level > 0;
    for (int tab : {2, 3}) {
        _tabs[tab].button->setEnabled(stands);
        _tabs[tab].caption->setVisible(stands);
    }
}

void Zhihuizhongxin_Layer2::RefreshLayer(int tab) {
    if (tab != 2 && tab != 3) tab = 1;
    _tabs.choose(tab);
    showWhen(tab == 1, {getChildByTag(kTagPanel + buildingNo)});
    showWhen(tab == 2, {_orders.get()});
    showWhen(tab == 3, {_queue.get()});
}

void Zhihuizhongxin_Layer2::Box4Button1(Node*, int) {
    playClick();
    RefreshLayer(1);
}
void Zhihuizhongxin_Layer2::Box4Button2(Node*, int) {
    playClick();
    RefreshLayer(2);
}
void Zhihuizhongxin_Layer2::Box4Button3(Node*, int) {
    playClick();
    RefreshLayer(3);
}

// What was ordered shows in the queue.
void Zhihuizhongxin_Layer2::BuildRefresh() {
    catchUp();
    if (_tabs.chosen() != 1) RefreshLayer(3);
}

void Zhihuizhongxin_Layer2::catchUp() {
    BuildingLayer::BuildRefresh();
    showTabs();
    refreshOrders();
    fillQueue();
}

// --- The list of orders: the number of a ship or an item is its row's tag less 1000.

void Zhihuizhongxin_Layer2::fillOrders() {
    auto fillWithShips = [this](int first, int last, const auto& addRow) {
        _orders->fill(last - first + 1, [&](int index) { addRow(index, first + index); });
    };
    auto addOrder = [this](int index, int number) {
        Box1* row = _orders->add<Box1>("Box1.ccbi", index, 1000 + number);
        if (!row) return;
        row->shipNumber = number;
        row->buildingNumber = buildingNo;
    };
    auto addRefit = [this](int index, int number) {
        if (auto* row = _orders->add<Transformbox1>("Transformbox1.ccbi", index, 1000 + number))
            row->shipNumber = number;
    };
    const int type = building().type;
    if (type == Shipyard) fillWithShips(1, 20, addOrder);
    if (type == RefitYard) fillWithShips(5, 20, addRefit);
    if (type == StrengtheningWorkshop) fillWithShips(21, 28, addRefit);
    if (type == Workshop) {
        const std::vector<int> items = producibleItems();
        _orders->fill(static_cast<int>(items.size()), [&](int index) {
            if (auto* row = _orders->add<Propsbox1>("Propsbox1.ccbi", index, 1000 + items[index]))
                row->serviceNumber = items[index];
        });
    }
    refreshOrders();
}

void Zhihuizhongxin_Layer2::refreshOrders() {
    for (const Ref<Box1>& row : _orders->rows<Box1>()) row->refreshBox1();
    for (const Ref<Transformbox1>& row : _orders->rows<Transformbox1>()) row->RefreshBox1();
    for (const Ref<Propsbox1>& row : _orders->rows<Propsbox1>()) row->RefreshBox();
}

// --- The queue

void Zhihuizhongxin_Layer2::fillQueue() {
    const ShipLine* line = shipLineOf(buildingNo);
    const auto& jobs =
        line ? shipQueue(*line) : GamePlayerInfo::sharedGamePlayerInfo()->playerWorkingInfo.items;
    std::vector<int> places;  // from 1
    for (int place = 1; place <= static_cast<int>(jobs.size()); ++place)
        if (jobs[place - 1].isBusy()) places.push_back(place);
    _queue->refill(static_cast<int>(places.size()), [&](int index) {
        const int place = places[index];
        const ProductionQueueSlot& job = jobs[place - 1];
        const int secondsLeft =
            place == 1 ? GamePlayerInfo::sharedGamePlayerInfo()->secondsLeft(job.seconds) : 0;
        line ? addShipJob(*line, job, index, place, secondsLeft) : addItemJob(job, index, place, secondsLeft);
    });
}

// The rows read what is made from the shared models.
void Zhihuizhongxin_Layer2::addShipJob(const ShipLine& line, const ProductionQueueSlot& job, int index,
                                       int place, int secondsLeft) {
    GamePlayerShipOne::sharedGamePlayerShipOne()->getOneShipInfobyNumber(
        ShipLib.number(ShipLib.row(job.number), ShipLib.productionOrder), building().level);
    auto* row = _queue->add<ShipbuildingSequence>("ShipbuildingSequence.ccbi", index, 1000 + place);
    if (!row) return;
    row->lineKind = line.kind;
    row->shipIndex = job.number;
    row->jobCount = job.count;
    row->secondsLeft = secondsLeft;
    row->refreshShipSequence();
}

void Zhihuizhongxin_Layer2::addItemJob(const ProductionQueueSlot& job, int index, int place,
                                       int secondsLeft) {
    GamePlayerServiceOne::sharedGamePlayerServiceOne()->getOnepropInfobyNumber(job.number);
    auto* row = _queue->add<PropBuildingSequence>("PropBuildingSequence.ccbi", index, 1001 + index);
    if (!row) return;
    row->place = place;
    row->itemNumber = job.number;
    row->jobCount = job.count;
    row->secondsLeft = secondsLeft;
    row->refreshPropSequence();
}
