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
#include "world/builders/ProcedureTypes.h"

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

void FightTipsWnd_EquipStats::InitData(float fightVal) {
    mTipsValue.clear();
    mShown.reset();
    mDonotShowCount = 0;
    mLast = {};
    mEars.Begin(static_cast<int64_t>(fightVal));
}

void FightTipsWnd_EquipStats::AfterInit() {
    mFightText = Find<engine::Text>("FightText");
    mChangeText = Find<engine::Text>("ChangeText");
}

void FightTipsWnd_EquipStats::AfterShow() {
    constexpr int ORDER = 1202;
    if (!mShown) return Close();
    SetCanvsSortOrder(ORDER);
}

// ---- Events that change a fight value

FightTipsWnd_EquipStats::Ears::Ears(FightTipsWnd_EquipStats& window) : mWindow(window) {
    Listen<CharacterDataCtrlEvents::NotifyModifyCharacterDataEvent>(&Ears::OnCharacter);
    Listen<RetinueEvent::RetinueUpdateEvent>(&Ears::OnFollowers);
    Listen<FightMainEvents::ShowFllowTeamEvent>(&Ears::OnTeamShown);
    Listen<FightMainEvents::ChangeFllowTeamEvent>(&Ears::OnTeam);
    Listen<FightMainEvents::ChangeEquipStatsCanShowEvent>(&Ears::OnCanShow);
    Listen<ProcedureEvents::TransProcedureArgs>(&Ears::OnSceneTrans);
}

void FightTipsWnd_EquipStats::Ears::Begin(int64_t character) {
    mCharacter = character;
    mTeam = kUnknown;
    mFollowers.clear();
    OnFollowers();
}

void FightTipsWnd_EquipStats::Ears::OnCharacter() {
    const int64_t now = Game::Get<CharacterDataController>().FightVal();
    mWindow.Change(std::exchange(mCharacter, now), now);
}

void FightTipsWnd_EquipStats::Ears::OnFollowers() {
    auto& followers = Game::Get<RetinueController>();
    for (const int unitId : followers.ExistingRntourage()) {
        const int64_t now = followers.GetRetinueInfo(unitId)->FightVal();
        const auto [former, isNew] = mFollowers.try_emplace(unitId, now);
        if (!isNew) mWindow.Change(std::exchange(former->second, now), now);
    }
}

void FightTipsWnd_EquipStats::Ears::OnTeamShown(const FightMainEvents::ShowFllowTeamEvent& event) {
    mTeam = static_cast<int64_t>(FightingController::GetTeamnFightingVal(event.Team));
}

void FightTipsWnd_EquipStats::Ears::OnTeam(const FightMainEvents::ChangeFllowTeamEvent& event) {
    const auto now = static_cast<int64_t>(FightingController::GetTeamnFightingVal(event.Team));
    mWindow.Change(std::exchange(mTeam, now), now);
}

void FightTipsWnd_EquipStats::Ears::OnCanShow(const FightMainEvents::ChangeEquipStatsCanShowEvent& event) {
    mWindow.Hold(!event.CanShow);
}

// Forgets all values on the way to the login: the next character has others.
void FightTipsWnd_EquipStats::Ears::OnSceneTrans(const ProcedureEvents::TransProcedureArgs& event) {
    if (event.NextProcedure != EProcedureType::Login) return;
    mWindow.InitData(kUnknown);
    mFollowers.clear();
    mWindow.Close();
}

// ---- What the window shows

void FightTipsWnd_EquipStats::Hold(bool isHeld) {
    mDonotShowCount = std::max(mDonotShowCount + (isHeld ? 1 : -1), 0);
    if (!isHeld) ShowNext();
}

void FightTipsWnd_EquipStats::Change(int64_t from, int64_t to) {
    if (from == kUnknown || from == to) return;
    const bool goesOn = from == mLast.To && (from < to) == (mLast.From < mLast.To) && mShowTime < kShown;
    mLast = {goesOn ? mLast.From : from, to};
    mTipsValue.push_back(mLast);
    if (!mDonotShowCount) ShowNext();
}

void FightTipsWnd_EquipStats::ShowNext() {
    mShown.reset();
    if (mTipsValue.empty()) {
        mShowTime = kShown;  // tells Change() not to join the next change to earlier ones
        return Close();
    }
    mShown = mTipsValue.front();
    mTipsValue.pop_front();
    mShowTime = 0;
    if (!IsVisible()) Game::WindowsMgr().ShowWindow<FightTipsWnd_EquipStats>();
    Draw();
}

void FightTipsWnd_EquipStats::Update(float deltaTime) {
    mShowTime += deltaTime;
    if (!mShown) return;
    if (mShowTime >= kShown && !mDonotShowCount) return ShowNext();
    Draw();
}

// Draws the number rolling to its new value, the changing digits in white, then the difference counting up.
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
    SetText(mChangeText, engine::Format(to >= from ? "+{0}" : "<color=#E37C6B>{0}</color>", change));
}

}  // namespace VurHotfixRunTime
