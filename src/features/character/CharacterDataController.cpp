#include "features/character/CharacterDataController.h"

#include "clock/HeartBeatController.h"
#include "features/character/CharacterDataCtrlEvents.h"
#include "features/skills/skillWndEvent.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "protocol/CreateRoleCommands.h"
#include "protocol/Skill.h"
#include "protocol/Units.h"
#include "rules/Player.h"
#include "startup/log/FtpHelper.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Units.h"
#include "ui/items/ItemBox.h"
#include "ui/shared/CommonHelper.h"
#include "ui/shared/OwnedEvent.h"
#include "world/units/UnitHelper.h"

namespace VurHotfixRunTime {

namespace {
const Provides sUUID(Features::PlayerUUID, [] { return Game::Get<CharacterDataController>().UUID(); });
const Provides sLevel(Features::PlayerLevel, [] { return Game::Get<CharacterDataController>().Level(); });
const Provides sSkin(Features::PlayerSkin, [] { return Game::Get<CharacterDataController>().SkinBase(); });
const Provides sPlayerClass(Features::PlayerClass, [] { return Game::Get<CharacterDataController>().UnitID(); });
const Provides sIsTransfer(Features::IsTransfer, [] { return Game::Get<CharacterDataController>().IsTransfer(); });

bool Has(const Msg::L2C_NotifyCharacterDataMdf& notice, Msg::EMdfCharDataFlag part) {
    return (static_cast<int>(notice.MdfFlag) & static_cast<int>(part)) != 0;
}
}  // namespace

struct CharacterDataController::Replies {
    using Self = CharacterDataController;
    using Name = std::shared_ptr<Msg::L2C_ChangeName>;
    static void TellName(const Name& reply) {
        Game::EventMgr().FireNow(CharacterDataCtrlEvents::ChangeNameEvent{reply});
    }

    static inline const Handlers sAll{
        On<L2C_EnterGameCommand>{{.isQuiet = true},
                                 [](Self& me, const auto& reply) { me.RefreshCharacterData(reply.CharacterData); }},
        On<L2C_ReEnterGame>{
            {.isQuiet = true},
            [](Self& me, const auto& reply) { me.RefreshCharacterData(reply.CharacterData); },
        },
        OnView<L2C_QuitGame>{[](Self& me, const auto&) { me.Forget(); }},
        On<L2C_NotifyModifyCharacterDataCommand>{
            [](Self& me, const std::shared_ptr<Msg::L2C_NotifyCharacterDataMdf>& notice) {
                if (!me.mCharacterData || !notice->Data) return;
                const int32_t before = me.Level();
                me.Apply(*notice);
                const CharacterDataCtrlEvents::LevelChangedEvent change{before, me.Level()};
                Game::EventMgr().FireNow(CharacterDataCtrlEvents::NotifyModifyCharacterDataEvent{notice});
                if (change.From != change.To) Game::EventMgr().FireNow(change);
            }},
        // Changes the name. The window that asked for the new name tells the player why it was refused.
        On<L2C_ChangeName>{
            {.isQuiet = true},
            [](Self& me, const Name& reply) {
                if (me.mCharacterData) me.mCharacterData->Name = reply->Name;
                TellName(reply);
            },
            [](Self&, const Name& reply) { TellName(reply); },
        },
    };
};

int64_t CharacterDataController::UUID() const { return mCharacterData ? mCharacterData->PlayerId : 0; }
int32_t CharacterDataController::UnitID() const {
    return mCharacterData ? static_cast<int32_t>(mCharacterData->UnitId) : 0;
}
int32_t CharacterDataController::Level() const {
    return mCharacterData ? static_cast<int32_t>(mCharacterData->Level) : 0;
}
int32_t CharacterDataController::HighestLevel() const {
    return mCharacterData ? std::max(Level(), static_cast<int32_t>(mCharacterData->HisLevel)) : 0;
}
std::string CharacterDataController::Name() const { return mCharacterData ? mCharacterData->Name : ""; }
int32_t CharacterDataController::Exp() const { return mCharacterData ? static_cast<int32_t>(mCharacterData->Exp) : 0; }
int32_t CharacterDataController::FightVal() const { return mCharacterData ? mCharacterData->FightVal : 0; }
int64_t CharacterDataController::GuideFlag() const { return mCharacterData ? mCharacterData->GuideFlag : 0; }

void CharacterDataController::SetGuideFlag(int64_t flag) {
    if (mCharacterData) mCharacterData->GuideFlag = flag;
}

void CharacterDataController::SetSkills(std::shared_ptr<const Msg::CharacterSkill> skills) {
    if (mCharacterData) mCharacterData->SkillInfo = std::const_pointer_cast<Msg::CharacterSkill>(std::move(skills));
}

const Msg::GameMoney* CharacterDataController::GameMoney() const {
    return mCharacterData ? mCharacterData->GameMoney.get() : nullptr;
}

int64_t CharacterDataController::Gold() const {
    const Msg::GameMoney* money = GameMoney();
    return money ? int64_t{money->GoldVal} + money->UbGoldVal : 0;
}

bool CharacterDataController::IsTransfer() const {
    return mCharacterData && mCharacterData->NorAttr && mCharacterData->NorAttr->TransferCount != 0;
}

int32_t CharacterDataController::MostStamina() const {
    constexpr int kMostStamina = 81;  // row of MessyBase
    return CommonHelper::GetNumber(kMostStamina, 6);
}

// ---- Requests

// Asks the server for stamina that is due, but only in the town. The server's clock may lag behind: until stamina
// comes, the request is repeated after a pause.
void CharacterDataController::Update(float) {
    constexpr int64_t kPause = 10'000;
    const int64_t now = HeartBeatController::MSecond();
    if (!IsInMainScene || !mCharacterData || now <= std::max(mCharacterData->NextVpUpdateTime, mNextVpRequest)) return;
    if (mCharacterData->VP >= MostStamina()) return;
    mNextVpRequest = now + kPause;
    SendCommand<C2L_UpdateVp>();
}

void CharacterDataController::ReqChangeName(const std::string& name) {
    Logger::Log("ReqChangeName");
    SendCommand<C2L_ChangeName>([&](auto& request) { request.Name = name; });
}

void CharacterDataController::RefreshCharacterData(std::shared_ptr<Msg::CharacterData> data) {
    mCharacterData = std::move(data);
    mNextVpRequest = 0;
    if (!mCharacterData) {
        mUnitBase = nullptr;
        mSkinBase = nullptr;
        mPlayerAttrBase = nullptr;
        return;
    }
    if (auto* upload = Game::LogUpload()) upload->Upload(Name());
    LastLevel = Level();
    mUnitBase = UnitBaseManager::instance().Find(UnitID());
    mSkinBase = SkinOf(UnitID(), mCharacterData->SkinId);
    mPlayerAttrBase = PlayerAttributeBaseManager::instance().Find(UnitID(), Level());
    if (!mPlayerAttrBase || !mUnitBase)
        Logger::LogErrorFormat("角色配置表有误 id = {0} level = {1}", UnitID(), Level());
}

bool CharacterDataCtrlEvents::NotifyModifyCharacterDataEvent::Has(Msg::EMdfCharDataFlag part) const {
    return VurHotfixRunTime::Has(*Data, part);
}

// Copies only those parts of the character that the notice's flags name: its other parts are not valid.
void CharacterDataController::Apply(const Msg::L2C_NotifyCharacterDataMdf& notice) {
    using Flag = Msg::EMdfCharDataFlag;
    const Msg::CharacterData& change = *notice.Data;
    Msg::CharacterData& mine = *mCharacterData;
    const auto has = [&](Flag part) { return Has(notice, part); };
    if (has(Flag::Level)) {
        mine.Level = change.Level;
        mine.HisLevel = change.HisLevel;
        LastLevel = std::min(LastLevel, Level());  // a fall is not shown
        mPlayerAttrBase = PlayerAttributeBaseManager::instance().Find(UnitID(), Level());
    }
    if (has(Flag::Exp)) mine.Exp = change.Exp;
    if (has(Flag::UnitAttr) && change.UnitAttr) {
        if (mine.UnitAttr)
            *mine.UnitAttr = *change.UnitAttr;  // changes the record in place: windows hold it
        else
            mine.UnitAttr = change.UnitAttr;
    }
    if (has(Flag::FightVal)) mine.FightVal = change.FightVal;
    if (has(Flag::GameMoney)) mine.GameMoney = change.GameMoney;
    if (has(Flag::GameMoney) || has(Flag::Vp)) Game::EventMgr().FireOnce(OwnedEvent{});
    if (has(Flag::Uid)) mine.Uid = change.Uid;
    if (has(Flag::SkillInfo)) {
        mine.SkillInfo = change.SkillInfo;
        Game::EventMgr().Fire(skillWndEvent::SkillInfo{});
    }
    if (has(Flag::Vp)) {
        mine.VP = change.VP;
        mine.NextVpUpdateTime = change.NextVpUpdateTime;
    }
    if (has(Flag::Buff)) mine.BufferInfo = change.BufferInfo;
    if (has(Flag::Skin)) {
        mine.SkinId = change.SkinId;
        mSkinBase = SkinOf(UnitID(), mine.SkinId);
    }
    if (has(Flag::NorAttr)) mine.NorAttr = change.NorAttr;
    if (has(Flag::Transfer)) {
        mine.UnitId = change.UnitId;
        RefreshCharacterData(mCharacterData);
    }
}

}  // namespace VurHotfixRunTime
