// Opens tips of equipment, gems and maps, to look at without a server.
#include "features/equipment/tips/ComparisonWnd.h"
#include "features/equipment/tips/EquipMentWnd_Inherit.h"
#include "features/equipment/tips/TipsEquipWnd.h"
#include "features/equipment/tips/TipsGemWnd.h"
#include "features/equipment/tips/TipsTreasureWnd.h"
#include "features/equipment/tips/Tips_EquipWnd.h"
#include "features/inventory/BagController.h"
#include "framework/Records.h"
#include "protocol/Bag.h"
#include "protocol/ItemSysCount.h"
#include "protocol/Items.h"
#include "tables/catalogue/Equipment.h"
#include "ui/framework/WindowPreview.h"
#include "ui/tips/SampleTouch.h"

namespace VurHotfixRunTime {

namespace {

constexpr int kHat = 2;  // part of the body

std::shared_ptr<ItemData> Piece(int id, int quality, int level) {
    auto slot = std::make_shared<Msg::Slot>();
    slot->Count = 1;
    slot->Item = std::make_shared<Msg::Item>();
    slot->Item->ItemId = id;
    auto& data = *(slot->Item->EquipData = std::make_shared<Msg::EquipData>());
    data.Quality = quality;
    data.Slv = level;
    data.FightVal = data.InitFv = 1240;
    if (const auto* row = EquipBaseNewManager::instance().Find(id, quality)) {
        for (const auto& one : row->basisAttribute.data) {
            Msg::EquipAttr& line = Records::Add(data.BaseAttr);
            line.Id = one.Id;
            line.Value = one.LastNum;
            line.Tag = one.Type;
        }
    }
    for (const auto& [attribute, value] : {std::pair(5, 320), {0, 450}, {8, 500}}) {
        Msg::EquipAttr& line = Records::Add(data.ExtraAttr);
        line.Id = attribute;
        line.Value = value;
        line.Tag = 1;
    }
    for (const int gem : {111023, 0}) {
        Msg::GemInfo& socket = Records::Add(data.GemInfo);
        socket.GemType = 1;
        socket.GemId = gem;
    }
    auto piece = ItemData::Spawn();
    piece->Init(std::shared_ptr<const Msg::Slot>(slot));
    return piece;
}

std::shared_ptr<ItemData> Worn() { return Game::Get<BagController>().GetRoleEquipData(kHat); }

const SampleWindow<Tips_EquipWnd> sEquip{[] {
    EquipCompared compared;
    compared.comparedData = Worn();
    compared.putOn = compared.sell = compared.forging = [] {};
    TipsHelper::ShowEquipTips(SampleTouch({420, 160}), Piece(202300, 6, 0), OpenBuildingType::Bag, std::move(compared));
}};
const SampleWindow<TipsEquipWnd> sEquipApart{
    [] { Game::WindowsMgr().ShowWindow<TipsEquipWnd>(Piece(202300, 4, 3), OpenBuildingType::Bag, SampleTouch()); }};
const SampleWindow<TipsEquipComparedWnd> sEquipAlone{[] {
    Game::WindowsMgr().ShowWindow<TipsEquipComparedWnd>(Piece(202300, 4, 3), OpenBuildingType::Role, SampleTouch());
}};
const SampleWindow<ComparisonWnd> sComparison{
    [] { Game::WindowsMgr().ShowWindow<ComparisonWnd>(Piece(202300, 4, 0)); }};
const SampleWindow<EquipMentWnd_Inherit> sInherit{[] {
    Game::WindowsMgr().ShowWindow<EquipMentWnd_Inherit>(Piece(202300, 3, 12), Piece(202300, 4, 0),
                                                        std::function<void(bool)>());
}};
const SampleWindow<TipsGemWnd> sGem{[] {
    auto gem = ItemData::Spawn();
    gem->Init(111023, 7);
    TipsHelper::ShowGemMixTips(SampleTouch(), gem, OpenBuildingType::Equip);
}};
const SampleWindow<TipsTreasureWnd> sMap{[] {
    constexpr int kMap = 116002;
    auto slot = std::make_shared<Msg::SysItemSlot>();
    slot->Count = 1;
    slot->Item = std::make_shared<Msg::Item>();
    slot->Item->ItemId = kMap;
    auto& data = *(slot->Item->TreasureData = std::make_shared<Msg::TreasureData>());
    data.Quality = 3;
    data.Lv = 4;
    data.Tag = 1;
    auto map = ItemData::Spawn();
    map->Init(std::shared_ptr<const Msg::SysItemSlot>(slot));
    TipsHelper::ShowTreasureTips(SampleTouch({300, -120}), map, OpenBuildingType::Infinite);
}};

}  // namespace

}  // namespace VurHotfixRunTime
