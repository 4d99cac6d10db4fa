/*
 * Fits a text of any length into a dialog. The dialog grows as far as the window allows, and what
 * is still too high scrolls. show works out the growth, grow stretches the dialog's parts, and
 * scroll puts the label into a view that is made once and then reused. _grown carries the added
 * height from one text to the next.
 */
#include "game/UI/Shared/DialogText.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/scene/Director.h"
#include "engine/widget/Control.h"

namespace {

constexpr float kHead = 72, kFoot = 112;  // of a dialog: its title, its buttons
constexpr float kLeastMargin = 40;        // above and below the highest dialog

// What reaches over all of the node's height grows with it, what hangs at its upper edge goes up.
void grow(Node& node, float way) {
    const float height = node.size().height;
    node.setSize({node.size().width, height + way});
    for (const Ref<Node>& child : node.children()) {
        const float y = child->position().y;
        // For a height of 400 and a way of 100, a child at 200 goes to 250, one at 350 to 450, and
        // one at 50 stays.
        const bool isCentred = std::abs(y - height / 2) < 1;
        const bool isFrame = child->size().height >= height && !dynamic_cast<Control*>(child.get());
        if (isCentred && isFrame) grow(*child, way);
        if (isCentred || y > height / 2)
            child->setPosition(child->position() + Point{0, isCentred ? way / 2 : way});
    }
}

}  // namespace

void DialogText::show(Node& dialog, Label* label, std::string_view text) {
    if (!label) return;
    label->setText(text);
    // Taking _grown off gives the room of the unstretched dialog, so a shorter text later makes
    // `wanted - _grown` negative and shrinks it again.
    const float room = dialog.size().height - _grown - kHead - kFoot;
    const float most = Director::sharedDirector()->windowSize().height - 2 * kLeastMargin - kHead - kFoot;
    const float height = label->size().height;
    const float wanted = std::max(0.0f, std::min(height, most) - room);
    grow(dialog, wanted - _grown);
    _grown = wanted;
    scroll(dialog, *label,
           {{(dialog.size().width - label->size().width) / 2, kFoot}, {label->size().width, room + wanted}});
}

void DialogText::scroll(Node& dialog, Label& label, Rect room) {
    if (!_page) {
        // Keeps the label alive between leaving the dialog and joining the container.
        Ref<Label> held(&label);
        _page = ScrollView::create({}, Node::create());
        _page->setTouchPriority(std::numeric_limits<int>::min());
        label.removeFromParent();
        label.setAnchor(0, 0);
        label.setPosition(0, 0);
        _page->container()->addChild(held);
        dialog.addChild(_page, label.zOrder());
    }
    const float height = label.size().height, free = std::max(0.0f, room.size.height - height);
    _page->setPosition(room.origin);
    _page->setViewSize(room.size);
    _page->container()->setSize(label.size());
    // A text of 500 in a room of 300 gets -200, which shows its top; one of 200 gets 50 and stands
    // in the middle.
    _page->setContentOffset(
        {0, height > room.size.height ? room.size.height - height : std::floor(free / 2)});
    _page->setTouchEnabled(free == 0);
}
