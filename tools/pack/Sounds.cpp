#include "Sounds.h"

#include <vorbis/vorbisenc.h>

#include <random>
#include <sstream>

namespace {

constexpr int kRate = 22050;
constexpr float kTurn = 6.2831853f;

float Number(const std::string& text) {
    size_t end = 0;
    const float value = std::stof(text, &end);
    if (end != text.size()) throw std::invalid_argument(text);
    return value;
}

// Returns the frequency of a note: "C4", "F#3", "Bb2" or plain Hertz.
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
    float start, length, frequency;  // start and length in seconds
};

// Computes the wave of one note, sample by sample.
class Tone {
public:
    Tone(const Voice& voice, const Note& note) : mVoice(voice), mNote(note) {
        if (voice.kind != "pluck") return;
        // A plucked string is noise that circles in mString. Its length sets the pitch; mTuning adds the last fraction.
        const float length = kRate / note.frequency + 0.4f;
        mString.resize(std::max<size_t>(static_cast<size_t>(length), 2));
        const float rest = length - static_cast<float>(mString.size()) + 0.1f;
        mTuning = (1 - rest) / (1 + rest);
        float sum = 0;
        for (float& place : mString) sum += place = Noise();
        for (float& place : mString) place -= sum / static_cast<float>(mString.size());  // zero mean: prevents a thump
    }

    float At(float time) {
        const float slide = std::pow(mVoice.slide, std::min(time / mNote.length, 1.0f));
        const float vibrato = 1 + mVoice.vibrato * std::sin(kTurn * 5 * time);
        const float frequency = mNote.frequency * slide * vibrato;
        mPhase += frequency / kRate;
        mPhase -= 2 * std::floor(mPhase / 2);  // starts again after two swings, when a wave 3.5 times as fast repeats
        return Wave(frequency, time) * Loudness(time);
    }
    // Returns the time after which the note can no longer be heard.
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
            *setting->second = ReadSetting(words);
        else if (first == "voice")
            ReadVoice(words);
        else
            ReadNotes(first, words);
        if (mTempo <= 0 || mLoop < 0) throw std::invalid_argument(line);
    }

    std::vector<float> Render() const {
        std::vector<float> samples(static_cast<size_t>(std::lround(mLoop * Beat() * kRate)));
        for (const auto& [voice, note] : mNotes) Add(samples, mVoices.at(voice), note);
        if (mEcho > 0) AddEcho(samples);
        for (float& sample : samples) sample *= mVolume;
        return samples;
    }

private:
    float Beat() const { return 60 / mTempo; }

    static float ReadSetting(std::istringstream& words) {
        std::string value, more;
        words >> value;
        if (words >> more) throw std::invalid_argument(more);
        return Number(value);
    }

    void ReadVoice(std::istringstream& words) {
        std::string name;
        Voice voice;
        words >> name >> voice.kind;
        if (voice.kind == "bell" || voice.kind == "pluck") voice.release = 0.3f;  // struck and plucked notes ring on
        for (std::string setting; words >> setting;) {
            const size_t equals = setting.find('=');
            if (equals == std::string::npos) throw std::invalid_argument(setting);
            voice.Set(setting.substr(0, equals), Number(setting.substr(equals + 1)));
        }
        Tone(voice, {0, 1, 440}).At(0);  // throws if there is no such kind
        mVoices[name] = voice;
    }

    // Reads a line of notes: VOICE @START /STEP xTIMES NOTE ...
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
        if (start < 0 || step <= 0) throw std::invalid_argument(voice);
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

    // Adds a note. In a loop, the part of the note past the loop's end is heard at its start.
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

// ---- The sound file

// Encodes one channel as Ogg Vorbis, packet by packet.
class Encoder {
public:
    Encoder() {
        constexpr float kQuality = 0.3f;
        vorbis_info_init(&mInfo);
        if (vorbis_encode_init_vbr(&mInfo, 1, kRate, kQuality) != 0) throw std::runtime_error("no such sound quality");
        vorbis_analysis_init(&mState, &mInfo);
        vorbis_block_init(&mState, &mBlock);
        ogg_stream_init(&mStream, 1);  // always the same number: equal sounds make equal files
        vorbis_comment none;
        vorbis_comment_init(&none);
        std::array<ogg_packet, 3> headers{};
        vorbis_analysis_headerout(&mState, &none, &headers[0], &headers[1], &headers[2]);
        for (ogg_packet& header : headers) ogg_stream_packetin(&mStream, &header);
        vorbis_comment_clear(&none);
        for (ogg_page page; ogg_stream_flush(&mStream, &page);) Add(page);
    }
    ~Encoder() {
        ogg_stream_clear(&mStream);
        vorbis_block_clear(&mBlock);
        vorbis_dsp_clear(&mState);
        vorbis_info_clear(&mInfo);
    }
    Encoder(const Encoder&) = delete;
    Encoder& operator=(const Encoder&) = delete;

    // Adds samples; an empty span ends the file.
    void Write(std::span<const float> samples) {
        const auto count = static_cast<int>(samples.size());
        if (count > 0) std::ranges::copy(samples, vorbis_analysis_buffer(&mState, count)[0]);
        vorbis_analysis_wrote(&mState, count);
        while (vorbis_analysis_blockout(&mState, &mBlock) == 1) {
            vorbis_analysis(&mBlock, nullptr);
            vorbis_bitrate_addblock(&mBlock);
            for (ogg_packet packet; vorbis_bitrate_flushpacket(&mState, &packet) == 1;)
                ogg_stream_packetin(&mStream, &packet);
            for (ogg_page page; ogg_stream_pageout(&mStream, &page);) Add(page);
        }
    }
    const std::string& File() const { return mFile; }

private:
    void Add(const ogg_page& page) {
        mFile.append(reinterpret_cast<const char*>(page.header), static_cast<size_t>(page.header_len));
        mFile.append(reinterpret_cast<const char*>(page.body), static_cast<size_t>(page.body_len));
    }

    vorbis_info mInfo;
    vorbis_dsp_state mState;
    vorbis_block mBlock;
    ogg_stream_state mStream;
    std::string mFile;
};

std::string OggFile(std::vector<float> samples) {
    for (float& sample : samples) sample = std::tanh(sample) * 0.98f;  // loud places are rounded off, not cut
    constexpr size_t kAtOnce = 4096;
    Encoder encoder;
    for (size_t at = 0; at < samples.size(); at += kAtOnce)
        encoder.Write(std::span(samples).subspan(at, std::min(kAtOnce, samples.size() - at)));
    encoder.Write({});
    return encoder.File();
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
    return OggFile(score.Render());
}
