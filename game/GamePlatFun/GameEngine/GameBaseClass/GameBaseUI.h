#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/layout/Layout.h"
#include "engine/scene/Layer.h"

// What every screen, popup, bar and row has in common: its layout's timelines and the active flag.
//
// A screen's layout, in assets/layouts under its name, holds whatever stays as it is: texts by their keys in
// assets/texts, pictures, shared parts (layouts/Parts), the ground that keeps taps from what lies behind.
//
//     <WreckList size="100% 100%" priority="-10">
//       <Button pos="50% 50%" size="700 1200" priority="1" zoom="no"/>
//       <Sprite frame="ccbResources/subMenuBG.png" pos="50% 50%"/>
//       <Label member="_count" pos="50% top-130" font="Helvetica-Bold" fontSize="25"/>
//       <Use layout="CloseButton" tap="CloseButton" z="42"/>
//     </WreckList>
//
// Its class lists what it changes and what it does, in bind(), prepares itself in onNodeLoaded(), and comes
// into being through GameCCBIHelper only. The header includes what its bases and members need, as this file,
// ReplyListener.h and RowList.h; the .cpp includes UI/Shared/Screen.h, which brings the rest: the small steps
// of all screens, notices and questions, the player, his requests.
//
//     class WreckList : public GameBaseUILayer, public ReplyListener {  // hears what the server says
//
//     void WreckList::bind(LayoutBinder& layout) {
//         layout.member("_count", _count);  // a Member<Label>
//         layout.handler("CloseButton", &WreckList::CloseButton);
//     }
//     void WreckList::onNodeLoaded() {
//         addScreenFrame(this, gameText("wreck_title"));
//         _wrecks = RowList::create({{5, 55}, {630, size().height - 220}}, 105);  // a Ref<RowList>
//         _wrecks->sayWhenEmpty("wreck_none");
//         addChild(_wrecks, 2);
//         showWrecks();
//     }
//     void WreckList::showWrecks() {
//         setText(_count, "wreck_count", wrecks().size());
//         _wrecks->refill(wrecks().size(), [this](int index) {
//             const int tag = RowList::tagOf(wrecks()[index].name);
//             if (auto* row = _wrecks->add<WreckRow>("WreckRow.ccbi", index, tag)) row->show(index);
//         });
//     }
//     void WreckList::playerChanged(const ServerReply& reply) {
//         if (reply.changed(Part::Fleets)) showWrecks();
//     }
//     void WreckList::CloseButton(Node*, int) {
//         tapped("CloseButton");
//         closeScreen(this);
//     }
//     void WreckRow::RaiseButton(Node*, int) {  // a row: a GameBaseUINode with a layout of its own
//         tapped("RaiseButton");
//         showResult(RowList::screenOf(this), facade().ShipPK83(_id), {{4, "haveNoActionFleet"}});
//     }
//
// Its subject's Screens.cpp names the classes; then openScreen("WreckList") opens it from anywhere.
//
//     {"WreckList", layer<WreckList>, {.tag = 1305}},
//     {"WreckRow", node<WreckRow>},
//
// A popup is a GameBaseUINode and has its row there, too: openPopup("WreckCard.ccbi", this, {}) puts it over
// this screen, and its own closePopup(this) takes it away.
//
// Tabs.h has the tabs of screens, UI/Shared what several of them show.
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
