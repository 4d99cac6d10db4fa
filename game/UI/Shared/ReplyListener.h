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
