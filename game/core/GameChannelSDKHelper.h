#pragma once

#include <atomic>
#include <string>
#include <string_view>

#include "engine/base/Dict.h"
#include "engine/base/Object.h"
#include "engine/base/Shared.h"
#include "engine/device/ChannelAgent.h"

// The game's side of the channel SDK: asks the agent's user and payment plug-ins, and turns their results
// into notifications for the protocol facade. Loading, unloading and destroying may come from any thread.
class GameChannelSDKHelper : public Object {
public:
    static GameChannelSDKHelper* sharedGameChannelSDKHelper() { return shared<GameChannelSDKHelper>(); }
    virtual bool init();

    void loadPlugins();  // starts the agent
    void initPlugins();  // listens to its plug-ins, and loads them again when they had been unloaded
    void unloadPlugins();
    bool getIsInitPlugins() const { return _isInitPlugins; }

    // The account. What the channel's plug-in does not support is left out with a log line.
    void login();
    void logout();
    void accountSwitch();
    bool isLogined() const;
    std::string getGamePlayerID() const;  // empty without a user plug-in
    std::string getUserId() const;        // "FF" without a user plug-in
    std::string getGameChannelID() const;
    bool isSupportFunction(std::string_view name) const;
    void enterPlatform();
    void showToolBar(int place);
    void hideToolBar();
    void pause();
    void destroySDK();
    void exitSDK();
    void antiAddictionQuery();
    void realNameRegister();
    // Takes "roleId", "roleName", "roleLevel", "zoneId", "zoneName", "dataType" and "ext".
    void submitLoginGameRole(const Dict& role);

    // Pays only when the channel has exactly one payment plug-in. The keys are those of the order's reply.
    void buyProduct(const Dict& product);
    void resetPayState();

    // Results of the plug-ins, on any thread.
    void onActionResult(int code, const std::string& message);
    void onPayResult(int code, const std::string& message);

private:
    // The log knows the call, and that it is missing, under the function's name unless told otherwise.
    void callUserPlugin(std::string_view function, const channel::UserPlugin::Parameter& parameter = {},
                        std::string_view operation = {}, std::string_view missing = {});

    Dict _payInfo;  // of the last payment
    std::atomic<bool> _isInitPlugins = false, _isUnloaded = false;
};
