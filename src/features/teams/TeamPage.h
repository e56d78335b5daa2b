#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

struct BattleBase;

namespace VurHotfixRunTime {

// A tab of the hall. The player chooses a battle there, whose teams are listed then, and may open a room for it.
class TeamPage : public WindowBase {
protected:
    void AfterInit() override;

    // Over the list: whose teams these are. Without names: everybody's.
    void ShowTitle(const std::string& mission = {}, const std::string& chapter = {});
    virtual void ShowAll() = 0;  // nothing is chosen any more
    // Whether the player may open a room for it; tells him why not.
    virtual bool CanCreate(const ::BattleBase& battle) const;
    // The chosen one; asks the player to choose when there is none.
    const ::BattleBase* Chosen() const;

    static constexpr int kNone = -1;
    int mBattleId = kNone;

private:
    void CreateTeam();
};

// One list to choose from.
class TeamChoices : public TeamPage {
protected:
    struct Choice {
        int battleId;
        std::string name, title;
        bool isOpen;
        std::function<void()> ask;  // for its teams
    };
    static Choice Dungeon(const ::BattleBase& battle, const std::string& title, int level);
    // Whose teams are listed first.
    enum List { OfDungeons, OfAll };
    TeamChoices(List first, std::vector<Choice> (*choices)()) : mMakeChoices(choices), mFirst(first) {}
    void AfterInit() override;
    void AfterShow() override;
    void ShowAll() override { ShowEverybodys(true); }

private:
    void Choose(int64_t battleId);
    void ShowEverybodys(bool isWhole);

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
