#pragma once
#include "features/Bags.h"
#include "framework/Records.h"
#include "support/Seen.h"

// Attributes of a piece: each one's number and value.
using AttributeValues = std::vector<std::pair<int, int>>;
constexpr int kLife = 0, kDefence = 8;  // numbers of attributes

// Adds attributes, each of which the next level raises by 3.
inline void Fill(std::vector<std::shared_ptr<Msg::EquipAttr>>& lines, const AttributeValues& attributes) {
    for (const auto& [id, value] : attributes) {
        Msg::EquipAttr& line = Records::Add(lines);
        line.Id = id;
        line.Value = value;
        line.NextValue = value + 3;
    }
}
// Made and Ornament return pieces that were strengthened up to a level, as the server sends them. Each level adds 7 to
// their fight value of 100.
inline std::shared_ptr<Msg::Item> Made(int id, int quality, const AttributeValues& attributes, int level = 0) {
    auto item = Equipment(id, quality);
    item->EquipData->Slv = level;
    item->EquipData->InitFv = 100;
    item->EquipData->FightVal = 100 + 7 * level;
    Fill(item->EquipData->BaseAttr, attributes);
    return item;
}
inline std::shared_ptr<Msg::Item> Ornament(int id, int quality, const AttributeValues& attributes, int level = 0) {
    auto item = Made(id, quality, {}, level);
    item->OrnamentData = std::make_shared<Msg::OrnamentData>();
    item->OrnamentData->NameId = 1;  // "旧", which begins its name
    Fill(item->OrnamentData->OAttr, attributes);
    return item;
}

// Runs the game for a player of level 35. No guide covers his windows.
class EquipmentFixture : public BagFixture {
protected:
    void SetUp() override {
        BagFixture::SetUp();
        Enter(35, [](auto& character) { character.GuideFlag = -1; });
        Connect();
    }
    // Waits until a window that a click has opened shows this part and has grown to its full size.
    static void Await(std::string_view part) {
        EXPECT_TRUE(Until([part] { return Sees(part); })) << part;
        ComeToRest();
    }
};
