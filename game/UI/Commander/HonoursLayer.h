#pragma once

#include "game/UI/Shared/Rows.h"

// The day's medals: one of four, once a day, raises the reputation.
class HonoursLayer : public GameBaseUILayer {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;

    void RefreshLayer();
    void CloseButton(Node* sender, int event);
    void onBackButton1(Node*, int) {}

private:
    Member<Label> _whyNot;
};

class HonoursPiece : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;

    void RefreshPiece();
    void RefreshButtonState(bool canBuy);
    void HonoursButton(Node* sender, int event);

    int kind = 0;  // 1 to 4

private:
    RowFace _face;
};
