#pragma once

#include <string>
#include <string_view>

#include "engine/base/Object.h"
#include "engine/base/Shared.h"

// The channel SDK's push service; without such a plug-in nothing happens. Any thread.
class GameChannelSDKPushHelper : public Object {
public:
    static GameChannelSDKPushHelper* sharedGameChannelSDKPushHelper() {
        return shared<GameChannelSDKPushHelper>();
    }
    virtual bool init();  // listens to the plug-in

    void startPush();
    void closePush();
    void setAlias(std::string_view alias);
    void delAlias(std::string_view alias);
    // Tags joined by "|".
    void setTags(std::string_view tags);
    void delTags(std::string_view tags);

    void onActionResult(int code, const std::string& message);
};
