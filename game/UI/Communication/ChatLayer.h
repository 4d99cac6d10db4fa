#pragma once

#include <string>
#include <string_view>

#include "engine/draw/Sprite.h"
#include "engine/service/NotificationCentre.h"
#include "engine/widget/ControlButton.h"
#include "engine/widget/EditBox.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Communication/ChatLine.h"
#include "game/UI/Shared/PagedScreen.h"
#include "game/UI/Shared/ReplyListener.h"
#include "game/UI/Shared/RowList.h"

// The chat: what everybody says, what the alliance says, and whispers. One list shows the chosen page, filled
// from the model; new lines join it at the foot. What the player has typed is the chat logic's draft: it
// stays until it has gone out, also when he closes the chat.
class ChatLayer : public GameBaseUILayer, public PagedScreen, public ReplyListener, public EditBoxDelegate {
public:
    enum Page { kAll = 1, kAlliance, kPrivate };  // as the channels
    static constexpr int kTag = 700, kTagMessage = 100, kTagRecipient = 101, kTagLines = 8001;

    // On the page where the player has begun a line, else on the first.
    static void open();

    bool init() override;
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void showPage(int page) override;
    void playerChanged(const ServerReply& reply) override;
    void replyArrived(const ServerReply& reply) override;

    void showWorldChatList() { showPage(kAll); }
    void showUnionChatList() { showPage(kAlliance); }
    void showpersonalChatList() { showPage(kPrivate); }
    void refreshChatLayerTmp(int page, const std::string& line);  // one that has just come
    void whisperTo(const std::string& name);
    void SendMsg();
    void onCreateErrNode(const std::string& text, int errType);

    void Box4Button1(Node* sender, int event);
    void Box4Button2(Node* sender, int event);
    void Box4Button3(Node* sender, int event);
    void ChatButton01(Node* sender, int event);
    void CloseButton(Node* sender, int event);

    void editBoxEditingDidBegin(EditBox* box) override;
    void editBoxEditingDidEnd(EditBox* box) override;
    void editBoxTextChanged(EditBox* box, const std::string& text) override;
    void editBoxReturn(EditBox* box) override;

private:
    Ref<EditBox> addBox(Point place, int longest, int tag);
    void nameTabs();
    bool hasNobodyToHear() const;
    void placeParts();
    void keyboardMoves();
    void addLine(const ChatLine::Record& record);
    bool say(const std::string& text);
    bool mayWhisperTo(const std::string& name);
    std::string addressee() const;
    void keepDraft();
    void showDraft();
    void lineCameBack(const Payload& channel);

    int _page = kAll;
    long long _lastSent = 0;
    Member<ControlButton> _tabs[3], _send, _close;
    Member<Node> _foot, _recipientParts;  // what stands below the list
    Member<NineSlice> _frame;
    Member<Sprite> _pageIcon;
    Ref<EditBox> _message, _recipient;
    Ref<RowList> _lines;
};
