#pragma once

#include <string>
#include <string_view>

#include "engine/draw/BarTimer.h"
#include "engine/draw/Label.h"
#include "engine/service/NotificationCentre.h"

// A horizontal bar, filled from the left, with a text over it. Once started it moves on every second until it
// is done; then it may tell so, with itself as the payload. Everything is centred on the node.
class TickingBar : public Node {
public:
    virtual void startProgress();
    void finishProgress();  // completes it at once, without its text
    void setInfoColor(Color color) { _label->setColor(color); }

    // Who hears that the bar is done, and under which name.
    template <class T, class Owner>
    void initProgressNotify(T* target, void (Owner::*method)(const Payload&), std::string_view name) {
        setProgressNotify(name);
        NotificationCentre::sharedNotificationCentre()->addObserver(target, method, name);
    }
    void setProgressNotify(std::string_view name) { _notification = name; }
    void cleanProgressNotify(const Object* target);

    void setProgressBarPercentage(float percent) { _bar->setPercentage(percent); }  // held within 0 and 100
    float percentage() const { return _bar->percentage(); }
    Label* label() const { return _label; }

protected:
    // No background without a name.
    void build(std::string_view barFrame, std::string_view backgroundFrame, std::string_view fontName,
               float fontSize);
    void setWays(bool showText, bool postWhenDone, std::string_view textFormat);

    virtual void moveOn() = 0;  // by one second
    virtual void showState() = 0;
    virtual bool isDone() const = 0;

    std::string _textFormat;

private:
    void tick(float elapsed);
    void show();
    void tellDone();

    Ref<BarTimer> _bar;
    Ref<Label> _label;
    std::string _notification;
    bool _postWhenDone = false;
};
