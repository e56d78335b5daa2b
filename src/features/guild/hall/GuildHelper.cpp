#include "features/guild/hall/GuildHelper.h"

#include "engine/Format.h"
#include "engine/Node.h"
#include "engine/ui/Controls.h"
#include "protocol/Guild.h"
#include "rules/Rules.h"
#include "rules/Split.h"
#include "tables/catalogue/Guild.h"
#include "ui/shared/CommonHelper.h"
#include "ui/widgets/Show.h"

namespace VurHotfixRunTime::GuildHelper {

namespace {

constexpr int kBigFlags = 77, kSmallFlags = 78;  // rows of MessyBase

std::vector<std::string> Names(int messyId) {
    const std::string list = CommonHelper::GetMessyBase(messyId);
    const auto names = Split(list, ',');
    return std::vector<std::string>(names.begin(), names.end());
}

std::string At(const std::vector<std::string>& names, int logo) {
    return logo < 0 || logo >= std::ssize(names) ? "" : names[static_cast<size_t>(logo)];
}

}  // namespace

std::vector<std::string> GuildSmallIcon() { return Names(kSmallFlags); }
std::vector<std::string> GuildBigIcon() { return Names(kBigFlags); }
std::string GuildSmallIcon(int logo) { return At(GuildSmallIcon(), logo); }
std::string GuildBigIcon(int logo) { return At(GuildBigIcon(), logo); }

std::string MemberCount(const Msg::GuildMsg& guild) {
    const auto* level = GuildBaseManager::instance().Find(guild.GuildLevel);
    return engine::Format("{0}/{1}", guild.MemberNum, level ? level->memberSize : guild.MemberNum);
}

void ShowExperience(engine::Node* bar, const Msg::GuildMsg& guild) {
    constexpr int kHighest = 355;  // id of a text
    const auto& levels = GuildBaseManager::instance();
    const auto* level = levels.Find(guild.GuildLevel);
    auto* slider = bar->Get<engine::Slider>();
    auto* text = bar->Find<engine::Text>("Text");
    if (!level || levels.Find(guild.GuildLevel + 1))
        return ShowRatio(slider, guild.GuildCurExp, level ? level->nextLvExp : 0, text);
    ShowRatio(slider, 1, 1);
    text->SetText(CommonHelper::GetTranslate(kHighest));
}

std::string GetGuildJob(Msg::GuildPosition position) {
    constexpr int kNormal = 223;  // id of the lowest office's name; the next ids name the higher offices
    const int place = static_cast<int>(position);
    const bool isKnown = place >= 0 && position <= Msg::GuildPosition::GuildPresident;
    return isKnown ? CommonHelper::GetTranslate(kNormal + place) : "";
}

std::string GetGuildSkillDes(int SkillID, int Level) {
    const auto* row = GuildSkillBaseManager::instance().Find(SkillID, Level);
    return row ? engine::Format(row->desc, Rules::Percent(row->attri.Num)) : "";
}

}  // namespace VurHotfixRunTime::GuildHelper
