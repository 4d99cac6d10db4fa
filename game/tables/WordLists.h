#pragma once

#include "game/tables/Table.h"

// Texts that names and messages must not contain; the first two are marks of the game itself.
extern const Table BannedWordLib;

// A nickname is one of each: a column for simplified Chinese, traditional Chinese and English.
extern const Table GivenNameLib;
extern const Table FamilyNameLib;

// The wild islands of a block of 100 x 100 cells, which repeats over the whole world: each entry is
// XXXYYYVVV with the cell, from 1, and 100 x island kind + level.
extern const Table WildlandMapLib;
