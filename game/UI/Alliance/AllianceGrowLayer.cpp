/*
 * Lists the alliance's level and its ten technologies with their progress, and opens the donations
 * for each. The server's "EK" and "EB" replies carry the same packed text, which
 * AllianceTechStatus cuts into levels and points. The first such reply builds the rows and later
 * ones refresh them in place, told apart by whether the alliance's own piece exists. Each
 * technology row has its number in its tag, so a refresh needs no other link between row and data.
 * An open row draws a curtain and, when that has had its time, opens the donation layer.
 */
#include "game/UI/Alliance/AllianceGrowLayer.h"

#include <algorithm>

#include "engine/scene/Director.h"
#include "game/UI/Alliance/AllianceDonateLayer.h"
#include "game/UI/Shared/AllianceHelp.h"
#include "game/UI/Shared/Screen.h"
#include "game/UI/Shared/SubSecondStage.h"
#include "game/UI/Shared/TextColors.h"
#include "game/core/OneOf.h"
#include "game/core/RecordCutter.h"
#include "game/tables/Catalogue.h"

namespace {

constexpr float kRow = 105;
constexpr int kTagAlliance = 900, kTagTechnology = 1000;
// Technology numbers in the order of the rows. Each of 1 to 10 has to appear once: the number
// picks the data and makes the row's tag.
constexpr int kOrder[] = {9, 10, 1, 2, 3, 4, 5, 6, 7, 8};  // those for all ships first

}  // namespace

// The order of the cuts is the format. The alliance sends its level first, then its points; the
// technologies send points first, then level. So "030120" at the start is level 3 with 120 points,
// and "004502" after it is technology 1 with 45 points at level 2. In all, 6 + 10 * 6 = 66 digits
// are read.
AllianceTechStatus::AllianceTechStatus(std::string_view text) {
    RecordCutter cut(text);
    levels[0] = cut.digits(2);
    points[0] = cut.digits(4);
    for (int number = 1; number <= 10; ++number) {
        points[number] = cut.digits(4);
        levels[number] = cut.digits(2);
    }
}

// --- The list

void AllianceGrowLayer::bind(LayoutBinder& layout) {
    layout.handler("CloseButton", &AllianceGrowLayer::CloseButton);
}

void AllianceGrowLayer::onNodeLoaded() {
    constexpr float kBelow = 45, kAbove = 258;
    addScreenFrame(this, gameText("allianceGrowTitle"));
    // What remains between the lower margin and the frame above: a window 960 high leaves 960 - 45
    // - 258 = 657.
    const float height = Director::sharedDirector()->windowSize().height - kBelow - kAbove;
    _list = RowList::create({{5, kBelow}, {630, height}}, kRow);
    addChild(_list, 1, 8001);
    // Comes last because replyArrived() fills _list, which has to exist by then.
    show();
}

int AllianceGrowLayer::askForNews() { return facade().UnionEK(); }

// Whoever has just been taken in learns his alliance's name with his record.
void AllianceGrowLayer::playerChanged(const ServerReply& reply) {
    if (reply.id == "22" && reply.changed(Part::Alliance)) show();
}

void AllianceGrowLayer::replyArrived(const ServerReply& reply) {
    if (!isOneOf(reply.id, {"EK", "EB"})) return;
    // The alliance's piece is added in RefreshGrowList(), so its presence means the rows have been
    // built. Refreshing them in place creates no new rows.
    if (getChildByTag(kTagAlliance))
        ReturnRefreshGrowList(reply.text);
    else
        RefreshGrowList(reply.text);
}

// Others have given what was missing.
void AllianceGrowLayer::requestRefused(const ServerReply& reply) {
    AlliancePage::requestRefused(reply);
    // A refused gift means the points on show may be out of date, so the page is shown anew; other
    // refusals get just the common handling.
    if (reply.id == "EB") show();
}

void AllianceGrowLayer::RefreshGrowList(std::string_view text) {
    HelperX::gameCCLog("RefreshList ok");
    // Keeps a second build from leaving two alliance pieces under one tag.
    removeChildByTag(kTagAlliance);
    const AllianceTechStatus status(text);
    const float top = Director::sharedDirector()->windowSize().height;
    if (Ref<AllianceGrowPiece> alliance = loadLayout<AllianceGrowPiece>("AllianceGrowPiece.ccbi", this)) {
        constexpr float kFromTop = 253;
        alliance->setPosition(5, top - kFromTop);
        addChild(alliance, 1, kTagAlliance);
        alliance->RefreshPiece(status, 0);
    }
    // The row's place comes from index, its data from number: index 0 is technology 9, tagged
    // 1009. The lambda holds status by reference, so it must not outlive this call.
    _list->fill(std::size(kOrder), [&](int index) {
        const int number = kOrder[index];
        if (auto* row =
                _list->add<AllianceGrowPiece>("AllianceGrowPiece.ccbi", index, kTagTechnology + number))
            row->RefreshPiece(status, number);
    });
}

void AllianceGrowLayer::ReturnRefreshGrowList(std::string_view text) {
    HelperX::gameCCLog("ReturnRefreshGrowList ok");
    const AllianceTechStatus status(text);
    if (auto* alliance = childByTag<AllianceGrowPiece>(kTagAlliance)) alliance->RefreshPiece(status, 0);
    // Undoes the tagging in RefreshGrowList(): tag 1009 gives technology 9.
    for (const Ref<AllianceGrowPiece>& row : _list->rows<AllianceGrowPiece>())
        row->RefreshPiece(status, row->tag() - kTagTechnology);
}

void AllianceGrowLayer::CloseButton(Node*, int) {
    tapped("CloseButton");
    closeScreen(this);
}

// --- A row

void AllianceGrowPiece::bind(LayoutBinder& layout) {
    _face.bind(layout, {.picture = "alliance_grow_icon",
                        .title = "allianceName",
                        .number = "alliance_grow_level",
                        .note = "alliance_progress_directions",
                        .button = "alliance_grow_update"});
    layout.member("progress_position", _bar);
    layout.member("progress", _progress);
    layout.member("progress_text", _points);
    layout.handler("AllianceGrowInfoButton", &AllianceGrowPiece::AllianceGrowInfoButton);
    layout.handler("AllianceGrowUpdateButton", &AllianceGrowPiece::AllianceGrowUpdateButton);
}

void AllianceGrowPiece::RefreshPiece(const AllianceTechStatus& status, int number) {
    // The alliance's level goes along with the technology's own, since it decides whether the
    // technology is open. Everything below reads the result from _technology, as do the button
    // handlers later.
    _technology.getUnionTechnologyInfobyNumber(number, status.levels[0], status.levels[number],
                                               status.points[number]);
    // The level is itself the percentage: level 7 fills "7%" into the effect's text. The alliance
    // has no effect, and number - 1 would not be a valid row for it.
    const std::string effect = number == 0 ? ""
                                           : gameText(UnionSkillLib.text(number - 1, UnionSkillLib.effectKey),
                                                      std::to_string(_technology.level) + "%");
    const bool isOpen = _technology.isAllianceReady;
    _face.show({technologyName(number), "", _technology.icon},
               isOpen ? effect : gameText("allianceSkillNeedallianceLevel", _technology.allianceLevelNeeded));
    _face.note->setColor(isOpen ? textColor::kQuiet : textColor::kMissing);
    _face.showNumber(gameText("allianceSkillLevel", _technology.level));
    setCaption(_face.button, gameText(isOpen ? "donateTTF" : "allianceSkillWaits"));
    paint(_face.button, isOpen ? ButtonLook::Acts : ButtonLook::Waits);
    _bar->setVisible(isOpen);
    // At least 1 below the line avoids dividing by zero when no points are needed, and the clamp
    // keeps the bar within its frame: 30 of 120 gives 0.25, 150 of 120 gives 1.
    _progress->setScaleX(std::clamp(
        static_cast<float>(_technology.points) / static_cast<float>(std::max(1, _technology.pointsNeeded)),
        0.0f, 1.0f));
    setText(_points, "scheduleChapter", _technology.points, _technology.pointsNeeded);
}

// A grey one tells in its note why it waits.
void AllianceGrowPiece::AllianceGrowUpdateButton(Node*, int) {
    tapped("AllianceGrowUpdateButton");
    // The waiting look does not by itself stop the tap from arriving here, so the state is tested
    // again.
    if (!_technology.isAllianceReady || !gameScene()) return;
    // The donations open only if the curtain did, and after kCurtainSeconds. The curtain has the
    // tag by which the donation layer later finds and removes it.
    if (openCurtain(gameScene()->root(), this, 350, AllianceDonateLayer::kTagCurtain))
        scheduleOnce(&AllianceGrowPiece::openDonations, kCurtainSeconds);
}

void AllianceGrowPiece::openDonations(float) {
    // Asked again because this runs some time after the tap, when the scene may be gone.
    if (gameScene()) AllianceDonateLayer::open(_technology.number);
}

void AllianceGrowPiece::AllianceGrowInfoButton(Node*, int) {
    tapped("AllianceGrowInfoButton");
    auto* help = openPopup<Node>("InformationLayer.ccbi", screenAround(this), {.z = 65, .tag = 1000});
    const bool isAlliance = _technology.number == 0;
    // With 45 of 120 points, 75 are missing; a surplus counts as 0, not as a negative number.
    const int missing = std::max(0, _technology.pointsNeeded - _technology.points);
    // A technology is passed by its text key, but the alliance's name is no key, so the title on
    // show is passed instead.
    if (auto* text = dynamic_cast<AllianceHelp*>(help))
        text->explainTechnology(_technology.number, isAlliance ? _face.title->text() : _technology.nameKey,
                                _technology.level, _technology.maximumLevel, _technology.description,
                                std::to_string(missing));
}
