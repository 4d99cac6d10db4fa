#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Shared.h"
#include "engine/scene/Node.h"

// The one way a screen comes into being: knows the class behind every name that a layout may use, and builds
// a layout's nodes. Filled once at launch.
class GameCCBIHelper : public Object {
public:
    using Maker = Ref<Node> (*)();

    static GameCCBIHelper* sharedGameCCBIHelper() { return shared<GameCCBIHelper>(); }
    virtual bool init();

    void addRegLoaderInfo(std::string_view name, Maker maker);
    const std::vector<std::string>& registeredNames() const { return _names; }

    // "HomeLayer.ccbi" gives a new HomeLayer with everything that its layout holds; nothing when the file or
    // its class cannot be read or made: the log tells why. Members that the layout names outside any class go
    // to the owner.
    Ref<Node> getCCBNodeWithCCBIFile(std::string_view file, Node* owner);

private:
    Ref<Node> makeNode(std::string_view className) const;

    std::vector<std::string> _names;
    std::vector<Maker> _makers;
};

// How screens load layouts: the root as the class that it must be; nothing when it is another.
template <class T = Node>
Ref<T> loadLayout(std::string_view file, Node* owner) {
    Ref<Node> root = GameCCBIHelper::sharedGameCCBIHelper()->getCCBNodeWithCCBIFile(file, owner);
    return dynamic_cast<T*>(root.get());
}

// For a screen that a later version of the game may bring: without its file there is nothing, and no
// complaint.
Ref<Node> loadLayoutIfThere(std::string_view file, Node* owner);
