#pragma once

#include "engine/draw/Sprite.h"
#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Tags.h"

constexpr float kCurtainSeconds = 0.4f;  // until it stands open

// The curtain behind panels: two shutters that part around them.
class SubSecondStage : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;

    void onSecondStageAni(float height);  // parts the shutters by so much, up and down
    void setTouchFlag(float elapsed);
    void onFullButton(Node* sender, int event);

    // The gem shop's second half, after the shutters.
    void scheduleBuyGemLayer(float elapsed);

private:
    Member<ControlButton> _buttonBG;
    Member<Sprite> _topLight, _top, _bottomLight, _bottom;
};

// Opens the curtain over a screen; the panel in front of it takes it away again by its tag.
constexpr int kCurtainZ = 63;
SubSecondStage* openCurtain(Node* parent, Node* owner, float height, int tag = kTagShopCurtain,
                            int z = kCurtainZ);
// The curtain, and the gem shop in front of it once it stands open.
void openGemShop(Node* parent, Node* owner, int curtainZ = kCurtainZ);
