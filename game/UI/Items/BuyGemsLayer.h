#pragma once

#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Shared/ReplyListener.h"
#include "game/UI/Shared/RowList.h"

// Where crystals are sold: the packs of the server's pay list, behind the curtain.
class BuyGemsLayer : public GameBaseUILayer, public ReplyListener {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void playerChanged(const ServerReply& reply) override;

    void AddNode();
    void CloseButton(Node* sender, int event);
    void onBackButton1(Node*, int) {}  // keeps the taps beside the packs

private:
    void showOwned();
    void leave();

    Member<Label> _owned, _notice;
    Ref<RowList> _packs;
};

// One pack. A tap opens its order, and the channel takes the money.
class BuyGemsPiece : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void RefreshPayInfo(const std::string& id, const std::string& crystals, const std::string& price,
                        const std::string& discount);
    void Boxlist(Node* sender, int event);

    int rowIndex = 0;  // from 1
    std::string productId;

private:
    Member<Label> _crystals, _price, _discount;
    Member<ControlButton> _row;
};
