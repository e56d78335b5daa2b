#pragma once
#include "framework/ControllerBase.h"

struct PlayerAttributeBase;
struct SkinBase;
struct UnitBase;

namespace Msg {
struct CharacterData;
struct CharacterSkill;
struct GameMoney;
struct L2C_NotifyCharacterDataMdf;
}  // namespace Msg

namespace VurHotfixRunTime {

// The player's character as the game server keeps it. Before the player enters the game there is no character, and
// every getter returns an empty value.
class CharacterDataController final : public VurHotfixFramework::ControllerBase {
public:
    std::shared_ptr<const Msg::CharacterData> CharacterData() const { return mCharacterData; }
    int64_t UUID() const;
    int32_t UnitID() const;  // the class
    int32_t Level() const;
    int32_t HighestLevel() const;  // ever reached, also in an earlier life
    std::string Name() const;
    int32_t Exp() const;  // experience gained within the present level
    int32_t FightVal() const;
    int64_t GuideFlag() const;  // a bit for each action guide that is done
    void SetGuideFlag(int64_t flag);
    void SetSkills(std::shared_ptr<const Msg::CharacterSkill> skills);  // for SkillController, which keeps the skills
    const Msg::GameMoney* GameMoney() const;
    int64_t Gold() const;         // bound and unbound gold together
    bool IsTransfer() const;      // whether the character has begun another life
    int32_t MostStamina() const;  // the limit up to which stamina grows by itself

    // Table rows that belong to the character; null without a character, or where the tables lack the row.
    const ::UnitBase* UnitBase() const { return mUnitBase; }
    const ::SkinBase* SkinBase() const { return mSkinBase; }
    const PlayerAttributeBase* PlayerAttrBase() const { return mPlayerAttrBase; }

    void Forget() { RefreshCharacterData(nullptr); }

    // The last level that the player was shown: LevelUpWnd shows the rise from this level to the present one.
    int32_t LastLevel = 0;
    bool IsInMainScene = false;

    void ReqChangeName(const std::string& name);

protected:
    void Update(float deltaTime) override;

private:
    struct Replies;
    void RefreshCharacterData(std::shared_ptr<Msg::CharacterData> data);
    void Apply(const Msg::L2C_NotifyCharacterDataMdf& notice);

    std::shared_ptr<Msg::CharacterData> mCharacterData;
    const ::UnitBase* mUnitBase = nullptr;
    const ::SkinBase* mSkinBase = nullptr;
    const PlayerAttributeBase* mPlayerAttrBase = nullptr;
    int64_t mNextVpRequest = 0;  // earliest time of the next request for stamina, on the server's clock
};

}  // namespace VurHotfixRunTime
