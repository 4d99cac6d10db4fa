#include "game/UI/Production/Propsbox2_Layer.h"

#include "game/GameplayerOne/GamePlayerServiceOne.h"
#include "game/UI/Shared/Cards.h"
#include "game/UI/Shared/Screen.h"

void Propsbox2_Layer::bind(LayoutBinder& layout) {
    bindOrder(layout, {"gold", "huiz"}, "PropsTime", "_propsBuildButton");
    layout.handler("PropsBuildButton", &Propsbox2_Layer::PropsBuildButton);
}

OrderDialog::Order Propsbox2_Layer::order(int count) const {
    GamePlayerServiceOne item;
    item.getOnepropInfobyNumber(serviceNumber);
    return {item.needs(count), item.seconds * count, item.producible};
}

void Propsbox2_Layer::PropsBuildButton(Node*, int) {
    tapped("PropsBuildButton");
    GamePlayerServiceOne::sharedGamePlayerServiceOne()->getOnepropInfobyNumber(serviceNumber);
    const int result = GameSysLoginInfo::sharedGameSysLoginInfo()->PropProduce(orderCount);
    // A full queue is no matter of builders.
    showResult(screenAround(this), result, {{3, "resource limit"}, {6, "netretcode_06"}}, kNoticeItemList,
               999);
}
