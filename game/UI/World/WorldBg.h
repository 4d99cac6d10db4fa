#pragma once

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/service/NotificationCentre.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Shared/ReplyListener.h"
#include "game/UI/Shared/WorldView.h"
#include "game/UI/World/WorldIslandsLayer.h"
#include "game/UI/World/WorldMap.h"

class CoordinateBar;

// The world: a sea that a finger drags along without end. What shows is a matter of one point alone, the
// centre of the view; the server is asked in the background for the players around it.
class WorldBg : public GameBaseUILayer, public WorldView, public ReplyListener {
public:
    bool init() override;
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void cleanNotify();

    void enter() override;
    void showCell(int x, int y);
    // The players around the view are asked for anew: 1 where it is, 2 at the player's island.
    void RefreshChildrenState(int mode);
    void RefreshWorldInfo();  // the server has told about an area
    // What the player has tapped: who lives there, or whether to move there.
    void open(const IslandsNode& tile);
    const WorldIslandsLayer& islands() const { return *_islands; }

    void setVisible(bool visible) override;
    void netReturnNotifyToWorldMap(const Payload& reply);
    void netReturnErrorToWorldMap(const Payload& code);
    void playerChanged(const ServerReply& reply) override;
    void requestRefused(const ServerReply& reply) override;

    void registerWithTouchDispatcher() override;
    bool onTouchBegan(Touch* touch) override;
    void onTouchMoved(Touch* touch) override;
    void onTouchEnded(Touch* touch) override;
    void onTouchCancelled(Touch* touch) override { onTouchEnded(touch); }
    void AddTouchButton(float elapsed);  // the drag is over: the bars come back
    void didAccelerate(double x, double y) override;

private:
    void look(Point centre);
    void ask(float elapsed);
    void askAgain(float elapsed);
    void showBars(bool shown);
    void showPlace(bool shown);
    void showBookmarks(const ServerReply& reply);
    void showTarget(const ServerReply& reply);
    void showReport();
    void closeHeldPopup();
    void offerToMove(float elapsed);
    CoordinateBar* coordinateBar() const;

    Member<WorldMap> _sea;
    Member<Node> _afloat;  // tilts with the device
    Member<WorldIslandsLayer> _islands;
    Member<NineSlice> _placePlate;
    Member<Label> _xTitle, _x, _yTitle, _y;

    Weak<Touch> _finger;
    bool _moving = false;
    Point _tilt;     // as it was read last, smoothed
    int _home = 0;   // the place code where the player lives, as the view knows it
    int _asked = 0;  // ... and around which the players are known
    bool _hasBookmarks = false;
    int _wanted = 0;  // where the player may want to move
};

// The player's island does not move while a fleet is at sea: he is told so instead of being asked where to.
bool tellsOfFleetOut(Node* scene);
