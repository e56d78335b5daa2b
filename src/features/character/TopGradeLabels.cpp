// Writes levels: ordinary ones in the colour of the text around them, those of the top grade in gold.
#include "engine/Format.h"
#include "engine/ui/Graphic.h"
#include "features/character/CharacterDataController.h"
#include "features/character/TopGradeController.h"
#include "features/character/TransferController.h"
#include "framework/Game.h"
#include "rules/Player.h"
#include "rules/Rules.h"
#include "tables/catalogue/Characters.h"
#include "ui/people/PersonCell.h"
#include "ui/shared/CommonHelper.h"
#include "ui/widgets/Show.h"

namespace VurHotfixRunTime {

namespace {
constexpr engine::Color kLevel{201 / 255.0f, 195 / 255.0f, 172 / 255.0f, 1}, kTopGrade{1, 0.84f, 0.45f, 1};

const Provides sTopGrade(Features::PlayerTopGrade, [] {
    const auto& grades = Game::Get<TopGradeController>();
    return grades.IsTopGrade() ? grades.Lv : 0;
});
const Provides sLevel(Features::ShowLevel, [](engine::Text* text, int level, int topGrade) {
    TopGradeController::RefreshTextFont(text, level, topGrade, true);
});
}  // namespace

bool TopGradeController::IsTopGrade() const {
    return Lv >= 1 && Game::Get<CharacterDataController>().Level() >= Game::Get<TransferController>().mLimitLv;
}

void TopGradeController::RefreshTextFont(engine::Text* text, bool label, const std::string& addStr) const {
    RefreshTextFont(text, Game::Get<CharacterDataController>().Level(), IsTopGrade() ? Lv : 0, label, addStr);
}

void TopGradeController::RefreshTextFont(engine::Text* text, int lv, int topGrade, bool label,
                                         const std::string& addStr) {
    if (!text) return;
    text->bold = topGrade != 0;
    text->color = topGrade ? kTopGrade : kLevel;
    text->SetText(topGrade ? addStr + (label ? "+" : "") + std::to_string(topGrade)
                           : (label ? "Lv" : "") + std::to_string(lv));
}

// Returns the progress to the next level, 0 to 1; from the highest level on, the progress of the top grade.
float TopGradeController::LevelPercent() const {
    const auto& character = Game::Get<CharacterDataController>();
    if (IsTopGrade() || character.Level() == Game::Get<TransferController>().mLimitLv) return ExpPercent();
    const PlayerAttributeBase* level = character.PlayerAttrBase();
    return level && level->Exp > 0 ? static_cast<float>(character.Exp()) / static_cast<float>(level->Exp) : 0;
}

std::string TopGradeController::RefreshFill(engine::Image* normalFill, engine::Image* topFill) const {
    return RefreshFill(normalFill, topFill, IsTopGrade(), LevelPercent());
}

std::string TopGradeController::RefreshFill(engine::Image* normalFill, engine::Image* topFill, bool topGrade,
                                            float percent) const {
    ShowRatio(normalFill, topGrade ? 0 : percent, 1);
    ShowRatio(topFill, topGrade ? percent : 0, 1);
    if (topGrade && Lv >= MaxLv) return CommonHelper::GetTranslate(355);
    return Rules::WholePercent(percent);
}

}  // namespace VurHotfixRunTime
