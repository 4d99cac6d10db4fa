#pragma once

#include "engine/draw/Label.h"
#include "engine/widget/ControlButton.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/UI/Battle/BattleReport.h"
#include "game/UI/Shared/ReplyListener.h"
#include "game/UI/Shared/Reports.h"
#include "game/UI/Shared/RowList.h"

// An opened battle report: its body, the battle to watch once more, and what one may do about it.
class BattleReports : public GameBaseUILayer, public ReportReader, public ReplyListener {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void read(const ReportLink& link, Node* list) override;
    void replyArrived(const ServerReply& reply) override;
    void requestRefused(const ServerReply& reply) override;

    void ReplayButton(Node* sender, int event);
    void WriteEmailButton(Node* sender, int event);
    void SendToAllButton(Node* sender, int event);
    void ClearEmailButton(Node* sender, int event);
    void AttackButton(Node* sender, int event);
    void CloseButton(Node* sender, int event);
    void SendToWorld(Node* sender, int event);
    void SendToAlliance(Node* sender, int event);
    void AllButton(Node* sender, int event);

private:
    void askAgain(float);
    void scheduleShow(float);
    void AddNode();
    void showButtons();
    void showChoice(bool shown);
    void share(bool withAlliance);

    ReportLink _link;
    Ref<Node> _list;  // that waits behind
    std::optional<BattleReport> _report;
    Ref<RowList> _view;
    Member<Label> _outcome;
    Member<ControlButton> _replay, _write, _share, _delete, _attack;
    Member<ControlButton> _shareWithWorld, _shareWithAlliance, _endChoice;
};
