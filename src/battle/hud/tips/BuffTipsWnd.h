#pragma once
#include "ui/framework/WindowBase.h"
#include "ui/lists/UIGridTool.h"

namespace VurHotfixRunTime {

class BuffData;
class UnitBuffComponent;
namespace UnitEvents {
struct BuffModifyEvent;
struct DeadEvent;
}  // namespace UnitEvents

// Lists the buffs of a unit, by their kind; opened by a touch on the icons under its feet. The list stays up to date,
// and closes with the last buff.
class BuffTipsWnd final : public WindowBase {
public:
    bool IsLoadAsync() const override { return false; }  // loads at once: the unit may be gone in the next frame
    void InitData(const UnitBuffComponent* buffs) { mBuffComponent = buffs; }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void OnBuffModify(const UnitEvents::BuffModifyEvent& event);
    void OnUnitDead(const UnitEvents::DeadEvent& event);
    void Refresh(const UnitBuffComponent& buffs);
    static std::string Describe(const BuffData& buff);

    const UnitBuffComponent* mBuffComponent = nullptr;  // used only while opening
    int64_t mUUID = 0;
    UIGridTool mBuffItemGT;
};

}  // namespace VurHotfixRunTime
