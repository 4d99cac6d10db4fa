#pragma once

#include "game/net/GameSysLoginInfo.h"

// The line may be busy with something that the game asks by itself. Then the screen asks once more in a
// moment, until it gets through. Answers whether it has to.
//
//     void ReadEmailLayer::askForLetter(float) {
//         askOnceFree<&ReadEmailLayer::askForLetter>(*this, facade().MailTopF3(_id, _kind));
//     }
template <auto ask, class Screen>
bool askOnceFree(Screen& screen, int result) {
    constexpr float kMoment = 0.5f;
    if (result != kRequestBusy) return false;
    screen.scheduleOnce(ask, kMoment);
    return true;
}
