/*
 * Plays music and effects in real time while SDL writes its output to a file, then measures the
 * recorded samples. A jump between neighbouring samples would be a pop, and a value at the limit
 * would be a clipped mix.
 */
#include "engine/service/Sound.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <chrono>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <thread>

#include "engine/service/Files.h"

using namespace engine;

namespace {

void hear(int milliseconds) { std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds)); }

}  // namespace

// What reaches the speakers, in a file: a card is opened once in each process.
TEST(Sound, NothingPopsOrIsTornToNoise) {
    const std::string file = std::filesystem::temp_directory_path() / ("heard-" + std::to_string(getpid()));
    // Both variables must be set before the first sound call, since SDL reads them when it opens
    // the device.
    setenv("SDL_AUDIODRIVER", "disk", 1);
    setenv("SDL_DISKAUDIOFILE", file.c_str(), 1);
    files::setAssetFolder(BUILD_FOLDER "/assets");
    auto heard = [&] { return static_cast<std::size_t>(std::filesystem::file_size(file)) / sizeof(short); };

    sound::prepareEffect("fighthit1.mp3");
    sound::playMusic("background.mp3", true);
    hear(300);
    for (int i = 0; i < 8; ++i) {
        sound::pauseMusic();
        hear(60);
        sound::resumeMusic();
        hear(67);
    }
    sound::playMusic("UserLogin.mp3", true);
    hear(300);
    // Marks where the effects begin; from here on only the loudness is judged.
    const std::size_t salvo = heard();
    for (int gun = 0; gun < 6; ++gun) sound::playEffect("fighthit1.mp3");
    hear(300);
    // Stops the output, so that the file no longer grows while it is measured and read.
    SDL_QuitSubSystem(SDL_INIT_AUDIO);

    std::vector<short> samples(heard());
    std::ifstream(file, std::ios::binary)
        .read(reinterpret_cast<char*>(samples.data()),
              static_cast<std::streamsize>(samples.size() * sizeof(short)));
    std::filesystem::remove(file);
    int highest = 0, steepest = 0;
    // Samples of two speakers alternate, so the one before on the same speaker lies two back.
    for (std::size_t i = 2; i < samples.size(); ++i) {
        highest = std::max(highest, std::abs(samples[i]));
        if (i < salvo) steepest = std::max(steepest, std::abs(samples[i] - samples[i - 2]));  // two speakers
    }
    // Without this lower limit plain silence would pass the other two checks.
    EXPECT_GT(highest, 3000);
    EXPECT_LT(highest, 32767);
    EXPECT_LT(steepest, 700);
}
