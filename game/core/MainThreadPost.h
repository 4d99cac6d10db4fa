#pragma once

#include <string>

#include "engine/base/MainThread.h"
#include "engine/service/NotificationCentre.h"

// Posts a notification from any thread: it goes out on the main thread at the start of the next frame.
inline void postOnMainThread(const std::string& name, const std::string& text) {
    mainThread::post(
        [name, text] { NotificationCentre::sharedNotificationCentre()->postNotification(name, text); });
}
