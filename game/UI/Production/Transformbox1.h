#pragma once

#include "game/UI/Production/Box2.h"
#include "game/UI/Production/ShipRow.h"

// A ship that the refit yard or the strengthening workshop can make from another one.
class Transformbox1 : public ShipRow {
public:
    void bind(LayoutBinder& layout) override;
    void RefreshBox1();

protected:
    Ref<Node> makeCard() override;
};

// The card under it.
class Transformbox2 : public Box2 {};
