/*
 * Runs the commander screen with its three pages: the header, the skills and the buildings.
 * showPage is the way into each page and builds the two lists on first use, so code that refreshes
 * them has to allow for their absence. Server replies come in through playerChanged, which redraws
 * what the changed parts touch, and replyArrived, which closes the honours. The order of the
 * buildings is held in _order, so that rows do not jump about with each refresh.
 */
#include "game/UI/Commander/CharacterLayer.h"

#include <algorithm>

#include "engine/scene/Director.h"
#include "game/GameplayerOne/GamePlayerBuildingOne.h"
#include "game/GameplayerOne/GamePlayerSkillOne.h"
#include "game/UI/Commander/BuildingBar.h"
#include "game/UI/Commander/CharacterInfo.h"
#include "game/UI/Commander/HonoursLayer.h"
#include "game/UI/Commander/SkillBar.h"
#include "game/UI/Shared/Screen.h"
#include "game/rules/Prices.h"
#include "game/tables/ItemIds.h"

namespace {

// Both lists leave kAbove free at the window's upper edge. In a window 960 high the skills get 960
// - 200 - 226 = 534 and the buildings 960 - 55 - 226 = 679.
constexpr float kRowHeight = 105, kAbove = 226;
constexpr int kNoticeSkills = 229;

GamePlayerBuildingOne buildingOf(int number) {
    GamePlayerBuildingOne building;
    building.getOneBuildingInfobyNumber(number);
    return building;
}

// What can be worked on now comes first, and of it the lowest.
std::vector<int> buildingsInOrder() {
    struct Building {
        int number, level;
        bool waits;
    };
    std::vector<Building> buildings;
    for (int number = 1; number <= GamePlayerBuildingInfo::kBuildings; ++number) {
        // These numbers get no row, whatever their level.
        if (number == GamePlayerBuildingInfo::kWorkshop || number == 8 || number == 9 || number == 10 ||
            number == 14 || number == 15 || number == 45)
            continue;
        const GamePlayerBuildingOne building = buildingOf(number);
        // A building below level 1 is left out until it has been built.
        if (building.level < 1) continue;
        const bool canRise = building.level < building.maximumLevel && isMet(building.needs);
        buildings.push_back({number, building.level, !canRise});
    }
    // False sorts before true, so a building of level 5 that can rise comes before one of level 2
    // that cannot. The sort is stable, so equal ones stay in the order of their numbers.
    std::stable_sort(buildings.begin(), buildings.end(), [](const Building& one, const Building& other) {
        return std::pair(one.waits, one.level) < std::pair(other.waits, other.level);
    });
    std::vector<int> numbers;
    for (const Building& building : buildings) numbers.push_back(building.number);
    return numbers;
}

}  // namespace

void CharacterLayer::bind(LayoutBinder& layout) {
    _tabs.bind(layout,
               {{"box1_button", "subtitle1"}, {"box2_button", "subtitle2"}, {"box3_button", "subtitle3"}});
    layout.member("reset", _resetCaption);
    layout.member("buyMedal", _buyCaption);
    layout.member("medal_info", _medals);
    layout.member("reset_button", _reset);
    layout.member("buy_medal_button", _buy);
    layout.handler("Box1Button", &CharacterLayer::Box1Button);
    layout.handler("Box2Button", &CharacterLayer::Box2Button);
    layout.handler("Box3Button", &CharacterLayer::Box3Button);
    layout.handler("Box1Close", &CharacterLayer::Box1Close);
    layout.handler("ResetButton", &CharacterLayer::ResetButton);
    layout.handler("BuyMedalButton", &CharacterLayer::BuyMedalButton);
}

void CharacterLayer::onNodeLoaded() {
    addScreenFrame(this, gameText("playerRole"));
    showPage(1);
}

CharacterInfo* CharacterLayer::header() const { return childByTag<CharacterInfo>(kTagHeader); }

// Skills and buildings are made when they are first looked at.
void CharacterLayer::showPage(int page) {
    // A page number from elsewhere that does not exist leads to the first page.
    if (page < 1 || page > 3) page = 1;
    _tabs.choose(page);
    // The lists have to be made before the lines below show or hide them.
    if (page == 2 && !_skills) makeSkills();
    if (page == 3 && !_buildings) makeBuildings();
    showWhen(page == 1, {header()});
    showWhen(page == 2, {_skills, _resetCaption, _buyCaption, _medals, _reset, _buy});
    showWhen(page == 3, {_buildings});
}

void CharacterLayer::Box1Button(Node*, int) {
    playClick();
    showPage(1);
}
void CharacterLayer::Box2Button(Node*, int) {
    playClick();
    showPage(2);
}
void CharacterLayer::Box3Button(Node*, int) {
    playClick();
    showPage(3);
}

// --- Replies

void CharacterLayer::playerChanged(const ServerReply& reply) {
    // Resources stand in both conditions, so a change of them redraws the header and the buildings
    // alike.
    if (reply.changed(Part::Commander, Part::Account, Part::Items, Part::Resources)) {
        if (header()) header()->RefreshCharacterInfo();
        RefreshMedal_info();
        if (auto* honours = childByTag<HonoursLayer>(kTagHonours)) honours->RefreshLayer();
    }
    if (reply.changed(Part::Buildings, Part::Work, Part::Resources)) RefreshBuildingState();
}

// What was chosen there has been done. A point of energy that returns meanwhile shuts nothing.
void CharacterLayer::replyArrived(const ServerReply& reply) {
    // Only this reply closes the honours; other changes merely redraw them through playerChanged.
    if (reply.id != "B3") return;
    if (auto* honours = childByTag<HonoursLayer>(kTagHonours)) honours->CloseButton(nullptr, 0);
}

// --- Skills

void CharacterLayer::makeSkills() {
    constexpr float kBelow = 200;
    const float height = Director::sharedDirector()->windowSize().height - kBelow - kAbove;
    _skills = RowList::create({{5, kBelow}, {630, height}}, kRowHeight, kTagSkillRows);
    addChild(_skills, 2, kTagSkills);
    // Skill rows are tagged from 1001 upward, the first with index 0 being 1001.
    _skills->fill(GamePlayerCommanderInfo::kSkills,
                  [this](int index) { _skills->add<SkillBar>("SkillBar.ccbi", index, 1001 + index); });
    RefreshMedal_info();
}

void CharacterLayer::SkillRefresh() {
    if (!_skills) return;
    for (const Ref<SkillBar>& row : _skills->rows<SkillBar>()) row->RefreshSkillBar();
}

// Sets the number of medals and redraws the skill rows with it, so both show the same state after
// a purchase or a reset.
void CharacterLayer::RefreshMedal_info() {
    setText(_medals, "currentMedal", GamePlayerSkillOne::sharedGamePlayerSkillOne()->medals);
    SkillRefresh();
}

void CharacterLayer::ResetButton(Node*, int) {
    playClick();
    const auto& skills = GamePlayerInfo::sharedGamePlayerInfo()->playerCommanderInfo.skills;
    // With every skill at 0 there is nothing to pay for, so a notice takes the place of the
    // question.
    if (std::all_of(skills.begin(), skills.end(), [](int level) { return level == 0; })) {
        showNotice(this, gameText("no_skill_to_clear"), kNoticeSkills, 999);
        return;
    }
    askQuestion(this, "B2", gameText("player_info_clear_skill_tip", price::kSkillReset),
                {.z = 90, .tag = 7000});
}

void CharacterLayer::BuyMedalButton(Node*, int) {
    playClick();
    openScreen("PropsSceneLayer", {.frame = 2, .page = itemId::kMedal, .over = this});
}

// --- Buildings

void CharacterLayer::makeBuildings() {
    constexpr float kBelow = 55;
    const float height = Director::sharedDirector()->windowSize().height - kBelow - kAbove;
    _buildings = RowList::create({{5, kBelow}, {630, height}}, kRowHeight, kTagBuildingRows);
    addChild(_buildings, 3, kTagBuildings);
    fillBuildings();
}

// Nothing changes its place but what begins or ends to be worked on; what is new comes last.
void CharacterLayer::fillBuildings() {
    // The fresh order decides only about newcomers; known buildings keep their place. With _order
    // 3, 5, 7 and 7, 9, 3 standing now, 5 drops out and 9 is added, which gives 3, 7, 9.
    const std::vector<int> standing = buildingsInOrder();
    auto isIn = [](const std::vector<int>& numbers, int number) {
        return std::find(numbers.begin(), numbers.end(), number) != numbers.end();
    };
    std::erase_if(_order, [&](int number) { return !isIn(standing, number); });
    std::copy_if(standing.begin(), standing.end(), std::back_inserter(_order),
                 [&](int number) { return !isIn(_order, number); });
    // Busy buildings move to the front in a copy, so _order does not change and a building returns
    // to its old place when its work ends. If 7 is busy, 3, 7, 9 is shown as 7, 3, 9. The
    // partition must be stable, or the others would change places.
    std::vector<int> numbers = _order;
    std::stable_partition(numbers.begin(), numbers.end(),
                          [](int number) { return buildingOf(number).isBusy; });
    // The tag is 1000 plus the building's number, not its index, since BuildingBar works its
    // number out from the tag. The refresh comes after add for that reason.
    _buildings->refill(static_cast<int>(numbers.size()), [&](int index) {
        if (auto* row = _buildings->add<BuildingBar>("BuildingBar.ccbi", index, 1000 + numbers[index]))
            row->RefreshBuildingBar();
    });
}

void CharacterLayer::RefreshBuildingState() {
    // Before the page is first opened there is no list to fill; makeBuildings will then read the
    // current state.
    if (_buildings) fillBuildings();
}

void CharacterLayer::Box1Close(Node*, int) {
    playClick();
    closeScreen(this);
}
