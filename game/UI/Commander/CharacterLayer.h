#pragma once

#include <vector>

#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Tabs.h"
#include "game/UI/Shared/PagedScreen.h"
#include "game/UI/Shared/ReplyListener.h"
#include "game/UI/Shared/RowList.h"

class CharacterInfo;

// The commander: who he is and what he can raise, his skills, and the buildings in the order in which they
// can be worked on.
class CharacterLayer : public GameBaseUILayer, public PagedScreen, public ReplyListener {
public:
    // The guide finds the header's bars and the skills by these.
    static constexpr int kTagHeader = 100;
    static constexpr int kTagSkills = 802, kTagSkillRows = 902;
    static constexpr int kTagBuildings = 803, kTagBuildingRows = 903;
    static constexpr int kTagHonours = 5556;

    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void showPage(int page) override;
    void playerChanged(const ServerReply& reply) override;
    void replyArrived(const ServerReply& reply) override;

    void showButton01() { showPage(1); }
    void showButton03() { showPage(3); }
    void SkillRefresh();
    void RefreshMedal_info();
    void RefreshBuildingState();
    void LockLayer(bool) {}

    void Box1Button(Node* sender, int event);
    void Box2Button(Node* sender, int event);
    void Box3Button(Node* sender, int event);
    void Box1Close(Node* sender, int event);
    void ResetButton(Node* sender, int event);
    void BuyMedalButton(Node* sender, int event);

private:
    CharacterInfo* header() const;
    void makeSkills();
    void makeBuildings();
    void fillBuildings();

    Tabs _tabs;
    Member<Label> _medals, _resetCaption, _buyCaption;
    Member<ControlButton> _reset, _buy;
    Ref<RowList> _skills, _buildings;
    std::vector<int> _order;  // of the buildings, as they were when the page opened
};
