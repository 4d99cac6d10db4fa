#include "app/shots/Walker.h"
#include "game/Gameplayerinfo/GamePlayerInfo.h"
#include "game/Gameplayerinfo/MailListEntry.h"
#include "game/UI/Shared/FightShow.h"
#include "game/UI/Shared/Reports.h"
#include "game/UI/Shared/SceneTags.h"

namespace {

// The veteran's mail box holds one report of each kind, the newest first.
const GamePlayerInfo::Rows& reports(int list) {
    return list == ReportLink::Arena ? player().m_arrArenaMail : player().m_arrReport;
}
bool fetch(int list) {
    return facade().MailTopF2(list, 1) == kRequestSent &&
           Walker::waitFor([list] { return !reports(list).empty(); });
}
bool open(int list, std::size_t index, bool isShared = false) {
    if (Node* screen = Walker::game()->getChildByTag(kTagSharedScreen)) Walker::game()->leaveScreen(screen);
    if (index >= reports(list).size()) return false;
    const std::string& id = reports(list)[index][MailListEntry::mailID];
    return openBattleReport({.id = id, .list = list, .isShared = isShared}, nullptr) && Walker::settle();
}
bool scrollDown() {
    Walker::drag({320, 700}, {0, 560});
    return true;
}

// All that a fight may bring.
bool showEnd(bool won, FightType kind) {
    GameFightOne fight;
    const std::string weak = "001" + std::string("00000001") + "-0001000-0001000-0001000-0001000-0001000";
    const std::string strong =
        "120" + std::string("00005030") + "00010030000150300000003000006030" + "00002030";
    const std::string none(58, '0');
    fight.getPlayerFight("00001" + (won ? strong + none + weak + none : weak + none + strong + none), 1,
                         player().m_strNickName, "Alexandra.Constantinopolis");
    fight.kind = kind;
    fight.experience = 1'250;
    fight.rewardIcon = "item_xunzhang_02.png";
    fight.rewardName = gameText("sample_prop_name_2021");
    fight.rewardCount = 2;
    fight.stage = 7;
    Walker::game()->root()->removeChildByTag(kTagFight);
    showFight(fight);
    return Walker::placeOf("fight_close").has_value();  // once one side is beaten
}

}  // namespace

// What a battle leaves behind, and the battle itself.
Chapter battleChapter() {
    constexpr int kBattles = ReportLink::Battles, kArena = ReportLink::Arena;
    return {"battle",
            true,
            {
                {"report-attack", [] { return Walker::enterPort() && fetch(kBattles) && open(kBattles, 0); }},
                {"report-attack-below", scrollDown},
                {"report-attacked", [] { return open(kBattles, 1); }},
                {"report-wild-island", [] { return open(kBattles, 2); }},
                {"report-mine-attacked", [] { return open(kBattles, 3); }},
                {"report-attack-on-mine", [] { return open(kBattles, 4); }},
                {"report-choice",
                 [] {
                     return Walker::tap("report_share", {0, 60});
                 }},
                {"report-challenge", [] { return fetch(kArena) && open(kArena, 0); }},
                {"report-challenged", [] { return open(kArena, 1); }},
                {"replay", [] { return Walker::tap("report_replay") && Walker::placeOf("skipPlay"); }, false},
                {"report-shared", [] { return Walker::tap("skipPlay") && open(kBattles, 1, true); }},
                {"battle-won", [] { return showEnd(true, FightType::CheckPoint); }},
                {"battle-won-elite", [] { return showEnd(true, FightType::UnionStage); }},
                {"arena-lost", [] { return showEnd(false, FightType::Arena); }},
                {"battle-lost", [] { return showEnd(false, FightType::CheckPoint); }},
            }};
}
