#include "game/UI/Production/Propsbox1.h"

#include "game/GamePlatFun/GameEngine/GameBaseClass/UIhelper.h"
#include "game/GameplayerOne/GamePlayerServiceOne.h"
#include "game/UI/Production/Propsbox2_Layer.h"
#include "game/UI/Shared/Cards.h"
#include "game/UI/Shared/Screen.h"

void Propsbox1::bind(LayoutBinder& layout) {
    _face.bind(layout, {.picture = "Boxlogo", .title = "Boxname", .number = "_Boxnumber", .note = "BoxTime"});
    layout.member("Boxdqsl", _ownedCaption);
    layout.member("Boxwfsj", _levelNeeded);
    layout.member("BoxProgressbg", _progress);
    bindArrow(layout, "_Boxlistlogo");
    layout.handler("Boxlist", &Propsbox1::Boxlist);
}

void Propsbox1::RefreshBox() {
    GamePlayerServiceOne item;
    item.getOnepropInfobyNumber(serviceNumber);
    _face.show(item, UIhelper::sharedUIhelper()->getUitime(item.seconds));
    _face.number->setText(std::to_string(item.owned));
    beside(_ownedCaption.get(), _face.title.get(), 16);
    beside(_face.number.get(), _ownedCaption.get(), 6);
    showWhen(false, {_progress, _levelNeeded});
    if (auto* dialog = card() ? card()->childByTag<OrderDialog>(OrderDialog::kTag) : nullptr)
        dialog->refreshParameter();
}

// The chosen item stands in the shared model.
Ref<Node> Propsbox1::makeCard() {
    GamePlayerServiceOne::sharedGamePlayerServiceOne()->getOnepropInfobyNumber(serviceNumber);
    Ref<Propsbox2> card = loadLayout<Propsbox2>("Propsbox2.ccbi", this);
    if (!card) return {};
    card->RefreshNode();
    if (auto* dialog = card->childByTag<Propsbox2_Layer>(OrderDialog::kTag)) {
        dialog->serviceNumber = serviceNumber;
        dialog->refreshParameter();
    }
    return card;
}

void Propsbox2::bind(LayoutBinder& layout) {
    layout.member("_propsdes", _propsdes);
    layout.member("propsLogo", propsLogo);
}

void Propsbox2::RefreshNode() {
    const GamePlayerServiceOne& item = *GamePlayerServiceOne::sharedGamePlayerServiceOne();
    _propsdes->setText(item.description);
    propsLogo->setFrame(item.icon);
}
