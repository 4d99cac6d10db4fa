#pragma once

#include "game/UI/Production/Box2.h"
#include "game/UI/Shared/Cards.h"

// A ship that the refit yard or the strengthening workshop can make from another one.
class Transformbox1 : public UnfoldingRow {
public:
    void bind(LayoutBinder& layout) override;

    void RefreshBox1();
    void BoxquitButton(Node* sender, int event);
    void BoxAcceleratedateButton(Node* sender, int event);

    int shipNumber = 1;  // its place in the production lists

protected:
    Ref<Node> makeCard() override;

private:
    RowFace _face;
    Member<Label> _ownedCaption, _levelNeeded;
    Member<Sprite> _clock, _progress;
    Member<ControlButton> _list, _quit, _accelerate;
};

// The card under it.
class Transformbox2 : public Box2 {};
