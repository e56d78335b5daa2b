#include "Sounds.h"

#include <random>
#include <sstream>

#include "Files.h"

namespace {

constexpr int kRate = 22050;
constexpr uint16_t kBlockBytes = 512, kBlockSamples = (kBlockBytes - 4) * 2 + 1;  // as the file holds them
constexpr float kTurn = 6.2831853f;

float Number(const std::string& text) {
    size_t end = 0;
    const float value = std::stof(text, &end);
    if (end != text.size()) throw std::invalid_argument(text);
    return value;
}

// "C4", "F#3", "Bb2" or plain Hertz.
float Frequency(const std::string& note) {
    if (std::isdigit(static_cast<unsigned char>(note[0]))) return Number(note);
    constexpr std::string_view kNames = "C D EF G A B";
    const size_t name = kNames.find(note[0]);
    if (name == std::string_view::npos || note[0] == ' ') throw std::invalid_argument(note);
    float step = static_cast<float>(name);
    size_t octave = 1;
    for (; octave < note.size() && (note[octave] == '#' || note[octave] == 'b'); ++octave)
        step += note[octave] == '#' ? 1 : -1;
    return 440 * std::exp2(Number(note.substr(octave)) - 4 + (step - 9) / 12);
}

struct Voice {
    std::string kind;
    float volume = 0.4f, attack = 0.004f, decay = 100, release = 0.05f;
    float slide = 1, vibrato = 0;

    void Set(const std::string& name, float value) {
        static const std::map<std::string, float Voice::*> settings{
            {"volume", &Voice::volume},   {"attack", &Voice::attack}, {"decay", &Voice::decay},
            {"release", &Voice::release}, {"slide", &Voice::slide},   {"vibrato", &Voice::vibrato}};
        this->*settings.at(name) = value;
    }
};

struct Note {
    float start, length, frequency;  // seconds
};

// One note at a time: its wave from moment to moment.
class Tone {
public:
    Tone(const Voice& voice, const Note& note) : mVoice(voice), mNote(note) {
        if (voice.kind != "pluck") return;
        // Each pass through the mean of two places takes half a place off the string; an all-pass filter adds the rest.
        const float length = kRate / note.frequency + 0.4f;
        mString.resize(std::max<size_t>(static_cast<size_t>(length), 2));
        const float rest = length - static_cast<float>(mString.size()) + 0.1f;
        mTuning = (1 - rest) / (1 + rest);
        float sum = 0;
        for (float& place : mString) sum += place = Noise();
        for (float& place : mString) place -= sum / static_cast<float>(mString.size());  // or each note thumps
    }

    float At(float time) {
        const float slide = std::pow(mVoice.slide, std::min(time / mNote.length, 1.0f));
        const float vibrato = 1 + mVoice.vibrato * std::sin(kTurn * 5 * time);
        const float frequency = mNote.frequency * slide * vibrato;
        mPhase += frequency / kRate;
        mPhase -= 2 * std::floor(mPhase / 2);  // two swings: what swings 3.5 times as fast returns then, too
        return Wave(frequency, time) * Loudness(time);
    }
    // When it can no longer be heard.
    float End() const { return std::min(mNote.length + mVoice.release * 6, mVoice.decay * 7 + 0.1f); }

private:
    float Noise() { return std::uniform_real_distribution<float>(-1, 1)(mRandom); }

    float Wave(float frequency, float time) {
        const std::string& kind = mVoice.kind;
        const float angle = kTurn * mPhase;
        if (kind == "sine") return std::sin(angle);
        if (kind == "triangle") return 4 * std::abs(mPhase - std::floor(mPhase) - 0.5f) - 1;
        if (kind == "reed") return std::sin(angle) * 0.6f + std::sin(angle * 2) * 0.25f + std::sin(angle * 3) * 0.15f;
        if (kind == "bell") return std::sin(angle + 2 * std::exp(-4 * time) * std::sin(angle * 3.5f));
        if (kind == "flute") return std::sin(angle) * 0.85f + std::sin(angle * 2) * 0.1f + Noise() * 0.03f;
        if (kind == "noise") return mLow += std::min(kTurn * frequency / kRate, 1.0f) * (Noise() - mLow);
        if (kind == "pluck") {
            float& place = mString[mAt];
            mAt = (mAt + 1) % mString.size();
            const float mean = 0.498f * (place + mString[mAt]);
            mTuned = mTuning * (mean - mTuned) + std::exchange(mMean, mean);
            return std::exchange(place, mTuned);
        }
        throw std::invalid_argument(kind);
    }

    float Loudness(float time) const {
        const float fading = time > mNote.length ? std::exp((mNote.length - time) / mVoice.release) : 1;
        return mVoice.volume * std::min(time / mVoice.attack, 1.0f) * std::exp(-time / mVoice.decay) * fading;
    }

    const Voice& mVoice;
    const Note& mNote;
    std::minstd_rand mRandom{7};
    std::vector<float> mString;
    size_t mAt = 0;
    float mTuning = 0, mTuned = 0, mMean = 0;
    float mPhase = 0, mLow = 0;
};

class Score {
public:
    void Read(const std::string& line) {
        std::istringstream words(line.substr(0, line.find("//")));
        std::string first;
        if (!(words >> first)) return;
        const std::map<std::string_view, float*> settings{
            {"tempo", &mTempo}, {"loop", &mLoop}, {"echo", &mEcho}, {"volume", &mVolume}};
        if (const auto setting = settings.find(first); setting != settings.end())
            words >> *setting->second;
        else if (first == "voice")
            ReadVoice(words);
        else
            ReadNotes(first, words);
    }

    std::vector<float> Render() const {
        std::vector<float> samples(LoopBlocks() * kBlockSamples);
        for (const auto& [voice, note] : mNotes) Add(samples, mVoices.at(voice), note);
        if (mEcho > 0) AddEcho(samples);
        for (float& sample : samples) sample *= mVolume;
        return samples;
    }

private:
    // Whole blocks, or a loop would stumble over the rest of the last one; the tempo gives way a little.
    size_t LoopBlocks() const { return static_cast<size_t>(std::lround(mLoop * 60 / mTempo * kRate / kBlockSamples)); }
    float Beat() const {
        return mLoop > 0 ? static_cast<float>(LoopBlocks() * kBlockSamples) / kRate / mLoop : 60 / mTempo;
    }

    void ReadVoice(std::istringstream& words) {
        std::string name;
        Voice voice;
        words >> name >> voice.kind;
        if (voice.kind == "bell" || voice.kind == "pluck") voice.release = 0.3f;  // what is struck rings on
        for (std::string setting; words >> setting;) {
            const size_t equals = setting.find('=');
            if (equals == std::string::npos) throw std::invalid_argument(setting);
            voice.Set(setting.substr(0, equals), Number(setting.substr(equals + 1)));
        }
        mVoices[name] = voice;
    }

    // VOICE @START /STEP xTIMES NOTE ...
    void ReadNotes(const std::string& voice, std::istringstream& words) {
        if (!mVoices.contains(voice)) throw std::invalid_argument(voice);
        float start = 0, step = 1;
        int times = 1;
        std::vector<std::string> notes;
        for (std::string word; words >> word;) {
            if (word[0] == '@')
                start = Number(word.substr(1));
            else if (word[0] == '/')
                step = Number(word.substr(1));
            else if (word[0] == 'x')
                times = static_cast<int>(Number(word.substr(1)));
            else
                notes.push_back(word);
        }
        for (; times > 0; --times)
            for (size_t index = 0; index < notes.size(); ++index, start += step) {
                if (notes[index] == "." || notes[index] == "-") continue;
                size_t held = 1;
                while (index + held < notes.size() && notes[index + held] == "-") ++held;
                std::istringstream chord(notes[index]);
                for (std::string note; std::getline(chord, note, '+');)
                    mNotes.emplace_back(
                        voice, Note{start * Beat(), step * static_cast<float>(held) * Beat(), Frequency(note)});
            }
    }

    // In a loop what sounds past the end is heard again at the start.
    void Add(std::vector<float>& samples, const Voice& voice, const Note& note) const {
        Tone tone(voice, note);
        const auto first = static_cast<size_t>(note.start * kRate), count = static_cast<size_t>(tone.End() * kRate);
        if (mLoop == 0 && samples.size() < first + count) samples.resize(first + count);
        for (size_t index = 0; index < count; ++index)
            samples[(first + index) % samples.size()] += tone.At(static_cast<float>(index) / kRate);
    }

    void AddEcho(std::vector<float>& samples) const {
        constexpr size_t kTimes = 3, kDelay = static_cast<size_t>(0.29f * kRate);
        const std::vector<float> dry = samples;
        if (mLoop == 0) samples.resize(dry.size() + kTimes * kDelay);
        for (size_t time = 1; time <= kTimes; ++time) {
            const float loudness = std::pow(mEcho, static_cast<float>(time));
            for (size_t index = 0; index < dry.size(); ++index)
                samples[(index + time * kDelay) % samples.size()] += dry[index] * loudness;
        }
    }

    float mTempo = 60, mLoop = 0, mEcho = 0, mVolume = 1;  // loop: in beats; 0: plays once
    std::map<std::string, Voice> mVoices;
    std::vector<std::pair<std::string, Note>> mNotes;
};

// ---- IMA ADPCM: four bits a sample

class Coder {
public:
    void Start(int sample) { mValue = sample; }
    int Value() const { return mValue; }
    int Index() const { return mIndex; }

    int Encode(int sample) {
        const int step = Step();
        int difference = sample - mValue, code = 0;
        if (difference < 0) code = 8, difference = -difference;
        int change = step >> 3;
        for (int bit = 4, part = step; bit > 0; bit >>= 1, part >>= 1) {
            if (difference < part) continue;
            code |= bit;
            difference -= part;
            change += part;
        }
        mValue = std::clamp(mValue + (code & 8 ? -change : change), -32768, 32767);
        constexpr std::array kSteps{-1, -1, -1, -1, 2, 4, 6, 8};
        mIndex = std::clamp(mIndex + kSteps[static_cast<size_t>(code & 7)], 0, 88);
        return code;
    }

private:
    int Step() const {
        // The format's table, which grows by a tenth from step to step.
        static constexpr std::array<int16_t, 89> kTable{
            7,    8,     9,     10,    11,    12,    13,    14,    16,    17,    19,    21,    23,    25,   28,
            31,   34,    37,    41,    45,    50,    55,    60,    66,    73,    80,    88,    97,    107,  118,
            130,  143,   157,   173,   190,   209,   230,   253,   279,   307,   337,   371,   408,   449,  494,
            544,  598,   658,   724,   796,   876,   963,   1060,  1166,  1282,  1411,  1552,  1707,  1878, 2066,
            2272, 2499,  2749,  3024,  3327,  3660,  4026,  4428,  4871,  5358,  5894,  6484,  7132,  7845, 8630,
            9493, 10442, 11487, 12635, 13899, 15289, 16818, 18500, 20350, 22385, 24623, 27086, 29794, 32767};
        return kTable[static_cast<size_t>(mIndex)];
    }
    int mValue = 0, mIndex = 0;
};

std::string WaveFile(const std::vector<float>& samples) {
    const auto at = [&samples](size_t index) {  // loud places are rounded off, not cut
        return index < samples.size() ? static_cast<int>(std::tanh(samples[index]) * 32000) : 0;
    };
    std::string data;
    Coder coder;
    for (size_t start = 0; start < samples.size(); start += kBlockSamples) {
        coder.Start(at(start));
        Put(data, static_cast<int16_t>(coder.Value()));
        Put(data, static_cast<uint16_t>(coder.Index()));
        for (size_t index = start + 1; index < start + kBlockSamples; index += 2) {
            const int low = coder.Encode(at(index)), high = coder.Encode(at(index + 1));
            data += static_cast<char>(low | high << 4);
        }
    }
    std::string file = "RIFF";
    Put(file, static_cast<uint32_t>(4 + 28 + 12 + 8 + data.size()));
    file += "WAVEfmt ";
    Put(file, uint32_t{20});
    Put(file, uint16_t{0x11});
    Put(file, uint16_t{1});
    Put(file, uint32_t{kRate});
    Put(file, uint32_t{kRate * kBlockBytes / kBlockSamples});
    Put(file, kBlockBytes);
    Put(file, uint16_t{4});
    Put(file, uint16_t{2});
    Put(file, kBlockSamples);
    file += "fact";
    Put(file, uint32_t{4});
    Put(file, static_cast<uint32_t>(samples.size()));
    file += "data";
    Put(file, static_cast<uint32_t>(data.size()));
    return file + data;
}

}  // namespace

std::string RenderSound(const std::string& description) {
    Score score;
    std::istringstream lines(description);
    int number = 0;
    for (std::string line; std::getline(lines, line);) {
        ++number;
        try {
            score.Read(line);
        } catch (const std::logic_error& error) {
            throw std::runtime_error("line " + std::to_string(number) + ": not understood: " + line);
        }
    }
    return WaveFile(score.Render());
}
