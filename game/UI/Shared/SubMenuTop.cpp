/*
 * Sets the title bar's text, slides the bar in and out and removes it. A change of title takes two
 * steps: changeStr stores the text, and changeTitle, a callback of the layout, writes it to both
 * labels. When an animation is over, settle puts the bar at the window's upper edge and starts the
 * next one.
 */
#include "game/UI/Shared/SubMenuTop.h"

#include "engine/scene/Director.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Popup.h"
#include "game/UI/Shared/SubSecondStage.h"
#include "game/core/HelperX.h"

void SubMenuTop::bind(LayoutBinder& layout) {
    layout.member("btnRight", _btnRight);
    layout.member("lblTitleBG", _lblTitleBG);
    layout.member("lblTitle", _lblTitle);
    layout.handler("onButtonLeft", &SubMenuTop::onButtonLeft);
    layout.handler("onButtonRight", &SubMenuTop::onButtonRight);
    layout.callback("onInAniComplete", &SubMenuTop::onInAniComplete);
    layout.callback("changeTitle", &SubMenuTop::changeTitle);
    layout.callback("changeAniOver", &SubMenuTop::changeAniOver);
}

void SubMenuTop::setTitle(std::string_view text) {
    HelperX::gameCCLog("设置标题");
    showTitle(text);
}

void SubMenuTop::changeTitle(Node*) {
    HelperX::gameCCLog("更改标题");
    showTitle(m_strNextTitle);
}

void SubMenuTop::showTitle(std::string_view text) {
    constexpr float kRoom = 424;  // between the buttons
    for (Label* label : {_lblTitle.get(), _lblTitleBG.get()}) {
        if (!label) continue;
        label->setText(text);
        // Comes after setText, since the width to fit is that of the new text.
        label->fitWidth(kRoom);
    }
    HelperX::gameCCLog("lblTitle: %s", text);
    HelperX::gameCCLog("lblTitleBG :%s", text);
}

void SubMenuTop::onInAniComplete(Node*) {
    HelperX::gameCCLog("SubMenuTop抬头动画执行完成");
    settle();
}

void SubMenuTop::changeAniOver(Node*) {
    HelperX::gameCCLog("SubMenuTop切换抬头动画执行完成");
    settle();
}

void SubMenuTop::settle() {
    setPosition(position().x, Director::sharedDirector()->windowSize().height);
    runCCBAnimationWithAniKey("menuAni", "G9");
}

// True shows the bar, despite the name. Showing aims at the window's height and then settles;
// hiding only adds the bar's height and 150 to where it stands.
void SubMenuTop::HideTop(bool show) {
    stopAllActions();
    if (show)
        runAction(sequence({moveTo(0.2f, {position().x, Director::sharedDirector()->windowSize().height}),
                            call(this, &SubMenuTop::onInAniComplete)}));
    else
        runAction(moveBy(0.2f, {0, size().height + 150}));
}

// Unlike HideTop(false) this ends with the bar off its parent, so it can't be shown again from
// there.
void SubMenuTop::RemoveAndClearTop() {
    stopAllActions();
    runAction(sequence({moveBy(0.1f, {0, size().height + 50}), call([](Node* bar) {
                            bar->removeFromParent();
                            HelperX::gameCCLog("SubMenuTop::actionCallBack Over");
                        })}));
}

void SubMenuTop::onButtonRight(Node*, int) {
    HelperX::gameCCLog("onButtonRight");
    _btnRight->setHighlighted(true);
}

void SubMenuTop::onButtonLeft(Node*, int) {
    tapped("onButtonLeft");
    // The shop becomes the bar's sibling, not its child. A bar without a parent opens nothing,
    // since openCurtain then answers nullptr.
    openGemShop(parent(), this);
}
