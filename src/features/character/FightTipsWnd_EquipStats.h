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

// How the fight value changes, whoever's it is: the number rolls from what it was to what it is. Changes of one value
// in one direction that follow each other closely become one. The window comes with a change, wherever the player is,
// and goes with the last one.
class FightTipsWnd_EquipStats final : public WindowBase {
public:
    FightTipsWnd_EquipStats();
    bool IsLoadAsync() const override { return false; }
    // From here on changes count; what was waiting belongs to another scene.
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

    // Hears of changes while the window is closed, too, and knows what each value was before.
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
        std::map<int, int64_t> mFollowers;  // by units
    };

    void Change(int64_t from, int64_t to);
    void Hold(bool isHeld);
    void Next();
    void Draw();

    engine::Text *mFightText = nullptr, *mChangeText = nullptr;
    std::deque<TipsData> mTipsValue;  // waiting
    std::optional<TipsData> mShown;
    float mShowTime = 5;  // since the one shown began
    TipsData mLast;       // that was told of
    int mDonotShowCount = 0;
    Ears mEars{*this};
};

}  // namespace VurHotfixRunTime
