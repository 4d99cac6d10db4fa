/*
 * Declares a shared, stateless front for analytics, where the caller has to name a timed event by
 * its id both at the beginning and at the end, since no running event is remembered here.
 */
#pragma once

#include <string_view>

#include "engine/base/Dict.h"
#include "engine/base/Object.h"
#include "engine/base/Shared.h"

// The channel SDK's analytics; without such a plug-in nothing happens. Any thread.
class GameChannelSDKAnalyticsHelper : public Object {
public:
    static GameChannelSDKAnalyticsHelper* sharedGameChannelSDKAnalyticsHelper() {
        return shared<GameChannelSDKAnalyticsHelper>();
    }

    void startSession();
    void stopSession();
    // The helper passes 15'000, which is 15 seconds.
    void setSessionContinueMillis(int milliseconds);
    void setCaptureUncaughtException(bool on);
    void logError(std::string_view id, std::string_view message);
    void logEvent(std::string_view id, const Dict& details = {});
    void logTimedEventBegin(std::string_view id);
    void logTimedEventEnd(std::string_view id);
};
