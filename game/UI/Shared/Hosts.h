#pragma once

#include "engine/scene/Node.h"
#include "game/net/ServerReply.h"

// A screen, or a part of one, that follows what the server says. All of them in the game scene hear of it,
// hidden ones too; the player model has it already.
//
// What it shows of the player, it shows anew when that part has changed: by a reply, a refusal or a message
// that came by itself, whichever that was.
//
//     void PropsSceneLayer::playerChanged(const ServerReply& reply) {
//         if (reply.changed(Part::Items)) fill(RowList::Shows::SamePlace);
//     }
//
// The ids of replies are for the answers to what it has asked itself. Of a refusal it hears before the player
// does.
//
//     void EmailLayer::replyArrived(const ServerReply& reply) {
//         if (reply.id == "F5") forgetMail(reply.asked.m_iTransArg1);
//     }
class ReplyListener {
public:
    ReplyListener();
    ReplyListener(const ReplyListener&) = delete;
    ReplyListener& operator=(const ReplyListener&) = delete;
    virtual ~ReplyListener();
    virtual void playerChanged(const ServerReply& /*reply*/) {}
    virtual void replyArrived(const ServerReply& /*reply*/) {}
    virtual void requestRefused(const ServerReply& /*reply*/) {}

    // Tells all that are in this scene, the oldest first. One may take others away.
    static void tell(const Node& scene, void (ReplyListener::*what)(const ServerReply&),
                     const ServerReply& reply);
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
    virtual void BuildRefresh() = 0;  // an order that was given here has been taken
    virtual void catchUp() {
        BuildRefresh();
    }  // the player has changed otherwise: nothing moves from its place
};

// The campaign's map, a view of its own.
class StageMap {
public:
    virtual ~StageMap() = default;
    // From the check points of an island. False when the islands show already.
    virtual bool backToIslands() = 0;
};

// The map of the world, the third view of the game scene.
class WorldView {
public:
    virtual ~WorldView() = default;
    virtual void enter() = 0;  // the player looks out from his island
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
