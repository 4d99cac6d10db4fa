#pragma once

#include <string>
#include <string_view>

#include "engine/base/Dict.h"
#include "engine/base/Object.h"
#include "engine/base/Shared.h"

// What the rest of the game asks of the channel SDK and of the app's Java activity.
class GameChannelPayment_ChannelSDK : public Object {
public:
    static GameChannelPayment_ChannelSDK* sharedGameChannelPayment_ChannelSDK() {
        return shared<GameChannelPayment_ChannelSDK>();
    }
    virtual bool init();

    std::string channelSDK_GetChannelID();  // "8", then the agent's channel id
    // Items "product id,name,price,bonus," each followed by "*".
    std::string channelSDK_GetProductList();
    // "_GameChannelSDK_FlagType_Logout", "…_UserCenter" or "…_ExitGame"; false for any other.
    bool channelSDK_GetSupportFunctionFlag(std::string_view flag);

    void channelSDK_Login();
    void channelSDK_Logout();
    // Signs the player in anew. Where the channel cannot switch accounts, the one signed in counts as new.
    void channelSDK_ReLogin();
    void channelSDK_UserCenter();
    void channelSDK_PayProduct(const Dict& product);
    void channelSDK_CloseGame();
    void channelSDK_ExitGame();  // through the channel's own exit, else through the activity's

    // The activity: every static Java method that the game calls belongs to it.
    std::string channelSDK_GetJNIPath();
    void channelSDK_JNI_CloseChannelSDK();
    // Opens the address under "_DownloadURL", if it is https and leads to a download host of this build.
    void channelSDK_JNI_Download(const Dict& download);
};
