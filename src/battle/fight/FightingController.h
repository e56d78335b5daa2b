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

// Keeps the current fight, whatever its mode: its units, who decides for them, its speed, and the requests to the
// server. FightingBuilder shows each round; its results enter the state when the round is over, shown or not:
//
//   if (const FightState* fight = Game::Get<FightingController>().Fight()) fight->Attackers();
class FightingController final : public VurHotfixFramework::ControllerBase {
public:
    void Init() override;
    void Update(float deltaTime) override;
    void Reset() override;

    // ---- The fight under way
    const FightState* Fight() const { return mFight ? &*mFight : nullptr; }  // null between fights
    bool IsLastRound() const { return mIsLastRound; }                        // true once the last round has come
    int64_t mCurRole = 0;                                                    // the player decides for this unit
    std::shared_ptr<Msg::FightInfoDef> cache;                                // the last fight as it began
    // Sets the current fight: a new one, or one that goes on after a lost connection.
    void Continue(const FightState& fight);
    void SetLeader(int64_t uuid);  // marks the new leader of the party
    // Ends the fight and all that is shown of it at once, without waiting for the server.
    void LeaveFight();
    // Runs the action when the current fight is over; at once if there is none.
    void AfterFight(std::function<void()> action);

    // ---- The result. It is shown when the fight is over and the scene of its mode is loaded. A result that comes
    // while that scene loads waits; one that comes in another scene is dropped.
    void ShowResult(EProcedureType mode, std::function<void()> show);
    void SetSceneLoaded(bool isLoaded);  // tells whether a scene that can show results is loaded

    // ---- The mode: the player decides for his character or for all his units, or the server decides. A window for one
    // kind of fight takes the mode over while it is open, and sends each change to the server in its own way:
    //
    //   Fighting().TakeMode(kMode, Msg::SetModeType::SemiManual, [](auto mode) { Boss().C2L_WbSetMode(mode); });
    //   Fighting().SetMode(Msg::SetModeType::Hosting);
    Msg::SetModeType Mode() const { return mSetMode; }
    Msg::SetModeType ModeByHand() const { return mByHand; }  // the last mode other than hosting
    void TakeMode(EProcedureType taker, Msg::SetModeType mode, std::function<void(Msg::SetModeType)> tell);
    void LeaveMode(EProcedureType taker);
    void SetMode(Msg::SetModeType mode);
    void SwitchHosting() { SetMode(mSetMode == Msg::SetModeType::Hosting ? mByHand : Msg::SetModeType::Hosting); }
    void SetModeByHand(Msg::SetModeType mode);                    // sets the mode; during hosting, the one to follow
    void OnSetMode(EProcedureType taker, Msg::SetModeType mode);  // applies the mode that the server has set

    // ---- How the fight is played
    bool isTeam = false, isAbyss = false, isGuide = false;  // kind of the dungeon run under way
    // Returns the speed that the player has set, 1 to 3; in a team and in guided runs always 2.
    int Speed() const { return isTeam || isGuide ? 2 : mSpeed; }
    void SetSpeed(int speed) { mSpeed = speed; }
    int DiplaySpeed() const;  // the speed as the player reads it: 1, 2 or 4

    // ---- Requests to the server: choices for a unit
    void ReqChooseSkill(uint32_t skillID, const std::vector<int64_t>& targets, int64_t dstId);
    void ReqChooseItem(int slot, int64_t target, int64_t dstId);
    void ReqAutoChoose();  // asks the server to choose

    // ---- Line-ups: lists of followers' RIds. Both 1 and the character's own id mean the player's character.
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
    void TryShowResult();
    void ApplyMode(Msg::SetModeType mode);
    void RequestChoiceSoon();
    bool IsChoiceOpen() const { return Requests::IsOpen(mChoosing.Number()); }

    std::optional<FightState> mFight;
    std::vector<std::function<void()>> mAfterFight;
    bool mIsLastRound = false;
    bool mHasEnded = false;  // the server has sent the fight's end, but not yet its last round
    float mTimeToEnd = 0;    // seconds until the client itself ends the fight; 0: it doesn't
    int mSpeed = 1;

    bool mHasScene = false, mIsRoundShown = false;
    std::function<void()> mResult;
    EProcedureType mModeTaker{};
    std::function<void(Msg::SetModeType)> mTellMode;
    Msg::SetModeType mSetMode = Msg::SetModeType::SemiManual, mByHand = Msg::SetModeType::SemiManual;
    double mNextChoice = 0;    // when to ask the server next to choose for the player; 0: no request is planned
    Requests::Wait mChoosing;  // waits for the answer to the last choice
};

}  // namespace VurHotfixRunTime
