#pragma once
#include "engine/Node.h"

struct PetAttributeBase;
struct PetStartBase;

namespace VurHotfixRunTime {

// Shows what a pet does for its master, now and after its next level or star: in the rows "Now" and "Next", which have
// the texts "Result" and "Unlock".
class AuraSkill {
public:
    void Use(engine::Node* panel) { m_ItemGo = panel; }
    void RefreshByTalentSkill(const ::PetAttributeBase* now, const ::PetAttributeBase* next);
    void RefreshByStarSkill(const ::PetStartBase& star);

private:
    void ShowRow(const char* row, const std::string& result, const std::string& unlock = {});
    engine::Ref<engine::Node> m_ItemGo;
};

}  // namespace VurHotfixRunTime
