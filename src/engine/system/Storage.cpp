#include "engine/system/Storage.h"

#include <atomic>
#include <nlohmann/json.hpp>

#include "engine/Background.h"
#include "engine/FrameLoop.h"
#include "engine/Log.h"
#include "engine/system/Application.h"
#include "engine/system/File.h"
#include "engine/system/FileLock.h"

namespace engine {

namespace {

using Json = nlohmann::json;

// A change of one value; null stands for no value.
struct Step {
    std::string key;
    std::function<Json(const Json& before)> change;

    void Take(Json& values) const {
        Json after = change(values.value(key, Json()));
        if (after.is_null())
            values.erase(key);
        else
            values[key] = std::move(after);
    }
};

Json ReadValues(const std::string& path) {
    const auto bytes = ReadFile(path);
    if (!bytes) return Json::object();
    Json read = Json::parse(*bytes, nullptr, false);
    if (read.is_object()) return read;
    Log(LogLevel::Error, "damaged values in " + path + ": starting without them");
    return Json::object();
}

// Applies each step to the values in the file, once and in order, on whichever thread comes first.
class Writer {
public:
    void Begin(const std::string& path) {
        const std::lock_guard writing(mWriting), adding(mAdding);
        mPath = path;
        mSteps.clear();
    }
    void Add(Step step) {
        const std::lock_guard adding(mAdding);
        mSteps.push_back(std::move(step));
    }
    void Write() {
        const std::lock_guard writing(mWriting);
        const auto steps = Waiting();
        if (steps.empty()) return;
        try {
            const FileLock lock(mPath);
            Json values = ReadValues(mPath);
            for (const Step& step : steps) RunGuarded(step.key, [&] { step.Take(values); });
            WriteFile(mPath, values.dump(1, ' ', false, Json::error_handler_t::replace));
        } catch (const std::exception& error) {  // the steps are kept for the next write
            Log(LogLevel::Error, std::string("values are not kept: ") + error.what());
            const std::lock_guard adding(mAdding);
            mSteps.insert(mSteps.begin(), steps.begin(), steps.end());
            mHasFailed = true;
        }
    }
    bool HasFailed() const { return mHasFailed; }

private:
    std::vector<Step> Waiting() {
        const std::lock_guard adding(mAdding);
        return std::exchange(mSteps, {});
    }

    std::mutex mWriting, mAdding;
    std::string mPath;
    std::vector<Step> mSteps;
    std::atomic<bool> mHasFailed = false;
};

// The values as the file held them when they were first asked for, with what was changed since. Never destroyed: a
// write may still be under way.
class Values {
public:
    Signal<> failure;

    Json& Get() {
        const std::string path = Application::PersistentDataPath() + "/values.json";
        if (path != mPath) {
            mWriter.Write();
            mWriter.Begin(mPath = path);
            mValues = ReadValues(path);
        }
        return mValues;
    }

    template <class T>
    T Get(const std::string& key, const T& otherwise, bool (Json::*fits)() const noexcept) {
        const Json& values = Get();
        const auto found = values.find(key);
        return found != values.end() && ((*found).*fits)() ? found->template get<T>() : otherwise;
    }

    void Change(Step step) {
        step.Take(Get());
        mWriter.Add(std::move(step));
        mChanged = true;
    }
    void Set(const std::string& key, const Json& value) {
        const Json kept = Get().value(key, Json());
        if (kept != value || kept.type() != value.type()) Change({key, [value](const Json&) { return value; }});
    }

    void Save() { mWriter.Write(); }
    // Writes changed values in the background: a disk may take longer than a frame.
    void SaveInBackground() {
        if (mWriter.HasFailed() && !std::exchange(mIsTold, true)) failure();
        if (!std::exchange(mChanged, false)) return;
        Background::Run<bool>([this] { return mWriter.Write(), true; }).Forget();
    }

private:
    std::string mPath;
    Json mValues;
    bool mChanged = false, mIsTold = false;
    Writer mWriter;
};

Values& Stored() {
    static Values& values = *[] {
        auto* made = new Values;
        FrameLoop::Drawing().Add([made] { made->SaveInBackground(); });
        return made;
    }();
    return values;
}

}  // namespace

std::string Storage::GetText(const std::string& key, const std::string& otherwise) {
    return Stored().Get(key, otherwise, &Json::is_string);
}
int Storage::GetInt(const std::string& key, int otherwise) {
    return Stored().Get(key, otherwise, &Json::is_number_integer);
}
float Storage::GetFloat(const std::string& key, float otherwise) {
    return Stored().Get(key, otherwise, &Json::is_number);
}

void Storage::SetText(const std::string& key, const std::string& value) { Stored().Set(key, value); }
void Storage::SetInt(const std::string& key, int value) { Stored().Set(key, value); }
void Storage::SetFloat(const std::string& key, float value) { Stored().Set(key, value); }
void Storage::ChangeText(const std::string& key, const Change& change) {
    Stored().Change(
        {key, [change](const Json& before) { return change(before.is_string() ? before.get<std::string>() : ""); }});
}
bool Storage::Has(const std::string& key) { return Stored().Get().contains(key); }
void Storage::Delete(const std::string& key) { Stored().Set(key, nullptr); }
void Storage::Save() { Stored().Save(); }
Signal<>& Storage::OnFailure() { return Stored().failure; }

}  // namespace engine
