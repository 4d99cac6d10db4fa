#pragma once

#include <string_view>

#include "engine/base/Geometry.h"
#include "engine/base/Object.h"
#include "engine/base/Shared.h"
#include "engine/service/NotificationCentre.h"

// Opens the phone's own text input and passes what was typed on to the protocol facade, which tells the
// screen that asked, under notification::inputPrefix and the id.
class GameInputUILogic : public Object {
public:
    static GameInputUILogic* sharedGameInputUILogic() { return shared<GameInputUILogic>(); }
    virtual bool init();

    // The id has four characters. The rectangle and the flag are not used.
    void showOSInputView(Rect rect, std::string_view id, std::string_view text, bool flag);
    void inputCallback(const Payload& typed);
};
