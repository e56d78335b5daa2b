#pragma once
#include <deque>

#include "ui/framework/WindowBase.h"

namespace engine {
class Text;
}

namespace VurHotfixRunTime {

namespace FightMainEvents {
struct ChangeEquipStatsCanShowEvent;
struct ChangeFllowTeamEvent;
struct ShowFllowTeamEvent;
}  // namespace FightMainEvents
namespace ProcedureEvents {
struct TransProcedureArgs;
}

// Shows how a fight value changes, of the character, a follower or a team: the number rolls from the old value to the
// new one. Changes of one value in one direction that follow each other closely become one. The window opens with a
// change, wherever the player is, and closes after the last one.
class FightTipsWnd_EquipStats final : public WindowBase {
public:
    FightTipsWnd_EquipStats();
    bool IsLoadAsync() const override { return false; }
    // Takes fightVal as the character's present fight value, and drops the changes that wait.
    void InitData(float fightVal);

protected:
    void AfterInit() override;
    void AfterShow() override;
    void Update(float deltaTime) override;

private:
    static constexpr int64_t kUnknown = -1;
    struct TipsData {
        int64_t From = kUnknown, To = kUnknown;
    };

    // Listens for changes, also while the window is closed, and remembers what each value was before.
    class Ears final : public VurHotfixFramework::EventListener {
    public:
        explicit Ears(FightTipsWnd_EquipStats& window);
        void Begin(int64_t character);

    private:
        void OnCharacter();
        void OnFollowers();
        void OnTeamShown(const FightMainEvents::ShowFllowTeamEvent& event);
        void OnTeam(const FightMainEvents::ChangeFllowTeamEvent& event);
        void OnCanShow(const FightMainEvents::ChangeEquipStatsCanShowEvent& event);
        void OnSceneTrans(const ProcedureEvents::TransProcedureArgs& event);

        FightTipsWnd_EquipStats& mWindow;
        int64_t mCharacter = kUnknown, mTeam = kUnknown;
        std::map<int, int64_t> mFollowers;  // fight values by unit
    };

    void Change(int64_t from, int64_t to);
    void Hold(bool isHeld);
    void ShowNext();
    void Draw();

    engine::Text *mFightText = nullptr, *mChangeText = nullptr;
    std::deque<TipsData> mTipsValue;  // changes that wait to be shown
    std::optional<TipsData> mShown;
    float mShowTime = 5;  // seconds since the shown change began
    TipsData mLast;       // the latest change, shown or waiting
    int mDonotShowCount = 0;
    Ears mEars{*this};
};

}  // namespace VurHotfixRunTime
