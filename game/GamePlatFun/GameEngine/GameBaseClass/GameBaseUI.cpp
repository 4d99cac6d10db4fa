#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"

#include <typeinfo>

#include "engine/service/NotificationCentre.h"
#include "engine/widget/ControlButton.h"
#include "game/core/HelperX.h"

void GameBaseUI::runCCBAnimationWithAniKey(const std::string& name, const std::string& key) {
    _aniName = name;
    _aniKey = key;
    if (name.empty())
        NotificationCentre::sharedNotificationCentre()->postNotification(_defaultNotification,
                                                                         std::string(key));
    else if (Ref<Timelines> held = _timelines)
        held->run(name);
}

Rect GameBaseUINode::getNodeRect(Point point) const {
    return {point == Point{} ? position() : point, size()};
}

GameBaseUILayer::GameBaseUILayer() : GameBaseUI("_GameBaseUILayer_CCBIAniDefaultNotify") {
    setKeypadEnabled(true);
}

Node* GameBaseUILayer::findNodeBySelf(Node* root, int tag) {
    if (!root) return nullptr;
    for (const Ref<Node>& child : root->children()) {
        if (child->tag() == tag) return child;
        const Node& node = *child;
        const std::type_info& kind = typeid(node);
        if (kind != typeid(Node) && kind != typeid(Layer) && kind != typeid(ColorLayer)) continue;
        if (Node* found = findNodeBySelf(child, tag)) return found;
    }
    return nullptr;
}

void GameBaseUILayer::setButtonEnabled(Node* root, std::string_view enableTags,
                                       std::string_view disableTags) {
    auto set = [&](std::string_view tags, bool enabled) {
        if (tags.empty()) return;
        for (const std::string& tag : HelperX::splitString(tags, "|"))
            if (auto* button = dynamic_cast<ControlButton*>(findNodeBySelf(root, readNumber(tag))))
                button->setEnabled(enabled);
    };
    set(enableTags, true);
    set(disableTags, false);
}

void GameBaseUILayer::removeTouchObj(Node* object, std::string_view kind) {
    if (kind == "_GameBaseUILayer_SupportControl_GameElementNode")
        std::erase_if(_elementNodes, [&](const Ref<Node>& node) { return node.get() == object; });
    else if (kind == "_GameBaseUILayer_SupportControl_ControlButton")
        std::erase_if(_controlButtons, [&](const Ref<Node>& node) { return node.get() == object; });
}
