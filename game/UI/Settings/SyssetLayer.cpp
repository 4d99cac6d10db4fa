/*
 * Runs the settings menu: it captions the buttons, shows the player's id and leads to the further
 * screens. These open in three ways. Language and contact go over the menu as popups, the server
 * list is put on the parent behind a curtain, and game settings and the inviter's code replace the
 * menu through openPage. The last two ways wait on a timer, so the tap's handler only prepares and
 * a second method does the opening. Replies about the account end as notices on the parent.
 */
#include "game/UI/Settings/SyssetLayer.h"

#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/ServerList.h"
#include "game/core/GameChannelPayment_ChannelSDK.h"

namespace {

constexpr float kReplaceDelay = 0.1f;  // the title changes first

GameChannelPayment_ChannelSDK& channel() {
    return *GameChannelPayment_ChannelSDK::sharedGameChannelPayment_ChannelSDK();
}

}  // namespace

void SyssetLayer::bind(LayoutBinder& layout) {
    layout.member("_passwd", _userCentre);
    layout.member("_serviceList", _serverList);
    layout.member("_gameset", _gameSettings);
    layout.member("_language", _language);
    layout.member("_custom", _contact);
    layout.member("_invitationCode", _inviterCode);
    layout.member("_changeId", _changeAccount);
    layout.handler("syssetpasswordButton", &SyssetLayer::syssetpasswordButton);
    layout.handler("syssetservicelistButton", &SyssetLayer::syssetservicelistButton);
    layout.handler("syssetgamesetButton", &SyssetLayer::syssetgamesetButton);
    layout.handler("syssetlanguageButton", &SyssetLayer::syssetlanguageButton);
    layout.handler("syssetchangeidButton", &SyssetLayer::syssetchangeidButton);
    layout.handler("sysetcustomerserviceButton", &SyssetLayer::sysetcustomerserviceButton);
    layout.handler("InvitationCodeButton", &SyssetLayer::InvitationCodeButton);
    layout.handler("ShareButton", &SyssetLayer::ShareButton);
    layout.handler("syssetClose", &SyssetLayer::syssetClose);
}

void SyssetLayer::onNodeLoaded() {
    const std::string& id = GamePlayerInfo::sharedGamePlayerInfo()->m_strPlayerID;
    Ref<Label> ownId = Label::create(gameText("invitation_node3", id), "Helvetica", 30);
    ownId->setAnchor(0, 0);
    // The height comes from the user centre's button, which keeps its position even where
    // syssetRefresh hides it.
    ownId->setPosition(50, _userCentre->position().y + 50);
    ownId->setColor({255, 125, 37});
    addChild(ownId);
    syssetRefresh();
}

// The language may have changed since the menu was opened.
void SyssetLayer::syssetRefresh() {
    struct Caption {
        ControlButton* button;
        const char* key;
    };
    // Each call looks the texts up by key again and keeps none of them, so calling this once more
    // after a change of language is enough.
    for (const Caption& caption :
         {Caption{_userCentre, "gamecenter"}, Caption{_serverList, "serverListOpt"},
          Caption{_gameSettings, "gameSetting"}, Caption{_language, "choiceLanguage"},
          Caption{_contact, "optContactUs"}, Caption{_inviterCode, "invetidTitle"},
          Caption{_changeAccount, "changeAccount"}})
        setCaption(caption.button, gameText(caption.key));
    // syssetpasswordButton calls the channel without asking whether it has a user centre, so
    // hiding the button is what keeps players from reaching it there.
    _userCentre->setVisible(
        channel().channelSDK_GetSupportFunctionFlag("_GameChannelSDK_FlagType_UserCenter"));
}

// The account of one of its pages has changed. The notice leads back here.
void SyssetLayer::replyArrived(const ServerReply& reply) {
    // The notice hangs on the parent, not on this menu. Replies with other ids than the two below
    // pass without effect.
    auto tell = [&](const std::string& text) { showNotice(parent(), text, kNoticeSettings, 999); };
    if (reply.id == "12") {
        HelperX::gameCCLog("绑定成功");
        tell(gameText("bindSuccess", GameSysLoginInfo::sharedGameSysLoginInfo()->m_szLoginName));
    } else if (reply.id == "13") {
        HelperX::gameCCLog("修改密码成功");
        tell(gameText("changePasswordSuccess"));
    }
}

void SyssetLayer::syssetpasswordButton(Node*, int) { channel().channelSDK_UserCenter(); }

void SyssetLayer::syssetservicelistButton(Node*, int) {
    if (!parent()) return;
    openListCurtain(parent());
    scheduleOnce(&SyssetLayer::scheduleServiceLayer, kListDelay);
}

void SyssetLayer::scheduleServiceLayer(float) {
    // Asked a second time, because the menu may have lost its parent during kListDelay.
    if (parent()) openServerList(parent(), kTagServerListInGame);
}

void SyssetLayer::syssetlanguageButton(Node*, int) {
    openPopup("SetlanguageLayer.ccbi", this, {.z = 90, .tag = 600});
}

void SyssetLayer::sysetcustomerserviceButton(Node*, int) {
    openPopup("ContactLayer.ccbi", this, {.z = 90, .tag = kTagNotice});
}

void SyssetLayer::syssetchangeidButton(Node*, int) {
    if (GameScene* game = gameScene()) game->backToLogin();
}

void SyssetLayer::ShareButton(Node*, int) {}

// --- Screens that take its place

// One at a time: fingers stay off until it stands.
void SyssetLayer::openPage(std::string_view titleKey, void (SyssetLayer::*add)(float)) {
    // The new title goes up at once, while `add` runs after kReplaceDelay. The lock is given the
    // same time as the timer, so that a second tap cannot schedule another page in between.
    // Without a game scene there is no lock, but the page still comes.
    changeScreenTitle(parent(), gameText(titleKey), kTagSettingsTitle);
    if (GameScene* game = gameScene()) game->lockForScreen(kReplaceDelay);
    scheduleOnce(add, kReplaceDelay);
}

void SyssetLayer::syssetgamesetButton(Node*, int) { openPage("noticeOpt", &SyssetLayer::addGameParameter); }

void SyssetLayer::addGameParameter(float) {
    openInPlaceOf(this, "SetGameParameter.ccbi", 14, kTagGameSettings);
}

void SyssetLayer::InvitationCodeButton(Node*, int) { openPage("invetidTitle", &SyssetLayer::addInvitation); }

void SyssetLayer::addInvitation(float) { openInPlaceOf(this, "SetInvitation.ccbi", 1, kTagInviterScreen); }

// --- Closing

void SyssetLayer::syssetClose(Node*, int) {
    playClick();
    // ClearLayer is handed over rather than called here, so the menu still stands when this
    // handler returns.
    closeInFourthFrame(this, &SyssetLayer::ClearLayer);
}

void SyssetLayer::ClearLayer() { leaveScreen(this); }
