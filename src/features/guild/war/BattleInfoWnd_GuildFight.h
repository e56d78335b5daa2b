#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/Rows.h"

struct GuildWarBase;

namespace VurHotfixRunTime {

// The war for one chapter, at the right side of the map: who holds it and taxes it, who wants it, and what the hour
// allows to do about it.
class BattleInfoWnd_GuildFight final : public WindowBase {
public:
    void InitData(int position);  // of the chapter on the map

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
    int mPrice = 0;  // that the president offers, in copper
    Rows mBids;
};

}  // namespace VurHotfixRunTime
