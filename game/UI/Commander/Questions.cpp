/*
 * Holds the questions about the commander as a table: each row ties a code to the call that a yes
 * sends and to the answers for its results. Only the energy question works out its subject and
 * price here, from the player's present state. The medals share one template for their calls.
 * commanderQuestions hands the table out.
 */
#include "game/UI/Shared/Question.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/Subjects.h"
#include "game/rules/Prices.h"

namespace {

// Each of a day's purchases is dearer than the one before, and brings no more than is missing.
// Points come back by themselves meanwhile.
Standing energy(const SelectLayer& dialog) {
    const GamePlayerCommanderInfo& commander = player().playerCommanderInfo;
    const int points = price::energyPoints(commander.missingEnergy());
    // With nothing missing there is no offer, only the reason.
    if (points == 0) return {.reason = "energy is full"};
    const std::string thing = std::to_string(points);
    // The price follows from the purchases already made. The points are compared as text with
    // those asked about: if the question named 30 and only 28 are missing by now, the texts differ
    // and the reason is set.
    return {.thing = thing,
            .price = price::energy(commander.energyPurchases),
            .reason = thing == dialog.asked.thing ? "" : "netretcode_BZ"};
}

// The dialog is all that send receives, so the medal's number has to be built into the function
// itself.
template <int choice>
int buyPopularity(SelectLayer&) {
    return facade().CommerderBuyPopularity(choice);
}

// The same result number means different things to different questions: 6 is kHighest for a medal
// but kAboveCommander for a raise, so each row must list the one that fits its call.
constexpr Answer kMedalToday{5, Answer::Tell, "reputation_scene_have_accept"};
constexpr Answer kHighest{6, Answer::Tell, "reputation is highest"};
constexpr Answer kAboveCommander{6, Answer::Tell, "netretcode_36", 0, answer::kDayLimitLog};

// The medal codes must match the "B3" and kind that HonoursPiece puts together. B31 is the one row
// without Pays, and it has its own texts for 5, 1, -1 and 3.
const Question kQuestions[] = {
    {.code = "B6",
     .yes = Question::Pays,
     .about = energy,
     .changed = "price has changed",
     .send = [](SelectLayer&) { return facade().CommerderBuyPower(); },
     .answers = {answer::kDayLimit, answer::kSell4, answer::kClose1, answer::kNetWrong}},
    {.code = "B7",
     .yes = Question::Pays,
     .send = [](SelectLayer&) { return facade().CommerderLeadershipUpdate(); },
     .answers = {kAboveCommander, answer::kSell4, answer::kClose1, answer::kNetWrong}},
    {.code = "BB",
     .yes = Question::Pays,
     .send = [](SelectLayer&) { return facade().CommerderDefenseUpdate(); },
     .answers = {kAboveCommander, answer::kSell4, answer::kClose1, answer::kNetWrong}},
    {.code = "B31",
     .send = buyPopularity<1>,
     .answers = {{5, Answer::Tell, "reputation_scene_prompt_2"},
                 kHighest,
                 {1, Answer::Tell, "reputation_scene_prompt_3"},
                 {-1, Answer::Tell, "reputation_scene_prompt_3"},
                 {3, Answer::Tell, "reputation_scene_prompt_0"},
                 answer::kNetWrong}},
    {.code = "B32",
     .yes = Question::Pays,
     .send = buyPopularity<2>,
     .answers = {answer::kSell4, kMedalToday, kHighest, answer::kClose1, answer::kNetWrong}},
    {.code = "B33",
     .yes = Question::Pays,
     .send = buyPopularity<3>,
     .answers = {answer::kSell4, kMedalToday, kHighest, answer::kClose1, answer::kNetWrong}},
    {.code = "B34",
     .yes = Question::Pays,
     .send = buyPopularity<4>,
     .answers = {answer::kSell4, kMedalToday, kHighest, answer::kClose1, answer::kNetWrong}},
    {.code = "B2",
     .yes = Question::Pays,
     .send = [](SelectLayer&) { return facade().CommerderSkillReset(); },
     .answers = {{2, Answer::Tell, "no_skill_to_clear", 0,
                  "当前所有技能等级为0，无需重置. selectNo[%d] TransType[%s] "},
                 answer::kSell4,
                 answer::kClose1,
                 answer::kNetWrong},
     .noticeType = 229},
};

}  // namespace

Questions commanderQuestions() { return kQuestions; }
