#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Names.h"

// Background music and effects by file name. A missing file, or a machine without a sound card, is silent.
namespace engine::sound {

// Stops the former music; the same file starts again from its beginning.
void playMusic(std::string_view file, bool loop);
void stopMusic();
bool isMusicPlaying();
void pauseMusic();
void resumeMusic();
// The same one several times at once, as in a salvo, is heard once.
void playEffect(std::string_view file);
// Decodes it before it is first heard, so that no frame waits for it.
void prepareEffect(std::string_view file);
void stopEffects();
void pauseEffects();
void resumeEffects();

// Tests: what was asked since the last call, such as "music background.mp3 loop", "effect click.mp3".
std::vector<std::string> takeHistory();

}  // namespace engine::sound
