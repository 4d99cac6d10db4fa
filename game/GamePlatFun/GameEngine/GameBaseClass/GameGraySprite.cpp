#include "game/GamePlatFun/GameEngine/GameBaseClass/GameGraySprite.h"

#include "engine/base/Log.h"
#include "engine/base/Shared.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/ShaderProgram.h"

namespace {

struct GrayProgram : ShaderProgram {
    GrayProgram()
        : ShaderProgram("GameGraySprite", R"(
        void main() {
            vec4 colour = texture2D(u_texture, v_texCoord);
            gl_FragColor = vec4(vec3(dot(colour.rgb, vec3(0.299, 0.587, 0.114))), colour.a);
        })") {}
};

}  // namespace

Ref<GameGraySprite> GameGraySprite::createWithSpriteFrameName(std::string_view name) {
    Ref<Frame> frame = findFrame(name);
    if (!frame) log::error("Assert failed: Invalid spriteFrameName: %s", name);
    return createWithSpriteFrame(frame);
}

Ref<GameGraySprite> GameGraySprite::createWithSpriteFrame(Frame* frame) {
    Ref<GameGraySprite> sprite = make<GameGraySprite>();
    return frame && sprite->initWithSpriteFrame(frame) ? sprite : nullptr;
}

void GameGraySprite::draw(Renderer& renderer) {
    if (frame())
        renderer.frame(renderer.transform, {{}, size()}, *frame(), {}, 255, shared<GrayProgram>(),
                       isFlippedX());
}
