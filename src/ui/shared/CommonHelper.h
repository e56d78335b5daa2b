#pragma once
#include "engine/Format.h"
#include "tables/Codes.h"
#include "tables/TableManager.h"

struct ItemImageBase;

namespace Msg {
enum class EAttributeType : int32_t;
enum class EAttriDataType : int32_t;
struct UnitAttr;
}  // namespace Msg

namespace engine {
class SpriteRenderer;
}

namespace VurHotfixRunTime {

class ItemData;

// Small functions for texts, numbers, pictures and sounds. A function that reads a text returns an empty one, or the
// default that the caller gives, when the table lacks the row.
class CommonHelper {
public:
    enum class UnitOfNumType { Chinese = 0, English = 1 };

    // Returns the text with this id.
    static std::string GetTranslate(int id, const std::string& Default = {});
    // Returns the text with its placeholders filled: Format(71, level).
    template <class... A>
    static std::string Format(int id, const A&... values) {
        return engine::Format(GetTranslate(id), values...);
    }
    static std::string GetMessyBase(int key, const std::string& Default = {});
    // Returns the number in this row of MessyBase, or `otherwise`.
    static int GetNumber(int key, int otherwise);
    static float GetNumber(int key, float otherwise);
    static std::string GetMixedBase(int key, const std::string& Default = {});
    // Returns a text column of any table, by the column's name.
    static std::string GetValue(const QX_Table::Table& table, int id, const std::string& Default,
                                std::string_view filedName);

    // Returns the items of a reward for a player of this profession.
    static std::vector<std::shared_ptr<ItemData>> ItemsByRewardID(int rewardID, EUnitType eUnitType);

    // Returns "1.9K" for 1999: the number is cut, never rounded up.
    static std::string GetUnitOfNum(float num);
    static std::string UnitConversionToString(float number);
    static float SplitAndRound(float a, int n);

    // Return how likely a chance in percent is: in words, and as a picture's name.
    static std::string GetIdiom(int percent);
    static std::string GetIdiomIcon(int percent);

    // Returns the frame and background of a quality; the table's first row for an unknown quality.
    static const ItemImageBase* GetItemImageBase(int quality);
    // Returns the name of the picture on a loot card that the player turns after a fight; empty for an unknown number.
    static std::string CardImageName(int index);

    // Returns the unit's attribute that a dungeon's test of this type compares. At least 1: callers may divide by it.
    static uint32_t GetUnitAttri(const Msg::UnitAttr& unitAttr, int type);
    // Returns the kind of number that floats up for a change in a fight report. SkillEffect: see TargetReport.
    static EPopupType PopupTypeTransForm(Msg::EAttributeType attributeType, int skillEffect,
                                         Msg::EAttriDataType attriDataType);

    static void GreyImage(engine::SpriteRenderer* sprRender, bool greyFlag);
    static void PlaySoundByID(int audioID);

    static inline UnitOfNumType unitOfNumType = UnitOfNumType::English;
};

}  // namespace VurHotfixRunTime
