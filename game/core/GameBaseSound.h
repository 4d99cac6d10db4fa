#pragma once

#include <string_view>

#include "engine/base/Shared.h"

enum GameSoundPlayMode { kPlayModeEffects = 1, kPlayModeMusic = 2 };

// Background music and sound effects under the player's two switches. Main thread only.
class GameBaseSound {
public:
    static GameBaseSound* sharedGameBaseSound() { return shared<GameBaseSound>(); }
    virtual ~GameBaseSound() = default;
    virtual bool init();

    // New music ends the old one, even when music is switched off. Forced sounds play whatever the switches.
    void gamePlaySoundWithSoundKey(std::string_view file, bool loop, bool isEffect, bool force = false);
    void gameStopSoundWithSoundPlayMode(int mode);  // ends the music; the mode is not used
    // After a switch was moved: 1 on, 2 off, 3 for an unknown mode. Starts the music, looping, or ends it.
    int setSoundPlayStateWithSoundPlayMode(int mode, std::string_view file);
    int getSoundMusiceSystemTypeWithSoundPlayMode(int mode) const;  // 1 on, 2 off

    // Nothing starts or stops.
    void setPlaySoundEnabled(bool on) { _sound = on; }
    void setPlayMusicEnabled(bool on) { _music = on; }

    // For the time in the background.
    void gameMusicPause();
    void gameMusicResume();

private:
    bool _sound = true;
    bool _music = true;
};
