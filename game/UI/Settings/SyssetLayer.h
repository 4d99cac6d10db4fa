/*
 * Declares the settings menu, which is at once a layer, a SettingsMenu that others can have
 * refreshed, and a listener for server replies. The button handlers are tied to the layout by name
 * in bind, and some of them finish their work in a scheduled method.
 */
#pragma once

#include "engine/draw/Label.h"
#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Shared/ReplyListener.h"
#include "game/UI/Shared/ScreenFrame.h"
#include "game/UI/Shared/SettingsMenu.h"

// The settings in the game. Game settings and the inviter's code take its place while they are open.
class SyssetLayer : public GameBaseUILayer, public SettingsMenu, public ReplyListener {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void syssetRefresh() override;
    void replyArrived(const ServerReply& reply) override;

    void syssetpasswordButton(Node* sender, int event);  // the channel's user centre
    void syssetservicelistButton(Node* sender, int event);
    void syssetgamesetButton(Node* sender, int event);
    void syssetlanguageButton(Node* sender, int event);
    void syssetchangeidButton(Node* sender, int event);
    void sysetcustomerserviceButton(Node* sender, int event);
    void InvitationCodeButton(Node* sender, int event);
    void ShareButton(Node* sender, int event);
    void syssetClose(Node* sender, int event);
    void ClearLayer();

    // These three are run by scheduleOnce, which sets their signature; the float is not used.
    void scheduleServiceLayer(float);
    void addGameParameter(float);
    void addInvitation(float);

private:
    // `add` has to be one of the scheduled methods above, since it goes to scheduleOnce as it is.
    void openPage(std::string_view titleKey, void (SyssetLayer::*add)(float));

    Member<ControlButton> _userCentre, _serverList, _gameSettings, _language, _contact, _inviterCode,
        _changeAccount;
};
