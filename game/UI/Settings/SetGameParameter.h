#pragma once

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/service/NotificationCentre.h"
#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Shared/ReplyListener.h"

// Seven switches: five options that the server keeps, music and effects. What is switched counts at once; the
// server hears of the options when the screen closes.
class SetGameParameter : public GameBaseUINode, public ReplyListener {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void scheduleAddSwich();
    void setSwitch(float);
    void sendOptions(const Payload& = {});
    void CloseButton(Node* sender, int event);
    void playerChanged(const ServerReply& reply) override;

private:
    void valueChanged(Node* sender, int event);

    Member<Label> _attack, _jobDone, _energyFull, _effects;
    Member<NineSlice> _background;
};
