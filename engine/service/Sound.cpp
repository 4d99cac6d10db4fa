#include "engine/service/Sound.h"

#include <SDL.h>
#include <SDL_mixer.h>

#include <algorithm>
#include <atomic>
#include <deque>
#include <optional>
#include <unordered_map>
#include <utility>
#include <vector>

#include "engine/base/Log.h"
#include "engine/service/Files.h"

namespace engine::sound {

namespace {

constexpr std::size_t kHistoryKept = 256;
constexpr int kEffectsAtOnce = 16;
constexpr Uint32 kSalvo = 30;  // milliseconds in which the same effect is heard once: louder, it is but noise
// Room for several at once.
constexpr int kMusicVolume = MIX_MAX_VOLUME * 5 / 10, kEffectsVolume = MIX_MAX_VOLUME * 6 / 10;

// What ends or begins in the middle of its wave would pop. The mixer's next output goes on from where it
// stood, and comes to its own height within 50 milliseconds.
class Softener {
public:
    void begin() {
        int channels = MIX_DEFAULT_CHANNELS;
        Mix_QuerySpec(nullptr, nullptr, &channels);
        _speakers.resize(channels);
        Mix_SetPostMix(
            [](void* self, Uint8* bytes, int size) { static_cast<Softener*>(self)->mixed(bytes, size); },
            this);
    }
    // The change takes effect with whichever output the mixer has yet to begin.
    template <class Change>
    void during(const Change& change) {
        _isChanging = true;
        change();
        _hasChanged = true;
        _isChanging = false;
    }

private:
    struct Speaker {
        float last = 0, beside = 0;  // what it put out, and how far that was from what was mixed
    };
    void mixed(Uint8* bytes, int size) {
        constexpr float kFade = 0.998f;  // for each sample: a hundredth is left after 50 milliseconds
        auto* sample = reinterpret_cast<Sint16*>(bytes);
        const Sint16* end = sample + size / sizeof(Sint16);
        const bool mayJump = _isChanging || _hasChanged.exchange(false);
        for (std::size_t i = 0; mayJump && i < _speakers.size(); ++i)
            _speakers[i].beside = _speakers[i].last - sample[i];
        while (sample < end)
            for (Speaker& speaker : _speakers) {
                speaker.last = std::clamp(*sample + speaker.beside, -32768.0f, 32767.0f);
                speaker.beside *= kFade;
                *sample++ = static_cast<Sint16>(speaker.last);
            }
    }

    std::vector<Speaker> _speakers;
    std::atomic<bool> _isChanging = false, _hasChanged = false;
};

struct Effect {
    Mix_Chunk* chunk = nullptr;  // nothing for a missing file
    std::optional<Uint32> begun;
};

// The sound card, opened for the first sound.
struct Card {
    bool opened = false;
    bool musicAsked = false;  // what a machine without a card goes by
    Mix_Music* music = nullptr;
    std::unordered_map<std::string, Effect> effects;  // decoded once
    Softener softener;

    Card() {
        opened = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0 &&
                 Mix_OpenAudio(44100, MIX_DEFAULT_FORMAT, MIX_DEFAULT_CHANNELS, 1024) == 0;
        if (!opened) {
            log::error("no sound: %s", SDL_GetError());
            return;
        }
        Mix_AllocateChannels(kEffectsAtOnce);
        Mix_Volume(-1, kEffectsVolume);
        Mix_VolumeMusic(kMusicVolume);
        softener.begin();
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

Effect& effect(std::string_view file) {
    auto [entry, isNew] = card().effects.try_emplace(std::string(file));
    if (!isNew) return entry->second;
    std::string path = files::find(file);
    if (!path.empty()) entry->second.chunk = Mix_LoadWAV(path.c_str());
    if (!entry->second.chunk) log::error("%s: no such sound", file);
    return entry->second;
}

// Ends, pauses or resumes what is heard.
template <class Change>
void change(const Change& change) {
    if (card().opened) card().softener.during(change);
}

void endMusic() {
    change([] { Mix_FreeMusic(card().music); });  // stops it too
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
    change([] { Mix_PauseMusic(); });
}

void resumeMusic() {
    remember("resume music");
    change([] { Mix_ResumeMusic(); });
}

void playEffect(std::string_view file) {
    remember(formatText("effect %s", file));
    if (!card().opened) return;
    Effect& played = effect(file);
    const Uint32 now = SDL_GetTicks();
    if (!played.chunk || (played.begun && now - *played.begun < kSalvo)) return;
    played.begun = now;
    Mix_PlayChannel(-1, played.chunk, 0);
}

void prepareEffect(std::string_view file) {
    if (card().opened) effect(file);
}

void stopEffects() {
    remember("stop effects");
    change([] { Mix_HaltChannel(-1); });
}

void pauseEffects() {
    remember("pause effects");
    change([] { Mix_Pause(-1); });
}

void resumeEffects() {
    remember("resume effects");
    change([] { Mix_Resume(-1); });
}

std::vector<std::string> takeHistory() {
    auto taken = std::exchange(history(), {});
    return {taken.begin(), taken.end()};
}

}  // namespace engine::sound
