#pragma once

#include <array>

#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/Gameplayerinfo/GamePlayerFleet.h"
#include "game/UI/Shared/FleetHub.h"
#include "game/UI/Shared/FleetPlaces.h"
#include "game/UI/Shared/ReplyListener.h"

// The hub's first page: the six places of the shared fleet, and what is done with it. A tap fills an empty
// place and empties a filled one.
class SetFleetLayer : public GameBaseUINode, public ReplyListener {
public:
    void bind(LayoutBinder& layout) override;
    // Lays the page out for what the hub is for.
    void RefreshSetFleet();
    void RefreshAllianceFleet(bool flagA, bool flagB, int stage);
    void playerChanged(const ServerReply& reply) override;

    // The places anew: as the island's defence stands, else empty.
    void RefreshShipInfo();
    // As the shared fleet has them, without those that were lost meanwhile.
    void RefreshShipInfoAll();
    void RefreShfleetload();
    void ReadFromDefendFleet();
    void WriteToDefendFleet();

    void ShipNo1Button(Node*, int) { tapSlot(1); }
    void ShipNo2Button(Node*, int) { tapSlot(2); }
    void ShipNo3Button(Node*, int) { tapSlot(3); }
    void ShipNo4Button(Node*, int) { tapSlot(4); }
    void ShipNo5Button(Node*, int) { tapSlot(5); }
    void ShipNo6Button(Node*, int) { tapSlot(6); }
    void ReturnInformationButton(Node* sender, int event);
    void AutoMaxPowerButton(Node* sender, int event);
    void AttackButton(Node* sender, int event);

    FleetHubMode hubMode = FleetHubMode::Defence;
    int stageIndex = 0;  // of the campaign, from 0

private:
    void tapSlot(int number);
    void shipsChanged();
    void showVoyage();
    void showTime();
    void showReturn();
    void askForShips();
    void askForEnergy();

    int _eliteStage = 1;
    bool _eliteFlagA = false, _eliteFlagB = false;  // the items of an elite fight
    bool _staysThere = false;                       // at a wild island, to collect
    FleetPlaces _places;
    std::array<bool, GamePlayerFleet::kSlots> _isChosen{};  // by the player, since the page has opened
    Member<Node> _voyage;
    Member<Sprite> _returnPicture;
    Member<Label> _caption, _time, _load, _x, _y, _strongestCaption, _attackCaption;
    Member<ControlButton> _return, _strongest, _attack;
};
