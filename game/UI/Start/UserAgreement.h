/*
 * Declares the agreement's popup, which owns its scroll view and text layer, and a small node that
 * binds one label of a layout.
 */
#pragma once

#include "engine/draw/Label.h"
#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameScrollView.h"

// The user agreement in full, for the login screen.
class UserAgreement : public GameBaseUILayer, public ScrollViewDelegate {
public:
    bool init() override;
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void AddTxt();

    void registerWithTouchDispatcher() override;
    // Claims every touch offered to the layer, wherever it falls.
    bool onTouchBegan(Touch*) override { return true; }

    void AgreeButton(Node* sender, int event);
    void DisagreeButton(Node* sender, int event);
    void CloseButton(Node* sender, int event);
    void BackButton(Node* sender, int event);

private:
    // Keeps the text layer, the scroll range and the starting offset in step, so a changed text
    // height goes through here.
    void setTextHeight(float height);

    Ref<GameScrollView> _scroll;
    Ref<Layer> _text;
};

// A text that other layouts may hold.
class AgreementTxt : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;

private:
    Member<Label> _text;
};
