/*
 * Fills the parts of list rows: faces with picture, name, number and note, buttons with colours
 * and costs, and bars for running jobs. A row first binds its named layout parts, then show()
 * writes the plain state, and showNumber() or an offer adjusts what show() left. The cost on a
 * button and the countdown of a job are children under fixed tags, so that a later call can find
 * and replace them. Time left drives both countdowns: a job's bar also renews the price on its
 * finish button, while countDown() only rewrites a label.
 */
#include "game/UI/Shared/Rows.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Popup.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Tags.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/UIhelper.h"
#include "game/GamePlatFun/GameProgressBar/GameProgressBar.h"
#include "game/UI/Shared/AskQuestion.h"
#include "game/UI/Shared/RowList.h"
#include "game/UI/Shared/TextColors.h"
#include "game/core/GameQenHelper.h"
#include "game/core/HelperX.h"
#include "game/rules/Prices.h"
#include "game/tables/Levels.h"

namespace {

std::string timeText(long seconds) { return UIhelper::sharedUIhelper()->getUitime(seconds); }

}  // namespace

void beside(Node* node, const Node* before, float gap) {
    if (!node || !before) return;
    // Box and position are used together, so both nodes must share a parent. A box from 100 to
    // 180, a gap of 10 and a node 40 wide with anchor 0.5 give x = 210, which puts its left edge
    // at 190.
    const Rect box = before->boundingBox();
    const float width = node->size().width * node->scaleX();
    node->setPosition(box.origin.x + box.size.width + gap + node->anchor().x * width, node->position().y);
}

// --- Buttons

namespace {

constexpr int kTagPicture = 1, kTagWord = 2;

const char* pictureOf(ButtonLook look) {
    switch (look) {
        case ButtonLook::Acts:
            return "green";
        case ButtonLook::Opens:
            return "blue";
        case ButtonLook::Pays:
            return "yellow";
        case ButtonLook::Ends:
            return "red";
        case ButtonLook::Waits:
            return "gray";
    }
    return "gray";
}

// Rows are filled again and again, so picture and word go by tag before new ones come, and the
// title returns to the middle that showCost() may have moved it from.
void clearPrice(ControlButton* button) {
    button->removeChildByTag(kTagPicture);
    button->removeChildByTag(kTagWord);
    button->setTitlePlace({0.5f, 0.5f});
}

// The picture of what is paid, how much of it, and a word above them.
void showCost(ControlButton* button, std::string_view picture, const std::string& amount,
              std::string_view word) {
    clearPrice(button);
    const Size size = button->size();
    const float line = word.empty() ? 0.5f : 0.34f;
    setCaption(button, amount);
    Ref<Sprite> paid = Sprite::create(picture);
    if (paid) {
        // Picture and amount are centred as one block with 6 points between them. On a button 200
        // wide without a word, half is 20 and the title's centre moves to 120. An amount 60 wide
        // then covers 90 to 150, and the picture, centred at 67, covers 50 to 84.
        const float side = word.empty() ? 34 : 28, half = (side + 6) / 2;
        paid->setFit({side, side});
        button->setTitlePlace({0.5f + half / size.width, line});
        // Measured after setCaption(), because the picture's place depends on the width of the new
        // amount.
        const Label& number = *button->titleLabel();
        const float title = number.size().width * number.scale();
        paid->setPosition(size.width / 2 - title / 2 - 3, size.height * line);
        button->addChild(paid, 1, kTagPicture);
    }
    if (word.empty()) return;
    Ref<Label> label = Label::create(word, "Helvetica-Bold", 19);
    label->fitWidth(size.width - 16);
    label->setPosition(size.width / 2, size.height * 0.72f);
    button->addChild(label, 1, kTagWord);
}

}  // namespace

void paint(ControlButton* button, ButtonLook look) {
    if (!button) return;
    const std::string name = std::string("button") + pictureOf(look);
    button->setBackground(name + "_normal.png", ControlButton::Normal);
    // Grey shows the same picture pressed or not, so a waiting button gives no sign of being
    // pushed.
    button->setBackground(name + (look == ButtonLook::Waits ? "_normal.png" : "_down.png"),
                          ControlButton::Highlighted);
}

void showPrice(ControlButton* button, int crystals, std::string_view word) {
    if (!button) return;
    paint(button, ButtonLook::Pays);
    showCost(button, "resourse_normal_gem.png", std::to_string(crystals), word);
}

// --- Rows

namespace {

// What a row does without has no name.
template <class Part>
void bindAs(LayoutBinder& layout, std::string_view name, Member<Part>& member) {
    if (!name.empty()) layout.member(name, member);
}

}  // namespace

void RowFace::bind(LayoutBinder& layout, const Names& names) {
    bindAs(layout, names.picture, picture);
    bindAs(layout, names.title, title);
    bindAs(layout, names.number, number);
    bindAs(layout, names.note, note);
    bindAs(layout, names.button, button);
}

// Call it before showNumber() and the offers: it resets the title's fit and overwrites the note,
// which would wipe out a reason that offer() wrote there. An empty icon leaves the picture as it
// was.
void RowFace::show(const Thing& thing, std::string_view text) {
    if (!thing.icon.empty()) picture->setFrame(thing.icon);
    title->setText(thing.name);
    if (const float column = note->dimensions().width; column > 0) title->fitWidth(column);
    note->setText(text);
    note->setColor(textColor::kQuiet);
}

void RowFace::showNumber(std::string_view text, Label* caption) {
    constexpr float kLine = 310, kGap = 10, kCaptionGap = 4;
    number->setText(text);
    // What follows the name is taken off the line first. A number 50 wide leaves the name 250 of
    // 310; with a caption 40 wide it is 310 - 104 = 206.
    const float behind = kGap + number->size().width + (caption ? caption->size().width + kCaptionGap : 0);
    title->fitWidth(kLine - behind);
    // The name must have its final width by now, and the caption its place before the number is
    // measured from it.
    if (caption) beside(caption, title.get(), kGap);
    beside(number.get(), caption ? caption : title.get(), caption ? kCaptionGap : kGap);
}

// An earlier cost is cleared first, since the same button may have shown one. The note changes
// only when something is missing; otherwise the text from show() stays.
void RowFace::offer(std::string_view key, const Needs& needs) {
    if (button) clearPrice(button);
    setCaption(button, gameText(key));
    const std::string reason = missing(needs);
    paint(button, reason.empty() ? ButtonLook::Acts : ButtonLook::Waits);
    if (reason.empty()) return;
    note->setText(reason);
    note->setColor(textColor::kMissing);
}

void RowFace::offerFor(int crystals, std::string_view key) {
    showPrice(button, crystals, key.empty() ? std::string() : gameText(key));
}

void RowFace::offerFor(const Reward& taken, std::string_view key, const Needs& needs) {
    offer(key, needs);
    // Comes after offer(), which would clear the cost again. The amount replaces the caption, the
    // key's text moves above it, and the button keeps the green or grey that offer() chose.
    showCost(button.get(), thingOf(taken).icon, GameQenHelper::getUINumber(taken.amount), gameText(key));
}

// --- Jobs

namespace {

// Bar, countdown and price of a job are one value.
class JobBar : public GameProgressBar {
public:
    static Ref<JobBar> create(std::string_view filling, ControlButton* finish, const std::string& word,
                              int unpaid) {
        Ref<JobBar> bar = make<JobBar>();
        bar->_finish = finish;
        bar->_word = word;
        bar->_unpaid = unpaid;
        bar->build(filling, "", "Helvetica-Bold", 20);
        return bar;
    }

protected:
    void showState() override {
        GameProgressBar::showState();
        // The unpaid seconds come off before the price is worked out: with 300 left and 60 unpaid,
        // 240 are charged.
        showPrice(_finish.get(), price::finishNow(static_cast<int>(secondsLeft()) - _unpaid), _word);
    }

private:
    Ref<ControlButton> _finish;
    std::string _word;
    int _unpaid = 0;
};

}  // namespace

void RowJob::bind(LayoutBinder& layout, const Names& names) {
    _word = names.word;
    // Only a view is kept, so the text behind it must outlive this job; the word above is copied.
    _filling = names.filling;
    bindAs(layout, names.bar, bar);
    bindAs(layout, names.waiting, waiting);
    bindAs(layout, names.finish, finish);
    bindAs(layout, names.quit, quit);
}

// A running job shows bar, finish and quit; a waiting one shows the word and quit; without a job
// all four are hidden. Set format and unpaid before the call, as they are handed to the countdown
// here.
void RowJob::show(bool isThere, int seconds, int secondsLeft) {
    const bool runs = isThere && secondsLeft > 0;
    showWhen(runs, {bar, finish});
    showWhen(isThere, {quit});
    showWhen(isThere && !runs, {waiting});
    finish->setEnabled(runs);
    Point place = bar->position();
    Node* row = bar->parent();
    // The countdown hangs on the row's layout host, not beside the bar, so the bar's position is
    // carried up through each parent between them. Without a host above the bar no countdown is
    // made.
    for (; row && !dynamic_cast<LayoutHost*>(row); row = row->parent()) place = row->toParent().apply(place);
    if (!row) return;
    // Done before the check below, so that a job which has ended or now waits loses its old
    // countdown too.
    row->removeChildByTag(GameProgressBar::kTagCountdown);
    if (!runs) return;
    Ref<JobBar> countdown =
        JobBar::create(_filling, finish.get(), _word.empty() ? "" : gameText(_word), unpaid);
    // Keeps the elapsed time from going below zero: a total of 60 with 90 left counts as 90, with
    // 0 elapsed.
    seconds = std::max(seconds, secondsLeft);
    countdown->refreshProgress(seconds - secondsLeft, 0, seconds, true, false, format);
    countdown->setPosition(place);
    countdown->setScale(bar->scale());
    row->addChild(countdown, 100, GameProgressBar::kTagCountdown);
    countdown->startProgress();
}

// --- Small steps

Node* screenAround(Node* inside) {
    if (Node* screen = RowList::screenOf(inside)) return screen;
    Node* screen = inside;
    // Climbs until the parent is the main scene. In a tree without that tag it stops just below
    // the root, so the root itself is not taken for a screen.
    while (screen && screen->ancestor(2) && screen->parent()->tag() != kTagMainScene)
        screen = screen->parent();
    return screen;
}

void askToFinish(Node* inside, int selectNo, int secondsLeft, int tag, int number) {
    // A job whose time has already run out is priced as zero seconds, not as a negative time.
    const int price = price::finishNow(std::max(0, secondsLeft));
    askQuestion(screenAround(inside), selectNo, gameText("speedUp", price), {.z = 99, .tag = tag},
                {.m_iSelectArg = number});
}

namespace {

// Stands in the label whose text it writes.
class Countdown : public Node {
public:
    static constexpr int kTag = 1;

    // A moment rather than a counter, so late or skipped ticks do not make the text drift.
    long long endsAt = 0;
    std::string format;

    void tick(float) {
        auto* label = dynamic_cast<Label*>(parent());
        const long long left = endsAt - clock::now();
        if (label) label->setText(left > 0 ? formatText(format, timeText(static_cast<long>(left))) : "");
        // At the end the label is emptied and the timer stops; the node stays until countDown() is
        // called for this label again.
        if (left <= 0) unschedule(&Countdown::tick);
    }
};

}  // namespace

void countDown(Label* place, int secondsLeft, std::string_view format) {
    if (!place) return;
    // Two countdowns on one label would overwrite each other's text.
    place->removeChildByTag(Countdown::kTag);
    auto countdown = make<Countdown>();
    countdown->endsAt = clock::now() + secondsLeft;
    countdown->format = format;
    place->addChild(countdown, 0, Countdown::kTag);
    countdown->schedule(&Countdown::tick, 1);
    // Writes the text at once instead of a second later. It needs the label as parent and the
    // timer already set, so that with no time left it can stop that timer straight away.
    countdown->tick(0);
}
