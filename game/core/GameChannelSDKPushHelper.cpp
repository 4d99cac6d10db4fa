/*
 * Hands push requests to the channel's push plug-in, which is looked up for each call and may be
 * absent. init attaches a listener, and the results it brings are written to the log and go no
 * further.
 */
#include "game/core/GameChannelSDKPushHelper.h"

#include "engine/device/ChannelAgent.h"
#include "game/core/HelperX.h"

namespace {
channel::PushPlugin* plugin() { return channel::Agent::sharedAgent()->pushPlugin(); }
}  // namespace

bool GameChannelSDKPushHelper::init() {
    if (auto* push = plugin())
        push->setListener([this](int code, const std::string& message) { onActionResult(code, message); });
    // A missing plug-in is no failure, since the other methods check for it themselves.
    return true;
}

void GameChannelSDKPushHelper::startPush() {
    if (auto* push = plugin()) push->startPush();
}

void GameChannelSDKPushHelper::closePush() {
    if (auto* push = plugin()) push->closePush();
}

void GameChannelSDKPushHelper::setAlias(std::string_view alias) {
    if (auto* push = plugin()) push->setAlias(alias);
}

void GameChannelSDKPushHelper::delAlias(std::string_view alias) {
    if (auto* push = plugin()) push->delAlias(alias);
}

void GameChannelSDKPushHelper::setTags(std::string_view tags) {
    // The plug-in takes a list, so "a|b" is passed as the two tags "a" and "b".
    if (auto* push = plugin()) push->setTags(splitText(tags, "|"));
}

void GameChannelSDKPushHelper::delTags(std::string_view tags) {
    if (auto* push = plugin()) push->delTags(splitText(tags, "|"));
}

void GameChannelSDKPushHelper::onActionResult(int code, const std::string& message) {
    HelperX::gameCCLog("ChannelSDK_Push:[%d][%s]", code, message);
    // A result of 0 gets a second line with the message alone.
    if (code == 0) HelperX::gameCCLog("ChannelSDK_Push:[%s]", message);
}
