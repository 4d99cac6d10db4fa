/*
 * The settings menu inside the game: it captions its buttons and answers their taps. Language and
 * contact open as popups over the menu, and the server list opens in the parent after a delay. The
 * game settings and the inviter's code take the menu's place, while the menu itself stays in the
 * tree, hidden, until returnTo() shows it again. Delayed steps run on this node's scheduler, so
 * closing cancels them before the node leaves its parent.
 */
#include "game/UI/Start/SyssetLayer.h"

#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Popup.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Tags.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/UI/Main/MainMapLayer_all.h"
#include "game/UI/Shared/ScreenFrame.h"
#include "game/UI/Start/StartScreens.h"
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
    layout.member("_changeId", _changeAccount);
    layout.member("_custom", _contact);
    layout.member("_invitationCode", _inviterCode);
    layout.member("_share", _share);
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
    // The id stands 50 above the user centre's button, at 350 for a button at 300. A layout
    // without that button gives 50.
    ownId->setPosition(50, (_userCentre ? _userCentre->position().y : 0) + 50);
    ownId->setColor({255, 125, 37});
    addChild(ownId);
    syssetRefresh();
}

// Sets captions and visibility afresh and adds no nodes, so it can be called repeatedly, whereas
// onNodeLoaded() adds a label with each call.
void SyssetLayer::syssetRefresh() {
    const bool hasUserCentre =
        channel().channelSDK_GetSupportFunctionFlag("_GameChannelSDK_FlagType_UserCenter");
    // The button shows only where the channel reports a user centre. A layout may lack these
    // members, hence the tests before use.
    if (_userCentre) _userCentre->setVisible(hasUserCentre);
    if (_share) _share->setVisible(false);
    if (_inviterCode) _inviterCode->setVisible(true);
    setCaption(_userCentre, gameText("gamecenter"));
    setCaption(_inviterCode, gameText("invetidTitle"));
    setCaption(_gameSettings, gameText("gameSetting"));
    setCaption(_changeAccount, gameText("changeAccount"));
    setCaption(_serverList, gameText("serverListOpt"));
    setCaption(_language, gameText("choiceLanguage"));
    setCaption(_contact, gameText("optContactUs"));
}

void SyssetLayer::syssetpasswordButton(Node*, int) { channel().channelSDK_UserCenter(); }

void SyssetLayer::syssetservicelistButton(Node*, int) {
    if (!parent()) return;
    // The curtain goes up first, and scheduleServiceLayer() loads the list kListDelay later.
    openListCurtain(parent());
    scheduleOnce(&SyssetLayer::scheduleServiceLayer, kListDelay);
}

void SyssetLayer::scheduleServiceLayer(float) {
    // The parent is asked for again, because the menu can have left it during the delay.
    if (parent()) openServerList(parent(), kTagServerListInGame);
}

void SyssetLayer::syssetlanguageButton(Node*, int) {
    Ref<Node> screen =
        GameCCBIHelper::sharedGameCCBIHelper()->getCCBNodeWithCCBIFile("SetlanguageLayer.ccbi", this);
    openPopup(screen, this, {.z = 4, .tag = 600});
}

void SyssetLayer::sysetcustomerserviceButton(Node*, int) {
    Ref<Node> screen =
        GameCCBIHelper::sharedGameCCBIHelper()->getCCBNodeWithCCBIFile("ContactLayer.ccbi", this);
    openPopup(screen, this, {.z = 90, .tag = kTagNotice});
}

void SyssetLayer::syssetchangeidButton(Node*, int) {
    // Outside the game's main screen the lookup gives null, and the tap does nothing.
    if (MainMapLayer_all* game = MainMapLayer_all::of(this)) game->backToLogin();
}

void SyssetLayer::ShareButton(Node*, int) {}

// --- Screens that take its place

void SyssetLayer::syssetgamesetButton(Node*, int) {
    // The title changes in this frame and the screen is replaced 0.1 seconds later, from the
    // scheduler instead of from within the button's own handler.
    changeScreenTitle(parent(), gameText("noticeOpt"), kTagSettingsTitle);
    scheduleOnce(&SyssetLayer::addGameParameter, kReplaceDelay);
}

void SyssetLayer::addGameParameter(float) { replaceBy("SetGameParameter.ccbi", 14, kTagGameSettings); }

void SyssetLayer::InvitationCodeButton(Node*, int) {
    changeScreenTitle(parent(), gameText("invetidTitle"), kTagSettingsTitle);
    scheduleOnce(&SyssetLayer::addInvitation, kReplaceDelay);
}

void SyssetLayer::addInvitation(float) { replaceBy("SetInvitation.ccbi", 1, kTagInviterScreen); }

// Puts the loaded screen beside this one, as a child of the same parent, and hides this one
// without removing it, so that its state survives until the way back. If loading fails or the
// parent is gone, this one stays visible.
void SyssetLayer::replaceBy(std::string_view file, int z, int tag) {
    Ref<Node> screen = GameCCBIHelper::sharedGameCCBIHelper()->getCCBNodeWithCCBIFile(file, this);
    if (!screen || !parent()) return;
    parent()->addChild(screen, z, tag);
    setVisible(false);
}

// The way back from a screen that replaceBy() put up. The menu is found by its tag in the main
// scene, and a scene without it still gets its title back.
void SyssetLayer::returnTo(Node* mainScene) {
    if (!mainScene) return;
    changeScreenTitle(mainScene, gameText("options"), kTagSettingsTitle);
    coverScreen(mainScene, kTagSettingsTitle, 0.3f);
    if (Node* menu = mainScene->getChildByTag(kTagSettings)) menu->setVisible(true);
}

// --- Closing

void SyssetLayer::syssetClose(Node*, int) {
    playClick();
    // A second tap during the 0.15 seconds stops the first sequence and starts another, so
    // ClearLayer() still runs once.
    stopAllActions();
    if (MainMapLayer_all* main = MainMapLayer_all::of(this)) main->removeTop(4);
    runAction(sequence({scaleTo(0.15f, 0.98f), call(this, &SyssetLayer::ClearLayer)}));
}

void SyssetLayer::ClearLayer() {
    // Drops the pending one-shot calls, such as the server list or a replacing screen, which would
    // otherwise still be due on a closed menu.
    unscheduleAll();
    if (MainMapLayer_all* main = MainMapLayer_all::of(this)) main->MainMapRefresh(kMapRestore);
    // Stands last, because the parent may hold the last reference and the node may be gone
    // afterwards.
    removeFromParent();
}
