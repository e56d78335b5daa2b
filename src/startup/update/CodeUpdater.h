#pragma once
#include "startup/update/UpdaterBase.h"

namespace VurBaseFramework {

// Fetches the code file that the code's own file list names, if it names one.
class CodeUpdater final : public UpdaterBase {
public:
    int Progress() const override { return 100; }
    const std::string& CodeData() const { return mCodeData; }

private:
    std::string VersionFile() const override;
    engine::Task<> LoadDescribe(std::string bytes, EPosType source) override;

    std::string mCodeData;
};

}  // namespace VurBaseFramework
