#pragma once

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Mail/MailLine.h"

// A letter or a report in a list; a tap opens it.
class EmailPiece : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;

    void RefreshEmail();  // shows its line
    void MoveAni();       // shows it too, and comes in from the right
    void EmailButton(Node* sender, int event);

    MailLine line;

private:
    Member<Label> _title, _party, _time;
    Member<NineSlice> _unreadMark;
    Member<Sprite> _icon;
};

// The last row of a list of which the server has more.
class emailShowMore : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void ShowMoreRankButton(Node* sender, int event);

    int kind = MailLine::Received;
    int page = 1;
};
