#include "engine/journey/Journey.h"

#include <fast_float/fast_float.h>

#include <filesystem>
#include <fstream>
#include <thread>

#include "engine/Format.h"
#include "engine/FrameLoop.h"
#include "engine/Log.h"
#include "engine/Node.h"
#include "engine/RealWait.h"
#include "engine/Time.h"
#include "engine/journey/Finger.h"
#include "engine/journey/PictureSheet.h"
#include "engine/journey/Sight.h"
#include "engine/system/Application.h"
#include "engine/system/File.h"
#include "engine/system/Input.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Pointer.h"

namespace engine {

namespace {

constexpr float kFrame = 1.0f / 60;
constexpr float kPatience = 30;   // seconds that a step waits for what it needs
constexpr float kArriving = 3;    // seconds that a step waits for a node that still moves or is covered
constexpr float kOwnThings = 20;  // seconds after which a step can only wait for something from outside the client
constexpr float kManyClicks = 600, kBetweenClicks = 0.5f;
constexpr float kOutside = 60;  // real seconds that a step waits for what comes from outside
constexpr float kOther = 200;   // seconds that a step waits for another player's journey
constexpr float kStill = 0.5f;  // pixels a frame: a node that moves less stands still
constexpr int kStillFrames = 5;
constexpr float kDragSeconds = 0.25f;
constexpr float kMoment = 0.1f;      // seconds between the pictures of a sheet
constexpr float kImpatience = 3.4f;  // seconds after which a player who sees nothing happen presses again
constexpr float kArrives = 0.2f;     // seconds after a stall until all delayed messages have arrived
const std::string& kNothing = *new std::string;

std::vector<std::string> Words(std::string_view line) {
    std::vector<std::string> words;
    for (size_t at = 0; at < line.size();) {
        if (line[at] == ' ' || line[at] == '\t' || line[at] == '\r') {
            ++at;
            continue;
        }
        if (line[at] == '#' && (at + 1 == line.size() || line[at + 1] == ' ')) break;
        const bool quoted = line[at] == '"';
        size_t end = quoted ? line.find('"', at + 1) : line.find_first_of(" \t\r", at);
        end = std::min(end, line.size());
        words.emplace_back(line.substr(at + quoted, end - at - quoted));
        at = end + quoted;
    }
    return words;
}

// Returns the megabytes that are the process's own; 0 where the system doesn't tell.
float OwnMemory() {
    std::ifstream status("/proc/self/status");
    for (std::string line; std::getline(status, line);)
        if (line.starts_with("RssAnon:")) return std::strtof(line.c_str() + 8, nullptr) / 1024;
    return 0;
}

// Whether steps with this verb wait until a stalled connection goes on ("stalls"). Clicks and looks don't wait.
bool WaitsForConnection(const std::string& verb) {
    constexpr std::string_view kThese[]{"touch", "hold", "drag", "swipe", "sleep", "server"};
    return std::ranges::count(kThese, verb) != 0;
}

// Returns the text of a step: all words from the third on, with or without quotes.
std::string Rest(const std::vector<std::string>& words) {
    std::string text;
    for (size_t index = 2; index < words.size(); ++index) text += (index > 2 ? " " : "") + words[index];
    return text;
}

// Replaces "$2" by the second of the given words; other words stay.
const std::string& Given(const std::string& word, const std::vector<std::string>& given) {
    for (size_t index = 0; index < given.size(); ++index)
        if (word == "$" + std::to_string(index + 1)) return given[index];
    return word;
}

float Number(const std::string& word) {
    float value = 0;
    const auto [end, error] = fast_float::from_chars(word.data(), word.data() + word.size(), value);
    if (error != std::errc() || end != word.data() + word.size()) throw std::runtime_error("no number: " + word);
    return value;
}

// Says why no node with this name has the text in what `tell` returns of it (VisibleText, VisibleLook); empty when one
// has it.
std::string MissingText(const std::string& name, const std::string& text, std::string (*tell)(const Node*)) {
    std::string reason = name + " is not to be seen";
    for (const Node* node : FindVisible(name)) {
        const std::string own = tell(node);
        if (own.find(text) != std::string::npos) return {};
        reason = "it says \"" + own + "\"";
    }
    return reason;
}

// Finds a place where the finger reaches one of the nodes with this name. Returns what hinders it, or nothing.
std::string Hindrance(const std::string& name, Vec2& place) {
    const FrameWatch::Unwatched unwatched;
    std::string reason = "not to be seen";
    for (Node* node : FindVisible(name)) {
        std::string covering;
        if (const auto found = ReachablePlace(node, covering)) {
            place = *found;
            return {};
        }
        reason = covering.empty() ? "it takes no touch" : "covered by " + covering;
    }
    return name + ": " + reason;
}

}  // namespace

Journey::Journey(std::string name, std::string_view text, Options options)
    : mName(std::move(name)), mOptions(std::move(options)) {
    Read(text, {}, "", mOptions.files);
}

// Appends the steps. A step of a file that another file plays is named by both places: "2, new_player.txt 13".
void Journey::Read(std::string_view text, const std::vector<std::string>& given, const std::string& place,
                   const std::string& folder) {
    int number = 0;
    while (!text.empty()) {
        const size_t end = std::min(text.find('\n'), text.size());
        const std::string_view line = text.substr(0, end);
        text.remove_prefix(std::min(end + 1, text.size()));
        ++number;
        auto words = Words(line);
        if (words.empty()) continue;
        for (std::string& word : words) word = Given(word, given);
        const std::string where = place + std::to_string(number);
        if (words[0] == "play" && words.size() > 1) {
            const auto file = (std::filesystem::path(folder) / words[1]).lexically_normal();
            if (std::ranges::count(mPlayed, file)) continue;
            if (const auto steps = Application::Fetch(file.string())) {
                mPlayed.push_back(file);
                Read(*steps, {words.begin() + 2, words.end()}, where + ", " + file.filename().string() + " ",
                     file.parent_path().string());
                continue;
            }
        }
        const bool isTyping = words[0] == "type" && words.size() > 2;  // perhaps a password: the log leaves it out
        std::string told = isTyping ? "type " + words[1] : std::string(line);
        mSteps.push_back({where, std::move(told), std::move(words)});
    }
}

void Journey::Resize(const std::string& name) {
    const auto size = Application::ReadSize(name);
    if (!size) throw std::runtime_error("no size: " + name);
    Application::SetScreenSize(size->first, size->second);
}

int Journey::Play(const std::string& file, const Options& options) {
    const auto text = Application::Fetch(file);
    if (!text) {
        Log(LogLevel::Error, "no such journey: " + file);
        return 1;
    }
    const std::filesystem::path path(file);
    Options own = options;
    own.files = path.parent_path().string();
    const bool done = Journey(path.stem().string(), *text, own).Run().empty();
    Application::OnQuit()();
    return done ? 0 : 1;
}

std::string Journey::Run() {
    using Clock = std::chrono::steady_clock;
    FrameWatch::Start();
    const Task<> steps = RunSteps();
    auto due = Clock::now();
    while (!steps.Done() && !Application::Quitting()) {
        if (mOptions.pace) mOptions.pace();
        FrameLoop::Step(kFrame);
        mFrames.push_back(FrameWatch::Last());
        if (mOptions.pace) continue;
        const float speed = mPatient ? 1 : RealWait::Any() ? mOptions.hurry : mOptions.speed;
        if (speed > 0) due += std::chrono::microseconds(static_cast<int64_t>(1'000'000 * kFrame / speed));
        due = std::max(due, Clock::now());
        if (speed > 0) std::this_thread::sleep_until(due);
    }
    std::string failure = steps.Done() ? "" : "the application quit";
    try {
        if (steps.Done()) steps.await_resume();
    } catch (const std::exception& error) {
        failure = error.what();
    }
    if (failure.empty()) return failure;
    Log(LogLevel::Error, "journey " + mName + ": " + failure);
    if (!Application::SavePicture(PicturePath(mName + "-failed.png")))
        Log(LogLevel::Warning, "and there is no picture of it");
    return failure;
}

Task<> Journey::RunSteps() {
    for (const Step& step : mSteps) {
        Log(LogLevel::Info, "journey " + mName + ": " + step.text);
        while (Time::UnscaledNow() < mStalledTo && WaitsForConnection(step.words[0])) co_await NextFrame();
        std::string failure;
        try {
            co_await RunStep(step);
        } catch (const std::exception& error) {
            failure = error.what();
        }
        if (!failure.empty()) throw std::runtime_error("line " + step.line + ", " + step.text + ": " + failure);
    }
}

// Runs one step. Steps live as long as the journey, so their words are handed on by reference.
Task<> Journey::RunStep(const Step& step) {
    const auto word = [&step](size_t place) -> const std::string& {
        if (place >= step.words.size()) throw std::runtime_error("the step needs more words");
        return step.words[place];
    };
    const std::string &verb = word(0), &name = word(1);
    const std::string& what = step.words.size() > 2 ? step.words[2] : kNothing;
    const float patience = what.empty() || (verb != "wait" && verb != "gone") ? kPatience : Number(what);
    if (verb == "wait") {
        co_await WaitFor(name, patience);
    } else if (verb == "gone") {
        const Missing missing = [&] { return FindVisible(name).empty() ? "" : name + " is still there"; };
        co_await WaitWhile(missing, patience);
    } else if (verb == "expect" || verb == "shows") {
        const std::string text = Rest(step.words);
        const Missing missing = [&] { return MissingText(name, text, verb == "expect" ? VisibleText : VisibleLook); };
        co_await WaitWhile(missing, patience);
    } else if (verb == "click" && what == "until") {
        co_await ClickUntil(name, word(3));
    } else if (verb == "click") {
        co_await Click(name, 0);
    } else if (verb == "hold" && what == "until") {
        co_await HoldUntil(name, word(3), step.words.size() > 4 ? step.words[4] : kNothing);
    } else if (verb == "hold") {
        co_await Click(name, Number(what));
    } else if (verb == "touch") {
        const Vec2 part{Number(name) / 100, Number(what) / 100}, screen = Application::ScreenSize();
        co_await Touch({screen.x * part.x, screen.y * part.y}, step.words.size() > 3 ? Number(step.words[3]) : 0);
    } else if (verb == "swipe") {
        const Vec2 percent = Application::ScreenSize() * 0.01f, from{Number(name), Number(what)};
        const Vec2 to{Number(word(3)), Number(word(4))};
        co_await Swipe(from * percent, (to - from) * percent);
    } else if (verb == "drag" && what == "to") {
        co_await Drag(name, word(3), {});
    } else if (verb == "drag") {
        const Vec2 way{Number(what), Number(word(3))};
        co_await Drag(name, kNothing, way * (Application::ScreenSize().y / 720));
    } else if (verb == "scroll") {
        const Vec2 place = co_await Find(name);
        Input::Move(place);
        Input::Scroll({0, Number(what)});
        co_await Frames(0);
    } else if (verb == "type") {
        const std::string text = Rest(step.words);
        co_await Type(name, text);
    } else if (verb == "write") {
        co_await Write(name);
    } else if (verb == "fiddle") {
        co_await Fiddle(Number(name), what.empty() ? 0 : static_cast<unsigned>(Number(what)));
    } else if (verb == "key") {
        Input::Key(name);
        co_await Frames(0);
    } else if (verb == "picture") {
        co_await Picture(name);
    } else if (verb == "sheet") {
        co_await Sheet(name, Number(what), step.words.size() > 3 ? Number(step.words[3]) : kMoment);
    } else if (verb == "size") {
        Resize(name);
        co_await Frames(0);
    } else if (verb == "sleep") {
        co_await Frames(Number(name));
    } else if (verb == "server") {
        if (!mOptions.server) throw std::runtime_error("there is none to talk to");
        const FrameWatch::Unwatched unwatched;
        mOptions.server(name);
    } else if (verb == "meet") {
        co_await Meet(name);
    } else if (verb == "frames") {
        co_await TellFrames(name, step.words.size() > 2 ? Number(what) : 0);
    } else if (verb == "memory") {
        TellMemory(name, step.words.size() > 2 ? Number(what) : 0);
    } else if (verb == "speed") {
        mOptions.speed = std::max(Number(name), 0.0f);
    } else if (verb == "hurry") {
        mOptions.hurry = std::max(Number(name), 1.0f);
    } else if (verb == "play") {  // Read has replaced the steps "play" of all files that exist
        throw std::runtime_error("there is no such file");
    } else {
        throw std::runtime_error("no such step: " + verb);
    }
}

// Waits until `missing` returns "". Frames run at full speed for as long as the client may need itself (kOwnThings, or
// more if the step asks for a longer wait); then they keep to real time, as only a server or player can still help.
Task<> Journey::WaitWhile(const Missing& missing, float seconds) {
    const double start = Time::UnscaledNow();
    const float own = std::max(kOwnThings, seconds - kPatience);
    if (seconds > own) seconds = own + (IsForTwo() ? kOther : kOutside);
    const auto look = [&missing] {
        const FrameWatch::Unwatched unwatched;
        return missing();
    };
    std::string reason = look();
    while (!reason.empty() && Time::UnscaledNow() - start < seconds) {
        mPatient = Time::UnscaledNow() - start > own;
        co_await NextFrame();
        reason = look();
    }
    mPatient = false;
    if (!reason.empty()) throw std::runtime_error(reason);
}

bool Journey::IsForTwo() const { return mName.ends_with(".a") || mName.ends_with(".b"); }

// Waits for the other player: both journeys leave a mark in the folder of their pictures.
Task<> Journey::Meet(const std::string& word) {
    if (!IsForTwo()) throw std::runtime_error("nobody else plays");
    std::string other = mName;
    other.back() = other.back() == 'a' ? 'b' : 'a';
    const std::string time = word + "-" + std::to_string(++mMet[word]) + ".met";
    WriteFile(PicturePath(mName + "-" + time), "");
    const std::string mark = PicturePath(other + "-" + time);
    const Missing missing = [&] { return std::filesystem::exists(mark) ? "" : other + " did not come"; };
    const RealWait wait;
    co_await WaitWhile(missing, kOther);
}

Task<> Journey::Frames(float seconds) {
    const double end = Time::UnscaledNow() + seconds;
    do co_await NextFrame();
    while (Time::UnscaledNow() < end);
}

Task<> Journey::Sheet(const std::string& file, float seconds, float pause) {
    PictureSheet sheet;
    pause = std::max(pause, kFrame);
    const double start = Time::UnscaledNow();
    for (float due = 0; due < seconds; due += pause) {
        while (Time::UnscaledNow() - start < due - kFrame / 2) co_await NextFrame();
        co_await EndOfFrame();
        const FrameWatch::Unwatched unwatched;
        sheet.Add();
    }
    const FrameWatch::Unwatched unwatched;
    if (!sheet.Save(PicturePath(file))) throw std::runtime_error("cannot be saved");
}

Task<> Journey::WaitFor(const std::string& name, float seconds) {
    const Missing missing = [&name] { return FindVisible(name).empty() ? name + " is not to be seen" : ""; };
    co_await WaitWhile(missing, seconds);
}

Task<Vec2> Journey::Find(const std::string& name) {
    Vec2 place;
    const Missing missing = [&] { return Hindrance(name, place); };
    co_await WaitFor(name, kPatience);
    co_await WaitWhile(missing, kArriving);
    int still = 0;  // frames without movement: a node that glides or grows first comes to rest
    for (float waited = 0; waited < kArriving && still < kStillFrames; waited += kFrame) {
        const Vec2 before = place;
        co_await NextFrame();
        const bool reached = Hindrance(name, place).empty();
        still = reached && (place - before).Length() <= kStill ? still + 1 : 0;
    }
    co_return place;
}

Task<> Journey::Click(const std::string& name, float seconds) {
    const Vec2 place = co_await Find(name);
    if (mOptions.stalls > 0 && seconds == 0) co_return co_await ClickImpatiently(name, place);
    co_await Touch(place, seconds);
}

// Clicks a node. Every Nth click (Options::stalls) stalls the connection, and is repeated while nothing happens.
Task<> Journey::ClickImpatiently(const std::string& name, Vec2 place) {
    if (++mClicks % mOptions.stalls == 0) {
        const int seconds = 2 + mClicks * 7919 % 11;
        mOptions.server("stall:" + std::to_string(seconds));
        mStalledTo = std::max(mStalledTo, Time::UnscaledNow() + seconds + kArrives);
    }
    const int asked = mOptions.asked();
    co_await Touch(place, 0);
    co_await Frames(kFrame);
    if (mOptions.asked() == asked) co_return;
    for (;;) {
        const auto left = static_cast<float>(mStalledTo - Time::UnscaledNow());
        // Presses no more when the connection is about to go on: the answer may open a window.
        const bool isOver = left < kImpatience + 1;
        if (!isOver) mOptions.server("news");  // something else reaches the player before his answer
        co_await Frames(isOver ? left : kImpatience);
        if (isOver) co_return;
        Vec2 now;
        const bool isThere = !FindVisible(name).empty() && Hindrance(name, now).empty();
        if (!isThere || (now - place).Length() > kStill) co_return;
        Log(LogLevel::Info, "journey " + mName + ": again " + name);
        co_await Touch(now, 0);
    }
}

Task<> Journey::ClickUntil(const std::string& name, const std::string& other) {
    const double start = Time::UnscaledNow();
    while (FindVisible(other).empty()) {
        if (Time::UnscaledNow() - start > kManyClicks) throw std::runtime_error(other + " is not to be seen");
        Vec2 place;
        if (!FindVisible(name).empty() && Hindrance(name, place).empty()) co_await Touch(place, 0);
        co_await Frames(kBetweenClicks);
    }
}

Task<> Journey::HoldUntil(const std::string& name, const std::string& other, const std::string& file) {
    const Vec2 place = co_await Find(name);
    Input::Press(place);
    co_await WaitFor(other, kPatience);
    co_await Frames(kBetweenClicks);
    if (!file.empty()) co_await Picture(file);
    Input::Release();
    co_await Frames(kFrame);
}

Task<> Journey::Picture(const std::string& file) {
    co_await EndOfFrame();
    const FrameWatch::Unwatched unwatched;
    if (!Application::SavePicture(PicturePath(file))) throw std::runtime_error("cannot be saved");
}

// Touches a place; waits before that if the touch would count as a double tap. Without seconds, the finger comes and
// leaves within one frame, as a quick tap does on a busy phone.
Task<> Journey::Touch(Vec2 place, float seconds) {
    if ((place - std::exchange(mTouched, place)).Length() < 50)
        co_await Frames(static_cast<float>(mTouchedAt + Pointer::kDoubleTap - Time::UnscaledNow()) + kFrame);
    Input::Press(place);
    if (seconds > 0) co_await Frames(seconds);
    Input::Release();
    co_await NextFrame();  // after a press and a release at once, the release waits for this frame
    co_await Frames(kFrame);
    mTouchedAt = Time::UnscaledNow();
}

Task<> Journey::Drag(const std::string& name, const std::string& target, Vec2 way) {
    const Vec2 from = co_await Find(name);
    if (!target.empty()) {
        co_await WaitFor(target, kPatience);
        way = VisiblePart(FindVisible(target).front())->Centre() - from;
    }
    co_await Swipe(from, way);
}

Task<> Journey::Swipe(Vec2 from, Vec2 way) {
    Input::Press(from);
    co_await Frames(0);
    constexpr int kParts = static_cast<int>(kDragSeconds / kFrame);
    for (int part = 1; part <= kParts; ++part) {
        Input::Move(from + way * (static_cast<float>(part) / kParts));
        co_await Frames(0);
    }
    Input::Release();
    co_await Frames(kFrame);
}

Task<> Journey::Type(const std::string& name, const std::string& text) {
    co_await Click(name, 0);
    if (!InputField::Current()) throw std::runtime_error("takes no text");
    co_await Write(text);
}

Task<> Journey::Write(const std::string& text) {
    const InputField* field = InputField::Current();
    if (!field) co_return;
    Input::Key("End");
    for (size_t character = CharacterCount(field->Value()); character > 0; --character) Input::Key("Backspace");
    Input::Type(text);
    co_await Frames(kFrame);
}

Task<> Journey::Fiddle(float seconds, unsigned seed) {
    Finger finger(seed);
    const double end = Time::UnscaledNow() + seconds;
    std::string told;
    while (Time::UnscaledNow() < end) {
        std::string line;
        const Missing missing = [&] { return (line = finger.Next()).empty() ? "nothing takes a touch" : ""; };
        co_await WaitWhile(missing, kPatience * 2);
        Log(LogLevel::Info, "journey " + mName + ": " + line);
        const Step step{"", line, Words(line)};
        co_await RunStep(step);
        const FrameWatch::Unwatched unwatched;
        if (finger.CountStep()) throw std::runtime_error("nothing answers the finger");
        const std::string open = UnfilledText();
        if (!open.empty() && std::exchange(told, open) != open) Log(LogLevel::Error, open);
    }
}

Task<> Journey::TellFrames(const std::string& what, float most) {
    constexpr size_t kWorst = 5, kMostTold = 60, kOneOf = 10'000;
    co_await NextFrame();  // so that the current frame counts as well
    auto frames = std::exchange(mFrames, {});
    if (frames.empty()) co_return;
    std::ranges::sort(frames, std::greater(), &FrameWatch::Frame::cost);
    float sum = 0;
    for (const auto& frame : frames) sum += frame.cost;
    const auto rounded = [](float cost) { return std::round(cost * 100) / 100; };
    std::string told =
        Format("{0}: {1} frames, {2} ms each, one of a hundred over {3}, the worst", what, frames.size(),
               rounded(sum / static_cast<float>(frames.size())), rounded(frames[frames.size() / 100].cost));
    const auto tooSlow = static_cast<size_t>(std::ranges::count_if(
        frames, [most](float cost) { return most > 0 && cost > most; }, &FrameWatch::Frame::cost));
    for (size_t index = 0; index < std::min(std::clamp(tooSlow, kWorst, kMostTold), frames.size()); ++index) {
        const auto& [second, cost, heaviest, heaviestCost] = frames[index];
        told += Format(" {0} (at {1}: {2} {3})", rounded(cost), std::round(second * 100) / 100, heaviest,
                       rounded(heaviestCost));
    }
    Log(LogLevel::Info, told);
    if (tooSlow > frames.size() / kOneOf) throw std::runtime_error(Format("{0} frames were too slow", tooSlow));
}

void Journey::TellMemory(const std::string& what, float more) {
    const float held = OwnMemory();
    if (mFirstMemory == 0) mFirstMemory = held;
    const std::string told = Format("{0}: {1} MB, at first {2}", what, std::round(held), std::round(mFirstMemory));
    Log(LogLevel::Info, told);
    if (more > 0 && held > mFirstMemory + more) throw std::runtime_error(told);
}

std::string Journey::PicturePath(const std::string& file) const {
    return std::filesystem::path(mOptions.pictures) / file;
}

}  // namespace engine
