#pragma once

#include "game/UI/Shared/Rows.h"

struct ShipLine;

// A job in the queue of a shipyard, of the refit yard or of the strengthening workshop. Its place in the
// queue is its tag less 1000; only the first one runs.
class ShipbuildingSequence : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;  // the ship stands in the shared model

    void refreshShipSequence();
    void BoxAcceleratedateButton(Node* sender, int event);
    void BoxquitButton(Node* sender, int event);

    int lineKind = 1;  // 1 builds, 2 refits, 3 strengthens
    int secondsLeft = 0;
    int shipIndex = 0;
    int jobCount = 0;

private:
    int placeNow(const ShipLine& line) const;  // the queue may have moved up under a resting finger

    RowFace _face;
    RowJob _job;
    Member<Label> _caption;
};
