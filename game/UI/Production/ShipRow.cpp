/*
 * Binds and fills the parts that rows of orderable ships share. A derived row calls bindShip once
 * from its own bind, then showShip whenever the ship, its time or its offer changes. The two
 * button handlers just write to the log, since such a row has no job to hurry or quit.
 */
#include "game/UI/Production/ShipRow.h"

#include "game/GamePlatFun/GameEngine/GameBaseClass/UIhelper.h"
#include "game/UI/Shared/Screen.h"

void ShipRow::bindShip(LayoutBinder& layout, std::string_view list, std::string_view arrow) {
    _face.bind(layout, {.picture = "Boxlogo", .title = "BoxUame", .number = "_Boxnumber", .note = "BoxTime"});
    layout.member("Boxdqsl", _ownedCaption);
    layout.member("Boxwfsj", _levelNeeded);
    layout.member("BoxTimeImg", _clock);
    layout.member(list, _list);
    bindArrow(layout, arrow);
    layout.handler("Boxlist", &ShipRow::Boxlist);
    // The row has no job.
    layout.member("BoxProgressbg", _progress);
    layout.member("Boxquit", _quit);
    layout.member("BoxAcceleratedate", _accelerate);
    layout.handler("BoxquitButton", &ShipRow::BoxquitButton);
    layout.handler("BoxAcceleratedateButton", &ShipRow::BoxAcceleratedateButton);
}

void ShipRow::showShip(const GamePlayerShipOne& ship, int seconds, bool isOffered,
                       std::string_view levelKey) {
    _face.show(ship, UIhelper::sharedUIhelper()->getUitime(seconds));
    _face.number->setText(std::to_string(ship.owned));
    // The caption is placed from the title and the number from the caption, so the texts must be
    // set first and this order kept.
    beside(_ownedCaption.get(), _face.title.get(), 16);
    beside(_face.number.get(), _ownedCaption.get(), 6);
    showWhen(false, {_progress, _quit, _accelerate});
    showWhen(isOffered, {_face.note, _clock, _list, arrow()});
    showWhen(!isOffered, {_levelNeeded});
    setText(_levelNeeded, levelKey, ship.unlockLevel);
    // An unfolded card may hold an order dialog whose amounts depend on the same data, so it is
    // refreshed along with the row.
    if (auto* dialog = card() ? card()->childByTag<OrderDialog>(OrderDialog::kTag) : nullptr)
        dialog->refreshParameter();
}

void ShipRow::BoxquitButton(Node*, int) { HelperX::gameCCLog("BoxquitButton ok"); }
void ShipRow::BoxAcceleratedateButton(Node*, int) { HelperX::gameCCLog("BoxAcceleratedateButton ok"); }
