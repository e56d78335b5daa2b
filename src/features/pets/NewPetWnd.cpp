#include "features/pets/NewPetWnd.h"

#include "features/pets/PetData.h"
#include "protocol/Pet.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Pets.h"
#include "ui/Window.h"
#include "ui/pictures/WndPlayEffectComponent.h"
#include "ui/tips/TipsHelper.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<NewPetWnd, WindowBase>();

constexpr int kAppears = 8;    // id of an effect
constexpr float kLooking = 2;  // seconds before the next pet can be shown

// Returns the pet that an item stands for, or null.
const ::PetBase* PetOf(const ItemData& item) {
    return item.ItemBase ? PetBaseManager::instance().Find(std::atoi(item.ItemBase->num.c_str())) : nullptr;
}

}  // namespace

void NewPetWnd::AfterInit() {
    mItems = ItemBoxes(Find("PetContent"), Find("PetItem"));
    WndPlayEffect = AddComponent<WndPlayEffectComponent>();
    RegisterEventClick("Bg", [this] { OnSkipOrClose(); });
}

void NewPetWnd::AfterShow() {
    m_CurrentIndex = 0;
    ShowItems();
    RefreshPetModle();
}

void NewPetWnd::ShowItems() {
    std::vector<std::shared_ptr<ItemData>> items;
    for (const auto& one : m_PetCall->Oitem) items.emplace_back(ItemData::Spawn())->Init(one);
    mNewPets.clear();
    std::map<const ItemData*, const ::PetBase*> pets;
    for (const int place : m_PetCall->NewPetTag) {
        if (place < 0 || place >= std::ssize(items)) continue;
        const ItemData& item = *items[static_cast<size_t>(place)];
        const ::PetBase* pet = PetOf(item);
        if (!pet) continue;
        mNewPets.push_back(pet->id);
        pets[&item] = pet;
    }
    mItems.OnClick([this, pets](ItemBox& box, int) {
        if (pets.contains(box.ItemData.get())) return OnSkipOrClose();  // a new pet has no tip to show
        TipsHelper::ShowTips(box.ItemGo, box.ItemData);
    });
    mItems.Show(items);
    for (int cell = 0; cell < mItems.Count(); ++cell) {
        ItemBox& box = *mItems.Get(cell);
        const auto pet = pets.find(box.ItemData.get());
        const bool isNew = pet != pets.end();
        box.Mark(EItemMark::New, isNew);
        if (!isNew) continue;
        box.SetIcon(box.Icon, EIconType::Unit, PetIcon(*pet->second, 0));
        box.SetNumText("");
    }
}

void NewPetWnd::RefreshPetModle() {
    if (m_PetAnimation) DestroyPet(std::exchange(m_PetAnimation, nullptr));
    const bool isPet = m_CurrentIndex < mNewPets.size();
    SetActive("Pet", isPet);
    SetActive("All", !isPet);
    if (!isPet) return WndPlayEffect->ClearAllEffect();
    const int pet = mNewPets[m_CurrentIndex++];
    m_DeltaTime = 0;
    m_PetAnimation = CreatePet(pet, 0, Find("PetScaler"));
    SetText("PetName", PetBaseManager::instance().Find(pet)->PetName);
    WndPlayEffect->PlayEffect(kAppears, Find("EffectRoot"));
}

void NewPetWnd::Update(float deltaTime) { m_DeltaTime += deltaTime; }

void NewPetWnd::OnSkipOrClose() {
    if (Find("All")->ActiveSelf()) return Close();
    if (m_DeltaTime >= kLooking) RefreshPetModle();
}

void NewPetWnd::BeforeClose() {
    WindowExtendCreateUnit::BeforeClose();
    m_PetAnimation = nullptr;
    mItems.Clear();
}

}  // namespace VurHotfixRunTime
