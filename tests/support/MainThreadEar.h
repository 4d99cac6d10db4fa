/*
 * Observes several notifications with one object and collects their texts in order of arrival,
 * until take() hands them over and leaves the list empty. The thread that constructs it is the one
 * that hear() expects.
 */
#pragma once

#include <gtest/gtest.h>

#include <initializer_list>
#include <string>
#include <thread>
#include <utility>
#include <vector>

#include "engine/service/NotificationCentre.h"

// Keeps the texts of these notifications, which have to come on the thread that made it.
class MainThreadEar : public Object {
public:
    explicit MainThreadEar(std::initializer_list<const char*> names) {
        for (const char* name : names)
            NotificationCentre::sharedNotificationCentre()->addObserver(this, &MainThreadEar::hear, name);
    }
    std::vector<std::string> take() { return std::exchange(_heard, {}); }
    bool hasHeard() const { return !_heard.empty(); }

private:
    void hear(const Payload& payload) {
        // A wrong thread fails the test but does not end it: the text is still kept.
        EXPECT_EQ(std::this_thread::get_id(), _mainThread);
        _heard.push_back(payload.text());
    }

    const std::thread::id _mainThread = std::this_thread::get_id();
    std::vector<std::string> _heard;
};
