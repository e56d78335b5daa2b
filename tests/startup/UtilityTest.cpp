#include "startup/basics/Utility.h"

#include <gtest/gtest.h>

#include "engine/Scene.h"
#include "startup/basics/StringHelper.h"

namespace Sample {
struct Type {};
}  // namespace Sample

TEST(Utility, WritesTimes) {
    EXPECT_EQ(Utility::FormatTimeStr(5, 7, 9), "05:07:09");
    EXPECT_EQ(Utility::TimeStrBySecond(3661), "01:01:01");
    EXPECT_EQ(Utility::TimeStrBySecond(360'000), "100:00:00");
}

TEST(Utility, SplitsLines) {
    using Lines = std::vector<std::string>;
    EXPECT_EQ(Utility::Text::SplitToLines("a\r\nb\n"), (Lines{"a", "b"}));
    EXPECT_EQ(Utility::Text::SplitToLines("a\n\nb"), (Lines{"a", "", "b"}));
    EXPECT_EQ(Utility::Text::SplitToLines("\r\ra"), (Lines{"", "", "a"}));
    EXPECT_EQ(Utility::Text::SplitToLines(""), Lines{});
}

TEST(Utility, NamesFieldsAndTypes) {
    EXPECT_EQ(Utility::Text::FieldNameForDisplay("m_maxHP"), "max HP");
    EXPECT_EQ(Utility::Text::FieldNameForDisplay("MyFieldName"), "My Field Name");
    EXPECT_EQ(Utility::Text::FieldNameForDisplay(""), "");
    EXPECT_EQ(Utility::Text::GetFullName<Sample::Type>("a"), "Sample.Type.a");
}

TEST(Utility, WalksPathsPastMissingSteps) {
    engine::Node* root = engine::Node::Create("root");
    engine::Node* a = engine::Node::Create("a", root);
    engine::Node* b = engine::Node::Create("b", a);
    EXPECT_EQ(Utility::GameObj::FindByPath(root, "a/missing/b"), b);
    EXPECT_EQ(Utility::GameObj::FindByPath(root, "a/missing"), a);
    EXPECT_EQ(Utility::GameObj::FindByPath(nullptr, "a"), nullptr);
    EXPECT_EQ(Utility::GameObj::Find(root, "b"), b);
    engine::Scene::Clear();
}

TEST(StringHelper, ReadsHexadecimalOnly) {
    EXPECT_EQ(StringHelper::HexToBytes("0aFF"), (std::vector<uint8_t>{10, 255}));
    EXPECT_THROW(StringHelper::HexToBytes("abc"), std::invalid_argument);
    EXPECT_THROW(StringHelper::HexToBytes("0x"), std::invalid_argument);
    EXPECT_EQ(StringHelper::ListToString(std::vector{1, 2, 3}), "1,2,3,");
}
