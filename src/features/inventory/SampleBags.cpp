// Fills a hero's bags with sample items, to look at their windows without a server.
#include "features/inventory/PackBagWnd.h"
#include "features/inventory/PackDebrisWnd.h"
#include "features/inventory/PackWareHouseWnd.h"
#include "features/inventory/PackWnd.h"
#include "framework/Records.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/BagCommands.h"
#include "protocol/ItemSysCountCommands.h"
#include "protocol/Items.h"
#include "tables/catalogue/Equipment.h"
#include "tables/catalogue/Items.h"
#include "ui/framework/WindowPreview.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

using Msg::BagTag;

namespace {

void Put(std::vector<std::shared_ptr<Msg::Slot>>& slots, int id, int count, int quality = -1) {
    Msg::Slot& slot = Records::Add(slots);
    slot.Index = static_cast<int>(slots.size()) - 1;
    slot.Count = count;
    slot.Item = std::make_shared<Msg::Item>();
    slot.Item->ItemId = id;
    if (quality < 0) return;
    slot.Item->EquipData = std::make_shared<Msg::EquipData>();
    slot.Item->EquipData->Quality = quality;
    slot.Item->EquipData->Slv = quality;
    slot.Item->EquipData->FightVal = slot.Item->EquipData->InitFv = 100 * (quality + 1);
    slot.Item->EquipData->IsOld = quality % 2 == 0;
    const auto* row = EquipBaseNewManager::instance().Find(id, quality);
    for (const auto& one : row ? row->basisAttribute.data : decltype(row->basisAttribute.data)()) {
        Msg::EquipAttr& attribute = Records::Add(slot.Item->EquipData->BaseAttr);
        attribute.Id = one.Id;
        attribute.Value = one.FrontNum;
        attribute.NextValue = one.LastNum;
        attribute.Tag = one.Type;
    }
    for (int socket = 0; socket < quality - 1; ++socket)
        Records::Add(slot.Item->EquipData->GemInfo).GemType = socket + 1;
}

void PutOrnament(std::vector<std::shared_ptr<Msg::Slot>>& slots, int id, int quality) {
    Put(slots, id, 1, quality);
    slots.back()->Item->EquipData->GemInfo.clear();
    auto& ornament = slots.back()->Item->OrnamentData = std::make_shared<Msg::OrnamentData>();
    ornament->NameId = 4 * quality;
    ornament->Exp = 70 * quality;
    constexpr int kLines[][3]{{0, 83, 0}, {2, 12, 0}, {3, 17, 0}, {5, 164, 1}, {8, 9, 0}};
    for (const auto& [type, value, isRate] : kLines) {
        Msg::EquipAttr& line = Records::Add(ornament->OAttr);
        line.Id = type;
        line.Value = value;
        line.NextValue = value + value / 10 + 1;
        line.Tag = isRate;
    }
}

const SampleData sBags{[] {
    const auto say = [](BagTag tag, int size,
                        const std::function<void(std::vector<std::shared_ptr<Msg::Slot>>&)>& fill) {
        ReceiveCommand<C2L_RspBagCommand>([&](auto& reply) {
            reply.BagTag = tag;
            reply.Bag = std::make_shared<Msg::Bag>();
            reply.Bag->CurSize = size;
            fill(reply.Bag->Info);
        });
    };
    say(BagTag::Box, 60, [](auto& slots) {
        for (const int id :
             {114001, 102002, 102003, 102011, 104001, 105001, 106001, 106101, 107002, 109001, 115001, 120001})
            Put(slots, id, 12);
        for (const auto& piece : EquipBaseNewManager::instance().Rows())
            if (slots.size() < 34 && piece.quality == static_cast<int>(slots.size() % 5))
                Put(slots, piece.id, 1, piece.quality);
        slots.back()->Item->IsLock = true;
        PutOrnament(slots, 220702, 2);
        PutOrnament(slots, 220803, 4);
        Put(slots, 109002, 40);
        Put(slots, 109011, 7);
    });
    say(BagTag::Pack, 20, [](auto& slots) {
        for (const int id : {106101, 107001, 107002, 107004}) Put(slots, id, 5);
    });
    say(BagTag::Gharry, 20, [](auto& slots) {
        for (const int id : {115001, 109001, 106001}) Put(slots, id, 3);
    });
    say(BagTag::Equipbar, 10, [](auto& slots) {
        for (const int id : {201301, 202300, 203300, 206300}) Put(slots, id, 1, 3);
        PutOrnament(slots, 220701, 3);
    });
    ReceiveCommand<L2C_RspItemSysCount>([](auto& reply) {
        for (const auto& [id, count] : {std::pair(132001, 30), {132002, 12}, {133001, 15}, {135150, 4}}) {
            Msg::ItemSysCount& one = Records::Add(reply.ItemCount);
            one.ItemId = id;
            one.Count = count;
        }
    });
}};

// Shows the pages inside the character's window.
const SampleWindow<PackWareHouseWnd> sBox{[] { return OpenWindow("PackWnd", int{PackWnd::Bag}, 0); }};
const SampleWindow<PackDebrisWnd> sDebris{[] { return OpenWindow("PackWnd", int{PackWnd::Debris}, 0); }};
const SampleWindow<PackBagWnd> sSupplies{[] { return OpenWindow("PackWnd", int{PackWnd::Supplies}, 0); }};

}  // namespace

}  // namespace VurHotfixRunTime
