#include "features/pets/AuraSkill.h"

#include "engine/ui/Graphic.h"
#include "features/pets/PetData.h"
#include "startup/basics/Utility.h"
#include "tables/catalogue/Pets.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

namespace {

constexpr int kSkill = 350, kOpensAtStar = 782, kTopStar = 30019, kTopLevel = 30035;  // ids of texts

template <class Row>
std::string Words(const Row& row) {
    return CommonHelper::Format(kSkill, row.skillName, row.skillDes);
}

}  // namespace

void AuraSkill::ShowRow(const char* row, const std::string& result, const std::string& unlock) {
    engine::Node* line = m_ItemGo ? m_ItemGo->Find(row) : nullptr;
    if (auto* text = Utility::GameObj::Find<engine::Text>(line, "Result")) text->SetText(result);
    if (auto* text = Utility::GameObj::Find<engine::Text>(line, "Unlock")) text->SetText(unlock);
}

void AuraSkill::RefreshByTalentSkill(const ::PetAttributeBase* now, const ::PetAttributeBase* next) {
    ShowRow("Now", now ? Words(*now) : "");
    ShowRow("Next", next ? Words(*next) : CommonHelper::GetTranslate(kTopLevel));
}

void AuraSkill::RefreshByStarSkill(const ::PetStartBase& star) {
    const ::PetStartBase* now = StarSkillOf(star.id, star.star);
    if (!now) return ShowRow("Now", ""), ShowRow("Next", CommonHelper::GetTranslate(kTopStar));
    ShowRow("Now", Words(*now), now->star > star.star ? CommonHelper::Format(kOpensAtStar, now->star) : "");
    if (const auto* next = PetStartBaseManager::instance().Find(star.id, now->star + 1))
        ShowRow("Next", Words(*next), CommonHelper::Format(kOpensAtStar, next->star));
    else
        ShowRow("Next", CommonHelper::GetTranslate(kTopStar));
}

}  // namespace VurHotfixRunTime
