#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/layout/Layout.h"
#include "engine/scene/Layer.h"

// What every screen, popup, bar and row has in common: its layout's timelines and the active flag.
//
// A screen's layout holds whatever stays as it is: texts by key, pictures, the priority of its buttons, the
// dimmer that keeps taps from what lies behind.
//
//     <FleetCard size="560 320" priority="-18">
//       <Use layout="Dimmer"/>
//       <Use layout="DialogFrame" pos="50% 50%" size="560 320"/>
//       <Label key="fleet_title" pos="50% top-28" font="Helvetica-Bold" fontSize="30"/>
//       <Label member="_power" pos="50% 50%"/>
//       <Button tap="RecallButton" normal="buttonred_normal.png" key="fleet_recall" pos="50% 62"/>
//     </FleetCard>
//
// Its class lists what it changes and what it does, in bind(), prepares itself in onNodeLoaded(), and comes
// into being through GameCCBIHelper only.
//
//     void FleetCard::bind(LayoutBinder& layout) {
//         layout.member("_power", _power);  // a Member<Label>
//         layout.handler("RecallButton", &FleetCard::RecallButton);
//     }
//     void FleetCard::RecallButton(Node*, int) {
//         tapped("RecallButton");
//         if (showResult(parent(), facade.ShipPK83(_fleet), {{4, "haveNoActionFleet"}})) closePopup(this);
//     }
//
// Popup.h has the small steps of all screens, Tabs.h their tabs, UI/Shared what several of them show:
// RowList, ScreenFrame, notices (Err1Bar), questions (SelectLayer), marks and the curtain. A screen in the
// game hears of the server's replies as a ReplyListener (ReplyListener.h).
class GameBaseUI : public LayoutHost {
public:
    void setAniManager(Timelines* timelines) override { _timelines = timelines; }

    // A handler that tests this flag does nothing while it is false.
    bool getActivateNodeState() const { return _active; }
    void setActivateNodeState(bool active) { _active = active; }

    // Runs a timeline of the layout from its beginning. An empty name runs nothing and posts the base's
    // default notification with the key instead.
    void runCCBAnimationWithAniKey(const std::string& name, const std::string& key);

protected:
    explicit GameBaseUI(std::string_view defaultNotification) : _defaultNotification(defaultNotification) {}

    std::string _aniName, _aniKey;  // as last asked for

private:
    Ref<Timelines> _timelines;
    std::string_view _defaultNotification;
    bool _active = true;
};

// Base of popups, bars, rows and effect nodes.
class GameBaseUINode : public Node, public GameBaseUI {
public:
    GameBaseUINode() : GameBaseUI("_GameBaseUINode_CCBIAniDefaultNotify") {}

    // The node's size at the point, or at its own position for (0, 0).
    Rect getNodeRect(Point point) const;
};

// Base of full screens and of some lists. Hears the back and menu keys.
class GameBaseUILayer : public Layer, public GameBaseUI {
public:
    GameBaseUILayer();

    // Depth first below the root; only plain nodes, plain layers and plain colour layers are entered.
    static Node* findNodeBySelf(Node* root, int tag);
    // Two lists of tags joined by "|": buttons to enable and buttons to disable.
    void setButtonEnabled(Node* root, std::string_view enableTags, std::string_view disableTags);
    // Takes a row's button out of the list of that kind; other kinds do nothing.
    void removeTouchObj(Node* object, std::string_view kind);

protected:
    std::vector<Ref<Node>> _elementNodes, _controlButtons;
};
