#pragma once

#include <functional>

#include "engine/draw/Particles.h"
#include "engine/widget/ControlSlider.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Shared/ReplyListener.h"
#include "game/UI/Shared/RowList.h"
#include "game/UI/Shared/ShipCell.h"
#include "game/UI/Shared/ShipPicker.h"

// The ships of one kind.
class SetFleetSelectNode : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void RefreshShipNode(int index, int ships);
    void pick(int ships);  // of them; 0 when another kind is chosen
    void ShipButton(Node* sender, int event);

    int shipIndex = 0, freeShips = 0, pickedCount = 0;

private:
    void setAni(bool isChosen);

    ShipCell _ships;
    Member<Label> _name, _picked;
    Member<Node> _frame;
    Member<Particles> _sparks;
};

// The ships that the player can put into a place of the shared fleet, the best ones first. A tap chooses a
// kind, the slider how many; a second tap takes them.
class SetFleetSelectShip : public GameBaseUILayer, public ShipPicker, public ReplyListener {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void AddShipNode(int slot, std::function<void()> chosen) override;
    void playerChanged(const ServerReply& reply) override;

    void choose(SetFleetSelectNode* cell);
    void valueChanged(Node* sender, int event);
    void fewer(Node*, int) { _slider->setValue(_slider->value() - 1); }
    void more(Node*, int) { _slider->setValue(_slider->value() + 1); }
    void ConfirmButton(Node* sender, int event);
    void QuitButton(Node* sender, int event);
    void CloseButton(Node* sender, int event) { QuitButton(sender, event); }
    void BuyGemButton(Node* sender, int event);

private:
    void showShips(RowList::Shows shows);

    Ref<RowList> _ships;
    Ref<ControlSlider> _slider;
    Ref<SetFleetSelectNode> _chosen;
    Member<Node> _sliderPlace, _counting;
    Member<Label> _count, _limit;
    int _slot = 1;
    std::function<void()> _whenChosen;
};
