#pragma once

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "game/GameFightShow/FightHost.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"

// The end of a battle that was won, and of every contest, however it ended: what it has brought. Then the
// screen from which the fight was started is back.
class WinLayer : public GameBaseUINode, public FightResultPopup {
public:
    void bind(LayoutBinder& layout) override;
    void showResult(const GameFightOne& fight, bool won) override;
    void CloseButton(Node* sender, int event);
    void onBackButton1(Node* sender, int event);

private:
    void chooseIcon(bool won);
    void RefreshLayer();
    void showWornDown();

    GameFightOne _fight;
    bool _isWin = false;
    Member<Sprite> _winIcon, _rays;
    Member<Label> _outcome, _title, _unionLine;
};
