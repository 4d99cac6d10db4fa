#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Shared/AllianceHelp.h"
#include "game/UI/Shared/ReplyListener.h"

// Explains what the commander can raise, line by line; what is still missing stands in red. A tap anywhere
// closes it.
class InformationLayer : public GameBaseUINode, public AllianceHelp, public ReplyListener {
public:
    enum Kind { Rank = 1, Leadership, Fame, Defence };
    static void open(Node* inside, int kind, int tag);

    void bind(LayoutBinder& layout) override;
    void RefreshLayer();
    void playerChanged(const ServerReply& reply) override;
    // A technology of the alliance: its level, and what the next one brings.
    void RefreshAllianceSkillInfo(std::string_view nameKey, int level, int maxLevel,
                                  std::string_view descriptionKey, const std::string& nextValue);
    void explainTechnology(int number, std::string_view nameKey, int level, int maxLevel,
                           std::string_view descriptionKey, const std::string& nextValue) override {
        kind = number;
        RefreshAllianceSkillInfo(nameKey, level, maxLevel, descriptionKey, nextValue);
    }
    void RefreshAllianceInfo() override;
    void onBackButton1(Node* sender, int event);

    int kind = 0;

private:
    struct Line {
        std::string text;
        bool isMissing = false;
    };
    void show(const std::vector<Line>& lines);
    std::vector<Line> rank() const;
    std::vector<Line> leadership() const;
    std::vector<Line> defence() const;

    static constexpr int kLines = 7;
    bool _isOfCommander = false;  // else of an alliance
    Member<Label> _lines[kLines];
    Member<NineSlice> _plate;
};
