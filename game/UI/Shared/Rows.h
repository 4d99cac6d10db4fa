#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/ControlButton.h"
#include "engine/widget/ControlSlider.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/GameplayerOne/Thing.h"
#include "game/rules/Needs.h"

// What lists of things share: rows, their cards, and the dialogs in which one orders. The layouts of the rows
// are `like="Row"`, those of the dialogs `like="OrderPanel"`; their members go by the names that the
// attributes give them.

// --- Buttons: green acts, blue opens, yellow costs crystals, red ends, grey waits for something.

enum class ButtonLook { Acts, Opens, Pays, Ends, Waits };
void paint(ControlButton* button, ButtonLook look);
// Yellow, with the price; a word stands over it.
void showPrice(ControlButton* button, int crystals, std::string_view word = {});

// --- Rows

// The face of a row: a picture, a name with a number behind it, a note, and one button.
//
//     _face.bind(layout, {.picture = "Boxlogo", .title = "BoxUame", .note = "BoxTime", .button = "_buy"});
//     _face.show(item, item.description);
//     _face.offer("build", building.needs);
struct RowFace {
    struct Names {
        std::string_view picture, title, number{}, note{}, button{};
    };
    void bind(LayoutBinder& layout, const Names& names);

    void show(const Thing& thing, std::string_view note);
    void showNumber(std::string_view text);  // after show()
    // What the button does. While something is missing it is grey, and the note tells what; a tap on it goes
    // the usual way and is refused with the reason.
    void offer(std::string_view key, const Needs& needs = {});
    void offerFor(int crystals, std::string_view key = {});

    Member<Sprite> picture;
    Member<Label> title, number, note;
    Member<ControlButton> button;
};

// The job of a row, from the layout part RowJob: while it runs, its countdown with the price of finishing it
// now, which follows the time left; while it waits, a word in their place.
struct RowJob {
    struct Names {
        std::string_view bar = "BoxProgressbg", waiting = "_Boxnotice", finish = "BoxAcceleratedate",
                         quit = "Boxquit";
        std::string_view word{};  // a key: what the price is for
        std::string_view filling = "ty_80.png";
    };
    void bind(LayoutBinder& layout, const Names& names);
    void bind(LayoutBinder& layout) { bind(layout, Names{}); }
    void show(bool isThere, int seconds, int secondsLeft);  // none left: it waits

    std::string format = "%s";  // of the time left
    int unpaid = 0;             // seconds of it that cost nothing
    Member<Sprite> bar;
    Member<Label> waiting;
    Member<ControlButton> finish, quit;

private:
    std::string _word;
    std::string_view _filling;
};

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
    // What it shows is chosen before. Nothing keeps the row closed.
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
    void show(const Needs& needs);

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
class ThingInfo : public GameBaseUINode {
public:
    static constexpr int kTag = 9902;
    static void open(Node* inside, const Thing& thing, const Needs& needs = {});

    void bind(LayoutBinder& layout) override;
    void close(Node* sender, int event);

private:
    void show(const Thing& thing, const Needs& needs);

    RowFace _face;
    NeedList _needs;
    Member<Node> _needLines;
    Member<NineSlice> _plate;
};

// --- Small steps

// The screen around a node: the one of its list, else the highest below the game scene.
Node* screenAround(Node* inside);

// Whether to finish a job at once, which costs a crystal for each minute that it has begun. "Yes" does what
// the question's number says, for the building or technology that the job belongs to.
void askToFinish(Node* inside, int selectNo, int secondsLeft, int tag, int number = 0);

// A text that counts a time down, every second.
void countDown(Label* place, int secondsLeft, std::string_view format = "%s");

// A node behind another, so many points further to the right, on the same height.
void beside(Node* node, const Node* before, float gap = 10);
