#pragma once

#include <functional>
#include <string_view>

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/service/NotificationCentre.h"
#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Shared/AgreementGate.h"

// The login scene's one screen: shows where and as whom one plays, and leads into the game. A fresh one
// forgets the player who was signed in before, so every way back from the game ends here.
class HomeLayer : public GameBaseUILayer, public AgreementGate {
public:
    ~HomeLayer() override;
    static Ref<Scene> scene();

    bool init() override;
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void onEnterTransitionDidFinish() override;

    // --- Who and where.
    void Refresh(int what);  // 0 the server's line, 1 or 2 the player's
    void ShowState(bool);    // hides what leads to the accounts

    // --- The widgets make room for the login box and the new role.
    void SetButtonState(bool enabled);
    void AnimationType(int type);  // 1 slides them out, 2 back in
    bool buttonsShown() const { return _buttonsShown; }
    void popupClosed();  // brings them back, unless another popup has done so

    // For a login that finds no list of servers, as when the line was dead at the start: once it has come, the
    // login goes on.
    void fetchServers(std::function<void()> login);

    // --- Buttons.
    void LoginButton(Node* sender, int event);
    void SetButton(Node* sender, int event);
    void SetButton1(Node* sender);  // the login box
    void ServerListButton(Node* sender, int event);
    void ContactButton(Node* sender, int event);
    void UserAgreementButton(Node* sender, int event);

    // --- The agreement gate. Nobody signs in or opens the accounts before accepting the agreement.
    enum PendingAction { kPendingNothing, kPendingLogin, kPendingAccount };
    PendingAction pendingAction = kPendingNothing;  // what goes on once it is accepted
    void askAgreement(PendingAction then);
    void goOn() override;

    // --- Keys, replies, errors and the wait lock.
    void keyBackClicked() override;
    void netReturnNotifyToHomeLayer(const Payload& reply);
    void netReturnErrorHomeLayer(const Payload& error);
    void serversArrived(const Payload& area);
    void ShowLockLayer(const Payload& command);

private:
    void resetGame();
    void showPress(Node* sender, int event);
    void startIdleAnimations();
    void scheduleUserListLayer(float);
    void scheduleServiceLayer(float);
    void openNewRole();
    void serversKnown();
    void stopObserving();

    bool _buttonsShown = true;
    std::function<void()> _waitingLogin;  // for the servers
    Member<Label> _serviceNotice, _serviceId, _welcome, _nikeName, _version;
    Member<Label> _loginLabel, _setLabel;
    Member<ControlButton> _loginButton, _listButton, _setButton;
    Member<Sprite> _servicePic, _servicePic2, _setPlayerIdPic, _setPlayerIdPic2, _loginPic, _nationalFlag,
        _movingLight;
    Member<Node> _loginLight;  // around it: goes where the login button goes
};
