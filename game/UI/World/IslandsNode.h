#pragma once

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/Gameplayerinfo/GameWorldListOne.h"

// One cell of the sea, with the island that lies there. What it shows is drawn in three turns, see
// WorldIslandsLayer.
class IslandsNode : public GameBaseUINode {
public:
    enum Turn { Land, Plates, Words, Turns };
    enum class Owner { Nobody, Player, Ally, Other };

    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override { _button->standsFor(_island); }

    void RefreshIslandsNode(const GameWorldListOne& place, Owner owner);
    void appear();  // on a sea that is there already
    const GameWorldListOne& place() const { return _place; }
    bool isLand() const { return _isLand; }  // on open sea there is nothing to draw
    void drawTurn(Renderer& renderer, Turn turn);

    void IslandsButton(Node* sender, int event);

private:
    void showPlayer(Owner owner);
    void showWildLand();
    void showLevel(Point place);

    GameWorldListOne _place;
    bool _isLand = false;
    Member<ControlButton> _button;
    Member<Node> _turns[Turns];
    Member<Sprite> _island, _flag, _lights, _dome, _levelPlate;
    Member<NineSlice> _namePlate;
    Member<Label> _name, _level;
};
