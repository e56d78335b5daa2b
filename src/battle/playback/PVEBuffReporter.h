#pragma once
#include "battle/playback/FightReportMgr.h"
#include "engine/Task.h"

namespace Msg {
struct BuffReport;
}

namespace VurHotfixRunTime {

class CloseupMgr;
class UnitGroup;

// Buffs outside of fights: the scene of a map plays them on its party, several reports at once if they come so.
//
//   co_await mBuffs.Play(notice->Buffs, notice->PressureBuffs);
class PVEBuffReporter {
public:
    using Reports = std::vector<std::shared_ptr<Msg::BuffReport>>;
    enum class EOrder {
        Together,  // the buffs at once, then what weighs on the mind, one by one
        ByType,    // those of a kind at once
        OneByOne,
    };

    void Init(UnitGroup& party, CloseupMgr& closeupMgr);
    // Ends with the playback, in whatever way. Before: something to play first, the use of an item, say.
    engine::Task<> Play(const Reports& buffs, const Reports& pressureBuffs, EOrder order = EOrder::Together,
                        BT::BTNodePtr before = nullptr);
    void Update();
    void Release() { mPlaying.clear(); }
    bool IsPlaying() const { return !mPlaying.empty(); }

private:
    BT::BTDatabase mStage;
    std::vector<std::unique_ptr<FightReportMgr>> mPlaying;
};

}  // namespace VurHotfixRunTime
