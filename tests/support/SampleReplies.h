/*
 * Lists the ids in the game's reply tables and builds, by hand, a body for many ids from one
 * player's record. The parts that depend on the player are written once by PlayerRecordWriter and
 * then joined with fixed text, so replies that carry the same part agree with each other. The two
 * functions are not tied together: an id that is new in a table gets no body until one is added
 * here.
 */
#pragma once

#include <map>
#include <string>
#include <vector>

#include "game/core/RecordCutter.h"
#include "game/protocol/Reply.h"
#include "localserver/PlayerRecordWriter.h"
#include "tests/support/SamplePlayer.h"

// The ids of all replies that have a handler.
inline std::vector<std::string> registeredIds() {
    // In the order of the tables; an id that stands in two of them would be listed twice.
    std::vector<std::string> ids;
    for (auto family : {userReplies, worldReplies, productionReplies, itemReplies, commanderReplies,
                        taskReplies, giftReplies, fleetReplies, mailReplies, allianceReplies, arenaReplies,
                        socialReplies, paymentReplies})
        for (const ReplyRow& row : family()) ids.emplace_back(row.id);
    return ids;
}

// For each of them a body that a server would send for this player.
inline std::map<std::string, std::string> sampleReplies(const PlayerRecord& other) {
    std::map<std::string, std::string> bodies;
    PlayerRecordWriter write(other, true);
    // The order matters, because settled is joined from time, resources, ships and fleets, which
    // have to be initialised before it. The fleets come from grownFleets() and not from the given
    // player, so they are the same for everyone.
    const std::string all = write.record(), items = write.items(), buffs = write.buffs(),
                      commander = write.commander(), tasks = write.tasks(), gifts = write.gifts(),
                      resources = write.resources(), ships = write.ships(), membership = write.membership(),
                      points = write.checkPoints(), fleets = write.fleets(grownFleets()), time = "1800000000",
                      settled = "0" + time + resources + "*" + ships + "*" + fleets, fight(223, '1'),
                      status(66, '1'), stages(380, '1'),
                      arena =
                          "1700000500|42|2|100|0|010120000006028000000000000000|1700000000|1|505|Bob"
                          "&241*Bob*17|40*Cleo*18";
    for (const char* id : {"22", "30", "31", "32", "33", "34", "36", "40", "41", "42", "50", "51", "52", "60",
                           "61", "62", "76", "77"})
        bodies[id] = all;
    // The record is followed by seven more parts, each behind an &; the third of them is a run of
    // 60 characters.
    bodies["20"] = bodies["21"] = all + "&99&07&" + std::string(60, '1') + "&1&3&1&Arena";
    // Each entry ends with a star, the last one too, so a plain split at the stars finds an empty
    // third piece.
    bodies["01"] = "1Sea|127.0.0.1|1|127.0.0.1|2|1|101*2Bay|127.0.0.1|3|127.0.0.1|4|1|102*";
    bodies["02"] = "3|Notice|1,Pearls,6,0*2,Chest,30,5*|https://localhost/";
    bodies["10"] = bodies["11"] = "A123456789";
    bodies["24"] = "1|0|2";
    bodies["35"] = "0366";
    bodies["P0"] = "order|product|Pearls|6";
    bodies["63"] = bodies["65"] = "0" + items + buffs + resources;
    bodies["64"] = bodies["H2"] = "0" + items + resources;
    bodies["70"] = bodies["7B"] = "0|00400500" + nameSlot("Bob", 30) + "7";
    bodies["71"] = bodies["7A"] =
        "012345633" + nameSlot("Bob", 30) + "041234567" + nameSlot("Sharks", 20) + "12";
    bodies["72"] = "01234561700000000" + nameSlot("Ann", 30) +
                   "10|20|30|40|50|01005|00000|06010|00000|00000|00000|9|06Sharks|44";
    bodies["73"] = "1#2#Isle#0*3#4#Rock#1";
    bodies["78"] = "Ann#1*Bob#2";
    // The parts are the same in 80 and 81, but not what stands between fleets and ships: two stars
    // here, an @ there.
    bodies["80"] = time + fleets + "**" + ships;
    bodies["81"] = "020" + time + fleets + "@" + ships;
    bodies["82"] = bodies["85"] = settled;
    bodies["83"] = "0" + time + fleets;
    // This fleet is the player's own defence, unlike the ones from grownFleets() in the bodies
    // around it.
    bodies["84"] = "0" + other.playerShipInfo.m_C_DefendFleet.getDefendInfo(1);
    bodies["26"] = time + "01" + std::string(66, '1');
    bodies["F1"] = bodies["G6"] = "1|Ann|10|999*2|Bob|9|998*";
    bodies["F2"] = "2*7|1|Hi|Bob|0|1800000000*8|1|Ho|Ann|1|1800000000*";
    bodies["F3"] = "1|Hi|Bob|1800000000|Text";
    bodies["A0"] = tasks;
    bodies["A1"] = "0" + tasks + commander + items + resources + "*" + ships;
    bodies["A2"] = bodies["A3"] = "0" + tasks;
    bodies["D1"] = points;
    // Nothing separates the first parts, so only their widths tell where the next begins: 223
    // characters of fight and the two of "11" put the check points at index 225.
    bodies["D2"] = fight + "11" + points + commander + ships + "@" + fleets + "@77";
    bodies["B0"] = commander + gifts;
    bodies["B1"] = "0" + commander + items;
    bodies["B2"] = bodies["B8"] = bodies["BC"] = "0" + commander + items + resources;
    bodies["B3"] = bodies["B4"] = "0" + commander + gifts + resources;
    bodies["B5"] = bodies["B6"] = bodies["BD"] = "0" + commander + resources;
    // These begin with 3 where the bodies above begin with 0, and the next two consist of a single
    // 7.
    bodies["B7"] = bodies["BB"] = "3" + commander + items;
    bodies["B9"] = bodies["BA"] = "7";
    bodies["H1"] = "201052022520075";
    bodies["C1"] = "01234" + gifts + items + ships + "|77";
    bodies["C2"] = "0" + write.options();
    bodies["C3"] = "0505000299990050";
    bodies["C5"] = "12|1|3|x|1#2#3#4#5&1#2#3#4#5";
    bodies["C6"] = "1|2|3|4|5|6";
    bodies["C7"] = "00505000029999900050";
    bodies["E1"] = "41|" + std::string(34, '1') + "|" + std::string(34, '2') + "|";
    bodies["E2"] = std::string(38, '1');
    bodies["E3"] = "1|2|3|4|5|6|7";
    bodies["E4"] = bodies["E5"] = bodies["E6"] = membership;
    // Eleven fields: seven numbers, the run of 60 as the eighth, and three more numbers.
    bodies["E8"] = "1|2|3|4|5|6|7|" + std::string(60, '1') + "|9|10|11";
    bodies["EA"] = bodies["EH"] = "1|2";
    // The run of 66 and the five digits have no separator either, so a change to either length
    // moves the resources.
    bodies["EB"] = membership + status + "00077" + resources;
    bodies["EC"] = stages;
    bodies["ED"] = membership + "|" + stages;
    bodies["EF"] = "3|1|" + commander + "|" + stages + "|" + fight + "|070123";
    bodies["EK"] = status;
    // arena already holds one &, so this body has four parts. G3 has four as well, with the 223
    // characters of fight in place of the 1.
    bodies["G1"] = bodies["G2"] = arena + "&1&Arena";
    bodies["G3"] = arena + "&" + fight + "&Arena";
    bodies["G4"] = "3|505|20";
    bodies["G5"] = "77";
    return bodies;
}
