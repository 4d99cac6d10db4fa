#pragma once

#include "engine/service/NotificationCentre.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Shared/RowList.h"

// A list behind the curtain, with the last entry on top: the servers and the remembered accounts.
class ListPanel : public GameBaseUILayer {
public:
    void onBackButton1(Node* sender, int event);
    void onBackButton2(Node* sender, int event);
    void ClearLayer();
    void removeCurtain();
    void returnErr(const Payload& error);  // there is no server list: asks whether to fetch it again

protected:
    // The window through which the rows are seen.
    bool buildList(Rect view, float rowHeight);
    // A row of this class for each of so many entries, filled in by `show`.
    template <class Row, class Show>
    void fillList(std::string_view layout, int count, const Show& show) {
        _rows->fill(count, [&](int place) {
            const int entry = count - 1 - place;
            if (Row* row = _rows->add<Row>(layout, place, 100 + entry)) show(*row, entry);
        });
    }

private:
    void Fullbutton(Node* sender, int event);

    Ref<RowList> _rows;
};
