#pragma once

#include "engine/draw/Label.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/World/PlaceMarks.h"

// Saves the place that the player looks at as a bookmark, with the marks that he gives it.
class CollectBorderLayer : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;

    void CollectMark(Node*, int) { toggle(kMarkCollected); }
    void HostilityMark(Node*, int) { toggle(kMarkHostile); }
    void FriendlyMark(Node*, int) { toggle(kMarkFriendly); }
    void SaveButton(Node* sender, int event);
    void ReturnButton(Node* sender, int event);
    void CloseButton(Node* sender, int event);
    void onBackButton1(Node*, int) {}

private:
    void toggle(int mark);

    int _marks = 0;
    PlaceMarks _pictures;
    Member<Label> _place;
};
