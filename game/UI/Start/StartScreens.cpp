#include "game/UI/Start/StartScreens.h"

#include "engine/scene/Director.h"
#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Popup.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Tags.h"
#include "game/UI/Shared/SubSecondStage.h"
#include "game/core/Notifications.h"
#include "game/net/GameSysLoginInfo.h"

namespace {

void openList(std::string_view file, Node* screen, int tag) {
    openPopup(file, screen, {.z = 64, .tag = tag, .scale = 0.95f, .after = kActCallBack_Show});
}

}  // namespace

std::string shownServerName(std::string_view name) {
    return name.empty() ? "" : std::string(cutUtf8(name.substr(1), 30));
}

std::string chosenServerName() {
    const GameSysLoginInfo& facade = *GameSysLoginInfo::sharedGameSysLoginInfo();
    if (facade.m_szServerType == "1") return shownServerName(facade.m_szLastServerName);
    if (facade.m_szServerType == "2") return shownServerName(facade.m_szServerName);
    return "";
}

void openListCurtain(Node* screen) { openCurtain(screen, screen, 340, kTagListCurtain); }

void openServerList(Node* screen, int tag) {
    openList("ServiceListLayer.ccbi", screen, tag);
    // While the line is busy, those that are known already.
    if (GameSysLoginInfo::sharedGameSysLoginInfo()->ServergetServerList("1", false) == kRequestBusy)
        NotificationCentre::sharedNotificationCentre()->postNotification(notification::serverList);
}

void openAccountList(Node* screen) { openList("CountsListLayer.ccbi", screen, kTagAccountList); }

void slideOut(Node& popup, int firstTag, int lastTag, float way) {
    for (const Ref<Node>& child : popup.children())
        if (child->tag() >= firstTag && child->tag() <= lastTag)
            child->runAction(moveBy(kSlideSeconds, {way, 0}));
}
