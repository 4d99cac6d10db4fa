#pragma once

#include <string>

#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Notices/Notice.h"
#include "game/UI/Shared/ReplyListener.h"
#include "game/UI/Shared/TextPage.h"

// All about a notice. A prize shows what it brings, and is taken here.
class AnnouncementDetails : public GameBaseUILayer, public ReplyListener {
public:
    enum Tag { kTagText = 8003, kTagGifts = 8004 };

    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void show(const Notice& notice);
    void replyArrived(const ServerReply& reply) override;
    void requestRefused(const ServerReply& reply) override;
    void PortButton1(Node* sender, int event);

private:
    void RefreshDetail(float elapsed);
    void refreshTime(float elapsed);
    void setC6Info(float elapsed);
    void addInfo(const std::string& text);
    void showGifts(const std::string& gifts);

    Notice _notice;
    Ref<TextPage> _text;
    Member<Label> _title, _timeCaption, _time;
    Member<Sprite> _bar;
    Member<ControlButton> _take;
};
