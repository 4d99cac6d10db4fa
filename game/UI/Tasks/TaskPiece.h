#pragma once

#include "game/UI/Shared/ReplyListener.h"
#include "game/UI/Shared/Rows.h"

constexpr int kNoticeTasks = 129;  // notices that come from here

// Whether the day allows a further round of daily tasks; says so when it doesn't.
bool isRoundLeft(Node* screen);

// A task: how far it is, and the button that takes it up, collects its reward, or ends it for crystals.
class TaskPiece : public GameBaseUINode {
public:
    static constexpr float kHeight = 110;

    void bind(LayoutBinder& layout) override;

    void RefreshTaskPiece();
    void TaskAwardButton(Node* sender, int event);
    void TaskInfoButton(Node* sender, int event);

    int type = 1;  // as GamePlayerTaskOne has them: 17 to 21 are those of the day

private:
    enum Offer { Nothing, Accept, Collect, Pay };
    void offer(Offer offer);

    Offer _offer = Nothing;
    RowFace _face;
    Member<Label> _stars;
    Member<Sprite> _star;
};

// All about it: what is to be done, and what it brings.
class TaskInformationLayer : public GameBaseUINode, public ReplyListener {
public:
    void bind(LayoutBinder& layout) override;
    void RefreshTaskInformation(int type);
    void playerChanged(const ServerReply& reply) override;
    void onBackButton1(Node* sender, int event);

private:
    struct Award {
        Member<Sprite> icon;
        Member<Label> name, amount;
    };
    int _type = 1;
    Award _awards[4];
    Member<Label> _title, _progress;
};
