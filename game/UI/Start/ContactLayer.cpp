/*
 * Fills and closes the popup with the operator's contacts. onNodeLoaded writes the texts into the
 * members that bind has named, with the contacts from buildSettings. Only the confirm button
 * closes the popup.
 */
#include "game/UI/Start/ContactLayer.h"

#include "game/GamePlatFun/GameEngine/GameBaseClass/Popup.h"
#include "game/core/BuildSettings.h"
#include "game/core/HelperX.h"

void ContactLayer::bind(LayoutBinder& layout) {
    layout.member("onErrNotice1", _contacts);
    layout.member("onErrNotice2", _notice2);
    layout.member("_title", _title);
    layout.member("_lclosebutton", _closeLabel);
    layout.member("_onBackButton1", _cover);
    layout.member("err_button01", _closeButton);
    layout.handler("ErrButton1", &ContactLayer::ErrButton1);
    layout.handler("onBackButton1", &ContactLayer::onBackButton1);
}

void ContactLayer::onNodeLoaded() {
    // Opacity goes up to 255, so at 100 the screen behind still shows through.
    if (_cover) _cover->setOpacity(100);
    setText(_title, "dialog_title_prompt");
    setText(_closeLabel, "confirm");
    const BuildSettings& operatedBy = buildSettings();
    if (_contacts)
        _contacts->setText(formatText("客服QQ：%s\n客服QQ群：%s\n客服邮箱：%s", operatedBy.serviceAccount,
                                      operatedBy.serviceGroup, operatedBy.serviceMail));
    ::setTouchPriority(-30, {_cover, _closeButton});
}

void ContactLayer::ErrButton1(Node*, int) {
    HelperX::gameCCLog(true, "ErrButton1 ok");
    GameUILogic::sharedGameUILogic()->nodeSwitch(this, kActCallBack_Clean, kNodeSwitch_PopBig);
}

// A tap on the cover doesn't close the popup; the log line says to use the confirm button.
void ContactLayer::onBackButton1(Node*, int) { HelperX::gameCCLog(true, "请点击确认按钮"); }
