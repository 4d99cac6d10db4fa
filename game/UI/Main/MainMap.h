#pragma once

#include <string>
#include <string_view>

#include "engine/draw/Label.h"
#include "engine/draw/Sprite.h"
#include "engine/service/NotificationCentre.h"
#include "game/GamePlatFun/GameEngine/GameBaseClass/GameBaseUI.h"

class GameBuildingRefresh;
class GameElementNode;

// What a building is to the player: one of the port that is only raised, a yard that also makes something, or
// a factory on one of the island's plots.
enum class BuildingPlace { None, Port, Yard, Plot };
BuildingPlace buildingPlace(int number);

// The home port: its buildings with their jobs, the ships at anchor, and the way into each building.
class MainMap : public GameBaseUINode {
public:
    // Children; of buildings and ships with their number added.
    enum Tag {
        kTagBuilding = 300,
        kTagShip = 700,
        kTagArenaBadge = 399,
        kTagArenaText = 398,
        kTagFlight = 7702
    };

    ~MainMap() override;
    void bind(LayoutBinder& layout) override;
    void onNodeLoaded() override;

    void initStart();
    void onAddArenaInfo();
    void setArenaInfo(bool show, const char* text);

    void RefreshPortBulidingAll();
    void RefreshPortBuliding(int number);
    void RefreshShipinfoAll();
    void RefreshShipinfo(int order);  // by the place in the production lists

    // Opens what the building opens, or says what is missing for it.
    void getBuildInfo(int number);
    void getShipInfo(int order);
    void onBuildingTap(const Payload& element);
    void onBuildingFinished(const Payload&) {}
    void onShipinfoTap(const Payload& element);
    void cleanButtonNotify();

    Point getportpoint(int number) const;
    std::string portBuildingName(int number) const;
    std::string porbuildingPNG(int number) const;  // the grey picture under its number + 100
    Point getshippoint(int order) const;
    void setshiptag(int order, bool visible);
    void setshiplogo(int order, std::string_view picture);

private:
    static constexpr int kShips = 28;

    void AnimationRun();
    Ref<GameElementNode> addBuilding(int number, int z);
    void addShip(int order);
    void showBuilt(GameElementNode& element, int number);
    void showWork(GameElementNode& element, int number);
    void showAlliance(GameElementNode& element);
    GameElementNode* building(int number) const;
    bool letsIn(int level, std::string_view refusalKey) const;
    void twochoose(int number);
    void threechoose(int number);
    void errview(int number);

    Member<Sprite> _ships[kShips], _light;
    Member<Sprite> _arenaBadge;
    Member<Label> _arenaText;
};
