#include "Sounds.h"

#include <SDL.h>
#include <gtest/gtest.h>

namespace {

// As the client's library reads it.
std::vector<int16_t> Read(const std::string& wave) {
    SDL_AudioSpec about;
    Uint8* bytes = nullptr;
    Uint32 length = 0;
    if (!SDL_LoadWAV_RW(SDL_RWFromConstMem(wave.data(), static_cast<int>(wave.size())), 1, &about, &bytes, &length)) {
        ADD_FAILURE() << SDL_GetError();
        return {};
    }
    std::vector<int16_t> samples(length / 2);
    std::memcpy(samples.data(), bytes, samples.size() * 2);
    SDL_FreeWAV(bytes);
    return samples;
}

}  // namespace

TEST(Sounds, PlayTheNotesOfTheirScore) {
    // A beat of silence (but for the end of the loop, heard on), then two beats of a steady 441 Hz: 50 samples a swing.
    const auto samples = Read(RenderSound("tempo 60\nloop 3\nvoice tone sine volume=0.5 // even\ntone @1 /1 441 -\n"));
    ASSERT_NEAR(static_cast<double>(samples.size()), 3 * 22050, 600);
    EXPECT_EQ(*std::max_element(samples.begin() + 7000, samples.begin() + 21900), 0);
    size_t rises = 0;
    for (size_t index = 30000; index < 52050; ++index) rises += samples[index - 1] < 0 && samples[index] >= 0;
    EXPECT_NEAR(static_cast<double>(rises), 441, 2);
    EXPECT_NEAR(*std::max_element(samples.begin() + 30000, samples.begin() + 52050), 32000 * std::tanh(0.5), 700);
}

TEST(Sounds, SayWhichLineIsWrong) {
    for (const char* text :
         {"voice a sine\nb C4", "voice a sine\na H4", "voice a sine loud=1", "\nvoice a nothing\na C4"}) {
        EXPECT_THROW(RenderSound(text), std::exception) << text;
    }
}
