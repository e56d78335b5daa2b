#include "ui/shared/CommonHelper.h"

#include <fast_float/fast_float.h>

#include <charconv>

#include "engine/Time.h"
#include "engine/world/SpriteRenderer.h"
#include "framework/Game.h"
#include "framework/assets/AudioManager.h"
#include "protocol/Fight.h"
#include "protocol/Units.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Presentation.h"
#include "tables/catalogue/Texts.h"
#include "ui/items/ItemData.h"

namespace VurHotfixRunTime {

namespace {

constexpr int kTenThousands = 30035, kThousands = 30036, kMillions = 30037;

template <class Manager>
std::string Content(const Manager& table, int id, const std::string& Default) {
    const auto* row = table.Find(id);
    return row ? row->content : Default;
}

void Append(std::vector<std::shared_ptr<ItemData>>& items, const RewardBase::ItemDataList& rewards) {
    for (const auto& reward : rewards.data) items.emplace_back(ItemData::Spawn())->Init(reward.ItemID, reward.Count);
}

// The text and the picture for chances up to a percentage.
struct Idiom {
    int upTo, text;
    const char* icon;
};
constexpr std::array kIdioms{Idiom{10, 30100, "0"},  Idiom{20, 30101, "20"}, Idiom{30, 30102, "20"},
                             Idiom{40, 30103, "40"}, Idiom{50, 30104, "40"}, Idiom{59, 30105, "50"},
                             Idiom{69, 30106, "80"}, Idiom{79, 30107, "80"}, Idiom{89, 30108, "90"},
                             Idiom{99, 30109, "90"}};

Idiom IdiomOf(int percent) {
    for (const Idiom& idiom : kIdioms)
        if (percent <= idiom.upTo) return idiom;
    return {percent, 30110, "100"};
}

}  // namespace

// ---- Reading texts from tables

std::string CommonHelper::GetTranslate(int id, const std::string& Default) {
    return Content(TranslateBaseManager::instance(), id, Default);
}

std::string CommonHelper::GetMessyBase(int key, const std::string& Default) {
    return Content(MessyBaseManager::instance(), key, Default);
}

int CommonHelper::GetNumber(int key, int otherwise) {
    const std::string text = GetMessyBase(key);
    std::from_chars(text.data(), text.data() + text.size(), otherwise);
    return otherwise;
}

float CommonHelper::GetNumber(int key, float otherwise) {
    const std::string text = GetMessyBase(key);
    fast_float::from_chars(text.data(), text.data() + text.size(), otherwise);
    return otherwise;
}

std::string CommonHelper::GetMixedBase(int key, const std::string& Default) {
    return Content(MixedBaseManager::instance(), key, Default);
}

std::string CommonHelper::GetValue(const QX_Table::Table& table, int id, const std::string& Default,
                                   std::string_view filedName) {
    return table.Text(id, filedName).value_or(Default);
}

std::string CommonHelper::GetIdiom(int percent) { return GetTranslate(IdiomOf(percent).text); }
std::string CommonHelper::GetIdiomIcon(int percent) { return IdiomOf(percent).icon; }

// ---- Writing numbers with units

float CommonHelper::SplitAndRound(float a, int n) {
    const float shift = std::pow(10.0f, static_cast<float>(n));
    return std::floor(a * shift) / shift;
}

std::string CommonHelper::GetUnitOfNum(float num) {
    if (unitOfNumType != UnitOfNumType::English) return {};
    const float thousands = num / 1000, millions = thousands / 1000;
    if (millions >= 1) return Format(kMillions, SplitAndRound(millions, 1));
    if (thousands >= 1) return Format(kThousands, SplitAndRound(thousands, 1));
    return engine::ToText(num);
}

std::string CommonHelper::UnitConversionToString(float number) {
    if (unitOfNumType != UnitOfNumType::Chinese) return GetUnitOfNum(number);
    if (number < 10'000) return engine::ToText(number);
    int id = kTenThousands;
    for (; number >= 10'000 && std::isfinite(number); ++id) number *= 0.0001f;
    return Format(id, static_cast<int>(number));
}

// ---- The items of rewards, and pictures for items and cards

std::vector<std::shared_ptr<ItemData>> CommonHelper::ItemsByRewardID(int rewardID, EUnitType eUnitType) {
    std::vector<std::shared_ptr<ItemData>> items;
    const auto* reward = RewardBaseManager::instance().Find(rewardID);
    if (!reward) {
        Logger::LogErrorFormat("找不到相应的奖励表  ID = {0}", rewardID);
        return items;
    }
    Append(items, reward->CommonItems);
    if (eUnitType == EUnitType::Soldier) Append(items, reward->SoldierItems);
    if (eUnitType == EUnitType::Tasoism) Append(items, reward->TaoistItems);
    if (eUnitType == EUnitType::Assassin) Append(items, reward->AssassinItems);
    if (eUnitType == EUnitType::Doctor) Append(items, reward->DoctorItems);
    return items;
}

const ItemImageBase* CommonHelper::GetItemImageBase(int quality) {
    const auto& table = ItemImageBaseManager::instance();
    const auto* row = table.Find(quality);
    return row ? row : table.Get(0);
}

std::string CommonHelper::CardImageName(int index) {
    constexpr std::array names{"art_yue", "art_zhou", "art_yue", "art_forevet"};
    return index >= 0 && index < static_cast<int>(names.size()) ? names[static_cast<size_t>(index)] : "";
}

// ---- Units and numbers in fights

uint32_t CommonHelper::GetUnitAttri(const Msg::UnitAttr& unitAttr, int type) {
    using Attribute = uint32_t Msg::UnitAttr::*;
    using Unit = Msg::UnitAttr;
    constexpr std::array<Attribute, 10> attributes{&Unit::Crit,        &Unit::CiritResist,  &Unit::Precision,
                                                   &Unit::Agility,     &Unit::Dodge,        &Unit::CorrosionResist,
                                                   &Unit::BleedResist, &Unit::DebuffResist, &Unit::StunResist,
                                                   &Unit::Penetration};
    if (type < 1 || type > static_cast<int>(attributes.size())) return 1;
    return std::max(1u, unitAttr.*attributes[static_cast<size_t>(type - 1)]);
}

EPopupType CommonHelper::PopupTypeTransForm(Msg::EAttributeType attributeType, int skillEffect,
                                            Msg::EAttriDataType attriDataType) {
    using Effect = Msg::TargetReport::Types::ESkillEffectState;
    if (attributeType != Msg::EAttributeType::Hp) return EPopupType::Invalid;
    const bool increases = attriDataType == Msg::EAttriDataType::Increase;
    switch (static_cast<Effect>(skillEffect)) {
        case Effect::Dodgy: return EPopupType::Dodge;
        case Effect::Crit: return increases ? EPopupType::CritAddBlood : EPopupType::CritDamage;
        case Effect::Petprotect: return EPopupType::PetProtect;
        default: return increases ? EPopupType::AddBlood : EPopupType::Damage;
    }
}

// ---- Pictures and sounds

void CommonHelper::GreyImage(engine::SpriteRenderer* sprRender, bool greyFlag) {
    if (sprRender) sprRender->material = greyFlag ? engine::Material::Grey : engine::Material::Default;
}

// Plays a sound at most once in a frame, however many ask for it.
void CommonHelper::PlaySoundByID(int audioID) {
    static std::map<int, long> heard;  // by sound, the frame that played it last
    const auto* row = AudioBaseManager::instance().Find(audioID);
    const long frame = engine::Time::FrameCount();
    if (row && std::exchange(heard[audioID], frame) != frame) Game::AudioMgr().Play2DSoundByName(row->Name);
}

}  // namespace VurHotfixRunTime
