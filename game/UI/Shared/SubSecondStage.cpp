/*
 * Parts two shutters around a panel and can put the gem shop between them. openCurtain loads the
 * curtain, centres it, starts the shutters and adds it to the parent. openGemShop also sets a
 * timer on the curtain, which loads the shop as its sibling once the shutters stand open.
 */
#include "game/UI/Shared/SubSecondStage.h"

#include "engine/scene/Director.h"
#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/core/HelperX.h"

namespace {

constexpr float kOvershoot = 20;

}  // namespace

void SubSecondStage::bind(LayoutBinder& layout) {
    layout.member("button_bg", _buttonBG);
    layout.member("sp_topLight", _topLight);
    layout.member("sp_top", _top);
    layout.member("sp_bottomLight", _bottomLight);
    layout.member("sp_bottom", _bottom);
    layout.handler("onFullButton", &SubSecondStage::onFullButton);
}

// Each shutter overshoots in the first half of the time and comes back in the second. With height
// 340 the upper one rises by 360 and sinks by 20, which leaves 340; the lower one mirrors it.
void SubSecondStage::onSecondStageAni(float height) {
    auto part = [&](const Member<Sprite>& shutter, float way) {
        const float past = way > 0 ? kOvershoot : -kOvershoot;
        shutter->runAction(sequence(
            {moveBy(kCurtainSeconds / 2, {0, way + past}), moveBy(kCurtainSeconds / 2, {0, -past})}));
    };
    part(_top, height);
    part(_bottom, -height);
    auto light = [&](const Member<Sprite>& strip, float way) {
        // The strip jumps to its final place at once, and show() follows when the shutters have
        // arrived there.
        strip->setPosition(strip->position() + Point{0, way});
        strip->runAction(sequence({delay(kCurtainSeconds), show()}));
    };
    light(_topLight, height + 10);
    light(_bottomLight, -height);
    scheduleOnce(&SubSecondStage::setTouchFlag, kCurtainSeconds);
}

// From now on the panel in front gets its taps first.
void SubSecondStage::setTouchFlag(float) { _buttonBG->setTouchPriority(0); }

void SubSecondStage::onFullButton(Node*, int) { HelperX::gameCCLog("SubSecondStage::onFullButton"); }

void SubSecondStage::scheduleBuyGemLayer(float) {
    // This runs from a timer, and the curtain may have been taken off its parent meanwhile.
    if (!parent()) return;
    Ref<Node> shop = loadLayout("BuyGemsLayer.ccbi", parent());
    // It is the panel in front that takes the curtain away, so without a shop the curtain has to
    // go by itself.
    if (!shop) return removeFromParent();
    const Size window = Director::sharedDirector()->windowSize();
    shop->setPosition(window.width / 2, window.height / 2);
    parent()->addChild(shop, 80, kTagGemShop);
}

// Answers nullptr and adds nothing when the parent is missing or the layout doesn't load. The
// parent keeps the curtain; the returned pointer owns nothing.
SubSecondStage* openCurtain(Node* parent, Node* owner, float height, int tag, int z) {
    Ref<SubSecondStage> curtain = loadLayout<SubSecondStage>("SubSecondStage.ccbi", owner);
    if (!parent || !curtain) return nullptr;
    const Size window = Director::sharedDirector()->windowSize();
    curtain->setAnchor(0.5f, 0.5f);
    curtain->setPosition(window.width / 2, window.height / 2);
    curtain->onSecondStageAni(height);
    parent->addChild(curtain, z, tag);
    return curtain;
}

void openGemShop(Node* parent, Node* owner, int curtainZ) {
    if (SubSecondStage* curtain = openCurtain(parent, owner, 420, kTagShopCurtain, curtainZ))
        curtain->scheduleOnce(&SubSecondStage::scheduleBuyGemLayer, kCurtainSeconds);
}
