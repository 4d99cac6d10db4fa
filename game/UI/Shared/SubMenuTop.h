#pragma once

#include <string>
#include <string_view>

#include "engine/draw/Label.h"
#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"

// The title bar of full screens. It stands at the window's upper edge, slides in and away, and can change its
// title with a turn.
class SubMenuTop : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;

    void setTitle(std::string_view text);
    void changeStr(const std::string& text) { m_strNextTitle = text; }  // for the timeline "changeLayerAni"
    void changeTitle(Node* node);
    void onInAniComplete(Node* node);
    void changeAniOver(Node* node);
    void HideTop(bool show);
    void RemoveAndClearTop();
    void onButtonLeft(Node* sender, int event);
    void onButtonRight(Node* sender, int event);

private:
    void showTitle(std::string_view text);
    void settle();

    Member<ControlButton> _btnRight;
    Member<Label> _lblTitleBG, _lblTitle;
    std::string m_strNextTitle;
};
