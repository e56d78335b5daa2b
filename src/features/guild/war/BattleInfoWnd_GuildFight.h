#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

struct GuildWarBase;

namespace VurHotfixRunTime {

// Shows the war for one chapter, at the right side of the map: which guild holds and taxes it, which guilds want it,
// and what the player can do at this hour.
class BattleInfoWnd_GuildFight final : public WindowBase {
public:
    void InitData(int position);  // the chapter's place on the map

protected:
    void AfterInit() override;
    void AfterShow() override;
    void BeforeClose() override;

private:
    void Refresh();
    void ShowHolder();
    void ShowDeclaring();
    void ShowPairing();
    void ShowBids();
    std::string BidState() const;
    void ChangePrice(int steps);
    void ChangeRate(int by) const;
    void Declare() const;

    const ::GuildWarBase* mChapter = nullptr;
    int mPrice = 0;  // what the president offers, in copper
    Rows mBids;
};

}  // namespace VurHotfixRunTime
