/*
 * Gives a new role on a device of a certain name the state of an advanced player, with stores,
 * running jobs, fleets, acquaintances and a full mail box. createRole() calls beginRich() once the
 * island has its name, and the steps there build on each other: the level comes first and the
 * reports, which need a grown player, near the end. Neighbours are looked up by the name that
 * belongs to their level, and whoever is not found is left out. The battles in the reports are
 * really fought by fight().
 */
#include "localserver/Veteran.h"

#include "game/core/RecordCutter.h"
#include "game/tables/ItemIds.h"
#include "localserver/Deeds.h"
#include "localserver/Mail.h"
#include "localserver/Neighbours.h"
#include "localserver/Raids.h"
#include "localserver/Reports.h"
#include "localserver/Request.h"
#include "localserver/Voyage.h"

namespace {

constexpr int kLevel = 36, kCheckPoints = 100;
constexpr int kHour = 3600;

void fillStores(GamePlayerInfo& player) {
    player.playerResourcesInfo.addDiamond(20'000);
    player.setPlayerVipLevel(3);
    player.m_strVipValue = "001200";
    player.m_strFirstRecharge = "1";  // its reward waits
    // Amounts run from 5 to 11, so the items do not all show the same number: position 7 gets 5,
    // position 13 gets 11.
    for (int position = 1; position <= GamePlayerPropInfo::kCountedItems; ++position)
        player.playerPropInfo.setPropQuantity_By_PropID(GamePlayerPropInfo::propIdAt(position),
                                                        5 + position % 7);
    // After the loop, which would set the medals back to a few if they are among the counted
    // items.
    player.playerPropInfo.setPropQuantity_By_PropID(itemId::kMedal, 2'000);
}

void beginJobs(GamePlayerInfo& player, const Realm& realm) {
    GamePlayerWorkingInfo& jobs = player.playerWorkingInfo;
    // Jobs take their time from the realm, while the boosts below are set in plain seconds. In
    // each line only the first entry has time; the one behind it stands at 0.
    const int seconds = realm.duration(2 * kHour);
    jobs.buildings[0] = {GamePlayerBuildingInfo::kFirstPlot, 0, seconds};
    jobs.research = {{{1, 0, seconds}, {3, 0, 0}}};
    jobs.items = {{{1, 5, seconds}, {2, 3, 0}}};
    jobs.shipLines[0] = {{{3, 20, seconds}, {8, 10, 0}}};
    player.playerBuildingInfo.resetBuildingLevel(GamePlayerBuildingInfo::kFirstPlot + 1);  // one plot is free
    player.playerBufferInfo.seconds[GamePlayerBufferInfo::MetalProduction] = 5 * kHour;
    player.playerBufferInfo.seconds[GamePlayerBufferInfo::Attack1] = 3 * kHour;
}

// One fleet holds a mine, and others have come home with damage.
void sendFleets(Request& request) {
    GamePlayerInfo& player = request.player;
    // The damaged ships are 5, 7, 12 and 17. They are set before a mine is looked for, so they are
    // there even if no fleet can be sent.
    for (int index : {1, 3, 8, 13}) player.m_C_PlayerShipInfoPK.setPKShipQuantity(index, 4 + index);
    const std::string mine = mineNear(request.realm, player);
    if (mine.empty()) return;
    GamePlayerFleet fleet;
    fleet.setDiverErurQuantity(1, 3, 60);
    fleet.setDiverErurQuantity(2, 8, 40);
    // A place is six digits, three for each coordinate: "045120" is X 45 and Y 120.
    fleet.iEndPOS_X = readNumber(mine.substr(0, 3));
    fleet.iEndPOS_Y = readNumber(mine.substr(3));
    fleet.m_iPKType = Collects;
    fleet.lStartTime = request.realm.now - kHour;
    fleet.set_FleetID(std::string_view("1"));
    request.island.lastFleet = "1";
    player.m_C_PlayerShipInfoPK.m_iMaxFleets = player.getMaxActionFleets();
    player.m_C_PlayerShipInfoPK.addOneFleet(fleet);
}

// Friends and two whom he does not want to hear, all of them on his chart.
void meetNeighbours(Request& request) {
    constexpr int kKnown[] = {3, 8, 12, 19, 24, 30, 41}, kBlocked[] = {17, 33};
    std::vector<std::string> people, places;
    // Relation 1 is a friend and 2 somebody blocked. An island that cannot be found is skipped in
    // both lists, which so keep the same order.
    auto meet = [&](int level, int relation) {
        const Island* island = request.realm.islands.find(&Island::name, nameOf(level));
        if (!island) return;
        // A friend at 45, 120 gives "name#1" here and "45#120#name#1" for the chart. The entries
        // of each list are joined with '*'.
        people.push_back(formatText("%s#%d", island->name, relation));
        places.push_back(formatText("%d#%d#%s#%d", readNumber(island->place.substr(0, 3)),
                                    readNumber(island->place.substr(3)), island->name, relation));
    };
    for (int level : kKnown) meet(level, 1);
    for (int level : kBlocked) meet(level, 2);
    request.island.friends = joinText(people, "*");
    request.island.bookmarks = joinText(places, "*");
}

// --- The mail box: letters in three languages, and a report of each kind.

struct Sample {
    int neighbour;  // who writes, by level
    std::string_view title;
    std::string_view text;
};
constexpr Sample kLetters[] = {
    {3, "Ahoy, neighbour!", "I have just settled next to you. Please do not sink me."},
    {8, "关于昨天的海战", "船长，您的巡洋舰排得太靠前了。\n\n把战列舰放在第一排，航母放在后面，再试一次吧！"},
    {24, "潮汐與航線", "北邊的海域這幾天風平浪靜，適合採礦。"},
    {41, "A long story about a lighthouse, a whale and a very old map that nobody could read",
     "It was a dark night off the Grey Reef. The lamp went out at eleven, and by midnight we had three "
     "ships, two "
     "whales and one bishop on the same rock.\n\nI will spare you the details. The map, however, showed an "
     "island "
     "where no island is, and the whale went there every evening. So did we.\n\nTo this day I cannot tell "
     "you what "
     "we found, because the cook has made soup of it. Come and visit us. Bring bread.\n\nYours, as ever"},
};

struct Fought {
    ReportKind kind;
    int opponent;  // by level
    int wildLand;
    bool isWon;  // by the attacker
};
constexpr Fought kFights[] = {
    {ReportKind::Challenged, 35, 0, false},    {ReportKind::Challenge, 37, 0, true},
    {ReportKind::AttackOnMine, 20, 324, true}, {ReportKind::MineAttacked, 33, 118, true},
    {ReportKind::WildIsland, 0, 212, true},    {ReportKind::AttackedAtHome, 30, 0, false},
    {ReportKind::AttackOnPlayer, 28, 0, true},
};

Encounter::Party partyOf(const Island& island) { return {island.name, "", island.place}; }

// Against the strongest garrison with which it ends as it should: both sides have lost something.
Battle fightTo(const std::string& own, bool attacks, bool isWon) {
    constexpr int kStrongest = 60;
    Battle battle;
    for (int step = 1; step <= kStrongest; ++step) {
        // isWon speaks of the attacker, so when both flags agree the player's own side is to win.
        // Then garrisons are tried from 60 downwards and the first one he beats is the strongest.
        // If he is to lose they are tried from 1 upwards, and the first to beat him is the
        // weakest. Either way the fight is a close one.
        const std::string other = garrisonOf(attacks == isWon ? kStrongest + 1 - step : step);
        battle = attacks ? fight(own, other) : fight(other, own);
        // Winner 1 is the attacker, 2 the defender.
        if (battle.winner == (isWon ? 1 : 2)) break;
    }
    // If no garrison gives the wanted end, this is the last battle tried, against garrison 1 or
    // 60.
    return battle;
}

void postFight(Request& request, const Fought& fought) {
    const bool attacks = fought.kind == ReportKind::AttackOnPlayer || fought.kind == ReportKind::WildIsland ||
                         fought.kind == ReportKind::AttackOnMine || fought.kind == ReportKind::Challenge;
    const GamePlayerInfo& player = request.player;
    // The player is entered as attacker first, whatever the kind; the swap below puts him on the
    // other side when he was the one attacked.
    Encounter encounter{
        .attacker = partyOf(request.island), .wildLand = fought.wildLand, .time = request.realm.now};
    // Padded to three digits each, the form that sendFleets() cuts apart: 45 and 120 give
    // "045120".
    encounter.attacker.place = formatText("%03d%03d", player.m_iWorldPosX, player.m_iWorldPosY);
    if (fought.opponent > 0)
        if (const Island* opponent = request.realm.islands.find(&Island::name, nameOf(fought.opponent)))
            encounter.defender = partyOf(*opponent);
    if (!attacks) std::swap(encounter.attacker, encounter.defender);
    // After the swap, because the place of the fight belongs to the defender, and in MineAttacked
    // that is the player himself.
    if (fought.wildLand > 0) encounter.defender.place = mineNear(request.realm, player);
    encounter.battle =
        fightTo(fighterOf(player, player.playerShipInfo.m_C_DefendFleet), attacks, fought.isWon);
    // Arena fights bring no plunder, and their two places are fixed texts instead of coordinates.
    if (fought.kind == ReportKind::Challenge || fought.kind == ReportKind::Challenged) {
        encounter.attacker.place = "27";
        encounter.defender.place = "24";
        encounter.arenaPrize = fought.kind == ReportKind::Challenge ? 10'003 : 0;
    } else {
        encounter.plunder = {120'500, 88'000, 45'300, 0, 61'200};
        encounter.honours = 12;
        encounter.experience = 5'650;
        encounter.item = fought.kind == ReportKind::WildIsland ? 502 : 0;
    }
    postReport(request.realm, request.island, fought.kind, encounter);
}

void fillMailBox(Request& request) {
    Realm& realm = request.realm;
    const long long now = realm.now;
    // The clock of the realm is turned back so that the mail looks as if it had come in over time.
    // Seven fights and four letters make eleven hours: the first report is eleven hours old, the
    // last letter one. Each post has to be followed by passHour(), or the dates no longer end at
    // the present.
    realm.now -= kHour * (std::size(kFights) + std::size(kLetters));
    auto passHour = [&] { realm.now += kHour; };
    for (const Fought& fought : kFights) postFight(request, fought), passHour();
    for (const Sample& letter : kLetters)
        post(realm, request.island, Letter::Received, nameOf(letter.neighbour), letter.title, letter.text),
            passHour();
    post(realm, request.island, Letter::Sent, nameOf(3), "Re: Ahoy, neighbour!", "You are safe. For now.");
    // The realm's time is shared with the rest of the server, so it has to be put back before
    // anything else reads it.
    realm.now = now;
}

}  // namespace

// Neighbours have no device and are never veterans.
bool isVeteran(const Island& island) { return island.device.ends_with("-veteran"); }

void beginRich(Request& request) {
    GamePlayerInfo& player = request.player;
    // Growth comes first, and the stores, jobs and fleets are then set on the grown player.
    grow(player, kLevel);
    fillStores(player);
    winCheckPoints(player, kCheckPoints);
    beginJobs(player, request.realm);
    sendFleets(request);
    meetNeighbours(request);
    // The steps above set levels, jobs and boosts directly, so the values that depend on them are
    // worked out again before the battles for the reports are fought.
    player.Calculated_on_basic_data();
    fillMailBox(request);
    // Last of all, when the realm's clock shows the present again.
    threaten(request.realm, player);
}
