#pragma once

#include "engine/base/Shared.h"
#include "engine/scene/Node.h"

// How a node comes or goes. The moves lead to places worked out at the call.
enum NodeSwitchTypes {
    kNodeSwitch_MoveUp = 0,  // by the window's height or width
    kNodeSwitch_MoveDown = 1,
    kNodeSwitch_MoveRight = 2,
    kNodeSwitch_MoveLeft = 3,
    kNodeSwitch_Pop = 4,  // ends at scale 1
    kNodeSwitch_PopBig = 5,
    kNodeSwitch_FadeIn = 6,
    kNodeSwitch_SlideDown = 8,  // by the node's own height and 50 points
    kNodeSwitch_SlideUp = 9,
    kNodeSwitch_FadeOut = 10,
    kNodeSwitch_Show = 11,
};

// What happens to the node after its transition.
enum ActCallbackTypes {
    kActCallBack_Show = 0,
    kActCallBack_Hide = 1,
    kActCallBack_Clean = 2,  // removed from its parent
    kActCallBack_None = 3,
};

// The one routine through which screens, popups, bars and lists open and close.
class GameUILogic : public Object {
public:
    static GameUILogic* sharedGameUILogic() { return shared<GameUILogic>(); }
    static Ref<GameUILogic> create() { return engine::create<GameUILogic>(); }
    virtual bool init() { return true; }

    // Returns at once. The node may be added to its parent afterwards: the transition runs once it is on
    // stage.
    void nodeSwitch(Node* node, ActCallbackTypes callback, NodeSwitchTypes transition);

    static void actCallBack_Show(Node* node);
    static void actCallBack_Hide(Node* node);
    static void actCallBack_Clean(Node* node);
};
