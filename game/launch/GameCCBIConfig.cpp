#include "game/launch/GameCCBIConfig.h"

#include <string>
#include <type_traits>

#include "game/GameCCBI/GameCCBIHelper.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameElementNode.h"
#include "game/UI/Main/CharacterBar.h"
#include "game/UI/Main/IslandMap.h"
#include "game/UI/Main/MainMap.h"
#include "game/UI/Main/MainMapLayer_all.h"
#include "game/UI/Main/Menu0Bar.h"
#include "game/UI/Main/MenuBar.h"
#include "game/UI/Main/PromptLayer.h"
#include "game/UI/Shared/Err1Bar.h"
#include "game/UI/Shared/LockLayer.h"
#include "game/UI/Shared/Marks.h"
#include "game/UI/Shared/SelectLayer.h"
#include "game/UI/Shared/SubMenuBG.h"
#include "game/UI/Shared/SubMenuBottom.h"
#include "game/UI/Shared/SubMenuTop.h"
#include "game/UI/Shared/SubSecondStage.h"
#include "game/UI/Settings/ContactLayer.h"
#include "game/UI/Start/CountsListLayer.h"
#include "game/UI/Settings/FAQlayer.h"
#include "game/UI/Start/HomeLayer.h"
#include "game/UI/Start/NewplayLayer.h"
#include "game/UI/Start/ServiceListLayer.h"
#include "game/UI/Settings/SetGameParameter.h"
#include "game/UI/Start/SetIdLayer.h"
#include "game/UI/Settings/SetInvitation.h"
#include "game/UI/Settings/SetlanguageLayer.h"
#include "game/UI/Settings/SyssetLayer.h"
#include "game/UI/Start/UserAgreement.h"

namespace {

// Popups, bars, rows and effects. Without a class of its own a node only plays its layout's timelines.
template <class T = GameBaseUINode>
Ref<Node> node() {
    static_assert(std::is_base_of_v<GameBaseUINode, T>);
    return engine::create<T>();
}

// Full screens and some lists.
template <class T>
Ref<Node> layer() {
    static_assert(std::is_base_of_v<GameBaseUILayer, T>);
    return engine::create<T>();
}

// Screens that are still to be built: what their layouts hold shows, and nothing answers.
Ref<Node> laterNode() { return engine::create<GameBaseUINode>(); }
Ref<Node> laterLayer() { return engine::create<GameBaseUILayer>(); }

struct Registration {
    const char* name;
    GameCCBIHelper::Maker maker;
    int numbered = 0;  // stands for so many names, the number behind each
};

// One to a line, so that changes of several people keep apart.
// clang-format off
constexpr Registration kRegistrations[] = {
    {"GameElement", node<GameElementNode>},
    {"MainMap", node<MainMap>},
    {"CharacterBar", node<CharacterBar>},
    {"MenuBar", layer<MenuBar>},
    {"IslandMap", node<IslandMap>},
    {"MainMapLayer_all", layer<MainMapLayer_all>},
    {"HomeLayer", layer<HomeLayer>},
    {"SetIdLayer", node<SetIdLayer>},
    {"Err1Bar", node<Err1Bar>},
    {"ServiceListLayer", layer<ServiceListLayer>},
    {"Service0Layer", node<Service0Layer>},
    {"MainMapLayer", laterNode},
    {"ChatBar", laterNode},
    {"Menu0Bar", node<Menu0Bar>},
    {"NewplayLayer", node<NewplayLayer>},
    {"CharacterInfo", laterNode},
    {"CharacterLayer", laterLayer},
    {"Box0", laterNode},
    {"CharacterInfo0", laterNode},
    {"Box1", laterNode},
    {"Box2", laterNode},
    {"BoxParameter_Layer", laterNode},
    {"Zhihuizhongxin_Layer", laterLayer},
    {"Zhihuizhongxin_Layer2", laterLayer},
    {"ZhzxShuoming", laterNode},
    {"ZhzxJianzhu", laterNode},
    {"ShipmxLayer", laterNode},
    {"SyssetLayer", layer<SyssetLayer>},
    {"Shipbox2_Layer", laterNode},
    {"YjyBox1", laterLayer},
    {"Yjybox2_Layer", laterNode},
    {"YjyBox2", laterNode},
    {"Transformbox1", laterNode},
    {"Transformbox2", laterNode},
    {"Transformbox2_Layer", laterNode},
    {"Propsbox1", laterNode},
    {"Propsbox2", laterNode},
    {"Propsbox2_Layer", laterNode},
    {"Setplayeraccount", laterNode},
    {"SetlanguageLayer", node<SetlanguageLayer>},
    {"IslandBuild", laterLayer},
    {"Resourcesbuild", laterNode},
    {"Resourceslayer", laterNode},
    {"ShipbuildingSequence", laterNode},
    {"Setpasswd", laterNode},
    {"PromptLayer", node<PromptLayer>},
    {"SelectLayer", node<SelectLayer>},
    {"PropBuildingSequence", laterNode},
    {"TransfromSequence", laterNode},
    {"RankBar", laterNode},
    {"CommandingForceBar", laterNode},
    {"FameBar", laterNode},
    {"InformationLayer", laterNode},
    {"SkillBar", laterNode},
    {"SkillInformationLayer", laterNode},
    {"BuildingBar", laterNode},
    {"BuildingInfomationLayer", laterNode},
    {"EmailLayer", laterLayer},
    {"EmailPiece", laterNode},
    {"ContactLayer", node<ContactLayer>},
    {"WorldMap", laterLayer},
    {"CoordinateBar", laterNode},
    {"WorldTargetInfo", laterNode},
    {"ScoutTitleLayer", laterNode},
    {"ScoutInformationLayer", laterNode},
    {"AEFFightingLayer", laterNode},
    {"SetFleetLayer", laterNode},
    {"CollectLayer", laterLayer},
    {"CollectPiece", laterNode},
    {"PointsLayer", laterNode},
    {"CheckPointLayer", laterNode},
    {"AllianceSceneLayer", laterNode},
    {"AllianceListScene", laterLayer},
    {"AlliancePiece", laterLayer},
    {"AllianceSearch", laterNode},
    {"AlliaceInformation", laterLayer},
    {"AllianceCreate", laterNode},
    {"AllianceHomeLayer", laterLayer},
    {"AllianceMembersLayer", laterLayer},
    {"AllianceMemberPiece", laterLayer},
    {"AllianceMemberSetting", laterNode},
    {"AllianceOtherInfo", laterLayer},
    {"AllianceListSceneCopy", laterLayer},
    {"AllianceGrowLayer", laterLayer},
    {"AllianceGrowPiece", laterLayer},
    {"AllianceDonateLayer", laterNode},
    {"AllianceDonatPiece", laterNode},
    {"AllianceBossMap", laterNode},
    {"AllianceBossLayer", laterLayer},
    {"AllianceBossInformation", laterNode},
    {"PropsPiece", laterLayer},
    {"BossInfoPiece", laterLayer},
    {"TaskLayer", laterLayer},
    {"TaskBar", laterLayer},
    {"TaskPiece", laterLayer},
    {"TaskInformationLayer", laterNode},
    {"PropsSceneLayer", laterLayer},
    {"BattleReports", laterLayer},
    {"ReadEmailLayer", laterNode},
    {"BattleReportDetails", laterNode},
    {"RankLayer", laterLayer},
    {"RankPiece", laterNode},
    {"RankShowMore", laterNode},
    {"ChatLayer", laterLayer},
    {"ShortcutLayer", laterNode},
    {"ShortcutNode", laterNode},
    {"DailyTaskPiece", laterNode},
    {"HonoursLayer", laterLayer},
    {"HonoursPiece", laterNode},
    {"LotteryResults", laterNode},
    {"VIPLayer", laterLayer},
    {"VIPPiece", laterNode},
    {"IslandStateLayer", laterLayer},
    {"IslandStateGem", laterNode},
    {"IslandStatePiece", laterNode},
    {"BuyGemsLayer", laterLayer},
    {"BuyGemsPiece", laterNode},
    {"IslandStatePropsBar", laterLayer},
    {"DispatchCardLayer", laterLayer},
    {"DispatchCardPiece", laterLayer},
    {"DispatchCardInfo", laterNode},
    {"RepairFleetLayer", laterLayer},
    {"RepairFleetPiece", laterLayer},
    {"PointsNode", laterNode},
    {"ArrowAnimation", node<ArrowAnimation>},
    {"PointsShipNode", laterNode},
    {"WorldBg", laterLayer},
    {"WorldIslandsLayer", laterLayer},
    {"IslandsNode", laterNode},
    {"SetFleetSelectShip", laterLayer},
    {"SetFleetSelectNode", laterNode},
    {"WinLayer", laterNode},
    {"RewardNode", laterNode},
    {"LoseLayer", laterNode},
    {"SetGameParameter", node<SetGameParameter>},
    {"ChatPlayerInfo", laterNode},
    {"LockLayer", node<LockLayer>},
    {"WriteEmailLayer", laterLayer},
    {"FrameAni", node<FrameAni>},
    {"AttackedWarning", laterLayer},
    {"AttackedWarningPiece", laterNode},
    {"ChatMainMap", laterNode},
    {"ChatMsg", laterNode},
    {"RedemptionCodeLayer", laterNode},
    {"RedemptionCodeReward", laterNode},
    {"UserAgreement", layer<UserAgreement>},
    {"AgreementTxt", node<AgreementTxt>},
    {"AllianceEventPiece", laterNode},
    {"FAQlayer", layer<FAQlayer>},
    {"AllianceApplicationPiece", laterLayer},
    {"AllianceShipNode", laterNode},
    {"AllianceSet", laterLayer},
    {"Social_Layer", laterLayer},
    {"SocialPiece", laterLayer},
    {"HomeTitle", node<>},
    {"HomeStar", node<>},
    {"SetInvitation", node<SetInvitation>},
    {"Arena_Layer", laterLayer},
    {"Arena_Info", laterLayer},
    {"Arena_challenge_piece", laterLayer},
    {"Arena_Rank", laterLayer},
    {"Arena_Email_Layer", laterLayer},
    {"Arena_SetFleet", laterNode},
    {"HomeSpaceShip", node<>},
    {"HomeLayerAni", node<>},
    {"Loading_Ani", node<>},
    {"SubMenuTop", node<SubMenuTop>},
    {"SubMenuBG", node<SubMenuBG>},
    {"SubMenuBottom", node<SubMenuBottom>},
    {"SubSecondStage", node<SubSecondStage>},
    {"AnnouncementTop", laterNode},
    {"AnnouncementDetails", laterLayer},
    {"AnnouncementLayer", laterLayer},
    {"AnnouncementPiece", laterLayer},
    {"AnnouncementNode", laterNode},
    {"PointsMap", laterLayer},
    {"PointsFighter", laterNode},
    {"shipflying", node<>},
    {"ShipflyNode1", node<>},
    {"ShipflyNode2", node<>},
    {"ShipflyNode3", node<>},
    {"ShipflyNode4", node<>},
    {"Guide1", laterNode},
    {"Guide2", laterNode},
    {"CombatBackground", laterLayer},
    {"RightShipNode", laterNode, 28},
    {"LeftShipNode", laterNode, 28},
    {"RightAni", laterNode},
    {"LeftAni", laterNode},
    {"ShipPKStateNode", laterNode},
    {"emailShowMore", laterNode},
    {"CollectBorderLayer", laterNode},
    {"CombatCutscenes", laterNode},
    {"CombatBgAni", laterNode},
    {"DefendBar", laterNode},
    {"ArenaNoticeNode", laterLayer},
    {"ArenaNoticeInfo2", laterNode},
    {"RewardButton", laterNode},
    {"DailyBaiLeHui", laterLayer},
    {"DailyLotto", laterNode},
    {"DailyRewardLayer1", node<>},
    {"DailyRewardLayer2", laterNode},
    {"InfoResults", laterNode},
    {"LotteryBar", laterNode},
    {"LotteryResultsList", laterNode},
    {"PropsTimeLayer", laterLayer},
    {"CountsListLayer", layer<CountsListLayer>},
    {"UserAccountPiece", node<UserAccountPiece>},
    {"Podium", laterLayer},
    {"PodiumPiece", laterLayer},
};
// clang-format on

}  // namespace

void GameCCBIConfig::setCCBIConfig() {
    GameCCBIHelper* registry = GameCCBIHelper::sharedGameCCBIHelper();
    for (const Registration& row : kRegistrations) {
        if (row.numbered == 0) registry->addRegLoaderInfo(row.name, row.maker);
        for (int number = 1; number <= row.numbered; ++number)
            registry->addRegLoaderInfo(row.name + std::to_string(number), row.maker);
    }
}
