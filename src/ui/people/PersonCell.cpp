/*
 * Fills a cell's texts directly but keeps the portrait's name and the online state in a component
 * on the cell. The static Show writes both into that component and draws the portrait; enabling
 * the cell draws it again from the same two values.
 */
#include "ui/people/PersonCell.h"

#include "engine/Node.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/TextLayout.h"
#include "protocol/Units.h"
#include "tables/catalogue/Characters.h"
#include "ui/shared/CommonHelper.h"
#include "ui/widgets/UIHelper.h"

namespace VurHotfixRunTime {

// Without this extra record the top grade stays 0 and the heir flag false.
void PersonInfo::Take(const Msg::NorAttr* more) {
    if (!more) return;
    topGrade = static_cast<int>(more->TopGrade);
    isHeir = more->TransferCount != 0;
}

void PersonCell::Show(engine::Node* cell, const PersonInfo& person) { Show(cell, person, &SkinBase::friendIcon); }

// The member pointer chooses which picture name of the skin is used, so other portraits need no
// second version of this method.
void PersonCell::Show(engine::Node* cell, const PersonInfo& person, Portrait portrait) {
    constexpr int kOnline = 97, kOffline = 625;  // texts' ids
    if (!cell) return;
    const auto write = [cell](const char* name, const std::string& words) {
        if (auto* text = cell->Find<engine::Text>(name)) text->SetText(words);
    };
    write("NameText", engine::PlainWords(person.name));
    write("StatusText", CommonHelper::GetTranslate(person.isOnline ? kOnline : kOffline));
    if (person.level < 1 && person.topGrade < 1)  // the level is not known
        write("LevelText", "");
    else if (auto* level = cell->Find<engine::Text>("LevelText"))
        Features::ShowLevel(level, person.level, person.topGrade);
    if (engine::Node* heir = cell->Find("Inheritor_Bg")) heir->SetActive(person.isHeir);

    const SkinBase* skin = SkinOf(person.role, static_cast<uint32_t>(person.skin));
    // A reused cell keeps its component, so a new person overwrites the old values.
    auto* shown = cell->GetOrAdd<PersonCell>();
    shown->mPortrait = skin ? skin->*portrait : "";
    shown->mIsOnline = person.isOnline;
    shown->ShowPortrait();
}

// OnDisable released the icon, so it has to be loaded again here.
void PersonCell::OnEnable() { ShowPortrait(); }

void PersonCell::ShowPortrait() {
    auto* image = node()->Find<engine::Image>("JobBg");
    if (!image) return;
    SetIcon(image, EIconType::Unit, mPortrait);
    UIHelper::GreyImage(image, !mIsOnline);
}

}  // namespace VurHotfixRunTime
