#pragma once

// A row for one of the two items that an elite battle may take along, 1 and 2: the layout PropsPiece.
class EliteItem {
public:
    virtual ~EliteItem() = default;
    virtual void RefreshAlliancePropsInfo(int position) = 0;
    virtual void RefreshAlliancepropsValue(int position) = 0;  // the number owned alone
    virtual bool isPicked() const = 0;
};
