#pragma once

#include "game/UI/Shared/Err1Bar.h"

// The notice that stands on a screen, if one does.
inline Err1Bar* noticeOn(const Node* screen) {
    for (const Ref<Node>& child : screen->children())
        if (auto* popup = dynamic_cast<Err1Bar*>(child.get())) return popup;
    return nullptr;
}
