#pragma once

#include <string>

#include "engine/draw/Label.h"
#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"

// What everybody may know of an alliance. Who belongs to none can apply here, and take it back.
class AlliaceInformation : public GameBaseUILayer {
public:
    static constexpr int kTag = 7777;
    static void open(std::string_view details);  // as the server has answered

    void bind(LayoutBinder& layout) override;
    void RefreshLayer(const std::vector<std::string>& details);

    void onBackButton1(Node* sender, int event);
    void ApplyButton(Node* sender, int event);
    void CloseButton(Node* sender, int event);

private:
    void addDeclaration(std::string_view text);

    std::string _id, _name;
    bool _hasApplied = false;
    Member<Label> _title, _level, _members, _rank, _leader;
    Member<ControlButton> _apply;
};
