#include "game/core/GameBaseTextLoader.h"

#include "engine/base/Shared.h"
#include "game/core/HelperX.h"

GameBaseTextLoader* GameBaseTextLoader::sharedGameBaseTextLoader() { return shared<GameBaseTextLoader>(); }

GameBaseTextLoader* GameBaseTextLoader::sharedGameBaseTextLoaderWithSetList(std::string_view setList) {
    auto* loader = sharedGameBaseTextLoader();
    loader->initWithSetList(setList);
    return loader;
}

bool GameBaseTextLoader::initWithSetList(std::string_view setList) {
    reloadWithSetList(setList);
    return true;
}

void GameBaseTextLoader::reloadWithSetList(std::string_view setList) {
    _texts.clear();
    for (const std::string& file : HelperX::splitString(setList, "|"))
        _texts.push_back(readPropertyList(file));
}

const std::string& GameBaseTextLoader::getTextWithKey(std::string_view key) const {
    static const std::string none;
    for (const TextTable& table : _texts) {
        auto found = table.find(key);
        if (found != table.end() && !found->second.empty()) return found->second;
    }
    return none;
}
