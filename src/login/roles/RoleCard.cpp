#include "login/roles/RoleCard.h"

#include "engine/Format.h"
#include "engine/Node.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/TextLayout.h"
#include "protocol/CreateRole.h"
#include "protocol/Units.h"
#include "tables/catalogue/Characters.h"
#include "ui/pictures/IconOwner.h"

namespace VurHotfixRunTime {

void ShowRole(engine::Node* card, const Msg::CreatedRoleInfo& role, IconOwner& icons) {
    const auto* skin = SkinOf(static_cast<int>(role.UnitId), role.SkinId);
    icons.SetIcon(card->Find<engine::Image>("Avatar"), EIconType::Unit, skin ? skin->icon : "");
    card->Find<engine::Text>("NameText")->SetText(engine::PlainWords(role.Name));
    card->Find<engine::Text>("LevelText")->SetText(engine::Format("Lv{0}", role.Level));
    const uint32_t topGrade = role.NorAttr ? role.NorAttr->TopGrade : 0;
    auto* topGradeText = card->Find<engine::Text>("TopGradeText");
    topGradeText->SetText(engine::Format("+{0}", topGrade));
    topGradeText->node()->SetActive(topGrade != 0);
}

bool IsTransferred(const Msg::CreatedRoleInfo& role) { return role.NorAttr && role.NorAttr->TransferCount != 0; }

}  // namespace VurHotfixRunTime
