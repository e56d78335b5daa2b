#include "ui/pictures/WindowExtendCreateUnit.h"

#include "startup/log/Logger.h"
#include "tables/catalogue/Pets.h"
#include "tables/catalogue/Presentation.h"

namespace VurHotfixRunTime {

WindowModel* WindowExtendCreateUnit::CreateUnit(uint32_t unitId, engine::Node* parentGo, uint32_t skinId,
                                                ECreateUnitType createUnitType, const std::string& animationName) {
    if (!parentGo) {
        Logger::LogError("WindowExtendCreateUnit.CreateUnit parentGo is null!");
        return nullptr;
    }
    constexpr int kSkinShift = 28;  // the highest bits of a unit's id may hold its skin
    if (skinId == 0) skinId = unitId >> kSkinShift;
    unitId &= (1u << kSkinShift) - 1;

    float scale = 1;
    if (createUnitType == ECreateUnitType::CreateTeam)
        if (const auto* row = UnitUIScaleFactorBaseManager::instance().Find(unitId))
            scale = static_cast<float>(row->CreateTeam) / 100;
    parentGo->SetLocalScale({scale, scale, 1});

    const std::string skin = skinId ? "_" + std::to_string(skinId) : std::string();
    WindowModel* unit =
        mUnitList.emplace_back(std::make_unique<WindowModel>(std::to_string(unitId) + skin, parentGo)).get();
    unit->PlayAnimation(animationName);
    unit->SetOrder(Order() + UNIT_ORDER);
    unit->SetVisible(false);
    unit->WhenLoaded([this](WindowModel& loaded) { OnUnitAnimationLoaded(loaded); });
    return unit;
}

WindowModel* WindowExtendCreateUnit::CreatePet(int petId, int phase, engine::Node* parentGo) {
    if (!parentGo) {
        Logger::LogError("WindowExtendCreateUnit.CreatePet parentGo is null!");
        return nullptr;
    }
    const PetBase* row = PetBaseManager::instance().Find(petId);
    if (!row) {
        Logger::LogErrorFormat("can not find PetBaseManager ID={0}", petId);
        return nullptr;
    }
    WindowModel* pet = mPetList.emplace_back(std::make_unique<WindowModel>(row->model, parentGo)).get();
    const auto& idles = row->Idle.NatName;
    const size_t stage = phase >= 0 && static_cast<size_t>(phase) < idles.size() ? static_cast<size_t>(phase) : 0;
    if (!idles.empty()) pet->PlayAnimation(idles[stage]);
    pet->SetOrder(Order() + PET_ORDER);
    pet->SetVisible(false);
    pet->WhenLoaded([this](WindowModel& loaded) { OnPetAnimationLoaded(loaded); });
    return pet;
}

void WindowExtendCreateUnit::DestroyUnit(const WindowModel* unit) {
    std::erase_if(mUnitList, [unit](const auto& one) { return one.get() == unit; });
}

void WindowExtendCreateUnit::DestroyPet(const WindowModel* pet) {
    std::erase_if(mPetList, [pet](const auto& one) { return one.get() == pet; });
}

void WindowExtendCreateUnit::ReSortOrder() {
    WindowBase::ReSortOrder();
    for (const auto& unit : mUnitList) unit->SetOrder(Order() + UNIT_ORDER);
    for (const auto& pet : mPetList) pet->SetOrder(Order() + PET_ORDER);
}

void WindowExtendCreateUnit::BeforeClose() {
    WindowBase::BeforeClose();
    mPetList.clear();
    mUnitList.clear();
}

void WindowExtendCreateUnit::BeforeDestory() {
    mPetList.clear();
    mUnitList.clear();
    WindowBase::BeforeDestory();
}

}  // namespace VurHotfixRunTime
