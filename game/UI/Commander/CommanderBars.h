#pragma once

#include "game/UI/Shared/Rows.h"

// The four rows of the commander's header.

// How full a bar is; empty for a whole of nothing.
float partOf(int amount, int whole);

class RankBar : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void RefreshRankBar();
    void RankInfoButton(Node* sender, int event);
    void RankUpdateButton(Node* sender, int event);

private:
    RowFace _face;
};

// Leadership: how many ships a slot of a fleet holds.
class CommandingForceBar : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void RefreshCommandingForceBar();
    void CommandingInfoButton(Node* sender, int event);
    void CommandingForceButton(Node* sender, int event);

private:
    RowFace _face;
};

// Reputation, and the way to the day's medals.
class FameBar : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void RefreshFameBar();
    void FameInfoButton(Node* sender, int event);
    void FameUpdateButton(Node* sender, int event);

private:
    void showHonours(float elapsed);

    RowFace _face;
    Member<Sprite> _progress;
};

// The island's defence: its level, and the points that return up to it.
class DefendBar : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void RefreshDefendBar();
    void DefendInfoButton(Node* sender, int event);
    void DefendButton(Node* sender, int event);
    // A choice of how many points to refill; a tap elsewhere closes it.
    void RefreshButton(Node* sender, int event);
    void closeRefill(Node* sender, int event);
    void refillOne(Node*, int) { refill(1); }
    void refillFive(Node*, int) { refill(5); }
    void refillAll(Node*, int) { refill(0); }

private:
    void refill(int points);
    void showRefill(bool isOpen);
    void showPoints(float elapsed);

    RowFace _face;
    Member<Sprite> _progress;
    Member<ControlButton> _refill, _one, _five, _all, _catcher;
    bool _isRefillOpen = false;
};
