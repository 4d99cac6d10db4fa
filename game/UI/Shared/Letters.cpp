#include "game/UI/Shared/Letters.h"

#include "engine/base/Clock.h"
#include "game/UI/Shared/GameScene.h"
#include "game/core/GameBaseTextLoader.h"
#include "game/core/RecordCutter.h"

void writeLetter(std::string_view receiver, Node* over, std::string_view title) {
    if (auto* paper = openScreen<LetterPaper>("WriteEmailLayer", {.over = over}))
        paper->address(receiver, title);
}

void writeToAlliance(Node* over) {
    auto* paper = openScreen<LetterPaper>("WriteEmailLayer", {.over = over});
    if (!paper) return;
    paper->address(gameText("alliance_scene_all_member"), "");
    paper->removeRect1();
}

std::string mailTime(long long time) {
    const std::tm local = clock::localTime(time);
    return gameText("email_time", zeroPadded(local.tm_mon + 1, 2), zeroPadded(local.tm_mday, 2),
                    zeroPadded(local.tm_hour, 2), zeroPadded(local.tm_min, 2));
}
