#include "game/UI/Fleet/SetFleetSelectShip.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/scene/Director.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/SubSecondStage.h"
#include "game/UI/Shared/TextColors.h"
#include "game/tables/Levels.h"

namespace {

constexpr float kBelow = 280, kAbove = 156, kCellWidth = 186, kCellHeight = 220, kLeft = 52;
constexpr int kTagShips = 401, kTagRows = 501, kTagFirstCell = 4110, kTagSlider = 2000;
constexpr int kInARow = 3;

GamePlayerFleet& fleet() { return *GamePlayerFleet::sharedGamePlayerFleet(); }
int shipsInASlot() { return player().playerCommanderInfo.getleadershipNumber(); }

}  // namespace

void SetFleetSelectShip::bind(LayoutBinder& layout) {
    layout.member("sliderposition", _sliderPlace);
    layout.member("counting", _counting);
    layout.member("_lnumber", _count);
    layout.member("limit", _limit);
    layout.handler("fewer", &SetFleetSelectShip::fewer);
    layout.handler("more", &SetFleetSelectShip::more);
    layout.handler("ConfirmButton", &SetFleetSelectShip::ConfirmButton);
    layout.handler("QuitButton", &SetFleetSelectShip::QuitButton);
    layout.handler("CloseButton", &SetFleetSelectShip::CloseButton);
    layout.handler("BuyGemButton", &SetFleetSelectShip::BuyGemButton);
}

void SetFleetSelectShip::onNodeLoaded() {
    const float height = Director::sharedDirector()->windowSize().height;
    _ships = RowList::create({{0, kBelow}, {640, height - kBelow - kAbove}}, kCellHeight, kTagRows);
    _ships->sayWhenEmpty("noShipLeft");
    addChild(_ships, 2, kTagShips);
    _slider = ControlSlider::create("ty_28.png", "ty_29.png", "ty_hua_dong_tiao.png");
    _slider->setMinimumValue(1);
    _slider->setMaximumValue(1);
    _slider->setPosition(_sliderPlace->position());
    _slider->setTouchPriority(-11);
    _slider->addTarget(this, &SetFleetSelectShip::valueChanged, ControlEvent::ValueChanged);
    _counting->addChild(_slider, 1, kTagSlider);
}

void SetFleetSelectShip::AddShipNode(int slot, std::function<void()> chosen) {
    _slot = slot;
    _whenChosen = std::move(chosen);
    showShips(RowList::Shows::Top);
}

// Ships come home, are built or lost meanwhile. What the player has chosen stays so, as far as it is there.
void SetFleetSelectShip::playerChanged(const ServerReply& reply) {
    if (!reply.changed(Part::Ships, Part::Commander)) return;
    const Ref<SetFleetSelectNode> before = std::exchange(_chosen, nullptr);
    showShips(RowList::Shows::SamePlace);
    auto* same = before ? _ships->container()->childByTag<SetFleetSelectNode>(before->tag()) : nullptr;
    if (!same) return;
    choose(same);
    _slider->setValue(static_cast<float>(before->pickedCount));
}

void SetFleetSelectShip::showShips(RowList::Shows shows) {
    _limit->setText(gameText("leadership") + std::to_string(shipsInASlot()));
    std::vector<int> kinds;
    for (int place = kShipIndexes; place >= 1; --place)
        if (fleet().getShipQuantityByShiptype(ShipOrderTable[place], _slot) > 0)
            kinds.push_back(ShipOrderTable[place]);
    HelperX::gameCCLog("%d种船只可供选择", kinds.size());
    const int count = static_cast<int>(kinds.size()), rows = (count + kInARow - 1) / kInARow;
    _ships->fill(shows, rows, [&](int row) {
        for (int i = row * kInARow; i < std::min(count, (row + 1) * kInARow); ++i) {
            Ref<SetFleetSelectNode> cell = loadLayout<SetFleetSelectNode>("SetFleetSelectNode.ccbi", _ships);
            if (!cell) return;
            cell->setPosition(kLeft + kCellWidth * static_cast<float>(i % kInARow), 0);
            _ships->place(cell, kCellHeight * static_cast<float>(row + 1), kTagFirstCell + kinds[i]);
            cell->RefreshShipNode(kinds[i], fleet().getShipQuantityByShiptype(kinds[i], _slot));
            if (i == 0) choose(cell);
        }
    });
    showWhen(count > 0, {_counting});
}

// As many as the leadership allows, until the slider says otherwise.
void SetFleetSelectShip::choose(SetFleetSelectNode* cell) {
    if (_chosen) _chosen->pick(0);
    _chosen = cell;
    const auto most = static_cast<float>(std::min(shipsInASlot(), cell->freeShips));
    _slider->setMaximumValue(most);
    _slider->setValue(most);
    valueChanged(nullptr, 0);
}

void SetFleetSelectShip::valueChanged(Node*, int) {
    if (!_chosen) return;
    const int ships = static_cast<int>(_slider->value());
    _count->setText(std::to_string(ships));
    _chosen->pick(ships);
}

void SetFleetSelectShip::ConfirmButton(Node*, int) {
    tapped("ConfirmButton");
    if (!_chosen) return removeFromParent();  // no ship is free
    HelperX::gameCCLog("%d号位置,%d号船,数量%d", _slot, _chosen->shipIndex, _chosen->pickedCount);
    fleet().setDiverErurQuantity(_slot, _chosen->shipIndex, _chosen->pickedCount);
    Ref<SetFleetSelectShip> kept(this);
    removeFromParent();
    if (_whenChosen) _whenChosen();
}

void SetFleetSelectShip::QuitButton(Node*, int) {
    tapped("QuitButton");
    removeFromParent();
}

void SetFleetSelectShip::BuyGemButton(Node*, int) {
    tapped("BuyGemButton");
    if (GameScene* game = gameScene()) openGemShop(game->root(), this);
}

// --- One kind

void SetFleetSelectNode::bind(LayoutBinder& layout) {
    _ships.bind(layout, "ship_Icon", "tier", "lbl_all_value");
    layout.member("ship_name", _name);
    layout.member("lbl_select_value", _picked);
    layout.member("select_bg", _frame);
    layout.member("selectShip_quad", _sparks);
    layout.handler("ShipButton", &SetFleetSelectNode::ShipButton);
}

void SetFleetSelectNode::RefreshShipNode(int index, int ships) {
    shipIndex = index;
    freeShips = ships;
    _name->setText(ShipCell::nameOf(index));
    pick(0);
}

void SetFleetSelectNode::pick(int ships) {
    const bool wasChosen = pickedCount > 0;
    pickedCount = ships;
    _ships.show(shipIndex, freeShips - ships);
    _picked->setText(std::to_string(ships));
    showWhen(ships > 0, {_picked, _frame});
    if (wasChosen != (ships > 0)) setAni(ships > 0);
}

void SetFleetSelectNode::setAni(bool isChosen) {
    runCCBAnimationWithAniKey(isChosen ? "selectShipAni" : "selectAutoAni", "");
    _sparks->setVisible(isChosen);
    isChosen ? _sparks->start() : _sparks->stop();
    _name->setColor(isChosen ? textColor::kQuiet : Color{});
}

void SetFleetSelectNode::ShipButton(Node* sender, int event) {
    auto* picker = RowList::screenOf<SetFleetSelectShip>(this);
    if (!picker) return;
    if (pickedCount > 0) return picker->ConfirmButton(sender, event);
    playClick();
    picker->choose(this);
}
