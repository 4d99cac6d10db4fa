#include "game/GamePlatFun/GameEngine/GameBaseClass/GameGraySprite.h"

#include "engine/base/Log.h"

Ref<GameGraySprite> GameGraySprite::createWithSpriteFrameName(std::string_view name) {
    Ref<Frame> frame = findFrame(name);
    if (!frame) log::error("Assert failed: Invalid spriteFrameName: %s", name);
    return createWithSpriteFrame(frame);
}

Ref<GameGraySprite> GameGraySprite::createWithSpriteFrame(Frame* frame) {
    Ref<GameGraySprite> sprite = make<GameGraySprite>();
    return frame && sprite->initWithSpriteFrame(frame) ? sprite : nullptr;
}
