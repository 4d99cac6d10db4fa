/*
 * Waits 0.05 seconds, fades the picture in another 0.05 and removes the node; without a picture it
 * leaves at once.
 */
#include "game/UI/Shared/SubMenuBG.h"

#include "game/core/HelperX.h"

void SubMenuBG::RemoveAndClearBg() {
    stopAllActions();
    if (!_bg) return leave();
    _bg->runAction(sequence({delay(0.05f), fadeOut(0.05f), call(this, &SubMenuBG::leave)}));
}

void SubMenuBG::leave() {
    removeFromParent();
    HelperX::gameCCLog("SubMenuBG::actionCallBack Over");
}
