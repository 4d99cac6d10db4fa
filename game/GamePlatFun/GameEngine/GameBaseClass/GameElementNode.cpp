#include "game/GamePlatFun/GameEngine/GameBaseClass/GameElementNode.h"

#include "engine/draw/Particles.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Popup.h"
#include "game/GamePlatFun/GameProgressBar/GameProgressBar.h"
#include "game/core/HelperX.h"

bool GameElementNode::init() {
    _picture = Sprite::create();
    addChild(_picture, -1, kTagPicture);
    _tapButton = ControlButtonEx::create();
    _tapButton->addTarget(this, &GameElementNode::onElementOGTap, ControlEvent::TouchUpInside);
    addChild(_tapButton, -1, -1);
    return true;
}

void GameElementNode::bind(LayoutBinder& layout) {
    layout.member("Element_Levelvalue", levelLabel);
    layout.member("Element_Levelbg", levelBackground);
    layout.member("Element_Progressbg", progressBackground);
    layout.member("Element_State", stateMark);
    layout.member("Element_name", nameLabel);
    layout.member("Element_name_bg", nameBackground);
    layout.member("jjc_ani", _arena);
    layout.member("sili_ani", _silicon);
    layout.member("chuanWu_ani", _shipyard);
    layout.member("shengJiChang_ani", _refitYard);
}

void GameElementNode::onNodeLoaded() {
    showWhen(false, {levelLabel, levelBackground, progressBackground, stateMark});
}

// --- What it shows

void GameElementNode::initGameElementNode(std::string_view frameName, bool keepButtonImages) {
    if (!keepButtonImages)
        _tapButton->setBackground(frameName, ControlButton::Normal | ControlButton::Selected |
                                                 ControlButton::Disabled | ControlButton::Highlighted);
    _picture->setFrame(frameName);
    _tapButton->setPreferredSize(_picture->size());
    _tapButton->setShape(keepButtonImages ? nullptr : _picture->frame());
}

void GameElementNode::CreateGray(std::string_view frameName) {
    if (getChildByTag(kTagGray)) return;
    Ref<Sprite> gray = Sprite::create();
    gray->setFrame(frameName);
    gray->setPosition(_picture->position());
    gray->setVisible(false);
    addChild(gray, _picture->zOrder(), kTagGray);
}

void GameElementNode::setLevelInfoVisibled(std::string_view text, bool visible) {
    levelLabel->setText(text);
    showWhen(visible, {levelLabel, levelBackground});
}

void GameElementNode::setDisabled(bool disabled) {
    _tapButton->setEnabled(!disabled);
    _tapButton->setVisible(!disabled);
    _picture->setVisible(!disabled);
}

// Only the button's picture shows then.
void GameElementNode::setOpacity(int opacity) {
    GameBaseUINode::setOpacity(opacity);
    _tapButton->setOpacity(opacity);
    _picture->setOpacity(0);
}

void GameElementNode::setTouchEnabled(bool enabled) { _tapButton->setTouchEnabled(enabled); }

void GameElementNode::startProgress(long long now, long long start, long long end, bool showText) {
    removeChildByTag(kTagProgress);
    auto bar = GameProgressBar::create("build_upgrade_label.png", "", now, start, end, showText, true);
    bar->setProgressNotify(_progressNotification);
    bar->setPosition(progressBackground->position());
    progressBackground->setOpacity(255);
    progressBackground->setVisible(true);
    addChild(bar, 100, kTagProgress);
    bar->startProgress();
}

void GameElementNode::showUpgrade(bool runs, long long seconds, long long secondsLeft) {
    removeChildByTag(kTagProgress);
    progressBackground->setVisible(false);
    if (runs) startProgress(seconds - secondsLeft, 0, seconds, false);
}

void GameElementNode::playAni(int buildingNumber) {
    struct Effect {
        int building;
        const Member<Sprite>& sprite;
        const char* timeline;
    };
    const Effect effects[] = {{51, _arena, "jingjichangAni"},
                              {7, _refitYard, "shengJiChangAni"},
                              {11, _shipyard, "chuangwuAni"},
                              {12, _shipyard, "chuangwuAni"},
                              {63, _silicon, "siliconAni"}};
    for (const Effect& effect : effects) {
        if (effect.building != buildingNumber || effect.sprite->isVisible()) continue;
        effect.sprite->setVisible(true);
        runCCBAnimationWithAniKey(effect.timeline, "");
    }
}

void GameElementNode::stopAni() {
    showWhen(false, {_arena, _silicon, _shipyard, _refitYard});
    removeChildByTag(kTagSmoke);
}

void GameElementNode::smokeFrom(std::initializer_list<Point> chimneys) {
    if (chimneys.size() == 0 || getChildByTag(kTagSmoke)) return;
    auto smoke = Node::create();
    for (Point chimney : chimneys) {
        auto plume = Particles::create();
        plume->setFrame("smoke.png");
        plume->setPosition(chimney);
        plume->setRate(1.6f);
        plume->setLife(4);
        plume->setArea({6, 4});
        plume->setVelocity({7, 16});
        smoke->addChild(plume);
    }
    addChild(smoke, 0, kTagSmoke);
}

// --- What the map hears

void GameElementNode::onElementOGTap(Node* sender, int) { onElementTap(sender); }

void GameElementNode::onElementTap(Node*) {
    NotificationCentre::sharedNotificationCentre()->postNotification(_tapNotification, this);
    HelperX::gameCCLog("Element Tap ok");
}

void GameElementNode::cleanTapNotify(const Object* target, std::string_view name) {
    NotificationCentre::sharedNotificationCentre()->removeObserver(target, name);
}

void GameElementNode::cleanProgresNotify(const Object* target, std::string_view name) {
    NotificationCentre::sharedNotificationCentre()->removeObserver(target, name);
}
