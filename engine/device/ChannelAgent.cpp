/*
 * Implements the channel agent with plug-ins that log their calls and take their answers from the
 * settings in localChannel(). The user, payment and push plug-ins each answer through a Results
 * object, which calls the listener later, either from the main thread's queue or from a thread of
 * its own; analytics only logs. The agent holds the plug-ins by value and gives out plain pointers
 * to them, but only between loadPlugins() and unloadPlugins().
 */
#include "engine/device/ChannelAgent.h"

#include <algorithm>
#include <atomic>
#include <chrono>
#include <mutex>
#include <thread>

#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/base/Shared.h"

namespace engine::channel {

namespace {

template <class... Values>
void note(std::string_view format, const Values&... values) {
    // Debug lines are never echoed to standard error; they are seen through log::take().
    log::write(log::Level::Debug, "channel", formatText(format, values...));
}

// Work posted during a drain waits for the next one, so each round costs a frame. With frames 2
// the call runs in the third drain, and with 0 in the next one, never inside afterFrames() itself.
void afterFrames(int frames, std::function<void()> call) {
    mainThread::post([frames, call = std::move(call)]() mutable {
        if (frames <= 0)
            call();
        else
            afterFrames(frames - 1, std::move(call));
    });
}

// Brings results to a plug-in's listener, later and on the thread that the local channel chooses.
class Results {
public:
    // The threads use this object, so they must be joined before its members go. The flag is set
    // first, so that a sleeping thread gives up after its current 16 ms instead of serving its
    // whole delay.
    ~Results() {
        isEnding_ = true;
        for (std::thread& thread : threads_) thread.join();
    }
    void setListener(Listener listener) {
        std::lock_guard lock(mutex_);
        listener_ = std::move(listener);
    }

    void send(int code, const std::string& message) {
        std::lock_guard lock(mutex_);
        // Without a listener the result is dropped, not saved for one that is set later.
        if (!listener_) return;
        // Holds copies of the listener and the message, so a result goes to the listener that was
        // set when it was sent, even if another has replaced it since.
        auto call = [listener = listener_, code, message] { listener(code, message); };
        const int frames = localChannel().delayFrames;
        // The queued call has no pointer to this object and may run after it is gone.
        if (!localChannel().fromOwnThread) return afterFrames(frames, call);
        // Here a frame is a sleep of 16 ms and the listener runs on the new thread. Finished
        // threads stay in the list until the destructor joins them.
        threads_.emplace_back([this, call, frames] {
            for (int i = 0; i < frames && !isEnding_; ++i)
                std::this_thread::sleep_for(std::chrono::milliseconds(16));
            if (!isEnding_) call();
        });
    }

private:
    std::mutex mutex_;
    Listener listener_;
    std::atomic<bool> isEnding_ = false;
    std::vector<std::thread> threads_;
};

class LocalUser : public UserPlugin {
public:
    void setDebugMode(bool) override {}
    void setListener(Listener listener) override { results_.setListener(std::move(listener)); }
    void login() override {
        note("login");
        const int result = localChannel().loginResult;
        // Set before the result is sent, so isLogined() already gives the new state when the
        // listener hears of it. A failed login also ends an earlier sign-in.
        signedIn_ = result == UserResult::LoginSuccess;
        results_.send(result, "");
    }
    bool isLogined() const override { return signedIn_; }
    std::string userId() const override { return signedIn_ ? localChannel().userId : ""; }
    bool isFunctionSupported(std::string_view name) const override {
        const auto& functions = localChannel().functions;
        return std::find(functions.begin(), functions.end(), name) != functions.end();
    }
    // A function without a row in kResults is logged and gets no answer. Whether
    // isFunctionSupported() would name it is not checked here.
    void callFunction(std::string_view name, const Parameter& parameter) override {
        if (const int* number = std::get_if<int>(&parameter))
            note("%s %d", name, *number);
        else
            note("%s", name);
        // Signed out at once; the listener is told afterwards through the table below.
        if (name == "logout") signedIn_ = false;
        for (const auto& [function, result] : kResults)
            if (name == function) results_.send(result, "");
    }

private:
    struct Row {
        std::string_view function;
        int result;
    };
    static constexpr Row kResults[] = {
        {"logout", UserResult::LogoutSuccess},
        {"enterPlatform", UserResult::PlatformEntered},
        {"pause", UserResult::Paused},
        {"exit", UserResult::GameLeft},
        {"antiAddictionQuery", UserResult::AntiAddiction},
        {"realNameRegister", UserResult::RealName},
        {"accountSwitch", UserResult::AccountSwitched},
    };
    // Read once, when the agent is made, so a later change of the setting has no effect here. This
    // calls shared() from within shared(), which works because its mutex is recursive.
    std::atomic<bool> signedIn_ = localChannel().signedIn;
    Results results_;
};

class LocalPayment : public PaymentPlugin {
public:
    void setDebugMode(bool on) override { note("payment debug mode %d", on); }
    void setListener(Listener listener) override { results_.setListener(std::move(listener)); }
    void payForProduct(const Dict& product) override {
        note("pay for %s, order %s", product.get("Product_Id"), product.get("EXT"));
        // The answer depends on payResult alone, whatever the product holds.
        results_.send(localChannel().payResult, "");
    }

private:
    Results results_;
};

class LocalAnalytics : public AnalyticsPlugin {
public:
    void startSession() override { note("session starts"); }
    void stopSession() override { note("session stops"); }
    void setSessionContinueMillis(int milliseconds) override { note("session goes on for %d", milliseconds); }
    void setCaptureUncaughtException(bool on) override { note("capture exceptions %d", on); }
    void logError(std::string_view id, std::string_view message) override {
        note("error %s: %s", id, message);
    }
    void logEvent(std::string_view id, const Dict& details) override {
        note("event %s, %d details", id, details.size());
    }
    void logTimedEventBegin(std::string_view id) override { note("event %s begins", id); }
    void logTimedEventEnd(std::string_view id) override { note("event %s ends", id); }
};

class LocalPush : public PushPlugin {
public:
    void setListener(Listener listener) override { results_.setListener(std::move(listener)); }
    void startPush() override { answer("push starts"); }
    void closePush() override { answer("push closes"); }
    void setAlias(std::string_view alias) override { answer(formatText("push alias %s", alias)); }
    void delAlias(std::string_view alias) override { answer(formatText("push without alias %s", alias)); }
    void setTags(const std::vector<std::string>& tags) override {
        answer("push tags " + joinText(tags, ", "));
    }
    void delTags(const std::vector<std::string>& tags) override {
        answer("push without tags " + joinText(tags, ", "));
    }

private:
    void answer(const std::string& done) {
        // Passed as a value, not as the format, because an alias or a tag may contain a "%".
        note("%s", done);
        // Every push call is answered with code 0 and the text just logged, which tells the
        // listener what was done.
        results_.send(0, done);
    }
    Results results_;
};

class LocalAgent : public Agent {
public:
    void start(const Credentials&) override { note("start"); }
    void loadPlugins() override { loaded_ = true; }
    // Only hides the plug-ins. They live as long as the agent, so pointers given out earlier stay
    // valid and results under way still arrive.
    void unloadPlugins() override { loaded_ = false; }
    std::string channelId() const override { return localChannel().channelId; }
    UserPlugin* userPlugin() override { return loaded_ && localChannel().hasUserPlugin ? &user_ : nullptr; }
    std::vector<PaymentPlugin*> paymentPlugins() override {
        std::vector<PaymentPlugin*> plugins{&payments_[0], &payments_[1]};
        // Cuts the list to the configured count, which has to be 0 to 2: there are two payment
        // plug-ins, and resize() would fill a longer list with null pointers.
        plugins.resize(loaded_ ? static_cast<std::size_t>(localChannel().paymentPlugins) : 0);
        return plugins;
    }
    AnalyticsPlugin* analyticsPlugin() override {
        return loaded_ && localChannel().hasAnalyticsPlugin ? &analytics_ : nullptr;
    }
    PushPlugin* pushPlugin() override { return loaded_ && localChannel().hasPushPlugin ? &push_ : nullptr; }
    void resetPayState() override { note("no payment under way"); }

private:
    std::atomic<bool> loaded_ = false;
    LocalUser user_;
    LocalPayment payments_[2];
    LocalAnalytics analytics_;
    LocalPush push_;
};

}  // namespace

// The instance belongs to shared(); callers must not delete it.
Agent* Agent::sharedAgent() { return shared<LocalAgent>(); }

// Most settings are read when a call needs them, so a change counts from the next call on.
LocalChannel& localChannel() { return *shared<LocalChannel>(); }

}  // namespace engine::channel
