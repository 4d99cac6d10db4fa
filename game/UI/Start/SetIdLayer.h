#pragma once

#include <string>
#include <string_view>

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/EditBox.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"

// The login box: as a guest of this device, or with name and password, on the server that it shows.
class SetIdLayer : public GameBaseUINode {
public:
    bool init() override;
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void refresh();  // another server was chosen
    void SetInputBoxVisible(bool visible);

    void VistorButton(Node* sender, int event);
    void UserButton(Node* sender, int event);
    void BackButton(Node* sender, int event);
    void removeNode(float);
    void ServerListButton(Node* sender, int event);

private:
    void showServer(const std::string& text);
    void refuse(const std::string& text);
    // Says why a login was not sent, if it was not. When it lacks the list of servers, that is fetched, and the
    // login's button is pressed again.
    void explain(int result, std::string_view noServerKey, void (SetIdLayer::*button)(Node*, int));

    Ref<EditBox> _accountBox, _passwordBox;
    Member<Label> _service, _serviceShadow, _login;
    Member<NineSlice> _accountFrame, _passwordFrame;
};
