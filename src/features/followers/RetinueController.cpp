#include "features/followers/RetinueController.h"

#include "features/character/CharacterDataController.h"
#include "features/followers/RetinueEvent.h"
#include "features/followers/building/ChooseFollowWnd.h"
#include "features/inventory/BagController.h"
#include "features/remind/RemindController.h"
#include "framework/Records.h"
#include "framework/commands/AtLogin.h"
#include "framework/commands/On.h"
#include "framework/commands/Requests.h"
#include "framework/messages/Same.h"
#include "protocol/BagCommands.h"
#include "protocol/CreateRole.h"
#include "protocol/ErrorCode.h"
#include "protocol/Items.h"
#include "protocol/RetinueCommands.h"
#include "protocol/Skill.h"
#include "protocol/Units.h"
#include "rules/EquipRow.h"
#include "rules/Rules.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Followers.h"
#include "tables/catalogue/Items.h"
#include "tables/catalogue/Skills.h"
#include "ui/boxes/TipsWnd.h"
#include "ui/framework/WindowsManager.h"
#include "ui/items/ItemBox.h"
#include "ui/items/ItemData.h"
#include "ui/people/UnitItem.h"
#include "ui/rewards/RewardItemWnd.h"
#include "ui/shared/Checks.h"
#include "ui/shared/Hub.h"
#include "ui/shared/OwnedEvent.h"

namespace VurHotfixRunTime {

using Msg::BagTag, Msg::RListType;
using namespace RetinueEvent;

namespace {

constexpr int kLevelTooLow = 29, kLacksMaterial = 273, kLimitRaised = 13524, kFollowerTooLow = 680;  // ids of texts

const AtLogin<L2C_RetinueListInfoCommand, &RetinueController::ReqRetinueListInfo> sListAtLogin{5};
const AtLogin<L2C_RetinueTeamCommand, &RetinueController::ReqRetinueTeamInfo> sTeamAtLogin{6};

// Returns whether the update answers the request: only one kind does. Others tell of something else that has changed.
// CellsInQuestion.cpp asks more of the answer to a request about a piece that a follower wears.
bool IsAnswer(int request, const Msg::Message& message) {
    using Requests::kOpcode;
    static const std::map<uint16_t, RListType> sAnswers{
        {kOpcode<C2L_RetinueSummonCommand>, RListType::AddRetinue},
        {kOpcode<C2L_RetinueTakeOnEquipCommand>, RListType::UpdateEquip},
        {kOpcode<C2L_RetinueTakeOffEquipCommand>, RListType::UpdateEquip},
        {kOpcode<C2L_RetinueLvUpCommand>, RListType::UpdateLv},
        {kOpcode<C2L_RetinueStarUpCommand>, RListType::UpdateStar}};
    const auto& update = static_cast<const Msg::L2C_RetinueListUpdate&>(message);
    const auto answer = sAnswers.find(Requests::OpcodeOf(request));
    return answer == sAnswers.end() || answer->second == update.Rltype;
}
const Requests::News sUpdates{Requests::kOpcode<L2C_RetinueListUpdateCommand>, "RId", &IsAnswer};

const Provides sLook(Features::GetRetinueInfo, [](int64_t rid) {
    const RetinueInfo* follower = Game::Get<RetinueController>().GetRetinueInfo(rid);
    return follower ? follower->Look() : Features::FollowerLook();
});
const InTown sTeamAlert{[] { Game::Get<RetinueController>().RetinueTeamAlert(); }};

int PartOf(const RetinueController::SlotPtr& slot) {
    const Msg::Item* item = slot->Item.get();
    return item && item->EquipData ? EquipRow::Find(item->ItemId, item->EquipData->Quality).Part() : 0;
}

// Puts a trait's new state in place of the former one. Returns the effect to play.
CharacterEffectData UpdateCharacter(const std::shared_ptr<Msg::RetinueCharacter>& changed,
                                    std::vector<std::shared_ptr<Msg::RetinueCharacter>>& traits) {
    enum { Unlocked = 27, Locked = 28, Better = 29, NewGood = 30, NewBad = 31, Worse = 32 };
    const auto* row = RetinueCharacterBaseManager::instance().Find(changed->Cid);
    const bool isGood = row && row->propensity == 1;
    const auto former = Records::Find(traits, &Msg::RetinueCharacter::Idx, changed->Idx);
    Records::Put(traits, &Msg::RetinueCharacter::Idx, changed);
    if (former && former->IsLock != changed->IsLock) return {changed->Idx, true, changed->IsLock ? Locked : Unlocked};
    if (former && former->Cid != 0) return {changed->Idx, false, isGood ? Better : Worse};
    return {changed->Idx, false, isGood ? NewGood : NewBad};
}

}  // namespace

bool RetinueUpdateEvent::Is(RListType kind) const { return cmd->RetCode == 0 && cmd->Rltype == kind; }
bool RetinueUpdateEvent::Is(RListType kind, int64_t rid) const { return Is(kind) && cmd->RId == rid; }

// ---- The server's replies

struct RetinueController::Replies {
    static inline const Handlers sAll{
        On<L2C_RetinueListInfoCommand>{{.isQuiet = true},
                                       [](RetinueController& me, const auto& reply) {
                                           me.SetRetinueInfo(reply.RetinueList);
                                           me.RetinueAlert();
                                           Game::EventMgr().Fire(AllFollowEvent{});
                                           me.SetShowRetinue(0);  // shows the first follower again
                                       }},
        On<L2C_RetinueListUpdateCommand>{
            {.texts = {{10002, kLacksMaterial}, {10013, kLevelTooLow}}},
            [](RetinueController& me, const std::shared_ptr<Msg::L2C_RetinueListUpdate>& update) {
                RetinueUpdateEvent event{update, {}};
                if (me.Apply(*update, event)) Game::EventMgr().Fire(std::move(event));
            },
            [](RetinueController&, const std::shared_ptr<Msg::L2C_RetinueListUpdate>& update) {
                Game::EventMgr().Fire(RetinueUpdateEvent{update, {}});
            }},
        On<L2C_RetinueTeamCommand>{[](RetinueController& me, const auto& reply) {
            me.SetFormation(reply.RIds);
            Game::EventMgr().Fire(ChapterEvent::FollowTeamChangeEvent{});
            me.RetinueTeamAlert();
        }},
        // Handlers with isAll also pass refusals on to the windows, which wait for an answer.
        On<L2C_RetinueSkillTrainingCommand>{
            {.texts = {{Msg::ErrorCode::SkillCanNotTraining, kFollowerTooLow}}, .isAll = true},
            [](RetinueController& me, const std::shared_ptr<Msg::L2C_RetinueSkillTraining>& reply) {
                if (!reply->RId) reply->RId = me.mTrainedFollower;  // some servers leave out the follower and the skill
                if (!reply->SkillId) reply->SkillId = me.mTrainedSkill;
                if (reply->RetCode == 0)
                    me.Change(reply->RId, [&](Msg::RetinueData& data) {
                        Records::Change(data.SkillInfo, &Msg::SkillData::SkillId, reply->SkillId, [&](auto& skill) {
                            skill.Level = reply->Level;
                            skill.Exp = reply->Exp;
                        });
                    });
                Game::EventMgr().Fire(RetinueSkillTrainingEvent{reply});
            }},
        On<L2C_RetinueWeaponLvUpCommand>{
            {.isAll = true},
            [](RetinueController& me, const std::shared_ptr<Msg::L2C_RetinueWeaponLvUp>& reply) {
                if (reply->RetCode == 0) me.SetWeapon(reply->Weapon);
                Game::EventMgr().Fire(RetinueWeaponLvUpEvent{reply});
            }},
        On<L2C_RetinueWeaponResetAttrCommand>{
            {.isAll = true},
            [](RetinueController& me, const std::shared_ptr<Msg::L2C_RetinueWeaponResetAttr>& reply) {
                if (reply->RetCode == 0) me.SetWeapon(reply->Weapon);
                Game::EventMgr().Fire(RetinueWeaponResetAttrEvent{reply});
            }},
        On<L2C_RetinueCharacterChangeCommand>{
            {.isAll = true},
            [](RetinueController&, const std::shared_ptr<Msg::L2C_RetinueCharacterChange>& reply) {
                if (reply->RetCode) Logger::LogFormat("OnRetinueCharacterChange RetCode={0}", reply->RetCode);
                Game::EventMgr().Fire(RetinueCharacterChangeEvent{reply});
            }},
        On<L2C_RetinueCharacterLockCommand>{[](RetinueController&, const auto&) {}},
        On<L2C_RetinueInheritCommand>{[](RetinueController&, const auto& reply) {
            if (!reply.Oitem.empty()) RewardItemWnd::ShowRewards(reply.Oitem);
            Game::EventMgr().Fire(RetinueInheritEvent{});
        }},
        On<L2C_RetinueBreachCommand>{[](RetinueController& me, const auto& reply) {
            me.Change(reply.RId, [&](Msg::RetinueData& data) { data.LvLimit = reply.LvLimit; });
            TipsWnd::ShowText(kLimitRaised);
            Game::EventMgr().Fire(RetinueBreachEvent{});
        }},
        On<L2C_RetinueChoiceWindowCommand>{[](RetinueController&,
                                              const std::shared_ptr<Msg::L2C_RetinueChoiceWindow>& offer) {
            Game::WindowsMgr().CloseWindow(WindowBase::EWindowType::AllButMain);
            Game::WindowsMgr().ShowWindow<ChooseFollowWnd>(std::shared_ptr<const Msg::L2C_RetinueChoiceWindow>(offer));
        }},
        On<L2C_RetinueChoiceOptCommand>{
            {.isAll = true},
            [](RetinueController&, const auto& reply) { Game::EventMgr().Fire(RetinueChoiceOptEvent{reply.RetCode}); }},
    };
};

void RetinueController::Init() {
    ControllerBase::Init();
    Listen<OwnedEvent>(&RetinueController::RetinueAlert);
}

void RetinueController::Reset() {
    ControllerBase::Reset();
    mInfos.clear();
    mExisting.clear();
    mBattleFormation.clear();
    mShown = 0;
    mIsAll = false;
}

void RetinueController::SetRetinueInfo(const std::vector<std::shared_ptr<Msg::RetinueData>>& list) {
    mInfos.clear();
    mExisting.clear();
    for (const auto& row : RetinueBaseManager::instance().Rows()) mInfos.push_back(std::make_unique<RetinueInfo>(row));
    for (const auto& data : list) AddRetinueData(data);
    SetFormation(std::vector(mBattleFormation));
}

void RetinueController::AddRetinueData(Data data) {
    if (!data) return;
    const int unitId = static_cast<int>(data->RetinueId);
    const auto info = std::ranges::find(mInfos, unitId, [](const auto& one) { return one->rid(); });
    if (info == mInfos.end()) return Logger::LogErrorFormat("RetinueInfos is null  key:{0}", unitId);
    if (!(*info)->UnHave()) mExisting.push_back(unitId);
    (*info)->SetRetinueData(std::move(data));
}

// Applies an update. Returns false if the player has no such follower.
bool RetinueController::Apply(const Msg::L2C_RetinueListUpdate& update, RetinueUpdateEvent& event) {
    if (update.Rltype == RListType::AddRetinue) {
        AddRetinueData(update.RetinueData);
        RetinueAlert();
        return true;
    }
    if (update.Rltype == RListType::UpdateRetinueData) {
        for (const auto& data : update.RData)
            if (RetinueInfo* follower = Find(data->RId)) follower->SetRetinueData(data);
        return true;
    }
    int formerLevel = 0;
    const bool isKnown = Change(update.RId, [&](Msg::RetinueData& data) {
        formerLevel = static_cast<int>(data.Level);
        switch (update.Rltype) {
            case RListType::UpdateAttr:
                data.UnitAttr = update.UnitAttr;
                data.FightVal = update.FightVal;
                data.BufferInfo = update.BufferInfo;
                break;
            case RListType::UpdateEquip:
                if (!update.Slot) break;
                if (const auto worn = Records::Find(data.Slot, &Msg::Slot::Index, update.Slot->Index);
                    worn && Msg::IsSame(*worn, *update.Slot))
                    break;
                if (update.Slot->Item)
                    Records::Put(data.Slot, &Msg::Slot::Index, update.Slot);
                else
                    Records::Remove(data.Slot, &Msg::Slot::Index, update.Slot->Index);
                break;
            case RListType::UpdateStar: data.Star = update.Star; break;
            case RListType::UpdateLv:
                data.Level = update.Level;
                data.Exp = update.Exp;
                break;
            case RListType::UpdateFriendship:
                data.FriendshipLv = update.FriendshipLv;
                data.FriendshipExp = update.FriendshipExp;
                break;
            case RListType::UpdateCharacter:
                for (const auto& changed : update.Character)
                    event.CharacterEffectDatas.push_back(UpdateCharacter(changed, data.Character));
                break;
            case RListType::UpdateSkin: data.SkinId = update.SkinId; break;
            case RListType::UpdateNorattr: data.NorAttr = update.NorAttr; break;
            default: break;
        }
    });
    if (!isKnown) {
        Logger::LogErrorFormat("Retinue Id is null: {0}", update.RId);
        return false;
    }
    if (update.Rltype == RListType::UpdateStar) RetinueAlert();  // the red dot depends on the next star's price
    if (update.Rltype == RListType::UpdateLv && static_cast<int>(update.Level) != formerLevel)
        Game::EventMgr().Fire(RetinueLvUpdateEvent{update.RId});
    return true;
}

RetinueInfo* RetinueController::Find(int64_t rid) const {
    const auto info = std::ranges::find_if(mInfos, [&](const auto& one) { return one->UnHave() && one->RId() == rid; });
    return info == mInfos.end() ? nullptr : info->get();
}

bool RetinueController::Change(int64_t rid, const std::function<void(Msg::RetinueData&)>& change) {
    RetinueInfo* follower = Find(rid);
    if (!follower) return false;
    Data data = follower->mRetinueData;
    Records::Replace(data, change);
    follower->SetRetinueData(std::move(data));
    return true;
}

// Stores a weapon with its owner, whom the weapon's record names by his unit id.
template <class Weapon>
void RetinueController::SetWeapon(const Weapon& weapon) {
    const RetinueInfo* owner = weapon ? GetRetinueInfo(static_cast<int>(weapon->RetinueId)) : nullptr;
    if (owner) Change(owner->RId(), [&](Msg::RetinueData& data) { data.Weapon = weapon; });
}

void RetinueController::SetSkill(int64_t rid, int formerId, std::shared_ptr<Msg::SkillData> skill) {
    Change(rid, [&](Msg::RetinueData& data) {
        const auto place = Records::Place(data.SkillInfo, &Msg::SkillData::SkillId, formerId);
        if (place != data.SkillInfo.end()) *place = std::move(skill);
    });
}

// ---- The followers

const RetinueInfo* RetinueController::GetRetinueInfo(int unitId) const {
    const auto info = std::ranges::find(mInfos, unitId, [](const auto& one) { return one->rid(); });
    return info == mInfos.end() ? nullptr : info->get();
}

const RetinueInfo* RetinueController::GetRetinueInfo(int64_t rid) const {
    const RetinueInfo* follower = Find(rid);
    if (!follower && rid != kPlayer && rid != kNobody) Logger::LogFormat("RetinueData is null  ID:{0}", rid);
    return follower;
}

std::vector<const RetinueInfo*> RetinueController::InfosForFightVal() const {
    std::vector<const RetinueInfo*> infos;
    for (const int unitId : mExisting) infos.push_back(GetRetinueInfo(unitId));
    std::ranges::stable_sort(infos, std::greater(), &RetinueInfo::FightVal);
    return infos;
}

// ---- The roster

void RetinueController::SetIsAllRetinueInfo(bool isAll) {
    mIsAll = isAll;
    Game::EventMgr().FireNow(AllFollowEvent{});
}

// Returns the roster, the best followers first. Sorts mInfos itself, so equal followers keep their order next time.
std::vector<const RetinueInfo*> RetinueController::SortRoster() {
    struct Entry {
        bool isFirst;
        int sortId;
        std::unique_ptr<RetinueInfo> info;
    };
    std::vector<Entry> entries;
    for (auto& info : mInfos) {
        const bool isFirst = mIsAll ? info->mDebrisMeet() : info->UnHave();
        entries.push_back({isFirst, info->SortID(), std::move(info)});
    }
    std::ranges::stable_sort(entries, std::greater(),
                             [](const Entry& entry) { return std::pair(entry.isFirst, entry.sortId); });
    std::vector<const RetinueInfo*> roster;
    for (size_t place = 0; place < entries.size(); ++place) {
        mInfos[place] = std::move(entries[place].info);
        roster.push_back(mInfos[place].get());
    }
    return roster;
}

int RetinueController::FollowCount() const { return mIsAll ? static_cast<int>(mInfos.size()) : ExistingCount() + 1; }

const RetinueInfo* RetinueController::GetRetinue(int index) {
    return mIsAll || index < ExistingCount() ? Records::At(SortRoster(), index) : nullptr;
}

const RetinueInfo* RetinueController::GetExistingRetinueInfo(int index) {
    return index < ExistingCount() ? Records::At(SortRoster(), index) : nullptr;
}

// ---- The follower that the windows show

const RetinueInfo* RetinueController::ShowRetinueInfo() {
    const RetinueInfo* shown = GetRetinueInfo(mShown);
    if (!shown || (!mIsAll && !shown->UnHave())) shown = Records::At(SortRoster(), 0);
    mShown = shown ? shown->rid() : 0;
    return shown;
}

const RetinueInfo* RetinueController::OwnShownRetinue() {
    const RetinueInfo* shown = ShowRetinueInfo();
    return shown && shown->UnHave() ? shown : nullptr;
}

void RetinueController::SetShowRetinue(int unitId) {
    mShown = unitId;
    Game::EventMgr().Fire(ClickRetinueCompoundEvent{unitId, true});
}

bool RetinueController::Accord(int unitId) {
    const RetinueInfo* shown = ShowRetinueInfo();
    return shown && shown->rid() == unitId;
}

// ---- The followers' equipment

RetinueController::SlotPtr RetinueController::GetRetinueEquip(int64_t rid, int part) const {
    const RetinueInfo* follower = GetRetinueInfo(rid);
    if (!follower) return nullptr;
    for (const auto& slot : follower->mRetinueData->Slot)
        if (PartOf(slot) == part) return slot;
    return nullptr;
}

RetinueController::ItemDataPtr RetinueController::GetRetinueEquip(int part) {
    const RetinueInfo* shown = OwnShownRetinue();
    const SlotPtr slot = shown ? GetRetinueEquip(shown->RId(), part) : nullptr;
    if (!slot) return nullptr;
    auto item = ItemData::Spawn();
    item->Init(slot);
    return item;
}

std::vector<RetinueController::ItemDataPtr> RetinueController::GetBag() const {
    std::vector<ItemDataPtr> pieces;
    for (const auto& slot : Game::Get<BagController>().GetItemOfBagtypeAndMainType(BagTag::Box, ItemMainType::Equip)) {
        const int part = PartOf(slot);
        if (part == 0 || part == Rules::kWeaponPart) continue;
        pieces.push_back(ItemData::Spawn());
        pieces.back()->Init(slot);
    }
    return pieces;
}

// ---- The line-up

void RetinueController::SetFormation(const std::vector<int64_t>& formation) {
    mBattleFormation = formation;
    for (const auto& info : mInfos)
        info->InTheFormation = info->UnHave() && std::ranges::count(mBattleFormation, info->RId()) != 0;
}

bool RetinueController::Inquire(const std::vector<int64_t>& formation) const {
    const auto isLeft = [&](const auto& info) { return info->UnHave() && !std::ranges::count(formation, info->RId()); };
    return std::ranges::count(formation, kNobody) != 0 && std::ranges::any_of(mInfos, isLeft);
}

bool RetinueController::PressureBuff(const Msg::CharacterBuffer* buffer) {
    constexpr int kBrokenDown = 16;
    const auto* row = buffer ? BuffBaseManager::instance().Find(buffer->BufferId) : nullptr;
    return row && row->Type == kBrokenDown;
}

// ---- The red dots

// Lights the tavern's red dot if somebody in the line-up has a breakdown. Only resting in the tavern clears the dot.
void RetinueController::RetinueTeamAlert() {
    const auto& character = Game::Get<CharacterDataController>().CharacterData();
    const bool isBrokenDown = std::ranges::any_of(mBattleFormation, [&](int64_t id) {
        if (id == kPlayer) return character && PressureBuff(character->BufferInfo.get());
        const RetinueInfo* follower = Find(id);
        return follower && PressureBuff(follower->mRetinueData->BufferInfo.get());
    });
    if (isBrokenDown) Game::Get<RemindController>().OpenSign(Build_Bubble::Tavern, Build_Child::Subset_0);
}

void RetinueController::RetinueAlert() {
    auto& remind = Game::Get<RemindController>();
    const auto any = [&](bool (RetinueInfo::*holds)() const) {
        return std::ranges::any_of(mInfos, [&](const auto& info) { return ((*info).*holds)(); });
    };
    remind.SetSign(any(&RetinueInfo::CanPromote), Build_Bubble::Follow, Build_Child::Subset_1);
    remind.SetSign(any(&RetinueInfo::mDebrisMeet), Build_Bubble::Follow, Build_Child::Subset_0);
}

}  // namespace VurHotfixRunTime
