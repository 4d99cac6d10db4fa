#pragma once

#include <string_view>

#include "engine/base/Dict.h"

// A screen, or a part of one, that shows what a reply of the server has changed. All of them in the game
// scene hear of every reply, hidden ones too; the player model has it already.
//
//     void EmailLayer::replyArrived(std::string_view id, const Dict&) {
//         if (id == "F2" || id == "F5") refreshEmailLayer();
//     }
class ReplyListener {
public:
    virtual ~ReplyListener() = default;
    virtual void replyArrived(std::string_view id, const Dict& reply) = 0;
};

// A screen with tabs, which may open at another than the first: openScreen("PropsSceneLayer", {.page = 2}).
class PagedScreen {
public:
    virtual ~PagedScreen() = default;
    virtual void showPage(int page) = 0;
};

// A screen of one building, under kTagBuildingScreen and the building's number.
class BuildingScreen {
public:
    virtual ~BuildingScreen() = default;
    virtual void BuildRefresh() = 0;
};

// What the shared dialogs ask of the screens around them; each screen answers for itself.

// The settings menu: a page over it has done its work.
class SettingsMenu {
public:
    virtual ~SettingsMenu() = default;
    virtual void syssetRefresh() = 0;
};

// Waits for the player to accept the agreement.
class AgreementGate {
public:
    virtual ~AgreementGate() = default;
    virtual void goOn() = 0;
};

// Friends and the blacklist: an entry has gone.
class SocialList {
public:
    virtual ~SocialList() = default;
    virtual void RefreshSocialInfo(int kind) = 0;
};

// Bookmarks of the world map: an entry has gone.
class BookmarkList {
public:
    virtual ~BookmarkList() = default;
    virtual void ClearNode() = 0;
};

// Mails, or the arena's reports: the server has been asked to delete all of this tab.
class MailBox {
public:
    virtual ~MailBox() = default;
    virtual void forgetMail(int tab) = 0;
};

// The fleet hub, opened to attack the selected place of the world.
class FleetHub {
public:
    virtual ~FleetHub() = default;
    virtual void chooseAttackers() = 0;
};

// The items, opened at their shop; it may lead to the item that islands and elite battles need.
class ItemShop {
public:
    virtual ~ItemShop() = default;
    virtual void openShop(bool leadsToItem) = 0;
};
