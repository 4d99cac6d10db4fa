#include "game/UI/Production/Transformbox1.h"

#include "game/GamePlatFun/GameEngine/GameBaseClass/UIhelper.h"
#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/GameplayerOne/GamePlayerShipOne.h"
#include "game/UI/Production/Transformbox2_Layer.h"
#include "game/UI/Shared/Cards.h"
#include "game/UI/Shared/Screen.h"

namespace {
constexpr int kFirstStrengthened = 21;  // of the production lists
int yardLevel() { return GamePlayerBuildingOne::sharedGamePlayerBuildingOne()->level; }
}  // namespace

void Transformbox1::bind(LayoutBinder& layout) {
    _face.bind(layout, {.picture = "Boxlogo", .title = "BoxUame", .number = "_Boxnumber", .note = "BoxTime"});
    layout.member("Boxdqsl", _ownedCaption);
    layout.member("Boxwfsj", _levelNeeded);
    layout.member("BoxTimeImg", _clock);
    layout.member("_boxlist", _list);
    bindArrow(layout, "_Boxlist");
    layout.handler("Boxlist", &Transformbox1::Boxlist);
    // The row has no job.
    layout.member("BoxProgressbg", _progress);
    layout.member("Boxquit", _quit);
    layout.member("BoxAcceleratedate", _accelerate);
    layout.handler("BoxquitButton", &Transformbox1::BoxquitButton);
    layout.handler("BoxAcceleratedateButton", &Transformbox1::BoxAcceleratedateButton);
}

void Transformbox1::RefreshBox1() {
    GamePlayerShipOne ship;
    ship.getOneShipInfobyNumber(shipNumber, yardLevel());
    _face.show(ship, UIhelper::sharedUIhelper()->getUitime(ship.refitSeconds));
    _face.number->setText(std::to_string(ship.owned));
    beside(_ownedCaption.get(), _face.title.get(), 16);
    beside(_face.number.get(), _ownedCaption.get(), 6);
    showWhen(false, {_progress, _quit, _accelerate});
    showWhen(ship.isRefitYardReady, {_face.note, _clock, _list, arrow()});
    showWhen(!ship.isRefitYardReady, {_levelNeeded});
    setText(_levelNeeded,
            shipNumber >= kFirstStrengthened ? "qianghuachang_level_require" : "chuanwu_level_require",
            ship.unlockLevel);
    if (auto* dialog = card() ? card()->childByTag<OrderDialog>(OrderDialog::kTag) : nullptr)
        dialog->refreshParameter();
}

// The chosen ship stands in the shared model.
Ref<Node> Transformbox1::makeCard() {
    GamePlayerShipOne::sharedGamePlayerShipOne()->getOneShipInfobyNumber(shipNumber, yardLevel());
    Ref<Transformbox2> card = loadLayout<Transformbox2>("Transformbox2.ccbi", this);
    if (!card) return {};
    card->shipNumber = shipNumber;
    card->RefreshNode();
    if (auto* dialog = card->childByTag<Transformbox2_Layer>(OrderDialog::kTag)) {
        dialog->shipNumber = shipNumber;
        dialog->refreshParameter();
    }
    return card;
}

void Transformbox1::BoxquitButton(Node*, int) { HelperX::gameCCLog("BoxquitButton ok"); }
void Transformbox1::BoxAcceleratedateButton(Node*, int) { HelperX::gameCCLog("BoxAcceleratedateButton ok"); }
