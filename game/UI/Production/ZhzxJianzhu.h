#pragma once

#include "game/UI/Shared/Rows.h"

// The panel of the shared building: what it is, what its next level takes, and the work on it.
class ZhzxJianzhu : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;

    void BuildRefresh();  // after a reply

    void Box3BuildButton(Node* sender, int event);
    void Box3UpgradeButton(Node* sender, int event);
    void Box3AccelerateButton(Node* sender, int event);
    void Box3QuitButton(Node* sender, int event);

private:
    RowFace _face;
    RowJob _job;
    Member<ControlButton> _upgrade, _build;
    Member<Label> _time, _notice;
    Member<Sprite> _clock;
};
