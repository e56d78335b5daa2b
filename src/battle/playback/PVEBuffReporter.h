#pragma once
#include "battle/playback/FightReportMgr.h"
#include "engine/Task.h"

namespace Msg {
struct BuffReport;
}

namespace VurHotfixRunTime {

class CloseupMgr;
class UnitGroup;

// Plays buffs outside of fights, on the party of a map's scene; several reports may play at once.
//
//   co_await mBuffs.Play(notice->Buffs, notice->PressureBuffs);
class PVEBuffReporter {
public:
    using Reports = std::vector<std::shared_ptr<Msg::BuffReport>>;
    enum class EOrder {
        Together,  // all buffs at once, then the pressure buffs one by one
        ByType,    // the buffs of one kind at once, kind after kind
        OneByOne,
    };

    void Init(UnitGroup& party, CloseupMgr& closeupMgr);
    // Plays the reports; the task ends with the playback, also if that fails. before: a node to play first, or null.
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
