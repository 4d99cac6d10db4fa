#pragma once

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"

// The place that the player has tapped on the sea: whose it is, and what can be done there. The shared fleet
// knows the place as its target from then on.
class WorldTargetInfo : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override { RefreshNode(); }
    void RefreshNode();

    void ScoutButton(Node* sender, int event);
    void AccackButton(Node* sender, int event);
    void CollectButton(Node* sender, int event);
    void EmailButton(Node* sender, int event);
    void PortButton(Node* sender, int event);
    void CloseButton(Node* sender, int event);
    void onBackButton1(Node* sender, int event);

private:
    void aimFleet();
    void showPlayer();

    Member<Label> _title, _name, _place, _power, _alliance, _protection, _notice;
    Member<Sprite> _picture;
    Member<Node> _owner;  // what players' islands have to tell
    Member<ControlButton> _mail, _bookmark, _scout, _attack, _port;
};
