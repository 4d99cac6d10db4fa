#include "game/UI/Shared/Marks.h"

#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Tags.h"

void highlight(Node* parent, Point centre, Size size, float seconds, int z) {
    Ref<FrameAni> mark = loadLayout<FrameAni>("FrameAni.ccbi", parent);
    if (!mark) return;
    mark->frame_icon->setSize(size);
    mark->setPosition(centre);
    mark->schedule(&FrameAni::ClearIcon, seconds);
    parent->addChild(mark, z, kTagHighlight);
}
