/*
 * Connects the layout reader with the game's classes and texts. Layouts are read through
 * LayoutReader, which calls back into makeNode for each class name it wants made.
 */
#include "game/GameCCBI/GameCCBIHelper.h"

#include <algorithm>

#include "engine/layout/Layout.h"
#include "game/core/GameBaseTextLoader.h"

bool GameCCBIHelper::init() {
    LayoutReader::setClassMaker(
        [](std::string_view className) { return sharedGameCCBIHelper()->makeNode(className); });
    LayoutReader::setTextSource([](std::string_view key) { return gameText(key); });
    return true;
}

void GameCCBIHelper::addRegLoaderInfo(std::string_view name, Maker maker) {
    // Names and makers share their index, so both lists must grow together. Of two equal names the
    // first one added wins.
    _names.emplace_back(name);
    _makers.push_back(maker);
}

// An unregistered name gives null.
Ref<Node> GameCCBIHelper::makeNode(std::string_view className) const {
    auto found = std::find(_names.begin(), _names.end(), className);
    return found == _names.end() ? nullptr : _makers[found - _names.begin()]();
}

Ref<Node> GameCCBIHelper::getCCBNodeWithCCBIFile(std::string_view file, Node* owner) {
    return LayoutReader::read(file, owner);
}

Ref<Node> loadLayoutIfThere(std::string_view file, Node* owner) {
    return LayoutReader::exists(file) ? loadLayout(file, owner) : nullptr;
}
