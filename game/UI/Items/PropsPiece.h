#pragma once

#include "game/UI/Shared/EliteItem.h"
#include "game/UI/Shared/Rows.h"

// An item in a list: the bag, the shops, the island's boosts, and the two items of an elite battle. Where it
// stands tells what its button does.
class PropsPiece : public GameBaseUINode, public EliteItem {
public:
    enum Use {
        Pick = 1,  // for the next elite battle
        FromBag = 2,
        Buy = 3,
        BuyAndUse = 4,
        // The same inside a piece of the island's state.
        UseInPiece = 5,
        BuyAndUseInPiece = 6,
        LimitedOffer = 9,
    };

    void bind(LayoutBinder& layout) override;

    // What the list says before it refreshes the row.
    int itemRef = 1;  // the item's position; its id for a limited offer
    int useType = Pick;
    int itemClass = 1;
    int discount = 0;  // of a limited offer: tenths of the price, 0 for all of it

    void RefreshPropsPiece();
    void PropBasicParameters(int item);
    void RefreshValue();  // the number owned alone
    void addFrameAni();   // a frame that draws the eye for three seconds
    void PropsUseButton(Node* sender, int event);

    // A boost on the island's state, by its item's position: used when one is owned, else bought at once.
    void RefreshIslandStateProps(int position);

    // One of the two items that an elite battle may take along, by position 1 and 2.
    void RefreshAlliancePropsInfo(int position) override;
    void RefreshAlliancepropsValue(int position) override;
    bool isPicked() const override { return picked; }
    bool picked = false;
    int heldCount = 0;

private:
    void showOwned(int id, int owned);
    void use();
    void buy();
    void buyAndUse();
    void buyOffer();
    void pick();

    RowFace _face;
    Member<Label> _state;  // the discount, or the boost that runs
};
