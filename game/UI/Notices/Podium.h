#pragma once

#include "game/UI/Notices/NoticeScreen.h"

// The reward board: what the server gives away, each prize once. Whoever opens it has asked for the list.
class Podium : public NoticeScreen {
public:
    void onNodeLoaded() override;
    void replyArrived(const ServerReply& reply) override;

private:
    int askForList() override;
    void AddNode() override;

    Ref<RowList> _prizes;
};

// A prize, with the first things that it brings.
class PodiumPiece : public GameBaseUILayer {
public:
    void bind(LayoutBinder& layout) override;
    void show(const Notice& notice);
    void Boxlist(Node* sender, int event);

private:
    Notice _notice;
    Member<Label> _title, _more;
};
