#include <gmock/gmock.h>

#include "startup/bundles/FileHelper.h"
#include "tables/JsonRow.h"
#include "tables/Reader.h"
#include "tables/TableLoader.h"
#include "tables/catalogue/Equipment.h"
#include "tables/catalogue/Texts.h"
#include "tables/catalogue/Units.h"
#include "tools/tables/TablePacker.h"

using testing::HasSubstr;
using VurBaseFramework::Bytes;

namespace {

// Returns what an action writes to the log.
std::string LogOf(const std::function<void()>& action) {
    testing::internal::CaptureStdout();
    action();
    return testing::internal::GetCapturedStdout();
}

std::string PackError(const QX_Table::Table& table, const std::string& json) {
    try {
        TablePacker::Pack(table, json);
    } catch (const std::runtime_error& error) {
        return error.what();
    }
    return "packed without error";
}

}  // namespace

// Every column of every table comes back from a packed file as it was given.
TEST(Tables, EveryTableKeepsItsColumns) {
    std::mt19937 chance(7);
    EXPECT_GE(TableLoader::Tables().size(), 159);
    for (QX_Table::Table* table : TableLoader::Tables()) {
        std::map<int64_t, nlohmann::ordered_json> rows;  // sorted by key, as the file sorts them
        for (int i = 0; i < 20; ++i) {
            JsonRow row(&chance);
            const int64_t key = table->VisitNewRow(row);
            rows.emplace(key, row.mRow);
        }
        nlohmann::ordered_json json = nlohmann::ordered_json::array();
        for (const auto& [key, row] : rows) json.insert(json.begin(), row);

        ASSERT_TRUE(table->Load(TablePacker::Pack(*table, json.dump()))) << table->Info().name;
        ASSERT_EQ(table->Size(), rows.size()) << table->Info().name;
        int index = 0;
        for (const auto& [key, row] : rows) {
            JsonRow byPosition, byKey;
            table->VisitRowAt(index++, byPosition);
            ASSERT_TRUE(table->VisitRow(key, byKey));
            ASSERT_EQ(byPosition.mRow, row) << table->Info().name;
            ASSERT_EQ(byKey.mRow, row) << table->Info().name;
        }
    }
}

TEST(Tables, FindsRowsByOneKeyOrTwo) {
    auto& equipment = EquipBaseNewManager::instance();
    ASSERT_TRUE(equipment.Load(TablePacker::Pack(equipment, R"([{"id": 3, "quality": -1, "name": "a"},
        {"id": 3, "quality": 5, "name": "b"}, {"id": 2, "quality": 5, "name": "c"}])")));
    EXPECT_EQ(equipment.Find(3, -1)->name, "a");
    EXPECT_EQ(equipment.Find(3, 5)->name, "b");
    EXPECT_EQ(equipment.Find(3, 0), nullptr);
    EXPECT_EQ(equipment.Get(0)->name, "c");
    EXPECT_EQ(equipment.Get(3), nullptr);

    auto& texts = MessyBaseManager::instance();
    ASSERT_TRUE(texts.Load(TablePacker::Pack(texts, R"([{"id": 1204, "content": "{0}级开启"}])")));
    EXPECT_EQ(texts.Find(1204)->content, "{0}级开启");
    EXPECT_EQ(texts.Find(1203), nullptr);
    EXPECT_EQ(TableLoader::Find("MessyBase")->Text(1204, "content"), "{0}级开启");
    EXPECT_EQ(texts.Text(1204, "id"), std::nullopt);
    EXPECT_EQ(texts.Text(7, "content"), std::nullopt);
    ASSERT_TRUE(texts.Load(TablePacker::Pack(texts, "[]")));
    EXPECT_EQ(texts.Find(1204), nullptr);
    EXPECT_EQ(texts.Get(0), nullptr);
}

TEST(Tables, ReadsTheFileFormat) {
    const Bytes bytes{0xFF, 0xFF, 0xFF, 0xFF, 0x0F,        // -1
                      0xAC, 0x02,                          // 300
                      0x80, 0x80, 0x80, 0x80, 0x80, 0x01,  // the sixth byte is shifted by 35 - 32 bits: 1 << 3
                      0x16, 0,    0,    0,                 // the place of the text "i"
                      0,    0,    0xC0, 0x3F,              // 1.5
                      'q',  'i',  0};
    QX_Table::Reader reader(bytes);
    EXPECT_EQ(reader.ReadInt32(), -1);
    EXPECT_EQ(reader.ReadInt32(), 300);
    EXPECT_EQ(reader.ReadInt32(), 8);
    EXPECT_EQ(reader.ReadString(), "i");
    EXPECT_EQ(reader.ReadFloat(), 1.5F);
}

TEST(Tables, BadFilesAreNamedAndPassedOver) {
    auto& texts = TranslateBaseManager::instance();
    const Bytes good = TablePacker::Pack(texts, R"([{"id": 1, "content": "一"}, {"id": 2, "content": "二"}])");

    for (size_t length = 0; length < good.size(); ++length) {
        const std::string log = LogOf([&] { EXPECT_FALSE(texts.Load(std::span(good).first(length))); });
        EXPECT_THAT(log, HasSubstr("TranslateBase.tbl"));
    }
    ASSERT_EQ(texts.Size(), 1) << "the row before the cut stays";
    EXPECT_EQ(texts.Find(1)->content, "一");

    Bytes longer = good;
    longer.insert(longer.end(), {1, 2, 3});
    EXPECT_TRUE(texts.Load(longer));

    Bytes other = good;
    ++other[0];
    EXPECT_THAT(LogOf([&] { EXPECT_FALSE(texts.Load(other)); }),
                HasSubstr("配置表版本不一致 name = TranslateBase.tbl"));

    Bytes outside = good;
    std::fill(outside.end() - 8, outside.end(), 0x7F);
    EXPECT_THAT(LogOf([&] { EXPECT_FALSE(texts.Load(outside)); }), HasSubstr("outside the file"));
}

// Random bytes after a right version: the load ends quickly and without harm.
TEST(Tables, RandomFilesDoNoHarm) {
    std::mt19937 chance(11);
    for (QX_Table::Table* table : TableLoader::Tables())
        for (int round = 0; round < 10; ++round) {
            Bytes file = TablePacker::Pack(*table, "[]");
            file.resize(300 + chance() % 4000);
            for (size_t i = 4; i < file.size(); ++i) file[i] = static_cast<uint8_t>(chance());
            file[5] = file[6] = file[7] = 0;  // a short text pool, so that the rows get read
            if (round % 2) std::fill(file.begin() + 8 + file[4], file.end(), 0xFF);
            LogOf([&] { table->Load(file); });
        }
}

TEST(Tables, LoadingGoesOnPastMissingFiles) {
    const std::string log = LogOf([] { TableLoader::LoadAll(); });
    EXPECT_THAT(log, HasSubstr("AbyssBase.tbl"));
    EXPECT_THAT(log, HasSubstr("WorldBossRankReward.tbl"));
}

TEST(TablePacker, NamesFileRowAndColumnOfAMistake) {
    const auto& equipment = EquipBaseNewManager::instance();
    const std::vector<std::pair<std::string, std::string>> cases{
        {R"([{"id": 1}, {"id": 2, "nmae": "x"}])", "row 2, column nmae: there is no such column"},
        {R"([{"id": 1, "quality": 2}, {"id": 3}, {"id": 1, "quality": 2}])",
         "row 3, key columns: the same key as row 1"},
        {R"([{"id": 2147483648}])", "row 1, column id: 2147483648 is no whole number of 32 bits"},
        {R"([{"id": 18446744073709551615}])", "is no whole number"},
        {R"([{"id": 1.5}])", "column id: 1.5 is no whole number"},
        {R"([{"name": 5}])", "column name: 5 is no text"},
        {R"([{"basisAttribute": {"data": [{"Id": 1}, {"Id": "x"}]}}])", "column basisAttribute.data[1].Id: \"x\""},
        {R"([{"basisAttribute": {"data": [{"Id": 1, "x": 2}]}}])", "column basisAttribute.data[0].x: there is no"},
        {R"([{"basisAttribute": 7}])", "column basisAttribute.data: 7 is no list"},
        {R"([{"recoverCost": 7}])", "column recoverCost: a record of several columns is an object"},
        {R"([5])", "row 1, a row is an object"},
        {R"({"id": 1})", "no list of rows"},
        {R"([{"id": 1},])", "parse error"},
    };
    for (const auto& [json, expected] : cases) {
        const std::string error = PackError(equipment, json);
        EXPECT_THAT(error, testing::StartsWith("EquipBaseNew.json: ")) << json;
        EXPECT_THAT(error, HasSubstr(expected)) << json;
    }
}

TEST(TablePacker, MakesTheLevelsOfAMonsterThatIsLikeAnother) {
    const auto& monsters = MonsterAttributeBaseManager::instance();
    const std::string first = R"([{"MonsterId": 1, "MonsterName": "a", "Level": 1, "Hp": 44, "Def": 3},
        {"MonsterId": 1, "MonsterName": "a", "Level": 2, "Hp": 55, "Def": 4})";
    EXPECT_EQ(
        TablePacker::Pack(monsters, first + R"(, {"MonsterId": 2, "MonsterName": "b", "like": 1, "Hp": 1.15},
                  {"MonsterId": 3, "like": 2, "Def": 2}])"),
        TablePacker::Pack(monsters, first + R"(, {"MonsterId": 2, "MonsterName": "b", "Level": 1, "Hp": 51, "Def": 3},
                  {"MonsterId": 2, "MonsterName": "b", "Level": 2, "Hp": 63, "Def": 4},
                  {"MonsterId": 3, "MonsterName": "b", "Level": 1, "Hp": 51, "Def": 6},
                  {"MonsterId": 3, "MonsterName": "b", "Level": 2, "Hp": 63, "Def": 8}])"));
    for (const auto& [row, expected] : {std::pair{R"("like": 9)", "row 3, column like: no such monster stands above"},
                                        {R"("like": 1, "Level": 2)", "column Level: there is nothing to multiply"},
                                        {R"("like": 1, "HP": 2)", "column HP: there is nothing to multiply"}})
        EXPECT_THAT(PackError(monsters, first + R"(, {"MonsterId": 2, )" + row + "}]"), HasSubstr(expected));
}

TEST(TablePacker, TakesARecordOfOneColumnAsItsValue) {
    const auto& equipment = EquipBaseNewManager::instance();
    EXPECT_EQ(TablePacker::Pack(equipment, R"([{"suitIDs": [4, 5], "strengthenCost": [[{"ID": 1, "Num": 2}]]}])"),
              TablePacker::Pack(equipment, R"([{"suitIDs": {"ID": [4, 5]},
                  "strengthenCost": {"data": [{"data": [{"ID": 1, "Num": 2}]}]}}])"));
}
