#pragma once

#include <functional>
#include <string>
#include <string_view>

#include "engine/widget/EditBox.h"

namespace engine {

// A line for typing over the running scene, where the phone's own text input is not to be had. It answers
// exactly once: with what was typed, or with the old text when it was cancelled, when its scene has gone or
// when there is none.
class InputLine : public EditBox, public EditBoxDelegate {
public:
    using Answer = std::function<void(const std::string& text)>;
    static void open(std::string_view text, Answer answer);

    void cancelEditing() override;
    void onExit() override;

private:
    void editBoxEditingDidEnd(EditBox*) override;
    void answer(const std::string& text);

    std::string oldText_;
    Answer answer_;
};

}  // namespace engine
