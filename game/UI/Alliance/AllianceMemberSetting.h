#pragma once

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/Gameplayerinfo/AllianceRecords.h"

// What the player can do with a member of his alliance: write, whisper and, as the duties of both allow, give
// him a duty or send him away.
class AllianceMemberSetting : public GameBaseUINode {
public:
    static constexpr int kTag = 7777;  // in the hall

    void bind(LayoutBinder& layout) override;
    void RefreshLayer(const AllianceMemberRecord& member);
    const std::string& member() const { return _member.name; }

    void onBackButton1(Node* sender, int event);
    void MemberSetButton1(Node* sender, int event);
    void MemberSetButton2(Node* sender, int event);
    void MemberSetButton3(Node* sender, int event);
    void FireButton(Node* sender, int event);
    void EmailButton(Node* sender, int event);
    void ScoutButton(Node* sender, int event);
    void CloseButton(Node* sender, int event);

private:
    void askFor(int action, std::string_view code, std::string_view questionKey);

    AllianceMemberRecord _member;
    Member<Label> _name, _given;
    Member<ControlButton> _duties[3], _fire, _letter, _whisper;
    Member<Sprite> _badges[3];
};
