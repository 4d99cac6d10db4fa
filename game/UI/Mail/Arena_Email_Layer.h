/*
 * Declares the layer that lists arena reports, redrawn from the player's data and a total that
 * replies keep up to date.
 */
#pragma once

#include "engine/draw/Label.h"
#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Mail/MailLine.h"
#include "game/UI/Shared/ReplyListener.h"
#include "game/UI/Shared/RowList.h"

// The reports of the arena: every challenge that the player made or met.
class Arena_Email_Layer : public GameBaseUILayer, public ReplyListener {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void replyArrived(const ServerReply& reply) override;
    void requestRefused(const ServerReply& reply) override;

    void RefreshArenaEmail();
    void ClearEmailButton(Node* sender, int event);
    void CloseButton(Node* sender, int event);

private:
    void askFirst(float elapsed);
    void lookForNews(float elapsed);

    // Stays 0 until an F2 reply with text arrives. When it exceeds the number of reports held, the
    // list ends with a row for more.
    int _total = 0;  // that the server has
    Ref<RowList> _list;
    Member<Label> _count, _unread;
    Member<ControlButton> _clear;
};
