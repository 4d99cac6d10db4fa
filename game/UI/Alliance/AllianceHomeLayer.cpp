/*
 * Shows the alliance's home page: rank, leader, members, level, and the declaration and notice. An
 * "E8" reply brings the whole record, divided by "|", and fills the page; other replies correct
 * single parts of it. Level and member limit belong together, so RefreshUniLevel() redraws both,
 * and RefreshNumber() also tells the member list if that is open. The player's duty is stored in
 * the facade and decides which buttons are visible and where the texts stand. The remaining
 * handlers open the screens for growth, the elite challenge, letters and editing the texts.
 */
#include "game/UI/Alliance/AllianceHomeLayer.h"

#include <algorithm>

#include "game/GamePlatFun/GameEngine/GameBaseClass/GameGraySprite.h"
#include "game/UI/Alliance/AllianceMembersLayer.h"
#include "game/UI/Alliance/AllianceSceneLayer.h"
#include "game/UI/Alliance/AllianceSet.h"
#include "game/UI/Shared/Letters.h"
#include "game/UI/Shared/Screen.h"
#include "game/core/OneOf.h"
#include "game/core/RecordCutter.h"
#include "game/rules/Alliance.h"
#include "game/tables/Levels.h"

namespace {

// What the server says of the alliance.
enum Field { kRank, kName, kLeader, kMembers, kExperience, kLevel, kDeclaration, kSkills, kDuty, kNotice };

// 0 stands for a reply that tells no count; the caller ignores anything below 1. "E9" has the
// count as its whole text, "EA" and "EH" in retData2.
int membersToldBy(const ServerReply& reply) {
    if (reply.id == "E9") return readNumber(reply.text);
    return isOneOf(reply.id, {"EA", "EH"}) ? readNumber(reply.values.get("retData2")) : 0;
}

}  // namespace

void AllianceHomeLayer::bind(LayoutBinder& layout) {
    layout.member("lbl_alliance_name", _name);
    layout.member("lbl_alliance_rank", _rank);
    layout.member("lbl_alliance_chairman", _leader);
    layout.member("lbl_alliance_member", _memberCount);
    layout.member("lbl_alliance_exp", _experience);
    layout.member("lbl_alliance_level", _level);
    layout.member("exp_bar", _bar);
    layout.member("allianceMail_button", _letter);
    layout.member("allianceSet_button", _texts);
    layout.member("alliance_donate", _growth);
    layout.member("elite_challenge", _elite);
    layout.member("super_battleship", _superShip);
    layout.handler("AllianceDonateButton", &AllianceHomeLayer::AllianceDonateButton);
    layout.handler("EliteChallengeButton", &AllianceHomeLayer::EliteChallengeButton);
    layout.handler("SuperBattleshipButton", &AllianceHomeLayer::SuperBattleshipButton);
    layout.handler("AllianceEmailButton", &AllianceHomeLayer::AllianceEmailButton);
    layout.handler("AllianceSetButton", &AllianceHomeLayer::AllianceSetButton);
}

void AllianceHomeLayer::onNodeLoaded() {
    createGrayBG();
    // Has no height yet: showText() sets place and size once it knows whether the player leads.
    _text = TextPage::create({{}, {572, 0}}, 22);
    addChild(_text, 1);
}

// The super battleship is not built yet.
void AllianceHomeLayer::createGrayBG() {
    constexpr int kTagShip = 3000, kTagSoon = 3001;
    constexpr float kScale = 0.667f, kAboveMiddle = 94;
    // Keeps a second call from laying another ship and label over the first.
    if (getChildByTag(kTagShip)) return;
    const Point middle = _superShip->position();
    if (Ref<GameGraySprite> ship =
            GameGraySprite::createWithSpriteFrameName("alliance_super_battle_ship.png")) {
        ship->setScale(kScale);
        ship->setColor({120, 120, 120});  // so that one can read what stands before it
        ship->setPosition(middle);
        // One above the node whose place it takes, so the grey ship covers it.
        addChild(ship, _superShip->zOrder() + 1, kTagShip);
    }
    Ref<Label> soon = Label::create(gameText("alliance_scene_soon"), "Helvetica", 20);
    soon->setPosition(middle + Point{0, kAboveMiddle});
    addChild(soon, _superShip->zOrder() + 1, kTagSoon);
}

int AllianceHomeLayer::askForNews() { return facade().UnionE8(); }

// --- What the server says

void AllianceHomeLayer::replyArrived(const ServerReply& reply) {
    const GameUnion& alliance = player().m_C_Union;
    // Taken from the player's record, not from the reply, and used below for "EB" and "EF", whose
    // text is not read here.
    const int level = readNumber(alliance.getUnionLevel()), experience = readNumber(alliance.getUnionExp());
    if (reply.id == "E8") RefreshLayer(splitText(reply.text, "|"));
    if (const int members = membersToldBy(reply); members >= 1) RefreshNumber(members);
    // The reply does not name the new leader here; the name comes from the request that was sent.
    if (reply.id == "EA" && reply.asked.m_iTransArg1 == alliance::MakeLeader)
        _leader->setText(reply.asked.m_strTransArg);
    if (isOneOf(reply.id, {"EB", "EF"})) RefreshUniLevel(level, experience);
    // The reply's text replaces the one that the request was about: the declaration if it asked
    // for that, otherwise the notice. Keeping it in the member also gives the editor the new text
    // the next time it opens.
    if (reply.id == "EI") {
        (reply.asked.m_iTransArg1 == AllianceSet::Declaration ? _declaration : _notice) = reply.text;
        showText();
    }
}

// Reads the count from a whole "E8" record; a record too short to hold it gives 0.
int AllianceHomeLayer::membersIn(std::string_view home) {
    const std::vector<std::string> fields = splitText(home, "|");
    return fields.size() > kMembers ? readNumber(fields[kMembers]) : 0;
}

void AllianceHomeLayer::RefreshLayer(const std::vector<std::string>& home) {
    // kNotice is the last field, so this asks for at least ten. A shorter record leaves the page
    // as it was, and the indexing below stays in range.
    if (home.size() <= kNotice) return;
    const int duty = readNumber(home[kDuty]);
    // Has to be stored before showText(), which reads the duty back from the facade.
    facade().m_iUnionDuty = duty;
    _name->setText(nameFromSlot(home[kName]));
    _rank->setText(home[kRank]);
    _leader->setText(nameFromSlot(home[kLeader]));
    // Just stored here; RefreshUniLevel() on the next line works out the limit and then draws both
    // numbers together.
    _members = readNumber(home[kMembers]);
    RefreshUniLevel(readNumber(home[kLevel]), readNumber(home[kExperience]));
    _declaration = home[kDeclaration];
    _notice = home[kNotice];
    showText();
    showWhen(alliance::mayLead(duty), {_letter, _texts});
    // With a whole record shown, the ways to growth and to the elite challenge open.
    _growth->setEnabled(true);
    _elite->setEnabled(true);
}

void AllianceHomeLayer::RefreshNumber(int members) {
    _members = members;
    setText(_memberCount, "scheduleChapter", _members, _mostMembers);
    // The member list is a sibling that exists only while it is open, so it is looked up each time
    // and skipped if absent.
    if (auto* list = parent()->childByTag<AllianceMembersLayer>(AllianceSceneLayer::kTagMembers))
        list->RefreshNumber(_members, _mostMembers);
}

void AllianceHomeLayer::RefreshNumberMax(int mostMembers) {
    _mostMembers = mostMembers;
    RefreshNumber(_members);
}

// A new level can change how many members fit, so the limit follows it: ReturnRefresh() draws
// level and bar, RefreshNumberMax() the member count.
void AllianceHomeLayer::RefreshUniLevel(int level, int experience) {
    ReturnRefresh(level, experience);
    RefreshNumberMax(alliance::mostMembers(level));
}

void AllianceHomeLayer::ReturnRefresh(int level, int experience) {
    // The clamp keeps the table lookup in range: level 0 uses the goal of level 1, while the label
    // still shows 0. The bar then shows the share of the goal, 50 of 200 being 0.25, and never
    // more than full.
    const int goal = AllianceLevelTable(std::clamp(level, 1, kHighestLevel));
    _level->setText(std::to_string(level));
    setText(_experience, "scheduleChapter", experience, goal);
    _bar->setScaleX(std::clamp(static_cast<float>(experience) / static_cast<float>(goal), 0.0f, 1.0f));
}

// Members read both texts. Those who lead have their buttons below them. What is told once more stays where
// the player has moved it.
void AllianceHomeLayer::showText() {
    constexpr float kFromTop = 448, kAboveButtons = 404, kAboveCards = 338;
    // Leaders' text starts higher to leave room for the buttons, so their view is shorter: with a
    // height of 960 it is 960 - 448 - 404 = 108, against 174 for other members.
    const bool leads = alliance::mayLead(facade().m_iUnionDuty);
    const float below = leads ? kAboveButtons : kAboveCards;
    const std::string notice = _notice.empty() ? "" : "\n\n" + gameText("alliance_scene_notice", _notice);
    std::string text = _declaration + notice;
    // Only those who lead are told that there is no text, since they can write one; others see an
    // empty page.
    if (text.empty() && leads) text = gameText("alliance_scene_no_text");
    // The position is compared too, because a change of duty moves the text even when the words
    // stay the same.
    if (text == _text->text() && below == _text->position().y) return;
    _text->setPosition(34, below);
    _text->setViewSize({572, size().height - kFromTop - below});
    _text->show(text);
}

// --- Ways from here

void AllianceHomeLayer::AllianceDonateButton(Node*, int) {
    tapped("AllianceDonateButton");
    openScreen("AllianceGrowLayer", {.over = parent()});
}

void AllianceHomeLayer::EliteChallengeButton(Node*, int) {
    tapped("EliteChallengeButton");
    openScreen("AllianceBossMap", {.over = parent()});
}

void AllianceHomeLayer::SuperBattleshipButton(Node*, int) { HelperX::gameCCLog("SuperBattleshipButton ok"); }

void AllianceHomeLayer::AllianceEmailButton(Node*, int) { writeToAlliance(parent()); }

void AllianceHomeLayer::AllianceSetButton(Node*, int) {
    tapped("AllianceSetButton");
    // The editor starts from the texts as last received. Its changes reach this page through the
    // "EI" reply, not directly.
    if (auto* editor = openScreen<AllianceSet>("AllianceSet", {.over = parent()}))
        editor->Refresh(_declaration, _notice);
}
