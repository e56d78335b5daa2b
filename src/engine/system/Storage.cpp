#include "engine/system/Storage.h"

#include <nlohmann/json.hpp>

#include "engine/Background.h"
#include "engine/FrameLoop.h"
#include "engine/Log.h"
#include "engine/system/Application.h"
#include "engine/system/File.h"

namespace engine {

namespace {

using Json = nlohmann::json;

// Writes each state of the values at most once and none over a later one, whichever thread comes first.
class Writer {
public:
    void Write(int state, const std::string& path, const std::string& text) {
        const std::lock_guard lock(mWriting);
        if (state <= mWritten) return;
        mWritten = state;
        try {
            WriteFile(path, text);
        } catch (const std::exception& error) {
            Log(LogLevel::Error, std::string("values are not kept: ") + error.what());
        }
    }

private:
    std::mutex mWriting;
    int mWritten = 0;
};

// The values as the file holds them, read when first asked for. Never destroyed: a write may still be under way.
class Values {
public:
    Json& Get() {
        const std::string path = Application::PersistentDataPath() + "/values.json";
        if (path != mPath) Open(path);
        return mValues;
    }

    template <class T>
    T Get(const std::string& key, const T& otherwise, bool (Json::*fits)() const noexcept) {
        const Json& values = Get();
        const auto found = values.find(key);
        return found != values.end() && ((*found).*fits)() ? found->template get<T>() : otherwise;
    }

    void Set(const std::string& key, Json value) {
        Json& kept = Get()[key];
        if (kept == value && kept.type() == value.type()) return;
        kept = std::move(value);
        mChanged = true;
    }

    void Delete(const std::string& key) {
        if (Get().erase(key)) mChanged = true;
    }

    // They are in the file when it returns.
    void Save() {
        if (std::exchange(mChanged, false)) ++mState;
        if (mState > 0) mWriter.Write(mState, mPath, Text());
    }
    // A disk may take longer than a frame.
    void SaveBeside() {
        if (!std::exchange(mChanged, false)) return;
        Background::Run<bool>([this, state = ++mState, path = mPath, text = Text()] {
            mWriter.Write(state, path, text);
            return true;
        }).Forget();
    }

private:
    std::string Text() const { return mValues.dump(1, ' ', false, Json::error_handler_t::replace); }
    void Open(const std::string& path) {
        Save();
        mPath = path;
        mValues = Json::object();
        const auto bytes = ReadFile(path);
        if (!bytes) return;
        Json read = Json::parse(*bytes, nullptr, false);
        if (read.is_object())
            mValues = std::move(read);
        else
            Log(LogLevel::Error, "damaged values in " + path + ": starting without them");
    }

    std::string mPath;
    Json mValues;
    bool mChanged = false;
    int mState = 0;  // the last that was to be written
    Writer mWriter;
};

Values& Stored() {
    static Values& values = *[] {
        auto* made = new Values;
        FrameLoop::Drawing().Add([made] { made->SaveBeside(); });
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
bool Storage::Has(const std::string& key) { return Stored().Get().contains(key); }
void Storage::Delete(const std::string& key) { Stored().Delete(key); }
void Storage::Save() { Stored().Save(); }

}  // namespace engine
