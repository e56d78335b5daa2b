#pragma once
#include "ui/framework/WindowBase.h"

struct BossBase;

namespace VurHotfixRunTime {

// Shows the name and the story of an elite boss.
class BossMessageWnd final : public WindowBase {
public:
    void InitData(const ::BossBase* boss) { mBossBase = boss; }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    const ::BossBase* mBossBase = nullptr;
};

}  // namespace VurHotfixRunTime
