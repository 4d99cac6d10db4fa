// What HelperX asks of the phone: the server does without.

#include "engine/draw/Renderer.h"
#include "engine/service/Files.h"
#include "game/core/ActivityCall.h"
#include "game/core/GameChannelPayment_ChannelSDK.h"
#include "game/core/GameChannelSDKHelper.h"
#include "game/core/HelperX.h"

std::string HelperX::saveScreenToFile(Node& layer, std::string_view fileName) {
    // Nothing is put between folder and name, so the folder has to end with its own separator.
    std::string path = files::writableFolder() + std::string(fileName);
    return savePicture(layer, path) ? path : "";
}

void HelperX::openDownLoadURL(std::string_view address) {
    if (address.empty()) return;
    // The channel's download call takes named values; the address travels under this key.
    GameChannelPayment_ChannelSDK::sharedGameChannelPayment_ChannelSDK()->channelSDK_JNI_Download(
        {{"_DownloadURL", std::string(address)}});
}

// Account and device ids sign a guest in, so the log has their lengths only.

std::string HelperX::getGameID() {
    gameCCLog("getGameID");
    auto* channel = GameChannelPayment_ChannelSDK::sharedGameChannelPayment_ChannelSDK();
    // Joined without a separator. With an empty user id only the channel's id remains, which is
    // why callers can judge by the length whether somebody is signed in.
    std::string id = channel->channelSDK_GetChannelID() +
                     GameChannelSDKHelper::sharedGameChannelSDKHelper()->getGamePlayerID();
    gameCCLog("ChannelSDK GameID : %d", id.size());
    return id;
}

std::string HelperX::getMacAddress() {
    gameCCLog("getMacAddress");
    auto answer = callActivity("getMacAddress", "getAndroidMAC", "()Ljava/lang/String;");
    // Without an answer from the activity the address stays empty, and the log shows length 0.
    std::string address = answer ? answer->text : "";
    gameCCLog("Mac: [%d]", address.size());
    return address;
}
