#pragma once

#include <memory>
#include <type_traits>
#include <utility>

#include "engine/base/Names.h"

namespace engine {

// Base of everything that is shared by pointer. Only a Ref (or a parent node, which holds Refs) keeps an
// object; timers, actions, observers and touch handlers hold it weakly and forget it when it goes.
// Main thread only. An object may also live by value, then nobody may take a Ref to it.
class Object {
public:
    Object() = default;
    Object(const Object&) {}  // a copy is an object of its own: the count stays behind
    Object& operator=(const Object&) { return *this; }
    virtual ~Object() {
        if (life_) *life_ = nullptr;
    }

    void retain() const { ++count_; }
    void release() const {
        if (--count_ != 0) return;
        if (life_) *life_ = nullptr;
        count_ = kGoing;  // its destructor may hand out and take back Refs
        delete this;
    }
    int referenceCount() const { return count_; }

private:
    template <class T>
    friend class Weak;

    static constexpr int kGoing = 1 << 30;
    mutable int count_ = 0;
    mutable std::shared_ptr<const Object*> life_;  // made for the first Weak
};

template <class T>
class Ref {
public:
    Ref() = default;
    Ref(std::nullptr_t) {}
    Ref(T* object) : object_(object) {
        if (object_) object_->retain();
    }
    Ref(const Ref& other) : Ref(other.object_) {}
    Ref(Ref&& other) noexcept : object_(std::exchange(other.object_, nullptr)) {}
    template <class U>
    requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other) : Ref(other.get()) {}
    Ref& operator=(Ref other) noexcept {
        std::swap(object_, other.object_);
        return *this;
    }
    ~Ref() {
        if (object_) object_->release();
    }

    T* get() const { return object_; }
    T* operator->() const { return object_; }
    T& operator*() const { return *object_; }
    operator T*() const { return object_; }

private:
    T* object_ = nullptr;
};

// Knows an object without keeping it. lock() gives nothing once the object has begun to go.
template <class T>
class Weak {
public:
    Weak() = default;
    Weak(T* object) : object_(object) {
        if (!object) return;
        const Object* base = object;
        if (!base->life_) base->life_ = std::make_shared<const Object*>(base);
        life_ = base->life_;
    }
    Weak(const Ref<T>& object) : Weak(object.get()) {}

    Ref<T> lock() const { return alive() ? Ref<T>(object_) : Ref<T>(); }
    bool alive() const { return life_ && *life_; }
    bool is(const T* object) const { return alive() && object_ == object; }

private:
    T* object_ = nullptr;
    std::shared_ptr<const Object*> life_;
};

// A new object without further ado.
template <class T, class... Args>
Ref<T> make(Args&&... args) {
    return Ref<T>(new T(std::forward<Args>(args)...));
}

// A new object whose init(...) has agreed; nothing when it answered false.
template <class T, class... Args>
Ref<T> create(Args&&... args) {
    Ref<T> object(new T);
    return object->init(std::forward<Args>(args)...) ? object : Ref<T>();
}

}  // namespace engine
