#include "game/UI/Shared/OrderParts.h"

#include "game/core/GameQenHelper.h"

void NeedRow::bind(LayoutBinder& layout, const std::string& name) {
    layout.member(name + "_requirement", requirement);
    layout.member(name + "_quantity", quantity);
    layout.member(name + "_flag", flag);
}

void NeedRow::show(int needed, int owned) {
    const bool isMet = owned >= needed;
    requirement->setText(GameQenHelper::getUINumber(needed));
    quantity->setText(GameQenHelper::getUINumber(owned));
    quantity->setColor(isMet ? Color{255, 255, 255} : Color{255, 0, 0});
    flag->setFrame(isMet ? "ty_02.png" : "ty_01.png");
}
