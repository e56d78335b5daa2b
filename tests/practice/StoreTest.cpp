#include "practice/Store.h"

#include <gmock/gmock.h>

#include <future>
#include <thread>

#include "support/TestFolder.h"

namespace practice {

// When the game is started twice in one folder, two stores use one file: the second waits until the first has written.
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
