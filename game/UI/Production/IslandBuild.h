#pragma once

#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Shared/BuildingScreen.h"
#include "game/UI/Shared/RowList.h"

// A plot of the island: its factory, or the kinds that an empty one can take. Which plot it is, the shared
// building tells when the screen opens.
class IslandBuild : public GameBaseUILayer, public BuildingScreen {
public:
    // The guide finds the kinds of an empty plot by these, and each by 1000 and its type.
    static constexpr int kTagList = 8003, kTagRows = 8000;
    static constexpr int kTagFactory = 8001, kTagPanel = 8002;

    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void BuildRefresh() override;

    void Box3Button1(Node*, int) {}
    void Box3Button2(Node*, int) {}
    void Box3Close(Node* sender, int event);

private:
    void showChoice();
    void showFactory();

    int _plot = 0;
    Ref<RowList> _kinds;
};
