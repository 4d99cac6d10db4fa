#pragma once

#include <initializer_list>
#include <string>
#include <string_view>

#include "engine/scene/Node.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Tags.h"

class Err1Bar;

// What the notice popup's OK does besides closing it. Other numbers only tell the log who asked.
enum NoticeType {
    kNoticePlain = 4,
    kNoticeSettings = 10,    // back to the settings menu
    kNoticeItemList = 21,    // the list behind it takes touches again
    kNoticeKicked = 97,      // back to the login scene
    kNoticePort = 99,        // the port takes touches again
    kNoticeUpdate = 123456,  // opens the page of the game's next version
};

// Opens the popup that tells the player something, over a screen.
Err1Bar* showNotice(Node* parent, const std::string& text, int errType = kNoticePlain, int z = 99,
                    int tag = kTagNotice);

// Tells the player why a request was not sent; answers whether it was. A busy line says nothing, no server
// and all other refusals have a text: a caller lists only what it says otherwise.
//
//     showResult(screen, facade.TaskDaily(number, 1), {{2, "netretcode_25"}});
struct ResultText {
    int result;
    std::string_view key;  // empty says nothing
};
constexpr int kOtherResult = 1 << 30;
bool showResult(Node* parent, int result, std::initializer_list<ResultText> texts = {},
                int errType = kNoticePlain, int z = 99);
