/*
 * Keeps one line of text, shows as much of it as fits, and runs the editing, which one box at a
 * time can have. beginEditing ends the editing of another box, takes editedBox, sets a guard on
 * the touches and starts the caret; stopEditing undoes this for finish, onExit and the destructor.
 * Changes to the text or its look go through refresh, which rebuilds the label, and typed ones
 * then reach the delegate through changed.
 */
#include "engine/widget/EditBox.h"

#include <algorithm>
#include <cmath>

#include "engine/base/Text.h"
#include "engine/draw/Font.h"
#include "engine/draw/Renderer.h"
#include "engine/input/TouchDispatcher.h"
#include "engine/widget/ScrollView.h"

namespace engine {

namespace {

constexpr float kMargin = 10;
constexpr float kBlinkSeconds = 1;
constexpr Color kPlaceholderColor{0x94, 0xDA, 0xFF};
constexpr int kPlaceholderOpacity = 130;

// Does not keep the box alive; the destructor clears it through stopEditing.
EditBox* editedBox = nullptr;

bool isInList(const Node* node) {
    while (node && !dynamic_cast<const ScrollView*>(node)) node = node->parent();
    return node != nullptr;
}

}  // namespace

EditBox::EditBox() : label_(Label::create()), background_(NineSlice::create()) {
    setPassesOpacity(true);
    label_->setAnchor(0, 0.5f);
    addChild(background_, -1);
    addChild(label_, 0);
}

Ref<EditBox> EditBox::create(Size size, std::string_view backgroundFrame) {
    auto box = make<EditBox>();
    if (!backgroundFrame.empty()) box->setBackground(backgroundFrame);
    box->setSize(size);
    return box;
}

EditBox::~EditBox() {
    if (isEditing()) stopEditing();
}

// --- The text and how it shows

void EditBox::setText(std::string_view text) {
    text_ = text;
    refresh();
}

void EditBox::setPlaceholder(std::string_view text) {
    placeholder_ = text;
    refresh();
}

void EditBox::setFont(std::string_view name, float size) {
    label_->setFontName(name);
    label_->setFontSize(size);
    refresh();
}

void EditBox::setFontColor(Color color) {
    fontColor_ = color;
    refresh();
}

void EditBox::setPassword(bool masked) {
    masked_ = masked;
    refresh();
}

void EditBox::setSize(Size size) {
    Control::setSize(size);
    background_->setSize(size);
    background_->setPosition(size.width / 2, size.height / 2);
    label_->setPosition(kMargin, size.height / 2);
    refresh();
}

void EditBox::refresh() {
    std::string shown = text_;
    if (masked_) {
        shown.clear();
        // One bullet for each character, not each byte: a two-byte letter gives one.
        for (std::size_t i = utf8Length(text_); i > 0; --i) appendUtf8(shown, U'•');
    }
    // An empty box drops its placeholder as soon as it is edited, so isEditing must be up to date
    // before refresh is called.
    bool hint = shown.empty() && !isEditing();
    label_->setColor(hint ? kPlaceholderColor : fontColor_);
    label_->setOpacity(hint ? kPlaceholderOpacity : 255);
    label_->setText(fitting(hint ? placeholder_ : shown));
}

// What of a long text fits: its end while it is edited, else its beginning.
std::string EditBox::fitting(std::string text) const {
    Font& font = Font::named(label_->fontName());
    std::u32string characters;
    for (std::string_view rest = text; !rest.empty();) characters += nextCharacter(rest);
    // A box 100 wide leaves 80. With characters of 20 each, four bring room to 0 and still fit;
    // the fifth makes it negative and ends the count at 4. Ten characters then show their last
    // four while edited, else their first four.
    float room = size().width - 2 * kMargin;
    std::size_t count = 0, length = characters.size();
    for (; count < length; ++count) {
        char32_t next = characters[isEditing() ? length - 1 - count : count];
        room -= font.advance(next, label_->fontSize());
        if (room < 0) break;
    }
    if (count == length) return text;
    std::string part;
    for (char32_t character : characters.substr(isEditing() ? length - count : 0, count))
        appendUtf8(part, character);
    return part;
}

// Wraps within one second, 0.9 + 0.2 giving 0.1; draw shows the caret during the first half.
void EditBox::onFrame(float elapsed) { caretSeconds_ = std::fmod(caretSeconds_ + elapsed, kBlinkSeconds); }

void EditBox::draw(Renderer& renderer) {
    if (!isEditing() || caretSeconds_ > kBlinkSeconds / 2) return;
    float height = label_->fontSize() * 1.2f;
    Point foot{kMargin + label_->size().width + 1, (size().height - height) / 2};
    renderer.fill(renderer.transform, {foot, {2, height}}, fontColor_, drawnOpacity());
}

// --- Editing

EditBox* EditBox::edited() { return editedBox; }

bool EditBox::leavesTouch(const Touch& touch) const {
    auto isUnder = [&](const Node& node) {
        return node.isRunning() && node.isShown() && node.reaches(touch.location);
    };
    // Companions are held weakly, so one that is gone is skipped.
    return isUnder(*this) ||
           std::any_of(companions_.begin(), companions_.end(), [&](const Weak<Node>& companion) {
               Ref<Node> node = companion.lock();
               return node && isUnder(*node);
           });
}

void EditBox::guardTouches() {
    using Hearing = TouchDispatcher::Hearing;
    // The guard holds the box weakly too, and locks it for the call because ending the editing
    // runs delegate code that may release it.
    TouchDispatcher::sharedTouchDispatcher()->setGuard([box = Weak<EditBox>(this)](Touch& touch) {
        Ref<EditBox> held = box.lock();
        if (!held || held->leavesTouch(touch)) return TouchDispatcher::Choice();
        const Point point = touch.location;
        // Both points are taken before the editing ends, as the delegate may move or remove the
        // box then. The choice below works on these copies.
        const Point middle = held->toWorldSpace({held->size().width / 2, held->size().height / 2});
        held->endEditing();
        return TouchDispatcher::Choice([=](const Node& node) {
            if (!node.touchRole().swallows || !node.reaches(point)) return Hearing::PassedOver;
            // A control that covers the middle of the box lies around it, like a panel behind it,
            // and must not act on a tap meant to end the editing.
            const bool acts = dynamic_cast<const Control*>(&node) && !node.covers(middle) && !isInList(&node);
            return acts ? Hearing::Asked : Hearing::EndsTheWay;
        });
    });
}

void EditBox::beginEditing() {
    if (isEditing() || !isRunning() || !isEnabled()) return;
    // Ending the other box calls its delegate, which may release this box, take it off the stage
    // or start a third one; hence the second check below.
    Ref<EditBox> held(this);
    if (editedBox) editedBox->endEditing();
    if (editedBox || !isRunning()) return;  // what ended has decided otherwise
    editedBox = this;
    guardTouches();
    caretSeconds_ = 0;
    setFrameUpdates(true);
    refresh();
    // Told last, when the box is fully in editing, so that the delegate may even end it again.
    delegate_.tell(&EditBoxDelegate::editBoxEditingDidBegin, this);
}

void EditBox::stopEditing() {
    // Clears the shared state without asking whose it is, so callers check isEditing first.
    editedBox = nullptr;
    TouchDispatcher::sharedTouchDispatcher()->setGuard(nullptr);
    setFrameUpdates(false);
}

void EditBox::finish(bool byReturn) {
    if (!isEditing()) return;
    Ref<EditBox> held(this);
    // Set before the delegate hears of the end, so that it can ask endedByReturn there. As editing
    // has stopped by then, a nested endEditing returns at once and the end is told once.
    endedByReturn_ = byReturn;
    stopEditing();
    refresh();
    delegate_.tell(&EditBoxDelegate::editBoxEditingDidEnd, this);
    if (byReturn) delegate_.tell(&EditBoxDelegate::editBoxReturn, this);
}

void EditBox::insert(std::string_view typed) {
    std::size_t length = utf8Length(text_);
    std::string added;
    // With a limit of 10 and 8 characters present, a longer paste gives its first two. Skipped
    // control characters do not count, and a text already over the limit takes nothing more.
    while (!typed.empty() && (maxLength_ <= 0 || length < static_cast<std::size_t>(maxLength_))) {
        char32_t character = nextCharacter(typed);
        if (character < ' ' || character == 0x7F) continue;  // line feeds of a pasted text
        appendUtf8(added, character);
        ++length;
    }
    if (added.empty()) return;
    text_ += added;
    changed();
}

void EditBox::deleteBackward() {
    if (text_.empty()) return;
    auto continues = [](char byte) { return (static_cast<unsigned char>(byte) & 0xC0) == 0x80; };
    while (text_.size() > 1 && continues(text_.back())) text_.pop_back();
    text_.pop_back();
    changed();
}

void EditBox::changed() {
    Ref<EditBox> held(this);
    refresh();
    std::string text = text_;  // the delegate may set another one
    delegate_.tell(&EditBoxDelegate::editBoxTextChanged, this, text);
}

// --- How it ends

void EditBox::setEnabled(bool enabled) {
    Control::setEnabled(enabled);
    if (!enabled) endEditing();
}

void EditBox::setVisible(bool visible) {
    Control::setVisible(visible);
    if (!visible) endEditing();
}

void EditBox::onExit() {
    if (isEditing()) {
        // Not through finish, since the delegate is not to hear of this end.
        stopEditing();
        refresh();
    }
    Control::onExit();
}

bool EditBox::onTouchBegan(Touch* touch) { return canTake(*touch); }

void EditBox::onTouchEnded(Touch* touch) {
    if (canTake(*touch)) beginEditing();
}

}  // namespace engine
