#pragma once
#include "ui/framework/WindowBase.h"

namespace Msg {
struct L2C_NoticeTriggerMapObj;
struct MapObjectData;
}  // namespace Msg

namespace VurHotfixRunTime {

// Asks whether the party clears an object away, or fights for it.
class TriggerSceneObjWnd final : public WindowBase {
public:
    TriggerSceneObjWnd() { SetWindowType(EWindowType::Tips); }
    const char* BundleName() const override { return "TriggerSceneObjWnd"; }
    void InitData(std::shared_ptr<Msg::L2C_NoticeTriggerMapObj> notice, std::shared_ptr<Msg::MapObjectData> object);
    void OnClearupBtnClick();

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    std::shared_ptr<Msg::L2C_NoticeTriggerMapObj> mNotice;
    std::shared_ptr<Msg::MapObjectData> mObject;
};

}  // namespace VurHotfixRunTime
