#include "game/UI/Alliance/AlliaceInformation.h"

#include <algorithm>

#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/TextPage.h"
#include "game/core/RecordCutter.h"
#include "game/rules/Alliance.h"

void AlliaceInformation::open(std::string_view details) {
    Node* root = gameScene() ? gameScene()->root() : nullptr;
    if (!root || root->getChildByTag(kTag) || root->getChildByTag(kTagShopCurtain)) return;
    if (auto* popup = openPopup<AlliaceInformation>("AlliaceInformation.ccbi", root, {.z = 90, .tag = kTag}))
        popup->RefreshLayer(splitText(details, "|"));
}

void AlliaceInformation::bind(LayoutBinder& layout) {
    layout.member("alliance_info_name", _title);
    layout.member("alliance_info_level", _level);
    layout.member("alliance_info_number", _members);
    layout.member("alliance_info_rank", _rank);
    layout.member("alliance_info_leader", _leader);
    layout.member("apply_button", _apply);
    layout.handler("onBackButton1", &AlliaceInformation::onBackButton1);
    layout.handler("ApplyButton", &AlliaceInformation::ApplyButton);
    layout.handler("CloseButton", &AlliaceInformation::CloseButton);
}

void AlliaceInformation::RefreshLayer(const std::vector<std::string>& details) {
    enum Field { kRank, kId, kName, kLevel, kMembers, kLeader, kDeclaration, kFields };
    if (details.size() < kFields) return;
    HelperX::gameCCLog("RefreshLayer ok");
    _id = details[kId];
    _name = nameFromSlot(details[kName]);
    const int level = readNumber(details[kLevel]);
    setText(_title, "alliance_info_name", _name);
    setText(_level, "alliance_info_level", level);
    setText(_members, "alliance_info_number", readNumber(details[kMembers]), alliance::mostMembers(level));
    setText(_rank, "alliance_info_rank", readNumber(details[kRank]));
    setText(_leader, "alliance_info_leader", nameFromSlot(details[kLeader]));
    addDeclaration(details[kDeclaration]);

    const GamePlayerUnionInfo& membership = player().m_C_PlayerUnionInfo;
    _hasApplied = membership.hasAppliedTo(_id);
    _apply->setVisible(!membership.isInUnion());
    paint(_apply, _hasApplied ? ButtonLook::Ends : ButtonLook::Acts);
    setCaption(_apply, gameText(_hasApplied ? "alliance_info_cancel_apply" : "alliance_info_apply"));
}

void AlliaceInformation::addDeclaration(std::string_view text) {
    constexpr int kBeforeDialog = -16;
    Ref<TextPage> page = TextPage::create({{40, 124}, {480, 184}}, 22);
    page->setTouchPriority(kBeforeDialog);
    page->show(text);
    addChild(page, 1);
}

void AlliaceInformation::onBackButton1(Node*, int) {
    HelperX::gameCCLog("AlliaceInformation::onBackButton1 ok");
}

void AlliaceInformation::ApplyButton(Node*, int) {
    constexpr int kApply = 1, kTakeBack = 2;
    tapped("ApplyButton");
    const int result = facade().UnionE4(_id, _name, _hasApplied ? kTakeBack : kApply);
    if (showResult(this, result,
                   {{kRequestBusy, "netretcode_2"},
                    {3, "netretcode_E3"},
                    {5, "netretcode_E8"},
                    {6, "netretcode_E9"},
                    {7, "netretcode_E5"}},
                   1, 999))
        removeFromParent();
}

void AlliaceInformation::CloseButton(Node*, int) {
    tapped("CloseButton");
    closePopup(this);
}
