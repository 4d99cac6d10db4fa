#include "game/UI/Production/Box1.h"

#include "game/GamePlatFun/GameEngine/GameBaseClass/UIhelper.h"
#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/GameplayerOne/GamePlayerShipOne.h"
#include "game/UI/Production/Box2.h"
#include "game/UI/Production/Shipbox2_Layer.h"
#include "game/UI/Shared/Cards.h"
#include "game/UI/Shared/Screen.h"

void Box1::bind(LayoutBinder& layout) {
    _face.bind(layout, {.picture = "Boxlogo", .title = "BoxUame", .number = "_Boxnumber", .note = "BoxTime"});
    layout.member("Boxdqsl", _ownedCaption);
    layout.member("Boxwfsj", _levelNeeded);
    layout.member("BoxTimeImg", _clock);
    layout.member("_Boxlist", _list);
    bindArrow(layout, "_Boxlistlogo");
    layout.handler("Boxlist", &Box1::Boxlist);
    // The row has no job.
    layout.member("BoxProgressbg", _progress);
    layout.member("Boxquit", _quit);
    layout.member("BoxAcceleratedate", _accelerate);
    layout.handler("BoxquitButton", &Box1::BoxquitButton);
    layout.handler("BoxAcceleratedateButton", &Box1::BoxAcceleratedateButton);
}

void Box1::refreshBox1() {
    const int level = GamePlayerInfo::sharedGamePlayerInfo()->playerBuildingInfo.levelOf(buildingNumber);
    GamePlayerShipOne ship;
    ship.getOneShipInfobyNumber(shipNumber, level);
    const bool isUnlocked = level >= ship.unlockLevel;
    _face.show(ship, UIhelper::sharedUIhelper()->getUitime(ship.buildSeconds));
    _face.number->setText(std::to_string(ship.owned));
    beside(_ownedCaption.get(), _face.title.get(), 16);
    beside(_face.number.get(), _ownedCaption.get(), 6);
    showWhen(false, {_progress, _quit, _accelerate});
    showWhen(isUnlocked, {_face.note, _clock, _list, arrow()});
    showWhen(!isUnlocked, {_levelNeeded});
    if (!isUnlocked) setText(_levelNeeded, "chuanwu_level_require", ship.unlockLevel);
    if (auto* dialog = card() ? card()->childByTag<OrderDialog>(OrderDialog::kTag) : nullptr)
        dialog->refreshParameter();
}

// The chosen ship stands in the shared model.
Ref<Node> Box1::makeCard() {
    GamePlayerShipOne::sharedGamePlayerShipOne()->getOneShipInfobyNumber(
        shipNumber, GamePlayerBuildingOne::sharedGamePlayerBuildingOne()->level);
    Ref<Box2> card = loadLayout<Box2>("Box2.ccbi", this);
    if (!card) return {};
    card->shipNumber = shipNumber;
    card->RefreshNode();
    if (auto* dialog = card->childByTag<Shipbox2_Layer>(OrderDialog::kTag)) {
        dialog->shipNumber = shipNumber;
        dialog->buildingNumber = buildingNumber;
        dialog->refreshParameter();
    }
    return card;
}

void Box1::BoxquitButton(Node*, int) { HelperX::gameCCLog("BoxquitButton ok"); }
void Box1::BoxAcceleratedateButton(Node*, int) { HelperX::gameCCLog("BoxAcceleratedateButton ok"); }
