#pragma once
#include "battle/fight/FightState.h"
#include "framework/ControllerBase.h"
#include "framework/commands/Requests.h"
#include "protocol/Units.h"

namespace Msg {
struct L2C_NoticeEndFight;
}

namespace VurHotfixRunTime {

enum class EProcedureType;
namespace FightingCtrlEvents {
struct NoticeRoleChange;
}

// The fight under way, whatever its mode: who fights and how they are, what the player asks for, how fast it plays. The
// scene shows each round as it comes (FightingBuilder); the state follows when the round is over, shown or not:
//
//   if (const FightState* fight = Game::Get<FightingController>().Fight()) fight->Attackers();
class FightingController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;
    void Update(float deltaTime) override;
    void Reset() override;

    // ---- The fight
    const FightState* Fight() const { return mFight ? &*mFight : nullptr; }  // none between fights
    bool IsLastRound() const { return mIsLastRound; }                        // nobody chooses any more
    int64_t mCurRole = 0;                                                    // the player decides for this unit
    std::shared_ptr<Msg::FightInfoDef> cache;                                // how the last fight began
    // Goes on with a fight that the server tells of after a break.
    void Continue(const FightState& fight);
    void SetLeader(int64_t uuid);  // of the party that fights
    // At once, without the server's word; what is still shown of the fight ends.
    void LeaveFight();
    // At once between fights, else when the one under way is over: for what must not be told meanwhile.
    void AfterFight(std::function<void()> action);

    // ---- How it has ended. Only the mode's own scene shows that, once the last round was seen: what comes while it
    // loads is kept for it, what comes when the player is somewhere else is not shown.
    void ShowResult(EProcedureType mode, std::function<void()> show);
    void SetScene(bool stands);  // one that shows results

    // ---- Who decides: the player for his character or for all his units, or the server. Whoever shows what surrounds
    // a mode's fights takes this over until he closes; from then on the mode's server hears of each change:
    //
    //   Fighting().TakeMode(kMode, Msg::SetModeType::SemiManual, [](auto mode) { Boss().C2L_WbSetMode(mode); });
    //   Fighting().SetMode(Msg::SetModeType::Hosting);
    Msg::SetModeType Mode() const { return mSetMode; }
    Msg::SetModeType ModeByHand() const { return mByHand; }  // the same but for hosting: before it, and after it
    void TakeMode(EProcedureType taker, Msg::SetModeType mode, std::function<void(Msg::SetModeType)> tell);
    void LeaveMode(EProcedureType taker);
    void SetMode(Msg::SetModeType mode);
    void SwitchHosting() { SetMode(mSetMode == Msg::SetModeType::Hosting ? mByHand : Msg::SetModeType::Hosting); }
    void SetModeByHand(Msg::SetModeType mode);                    // hosting stays on
    void OnSetMode(EProcedureType taker, Msg::SetModeType mode);  // the server says so

    // ---- How it is played
    bool isTeam = false, isAbyss = false, isGuide = false;  // the dungeon run under way
    // The player's step, 1 to 3; in a team and in guided runs everybody has 2.
    int Speed() const { return isTeam || isGuide ? 2 : mSpeed; }
    void SetSpeed(int speed) { mSpeed = speed; }
    int DiplaySpeed() const;  // as the player reads it

    // ---- What the player wants
    void ReqChooseSkill(uint32_t skillID, const std::vector<int64_t>& targets, int64_t dstId);
    void ReqChooseItem(int slot, int64_t target, int64_t dstId);
    void ReqAutoChoose();  // the server chooses

    // ---- Line-ups. In them 1 stands for the player's character, as its own number does.
    struct IFightingUnitItem {
        virtual ~IFightingUnitItem() = default;
        virtual int64_t GetId() const = 0;
    };
    template <class T>
    static std::vector<int64_t> GetTeam(const std::vector<T*>& items) {
        std::vector<int64_t> team;
        for (T* item : items)
            if (const auto* member = dynamic_cast<const IFightingUnitItem*>(item)) team.push_back(member->GetId());
        return team;
    }
    static float GetTeamnFightingVal(const std::vector<int64_t>& team);
    static float GetFightingValByTeamId(int64_t id);

private:
    struct Replies;
    void OnRoleChange(const FightingCtrlEvents::NoticeRoleChange& event);
    void Start(const std::shared_ptr<Msg::FightInfoDef>& info);
    void PlayRound(const std::shared_ptr<Msg::RoundReport>& report);
    void End(const std::shared_ptr<Msg::L2C_NoticeEndFight>& notice);
    void Finish();
    void SeeResult();
    void ApplyMode(Msg::SetModeType mode);
    void RequestChoiceSoon();
    bool IsChoiceOpen() const { return Requests::IsOpen(mChoice.Number()); }

    std::optional<FightState> mFight;
    std::vector<std::function<void()>> mAfterFight;
    bool mIsLastRound = false;
    bool mHasEnded = false;  // as the server says; the last round is still to come
    float mTimeToEnd = 0;    // seconds; 0: nobody waits for the end
    int mSpeed = 1;

    bool mHasScene = false, mIsRoundShown = false;
    std::function<void()> mResult;
    EProcedureType mModeTaker{};
    std::function<void(Msg::SetModeType)> mTellMode;
    Msg::SetModeType mSetMode = Msg::SetModeType::SemiManual, mByHand = Msg::SetModeType::SemiManual;
    double mNextChoice = 0;  // when the server is asked to choose; 0: not now
    Requests::Wait mChoice;  // for the answer to the last choice
};

}  // namespace VurHotfixRunTime
