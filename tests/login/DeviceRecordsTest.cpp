#include "login/DeviceRecords.h"

#include <gmock/gmock.h>

#include "engine/system/Application.h"
#include "engine/system/File.h"
#include "engine/system/Secret.h"
#include "engine/system/Storage.h"
#include "support/TestFolder.h"

namespace VurHotfixRunTime {

using engine::Storage;
using testing::ElementsAre;

class DeviceRecords : public testing::Test {
protected:
    void SetUp() override { engine::Application::SetFolders(folder / "data", folder / "package", folder / "cache"); }
    static std::vector<std::string> Accounts() {
        std::vector<std::string> names;
        for (const auto& entry : AccountInfo::Read()) names.push_back(entry.mAccount + "/" + entry.Password);
        return names;
    }
    TestFolder folder;
};

TEST_F(DeviceRecords, KeepsTheFiveAccountsUsedLast) {
    EXPECT_THAT(Accounts(), ElementsAre("/"));
    for (const char* name : {"a", "b", "c", "d", "e", "f"}) AccountInfo::Write({name, "old"});
    AccountInfo::Write({"c", "new"});
    EXPECT_THAT(Accounts(), ElementsAre("c/new", "f/old", "e/old", "d/old", "b/old"));
}

TEST_F(DeviceRecords, StoresNoPasswordThatOthersCouldRead) {
    AccountInfo::Write({"hero@harbour", "open sesame"});
    Storage::Save();
    EXPECT_THAT(engine::ReadFile(folder / "data/values.json"),
                testing::Optional(AllOf(testing::HasSubstr("Account"), Not(testing::HasSubstr("hero")),
                                        Not(testing::HasSubstr("sesame")))));
    const auto key = std::filesystem::status(folder / "data/installation.key").permissions();
    EXPECT_EQ(key, std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);

    // Without this device's key, the stored accounts cannot be read.
    std::filesystem::remove(folder / "data/installation.key");
    EXPECT_THAT(Accounts(), ElementsAre("/"));
}

TEST_F(DeviceRecords, ReadsWhatWasStoredBeforeAndIsNoLongerWritten) {
    Storage::SetText("Account", R"([{"mAccount": "hero", "Password": "clear"}])");
    EXPECT_THAT(Accounts(), ElementsAre("hero/clear"));
    for (const char* damaged : {"", "{", "7", R"([{"mAccount": 5}])", "[]"}) {
        Storage::SetText("Account", damaged);
        EXPECT_THAT(Accounts(), ElementsAre("/")) << damaged;
    }
}

TEST_F(DeviceRecords, KeepsOneServerForEachPlatformAccount) {
    ServersInfo::Write({"u1", "10.0.0.1", 9001, 100});
    ServersInfo::Write({"u2", "10.0.0.2", 9002, 200});
    ServersInfo::Write({"u1", "10.0.0.3", 9003, 300});
    const auto records = ServersInfo::Read();
    EXPECT_EQ(records.back().Ip, "10.0.0.3");
    EXPECT_EQ(FindByUID(records, "u1")->port, 9003u);
    EXPECT_EQ(FindByUID(records, "u2")->loginTime, 200);
    EXPECT_EQ(FindByUID(records, "u3"), nullptr);
}

}  // namespace VurHotfixRunTime
