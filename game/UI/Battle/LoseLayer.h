#pragma once

#include "engine/scene/Node.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"

// The end of a battle that was not won: what makes a fleet stronger, each with a button that leads there.
// Buildings that the player does not have yet are not advised.
class LoseLayer : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void Button01(Node* sender, int event);  // technologies
    void Button02(Node* sender, int event);  // leadership
    void Button03(Node* sender, int event);  // skills
    void Button04(Node* sender, int event);  // ships
    void CloseButton(Node* sender, int event);
    void onBackButton1(Node* sender, int event);

private:
    Member<Node> _research, _leadership, _skills, _shipyard;  // from the top to the bottom
};
