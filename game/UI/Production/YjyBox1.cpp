/*
 * Shows technologies as rows, each with a card that describes the technology, lists its needs and
 * starts the research. Rows draw themselves from a local copy, but whatever leads to a request or
 * fills a card goes through chooseTechnology, which loads the shared technology anew. The facade
 * calls take no number, so that choice must come right before them. The list of needs reads the
 * shared technology too and is therefore refreshed after it.
 */
#include "game/UI/Production/YjyBox1.h"

#include "game/GamePlatFun/GameEngine/GameBaseClass/UIhelper.h"
#include "game/GameplayerOne/GamePlayerTechnologyOne.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/TextColors.h"

namespace {

// Fills in the given object for the player's present research centre and popularity levels, so the
// same step serves local copies and the shared technology.
void showNow(GamePlayerTechnologyOne& technology, int number) {
    const GamePlayerInfo& player = *GamePlayerInfo::sharedGamePlayerInfo();
    technology.getOneTechnologyInfobyNumber(
        number, player.playerBuildingInfo.levelOf(GamePlayerBuildingInfo::kResearchCentre),
        player.playerCommanderInfo.popularityLevel);
}

}  // namespace

// The result refers to the shared object: the next call with another number changes what an
// earlier caller still holds.
const GamePlayerTechnologyOne& chooseTechnology(int number) {
    GamePlayerTechnologyOne& technology = *GamePlayerTechnologyOne::sharedGamePlayerTechnologyOne();
    showNow(technology, number);
    return technology;
}

void YjyBox1::bind(LayoutBinder& layout) {
    _face.bind(layout, {.picture = "Boxlogo", .title = "BoxUame", .number = "_Boxnumber", .note = "BoxTime"});
    _job.bind(layout, {.waiting = "", .word = ""});
    layout.member("Boxwfsj", _levelNeeded);
    layout.member("BoxTimeImg", _clock);
    layout.member("shadownode", shadownode);
    layout.member("_Boxlist", _list);
    bindArrow(layout, "_BoxlistLogo");
    layout.handler("Boxlist", &YjyBox1::Boxlist);
    layout.handler("BoxAcceleratedateButton", &YjyBox1::BoxAcceleratedateButton);
    layout.handler("BoxquitButton", &YjyBox1::BoxquitButton);
}

void YjyBox1::show(int number) {
    technologyNumber = number;
    // A local copy is used because a whole list of rows is filled this way, and the shared
    // technology should not change with each.
    GamePlayerTechnologyOne technology;
    showNow(technology, number);
    const GamePlayerInfo& player = *GamePlayerInfo::sharedGamePlayerInfo();
    const int centre = player.playerBuildingInfo.levelOf(GamePlayerBuildingInfo::kResearchCentre);
    // A queued technology counts as open whatever the centre's level is. Otherwise a centre of
    // level 3 keeps one that needs level 5 closed.
    const bool isQueued = technology.isResearching, isOpen = isQueued || centre >= technology.levelNeeded;

    _face.show(technology, UIhelper::sharedUIhelper()->getUitime(technology.seconds));
    _face.showNumber(std::to_string(technology.level));
    _job.show(isQueued, technology.seconds, technology.secondsLeft);
    const bool isOffered = isOpen && !isQueued;
    showWhen(isOffered, {_list, arrow()});
    // A time of 0 seconds hides the clock and the time text, though the row can still be unfolded.
    showWhen(isOffered && technology.seconds > 0, {_face.note, _clock});
    // The shadow lies over closed technologies and also over open ones that cannot be upgraded
    // now; the latter keep their arrow.
    showWhen(!isOpen || (isOffered && !technology.isUpgradable), {shadownode});
    // One label serves two cases: the level that a closed technology needs, or the word for
    // waiting when a queued one has no seconds left to count.
    showWhen(!isOpen || (isQueued && technology.secondsLeft <= 0), {_levelNeeded});
    if (!isOpen)
        setText(_levelNeeded, "technology_level_require", technology.levelNeeded);
    else
        setText(_levelNeeded, "waiting");
    _levelNeeded->setColor(isOpen ? textColor::kQuiet : textColor::kMissing);
}

Ref<Node> YjyBox1::makeCard() {
    Ref<YjyBox2> card = loadLayout<YjyBox2>("YjyBox2.ccbi", this);
    // If the layout cannot be loaded, the empty reference goes back to the caller.
    if (card) card->show(technologyNumber);
    return card;
}

void YjyBox1::BoxAcceleratedateButton(Node*, int) {
    tapped("BoxAcceleratedateButton");
    // The technology is loaded again at the tap, so the question starts from the present time left
    // and not from the one last drawn.
    askToFinish(this, 41, chooseTechnology(technologyNumber).secondsLeft, 7777, technologyNumber);
}

// The running job is lost with what has been done: that is asked before.
void YjyBox1::BoxquitButton(Node*, int) {
    tapped("BoxquitButton");
    constexpr int kNoticeQueue = 41;
    const GamePlayerTechnologyOne& technology = chooseTechnology(technologyNumber);
    Node* screen = screenAround(this);
    // A job that runs is asked about first. One that waits has no seconds left and is cancelled at
    // once by the call below.
    if (technology.isResearching && technology.secondsLeft > 0) {
        askQuestion(screen, 42, gameText("BuildBoard_cancel_prompt"), {.z = 99, .tag = 7777},
                    {.m_iSelectArg = technologyNumber});
        return;
    }
    showResult(screen, GameSysLoginInfo::sharedGameSysLoginInfo()->TechnologyCancelWorking(),
               {{2, "netretcode_11"}, {kOtherResult, "netretcode_Other"}}, kNoticeQueue);
}

// --- The card

void YjyBox2::bind(LayoutBinder& layout) {
    layout.member("_techdescribe", _techdescribe);
    layout.member("lbl_Notice", lbl_Notice);
    layout.member("techLogo", techLogo);
    layout.member("_techBuildButton", _techBuildButton);
    layout.handler("TechBuildButton", &YjyBox2::TechBuildButton);
}

void YjyBox2::show(int number) {
    technologyNumber = number;
    // This choice must stay ahead of the refresh at the end, because the list of needs reads the
    // shared technology.
    const GamePlayerTechnologyOne& technology = chooseTechnology(number);
    // At the highest level the notice takes the place of both the button and the needs: level 10
    // of 10 shows the notice, 9 of 10 the button.
    const bool isHighest = technology.level >= technology.maximumLevel;
    _techdescribe->setText(technology.description);
    techLogo->setFrame(technology.icon);
    showWhen(isHighest, {lbl_Notice});
    showWhen(!isHighest, {_techBuildButton, getChildByTag(kTagNeeds)});
    setText(lbl_Notice, "technology_max_level", technology.name);
    // Unmet needs change just the look of the button; a tap still sends the request, and its
    // result tells what was lacking.
    paint(_techBuildButton, isMet(technology.needs) ? ButtonLook::Acts : ButtonLook::Waits);
    if (auto* needs = childByTag<Yjybox2_Layer>(kTagNeeds)) needs->refreshParameter();
}

void YjyBox2::TechBuildButton(Node*, int) {
    tapped("TechBuildButton");
    constexpr int kNoticeResearch = 40;
    // Another row or card may have chosen its own technology since this card was filled, so it is
    // chosen again before the request.
    chooseTechnology(technologyNumber);
    showResult(screenAround(this), GameSysLoginInfo::sharedGameSysLoginInfo()->TechnologyUpDate(),
               {{2, "此科技正在升级中"},
                {3, "resource limit"},
                {4, "科技中心等级不足"},
                {5, "声望不足"},
                {6, "DequeFullMaxVip"},
                {kOtherResult, "netretcode_Other"}},
               kNoticeResearch);
}

// --- Its needs

void Yjybox2_Layer::bind(LayoutBinder& layout) {
    _needs.bind(layout, {"sort", "shengw", "gold", "metal", "oil", "silicon", "uranium"});
    static constexpr const char* kPictures[kLines] = {
        "_sortlogo", "_shengwogo", "_goldlogo", "_metallogo", "_oillogo", "_siliconlogo", "_uraniumlogo"};
    for (int i = 0; i < kLines; ++i) layout.member(kPictures[i], _pictures[i]);
}

// The lines close up over what is not needed.
void Yjybox2_Layer::refreshParameter() {
    const Needs& needs = GamePlayerTechnologyOne::sharedGamePlayerTechnologyOne()->needs;
    _needs.show(needs);
    static constexpr std::pair<std::string_view, std::string_view> kIcons[] = {
        {"technologyBuilding", "bldg_ke_yan_zhong_xin.png"},
        {"award_10", "player_shengwang.png"},
        {"metal", "resourse_normal_metal.png"},
        {"oil", "resourse_normal_oil.png"},
        {"silicon", "resourse_normal_silicon.png"},
        {"uranium", "resourse_normal_uranium.png"},
        {"money", "resourse_normal_gold.png"},
    };
    // Lines are used from the top: with three needs, pictures 0 to 2 are shown and 3 to 6 hidden.
    // The check also keeps needs[line] within the list.
    for (std::size_t line = 0; line < kLines; ++line) {
        _pictures[line]->setVisible(line < needs.size());
        if (line >= needs.size()) continue;
        // Pictures go by the need's key and not by the line, since any need can stand on any line.
        // A key without an entry leaves the frame unchanged.
        for (const auto& [key, icon] : kIcons)
            if (key == needs[line].key) _pictures[line]->setFrame(icon);
    }
}
