#pragma once

#include <string>

#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/Tabs.h"
#include "game/UI/Shared/ReplyListener.h"
#include "game/UI/Shared/SceneTags.h"

// The alliance hall. Who belongs to no alliance finds one here: the ranking, the search, or founding one. A
// member finds his alliance's home, its members, and what else there is. When his membership changes it goes,
// with all that was opened over it.
class AllianceSceneLayer : public GameBaseUINode, public ReplyListener {
public:
    static constexpr int kTag = kTagBuildingScreen + 15;
    enum PageTag { kTagList = 801, kTagSearch, kTagCreate, kTagHome = 901, kTagMembers, kTagOther };

    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;
    void setVisible(bool visible) override;
    void replyArrived(const ServerReply& reply) override;
    void requestRefused(const ServerReply& reply) override;

    void Box4Button1(Node* sender, int event);
    void Box4Button2(Node* sender, int event);
    void Box4Button3(Node* sender, int event);
    void CloseButton(Node* sender, int event);
    void ClearLayer();

private:
    void RefreshAllianceScene();
    void choose(int tab);
    void leave();

    Tabs _tabs;
    std::string _alliance;  // whose hall this is
    bool _hasShown = false;
};
