#pragma once

#include "game/tables/Table.h"

// The game's catalogue. A cell is read by row and by the column's name:
//
//     ShipLib.text(row, ShipLib.icon)
//
// Cells hold numbers, keys of the text tables, picture names and lists; the enumerations below name the
// columns in their order. Rows are found by the rule beside each table, never by a search.

// Ships of the players, their defence units, and the ships of wild islands and alliance bosses.
struct ShipTable : Table {
    enum Column {
        id,
        category,  // a bit: 1 battleship, 2 submarine, 4 cruiser, 8 carrier, 16 bomber, 32 missiles, 64 gun
        nameKey,
        descriptionKey,
        buildMetal,  // for one ship; four more amounts follow
        buildOil,
        buildSilicon,
        buildUranium,
        buildFurther,
        buildSeconds,
        refitMetal,  // for one ship; four more amounts follow
        refitOil,
        refitSilicon,
        refitUranium,
        refitFurther,
        refitSource,  // "0", the id of the tier before, or "item;count|ship;count" from tier 6 on
        refitSeconds,
        attack,
        secondValue,
        life,
        hit,  // this and the next three in percent
        evasion,
        critical,
        tenacity,
        cargo,      // of one ship
        modifiers,  // damage in percent against classes 1 to 4 and a fifth kind: "0|0|-20|25|0"
        shipClass,  // 1 battleship, 2 submarine, 3 cruiser, 4 carrier
        icon,
        picture,
        picturePattern,  // with "%d" for the direction
        skill,
        productionOrder,  // 1 to 28, tier by tier
        repairMoney,      // for one ship
        repairCrystals,   // for one ship, a fraction
        factor,
        columns
    };
    // From a ship id or a ship index 1 to 28; 0 for any other number.
    int row(int idOrIndex) const;
};
extern const ShipTable ShipLib;

// Row: building type - 1.
struct BuildingTable : Table {
    enum Column {
        type,
        order,
        nameKey,
        descriptionKey,  // for types 1 to 5 and 7 a format with output and capacity
        demolishable,    // "TRUE" or "FALSE"
        icon,
        picture,
        kind,
        maximumLevel,
        offers,  // "level|id|level|id": what the building can make from which of its levels
        columns
    };
};
extern const BuildingTable BuildingLib;

// What the next level of a building costs, by its type and its level now.
struct BuildingCosts : Table {
    enum Column {
        type,
        level,
        metal,  // the first of seven amounts
        oil,
        silicon,
        fourth,
        fifth,
        sixth,
        seventh,
        seconds,
        ninth,
        columns
    };
    // -1, which reads as 0 everywhere, for a building that cannot rise from this level.
    int row(int type, int level) const;
};
extern const BuildingCosts BuildingCostTable;

struct PropTable : Table {
    enum Column {
        id,
        nameKey,
        descriptionKey,
        kind,  // the tab of the bag, 1 to 3
        icon,
        one,
        limit,
        sortKey,
        seconds,  // how long the effect lasts
        metal,    // what making one costs, in five resources
        oil,
        silicon,
        uranium,
        money,
        crystals,    // the price; empty when not sold
        usable,      // "TRUE": can be used from the bag
        medalPrice,  // empty or "2021|count"
        order,
        columns
    };
    // 0 for an id that no item has.
    int row(int id) const;
    bool has(int item) const { return number(row(item), id) == item; }
};
extern const PropTable PropLib;

// Items that work for a time. Row: service number - 1.
struct ServiceTable : Table {
    enum Column { service, nameKey, descriptionKey, effect, zero, percent, prop, icon, columns };
};
extern const ServiceTable ServiceLib;

// Row: technology number - 1.
struct TechnologyTable : Table {
    enum Column {
        technology,
        nameKey,
        descriptionKey,
        icon,
        maximumLevel,
        target,  // the category bit of the ships that it serves, or an effect from 201 on
        kind,    // 100 attack, 108 life
        flag,
        columns
    };
};
extern const TechnologyTable TechnologyLib;

// What the next level of a technology costs, by its number and its level now.
struct TechnologyCosts : Table {
    enum Column {
        technology,
        level,
        metal,  // the first of five resources
        oil,
        silicon,
        uranium,
        money,
        seconds,
        seventh,
        effect,  // percent
        columns
    };
    // -1, which reads as 0 everywhere, for a technology that cannot rise from this level.
    int row(int technology, int level) const;
};
extern const TechnologyCosts TechnologyCostTable;

// Skills of the commander. Row: skill index - 1.
struct SkillTable : Table {
    enum Column {
        id,
        nameKey,
        maximumLevel,
        descriptionKey,
        effectKey,  // a format for the effect
        index,
        kind,
        categories,  // of the ships that it serves: "1|2|4"
        everyShip,   // "TRUE" or "FALSE"
        icon,
        columns
    };
};
extern const SkillTable SkillLib;

// Skills of an alliance. Row: skill index - 1.
struct UnionSkillTable : Table {
    enum Column {
        id,
        nameKey,
        maximumLevel,
        descriptionKey,
        effectKey,
        index,
        kind,
        categories,
        everyShip,
        icon,
        allianceLevel,  // that an alliance needs to begin with the skill
        columns
    };
};
extern const UnionSkillTable UnionSkillLib;

// The tasks of each line stand in one run, which ends with a row whose id is "0" and whose other cells repeat
// the line's last task. Row: row(line, step).
struct TaskTable : Table {
    enum Column {
        id,
        type,  // 1 story, 2 building and production, 3 resources, 4 daily
        nameKey,
        descriptionKey,
        rewards,       // "name key|amount|icon" for each, joined by "|"
        progressKind,  // also the key of the progress text
        goal,          // what the task checks compare with
        icon,
        progress,
        condition,
        dailyStep,  // 1 to 5 within its group
        columns
    };
    // Of line 1 to 16 or 22 at a step; a step beyond the line's end gives its last row, whose id is "0". -1
    // for any other line.
    int row(int line, int step) const;
    // Of one of the 35 daily tasks, 0 to 34; -1 for any other number.
    int dailyRow(int number) const;
};
extern const TaskTable TaskLib;

// Wild islands. The row of island 11501 follows those of kinds 1 to 5 at the even levels 2 to 50.
struct WorldIslandTable : Table {
    enum Column { id, level, nameKey, picture, kind, amount, background, columns };
    // -1 for an island that the table lacks.
    int row(int kind, int level) const;
};
extern const WorldIslandTable WorldIslandLib;

// Stages of the alliance's elite challenge. Row: stage - 1.
struct BossTable : Table {
    enum Column {
        id,
        picture,
        nameKey,
        boxItems,  // medals in the reward box
        x,         // on the challenge's map
        y,
        experience,
        group,
        slot,  // of the first of six stacks; the next one stands slotColumns further on
        ship,
        count,
        attack,
        life,
        slotColumns = 5,
        columns = 38
    };
};
extern const BossTable BossLib;

// Stages of the campaign. Row: check point - 1; the 16 of chapter 21 stand at the end.
struct StageTable : Table {
    enum Column { id, chapter, previous, next, one, position, picture, nameKey, columns };
};
extern const StageTable StageLib;

// The enemy and the reward of a campaign check point. Row: check point - 1.
struct CheckPoints : Table {
    enum Column {
        ship,  // id and count of the first of six stacks; the next one stands two columns further on
        count,
        level = 12,
        experience,
        columns
    };
};
extern const CheckPoints CheckPointTable;

// Where each check point lies on its island's chart. Row: check point - 1; the last four islands repeat others.
struct PositionTable : Table {
    enum Column { x, y, columns };
};
extern const PositionTable CheckPointPositionTable;
