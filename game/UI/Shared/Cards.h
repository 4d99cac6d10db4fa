#pragma once

#include <functional>
#include <initializer_list>
#include <string_view>
#include <vector>

#include "engine/widget/ControlSlider.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Shared/ReplyListener.h"
#include "game/UI/Shared/Rows.h"

// What unfolds below a row or opens over its list: needs, the dialogs in which one orders, whose layouts are
// `like="OrderPanel"`, and things in full.

// A row that unfolds a card below itself: under its own tag and 1000.
class UnfoldingRow : public GameBaseUINode {
public:
    virtual float cardHeight() const { return 668; }

    bool isOpen() const { return getChildByTag(cardTag()) != nullptr; }
    Node* card() const { return getChildByTag(cardTag()); }
    // Opens it, or closes it again. Without its arrow a row has nothing to unfold.
    void Boxlist(Node* sender, int event);
    void unfold();
    void fold();

protected:
    // What it shows is chosen before. Nothing: the row stays closed.
    virtual Ref<Node> makeCard() = 0;
    void bindArrow(LayoutBinder& layout, std::string_view name) { layout.member(name, _arrow); }
    Node* arrow() const { return _arrow.get(); }

private:
    int cardTag() const { return tag() + 1000; }

    Member<Sprite> _arrow;
};

// --- Needs and orders

// What something takes, a line for each need: its name, how much, how much the player has, and whether that
// is enough. The lines of a layout (the part NeedLine) take the needs in their order; lines that are left
// over hide.
//
//     _needs.bind(layout, {"metal", "oil"});  // sort_metal, metal_requirement, metal_quantity, metal_flag
//     _needs.show(building.needs);
class NeedList {
public:
    void bind(LayoutBinder& layout, std::initializer_list<std::string_view> names);
    // What runs has been paid: none of it is short.
    void show(const Needs& needs, bool arePaid = false);

private:
    struct Line {
        Member<Label> name, requirement, quantity;
        Member<Sprite> flag;
    };
    std::vector<Line> _lines;
};

// The dialog in which one chooses how many of a thing to order: a slider from 1 to what the player can pay,
// what that takes, and how long.
class OrderDialog : public GameBaseUINode {
public:
    static constexpr int kTag = 666;  // on its card

    void onNodeLoaded() override;

    virtual void refreshParameter();  // after a change of the player, too
    void refreshParameter_slider();   // the count alone has changed
    void valueChanged(Node* sender, int event);
    void fewer(Node* sender, int event);
    void more(Node* sender, int event);

    int orderCount = 1;

protected:
    struct Order {
        Needs needs;
        int seconds = 0;
        int most = 1;  // that the player can pay
    };
    // So many pieces of what the dialog stands for.
    virtual Order order(int count) const = 0;
    void bindOrder(LayoutBinder& layout, std::initializer_list<std::string_view> needs, std::string_view time,
                   std::string_view button);
    void choose(int count);

private:
    NeedList _needs;
    Member<ControlButton> _orderButton;
    Member<Label> _count, _time;
    Member<Node> _sliderPlace;
    Ref<ControlSlider> _slider;
};

// The whole text of a thing, and what it asks for. A tap anywhere closes it.
class ThingInfo : public GameBaseUINode, public ReplyListener {
public:
    static constexpr int kTag = 9902;
    struct Text {
        Thing thing;
        Needs needs;
    };
    // Asked again whenever the player has changed.
    static void open(Node* inside, std::function<Text()> tell);

    void bind(LayoutBinder& layout) override;
    void playerChanged(const ServerReply& reply) override;
    void close(Node* sender, int event);

private:
    void show();

    std::function<Text()> _tell;
    RowFace _face;
    NeedList _needs;
    Member<Node> _needLines;
    Member<NineSlice> _plate;
};
