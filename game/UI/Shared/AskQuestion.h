#pragma once

#include <string>
#include <string_view>

#include "game/GamePlatFun/GameEngine/GameBaseClass/Popup.h"

class SelectLayer;

// Which thing a question is about. Whoever asks tells it; the action reads it here alone, for the game goes
// on while the question is open.
struct QuestionArguments {
    int m_iSelectArg = 0;  // a building, a technology, a cell as x * 1000 + y, a task's type
    std::string m_strFleetId{};
    std::string m_strProductId{};  // of the first purchase
    std::string m_strMemberId{};   // of an alliance's member
    int m_iMemberValue = 1;
    int m_iArenaArg = 0;  // the opponent's rank
    std::string m_strOpponentId{};
};

// Puts a question over a screen, with the captions that go with its number; Question.h tells where "yes" has
// its row. Nothing when it cannot be opened.
SelectLayer* askQuestion(Node* parent, int selectNo, std::string_view question, const PopupPlace& place = {},
                         const QuestionArguments& about = {});
SelectLayer* askQuestion(Node* parent, std::string_view transaction, std::string_view question,
                         const PopupPlace& place = {}, const QuestionArguments& about = {});
// Crystals are short: whether to buy some.
SelectLayer* offerCrystals(Node* parent, const PopupPlace& place = {});
// Whether to buy as much energy as comes now, or why there is none to buy. What led here may stand before.
void offerEnergy(Node* parent, const PopupPlace& place, std::string_view why = {});
