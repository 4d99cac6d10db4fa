#pragma once

#include <string>

#include "engine/widget/EditBox.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Tabs.h"
#include "game/UI/Communication/ChatPlayerInfo.h"
#include "game/UI/Shared/ReplyListener.h"
#include "game/UI/Shared/RowList.h"

// Friends, and whom the player does not want to hear. He looks people up by name, too. Whom he takes off the
// lists is told to the server when he leaves.
class Social_Layer : public GameBaseUILayer, public ReplyListener {
public:
    static constexpr int kTagFriends = 8001, kTagBlacklist = 8002, kTagName = 100;

    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void playerChanged(const ServerReply& reply) override;
    void replyArrived(const ServerReply& reply) override;
    void RefreshSocialInfo(float elapsed);
    void ClearLayer();

    void Box3Button1(Node* sender, int event);
    void Box3Button2(Node* sender, int event);
    void EnterButton(Node* sender, int event);
    void CloseButton(Node* sender, int event);

private:
    Ref<RowList> addList(int tag, int rowsTag);
    void choose(Relation relation);
    void fill(RowList& list, Relation relation, std::string_view titleKey);

    Tabs _tabs;
    Member<Node> _namePlace;
    Member<ControlButton> _look;
    Ref<EditBox> _name;
    Ref<RowList> _friends, _blacklist;
};

// One of them: his card, and the way off the list.
class SocialPiece : public GameBaseUILayer {
public:
    static constexpr float kHeight = 82;

    void bind(LayoutBinder& layout) override;
    void RefreshNode(int kind, const std::string& name, int index);
    void SocialInfoButton(Node* sender, int event);
    void SocialDeleteButton(Node* sender, int event);

private:
    int _kind = kFriend, _index = 0;
    Member<Label> _name;
};
