#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/base/Dict.h"
#include "engine/base/Method.h"
#include "engine/base/Object.h"

namespace engine {

// What a notification brings: nothing, a text, a dictionary or an object such as the tapped node.
class Payload {
public:
    Payload() = default;
    Payload(std::string text) : value_(std::move(text)) {}
    Payload(const char* text) : value_(std::string(text)) {}
    Payload(Dict dict) : value_(std::move(dict)) {}
    Payload(Object* object) : value_(Ref<Object>(object)) {}

    bool empty() const { return value_.index() == 0; }
    bool isText() const { return std::holds_alternative<std::string>(value_); }
    // Empty when the payload is of another kind.
    const std::string& text() const;
    const Dict& dict() const;
    template <class T>
    T* as() const {
        auto* object = std::get_if<Ref<Object>>(&value_);
        return object ? dynamic_cast<T*>(object->get()) : nullptr;
    }
    bool operator==(const Payload&) const = default;

private:
    std::variant<std::monostate, std::string, Dict, Ref<Object>> value_;
};

// Posts at once, on the main thread, to all who observe the name. Handlers may post, observe, stop observing
// and destroy observers meanwhile: who has stopped hears nothing more, who came during a post hears the next
// one. The centre keeps nobody alive. Other threads hand over through mainThread::post.
class NotificationCentre {
public:
    static NotificationCentre* sharedNotificationCentre();

    // Observing the same name with the same method again changes nothing.
    template <class T, class Owner>
    void addObserver(T* target, void (Owner::*method)(const Payload&), std::string_view name) {
        add(target, method, weakCall(target, method), name);
    }
    void removeObserver(const Object* target, std::string_view name);  // never added: does nothing
    void removeAllObservers(const Object* target);
    void postNotification(std::string_view name, const Payload& payload = {});

private:
    struct Observer {
        Weak<Object> target;
        MethodKey method;
        std::function<void(const Payload&)> call;
        std::string name;
        bool removed = false;
    };
    void add(Object* target, MethodKey method, std::function<void(const Payload&)> call,
             std::string_view name);
    template <class Matches>
    void removeWhere(Matches matches);

    std::vector<std::shared_ptr<Observer>> observers_;
};

}  // namespace engine
