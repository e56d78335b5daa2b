#pragma once
#include "ui/framework/WindowBase.h"

namespace Msg {
struct L2C_NoticeTriggerMapObj;
struct MapObjectData;
}  // namespace Msg

namespace VurHotfixRunTime {

// The party stands before something: clear it away, or fight it?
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
