#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/base/Dict.h"

// The SDK of the channel that the game is sold through: an agent with plug-ins for the account, payments,
// analytics and push. Callable from every thread; a plug-in that was once handed out stays valid.
namespace engine::channel {

// Hears the result of what was asked earlier, on any thread.
using Listener = std::function<void(int code, const std::string& message)>;

// Codes of the user plug-in's results.
namespace UserResult {
constexpr int LoginSuccess = 2, LoginFailed = 5, LoginCancelled = 6, LogoutSuccess = 7, PlatformEntered = 9,
              Paused = 11, GameLeft = 12, AntiAddiction = 13, RealName = 14, AccountSwitched = 15;
}

class UserPlugin {
public:
    // For the functions that a channel may have beyond the login: nothing, a number or named texts.
    using Parameter = std::variant<std::monostate, int, Dict>;

    virtual ~UserPlugin() = default;
    virtual void setDebugMode(bool on) = 0;
    virtual void setListener(Listener listener) = 0;
    virtual void login() = 0;
    virtual bool isLogined() const = 0;
    virtual std::string userId() const = 0;
    virtual bool isFunctionSupported(std::string_view name) const = 0;
    virtual void callFunction(std::string_view name, const Parameter& parameter = {}) = 0;
};

class PaymentPlugin {
public:
    virtual ~PaymentPlugin() = default;
    virtual void setDebugMode(bool on) = 0;
    virtual void setListener(Listener listener) = 0;
    virtual void payForProduct(const Dict& product) = 0;
};

class AnalyticsPlugin {
public:
    virtual ~AnalyticsPlugin() = default;
    virtual void startSession() = 0;
    virtual void stopSession() = 0;
    virtual void setSessionContinueMillis(int milliseconds) = 0;
    virtual void setCaptureUncaughtException(bool on) = 0;
    virtual void logError(std::string_view id, std::string_view message) = 0;
    virtual void logEvent(std::string_view id, const Dict& details = {}) = 0;
    virtual void logTimedEventBegin(std::string_view id) = 0;
    virtual void logTimedEventEnd(std::string_view id) = 0;
};

class PushPlugin {
public:
    virtual ~PushPlugin() = default;
    virtual void setListener(Listener listener) = 0;
    virtual void startPush() = 0;
    virtual void closePush() = 0;
    virtual void setAlias(std::string_view alias) = 0;
    virtual void delAlias(std::string_view alias) = 0;
    virtual void setTags(const std::vector<std::string>& tags) = 0;
    virtual void delTags(const std::vector<std::string>& tags) = 0;
};

struct Credentials {
    std::string key, secret, privateKey, loginVerificationAddress;
};

class Agent {
public:
    static Agent* sharedAgent();
    virtual ~Agent() = default;

    virtual void start(const Credentials& credentials) = 0;
    virtual void loadPlugins() = 0;
    virtual void unloadPlugins() = 0;
    virtual std::string channelId() const = 0;
    // Nothing while the plug-ins are not loaded, or when the channel has none of the kind.
    virtual UserPlugin* userPlugin() = 0;
    virtual std::vector<PaymentPlugin*> paymentPlugins() = 0;
    virtual AnalyticsPlugin* analyticsPlugin() = 0;
    virtual PushPlugin* pushPlugin() = 0;
    virtual void resetPayState() = 0;  // no payment is under way any more
};

// The agent of a desktop: signs a local player in and takes payments for nothing. It logs what it is asked
// under the tag "channel". Tests choose the rest.
struct LocalChannel {
    std::string channelId = "0001";
    std::string userId = "localplayer";
    bool signedIn = false;  // from the start
    int loginResult = UserResult::LoginSuccess;
    int payResult = 0;
    std::vector<std::string> functions{"logout"};  // that the user plug-in supports
    bool hasUserPlugin = true, hasAnalyticsPlugin = true, hasPushPlugin = true;
    int paymentPlugins = 1;      // 0 to 2
    int delayFrames = 0;         // results come so many frames after the next one
    bool fromOwnThread = false;  // results come on a thread of the agent's own
};
LocalChannel& localChannel();

}  // namespace engine::channel
