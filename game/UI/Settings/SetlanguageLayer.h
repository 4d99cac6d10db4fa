#pragma once

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"

// The language of all texts. The open game keeps its old one, so the player is offered a new start for as
// long as the two differ.
class SetlanguageLayer : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;

    void cnbutton(Node* sender, int event);
    void twbutton(Node* sender, int event);
    void enbutton(Node* sender, int event);
    void jpbutton(Node* sender, int event);
    void krbutton(Node* sender, int event);
    void debutton(Node* sender, int event);
    void SetButton(Node* sender, int event);
    void CloseButton(Node* sender, int event);
    void onBackButton1(Node* sender, int event);

private:
    static constexpr int kButtons = 6;  // the first three can be chosen
    void mark(int language);
    void choose(int language);
    void offerNewStart();

    Member<Label> _confirmPlace, _captions[kButtons];
    Member<ControlButton> _buttons[kButtons];
    Member<ControlButton> _confirmButton;
    Ref<NineSlice> _grayConfirm;
};
