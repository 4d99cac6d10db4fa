/*
 * Opens the curtain and the popups of the server and account lists. Callers open the curtain first
 * and the list kListDelay later; at z 64 the list stands one above the curtain's default of 63.
 */
#include "game/UI/Shared/ServerList.h"

#include "engine/service/NotificationCentre.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Popup.h"
#include "game/UI/Shared/SubSecondStage.h"
#include "game/core/Notifications.h"
#include "game/net/GameSysLoginInfo.h"

void openListCurtain(Node* screen) { openCurtain(screen, screen, 340, kTagListCurtain); }

void openLoginList(std::string_view layout, Node* screen, int tag) {
    openPopup(layout, screen, {.z = 64, .tag = tag, .scale = 0.95f, .after = kActCallBack_Show});
}

void openServerList(Node* screen, int tag) {
    openLoginList("ServiceListLayer.ccbi", screen, tag);
    // While the line is busy, those that are known already.
    if (GameSysLoginInfo::sharedGameSysLoginInfo()->ServergetServerList("1", false) == kRequestBusy)
        NotificationCentre::sharedNotificationCentre()->postNotification(notification::serverList);
}
