#pragma once

#include "engine/draw/Sprite.h"
#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Shared/ReplyListener.h"

// The icon that opens the announcements. It bounces while there is news that the player has not read.
class AnnouncementNode : public GameBaseUINode, public ReplyListener {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void playerChanged(const ServerReply& reply) override;

    void play_ani(bool plays);
    void NodeButton(Node* sender, int event);
    // The maps behind it leave a finger alone that rests here.
    void downaction1(Node* sender, int event);
    void moveoutsideaction1(Node* sender, int event);

private:
    bool _isPlaying = false;
    Member<ControlButton> node_button;
    Member<Sprite> showicon;
};
