/*
 * Reads the five options from the player record, one digit each, in a fixed order.
 */
#include "game/Gameplayerinfo/GamePlayerConfigInfo.h"

#include "game/Gameplayerinfo/SectionWidths.h"
#include "game/core/RecordCutter.h"

int GamePlayerConfigInfo::getConfigInfoFromNetString(std::string_view record) {
    // A record of another length changes nothing and gives -1.
    if (record.size() != width::kOptions.now) return -1;
    RecordCutter cut(record);
    m_iAttack_Notification = cut.digits(1);
    m_iComplete_Building_Notification = cut.digits(1);
    m_iEnergy_Full_Notification = cut.digits(1);
    m_iAutoStayHere_For_Open_Mining = cut.digits(1);
    m_iAutoSupplyShips = cut.digits(1);
    return 0;
}
