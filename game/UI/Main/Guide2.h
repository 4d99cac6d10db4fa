#pragma once

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Main/GuideSteps.h"
#include "game/UI/Shared/ReplyListener.h"

class MainMapLayer_all;

// The guide's overlay: the adjutant says what comes next, everything but the one control for it is dark, and a
// tap there presses that control. It follows the control wherever it moves, and waits while it is not there.
// Afterwards the same overlay brings the adjutant's news.
class Guide2 : public GameBaseUINode, public ReplyListener {
public:
    enum Tag { kTagTapButton = 900, kTagCurtains = 901, kTagFrame = 910, kTagArrow = 911 };

    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void onFrame(float elapsed) override;

    void setText(int);                 // shows the step that it is at
    void setNotice(const char* text);  // one tap ends it
    void goTo(int next);               // the game has moved it on
    void battleIsOver();               // that of the intro

    void PortButton1(Node* sender, int event);  // what the frame shows was tapped
    void CloseButton(Node* sender, int event);  // the player wants to skip the rest
    void onBackButton1(Node* sender, int event);

    void replyArrived(const ServerReply& reply) override;
    void requestRefused(const ServerReply& reply) override;

    // Whether a tap on the tap button leads on now.
    bool isReady() const;
    ControlButton* tapButton() const { return _tapButton; }

    int step = 0;

private:
    MainMapLayer_all* scene() const;
    bool isIntro() const { return step >= guide::kFirstWord && step <= guide::kLastWord; }
    void pointAnywhere();
    void pointNowhere();
    void pointAt(Rect frame, bool below, int darkness);
    void drawCurtains(Rect hole, int opacity);
    void speakAt(float height);

    bool standsAside();
    bool leaveOutWhatIsDone();
    void follow(const GuideStep& row, float elapsed);
    void moveIntoSight(Node& target, const GuideStep& row, float elapsed);
    void findTheWayBack(const GuideStep& row);
    void leaveEmptyBoard();
    void beginBattle();
    void endIntro();

    Ref<ControlButton> _tapButton;
    Member<ControlButton> _backButton, _closeButton;
    Member<Label> _text;
    Member<Sprite> _usher, _more;
    Member<NineSlice> _frame, _glow;
    Member<Node> _panel;

    Rect _area;                // of the frame around the control, a frame ago
    bool _isPointing = false;  // the frame stands
    bool _isUnsure = false;    // a request was lost: only the player's record tells what has become of it
    bool _hasFought = false;
    int _ships = 0;                                                      // in port when it came to the step
    float _stillFor = 0, _lostFor = 0, _sinceLook = 0, _sinceCheck = 0;  // seconds
    float _heardFor = 0;  // seconds since it began to say what any tap ends
};
