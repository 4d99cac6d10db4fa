#pragma once

#include "game/UI/Shared/Rows.h"

// A building in the commander's list: its next level, or the work on it. The number is its tag less 1000.
class BuildingBar : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;

    void RefreshBuildingBar();
    void BoxUpdateButton(Node* sender, int event);
    void BoxAcceleratedateButton(Node* sender, int event);
    void BoxquitButton(Node* sender, int event);
    void BoxInformationButton(Node* sender, int event);

private:
    int number() const { return tag() - 1000; }

    RowFace _face;
    RowJob _job;
    Member<Sprite> _clock;
};
