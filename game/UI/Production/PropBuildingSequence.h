#pragma once

#include "game/UI/Shared/Rows.h"

// A job in the workshop's queue, of which only the first one runs.
class PropBuildingSequence : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;  // the item stands in the shared model

    void refreshPropSequence();
    void BoxAcceleratedateButton(Node* sender, int event);
    void BoxquitButton(Node* sender, int event);

    int place = 1;  // in the queue
    int secondsLeft = 0;
    int itemNumber = 0;
    int jobCount = 0;

private:
    int placeNow() const;  // the queue may have moved up under a resting finger

    RowFace _face;
    RowJob _job;
    Member<Label> _caption;
    int _secondsPerItem = 0;
};
