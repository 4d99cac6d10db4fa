/*
 * Declares the forms for finding and for founding an alliance. Both fill their members in bind(),
 * create the name box in onNodeLoaded(), and listen to the server.
 */
#pragma once

#include "engine/widget/EditBox.h"
#include "game/UI/Alliance/AllianceListScene.h"

// Finds one alliance by its name.
class AllianceSearch : public GameBaseUINode, public ReplyListener {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void replyArrived(const ServerReply& reply) override;
    void requestRefused(const ServerReply& reply) override;
    // Takes the text of an E2 reply; an empty one clears the row and hides its captions.
    void RefreshList(std::string_view found);
    void SearchAllianceButton(Node* sender, int event);

private:
    Member<Node> _place, _rowPlace, _captions;
    Member<ControlButton> _search;
    Ref<EditBox> _name;
};

// Founds one.
class AllianceCreate : public GameBaseUINode, public ReplyListener {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void playerChanged(const ServerReply& reply) override;
    void AllianceCreateButton(Node* sender, int event);
    void onCreateErrNode(const std::string& text);

private:
    // Runs on loading and again whenever the resources change.
    void showMoney();

    Member<Node> _place;
    Member<Label> _price, _money;
    Member<ControlButton> _found;
    // Null until onNodeLoaded() has run.
    Ref<EditBox> _name;
};
