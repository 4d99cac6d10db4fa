#include "game/UI/Shared/Reports.h"

#include "game/UI/Shared/GameScene.h"

bool openBattleReport(const ReportLink& link, Node* over) {
    Node* screen = openScreen("BattleReports", {.over = over});
    if (auto* reader = dynamic_cast<ReportReader*>(screen)) reader->read(link, over);
    return screen;
}
