#include "engine/service/Sound.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <deque>
#include <unordered_map>
#include <utility>

#include "engine/base/Log.h"
#include "engine/service/Files.h"

namespace engine::sound {

namespace {

constexpr std::size_t kHistoryKept = 256;
constexpr int kEffectsAtOnce = 16;

// The sound card, opened for the first sound.
struct Card {
    bool opened = false;
    bool musicAsked = false;  // what a machine without a card goes by
    Mix_Music* music = nullptr;
    std::unordered_map<std::string, Mix_Chunk*> effects;  // decoded once; nothing for a missing file

    Card() {
        opened = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 &&
                 Mix_OpenAudio(44100, MIX_DEFAULT_FORMAT, MIX_DEFAULT_CHANNELS, 1024) == 0;
        if (opened)
            Mix_AllocateChannels(kEffectsAtOnce);
        else
            log::error("no sound: %s", SDL_GetError());
    }
};

Card& card() {
    static auto* instance = new Card;
    return *instance;
}

std::deque<std::string>& history() {
    static auto* list = new std::deque<std::string>;
    return *list;
}

void remember(std::string what) {
    history().push_back(std::move(what));
    if (history().size() > kHistoryKept) history().pop_front();
}

Mix_Chunk* effect(std::string_view file) {
    auto [entry, isNew] = card().effects.try_emplace(std::string(file));
    if (!isNew) return entry->second;
    std::string path = files::find(file);
    if (!path.empty()) entry->second = Mix_LoadWAV(path.c_str());
    if (!entry->second) log::error("%s: no such sound", file);
    return entry->second;
}

void endMusic() {
    if (card().music) Mix_FreeMusic(card().music);  // stops it too
    card().music = nullptr;
    card().musicAsked = false;
}

}  // namespace

void playMusic(std::string_view file, bool loop) {
    remember(formatText(loop ? "music %s loop" : "music %s", file));
    endMusic();
    std::string path = files::find(file);
    card().musicAsked = !path.empty();
    if (!card().opened) return;
    if (!path.empty()) card().music = Mix_LoadMUS(path.c_str());
    if (card().music)
        Mix_PlayMusic(card().music, loop ? -1 : 0);
    else
        log::error("%s: no such music", file);
}

void stopMusic() {
    remember("stop music");
    endMusic();
}

bool isMusicPlaying() { return card().opened ? card().music && Mix_PlayingMusic() : card().musicAsked; }

void pauseMusic() {
    remember("pause music");
    if (card().opened) Mix_PauseMusic();
}

void resumeMusic() {
    remember("resume music");
    if (card().opened) Mix_ResumeMusic();
}

void playEffect(std::string_view file) {
    remember(formatText("effect %s", file));
    if (!card().opened) return;
    if (Mix_Chunk* chunk = effect(file)) Mix_PlayChannel(-1, chunk, 0);
}

void prepareEffect(std::string_view file) {
    if (card().opened) effect(file);
}

void stopEffects() {
    remember("stop effects");
    if (card().opened) Mix_HaltChannel(-1);
}

void pauseEffects() {
    remember("pause effects");
    if (card().opened) Mix_Pause(-1);
}

void resumeEffects() {
    remember("resume effects");
    if (card().opened) Mix_Resume(-1);
}

std::vector<std::string> takeHistory() {
    auto taken = std::exchange(history(), {});
    return {taken.begin(), taken.end()};
}

}  // namespace engine::sound
