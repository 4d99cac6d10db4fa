/*
 * Lists the incoming attacks, one to a row, cut from a single text that holds them as records of
 * equal width. The list is filled on load and again when a reply changes the attacks. A row gets
 * only its index and reads its own record from the shared player data.
 */
#include "game/UI/World/AttackedWarning.h"

#include "engine/base/Clock.h"
#include "game/Gameplayerinfo/GameAlarmInfoDetail.h"
#include "game/UI/Shared/Screen.h"
#include "game/core/RecordCutter.h"
#include "game/rules/Voyages.h"

namespace {

constexpr Rect kList{{10, 10}, {520, 390}};
constexpr float kRowHeight = 110;

const GameAlarmInfo& alarms() { return player().m_C_AlarmInfo; }

}  // namespace

void AttackedWarning::bind(LayoutBinder& layout) {
    layout.handler("CloseButton", &AttackedWarning::CloseButton);
    layout.handler("onBackButton1", &AttackedWarning::onBackButton1);
}

void AttackedWarning::onNodeLoaded() {
    _attacks = RowList::create(kList, kRowHeight, 9003);
    _attacks->setTouchPriority(-9);
    _attacks->sayWhenEmpty("attacked_nobody");
    addChild(_attacks, 1, 8003);
    RefreshNode();
}

void AttackedWarning::playerChanged(const ServerReply& reply) {
    if (reply.changed(Part::Attacks)) RefreshNode();
}

void AttackedWarning::RefreshNode() {
    _attacks->fill(alarms().count, [this](int index) {
        if (auto* row = _attacks->add<AttackedWarningPiece>("AttackedWarningPiece.ccbi", index, 1001 + index))
            row->RefreshNode(index);
    });
}

void AttackedWarning::CloseButton(Node*, int) {
    playClick();
    closePopup(this);
}

void AttackedWarningPiece::bind(LayoutBinder& layout) {
    layout.member("BoxUame", _attacker);
    layout.member("BoxTime", _time);
    layout.member("Position", _place);
}

void AttackedWarningPiece::RefreshNode(int position) {
    constexpr std::size_t kWidth = GameAlarmInfoDetail::kWidth;
    GameAlarmInfoDetail attack;
    // Record 2 starts at 2 * kWidth. The count of alarms must fit the text, as substr throws for a
    // start beyond the end.
    attack.getGameAlarmInfoDetailFromString(
        std::string_view(alarms().entries).substr(position * kWidth, kWidth));
    _attacker->setText(nameFromSlot(attack.name));
    // The first three characters are x, the rest y: 120045 shows as ( 120,045 ).
    _place->setText(formatText("( %s,%s )", attack.place.substr(0, 3), attack.place.substr(3)));
    // arrival counts from receiveTime: 600 seconds, received 200 seconds ago, leave 400, plus
    // kSettled. What is overdue shows as 0.
    const long long left = readNumber(attack.arrival) + alarms().receiveTime - clock::now() + kSettled;
    countDown(_time, static_cast<int>(std::max(left, 0LL)));
}
