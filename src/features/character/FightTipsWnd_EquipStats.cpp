#include "features/character/FightTipsWnd_EquipStats.h"

#include "battle/fight/FightingController.h"
#include "features/character/CharacterDataController.h"
#include "features/character/CharacterDataCtrlEvents.h"
#include "features/character/EquipStatsHold.h"
#include "features/followers/RetinueController.h"
#include "features/followers/RetinueEvent.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/CreateRoleCommands.h"
#include "ui/Window.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<FightTipsWnd_EquipStats, WindowBase>();
const SampleWindow<FightTipsWnd_EquipStats> sSample{[] {
    const int now = Game::Get<CharacterDataController>().FightVal();
    Game::WindowsMgr().ShowWindow<FightTipsWnd_EquipStats>(static_cast<float>(now - 1200));
    ReceiveCommand<L2C_NotifyModifyCharacterDataCommand>([now](auto& notice) {
        notice.MdfFlag = Msg::EMdfCharDataFlag::FightVal;
        notice.Data = std::make_shared<Msg::CharacterData>();
        notice.Data->FightVal = now;
    });
}};

constexpr float kShown = 2, kRoll = 0.5f;  // seconds

}  // namespace

FightTipsWnd_EquipStats::FightTipsWnd_EquipStats() { SetWindowType(EWindowType::Tips); }

// A new beginning: what was waiting belongs to another scene.
void FightTipsWnd_EquipStats::InitData(float fightVal) {
    mTipsValue.clear();
    mShown.reset();
    mDonotShowCount = 0;
    mLast = {};
    mCharacter = static_cast<int64_t>(fightVal);
    mFollowers.clear();
}

void FightTipsWnd_EquipStats::AfterInit() {
    mFightText = Find<engine::Text>("FightText");
    mChangeText = Find<engine::Text>("ChangeText");
}

// It stays open and shows nothing until something changes.
void FightTipsWnd_EquipStats::AfterShow() {
    constexpr int ORDER = 1202;
    SetCanvsSortOrder(ORDER);
    SetActive("Tips", false);
    Listen<CharacterDataCtrlEvents::NotifyModifyCharacterDataEvent>(&FightTipsWnd_EquipStats::OnCharacter);
    Listen<RetinueEvent::RetinueUpdateEvent>(&FightTipsWnd_EquipStats::OnFollowers);
    Listen<FightMainEvents::ShowFllowTeamEvent>(&FightTipsWnd_EquipStats::OnTeamShown);
    Listen<FightMainEvents::ChangeFllowTeamEvent>(&FightTipsWnd_EquipStats::OnTeam);
    Listen<FightMainEvents::ChangeEquipStatsCanShowEvent>(&FightTipsWnd_EquipStats::OnCanShow);
    OnFollowers();
}

void FightTipsWnd_EquipStats::OnCharacter() {
    const int64_t now = Game::Get<CharacterDataController>().FightVal();
    Change(std::exchange(mCharacter, now), now);
}

void FightTipsWnd_EquipStats::OnFollowers() {
    auto& followers = Game::Get<RetinueController>();
    for (const int unitId : followers.ExistingRntourage()) {
        const int64_t now = followers.GetRetinueInfo(unitId)->FightVal();
        const auto [former, isNew] = mFollowers.try_emplace(unitId, now);
        if (!isNew) Change(std::exchange(former->second, now), now);
    }
}

void FightTipsWnd_EquipStats::OnTeamShown(const FightMainEvents::ShowFllowTeamEvent& event) {
    mTeam = static_cast<int64_t>(FightingController::GetTeamnFightingVal(event.Team));
}

void FightTipsWnd_EquipStats::OnTeam(const FightMainEvents::ChangeFllowTeamEvent& event) {
    const auto now = static_cast<int64_t>(FightingController::GetTeamnFightingVal(event.Team));
    Change(std::exchange(mTeam, now), now);
}

void FightTipsWnd_EquipStats::OnCanShow(const FightMainEvents::ChangeEquipStatsCanShowEvent& event) {
    mDonotShowCount = std::max(mDonotShowCount + (event.CanShow ? -1 : 1), 0);
    if (event.CanShow) Next();
}

void FightTipsWnd_EquipStats::Change(int64_t from, int64_t to) {
    if (from == kUnknown || from == to) return;
    const bool goesOn = from == mLast.To && (from < to) == (mLast.From < mLast.To) && mShowTime < kShown;
    mLast = {goesOn ? mLast.From : from, to};
    mTipsValue.push_back(mLast);
    if (!mDonotShowCount) Next();
}

void FightTipsWnd_EquipStats::Next() {
    mShown.reset();
    SetActive("Tips", !mTipsValue.empty());
    if (mTipsValue.empty()) return;
    mShown = mTipsValue.front();
    mTipsValue.pop_front();
    mShowTime = 0;
    Draw();
}

void FightTipsWnd_EquipStats::Update(float deltaTime) {
    mShowTime += deltaTime;
    if (!mShown) return;
    if (mShowTime >= kShown && !mDonotShowCount) return Next();
    Draw();
}

// First the number rolls, its changing digits in white; then the difference counts up.
void FightTipsWnd_EquipStats::Draw() {
    const auto [from, to] = *mShown;
    const auto at = [](int64_t start, int64_t end, float share) {
        return start + static_cast<int64_t>(static_cast<double>(end - start) * std::clamp(share, 0.0f, 1.0f));
    };
    const int64_t value = at(from, to, mShowTime / kRoll), change = at(0, to - from, mShowTime / kRoll - 1);
    std::string text = std::to_string(value);
    if (value != to) {
        const size_t digits = std::to_string(std::abs(to - from)).size(),
                     kept = text.size() - std::min(digits, text.size());
        text = engine::Format("{0}<color={1}>{2}</color>", text.substr(0, kept), "#ffffff", text.substr(kept));
    }
    SetText(mFightText, text);
    SetText(mChangeText, engine::Format(change >= 0 ? "+{0}" : "{0}", change));
}

}  // namespace VurHotfixRunTime
