#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/base/Log.h"
#include "engine/base/Method.h"
#include "engine/scene/Node.h"

namespace engine {

// A class answers the layout reader with this: which of its fields and member functions go by which names in
// its layout file. Names that a class does not list are ignored.
//
//     void ContactLayer::bind(LayoutBinder& layout) {
//         layout.member("_title", _title);
//         layout.member("_confirmButton", _confirmButton);
//         layout.handler("ConfirmButton", &ContactLayer::ConfirmButton);
//     }
class LayoutBinder {
public:
    // A node of another kind is logged and leaves the field empty.
    template <class T>
    void member(std::string_view name, Ref<T>& field) {
        if (name != memberName_ || !node_) return;
        found_ = true;
        T* fitting = dynamic_cast<T*>(node_);
        if (!fitting) log::error("%s: the member %s is of another kind", className_, name);
        field = fitting;
    }
    // Buttons: the member function gets the sender and the event.
    template <class Owner>
    void handler(std::string_view name, void (Owner::*method)(Node*, int)) {
        if (name != handlerName_ || !target_) return;
        found_ = true;
        auto* owner = dynamic_cast<Owner*>(target_);
        if (owner) connect_(owner, method, weakCall(owner, method));
    }
    // Timelines: the member function gets the node whose timeline it is.
    template <class Owner>
    void callback(std::string_view name, void (Owner::*method)(Node*)) {
        if (name != callbackName_ || !target_) return;
        found_ = true;
        if (auto* owner = dynamic_cast<Owner*>(target_)) callback_ = weakCall(owner, method);
    }

private:
    friend class LayoutReader;

    std::string_view className_, memberName_, handlerName_, callbackName_;
    Node* node_ = nullptr;
    Node* target_ = nullptr;  // the object that is being asked
    std::function<void(Object*, MethodKey, std::function<void(Node*, int)>)> connect_;
    std::function<void(Node*)> callback_;
    bool found_ = false;
};

// The timelines of one loaded layout, kept by its root.
class Timelines : public Object {
public:
    virtual bool has(std::string_view name) const = 0;
    // From its beginning, also when it runs already; one that runs on the same root ends. An unknown name is
    // ignored.
    virtual void run(std::string_view name) = 0;
    virtual void stop() = 0;
    virtual bool isRunning() const = 0;
};

// What a game class adds to its node so that layouts can build it. The order for every node: created (its
// init() runs, nothing is bound yet), properties, member and handlers offered to the nearest host around it,
// children, onNodeLoaded. The root gets its timelines after the whole load.
class LayoutHost {
public:
    virtual ~LayoutHost() = default;
    virtual void bind(LayoutBinder&) {}
    virtual void onNodeLoaded() {}
    virtual void setAniManager(Timelines*) {}
};

// Builds nodes from layout files, which are parsed once and cached. Re-entrant: init() and onNodeLoaded()
// load other layouts.
class LayoutReader {
public:
    // Answers a new node of a class of the game, nothing for a name that it does not know or an init() that
    // answered false.
    static void setClassMaker(std::function<Ref<Node>(std::string_view className)> maker);
    static bool knowsClass(std::string_view className);
    // Looks up the texts that layouts name by key.
    static void setTextSource(std::function<std::string(std::string_view key)> texts);

    // The file's root, nothing when it is missing, broken or its class cannot be made; one log line says
    // which file and place. Members outside any class of the game go to the owner, if it is a host.
    static Ref<Node> read(std::string_view file, Node* owner);
    static bool exists(std::string_view file);
};

}  // namespace engine
