/*
 * Slides the lower bar in and out, or out for good. Each slide first stops the actions still
 * running, so two never pull at the bar together.
 */
#include "game/UI/Shared/SubMenuBottom.h"

#include "game/core/HelperX.h"

void SubMenuBottom::bind(LayoutBinder& layout) {
    layout.callback("onInAniComplete", &SubMenuBottom::onInAniComplete);
}

void SubMenuBottom::onInAniComplete(Node*) {
    HelperX::gameCCLog("SubMenuBottom动画执行完成");
    setPosition(position().x, 0);
    runCCBAnimationWithAniKey("menuAni", "G9");
}

// True shows the bar, despite the name. Hiding counts from where the bar stands, showing goes to y
// 0, so an interrupted slide leaves no drift.
void SubMenuBottom::HideTop(bool show) {
    stopAllActions();
    if (show)
        runAction(sequence({moveTo(0.2f, {position().x, 0}), call(this, &SubMenuBottom::onInAniComplete)}));
    else
        runAction(moveBy(0.2f, {0, -size().height - 100}));
}

void SubMenuBottom::RemoveAndClearBottom() {
    stopAllActions();
    runAction(sequence({moveBy(0.1f, {0, -size().height - 50}), call([](Node* bar) {
                            bar->removeFromParent();
                            HelperX::gameCCLog("SubMenuBottom::actionCallBack Over");
                        })}));
}
