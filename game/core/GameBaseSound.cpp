/*
 * Passes sound requests on to the sound engine, subject to two switches: _sound for effects and
 * _music for music.
 */
#include "game/core/GameBaseSound.h"

#include "engine/service/Sound.h"

bool GameBaseSound::init() {
    _sound = _music = true;
    return true;
}

void GameBaseSound::gamePlaySoundWithSoundKey(std::string_view file, bool loop, bool isEffect, bool force) {
    if (file.empty()) return;
    if (isEffect) {
        // With force the sound plays even when its switch is off; loop has no effect here.
        if (_sound || force) sound::playEffect(file);
    } else if (_music || force) {
        sound::playMusic(file, loop);
    } else {
        // Asking for music while it is switched off also silences what is still playing.
        sound::stopMusic();
    }
}

void GameBaseSound::gameStopSoundWithSoundPlayMode(int) { sound::stopMusic(); }

int GameBaseSound::setSoundPlayStateWithSoundPlayMode(int mode, std::string_view file) {
    // 3 marks an unknown mode; otherwise the answer is 1 for on and 2 for off.
    if (mode != kPlayModeEffects && mode != kPlayModeMusic) return 3;
    if (mode == kPlayModeMusic) {
        if (_music)
            gamePlaySoundWithSoundKey(file, true, false);
        else
            sound::stopMusic();
    }
    return getSoundMusiceSystemTypeWithSoundPlayMode(mode);
}

int GameBaseSound::getSoundMusiceSystemTypeWithSoundPlayMode(int mode) const {
    return (mode == kPlayModeEffects ? _sound : _music) ? 1 : 2;
}

void GameBaseSound::gameMusicPause() {
    sound::pauseMusic();
    sound::pauseEffects();
}

void GameBaseSound::gameMusicResume() {
    // Pausing stops both kinds, but only those switched on come back.
    if (_music) sound::resumeMusic();
    if (_sound) sound::resumeEffects();
}
