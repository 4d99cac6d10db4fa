#pragma once

#include <string_view>

#include "engine/draw/Label.h"
#include "engine/widget/ScrollView.h"

// A text to read. It scrolls when it is longer than its window, and begins at the top.
class TextPage : public ScrollView {
public:
    static constexpr int kTagText = 99998;

    static Ref<TextPage> create(Rect window, float fontSize = 24);
    void show(std::string_view text);
    const std::string& text() const { return _label->text(); }

private:
    Ref<Label> _label;
};
