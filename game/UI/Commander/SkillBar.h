#pragma once

#include "game/UI/Shared/Rows.h"

// One of the twelve skills: its tag less 1000.
class SkillBar : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;

    void RefreshSkillBar();
    void SkillInfoButton(Node* sender, int event);
    void SkillUpdateButton(Node* sender, int event);

private:
    int number() const { return tag() - 1000; }

    RowFace _face;
};
