#pragma once

#include "engine/service/NotificationCentre.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameScrollView.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/ListWatch.h"

// A list behind the curtain, with the last entry on top: the servers and the remembered accounts. Its rows
// are three steps below it and ask isDrag() before they act.
class ListPanel : public GameBaseUILayer, public ScrollViewDelegate {
public:
    ~ListPanel() override;
    bool isDrag() const { return _watch.isDrag(); }

    void registerWithTouchDispatcher() override;
    bool onTouchBegan(Touch* touch) override;
    void onTouchMoved(Touch* touch) override;

    void onBackButton1(Node* sender, int event);
    void onBackButton2(Node* sender, int event);
    void ClearLayer();
    void removeCurtain();
    void returnErr(const Payload& error);  // there is no server list: asks whether to fetch it again

protected:
    // The window through which the rows are seen.
    bool buildList(Rect view);
    // Takes the old rows away and makes room for so many, of which the last ones show.
    void makeRoom(int rows, float rowHeight);
    void addRow(Node* row, int index, float rowHeight);

private:
    void Fullbutton(Node* sender, int event);

    Ref<GameScrollView> _scroll;
    Ref<Layer> _rows;
    ListWatch _watch;
};
