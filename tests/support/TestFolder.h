#pragma once
#include <unistd.h>

#include <filesystem>

// Makes a folder for one test, and removes it when the test ends.
class TestFolder {
public:
    TestFolder() {
        std::string name = (std::filesystem::temp_directory_path() / "test.XXXXXX").string();
        if (!::mkdtemp(name.data())) throw std::runtime_error("no temporary folder");
        mPath = name;
    }
    ~TestFolder() { std::filesystem::remove_all(mPath); }
    TestFolder(const TestFolder&) = delete;

    std::string operator/(const std::string& name) const { return (mPath / name).string(); }
    std::string Path() const { return mPath.string(); }

private:
    std::filesystem::path mPath;
};
