/*
 * Keeps the elite stages as one text beside its date, each stage being a state digit and six ship
 * counts of three digits. The text is filled from the boss table or from a received string, and
 * the other methods read or overwrite it by offset, so it must hold every stage before they are
 * called. dailyWork starts the stages afresh when the date changes.
 */
#include "game/Gameplayerinfo/GameUnionChallenge.h"

#include "engine/base/Text.h"
#include "game/Gameplayerinfo/AllianceRecords.h"
#include "game/Gameplayerinfo/GamePlayerUnionInfo.h"
#include "game/tables/Catalogue.h"

namespace {

constexpr int kStages = GamePlayerUnionInfo::kEliteStages;
constexpr int kSlots = 6;
constexpr std::size_t kDateWidth = 8;
constexpr std::size_t kStageWidth = 1 + 3 * kSlots;
constexpr std::size_t kStagesWidth = kStages * kStageWidth;

bool isStage(int stage) { return stage >= 1 && stage <= kStages; }
// Each stage takes 19 characters, so stage 3 starts at offset 38.
std::size_t stageAt(int stage) { return (stage - 1) * kStageWidth; }

std::string freshStage(int stage) {
    std::string text = "0";
    // A stage has one table row, in which the slots' counts lie slotColumns apart.
    for (int slot = 0; slot < kSlots; ++slot)
        text += fixedNumber(BossLib.number(stage - 1, BossLib.count + slot * BossLib.slotColumns), 3);
    return text;
}

}  // namespace

void GameUnionChallenge::cleanSharedUnionInfo() {
    m_strDate = m_C_Time.GetDateTime();
    m_strStages.clear();
    for (int stage = 1; stage <= kStages; ++stage) m_strStages += freshStage(stage);
}

int GameUnionChallenge::dailyWork() {
    // Any difference counts as a new day, even a device clock that was set back.
    if (m_strDate == m_C_Time.GetDateTime()) return 0;
    cleanSharedUnionInfo();
    return 1;
}

int GameUnionChallenge::getChallengeFromString(std::string_view text) {
    // A text that is too short changes nothing; characters beyond the last stage are ignored.
    if (text.size() < kDateWidth + kStagesWidth) return -1;
    m_strDate = text.substr(0, kDateWidth);
    m_strStages = text.substr(kDateWidth, kStagesWidth);
    return 0;
}

std::string GameUnionChallenge::getUnionChallenge() {
    m_strCombined = m_strDate + m_strStages;
    return m_strCombined;
}

std::string GameUnionChallenge::getEliteInfo() const { return m_strCombined.substr(0, kStagesWidth); }

int GameUnionChallenge::setFleetByPostion(int stage, int state, int count1, int count2, int count3,
                                          int count4, int count5, int count6) {
    if (!isStage(stage)) return -1;
    std::string text = fixedNumber(state, 1);
    for (int count : {count1, count2, count3, count4, count5, count6}) text += fixedNumber(count, 3);
    m_strStages.replace(stageAt(stage), kStageWidth, text);
    return 0;
}

int GameUnionChallenge::getShipQuantity_By_Pos_And_Index(int stage, int slot) const {
    if (!isStage(stage) || slot < 1 || slot > kSlots) return -1;
    // The 1 skips the state digit: slot 4 of stage 2 is read at 19 + 1 + 9 = 29.
    return readNumber(m_strStages.substr(stageAt(stage) + 1 + 3 * (slot - 1), 3));
}

int GameUnionChallenge::setEliteFlags(int stage, int state) {
    if (!isStage(stage) || state < 0 || state > 1) return -1;
    // Overwrites a single character, so the stage's ship counts stay as they are.
    m_strStages[stageAt(stage)] = static_cast<char>('0' + state);
    return 0;
}

int GameUnionChallenge::getEliteFlags(int stage) const {
    return isStage(stage) ? readNumber(m_strStages.substr(stageAt(stage), 1)) : -1;
}
