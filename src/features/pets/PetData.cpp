/*
 * Joins a pet's table row with the server's record and answers questions about the pet from both.
 * InitData swaps the record and looks up the rows of the current and the next star and level,
 * while the getters fall back to starting values as long as there is no record. The free functions
 * at the end need only ids or a table row, so they work without a PetData object.
 */
#include "features/pets/PetData.h"

#include "protocol/Pet.h"
#include "tables/catalogue/Pets.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

PetData::PetData(const ::PetBase& row) : PetBase(&row) { InitData(nullptr); }

void PetData::InitData(std::shared_ptr<const Msg::PetData> data) {
    // The record must be in place first: Star() and Lv() read it, and the four lookups below
    // depend on them.
    m_PetData = std::move(data);
    const auto& stars = PetStartBaseManager::instance();
    const auto& levels = PetAttributeBaseManager::instance();
    PetStartBase = stars.Find(PetID(), Star());
    NextPetStartBase = stars.Find(PetID(), Star() + 1);
    PetAttributeBase = levels.Find(PetID(), Lv());
    NextPetAttributeBase = levels.Find(PetID(), Lv() + 1);
}

int64_t PetData::Pid() const { return m_PetData ? m_PetData->Pid : 0; }
int PetData::PetID() const { return PetBase->id; }
int PetData::Lv() const { return m_PetData ? m_PetData->Level : 1; }
int PetData::Exp() const { return m_PetData ? m_PetData->Exp : 0; }
int PetData::Phase() const { return m_PetData ? m_PetData->IconIdx : 0; }
int PetData::Star() const { return m_PetData ? m_PetData->Star : PetBase->initStar; }
int PetData::Loyalty() const { return m_PetData ? m_PetData->Loyalty : 0; }
int PetData::LoyaltyLv() const { return m_PetData ? m_PetData->LoyaltyIdx : 0; }
int PetData::DayLoyalty() const { return m_PetData ? m_PetData->DayLoyalty : 0; }
bool PetData::IsBreak() const { return m_PetData && m_PetData->IsBreak; }
const std::string& PetData::PetName() const { return PetBase->PetName; }

std::optional<PetData::Evolution> PetData::NextPhase() const {
    const auto& phases = PetBase->evolve.conditions;
    // Entry 0 belongs to the starting phase and is never a goal. With three conditions, phase 0
    // looks at entry 1, and phase 2 looks for entry 3 and gets nothing.
    const auto next = static_cast<size_t>(std::max(Phase(), 0)) + 1;
    if (next >= phases.size()) return std::nullopt;
    const auto& [level, star] = std::pair(phases[next].Lv, phases[next].Star);
    return Evolution{level, star, Lv() >= level, Star() >= star};
}

std::string PetIcon(const ::PetBase& row, int phase) {
    const auto& icons = row.PetIcons.Icon;
    // A phase beyond the list keeps the last portrait: with 3 icons, phase 5 gives icon 2. The
    // empty list is handled first because size() - 1 would wrap around.
    return icons.empty() ? "" : icons[std::min(static_cast<size_t>(std::max(phase, 0)), icons.size() - 1)];
}

const ::PetStartBase* StarSkillOf(int petId, int star) {
    // Climbs star by star past rows without a halo. The first star missing from the table ends the
    // search, even if higher ones exist.
    const auto* row = PetStartBaseManager::instance().Find(petId, star);
    while (row && row->StarHalo.Halo.Datas.empty()) row = PetStartBaseManager::instance().Find(petId, ++star);
    return row;
}

std::string LoyaltyBonus(int petId, int level, int loyaltyIdx) {
    constexpr int kBonus = 13513;
    if (loyaltyIdx == 0) return "";
    const auto* row = PetBaseManager::instance().Find(petId);
    const auto* talent = PetAttributeBaseManager::instance().Find(petId, level);
    const float first = talent && !talent->TalentHalo.Datas.empty()
                            ? static_cast<float>(talent->TalentHalo.Datas.front().AttriNum)
                            : 0.0f;
    // Stages add up, from stage 0 to the reached one. A talent of 500 with the numbers 0, 100 and
    // 300 at stage 2 gives 500 * 400 * 0.000001 = 0.2.
    float sum = 0;
    for (int stage = 0; row && stage <= loyaltyIdx && stage < std::ssize(row->loyaltyAttr.number); ++stage)
        sum += static_cast<float>(row->loyaltyAttr.number[static_cast<size_t>(stage)]);
    return CommonHelper::Format(kBonus, first * sum * 0.000001f);
}

}  // namespace VurHotfixRunTime
