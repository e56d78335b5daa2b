#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/items/ItemBox.h"
#include "ui/lists/Rows.h"
#include "ui/people/UnitItem.h"

namespace VurHotfixRunTime {

class RetinueInfo;

// Announces that a follower has won a star: shows his attributes before and now. The window closes by itself.
class StarUpWnd_Follow final : public WindowBase {
public:
    StarUpWnd_Follow() { SetWindowType(EWindowType::SystemNotice); }
    bool IsLoadAsync() const override { return false; }
    void InitData(const RetinueInfo* follower);

protected:
    void AfterInit() override;
    void AfterShow() override;
    void Update(float deltaTime) override;

private:
    int mUnitId = 0;
    std::optional<UnitItem> mHead;
    Rows mAttris;
    float mPassTime = 0;  // seconds since the window opened
};

}  // namespace VurHotfixRunTime
