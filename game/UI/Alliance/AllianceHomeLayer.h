#pragma once

#include <string>
#include <vector>

#include "game/UI/Alliance/AlliancePage.h"
#include "game/UI/Shared/TextPage.h"

// The own alliance: who leads it, how far it has come, what it says, and the ways to its technologies, to the
// elite challenge and, for those who lead, to its texts and to a letter to all.
class AllianceHomeLayer : public AlliancePage {
public:
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void replyArrived(const ServerReply& reply) override;

    static int membersIn(std::string_view home);  // what the server says of the alliance
    void RefreshLayer(const std::vector<std::string>& home);
    void RefreshNumber(int members);
    void RefreshNumberMax(int mostMembers);
    void RefreshUniLevel(int level, int experience);
    void ReturnRefresh(int level, int experience);

    void AllianceDonateButton(Node* sender, int event);
    void EliteChallengeButton(Node* sender, int event);
    void SuperBattleshipButton(Node* sender, int event);
    void AllianceEmailButton(Node* sender, int event);
    void AllianceSetButton(Node* sender, int event);

protected:
    int askForNews() override;

private:
    void showText();
    void createGrayBG();

    int _members = 0, _mostMembers = 0;
    std::string _declaration, _notice;  // to everybody, and to members
    Member<Label> _name, _rank, _leader, _memberCount, _experience, _level;
    Ref<TextPage> _text;
    Member<Node> _bar;
    Member<ControlButton> _letter, _texts, _growth, _elite, _superShip;
};
