/*
 * Keeps observers in the order they were added and calls those that match a posted name. Posting
 * walks a copy of the matching entries, while removal marks an entry as well as erasing it, and
 * the mark is what a running post checks before each call. The payload readers return a reference
 * to a lasting empty value when another kind is held.
 */
#include "engine/service/NotificationCentre.h"

#include "engine/base/Shared.h"

namespace engine {

const std::string& Payload::text() const {
    static const std::string none;
    auto* text = std::get_if<std::string>(&value_);
    return text ? *text : none;
}

const Dict& Payload::dict() const {
    static const Dict none;
    auto* dict = std::get_if<Dict>(&value_);
    return dict ? *dict : none;
}

NotificationCentre* NotificationCentre::sharedNotificationCentre() { return shared<NotificationCentre>(); }

void NotificationCentre::add(Object* target, MethodKey method, std::function<void(const Payload&)> call,
                             std::string_view name) {
    // Entries of dead targets are swept out here, so the list doesn't pile them up as objects come
    // and go.
    removeWhere([](const Observer& observer) { return !observer.target.alive(); });
    for (auto& known : observers_)
        if (known->target.is(target) && known->method == method && known->name == name) return;
    observers_.push_back(
        std::make_shared<Observer>(Observer{target, method, std::move(call), std::string(name)}));
}

// A post under way has its own list and passes over who is marked.
template <class Matches>
void NotificationCentre::removeWhere(Matches matches) {
    for (auto& observer : observers_) observer->removed = observer->removed || matches(*observer);
    std::erase_if(observers_, [](auto& observer) { return observer->removed; });
}

void NotificationCentre::removeObserver(const Object* target, std::string_view name) {
    removeWhere(
        [&](const Observer& observer) { return observer.target.is(target) && observer.name == name; });
}

void NotificationCentre::removeAllObservers(const Object* target) {
    removeWhere([&](const Observer& observer) { return observer.target.is(target); });
}

void NotificationCentre::postNotification(std::string_view name, const Payload& payload) {
    // Sharing ownership keeps an observer's function alive while it runs, even if it removes
    // itself.
    std::vector<std::shared_ptr<Observer>> asked;
    for (auto& observer : observers_)
        if (observer->name == name) asked.push_back(observer);
    for (auto& observer : asked)
        if (!observer->removed) observer->call(payload);
}

}  // namespace engine
