/*
 * Supplies the start screens' questions, each with a log text and the function that carries out
 * the answer.
 */
#include "game/UI/Shared/AgreementGate.h"
#include "game/UI/Shared/Question.h"
#include "game/UI/Shared/Subjects.h"
#include "game/net/GameSysLoginInfo.h"

namespace {

void serversAgain(SelectLayer& dialog) {
    facade().ServergetServerList("1", false);
    dialog.removeFromParent();
}

void acceptAgreement(SelectLayer& dialog) {
    facade().setreadFlag(true);
    // Holds the dialog through goOn, which may change the screen beneath it, because closePopup
    // still needs it afterwards.
    Ref<SelectLayer> kept(&dialog);
    if (auto* gate = dynamic_cast<AgreementGate*>(dialog.parent())) gate->goOn();
    closePopup(&dialog);
}

const Question kQuestions[] = {
    {.number = SelectLayer::kServersAgain, .log = "刷新服务器列表", .act = serversAgain},
    {.number = SelectLayer::kAgreement, .log = "同意用户协议", .act = acceptAgreement},
};

}  // namespace

Questions startQuestions() { return kQuestions; }
