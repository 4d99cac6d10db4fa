/*
 * Lets the player put marks on the place that the shared target holds, and sends it as a bookmark.
 * The marks are gathered as bits in _marks until SaveButton sends them with the cell and a name
 * made of the place's name and level; ReturnButton and CloseButton drop them. The target is read
 * again at each step, so it must stay the same while the popup is open.
 */
#include "game/UI/World/CollectBorderLayer.h"

#include "game/Gameplayerinfo/GameWorldSimpleOne.h"
#include "game/UI/Shared/Screen.h"
#include "game/protocol/SavedList.h"

namespace {

const GameWorldSimpleOne& target() { return *GameWorldSimpleOne::sharedGameWorldSimpleOne(); }
// placeCode holds both numbers: 120045 is x 120 and y 45, which needs y to stay below 1000.
int cellX() { return target().placeCode / 1000; }
int cellY() { return target().placeCode % 1000; }

// Why the place was not saved; nothing where the player need not know.
std::string refusalOf(int result) {
    switch (result) {
        case kRequestSent:
        case kRequestNoServer:
        case kRequestBusy:
            return "";
        case 2:
            return gameText("islandMoveInputError");
        case 3:
            return gameText("collect_border_max_num", kSavedListSize);
        case 5:
            return gameText("netretcode_17");
        case 6:
            return gameText("collect_border_same_book_mark", cellX(), cellY());
        default:
            return gameText("net is wrong");
    }
}

}  // namespace

void CollectBorderLayer::bind(LayoutBinder& layout) {
    _pictures.bind(layout, {"collect_icon", "hostility_icon", "friendly_icon"});
    layout.member("collect_border_name_loc", _place);
    layout.handler("CollectMark", &CollectBorderLayer::CollectMark);
    layout.handler("HostilityMark", &CollectBorderLayer::HostilityMark);
    layout.handler("FriendlyMark", &CollectBorderLayer::FriendlyMark);
    layout.handler("SaveButton", &CollectBorderLayer::SaveButton);
    layout.handler("ReturnButton", &CollectBorderLayer::ReturnButton);
    layout.handler("CloseButton", &CollectBorderLayer::CloseButton);
    layout.handler("onBackButton1", &CollectBorderLayer::onBackButton1);
}

void CollectBorderLayer::onNodeLoaded() {
    _pictures.show(_marks);
    _place->setText(formatText("%s(%d/%d)", target().name, cellX(), cellY()));
}

void CollectBorderLayer::toggle(int mark) {
    playClick();
    // Flips the bit of this mark alone, so a second tap takes it off again and marks can be
    // combined.
    _marks ^= mark;
    _pictures.show(_marks);
}

void CollectBorderLayer::SaveButton(Node*, int) {
    tapped("SaveButton");
    const std::string name = formatText("%s(LV:%d)", target().name, target().level);
    const std::string refusal = refusalOf(facade().World75(cellX(), cellY(), name, 1, _marks, 0));
    // The popup goes whatever the result, so the notice is put on its parent, and before the popup
    // leaves it.
    if (!refusal.empty()) showNotice(parent(), refusal);
    removeFromParent();
}

void CollectBorderLayer::ReturnButton(Node*, int) {
    tapped("ReturnButton");
    removeFromParent();
}

void CollectBorderLayer::CloseButton(Node*, int) {
    playClick();
    closePopup(this);
}
