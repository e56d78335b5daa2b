#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

struct BattleBase;

namespace VurHotfixRunTime {

// A tab of the teams' hall. The player chooses a battle, sees its teams, and may open a room for it.
class TeamPage : public WindowBase {
protected:
    void AfterInit() override;

    // Writes above the list which mission's teams it shows. Without names: all teams.
    void ShowTitle(const std::string& mission = {}, const std::string& chapter = {});
    virtual void ShowAll() = 0;  // deselects the battle, and lists the teams of all battles
    // Returns whether the player may open a room for this battle; tells him why not.
    virtual bool CanCreate(const ::BattleBase& battle) const;
    // Returns the chosen battle; if no battle is chosen, asks the player to choose.
    const ::BattleBase* CheckChosen() const;

    static constexpr int kNone = -1;
    int mBattleId = kNone;

private:
    void CreateTeam();
};

// A tab with a single list of battles.
class TeamChoices : public TeamPage {
protected:
    struct Choice {
        int battleId;
        std::string name, title;
        bool isOpen;
        std::function<void()> ask;  // requests the battle's teams
    };
    static Choice Dungeon(const ::BattleBase& battle, const std::string& title, int level);
    // Which teams the tab lists until the player chooses a battle.
    enum List { OfDungeons, OfAll };
    TeamChoices(List first, std::vector<Choice> (*choices)()) : mMakeChoices(choices), mFirst(first) {}
    void AfterInit() override;
    void AfterShow() override;
    void ShowAll() override { ShowTeams(true); }

private:
    void Choose(int64_t battleId);
    void ShowTeams(bool isWhole);

    std::vector<Choice> (*const mMakeChoices)();
    const List mFirst;
    std::vector<Choice> mChoices;
    Rows mRows;
};

class TeamWnd_Boss final : public TeamChoices {
public:
    TeamWnd_Boss();
};
class TeamWnd_Abyss final : public TeamChoices {
public:
    TeamWnd_Abyss();
};
class TeamWnd_Infinite final : public TeamChoices {  // treasure maps
public:
    TeamWnd_Infinite();
};

}  // namespace VurHotfixRunTime
