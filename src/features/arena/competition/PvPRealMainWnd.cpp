#include "battle/hud/SampleFight.h"
#include "battle/hud/SidesWnd.h"
#include "features/arena/competition/PVPUIController.h"
#include "framework/Records.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/PVPRealCommands.h"
#include "rules/AddTo.h"
#include "tables/catalogue/Characters.h"
#include "tables/catalogue/Followers.h"
#include "ui/Window.h"
#include "ui/people/UnitItem.h"
#include "world/events/FightingCtrlEvents.h"

namespace VurHotfixRunTime {

// Shows both sides of a duel, and who fights beside the opponent.
class PvPRealMainWnd final : public SidesWnd {
public:
    const char* BundleName() const override { return "pvpRealMainWnd"; }

protected:
    void AfterShow() override {
        SidesWnd::AfterShow();
        Listen<PvpUIEvent::PvpInfoEvent>(&PvPRealMainWnd::OnPvpInfo);
        Listen<FightingCtrlEvents::BTUnitDeadEvent>(&PvPRealMainWnd::OnUnitDead);
        SetActive("Others", false);
    }
    void BeforeClose() override { mHeads.Dispose(); }

private:
    void OnPvpInfo(const PvpUIEvent::PvpInfoEvent& event);
    void OnUnitDead(const FightingCtrlEvents::BTUnitDeadEvent& event);

    UnitItems mHeads;
    std::map<int64_t, engine::Node*> mFollowers;
};
static const auto sSides = Describe<PvPRealMainWnd, WindowBase>();

static const SampleWindow<PvPRealMainWnd> sSample{[] {
    BeginSampleFight({{1020, "白露"}, {2001, "阿灰"}, {2002, "贺老三"}});
    Game::WindowsMgr().ShowWindow<PvPRealMainWnd>();
    ReceiveCommand<L2C_PvpInfoCommand>([](Msg::L2C_PvpInfo& info) {
        for (const int unit : {1020, 2001, 2002}) {
            auto& shown = Records::Add(info.BattleUnitDatas);
            shown.UnitID = unit;
            shown.Level = 46;
            shown.FightVal = 1200;
        }
    });
}};

void PvPRealMainWnd::OnPvpInfo(const PvpUIEvent::PvpInfoEvent& event) {
    int strength = 0;
    size_t place = 0;
    mFollowers.clear();
    const auto& places = Find("FollowList")->Children();
    for (const auto& unit : event.data->BattleUnitDatas) {
        if (!unit) continue;
        AddTo(strength, unit->FightVal);
        const auto* follower = RetinueBaseManager::instance().Find(unit->UnitID);
        if (!follower || place == places.size()) continue;
        engine::Node* cell = places[place++].get();
        mFollowers[unit->Uuid] = cell;
        mHeads.Of(cell).ShowFollower({.skin = SkinOf(unit->UnitID), .level = unit->Level, .rare = follower->Rare});
        SetActive("Dead", false, cell);
    }
    for (size_t free = 0; free < places.size(); ++free) SetActive(places[free].get(), free < place);
    SetText("FightText", strength);
    SetActive("Others", true);
}

void PvPRealMainWnd::OnUnitDead(const FightingCtrlEvents::BTUnitDeadEvent& event) {
    const auto fallen = mFollowers.find(event.uuid);
    if (fallen != mFollowers.end()) SetActive("Dead", true, fallen->second);
}

}  // namespace VurHotfixRunTime
