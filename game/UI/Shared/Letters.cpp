#include "game/UI/Shared/Letters.h"

#include "game/UI/Shared/GameScene.h"
#include "game/core/GameBaseTextLoader.h"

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
