/*
 * Shows a short message on a strip and takes it away after a while. show sets text, colour and
 * size, startSchedule plays the animation and sets the timer, and autoSlider hides the strip and
 * resets its parts for the next notice.
 */
#include "game/UI/Main/PromptLayer.h"

#include <algorithm>

#include "engine/scene/Director.h"
#include "game/UI/Shared/Screen.h"

void PromptLayer::bind(LayoutBinder& layout) {
    layout.member("promptNotice", _promptNotice);
    layout.member("promptBorder", _promptBorder);
}

void PromptLayer::show(std::string_view text, Color color) {
    _promptNotice->setText(text);
    _promptNotice->setColor(color);
    // Above the strip there is no room: a long text makes it grow downwards.
    constexpr float kAir = 36, kLowest = 74;  // of the strip
    const float lines = _promptNotice->size().height, height = std::max(kLowest, lines + kAir);
    // An empty text may have no height, and the anchor divides by it.
    if (lines > 0) _promptNotice->setAnchor({0.5f, 0.5f + (height - kLowest) / 2 / lines});
    if (_promptBorder) {
        _promptBorder->setSize({_promptBorder->size().width, height});
        _promptBorder->setAnchor({0.5f, 1 - kLowest / 2 / height});
    }
    setVisible(true);
}

void PromptLayer::startSchedule(float seconds) {
    runCCBAnimationWithAniKey("allAction", "G9");
    schedule(&PromptLayer::autoSlider, seconds);
}

void PromptLayer::autoSlider(float) {
    // Makes the timer fire once for each startSchedule.
    unscheduleAll();
    setVisible(false);
    stopAllActions();
    const Size window = Director::sharedDirector()->windowSize();
    const Point centre = toNodeSpace({window.width / 2, window.height / 2});
    // The animation may have been stopped halfway, so place and opacity are set back by hand.
    for (Node* part : std::initializer_list<Node*>{_promptBorder, _promptNotice}) {
        if (!part) continue;
        part->setPosition(centre);
        part->setOpacity(255);
    }
    GameSysLoginInfo::sharedGameSysLoginInfo()->m_bPromptShowing = false;
}
