/*
 * Puts a text box and a dimming veil over the running scene and hands the outcome to a callback
 * once. However editing finishes, control reaches answer(), which gives up the callback before
 * calling it. Taking the veil away triggers onExit, which is the fallback answer.
 */
#include "engine/device/InputLine.h"

#include <limits>
#include <utility>

#include "engine/scene/Director.h"

namespace engine {

namespace {
constexpr int kAboveAll = 1'000'000;
constexpr float kHeight = 72, kMargin = 16, kFontSize = 28;
constexpr int kVeilOpacity = 150;
}  // namespace

void InputLine::open(std::string_view text, Answer answer) {
    Scene* scene = Director::sharedDirector()->runningScene();
    if (!scene) return answer(std::string(text));

    const Size window = Director::sharedDirector()->windowSize();
    auto line = make<InputLine>();
    line->oldText_ = text;
    line->answer_ = std::move(answer);
    line->setBackground("edit_field.png");
    line->setFont("Helvetica", kFontSize);
    line->setSize(window.width - 2 * kMargin, kHeight);
    line->setPosition(window.width / 2, window.height * 0.7f);  // above a phone's keyboard
    line->setTouchPriority(std::numeric_limits<int>::min());    // before all that lies behind it
    line->setText(text);
    line->setDelegate(line.get());

    auto veil = ColorLayer::create({0, 0, 0}, kVeilOpacity, window);
    veil->setTouchRole({.priority = std::numeric_limits<int>::min(), .swallows = true});
    veil->setTouchEnabled(true);  // a tap beside the line reaches nothing behind
    veil->addChild(line);
    scene->addChild(veil, kAboveAll);
    line->beginEditing();
    // When editing could not start, removing the veil runs onExit, so the caller still gets the
    // old text.
    if (!line->isEditing()) veil->removeFromParent();
}

void InputLine::cancelEditing() {
    // Put back first, because the end of editing answers with the current text.
    setText(oldText_);
    endEditing();
}

void InputLine::editBoxEditingDidEnd(EditBox*) {
    // Comes before the removal, whose onExit would otherwise answer with the old text.
    answer(text());
    if (parent()) parent()->removeFromParent();
}

void InputLine::onExit() {
    EditBox::onExit();
    answer(oldText_);
}

void InputLine::answer(const std::string& text) {
    if (auto call = std::exchange(answer_, nullptr)) call(text);
}

}  // namespace engine
