#include "engine/system/Storage.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <filesystem>

#include "engine/FrameLoop.h"
#include "engine/RealWait.h"
#include "engine/system/Application.h"
#include "engine/system/File.h"
#include "support/ChildProcess.h"
#include "support/TestFolder.h"

using namespace engine;

namespace {

// Makes the next read load the file, as in a new run: a change of folders forgets what is in memory.
void StartAnew(const TestFolder& folder) {
    const TestFolder other;
    Application::SetFolders(other.Path(), other.Path(), other.Path());
    Storage::Has("");
    Application::SetFolders(folder.Path(), folder.Path(), folder.Path());
}

}  // namespace

TEST(Storage, KeepsValuesOfEachKind) {
    const TestFolder folder;
    StartAnew(folder);
    EXPECT_EQ(Storage::GetFloat("BgmVolume", 1), 1);
    Storage::SetFloat("BgmVolume", 0);
    Storage::SetText("Agreement", "是 \"1\"\n");
    Storage::SetText("agreement", "2");
    Storage::SetInt("count", -7);
    Storage::SetInt("gone", 1);
    Storage::Delete("gone");
    FrameLoop::Step(0.1f);  // the frame's end writes the values
    RealWait::WaitForAll();
    EXPECT_THAT(ReadFile(folder / "values.json"), testing::Optional(testing::HasSubstr("Agreement")));

    StartAnew(folder);
    EXPECT_EQ(Storage::GetFloat("BgmVolume", 1), 0);
    EXPECT_EQ(Storage::GetText("Agreement"), "是 \"1\"\n");
    EXPECT_EQ(Storage::GetText("agreement"), "2");
    EXPECT_EQ(Storage::GetInt("count"), -7);
    EXPECT_EQ(Storage::GetInt("agreement", 5), 5);  // a text is no number
    EXPECT_FALSE(Storage::Has("gone"));
}

// Saving keeps the values that another client has written to the same folder since this client read them.
TEST(Storage, TwoClientsShareAFolder) {
    const TestFolder folder;
    WriteFile(folder / "values.json", R"({"list": "a", "theirs": 1, "volume": 1})");
    StartAnew(folder);
    EXPECT_EQ(Storage::GetText("list"), "a");
    WriteFile(folder / "values.json", R"({"list": "ab", "theirs": 2, "volume": 1})");
    Storage::SetInt("volume", 0);
    Storage::ChangeText("list", [](const std::string& text) { return text + "c"; });
    EXPECT_EQ(Storage::GetText("list"), "ac");
    Storage::Save();
    StartAnew(folder);
    EXPECT_EQ(Storage::GetText("list"), "abc");
    EXPECT_EQ(Storage::GetInt("theirs"), 2);
    EXPECT_EQ(Storage::GetInt("volume", 5), 0);
}

TEST(Storage, ThePlayerHearsOnceThatNothingIsKept) {
    const TestFolder folder;
    StartAnew(folder);
    int told = 0;
    Storage::OnFailure().Set([&] { ++told; });
    WriteFile(folder / "values.json/in the way", "");
    for (int value = 1; value <= 3; ++value) {
        Storage::SetInt("a", value);
        Storage::Save();
        FrameLoop::Step(0.1f);
    }
    EXPECT_EQ(told, 1);
    Storage::OnFailure().Clear();
    std::filesystem::remove_all(folder / "values.json");
    Storage::Save();  // writes the value that could not be written before
    StartAnew(folder);
    EXPECT_EQ(Storage::GetInt("a"), 3);
}

TEST(Storage, ADamagedFileStartsEmpty) {
    const TestFolder folder;
    WriteFile(folder / "values.json", "{\"a\": 1, \"b");
    StartAnew(folder);
    EXPECT_EQ(Storage::GetInt("a", 3), 3);
    Storage::SetInt("a", 4);
    Storage::Save();
    StartAnew(folder);
    EXPECT_EQ(Storage::GetInt("a"), 4);
}

TEST(File, AWriterThatDiesLeavesTheOldOrTheNewBytes) {
    const TestFolder folder;
    const std::string path = folder / "values";
    const auto content = [](char letter) { return std::string(200'000, letter); };
    WriteFile(path, content('a'));
    for (int round = 0; round < 20; ++round) {
        {
            const ChildProcess writer([&] {
                for (char letter = 'a';; letter = letter == 'z' ? 'a' : static_cast<char>(letter + 1))
                    WriteFile(path, content(letter));
            });
            std::this_thread::sleep_for(std::chrono::microseconds(500 + 731 * round));
        }
        const auto found = ReadFile(path);
        ASSERT_TRUE(found && !found->empty());
        EXPECT_TRUE(*found == content(found->front()));
    }
}

TEST(File, AFailedWriteKeepsTheOldFile) {
    const TestFolder folder;
    WriteFile(folder / "deep/er/file", "old");
    EXPECT_EQ(ReadFile(folder / "deep/er/file"), "old");
    EXPECT_THROW(WriteFile(folder / "deep/er/file/below", "x"), std::runtime_error);
    EXPECT_THROW(WriteFile(folder / "deep", "x"), std::runtime_error);
    EXPECT_EQ(ReadFile(folder / "deep/er/file"), "old");
    EXPECT_EQ(ReadFile(folder / "deep"), std::nullopt);
}
