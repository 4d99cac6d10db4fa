#pragma once

#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Shared/ReplyListener.h"
#include "game/UI/Shared/RowList.h"
#include "game/UI/Shared/ShipCell.h"

// The hub's third page: the ships that came back damaged, the best ones first. Money repairs them, or
// crystals do.
class RepairFleetLayer : public GameBaseUILayer, public ReplyListener {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void playerChanged(const ServerReply& reply) override {
        if (reply.changed(Part::Ships, Part::Fleets)) AddNode();
    }
    void AddNode();
    void AllRepairGemButton(Node* sender, int event);
    void AllRepairGoldButton(Node* sender, int event);

private:
    Ref<RowList> _ships;
    Member<Label> _crystals, _money;
    Member<Node> _all;
};

class RepairFleetPiece : public GameBaseUILayer {
public:
    void bind(LayoutBinder& layout) override;
    void RefreshNode(int index);
    void RepairGemButton(Node* sender, int event);
    void RepairGoldButton(Node* sender, int event);

private:
    int _index = 0;
    ShipCell _ships;
    Member<Label> _name, _crystals, _money;
};
