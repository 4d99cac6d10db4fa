#pragma once

#include <initializer_list>
#include <span>
#include <string_view>

#include "game/UI/Shared/SelectLayer.h"
#include "game/UI/Shared/ShowNotice.h"

// What comes of a request that "yes" has sent. The first row that fits answers; 0 and -1 close the dialog
// when no row says otherwise.
struct Answer {
    static constexpr int kShort = 11;   // and above: so many crystals and 10 are missing
    static constexpr int kOther = 999;  // every result that has no row

    int result;
    enum Does {
        Close,
        Stay,
        Tell,
        Sell,       // the dialog asks whether to buy crystals
        SellLevel,  // the same, for a higher VIP level
    } does;
    const char* text = "";  // a key; "%d" in a text takes the missing crystals
    int number = 0;         // of the question that follows
    const char* log = "";   // may name the dialog's number and code
};

// What "yes" does, found by the dialog's number or its transaction code. Every subject lists its own in its
// Questions.cpp:
//
//     const Question kQuestions[] = {
//         {.code = "B2", .yes = Question::Pays, .send = resetSkills, .answers = {answer::kSell4}},
//         {.code = "82", .yes = Question::Pays, .about = voyage, .send = landAtOnce},
//         {.code = "E6", .yes = Question::Ends, .act = leaveAlliance},
//     };
//     Questions commanderQuestions() { return kQuestions; }
struct Question {
    int number = 0;
    std::string_view code{};
    enum Yes { Green, Pays, Ends };
    Yes yes = Green;  // the button's colour: yellow where it pays, red where it ends
    const char* log = "";

    // What it is about, as that stands now. "Yes" acts only on what was asked; of anything else it says that
    // it has changed.
    Standing (*about)(const SelectLayer& dialog) = nullptr;
    const char* changed = "netretcode_11";

    int (*send)(SelectLayer& dialog) = nullptr;  // a request, or
    std::initializer_list<Answer> answers{};
    int noticeType = kNoticePlain;
    int noticeSteps = 1;  // up to the screen that shows the notice
    int noticeZ = 99;

    void (*act)(SelectLayer& dialog) = nullptr;  // anything else; it closes the dialog itself
};
using Questions = std::span<const Question>;

// From now on dialogs find these. The rows must stay.
void registerQuestions(Questions rows);
// Nothing when no subject knows the number or the code.
const Question* questionOf(int number, std::string_view code);
// The player has said yes.
void answerYes(SelectLayer& dialog, const Question& question);

// Answers that several subjects give.
namespace answer {
constexpr const char* kDayLimitLog =
    "今日购买能量次数已达上限,升级VIP等级可提高购买次数上限 selectNo[%d] TransType[%s] ";
constexpr Answer kTooLate{2, Answer::Tell, "netretcode_11"};
constexpr Answer kNetWrong{Answer::kOther, Answer::Tell, "net is wrong"};
constexpr Answer kClose1{1, Answer::Close};
constexpr Answer kSellMissing{Answer::kShort, Answer::Sell, "gemNotEnough", SelectLayer::kBuyCrystals,
                              "行这项操作还需要 %%d 个水晶.是否购买?"};
constexpr Answer kTellMissing{Answer::kShort, Answer::Tell, "还差%d水晶才能完成这项工作"};
constexpr Answer kSell3{3, Answer::Sell, "pleaseBuyGem", SelectLayer::kBuyCrystals};
constexpr Answer kSell4{4, Answer::Sell, "pleaseBuyGem", SelectLayer::kBuyCrystals};
constexpr Answer kDayLimit{5, Answer::Tell, "energy today times limite", 0, kDayLimitLog};
}  // namespace answer
