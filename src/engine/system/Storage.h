#pragma once
#include "standard.h"

namespace engine {

// Small values that outlive the run, by case-sensitive keys; one file in the player's data folder. A crash while
// it is written leaves the old values.
class Storage {
public:
    static std::string GetText(const std::string& key, const std::string& otherwise = {});
    static void SetText(const std::string& key, const std::string& value);
    static int GetInt(const std::string& key, int otherwise = 0);
    static void SetInt(const std::string& key, int value);
    static float GetFloat(const std::string& key, float otherwise = 0);
    static void SetFloat(const std::string& key, float value);
    static bool Has(const std::string& key);
    static void Delete(const std::string& key);
    // Values set are written at the end of the frame, or now.
    static void Save();
};

}  // namespace engine
