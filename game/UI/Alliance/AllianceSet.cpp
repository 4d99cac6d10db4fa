/*
 * Lets the player edit the two texts of an alliance and save each by itself. A tap on a paper
 * opens the phone's input under that text's name, and the typed words come back as a notification,
 * which puts them into the page. Saving reads from the page, so a save asked for during typing is
 * put off until the words are there. The server's reply then replaces the text with what was
 * stored.
 */
#include "game/UI/Alliance/AllianceSet.h"

#include <utility>

#include "game/UI/Shared/Screen.h"
#include "game/core/Notifications.h"
#include "game/net/transport/GameInputUILogic.h"
#include "game/rules/Alliance.h"

namespace {

// In the order of Text, whose values start at 1: Declaration uses the first name and Notice the
// second. The observers and showOSInputView() must use the same names, or the typed text finds no
// way back.
constexpr std::string_view kInputs[] = {"0002", "0003"};

}  // namespace

void AllianceSet::bind(LayoutBinder& layout) {
    layout.member("bg1", _boxes[0].paper);
    layout.member("bg2", _boxes[1].paper);
    layout.member("m_pCursorSprite", _cursor);
    layout.handler("SetButton1", &AllianceSet::SetButton1);
    layout.handler("SetButton2", &AllianceSet::SetButton2);
    layout.handler("CloseButton", &AllianceSet::CloseButton);
}

void AllianceSet::onNodeLoaded() {
    constexpr float kMargin = 22;
    addScreenFrame(this, gameText("alliance_scene_setting_title"));
    int tag = 8000;
    for (Box& each : _boxes) {
        // The text lies 22 inside the paper on each side, so a paper 300 wide leaves 256 for it.
        const Rect paper = each.paper->boundingBox();
        each.text = TextPage::create({paper.origin + Point{kMargin, kMargin},
                                      {paper.size.width - 2 * kMargin, paper.size.height - 2 * kMargin}},
                                     26);
        addChild(each.text, 1, ++tag);
    }
    setTouchEnabled(true);
    auto* centre = NotificationCentre::sharedNotificationCentre();
    const std::string prefix = notification::inputPrefix;
    centre->addObserver(this, &AllianceSet::Game_Input_BackKey1, prefix + std::string(kInputs[0]));
    centre->addObserver(this, &AllianceSet::Game_Input_BackKey2, prefix + std::string(kInputs[1]));
}

// The text pages are created in onNodeLoaded(), so this must come after it.
void AllianceSet::Refresh(std::string_view declaration, std::string_view notice) {
    box(Declaration).text->show(declaration);
    box(Notice).text->show(notice);
}

// --- Typing

bool AllianceSet::onTouchBegan(Touch*) { return true; }

void AllianceSet::onTouchEnded(Touch* touch) {
    // While the input is open for one text, a tap does not open it for the other, and a finger
    // that has moved is no tap.
    if (_typing || touch->hasStrayed()) return;
    for (int text : {Declaration, Notice}) {
        const Rect paper = box(text).paper->boundingBox();
        if (!paper.contains(toNodeSpace(touch->location))) continue;
        // Set before the input opens, so that a tap on the save button knows that typing is under
        // way.
        _typing = text;
        // Only placed here, near the paper's upper left corner; it stays hidden until typed()
        // shows it.
        _cursor->setPosition(paper.origin + Point{14, paper.size.height - 38});
        _cursor->setVisible(false);
        return GameInputUILogic::sharedGameInputUILogic()->showOSInputView(
            {{20, 100}, {300, 130}}, kInputs[text - 1], box(text).text->text(), true);
    }
    _cursor->setVisible(false);
}

void AllianceSet::Game_Input_BackKey1(const Payload& text) { typed(Declaration, text.text()); }
void AllianceSet::Game_Input_BackKey2(const Payload& text) { typed(Notice, text.text()); }

void AllianceSet::typed(int text, const std::string& value) {
    // The text must be in the page before save() reads it from there, and typing must be over so
    // that the next tap counts.
    _typing = 0;
    box(text).text->show(value);
    _cursor->setVisible(true);
    // The exchange takes the wish back, so one tap on the button saves once.
    if (std::exchange(box(text).savesTyped, false)) save(text);
}

// --- Saving

void AllianceSet::SetButton1(Node*, int) { saveTapped(Declaration); }
void AllianceSet::SetButton2(Node*, int) { saveTapped(Notice); }

void AllianceSet::saveTapped(int text) {
    playClick();
    // The page still holds the old words while the input is open for this text. Typing in the
    // other text does not hold up the save.
    if (_typing == text)
        box(text).savesTyped = true;
    else
        save(text);
}

void AllianceSet::save(int text) {
    const std::string& value = box(text).text->text();
    if (!alliance::mayPublish(value)) {
        HelperX::gameCCLog("你输入了系统分隔符！");
        showNotice(this, gameText("alliance is not valid"), 1);
        return;
    }
    // The number of the text goes along with the request, and replyArrived() finds it again in
    // m_iTransArg1.
    showResult(this, facade().UnionEI(value, text), {{kRequestTooLong, "email_too_long"}}, 1);
}

// The text as the server keeps it.
void AllianceSet::replyArrived(const ServerReply& reply) {
    const int text = reply.asked.m_iTransArg1;  // neither of them when nobody has asked for it
    if (reply.id != "EI" || (text != Declaration && text != Notice)) return;
    // Sizes are compared in bytes: when 100 were sent and 80 come back, the text has been cut and
    // the player is told so.
    const bool isWhole = reply.text.size() >= reply.asked.m_strTransArg.size();
    box(text).text->show(reply.text);
    showNotice(this, gameText(isWhole ? "alliance_scene_edit_info_sucess" : "alliance_text_cut"), 1);
}

void AllianceSet::CloseButton(Node*, int) {
    tapped("CloseButton");
    closeScreen(this);
}
