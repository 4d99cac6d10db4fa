#pragma once

#include <string_view>

#include "engine/draw/Label.h"
#include "engine/widget/ScrollView.h"

// The text of a dialog: the dialog grows with it as far as the window allows, and beyond that the text
// scrolls. What stands at the dialog's head and foot keeps its place there.
class DialogText {
public:
    void show(Node& dialog, Label* label, std::string_view text);

private:
    void scroll(Node& dialog, Label& label, Rect room);

    float _grown = 0;  // points higher than in its layout
    Ref<ScrollView> _page;
};
