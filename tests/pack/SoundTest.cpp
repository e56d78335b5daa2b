#include "Sounds.h"

#include <SDL_mixer.h>
#include <gmock/gmock.h>

namespace {

// Returns a sound's samples, as the client's library reads them.
std::vector<int16_t> Read(const std::string& file) {
    SDL_setenv("SDL_AUDIODRIVER", "dummy", 1);
    EXPECT_EQ(Mix_OpenAudio(22050, AUDIO_S16SYS, 1, 512), 0) << SDL_GetError();
    Mix_Chunk* sound = Mix_LoadWAV_RW(SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())), 1);
    EXPECT_TRUE(sound) << SDL_GetError();
    std::vector<int16_t> samples(sound ? sound->alen / 2 : 0);
    if (sound) std::memcpy(samples.data(), sound->abuf, samples.size() * 2);
    Mix_FreeChunk(sound);
    Mix_CloseAudio();
    return samples;
}

}  // namespace

TEST(Sounds, PlayTheNotesOfTheirScore) {
    // Plays a beat of silence (where the loop's end dies away), then two beats of 441 Hz: 50 samples a swing.
    const auto samples = Read(RenderSound("tempo 60\nloop 3\nvoice tone sine volume=0.5 // even\ntone @1 /1 441 -\n"));
    ASSERT_EQ(samples.size(), 3 * 22050u);  // exact to the sample: otherwise a loop stumbles
    EXPECT_LE(*std::max_element(samples.begin() + 7000, samples.begin() + 21000), 30);
    size_t rises = 0;
    for (size_t index = 30000; index < 52050; ++index) rises += samples[index - 1] < 0 && samples[index] >= 0;
    EXPECT_NEAR(static_cast<double>(rises), 441, 2);
    EXPECT_NEAR(*std::max_element(samples.begin() + 30000, samples.begin() + 52050), 32000 * std::tanh(0.5), 700);
}

TEST(Sounds, SayWhichLineIsWrong) {
    const std::pair<const char*, const char*> cases[]{
        {"voice a sine\nb C4", "line 2:"},    {"voice a sine\na H4", "line 2:"},
        {"voice a sine loud=1", "line 1:"},   {"\nvoice a nothing\na C4", "line 2:"},
        {"tempo 60\nvolume lowd", "line 2:"}, {"loop", "line 1:"},
        {"// a bell\necho 0. 3", "line 2:"},  {"tempo 0", "line 1:"},
        {"voice a sine\na /0 C4", "line 2:"},
    };
    for (const auto& one : cases)
        EXPECT_THAT([&] { RenderSound(one.first); },
                    testing::ThrowsMessage<std::runtime_error>(testing::StartsWith(one.second)))
            << one.first;
}
