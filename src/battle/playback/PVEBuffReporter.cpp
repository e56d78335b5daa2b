#include "battle/playback/PVEBuffReporter.h"

#include "battle/playback/reports/BTBuffReportGenerate.h"
#include "battle/playback/stage/CloseupMgr.h"
#include "world/builders/GameDefine.h"
#include "world/units/UnitGroup.h"

namespace VurHotfixRunTime {

void PVEBuffReporter::Init(UnitGroup& party, CloseupMgr& closeupMgr) {
    mStage = {};
    mStage.Kind = EBTReportType::BuffOnly;
    mStage.Party = &party;
    mStage.Closeups = &closeupMgr;
}

engine::Task<> PVEBuffReporter::Play(const Reports& buffs, const Reports& pressureBuffs, EOrder order,
                                     BT::BTNodePtr before) {
    const engine::Completion<> done;
    auto tree = std::make_unique<BT::BTSequence>();
    tree->AddChild(std::move(before));
    if (order == EOrder::ByType) {
        tree->AddChild(BTBuffReportGenerate::GenerateBuffReportNodeForType({&buffs, &pressureBuffs}));
    } else {
        if (order == EOrder::Together) {
            auto together = std::make_unique<BT::BTParallelSequence>();
            BTBuffReportGenerate::GenerateBuffReportNode(buffs, *together);
            tree->AddChild(std::move(together));
        } else {
            BTBuffReportGenerate::GenerateBuffReportNode(buffs, *tree);
        }
        BTBuffReportGenerate::GenerateBuffReportNode(pressureBuffs, *tree);
    }
    if (mStage.Party && mStage.Closeups && mStage.Closeups->Objs.Root)
        mStage.Closeups->Objs.Root->SetLocalPosition(
            {mStage.Party->Position().x + GameDefine::CameraFollowOffset, 0, 0});
    mPlaying.push_back(std::make_unique<FightReportMgr>());
    mPlaying.back()->Start(std::move(tree), mStage,
                           std::shared_ptr<const void>(nullptr, [done](const void*) { done.Set(); }));
    return done.GetTask();
}

void PVEBuffReporter::Update() {
    for (size_t index = 0; index < mPlaying.size(); ++index) mPlaying[index]->Update();
    std::erase_if(mPlaying, [](const auto& one) { return !one->IsPlaying(); });
}

}  // namespace VurHotfixRunTime
