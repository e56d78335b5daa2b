#include "ui/widgets/UIHelper.h"

#include "engine/Format.h"
#include "engine/ui/Graphic.h"
#include "rules/Rules.h"

namespace VurHotfixRunTime {

void UIHelper::GreyImage(engine::Image* image, bool grey) {
    if (image) image->material = grey ? engine::Material::Grey : engine::Material::Default;
}

void UIHelper::Fill(int level, float fraction, engine::Image* fill, engine::Text* levelText,
                    engine::Text* percentText) {
    if (levelText) levelText->SetText(engine::Format("+{0}", level));
    if (fill) fill->SetFillAmount(fraction);
    if (percentText) percentText->SetText(Rules::WholePercent(fraction));
}

void UIHelper::Reset(engine::Image* fill, engine::Text* levelText) {
    if (fill) fill->SetFillAmount(0);
    if (levelText) levelText->SetText({});
}

}  // namespace VurHotfixRunTime
