#pragma once

#include "engine/widget/EditBox.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"

class WorldBg;

// Over the sea map: goes to a cell that the player types, to his own island, to his bookmarks.
class CoordinateBar : public GameBaseUINode, public EditBoxDelegate {
public:
    enum Tag { kTagX = 100, kTagY = 101 };

    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;

    void RefreshPosition();  // the player's own island
    void showCell(int x, int y);

    void LocateButton(Node* sender, int event);
    void SearchButton(Node* sender, int event);
    void CollectButton(Node* sender, int event);
    void InformationButton(Node* sender, int event);

    void editBoxTextChanged(EditBox* box, const std::string& text) override;
    void editBoxEditingDidEnd(EditBox* box) override;

private:
    // A coordinate to search for: what the box shows, or showed before it was emptied.
    struct Coordinate {
        std::string wanted = " ";
        Ref<EditBox> box;
        Member<Sprite> place;
    };
    WorldBg* map() const;

    Coordinate _coordinates[2];
};
