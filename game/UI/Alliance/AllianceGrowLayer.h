#pragma once

#include <string>
#include <string_view>

#include "game/GameplayerOne/GameUnionTechnologyOne.h"
#include "game/UI/Alliance/AlliancePage.h"
#include "game/UI/Shared/Rows.h"

// The alliance's level and its ten technologies, as "EK" and "EB" tell of them: for each, the points towards
// the next level and the level.
struct AllianceTechStatus {
    explicit AllianceTechStatus(std::string_view text);

    int levels[11]{}, points[11]{};  // 0 is the alliance
};

// The technologies that all members raise together, and the way into donations.
class AllianceGrowLayer : public AlliancePage {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void playerChanged(const ServerReply& reply) override;
    void replyArrived(const ServerReply& reply) override;
    void requestRefused(const ServerReply& reply) override;

    void RefreshGrowList(std::string_view status);
    void ReturnRefreshGrowList(std::string_view status);  // the rows that are there

    void CloseButton(Node* sender, int event);

protected:
    int askForNews() override;

private:
    Ref<RowList> _list;
};

class AllianceGrowPiece : public GameBaseUILayer {
public:
    void bind(LayoutBinder& layout) override;
    void RefreshPiece(const AllianceTechStatus& status, int number);
    void AllianceGrowInfoButton(Node* sender, int event);
    void AllianceGrowUpdateButton(Node* sender, int event);

private:
    void openDonations(float);

    GameUnionTechnologyOne _technology;
    RowFace _face;
    Member<Node> _bar, _progress;
    Member<Label> _points;
};
