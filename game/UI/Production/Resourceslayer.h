#pragma once

#include "game/UI/Shared/Cards.h"

// A kind of factory: the one that stands on a plot, or one that could.
class Resourcesbuild : public UnfoldingRow {
public:
    static constexpr float kHeight = 200;

    void bind(LayoutBinder& layout) override;
    float cardHeight() const override;

    void show(int plot, int type, bool isChoice);
    void BuildRefresh();
    void keepOpen();  // there is no choice

protected:
    Ref<Node> makeCard() override;

private:
    int _plot = 0, _type = 0;
    bool _isChoice = false;
    RowFace _face;
    Member<Label> _time;
    Member<Sprite> _clock;
    Member<ControlButton> _list;
};

// What its next level takes, and the work on it.
class Resourceslayer : public GameBaseUINode {
public:
    static constexpr float kHeight = 510;

    void bind(LayoutBinder& layout) override;

    // A kind for an empty plot; 0 for what stands there.
    void show(int plot, int kind);
    void BuildRefresh();

    void Box3BuildButton(Node* sender, int event);
    void Box3UpgradeButton(Node* sender, int event);
    void Box3AccelerateButton(Node* sender, int event);
    void Box3QuitButton(Node* sender, int event);
    void Box3RemoveButton(Node* sender, int event);

private:
    int _plot = 0, _kind = 0;
    RowJob _job;
    Member<ControlButton> _build, _upgrade, _remove;
    Member<Label> _notice;
};
