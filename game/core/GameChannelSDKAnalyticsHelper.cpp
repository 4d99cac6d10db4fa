/*
 * Forwards each analytics call to the channel's plug-in through one template, ask, which takes the
 * plug-in's method as a member pointer. The plug-in is fetched anew for each call and not kept, so
 * a call after unloading does not use an old pointer from here.
 */
#include "game/core/GameChannelSDKAnalyticsHelper.h"

#include "engine/device/ChannelAgent.h"

namespace {

// The method's parameters and the given values are deduced separately, so a value only has to
// convert to its parameter and need not have the same type.
template <class... Parameters, class... Values>
void ask(void (channel::AnalyticsPlugin::*question)(Parameters...), const Values&... values) {
    if (channel::AnalyticsPlugin* plugin = channel::Agent::sharedAgent()->analyticsPlugin())
        (plugin->*question)(values...);
}

using Plugin = channel::AnalyticsPlugin;

}  // namespace

void GameChannelSDKAnalyticsHelper::startSession() { ask(&Plugin::startSession); }
void GameChannelSDKAnalyticsHelper::stopSession() { ask(&Plugin::stopSession); }
void GameChannelSDKAnalyticsHelper::setSessionContinueMillis(int milliseconds) {
    ask(&Plugin::setSessionContinueMillis, milliseconds);
}
void GameChannelSDKAnalyticsHelper::setCaptureUncaughtException(bool on) {
    ask(&Plugin::setCaptureUncaughtException, on);
}
void GameChannelSDKAnalyticsHelper::logError(std::string_view id, std::string_view message) {
    ask(&Plugin::logError, id, message);
}
void GameChannelSDKAnalyticsHelper::logEvent(std::string_view id, const Dict& details) {
    ask(&Plugin::logEvent, id, details);
}
void GameChannelSDKAnalyticsHelper::logTimedEventBegin(std::string_view id) {
    ask(&Plugin::logTimedEventBegin, id);
}
void GameChannelSDKAnalyticsHelper::logTimedEventEnd(std::string_view id) {
    ask(&Plugin::logTimedEventEnd, id);
}
