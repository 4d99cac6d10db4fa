/*
 * Keeps the buttons and captions of a row of tabs and paints them to match the chosen number.
 * bind() hands the members to the layout, and choose() needs them loaded. Switching the page
 * behind a tab is left to the screen.
 */
#pragma once

#include <initializer_list>
#include <string_view>
#include <vector>

#include "engine/draw/Label.h"
#include "engine/layout/Layout.h"
#include "engine/widget/ControlButton.h"

// The tabs of a screen, from 1: the chosen one is lit and its caption white.
//
//     _tabs.bind(layout, {{"_Box4Button1", "lbl_mail"}, {"_Box4Button2", "lbl_reports"}});  // in bind()
//     _tabs.choose(1);                                                                      // once loaded
class Tabs {
public:
    struct Tab {
        Member<ControlButton> button;
        Member<Label> caption;
    };
    struct Names {
        std::string_view button, caption{};
    };

    void bind(LayoutBinder& layout, std::initializer_list<Names> names) {
        // Sized once before the loop, since growing the list later would move members already
        // handed to the layout.
        _tabs.resize(names.size());
        for (std::size_t i = 0; i < names.size(); ++i) {
            layout.member(names.begin()[i].button, _tabs[i].button);
            if (!names.begin()[i].caption.empty()) layout.member(names.begin()[i].caption, _tabs[i].caption);
        }
    }
    void choose(int number) {
        // A number beyond the tabs is stored as well and leaves every tab unlit.
        _chosen = number;
        for (int i = 1; i <= static_cast<int>(_tabs.size()); ++i) {
            (*this)[i].button->setHighlighted(i == number);
            (*this)[i].caption->setColor(i == number ? Color{255, 255, 255} : Color{0, 207, 244});
        }
    }
    int chosen() const { return _chosen; }
    // Unchecked: the number must lie between 1 and the count of tabs.
    Tab& operator[](int number) { return _tabs[number - 1]; }

private:
    std::vector<Tab> _tabs;
    int _chosen = 1;
};
