/*
 * Runs the one-second cycle that concrete bars fill in through moveOn, showState and isDone.
 * Starting schedules tick, each tick ends in show, and show stops the schedule once the bar is
 * done. The build step has to come first, since the other methods use the bar and label that it
 * makes.
 */
#include "game/GamePlatFun/GameProgressBar/TickingBar.h"

#include "engine/draw/Sprite.h"

void TickingBar::build(std::string_view barFrame, std::string_view backgroundFrame, std::string_view fontName,
                       float fontSize) {
    if (!backgroundFrame.empty())
        if (Ref<Sprite> background = Sprite::create(backgroundFrame)) addChild(background, 0, 0);
    _bar = make<BarTimer>();
    _bar->setFrame(barFrame);
    addChild(_bar, 1, 1);
    _label = Label::create("", fontName, fontSize);
    _label->setShadow(true);
    addChild(_label, 1, 1);
}

void TickingBar::setWays(bool showText, bool postWhenDone, std::string_view textFormat) {
    _label->setVisible(showText);
    _postWhenDone = postWhenDone;
    _textFormat = textFormat;
}

void TickingBar::startProgress() {
    // Scheduling precedes show, so that a bar that is done already can unschedule itself there and
    // post just once.
    schedule(&TickingBar::tick, 1);
    show();
}

void TickingBar::tick(float) {
    moveOn();
    show();
}

void TickingBar::show() {
    showState();
    if (!isDone()) return;
    unschedule(&TickingBar::tick);
    tellDone();
}

void TickingBar::finishProgress() {
    unscheduleAll();
    _label->setVisible(false);
    setProgressBarPercentage(100);
    tellDone();
}

void TickingBar::tellDone() {
    if (_postWhenDone) NotificationCentre::sharedNotificationCentre()->postNotification(_notification, this);
}

void TickingBar::cleanProgressNotify(const Object* target) {
    // Removal goes by the name held now, so call this before setting another one.
    NotificationCentre::sharedNotificationCentre()->removeObserver(target, _notification);
}
