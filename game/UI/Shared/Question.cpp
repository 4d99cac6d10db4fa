#include "game/UI/Shared/Question.h"

#include <algorithm>
#include <vector>

#include "engine/base/Shared.h"
#include "game/core/HelperX.h"
#include "game/net/GameSysLoginInfo.h"

namespace {

struct KnownQuestions {
    virtual ~KnownQuestions() = default;
    virtual bool init() { return true; }
    std::vector<Questions> tables;
};

// Nothing for a result that is answered as everywhere.
const Answer* answerFor(const Question& question, int result) {
    for (const Answer& answer : question.answers)
        if (answer.result == result || (answer.result == Answer::kShort && result >= Answer::kShort))
            return &answer;
    if (result == kRequestSent || result == kRequestBusy) return nullptr;
    for (const Answer& answer : question.answers)
        if (answer.result == Answer::kOther) return &answer;
    return nullptr;
}

void send(SelectLayer& dialog, const Question& question) {
    Ref<SelectLayer> kept(&dialog);
    Ref<Node> screen(dialog.ancestor(question.noticeSteps));
    const int result = question.send(dialog);
    const Answer* found = answerFor(question, result);
    if (!found) {
        showResult(screen, result, {}, question.noticeType, question.noticeZ);
        return dialog.removeFromParent();
    }
    const Answer& answer = *found;
    if (*answer.log) HelperX::gameCCLog(answer.log, dialog.selectNo, dialog.TransType);
    if (answer.does == Answer::Stay) return;
    const std::string text = gameText(answer.text, std::max(result - 10, 0));
    if (answer.does == Answer::Sell || answer.does == Answer::SellLevel) {
        dialog.ask(answer.number, text);
        return dialog.setButtonTitleLayer(answer.does == Answer::Sell ? SelectLayer::kCrystalCaptions
                                                                      : SelectLayer::kLevelCaptions);
    }
    if (answer.does == Answer::Tell) showNotice(screen, text, question.noticeType, question.noticeZ);
    dialog.removeFromParent();
}

}  // namespace

void registerQuestions(Questions rows) { shared<KnownQuestions>()->tables.push_back(rows); }

const Question* questionOf(int number, std::string_view code) {
    for (Questions rows : shared<KnownQuestions>()->tables)
        for (const Question& row : rows)
            if (row.number == number && row.code == code) return &row;
    return nullptr;
}

void answerYes(SelectLayer& dialog, const Question& question) {
    if (*question.log) HelperX::gameCCLog(question.log);
    const Standing now = question.about ? question.about(dialog) : Standing();
    if (question.about && !dialog.asked.holdsFor(now)) {
        showNotice(dialog.ancestor(question.noticeSteps),
                   gameText(*now.reason ? now.reason : question.changed), question.noticeType,
                   question.noticeZ);
        return dialog.removeFromParent();
    }
    if (question.send) return send(dialog, question);
    question.act(dialog);
}
