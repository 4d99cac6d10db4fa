#pragma once

#include <string>

#include "engine/draw/Label.h"
#include "engine/widget/ControlButton.h"
#include "game/UI/Start/ListPanel.h"

// The accounts that this device has signed in with.
class CountsListLayer : public ListPanel {
public:
    bool init() override;
    void bind(LayoutBinder& layout) override;
    void showUserAccountlist();

    void AddButton(Node* sender, int event);  // another account, by the login box
    void LoginButton(Node* sender, int event);
};

// One remembered account.
class UserAccountPiece : public GameBaseUINode {
public:
    void bind(LayoutBinder& layout) override;
    void setUserAccountInfo(const std::string& serverName, const std::string& userName, int index);
    void onService0Button(Node* sender, int event);  // signs in with it
    void onDeleteButton(Node* sender, int event);

private:
    int _index = 0;
    Member<Label> _server, _user;
};
