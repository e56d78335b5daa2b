#include "features/modes/abyss/AbyssWnd_Preview.h"

#include "features/modes/abyss/AbyssController.h"
#include "features/modes/abyss/AbyssEvents.h"
#include "protocol/Abyss.h"
#include "protocol/Units.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Towers.h"
#include "tables/catalogue/Units.h"
#include "ui/Window.h"
#include "ui/people/RankRow.h"

namespace VurHotfixRunTime {

static const auto sType = Describe<AbyssWnd_Preview, WindowBase>();

void AbyssWnd_Preview::AfterInit() {
    mBosses.Use(Find("Bosses"), Find("Boss"), "BossName_Active");
    mBosses.OnSelect([this](int64_t boss) { SelectBoss(boss); });
    mRanks.Use(Find("SpeedRank"));
}

void AbyssWnd_Preview::AfterShow() {
    Listen<AbyssEvents::L2C_AbyssRankEvent>(&AbyssWnd_Preview::OnRank);
    std::vector<AbyssBossBase> bosses = AbyssBossBaseManager::instance().Rows();
    std::erase_if(bosses, [this](const auto& boss) { return boss.mapId != mFloor; });
    mBosses.Fill(bosses, &AbyssBossBase::id, [this](engine::Node* row, const AbyssBossBase& boss) {
        const auto* unit = UnitBaseManager::instance().Find(boss.bossid);
        SetText("Name", unit ? unit->Name : engine::Format("没有BossID:{0}", boss.bossid), row);
        SetIcon("Icon", EIconType::Unit, unit ? unit->Icon : "", row);
    });
    if (mBosses.Selected() == Rows::kNone)
        mBosses.SelectFirst();
    else
        SelectBoss(mBosses.Selected());
}

// Asks for the boss's ranking, and shows what is known of it until the answer comes.
void AbyssWnd_Preview::SelectBoss(int64_t boss) {
    Game::Get<AbyssController>().C2L_AbyssRank(static_cast<int>(boss));
    mRanks.Clear();  // another ranking begins at its first place
    ShowKills();
}

void AbyssWnd_Preview::OnRank(const AbyssEvents::L2C_AbyssRankEvent& event) {
    if (event.BossId == mBosses.Selected()) ShowKills();
}

void AbyssWnd_Preview::ShowKills() {
    constexpr int kTime = 31045;
    const auto known = Game::Get<AbyssController>().RankOf(static_cast<int>(mBosses.Selected()));
    auto ranks = known ? known->Rank : decltype(known->Rank)();
    std::ranges::stable_sort(ranks, {}, &Msg::AbyssRankItem::Idx);
    mRanks.Fill(ranks, [this](engine::Node* row, const Msg::AbyssRankItem& rank) {
        ShowRank(row, rank.Idx + 1);
        SetText("Time", CommonHelper::Format(kTime, static_cast<int64_t>(rank.Time)), row);
        ShowTeam(Find("Team", row), rank.Team);
    });
    SetActive("Nobody", !known || known->FirstTeam.empty());
    ShowTeam(Find("FirstTeam"), known ? known->FirstTeam : Team());
}

void AbyssWnd_Preview::ShowTeam(engine::Node* place, const Team& team) {
    for (size_t seat = 0; seat < place->Children().size(); ++seat) {
        engine::Node* cell = place->Child(seat);
        SetActive(cell, seat < team.size());
        if (seat < team.size()) PersonCell::Show(cell, PersonInfo::Of(*team[seat]), &SkinBase::ChatIcon);
    }
}

}  // namespace VurHotfixRunTime
