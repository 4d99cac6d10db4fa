#pragma once

#include <string>

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Communication/ChatLine.h"
#include "game/UI/Shared/ReplyListener.h"

enum Relation { kStranger, kFriend, kBlacklisted };  // as the model has them

// The card of a player: who he is, and what one can do about him. It stands on a screen, which waits while
// the player writes to him.
class ChatPlayerInfo : public GameBaseUINode, public ReplyListener {
public:
    static constexpr int kTag = 880;
    // What is known of him from a chat line, or from the server's answer to World7A().
    static void open(Node* screen, const ChatLine::Record& line);
    static void open(Node* screen);

    void bind(LayoutBinder& layout) override;
    void replyArrived(const ServerReply& reply) override;

    void refreshState();
    void onCreateErrNode(const std::string& text, int errType);
    void onBackButton1(Node*, int) {}  // keeps taps from what lies behind
    void CloseButton(Node* sender, int event);
    void Chat_privateButton(Node* sender, int event);
    void EmailButton(Node* sender, int event);
    void FriendButton(Node* sender, int event);
    void BlackListButton(Node* sender, int event);

private:
    struct Person {
        std::string name, gender;
        int level = 0, rank = 0, power = 0;
        std::string alliance;  // empty for none
    };
    static Person personOf(const ChatLine::Record& line);
    static Person personAsked();
    int relation() const;
    static void open(Node* screen, const Person& person);

    void RefreshNode(const Person& person);
    void addPerson(Relation relation, std::string_view knownKey);
    bool isPlayerHimself() const;

    std::string _name;
    Member<Label> _title, _power, _alliance;
    Member<Sprite> _head;
    Member<ControlButton> _friend, _blacklist;
};
