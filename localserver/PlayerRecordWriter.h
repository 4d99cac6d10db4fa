#pragma once

#include <string>

#include "game/Gameplayerinfo/GamePlayerInfo.h"

// Writes what the server knows of a player in the form of its messages: the whole player record, and the
// sections of it that many replies carry alone. Numbers beyond a field's width are written as its highest.
class PlayerRecordWriter {
public:
    // The old layout is what servers up to data version 112 send.
    PlayerRecordWriter(const PlayerRecord& player, bool isNew) : _player(player), _isNew(isNew) {}

    std::string record() const;

    std::string buildings() const;
    std::string technologies() const;
    std::string checkPoints() const;
    std::string resources() const;
    std::string ships() const;
    std::string jobs() const;
    std::string buffs() const;
    std::string items() const;
    std::string commander() const;
    std::string tasks() const;
    std::string gifts() const;
    std::string options() const;
    std::string membership() const;
    std::string counters() const;
    std::string prompts() const;
    // The fleets at sea and the damaged ships stand in messages of their own.
    std::string fleets(const GamePlayerShipInfoPK& fleets) const;

private:
    const PlayerRecord& _player;
    bool _isNew;
};
