// What a hero can do and which dresses he has, to look at his pages without a server.
#include "features/character/ClothingPart.h"
#include "features/character/RoleAttriWnd.h"
#include "features/character/RoleEquipWnd.h"
#include "framework/ReceiveCommand.h"
#include "framework/Records.h"
#include "protocol/CreateRoleCommands.h"
#include "protocol/SkinCommands.h"
#include "protocol/Units.h"
#include "tables/catalogue/Characters.h"
#include "ui/framework/WindowPreview.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

void TellAttributes() {
    ReceiveCommand<L2C_NotifyModifyCharacterDataCommand>([](auto& notice) {
        notice.MdfFlag = Msg::EMdfCharDataFlag::UnitAttr;
        notice.Data = std::make_shared<Msg::CharacterData>();
        auto attributes = std::make_shared<Msg::UnitAttr>();
        attributes->Hp = 1860;
        attributes->MaxHp = 2140;
        attributes->Satiation = 48;
        attributes->MaxSatiation = 100;
        attributes->Pressure = 35;
        attributes->MinAttack = 186;
        attributes->MaxAttack = 241;
        attributes->Defense = 96;
        attributes->Agility = 31;
        attributes->Precision = 128;
        attributes->Crit = 1550;
        attributes->CiritResist = 800;
        attributes->Dodge = 27;
        attributes->Penetration = 14;
        attributes->StunResist = attributes->IllResist = attributes->BleedResist = 2400;
        attributes->CorrosionResist = attributes->DebuffResist = attributes->TrapResist = 1900;
        attributes->DeadlyResist = 6500;
        notice.Data->UnitAttr = std::move(attributes);
    });
}

void TellSkins() {
    ReceiveCommand<L2C_SkinInfoCommand>([](auto& reply) {
        for (const ::SkinBase& row : SkinBaseManager::instance().Rows()) {
            Msg::SkinInfo& skin = Records::Add(reply.SkinInfo);
            skin.TmpId = row.id;
            skin.State = row.skinId == 0 ? 2 : 0;
        }
    });
}

// The pages stand in the character's window.
template <class Page>
struct SamplePage {
    explicit SamplePage(int tab, void (*shown)() = nullptr) {
        AddSampleWindow(typeid(Page), [=] {
            WindowBase* window = OpenWindow("PackWnd", tab, int64_t{0});
            if (shown)
                window->SetShowHandle([shown](WindowBase& pack) {
                    if (WindowBase* page = pack.GetChildWndByName(ShortName(typeid(Page))))
                        page->IsVisible() ? shown() : page->SetShowHandle([shown](WindowBase&) { shown(); });
                });
            return window;
        });
    }
};
const SamplePage<RoleEquipWnd> sEquip{1};
const SamplePage<RoleAttriWnd> sAttributes{0, TellAttributes};
const SamplePage<ClothingPart> sClothing{4, TellSkins};

}  // namespace

}  // namespace VurHotfixRunTime
