#include "game/UI/Settings/ContactLayer.h"

#include "game/UI/Shared/Screen.h"
#include "game/core/BuildSettings.h"

void ContactLayer::bind(LayoutBinder& layout) {
    layout.member("onErrNotice1", _contacts);
    layout.handler("ErrButton1", &ContactLayer::ErrButton1);
    layout.handler("onBackButton1", &ContactLayer::onBackButton1);
}

void ContactLayer::onNodeLoaded() {
    const BuildSettings& operatedBy = buildSettings();
    _contacts->setText(gameText("contact_account", operatedBy.serviceAccount) + '\n' +
                       gameText("contact_group", operatedBy.serviceGroup) + '\n' +
                       gameText("contact_mail", operatedBy.serviceMail));
}

void ContactLayer::ErrButton1(Node*, int) {
    HelperX::gameCCLog("ErrButton1 ok");
    closePopup(this);
}

void ContactLayer::onBackButton1(Node*, int) { HelperX::gameCCLog("请点击确认按钮"); }
