#include "battle/hud/pages/FightMainWnd_Bag.h"

#include "battle/dungeon/camp/PveCampController.h"
#include "battle/fight/FightingController.h"
#include "battle/hud/FightMainWndEvents.h"
#include "features/character/CharacterDataController.h"
#include "features/inventory/BagController.h"
#include "features/inventory/BagWndEvent.h"
#include "protocol/Bag.h"
#include "rules/StateKind.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Skills.h"
#include "ui/Window.h"
#include "ui/tips/TipsHelper.h"
#include "world/units/UnitBuffComponent.h"
#include "world/units/UnitKinds.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<FightMainWnd_Bag, WindowBase>();

// Returns whether an item helps the player's own character now: between fights a touch uses it at once.
static bool HelpsNow(const ItemBase& item) {
    const Unit* self = LocalPlayer::sCurrent;
    const UnitBuffComponent* buffs = self ? self->BuffComponent() : nullptr;
    if (!buffs) return true;
    const Msg::UnitAttr& now = self->UnitAttrib();
    const auto helps = [&](int id) {
        const BuffBase* row = BuffBaseManager::instance().Find(id);
        switch (row ? row->Type : 0) {
            case StateKind::Heal: return now.Hp < now.MaxHp;
            case StateKind::Relief: return now.Pressure > 0;
            case StateKind::Meal: return now.Satiation < now.MaxSatiation;
            case StateKind::Cleanse:
                return std::ranges::any_of(row->Numerical.numerical,
                                           [&](int wound) { return buffs->IsExistBuffByType(wound); });
            default: return true;
        }
    };
    return std::ranges::any_of(item.buffid.data,
                               [&](const auto& group) { return std::ranges::any_of(group.ID, helps); });
}

void FightMainWnd_Bag::AfterInit() {
    mItemElemTool = UIGridTool(Find("Content"), Find("Item"));
    mItemBox.clear();
}

void FightMainWnd_Bag::AfterShow() {
    Listen<BagWndEvent::BagUpdateData>(&FightMainWnd_Bag::Refresh);
    Listen<BagWndEvent::BagData>(&FightMainWnd_Bag::Refresh);
    Refresh();
}

// Fills a cell for each slot of the pack.
void FightMainWnd_Bag::Refresh() {
    const auto& bags = Game::Get<BagController>();
    const auto pack = bags.GetBag(Msg::BagTag::Pack);
    mItemElemTool.GenerateElem(pack ? pack->CurSize : 0);
    for (int slot = 0; slot < mItemElemTool.Count(); ++slot) {
        engine::Node* cell = mItemElemTool.Get(slot);
        if (slot == std::ssize(mItemBox)) mItemBox.emplace_back(std::make_unique<ItemBox>())->InitElem(cell);
        const auto& box = mItemBox[static_cast<size_t>(slot)];
        const auto item = bags.GetBagItem(Msg::BagTag::Pack, slot);
        if (item) {
            box->RefreshByData(item);
            RegisterEventClick(cell, [this, cell, item] { ClickItem(cell, item); });
            OnHold(cell, 0.4f, [=] { TipsHelper::ShowItemTips(cell, item, OpenBuildingType::Store); });
        } else {
            box->Clear();
            RegisterEventClick(cell, [] {});
            OnHold(cell, 0, {});
        }
    }
}

void FightMainWnd_Bag::ClickItem(engine::Node* cell, const std::shared_ptr<ItemData>& item) {
    constexpr int kOnlyTheHero = 707;
    const auto type = static_cast<ItemMainType>(item->MainType());
    const bool isForSomebody = type == ItemMainType::Nourriture || type == ItemMainType::Fournitures;
    if (!isForSomebody || item->ItemBase->buffid.data.empty()) return TipsHelper::ShowTips(cell, item);
    const auto& fighting = Game::Get<FightingController>();
    const bool isOnTheWay = !fighting.Fight() && !Game::Get<PveCampController>().IsCamping;
    if (isOnTheWay && !HelpsNow(*item->ItemBase)) return TipsHelper::ShowTips(cell, item);
    if (fighting.Fight() && fighting.mCurRole != Game::Get<CharacterDataController>().UUID())
        return TipsWnd::ShowText(kOnlyTheHero);
    Game::EventMgr().FireNow(FightMainBagWndEvent::SelectItemEvent{item->Index});
}

}  // namespace VurHotfixRunTime
