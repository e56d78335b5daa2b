#include "practice/Store.h"

#include <gmock/gmock.h>

#include <future>
#include <thread>

#include "support/TestFolder.h"

namespace practice {

// Two stores use one file when the game is started twice in one folder.
TEST(Stores, WaitForEachOther) {
    const TestFolder folder;
    const std::string file = folder / "practice.db";
    Store first(file), second(file);
    first.Begin();
    first.Register("hero", "secret");
    auto other = std::async(std::launch::async, [&] {
        second.Begin();
        const bool isNew = second.Register("hero", "secret");
        second.Commit();
        return isNew;
    });
    std::this_thread::sleep_for(std::chrono::milliseconds(50));
    first.Commit();
    EXPECT_FALSE(other.get());
}

TEST(Stores, NameTheFileThatFails) {
    const TestFolder folder;
    const std::string file = folder.Path();  // a folder, not a file
    try {
        const Store store(file);
        FAIL();
    } catch (const std::exception& error) {
        EXPECT_THAT(error.what(), testing::StartsWith(file + ": "));
    }
}

}  // namespace practice
