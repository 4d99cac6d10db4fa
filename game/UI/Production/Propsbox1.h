#pragma once

#include "game/UI/Shared/Cards.h"

// An item in the workshop's list of orders.
class Propsbox1 : public UnfoldingRow {
public:
    void bind(LayoutBinder& layout) override;
    void RefreshBox();

    int serviceNumber = 1;

protected:
    Ref<Node> makeCard() override;

private:
    RowFace _face;
    Member<Label> _ownedCaption, _levelNeeded;
    Member<Sprite> _progress;
};

// The card under it.
class Propsbox2 : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void RefreshNode();  // from the shared item

private:
    Member<Label> _propsdes;
    Member<Sprite> propsLogo;
};
