#pragma once

#include <string>
#include <string_view>

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/GameplayerOne/Thing.h"
#include "game/rules/Needs.h"
#include "game/rules/Rewards.h"

// What lists of things share: the faces of rows, their jobs and buttons. Their layouts are `like="Row"`; the
// members go by the names that the attributes give them.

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
    // After show(): behind the name, or behind a caption that follows it. The name gives way, so that all end
    // before the price of a running job.
    void showNumber(std::string_view text, Label* caption = nullptr);
    // What the button does. While something is missing it is grey, and the note tells what; a tap on it goes
    // the usual way and is refused with the reason.
    void offer(std::string_view key, const Needs& needs = {});
    void offerFor(int crystals, std::string_view key = {});
    // The same for something else than crystals, which is taken at the first tap.
    void offerFor(const Reward& taken, std::string_view key, const Needs& needs);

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
