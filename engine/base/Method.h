#pragma once

#include <array>
#include <cstddef>
#include <cstring>
#include <functional>

#include "engine/base/Object.h"

namespace engine {

// Tells one member function from another, so that a timer or an observer can be found again by it.
class MethodKey {
public:
    template <class T, class Result, class... Args>
    MethodKey(Result (T::*method)(Args...)) {
        static_assert(sizeof method <= sizeof bytes_);
        std::memcpy(bytes_.data(), &method, sizeof method);
    }
    bool operator==(const MethodKey&) const = default;

private:
    std::array<std::byte, 2 * sizeof(void*)> bytes_{};
};

// A call of a member function on an object that is held weakly: once the object is gone it does nothing. The
// object outlives the call, whatever the call does.
template <class T, class Owner, class... Args>
std::function<void(Args...)> weakCall(T* target, void (Owner::*method)(Args...)) {
    return [target = Weak<T>(target), method](Args... args) {
        if (Ref<T> held = target.lock())
            (static_cast<Owner*>(held.get())->*method)(std::forward<Args>(args)...);
    };
}

// Who hears through an interface what a node does. Known without being kept, and held while it is called.
template <class Interface>
class Delegate {
public:
    Delegate(std::nullptr_t = nullptr) {}
    template <class T>
    Delegate(T* object) : interface_(object), object_(object) {}

    template <class... Parameters, class... Args>
    void tell(void (Interface::*method)(Parameters...), Args&&... args) const {
        if (Ref<Object> held = object_.lock()) (interface_->*method)(std::forward<Args>(args)...);
    }

private:
    Interface* interface_ = nullptr;
    Weak<Object> object_;
};

}  // namespace engine
