/*
 * Plays the game by chance for a given time and stops at the first sign that it no longer works. A
 * round makes forty random moves, testing twice on its way whether buttons and a tab still answer,
 * then looks for blocks, saves a picture and taps its way back to the port. The checks answer with
 * a few words that name the trouble, or with an empty text when there is none or when the screen
 * cannot be judged just now. The first trouble goes to tell, which prints it and ends the run with
 * false. Moves and checks start from the same fresh list of reachable controls, since a tap may
 * change the whole screen.
 */
#include "app/finger/Restless.h"

#include <algorithm>
#include <cstdio>
#include <filesystem>
#include <iterator>
#include <random>
#include <typeinfo>

#include "app/Highlights.h"
#include "app/Reach.h"
#include "engine/base/Text.h"
#include "engine/widget/EditBox.h"
#include "game/UI/Main/MenuBar.h"
#include "game/UI/Shared/RowList.h"
#include "game/UI/Shared/SceneTags.h"

namespace {

using Controls = std::vector<Ref<Control>>;

// What a finger can reach: nothing behind a screen or a popup, or cut away by a list.
void collect(Node& tree, Controls& found) {
    // A hidden node ends the walk here, before the curtain test, so a popup that is not shown does
    // not wipe out the controls behind it.
    if (!tree.isVisible()) return;
    // Parents come before children and earlier siblings before later ones, so this drops what was
    // gathered from behind the curtain. The curtain itself is added further down, as a control
    // that can be tapped too.
    if (isCurtain(tree)) found.clear();
    const Point middle = middleOf(tree);
    auto* control = dynamic_cast<Control*>(&tree);
    bool isThere = control && Rect{{}, Director::sharedDirector()->windowSize()}.contains(middle);
    // One ancestor that cuts the middle away is enough: a row scrolled out of its list is left out
    // even if half of it still shows.
    for (const Node* around = tree.parent(); isThere && around; around = around->parent())
        isThere = !around->clipsAway(middle);
    if (isThere) found.emplace_back(control);
    for (const Ref<Node>& child : tree.children()) collect(*child, found);
}

class RestlessFinger {
public:
    RestlessFinger(Walker& walker, unsigned seed) : _walker(walker), _random(seed) {
        // Seed 7 gives restless-7.png and restless-7.log in the temporary folder. A second run
        // with the same seed writes over both.
        const std::string name = std::filesystem::temp_directory_path() / formatText("restless-%d", seed);
        _picture = name + ".png";
        _log = std::fopen((name + ".log").c_str(), "w");
        std::printf("seed %u, log %s.log\n", seed, name.c_str());
        std::fflush(stdout);
    }
    ~RestlessFinger() {
        if (_log) std::fclose(_log);
    }

    // The clock is read only between rounds, so a run goes on past its time until the round is
    // done. With zero seconds there is no round, and the answer is true.
    bool play(double seconds) {
        const auto end = std::chrono::steady_clock::now() + std::chrono::duration<double>(seconds);
        int taps = 0, ways = 0;
        while (std::chrono::steady_clock::now() < end) {
            for (int i = 0; i < 40; ++i, ++taps) {
                // Moves 0 and 20 of a round come after this check. It taps and presses for itself,
                // which the count of touches leaves out.
                const std::string deaf = i % 20 == 0 ? deafOnes() : "";
                if (!deaf.empty()) return tell(deaf);
                act();
            }
            // This comes before the way home, because findHome would tap the screen with the block
            // away.
            if (const std::string block = blockOnTheWay(); !block.empty()) return tell(block);
            if (!_walker.save(_picture)) return tell("no picture");  // all of it is drawn now and then
            const std::string trouble = findHome();
            if (!trouble.empty()) return tell(trouble);
            ++ways;
        }
        std::printf("%d touches, %d ways back to the port\n", taps, ways);
        return true;
    }

private:
    // Gives 0 to sides - 1. Zero sides would divide by zero, so callers make sure that a list is
    // not empty before they choose from it.
    int dice(int sides) { return static_cast<int>(_random() % static_cast<unsigned>(sides)); }
    Point anywhere() {
        const Size window = Director::sharedDirector()->windowSize();
        // The braces fix the order, x before y, so a seed's numbers are spent in the same way
        // whatever the compiler.
        return {static_cast<float>(dice(static_cast<int>(window.width))),
                static_cast<float>(dice(static_cast<int>(window.height)))};
    }
    static Controls reachable() {
        Controls found;
        if (Scene* scene = Director::sharedDirector()->runningScene()) collect(*scene, found);
        return found;
    }
    void note(const std::string& line) {
        if (!_log) return;
        std::fprintf(_log, "%s\n", line.c_str());
        // Flushed line by line, so the log still ends with the last move if the game crashes in
        // it.
        std::fflush(_log);
    }
    bool tell(const std::string& trouble) {
        std::printf("TROUBLE: %s; see %s\n", trouble.c_str(), _picture.c_str());
        tellHolders();
        // The picture is saved for its own sake. The answer is false whether that succeeds or not,
        // which lets play return it directly.
        return _walker.save(_picture) && false;
    }

    // Who takes a tap at the place of the last one.
    void tellHolders() {
        TouchDispatcher* touches = TouchDispatcher::sharedTouchDispatcher();
        // The holders can only be asked while the finger is down, so a new touch is begun, given a
        // moment, and cancelled instead of ended once they are printed.
        touches->began(0, _tapped);
        Walker::wait(0.02f);
        for (const Ref<Node>& node : touches->holders(0)) {
            std::printf("  %.0f %.0f is held by", _tapped.x, _tapped.y);
            // From the holder up to the root, with class names as typeid gives them, so that a
            // nameless node can be found by its parents.
            for (const Node* around = node.get(); around; around = around->parent())
                std::printf(" %s/%d", typeid(*around).name(), around->tag());
            std::puts("");
        }
        touches->cancelled(0);
    }

    void tap(const Control& control) {
        // A curtain covers the window, and its middle would be the same place each time, so it is
        // tapped anywhere.
        const Point place = isCurtain(control) ? anywhere() : middleOf(control);
        _tapped = place;
        // Noted before the press: if the press brings the game down, the log already tells which
        // control it was.
        note(formatText("tap %.0f %.0f %s %s", place.x, place.y, control.tapName(), wordsOf(control)));
        Walker::press(place);
    }
    void act() {
        const Controls controls = reachable();
        // One time in four, or when nothing is reachable, the place is any point of the window.
        // The empty list is tested first, which keeps dice from being called with zero.
        const Point from =
            controls.empty() || dice(4) == 0 ? anywhere() : middleOf(*controls[dice(controls.size())]);
        // Of twelve equal chances two are drags, one each goes to typing, waiting, a bare touch
        // and settling, and the six left over tap a control.
        switch (dice(12)) {
            case 0:
            case 1: {
                const Point to = anywhere();
                note(formatText("drag %.0f %.0f to %.0f %.0f", from.x, from.y, to.x, to.y));
                // Walker::drag gets the way to go, not the place to end: from 100, 500 to 400, 500
                // is handed on as 300, 0.
                return Walker::drag(from, to - from);
            }
            case 2:
                return write();
            case 3:
                return Walker::wait(static_cast<float>(dice(200)) / 100);
            case 4:
                note(formatText("touch %.0f %.0f", from.x, from.y));
                return Walker::press(from);
            case 5:
                return static_cast<void>(Walker::settle());
            default:
                if (!controls.empty()) tap(*controls[dice(controls.size())]);
        }
    }
    void write() {
        // Texts that a field may stumble over: letters of several bytes, a number too large for 32
        // bits, signs that could be taken for separators, and a lone blank.
        static constexpr const char* kTexts[] = {"7", "Anne", "海狼", "99999999999", "a|b*c&d", " "};
        EditBox* box = EditBox::edited();
        if (!box) return;
        const char* text = kTexts[dice(std::size(kTexts))];
        note(formatText("type %s", text));
        box->insert(text);
        if (dice(2)) box->pressReturn();
    }

    // The menu of the port, the island and the sea can be touched.
    static bool isHome() {
        const MainMapLayer_all* game = Walker::game();
        const Node* menu = game ? game->menuBar() : nullptr;
        // It is not enough that the menu exists. Under a popup reachable has dropped its buttons,
        // so none of the controls leads up to it and this is not home.
        for (const Ref<Control>& control : reachable())
            for (const Node* around = control.get(); around && menu; around = around->parent())
                if (around == menu) return true;
        return false;
    }
    static bool isLocked() {
        const MainMapLayer_all* game = Walker::game();
        const Node* lock = game ? game->getChildByTag(kLockTagSwitch) : nullptr;
        // The two locks are read differently: the net lock counts as soon as it is there, the
        // switch lock only while it has children.
        return game && (game->getChildByTag(kLockTagNet) || (lock && !lock->children().empty()));
    }

    // Once the screen stands. What is there for a moment only, is no trouble.
    static std::string blockOnTheWay() {
        // An unsettled or locked screen gets no verdict here. If it stays so, findHome comes next
        // and reports it by its own words.
        if (!Walker::settle() || isLocked()) return {};
        const std::vector<std::string> blocks = stumblingBlocks();
        return blocks.empty() ? "" : blocks.front();
    }

    // Whether the screen still works: a row of its list takes a press, another button too, and a tab changes.
    std::string deafOnes() {
        if (!Walker::settle() || isLocked()) return {};
        auto isInList = [](const Control& control) { return RowList::around(&control) != nullptr; };
        // One button in a list and one outside it are tried, each chosen by chance. Where there is
        // none of a kind, anyOf gives an empty Ref and that half is passed over.
        for (bool inList : {true, false}) {
            Ref<Control> control = anyOf([&](const Control& one) { return isInList(one) == inList; });
            if (control && !hears(*control)) return nameOf(*control) + " hears no press";
        }
        Ref<Control> chosen = anyOf([](const Control& one) { return one.isHighlighted(); });
        // Without a highlighted button there is nothing to compare with, so no tab is found and
        // the check ends well.
        Ref<Control> other = anyOf([&](const Control& one) { return chosen && isTabBeside(one, *chosen); });
        if (!other) return {};
        tap(*other);
        // A tab also passes when it is no longer free, for instance because its tap opened a popup
        // over it.
        const bool changes = Walker::waitFor([&] { return other->isHighlighted() || !isFree(*other); });
        return changes ? "" : nameOf(*other) + " is a tab that does not change";
    }
    static bool isTabBeside(const Control& one, const Control& chosen) {
        // Tabs are told from other buttons by shape alone: same parent, same size, same height on
        // the screen. Buttons one below the other differ in y and do not count.
        return one.parent() == chosen.parent() && one.size() == chosen.size() && !one.isHighlighted() &&
               one.position().y == chosen.position().y;
    }
    // Nothing else would take the touch.
    static bool takesTaps(const Control& control) {
        const Point middle = middleOf(control);
        return !isCurtain(control) && control.hasTargets() && showsAt(control, middle) &&
               takerAt(middle, control) == &control;
    }
    static bool isFree(const Control& control) {
        const Controls there = reachable();
        // The control is looked up in a list made just now, so one that has left the screen or
        // lies behind a popup is not free.
        return std::find(there.begin(), there.end(), &control) != there.end() && takesTaps(control);
    }
    Ref<Control> anyOf(const std::function<bool(const Control&)>& isWanted) {
        Controls found = reachable();
        std::erase_if(found, [&](const Ref<Control>& one) {
            // Only a ControlButton passes. The cast to a reference in hears relies on this and
            // would throw for another kind of control.
            return !dynamic_cast<ControlButton*>(one.get()) || !isWanted(*one) || !takesTaps(*one);
        });
        return found.empty() ? Ref<Control>() : found[dice(static_cast<int>(found.size()))];
    }
    // A list that has just changed passes over taps, but only for a moment. The finger is taken away again.
    bool hears(Control& control) {
        constexpr int kTries = 3;
        TouchDispatcher* touches = TouchDispatcher::sharedTouchDispatcher();
        for (int i = 0; i < kTries; ++i) {
            // No longer free means that the press can't be judged, which counts as heard. Only
            // three unheard presses on a free button make it deaf.
            if (!isFree(control) || isLocked()) return true;  // the screen has changed meanwhile
            touches->began(0, _tapped = middleOf(control));
            Walker::wait(0.01f);
            // A button that has left the running scene under the press has plainly reacted, so it
            // need not look pushed.
            const bool isHeard = !control.isRunning() || dynamic_cast<ControlButton&>(control).isPushed();
            touches->cancelled(0);
            Walker::wait(0.01f);
            if (isHeard) return true;
            Walker::settle();
        }
        return false;
    }

    static bool isGuided() { return Walker::game() && guideStepOf(*Walker::game()) < guide::kOver; }
    // Whoever taps where the guide points comes to the next step, whatever he has done before.
    static bool isLedOn() {
        // Needs a game, so it is called only after isGuided has said yes. The step is kept from
        // the start, and each poll taps the highlight again until the step differs.
        const int step = guideStepOf(*Walker::game());
        return Walker::waitFor([step] {
            MainMapLayer_all* game = Walker::game();
            if (game && guideStepOf(*game) != step) return true;
            if (const std::optional<Point> spot = game ? highlight(*game) : std::nullopt)
                Walker::press(*spot);
            return false;
        });
    }

    // Mostly by what leads out of a screen, else by anything. What stood in the way, if anything did.
    std::string findHome() {
        constexpr int kTries = 60;
        note("home");
        for (int tries = 0; tries < kTries; ++tries) {
            // The order matters: requests, locks and scene changes must be over before the
            // controls are read, or a passing state would be taken for a screen without a way out.
            if (!Walker::settle()) return "a request without an end";
            if (!Walker::waitFor([] { return !isLocked(); })) return "a lock that stays";
            if (!Walker::waitFor([] { return Walker::home() || Walker::game(); }))
                return "a scene without an end";
            // For a guided player one step forward is enough, and the port need not be reached,
            // since the guide decides where he may tap.
            if (isGuided()) return isLedOn() ? "" : "a guide who does not lead on";
            if (isHome()) return {};
            const Controls controls = reachable();
            if (controls.empty()) continue;
            const bool isAtStart =
                std::any_of(controls.begin(), controls.end(),
                            [](const Ref<Control>& control) { return control->tapName() == "LoginButton"; });
            if (isAtStart && Walker::enterPort()) continue;
            Controls ways;
            std::copy_if(controls.begin(), controls.end(), std::back_inserter(ways),
                         [](const Ref<Control>& control) { return leadsOut(*control); });
            // Tries 0 and 1 of each three take a way out when there is one, the third takes
            // anything. This gets past screens whose way out is not known by name or place.
            const Controls& chosen = tries % 3 < 2 && !ways.empty() ? ways : controls;
            tap(*chosen[dice(static_cast<int>(chosen.size()))]);
        }
        return "a screen that cannot be left";
    }
    // By its name, or by its place in the upper right corner.
    static bool leadsOut(const Control& control) {
        if (isCurtain(control) || control.tapName() == "onButtonRight")
            return false;  // that one is a frame's ornament
        // The first letters are left off so that both cases match: "lose" is found in "onClose" as
        // well as in "closeButton".
        for (const char* word : {"lose", "Back", "uit", "ancel", "ErrButton"})
            if (control.tapName().find(word) != std::string::npos) return true;
        const Size window = Director::sharedDirector()->windowSize();
        // Measured from the control's middle: 40 left of the corner and 40 below it is about 57
        // away and counts, 60 and 60 is about 85 and does not.
        return distance(middleOf(control), {window.width, window.height}) < 80;
    }

    // Only borrowed: the walker must outlive the finger.
    Walker& _walker;
    std::mt19937 _random;
    // Set by tap and hears, not by drags or bare touches, so tellHolders may look at an older
    // place than the last move in the log.
    Point _tapped;
    std::string _picture;
    // Null when the file could not be opened. The run then goes on without a log.
    std::FILE* _log = nullptr;
};

}  // namespace

bool playRestlessly(Walker& walker, double seconds, unsigned seed) {
    return RestlessFinger(walker, seed).play(seconds);
}
