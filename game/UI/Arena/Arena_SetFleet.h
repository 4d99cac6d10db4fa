#pragma once

#include "engine/draw/Label.h"
#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Shared/FleetPlaces.h"
#include "game/UI/Shared/ReplyListener.h"

// The arena's third page: the formation that attacks and defends there. While it is edited, the shared fleet
// holds it.
class Arena_SetFleet : public GameBaseUINode, public ReplyListener {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void playerChanged(const ServerReply& reply) override;
    void replyArrived(const ServerReply& reply) override;

    void SetFleetState(bool edits);
    void ReadFromDefendFleet();  // as it is stored
    void RefreshShipInfoAll();   // as it is being edited

    void ShipNo1Button(Node*, int) { tapPlace(1); }
    void ShipNo2Button(Node*, int) { tapPlace(2); }
    void ShipNo3Button(Node*, int) { tapPlace(3); }
    void ShipNo4Button(Node*, int) { tapPlace(4); }
    void ShipNo5Button(Node*, int) { tapPlace(5); }
    void ShipNo6Button(Node*, int) { tapPlace(6); }
    void MaxPowerButton(Node* sender, int event);
    void ArenaSetButton(Node* sender, int event);
    void SaveButton(Node* sender, int event);

private:
    void tapPlace(int number);

    bool _edits = false;
    FleetPlaces _places;
    Member<Label> _state;
    Member<ControlButton> _strongest, _change, _save;
};
