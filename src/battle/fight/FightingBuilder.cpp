#include "battle/fight/FightingBuilder.h"

#include "battle/fight/BattleQueue.h"
#include "battle/fight/FightSide.h"
#include "battle/fight/FightingController.h"
#include "battle/fight/FightingHelper.h"
#include "battle/playback/PlaybackNeeds.h"
#include "battle/playback/actions/Actions.h"
#include "battle/playback/reports/BTRoundRptGenerate.h"
#include "battle/playback/stage/CloseupMgr.h"
#include "battle/run/PveBattleCtrlEvents.h"
#include "features/character/CharacterDataController.h"
#include "framework/Game.h"
#include "framework/assets/AudioManager.h"
#include "protocol/Fight.h"
#include "startup/log/Logger.h"
#include "tables/catalogue/Presentation.h"
#include "ui/shared/CommonHelper.h"
#include "world/ExtraParams.h"
#include "world/events/FightingCtrlEvents.h"
#include "world/events/FightingEvents.h"
#include "world/hud/UnitHudFlagComponent.h"
#include "world/hud/UnitHudInfoComponent.h"
#include "world/units/Unit.h"
#include "world/units/UnitAnimationController.h"
#include "world/units/UnitEffectComponent.h"
#include "world/units/UnitGroup.h"
#include "world/units/UnitHelper.h"

namespace VurHotfixRunTime {

namespace {

constexpr int kLowHealthEffect = 74;  // row of MessyBase
constexpr const char* kAppearing = "E_Spawn";

BattleQueue& Queue() { return Game::Get<BattleQueue>(); }
FightingController& Fighting() { return Game::Get<FightingController>(); }

// Shows a unit after a delay, together with its marks and, if wanted, its name plate.
engine::Task<> Appear(std::weak_ptr<Unit> coming, float delay, bool hasPlate) {
    const auto show = [&coming, hasPlate](bool isThere) {
        const auto unit = coming.lock();
        if (!unit || !unit->Transform()) return;
        unit->Transform()->SetLocalScale(isThere ? engine::Vec3::One() : engine::Vec3{});
        if (auto* plate = unit->HudInfoComponent()) plate->SetVisible(isThere && hasPlate);
        if (auto* flag = unit->HudFlagComponent()) flag->SetVisible(isThere);
        if (isThere) unit->PlayAmAnimation(kAppearing, true);
    };
    show(false);
    co_await engine::GameSeconds(delay);
    show(true);
}

}  // namespace

FightingBuilder::FightingBuilder(EProcedureType procedure) : mMode(FightMode::Of(procedure)) {}
FightingBuilder::~FightingBuilder() = default;

void FightingBuilder::Init(CloseupMgr& closeupMgr, UnitGroup* party) {
    mCloseupMgr = &closeupMgr;
    mParty = mMode.HasParty ? party : nullptr;
    Listen<FightingCtrlEvents::NoticeStartFightEvent>(&FightingBuilder::OnStartFight);
    Listen<FightingCtrlEvents::NoticeRoundReportEvent>(&FightingBuilder::OnRoundReport);
    Listen<FightingCtrlEvents::NoticeEndFightEvent>(&FightingBuilder::EndFight);
    Listen<FightingCtrlEvents::ForeExitEvent>(&FightingBuilder::EndFight);
    Listen<FightingCtrlEvents::NoticeOperedEvent>(&FightingBuilder::OnChosen);
    Listen<FightingCtrlEvents::SetModeChange>(&FightingBuilder::OnModeChange);
    Listen<PveBattleCtrlEvents::SrvNotifyUpdateMemberEvent>(&FightingBuilder::OnMembersChange);
}

void FightingBuilder::Update(float deltaTime) {
    if (mOwnAttacker) mOwnAttacker->Update(deltaTime);
    if (mDefencer) mDefencer->Update(deltaTime);
    if (!IsFighting()) return;
    mFightingOperateState.Update();
    mFightReportMgr.Update();
    if (mFightReportMgr.IsPlaying() && Fighting().Speed() != mSpeed) BT::PlayAt(mSpeed = Fighting().Speed());
    if (!IsFighting() || engine::Time::UnscaledNow() < mNextLook) return;
    mNextLook = engine::Time::UnscaledNow() + 1;
    ShowLowHealth();
}

// Puts an effect on the units of the player's side whose health is low.
void FightingBuilder::ShowLowHealth() {
    constexpr int kThreshold = 73;  // row of MessyBase
    constexpr float kEndless = 10'000;
    const float threshold = CommonHelper::GetNumber(kThreshold, 0.0f);
    std::erase_if(mLowHealth, [](const auto& shown) { return shown.first.expired(); });
    for (const auto& unit : mAttacker->Units()) {
        auto* effects = unit->EffectComponent();
        const Msg::UnitAttr& attributes = unit->UnitAttrib();
        const bool isLow = static_cast<float>(attributes.Hp) <= threshold * static_cast<float>(attributes.MaxHp);
        const auto shown = mLowHealth.find(unit);
        if (!effects || isLow == (shown != mLowHealth.end())) continue;
        if (isLow) {
            mLowHealth[unit] = effects->PlayEffect(CommonHelper::GetMessyBase(kLowHealthEffect), kEndless, 0, 0);
        } else {
            effects->RemoveEffect(shown->second);
            mLowHealth.erase(shown);
        }
    }
}

void FightingBuilder::Release() {
    StopListening();
    EndFight();
    mMusic.Clear();  // cancels the music that EndFight resumes: the next scene plays its own
    ClearSides();
    mCloseupMgr = nullptr;
    mParty = nullptr;
}

// ---- The start of a fight

void FightingBuilder::OnStartFight() { mTasks.Run(StartFight()); }
void FightingBuilder::Resume() { mTasks.Run(ResumeFight()); }

engine::Task<> FightingBuilder::ResumeFight() {
    co_await StartFight();
    if (Fighting().Fight()) Game::EventMgr().FireNow(FightingEvents::FightingStartEvent{});
}

engine::Task<> FightingBuilder::StartFight() {
    const auto shown = Queue().Take();
    EndFight();  // ends an earlier fight that is still shown
    co_await engine::NextFrame();
    const FightState* fight = Fighting().Fight();
    if (!fight || !mCloseupMgr) co_return;
    auto fighters = fight->Attackers();
    fighters.insert(fighters.end(), fight->Defenders().begin(), fight->Defenders().end());
    for (size_t fighter = 0; fighter < fighters.size(); ++fighter) {
        AddFighter(mPreLoader, *fighters[fighter]);
        // Waits a frame after every two fighters, as AddFighter reads the files of their skills.
        if (fighter % 2 == 1) co_await engine::NextFrame();
    }
    const auto* music = ActionAudioBaseManager::instance().Find(9);
    if (music) mPreLoader.AddPreLoadRes(EABType::Audio, music->AudioName);
    mPreLoader.AddPreLoadRes(EABType::Effect, CommonHelper::GetMessyBase(kLowHealthEffect));
    co_await mPreLoader.StartLoad();
    co_await Game::Get<UnitAnimationController>().GetAnimationClipData(kAppearing);
    co_await engine::NextFrame();  // spreads the work: both sides and the pages are made in different frames

    fight = Fighting().Fight();
    if (!fight) co_return;  // the fight ended while it was loading
    ClearSides();
    mAttacker = mParty;
    if (!mParty) {
        mOwnAttacker = std::make_unique<UnitGroup>();
        mOwnAttacker->Init(fight->Attackers(), mCloseupMgr->Objs.AttackerNode, -1);
        mAttacker = mOwnAttacker.get();
        co_await engine::NextFrame();
        fight = Fighting().Fight();
        if (!fight) co_return;
    }
    mDefencer = std::make_unique<UnitGroup>();
    const auto boss =
        mMode.Procedure == EProcedureType::GuildBoss ? EUnitTypeFlag::GuildBoss : EUnitTypeFlag::WorldBoss;
    mDefencer->Init(fight->Defenders(), mCloseupMgr->Objs.DefencerNode, 1, mMode.IsBoss, boss);
    for (int place = 0; place < mDefencer->Count(); ++place)
        Appear(mDefencer->Units()[static_cast<size_t>(place)], static_cast<float>(place) * 0.15f, !mMode.IsStaged)
            .Forget();
    mDefencer->PlayAnimation("idle_atk");
    FightingHelper::SetCurrFightingUnitGroup(mAttacker, mDefencer.get());
    ShowSide(*mAttacker, fight->Attackers());
    if (mMode.HidesFoesHealth) mDefencer->HideHealth();
    if (mMode.IsStaged)
        for (const auto& unit : mAttacker->Units()) unit->HudInfoComponent()->SetVisible(false);
    if (music) {
        mMusic.Clear();
        Game::AudioMgr().StopBackgroundMusic();
        mFightBgmID = Game::AudioMgr().Play2DSoundByNameEx(music->AudioName, mMode.IsMusicLooped);
    }
    if (!mMode.IsLive) co_return;
    co_await engine::NextFrame();
    Choose();
}

// ---- Rounds of a fight

void FightingBuilder::OnRoundReport(const FightingCtrlEvents::NoticeRoundReportEvent& event) {
    if (!IsFighting()) return;
    mFightingOperateState.Release();
    mWatching.Clear();
    // Turns the pages back to the player's own character if they show another unit.
    if (!mCommanded.empty() && Fighting().mCurRole != mCommanded.front())
        Game::EventMgr().FireNow(FightingCtrlEvents::NoticeRoleChange{mCommanded.front()});
    // Hides the waiting signs of all commanded units: Waiting skips those of followers.
    for (const int64_t unit : mCommanded) ShowWaiting(unit, false);
    mCommanded.clear();
    Waiting(false);
    Game::EventMgr().FireNow(FightingEvents::ReleaseSkillCountdownEvent{0});
    Queue().AfterCommand([this] { OnRoundOver(); });
    mTasks.Run(PlayRound(event.Data));
}

engine::Task<> FightingBuilder::PlayRound(std::shared_ptr<const Msg::RoundReport> report) {
    const auto shown = Queue().Take();
    AddRound(mPreLoader, *report);
    co_await mPreLoader.StartLoad();
    BT::BTDatabase stage;
    stage.Attacker = mAttacker;
    stage.Defencer = mDefencer.get();
    stage.Closeups = mCloseupMgr;
    mSpeed = Fighting().Speed();
    mFightReportMgr.Start(BTRoundRptGenerate::GenerateRoundReportNode(*report, mSpeed), stage, shown);
}

// After a round, shows both sides as the server has them, even if the round wasn't shown; lets the player choose.
void FightingBuilder::OnRoundOver() {
    const FightState* fight = Fighting().Fight();
    if (!fight || !IsFighting()) return;
    ShowSide(*mAttacker, fight->Attackers());
    ShowSide(*mDefencer, fight->Defenders());
    if (mMode.IsLive && !Fighting().IsLastRound() && Queue().RoundsWaiting() == 0) Choose();
}

// Ends all that is shown of a fight. In a run the enemies disappear; in other modes both sides can still be seen behind
// the window with the result.
void FightingBuilder::EndFight() {
    mTasks.Clear();
    mWatching.Clear();
    mFightingOperateState.Release();
    mCommanded.clear();
    mFightReportMgr.Release();
    if (IsFighting()) {
        Waiting(false);
        for (UnitGroup* side : {mAttacker, mDefencer.get()}) side->PlayAnimation("idle_atk");  // ends cut-off poses
        Game::EventMgr().FireNow(FightingEvents::ReleaseSkillCountdownEvent{0});               // hides the countdown
    }
    FightingHelper::ClearCurrUnitGroup();
    for (const auto& [weak, effect] : std::exchange(mLowHealth, {}))
        if (const auto unit = weak.lock(); unit && unit->EffectComponent())
            unit->EffectComponent()->RemoveEffect(effect);
    mAttacker = nullptr;
    if (mParty) ClearSides();
    mPreLoader.Release();
    if (!mFightBgmID) return;
    Game::AudioMgr().StopSound(std::exchange(mFightBgmID, 0));
    mMusic.Run(ResumeMusic());
}

// Starts the scene's music again after a moment, unless the player has left the scene by then.
engine::Task<> FightingBuilder::ResumeMusic() {
    constexpr float kSilence = 1;
    co_await engine::Seconds(kSilence);
    Game::AudioMgr().PlayBackgroundMusic();
}

void FightingBuilder::ClearSides() {
    mOwnAttacker = nullptr;
    mDefencer = nullptr;
}

// ---- Choices of skills and targets

// Returns the units for which the player may choose: first his own character, then in a run the followers that it
// leads, in other modes the other units of its side.
std::vector<int64_t> FightingBuilder::CommandedUnits() const {
    const FightState* fight = Fighting().Fight();
    const int64_t self = Game::Get<CharacterDataController>().UUID();
    const auto own = fight->Find(self);
    std::vector<int64_t> units;
    if (own) units.push_back(self);
    const auto isLed = [&](const Msg::BattleUnitData& unit) {
        return unit.OwnerId == self && !unit.LeaderFlag && (!own || own->LeaderFlag);
    };
    for (const auto& unit : fight->Attackers())
        if (unit->Uuid != self && (!mMode.HasParty || isLed(*unit))) units.push_back(unit->Uuid);
    constexpr size_t kMost = 4;
    if (units.size() > kMost) units.resize(kMost);
    return units;
}

void FightingBuilder::Choose() {
    if (!Fighting().Fight()) return;
    mCommanded = CommandedUnits();
    mDecided = 0;
    Waiting(true);
    if (mCommanded.empty())
        mWatching.Run(LetOthersChoose());
    else
        mTasks.Run(ChooseInTurn());
}

// Asks the server to choose when the turn's time is up. Runs while the player commands no unit, as the server may still
// wait for him.
engine::Task<> FightingBuilder::LetOthersChoose() {
    co_await engine::Seconds(ExtraParams::FightReleaseSkillTime);
    if (!mMode.IsStaged) Fighting().ReqAutoChoose();
}

// Lets the player choose for his character, and in full manual mode for his other units. He may change the mode while
// he chooses.
engine::Task<> FightingBuilder::ChooseInTurn() {
    const auto isNext = [this] {
        return mDecided < mCommanded.size() && (mDecided == 0 || Fighting().Mode() == Msg::SetModeType::FullManual);
    };
    mIsChoosing = true;
    while (isNext()) {
        const int64_t unit = mCommanded[mDecided];
        Game::EventMgr().FireNow(FightingCtrlEvents::NoticeRoleChange{unit});
        const auto asked = mFightingOperateState.Start(unit, *mAttacker, *mDefencer, mMode);
        ShowWaiting(unit, true);
        const auto choice = co_await asked;
        ShowWaiting(unit, false);
        ++mDecided;
        // When the time is up, the server decides for all units that are left.
        if (!choice) mDecided = mCommanded.size();
        if (!mMode.IsStaged) SendChoice(unit, choice);
        Game::EventMgr().FireNow(FightingEvents::OperateFinishEvent{});
    }
    EndChoosing();
}

void FightingBuilder::EndChoosing() {
    mIsChoosing = false;
    if (mCommanded.empty()) return;  // the round's report has come while the player was choosing
    for (const int64_t unit : mCommanded) ShowWaiting(unit, false);
    Game::EventMgr().FireNow(FightingCtrlEvents::NoticeRoleChange{mCommanded.front()});
    Game::EventMgr().FireNow(FightingEvents::ReleaseSkillCountdownEvent{0});
}

// Lets the player choose for his other units when full manual mode begins: the server may wait for these choices.
void FightingBuilder::OnModeChange() {
    const bool isFull = Fighting().Mode() == Msg::SetModeType::FullManual;
    if (isFull && !mIsChoosing && mDecided < mCommanded.size()) mTasks.Run(ChooseInTurn());
}

// Updates which units the player decides for when the party's leader changes, even while he is choosing.
void FightingBuilder::OnMembersChange() {
    if (!mDefencer || !mMode.IsLive || !Fighting().Fight() || Fighting().IsLastRound()) return;
    const auto units = CommandedUnits();
    if (units == mCommanded) return;
    if (mCommanded.empty()) {
        mWatching.Clear();
        return Choose();
    }
    if (mIsChoosing && mDecided >= units.size()) {  // the player is choosing for a unit that is no longer his
        mFightingOperateState.Release();
        EndChoosing();
    }
    mCommanded = units;
    OnModeChange();
}

void FightingBuilder::SendChoice(int64_t unit, const FightingOperateState::Answer& choice) {
    if (!choice) return Fighting().ReqAutoChoose();
    if (choice->IsSkill)
        return Fighting().ReqChooseSkill(static_cast<uint32_t>(choice->SkillID), choice->Targets, unit);
    Fighting().ReqChooseItem(choice->SlotIndex, choice->Targets.front(), Game::Get<CharacterDataController>().UUID());
}

// Shows or hides the waiting sign over every player's character in the fight.
void FightingBuilder::Waiting(bool show) const {
    for (const UnitGroup* side : {mAttacker, mDefencer.get()})
        for (const auto& unit : side->Units())
            if (auto* flag = unit->HudFlagComponent(); flag && UnitHelper::IsRole(unit->UnitType()))
                flag->DisplayWaiting(show);
}

void FightingBuilder::ShowWaiting(int64_t uuid, bool show) const {
    const Unit* unit = FightingHelper::FindUnit(uuid, {mAttacker, mDefencer.get()});
    if (auto* flag = unit ? unit->HudFlagComponent() : nullptr) flag->DisplayWaiting(show);
}

void FightingBuilder::OnChosen(const FightingCtrlEvents::NoticeOperedEvent& event) {
    for (const int64_t uuid : event.Data->PlayerId) ShowWaiting(uuid, false);
}

}  // namespace VurHotfixRunTime
