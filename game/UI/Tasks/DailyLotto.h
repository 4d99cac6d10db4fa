#pragma once

#include "engine/widget/EditBox.h"
#include "game/UI/Shared/ReplyListener.h"
#include "game/UI/Shared/Rows.h"

// The reward of the first purchase, three draws and gift codes.
class DailyLotto : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;

    void Refresh();
    void FirstRechargeReward(Node* sender, int event);
    void RedemptionButton(Node* sender, int event);

private:
    Member<ControlButton> _take;
    Member<Node> _firstPurchase;
};

// A draw: 1 the free one of the day, 2 and 3 for crystals.
class DailyTaskPiece : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void RefreshPiece();
    void ExtractButton(Node* sender, int event);

    int kind = 0;

private:
    RowFace _face;
};

// Where a gift code is typed.
class RedemptionCodeLayer : public GameBaseUINode, public ReplyListener {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void replyArrived(const ServerReply& reply) override;
    void ConfirmButton(Node* sender, int event);
    void QuitButton(Node* sender, int event);

private:
    Member<Node> _place;
    Ref<EditBox> _code;
};
