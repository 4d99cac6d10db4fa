#pragma once

#include <array>
#include <string>

#include "engine/draw/Sprite.h"
#include "engine/layout/Layout.h"

// What a bookmarked place is to the player. A bookmark keeps the sum of its marks.
constexpr int kMarkCollected = 1, kMarkHostile = 2, kMarkFriendly = 4;
constexpr std::array kPlaceMarks = {kMarkCollected, kMarkHostile, kMarkFriendly};
constexpr std::array kMarkPictures = {"shoucang", "didui", "youhao"};

// Three pictures that tell which of them are set.
struct PlaceMarks {
    void bind(LayoutBinder& layout, const std::array<std::string_view, 3>& names) {
        for (std::size_t i = 0; i < pictures.size(); ++i) layout.member(names[i], pictures[i]);
    }
    void show(int marks) {
        for (std::size_t i = 0; i < pictures.size(); ++i)
            pictures[i]->setFrame(kMarkPictures[i] +
                                  std::string(marks & kPlaceMarks[i] ? "_02.png" : "_01.png"));
    }
    std::array<Member<Sprite>, 3> pictures;
};
