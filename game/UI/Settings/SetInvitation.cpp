#include "game/UI/Settings/SetInvitation.h"

#include "game/UI/Shared/Screen.h"
#include "game/rules/Rewards.h"

namespace {

constexpr std::size_t kCodeLength = 10;  // a player's id

}  // namespace

void SetInvitation::bind(LayoutBinder& layout) {
    layout.member("_inviter", _inviter);
    layout.member("_inviterNotice1", _notice1);
    layout.member("_inviterposition", _codePlace);
    layout.member("_binding", _bindButton);
    layout.member("bg", _background);
    layout.handler("BindingButton", &SetInvitation::BindingButton);
    layout.handler("CloseButton", &SetInvitation::CloseButton);
}

void SetInvitation::onNodeLoaded() {
    _background->setSize(600, isShortWindow() ? 724 : 900);

    _code = EditBox::create({380, 50}, "Email_bg1.png");
    _code->setFont("Helvetica", 20);
    _code->setPlaceholder(gameText("invitation_notice1", kCodeLength));
    _code->setMaxLength(kCodeLength);
    _code->setInputMode(EditBox::InputMode::PhoneNumber);
    _code->setSensitive(true);
    _code->setAnchor(0, 0);
    _code->setPosition(_codePlace->position());
    addChild(_code, 10, kTagNotice);  // below the notices, which have the same tag
    InviterRefresh();
}

void SetInvitation::InviterRefresh() {
    const GamePlayerInfo& player = *GamePlayerInfo::sharedGamePlayerInfo();
    const bool bound = player.m_bInviterBound;
    const std::string text =
        HelperX::getReplaceAllStr(gameText("invitation_node1", player.m_strPlayerID), "|", "\n");
    _notice1->setText(text + "\n\n\n" +
                      gameText(bound ? "invetid_filled" : "invitation_node2", kBindingReward));
    showWhen(!bound, {_inviter, _codePlace, _bindButton});
    setInputBoxVisible(!bound);
}

void SetInvitation::setInputBoxVisible(bool visible) {
    if (_code) _code->setVisible(visible);
}

void SetInvitation::BindingButton(Node*, int) {
    playClick();
    HelperX::gameCCLog("VistorButton Clicked");
    const std::string code = _code->text();
    if (code.size() != kCodeLength) return refuse(gameText("invitation_length_invalid", kCodeLength));
    if (code.find_first_of("*%&$#@| ") != std::string::npos) {
        HelperX::gameCCLog("你输入了系统分隔符");
        return refuse(gameText("netretcode_CJ"));
    }
    const int result = GameSysLoginInfo::sharedGameSysLoginInfo()->ServerbindInviterID14(code);
    if (result == kRequestNoServer) {
        HelperX::gameCCLog("请先选择服务器");
        refuse(gameText("netretcode_60"));
    } else if (result == 2) {
        HelperX::gameCCLog("已经绑定过");
        refuse(gameText("invetid_filled"));
    }
}

void SetInvitation::refuse(const std::string& text) { showNotice(this, text, 1); }

void SetInvitation::CloseButton(Node*, int) {
    stopAllActions();
    playClick();
    returnToSettings(parent());
    removeFromParent();
}

// The server has taken the code: the settings come back.
void SetInvitation::replyArrived(const ServerReply& reply) {
    if (reply.id != "14") return;
    Node* gameScene = parent();
    showNotice(gameScene, gameText("invitation_sucess", kBindingReward), kNoticeSettings);
    returnToSettings(gameScene);
    removeFromParent();
}
