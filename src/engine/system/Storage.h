#pragma once
#include "engine/Signal.h"

namespace engine {

// Keeps small values for later runs, by case-sensitive keys, in one file of the player's data folder. A crash while
// writing leaves the old values. Of several clients on one folder each writes only what it has changed itself.
class Storage {
public:
    static std::string GetText(const std::string& key, const std::string& otherwise = {});
    static void SetText(const std::string& key, const std::string& value);
    // Changes a text that other clients on the folder change as well, such as a list: applies the change to the text
    // now and, in the background, to the text that the file holds by then.
    using Change = std::function<std::string(const std::string& text)>;
    static void ChangeText(const std::string& key, const Change& change);
    static int GetInt(const std::string& key, int otherwise = 0);
    static void SetInt(const std::string& key, int value);
    static float GetFloat(const std::string& key, float otherwise = 0);
    static void SetFloat(const std::string& key, float value);
    static bool Has(const std::string& key);
    static void Delete(const std::string& key);
    // Writes changed values now; without this they are written at the end of the frame.
    static void Save();
    // Fires when values could not be written, at most once a run.
    static Signal<>& OnFailure();
};

}  // namespace engine
