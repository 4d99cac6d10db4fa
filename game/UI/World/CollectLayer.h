#pragma once

#include "engine/draw/Label.h"
#include "engine/widget/EditBox.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Shared/RowList.h"
#include "game/UI/World/PlaceMarks.h"

// The cell of a bookmark, as x * 1000 + y. No other bookmark has the same.
int bookmarkedCell(const std::vector<std::string>& bookmark);

// The player's bookmarks, the newest on top, all or those with a mark. What he changes is saved when the list
// closes.
class CollectLayer : public GameBaseUILayer {
public:
    enum Tab { All = 1, Collected, Hostile, Friendly };

    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;

    void BookmarksButton(Node*, int) { choose(All); }
    void CollectButton(Node*, int) { choose(Collected); }
    void HostilityButton(Node*, int) { choose(Hostile); }
    void FriendlyButton(Node*, int) { choose(Friendly); }
    void CloseButton(Node* sender, int event);
    void ClearLayer();
    void ClearNode();  // a bookmark has been deleted

private:
    void choose(Tab tab);
    void showRows(RowList::Shows shows, float interval);

    Tab _tab = All;
    Ref<RowList> _list;
    Member<Sprite> _icons[4];
};

// One of them: leads there, takes another name and other marks, and goes.
class CollectPiece : public GameBaseUINode, public EditBoxDelegate {
public:
    enum Tag { kTagName = 100 };

    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void RefreshNode(const std::vector<std::string>& bookmark);

    void CollectButton(Node*, int) { toggle(kMarkCollected); }
    void HostilityButton(Node*, int) { toggle(kMarkHostile); }
    void FriendlyButton(Node*, int) { toggle(kMarkFriendly); }
    void SelectButton1(Node* sender, int event);  // a new name
    void SearchButton(Node* sender, int event);
    void ClearButton(Node* sender, int event);
    void editBoxEditingDidEnd(EditBox* box) override;

private:
    void toggle(int mark);
    void keep();

    std::vector<std::string> _bookmark;  // as in the player's list
    PlaceMarks _marks;
    Member<Label> _place;
    Member<Node> _namePlace;
    Ref<EditBox> _name;
};
