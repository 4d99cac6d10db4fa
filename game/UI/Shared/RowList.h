#pragma once

#include <functional>
#include <vector>

#include "engine/draw/Label.h"
#include "engine/widget/ScrollView.h"
#include "game/GameCCBI/GameCCBIHelper.h"

// A list of rows, as some forty screens show one: they stand below one another, the first on top, and may
// have a card that unfolds below them.
//
//     _orders = RowList::create({{5, 55}, {630, height}}, 105);
//     addChild(_orders, 31, kTagOrders);
//     _orders->fill(20, [this](int index) {
//         if (Box1* row = _orders->add<Box1>("Box1.ccbi", index, 1001 + index)) row->show(index + 1);
//     });
//
// A finger that moves the list presses nothing in it, so rows need not ask. What stands in a list, however
// deep, finds its screen by it:
//
//     showNotice(RowList::screenOf(this), ...);
//
// It takes touches no later than its rows do. Where the ground of its screen takes them before 0, so must the
// list: setTouchPriority().
class RowList : public ScrollView {
public:
    // The window through which the rows are seen, on the list's screen, and how far apart they stand.
    static Ref<RowList> create(Rect window, float rowHeight, int containerTag = -1);

    // Takes the rows away and makes room for new ones. The first shows at the top, or what the player was
    // looking at stays where it is.
    enum class Shows { Top, SamePlace };
    void makeRoom(float height, Shows shows = Shows::Top);
    // The same for so many rows, which `addRow` adds: at once, or one each time the interval is over, so that
    // a long list keeps no frame waiting.
    void fill(int count, std::function<void(int index)> addRow, float interval = 0);
    // The same at once for a list that has changed: the player goes on looking at the same place, and the
    // rows that were unfolded are so again, found by their tags. Where rows have changed places, a tap that
    // comes at once was meant for another one: it presses nothing.
    void refill(int count, const std::function<void(int index)>& addRow);
    void fill(Shows shows, int count, const std::function<void(int index)>& addRow);  // one of the two
    // The same care for taps where the rows are placed by hand.
    void change(const std::function<void()>& fillAnew);
    void stopFilling();  // the rows that are still to come don't

    // The tag of a row that shows this. In a list that changes by itself each row has its own from what it
    // shows and not from its place: then a tap that was meant for another one is known.
    static int tagOf(std::string_view shown);

    // What it says, once it has been filled, while it has no rows: what would be there, and how to get it.
    // Nothing, an empty key, as long as the server has not told whether there are any.
    void sayWhenEmpty(std::string_view key);

    // A row of this layout, in its place. Fill it in afterwards. Nothing when there is no such layout.
    template <class Row>
    Row* add(std::string_view layout, int index, int tag) {
        Ref<Row> row = loadLayout<Row>(layout, this);
        if (row) place(row, static_cast<float>(index + 1) * _rowHeight, tag);
        return row;
    }
    // Anything, its lower edge so far below the list's top. How far from the left it stands is its layout's
    // matter.
    void place(Node* row, float fromTop, int tag);
    // The rows of this class, from the first to the last added.
    template <class Row>
    std::vector<Ref<Row>> rows() const {
        std::vector<Ref<Row>> found;
        for (const Ref<Node>& node : container()->children())
            if (auto* row = dynamic_cast<Row*>(node.get())) found.emplace_back(row);
        return found;
    }
    // Brings a row to the window's top.
    void showFromTop(const Node* row, float seconds = 0);

    // A row of any height at the foot, as conversations grow; when there are more than so many, the oldest
    // goes. Who looks at the foot sees the new one, who reads further up keeps his place. While the rows do
    // not fill the window they stand at its foot. It begins with makeRoom(viewSize().height).
    void append(Node* row, std::size_t most);

    // The card hangs below its row, which comes to the window's top; the rows below make room. Several may be
    // open at once.
    void unfold(Node* row, Node* card, int cardTag, float height);
    void fold(Node* row, int cardTag, float height);

    bool onTouchBegan(Touch* touch) override;
    // A moment ago. Taps on what belongs to all rows are then not meant for it, either.
    bool hasMoved() const { return _hasMoved; }

    // The list around a node, and the screen that it stands on.
    static RowList* around(const Node* inside);
    template <class Screen = Node>
    static Screen* screenOf(const Node* inside) {
        RowList* list = around(inside);
        return list ? list->ancestorAs<Screen>(1) : nullptr;
    }

private:
    void addAnew(int count, const std::function<void(int)>& addRow);
    static void addRows(int count, const std::function<void(int)>& addRow);
    void addNext(float elapsed);
    void setListHeight(float height);
    float passed() const;  // of the list, above the window's top
    void showPassed(float passed);
    void shift(const Node* row, float way);  // it and all above it
    void showEmpty(bool isEmpty);
    void settle(float) { _hasMoved = false; }

    Ref<Label> _empty;
    float _rowHeight = 0;
    float _height = 0;  // without the cards that are open, below which later rows come
    int _added = 0, _wanted = 0;
    bool _hasMoved = false;
    std::function<void(int)> _addRow;
};
