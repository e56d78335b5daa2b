/*
 * Turns rows of the skill tables into the words a player reads, and lights marks on a picture of
 * the formation. GetSkillDes goes through the list of numbers that a description needs, asks
 * GetSkillNum for them one by one at the given level, and hands the strings to the text template
 * in list order. A missing row, an unknown kind of number or a position outside its list gives
 * empty text, so callers may ask for levels that do not exist.
 */
#include "features/skills/SkillHelper.h"

#include "engine/Format.h"
#include "engine/Node.h"
#include "tables/catalogue/Skills.h"

namespace VurHotfixRunTime {

namespace {

std::string Percent(float value) { return engine::Format("{0}%", value); }

// Returns the list's entry at this position; null outside the list.
template <class T>
const T* At(const std::vector<T>& list, int position) {
    return position >= 0 && position < static_cast<int>(list.size()) ? &list[static_cast<size_t>(position)] : nullptr;
}

// Positions count from 1, so 0 or a number beyond the list lights nothing. Marks are switched on
// here but not off: whoever reuses a picture must hide the old marks first.
void ShowMarks(const std::vector<engine::Node*>& marks, const std::vector<int32_t>& positions) {
    for (const int position : positions)
        if (engine::Node* const* mark = At(marks, position - 1)) (*mark)->SetActive(true);
}

std::string BuffText(const SkillAttributeBase& level, int position) {
    // A copy, because the target's buffs are appended to it and the table row must stay as it is.
    // With two buffs on self and one on the target, position 2 is the target's buff.
    std::vector<int32_t> buffs = level.Buff2Self.buffID;
    buffs.insert(buffs.end(), level.Buff2Target.buffID.begin(), level.Buff2Target.buffID.end());
    const int32_t* id = At(buffs, position);
    const BuffBase* buff = id ? BuffBaseManager::instance().Find(*id) : nullptr;
    return buff ? buff->Desc : "";
}

}  // namespace

std::string SkillHelper::GetSkillNum(int skillID, int skillLevel, int desType, int buffPos) {
    const SkillAttributeBase* level = SkillAttributeBaseManager::instance().Find(skillID, skillLevel);
    if (!level) return {};
    // The tables hold hundredths of a percent; dividing as float keeps the fraction, so 1250
    // becomes 12.5 and not 12.
    const auto hundredths = [](int value) { return Percent(static_cast<float>(value) / 100); };
    switch (desType) {
        case 1: return std::to_string(level->SkillPrecision);
        // The table holds the difference from full damage: 2000 gives 20 + 100 = 120 percent, and
        // -500 gives 95.
        case 2: return Percent(static_cast<float>(level->DamageRevise) / 100 + 100);
        case 3: return hundredths(level->CritRevise);
        case 4: return Percent(static_cast<float>(level->TreatRevise) / 100 + 100);
        case 5: {
            const auto* damage = At(level->MarkAimDamage.Data, buffPos);
            return damage ? hundredths(damage->Num) : "";
        }
        case 6: return BuffText(*level, buffPos);
        case 7: return std::to_string(level->BeheadedFactor);
        case 8: return Percent(static_cast<float>(level->BeheadedFactor2));
        case 9: {
            const int32_t* revise = At(level->degressionRevise.Data, buffPos);
            return revise ? hundredths(*revise) : "";
        }
        case 10: return hundredths(level->defRevise);
        case 11: return hundredths(level->SpeedRevise);
        case 12: return hundredths(level->PenRevise);
        case 13: return hundredths(level->EvdRevise);
        case 14: return hundredths(level->PrecRevise);
        default: return {};
    }
}

std::string SkillHelper::GetSkillDes(int SkillID, int SkillLevel) {
    const SkillBase* skill = SkillBaseManager::instance().Find(SkillID);
    if (!skill) return {};
    std::vector<std::string> numbers;
    // DesPos counts from 1 and buffPos from 0, hence the -1. An empty result is still added,
    // otherwise the later numbers would slip into the wrong gaps of the text.
    for (const auto& number : skill->descriptionType.Data)
        numbers.push_back(GetSkillNum(SkillID, SkillLevel, number.DesType, number.DesPos - 1));
    return engine::FormatText(skill->Desc, std::vector<engine::FormatValue>(numbers.begin(), numbers.end()));
}

void SkillHelper::SetSkillAims(const std::vector<engine::Node*>& point, const std::vector<engine::Node*>& line,
                               const std::vector<int32_t>& aimsPos, const std::vector<int32_t>& aimsLine) {
    ShowMarks(point, aimsPos);
    ShowMarks(line, aimsLine);
}

}  // namespace VurHotfixRunTime
