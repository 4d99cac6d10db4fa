/*
 * Turns the server held in the login data into a caption, and opens or slides away what stands
 * around the login.
 */
#include "game/UI/Start/StartScreens.h"

#include "engine/base/Text.h"
#include "game/UI/Shared/ServerList.h"
#include "game/net/GameSysLoginInfo.h"

std::string shownServerName(std::string_view name) {
    // The first byte is dropped and at most 30 are kept. An empty name goes back early, because
    // substr(1) would throw on it.
    return name.empty() ? "" : std::string(cutUtf8(name.substr(1), 30));
}

std::string chosenServerName() {
    const GameSysLoginInfo& facade = *GameSysLoginInfo::sharedGameSysLoginInfo();
    if (facade.m_szServerType == "1") return shownServerName(facade.m_szLastServerName);
    if (facade.m_szServerType == "2") return shownServerName(facade.m_szServerName);
    return "";
}

void openAccountList(Node* screen) { openLoginList("CountsListLayer.ccbi", screen, kTagAccountList); }

void slideOut(Node& popup, int firstTag, int lastTag, float way) {
    for (const Ref<Node>& child : popup.children())
        if (child->tag() >= firstTag && child->tag() <= lastTag)
            child->runAction(moveBy(kSlideSeconds, {way, 0}));
}
