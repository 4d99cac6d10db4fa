#include "game/UI/Shared/RowList.h"

#include <algorithm>

#include "engine/input/TouchDispatcher.h"
#include "game/UI/Shared/Cards.h"
#include "game/UI/Shared/TextColors.h"
#include "game/core/GameBaseTextLoader.h"

namespace {

// The earliest that anything in it takes touches.
int firstPriority(const Node& node) {
    int first = node.touchPriority();
    for (const Ref<Node>& child : node.children()) first = std::min(first, firstPriority(*child));
    return first;
}

std::vector<int> tagsOf(const Node& rows) {
    std::vector<int> tags;
    for (const Ref<Node>& row : rows.children()) tags.push_back(row->tag());
    return tags;
}

}  // namespace

Ref<RowList> RowList::create(Rect window, float rowHeight, int containerTag) {
    Ref<RowList> list = engine::create<RowList>();
    Ref<Layer> rows = Layer::create();
    rows->setTag(containerTag);
    list->_rowHeight = rowHeight;
    list->setPosition(window.origin);
    list->setViewSize(window.size);
    list->setContainer(rows);
    list->makeRoom(0);
    return list;
}

// --- Rows

void RowList::makeRoom(float height, Shows shows) {
    stopFilling();
    const float before = passed();
    container()->removeAllChildren();
    _height = height;
    setListHeight(height);
    showPassed(shows == Shows::Top ? viewSize().height : before);
    showEmpty(true);
}

void RowList::sayWhenEmpty(std::string_view key) {
    constexpr float kWidth = 480;
    if (!_empty) {
        _empty = Label::create("", "Helvetica", 24);
        _empty->setDimensions({kWidth, 0});
        _empty->setAlign(Align::Center);
        _empty->setColor(textColor::kQuiet);
        _empty->setVisible(false);
        addChild(_empty);
    }
    _empty->setText(gameText(key));
}

void RowList::showEmpty(bool isEmpty) {
    if (!_empty) return;
    _empty->setVisible(isEmpty);
    _empty->setPosition(viewSize().width / 2, viewSize().height / 2);
}

void RowList::setListHeight(float height) { container()->setSize(viewSize().width, height); }

float RowList::passed() const { return contentOffset().y + container()->size().height; }

void RowList::showPassed(float passed) {
    const float height = container()->size().height, top = viewSize().height - height;
    setContentOffset({0, std::clamp(passed - height, top, std::max(top, 0.0f))});
}

void RowList::fill(int count, std::function<void(int)> addRow, float interval) {
    makeRoom(static_cast<float>(count) * _rowHeight);
    if (interval <= 0) return addRows(count, addRow);
    showEmpty(count == 0);
    _addRow = std::move(addRow);
    _added = 0;
    _wanted = count;
    schedule(&RowList::addNext, interval);
}

void RowList::refill(int count, const std::function<void(int)>& addRow) {
    change([&] { addAnew(count, addRow); });
}

void RowList::change(const std::function<void()>& fillAnew) {
    constexpr float kMoment = 0.5f;
    const std::vector<int> places = tagsOf(*container());
    fillAnew();
    const std::vector<int> now = tagsOf(*container());
    // What is new at the foot moves nothing.
    if (now.size() >= places.size() && std::equal(places.begin(), places.end(), now.begin())) return;
    _hasMoved = true;
    scheduleOnce(&RowList::settle, kMoment);
}

void RowList::addAnew(int count, const std::function<void(int)>& addRow) {
    const float before = passed();
    std::vector<int> unfolded;
    for (const Ref<UnfoldingRow>& row : rows<UnfoldingRow>())
        if (row->isOpen()) unfolded.push_back(row->tag());
    makeRoom(static_cast<float>(count) * _rowHeight, Shows::SamePlace);
    addRows(count, addRow);
    for (int tag : unfolded)
        if (auto* row = container()->childByTag<UnfoldingRow>(tag)) row->unfold();
    if (!unfolded.empty()) showPassed(before);
}

void RowList::fill(Shows shows, int count, const std::function<void(int)>& addRow) {
    shows == Shows::Top ? fill(count, addRow) : refill(count, addRow);
}

void RowList::stopFilling() {
    unschedule(&RowList::addNext);
    _addRow = nullptr;
}

int RowList::tagOf(std::string_view shown) {
    constexpr std::size_t kFirst = 100'000, kTags = 1'000'000'000;  // above those that are given by hand
    return static_cast<int>(kFirst + std::hash<std::string_view>()(shown) % kTags);
}

bool RowList::onTouchBegan(Touch* touch) {
    if (!ScrollView::onTouchBegan(touch)) return false;
    if (_hasMoved) TouchDispatcher::sharedTouchDispatcher()->cancelInside(this, touch);
    return true;
}

void RowList::addRows(int count, const std::function<void(int)>& addRow) {
    for (int index = 0; index < count; ++index) addRow(index);
}

void RowList::addNext(float) {
    if (_added >= _wanted) return stopFilling();
    const std::function<void(int)> addRow = _addRow;  // which may fill the list anew
    addRow(_added++);
}

void RowList::place(Node* row, float fromTop, int tag) {
    row->setPosition(row->position().x, _height - fromTop);
    setTouchPriority(std::min(touchPriority(), firstPriority(*row)));
    container()->addChild(row, 1, tag);
    showEmpty(false);
}

void RowList::showFromTop(const Node* row, float seconds) {
    setContentOffset({0, viewSize().height - row->position().y - _rowHeight}, seconds);
}

void RowList::append(Node* row, std::size_t most) {
    const bool isAtFoot = contentOffset().y >= 0;
    Node* rows = container();
    if (rows->children().size() >= most) rows->children().front()->removeFromParent();
    const float height = row->size().height;
    float whole = height;
    for (const Ref<Node>& other : rows->children()) {
        other->setPosition(other->position() + Point{0, height});
        whole += other->size().height;
    }
    row->setPosition(row->position().x, 0);
    rows->addChild(row, 1);
    showEmpty(false);
    setListHeight(std::max(whole, viewSize().height));
    if (isAtFoot) return;
    const float top = viewSize().height - container()->size().height;
    shiftContent({0, std::max(top - contentOffset().y, -height)});
}

// --- Cards

void RowList::shift(const Node* row, float way) {
    const float from = row->position().y;
    for (const Ref<Node>& other : container()->children())
        if (other->position().y >= from) other->setPosition(other->position() + Point{0, way});
}

void RowList::unfold(Node* row, Node* card, int cardTag, float height) {
    setListHeight(container()->size().height + height);
    shift(row, height);
    card->setPosition(0, -height);
    row->addChild(card, 1, cardTag);
    showFromTop(row);
}

void RowList::fold(Node* row, int cardTag, float height) {
    row->removeChildByTag(cardTag);
    shift(row, -height);
    setListHeight(container()->size().height - height);
    const float top = viewSize().height - container()->size().height;
    setContentOffset({0, std::max(top, std::min(0.0f, contentOffset().y + height))});
}

// --- What those inside ask

RowList* RowList::around(const Node* inside) {
    for (Node* node = inside ? inside->parent() : nullptr; node; node = node->parent())
        if (auto* list = dynamic_cast<RowList*>(node)) return list;
    return nullptr;
}
