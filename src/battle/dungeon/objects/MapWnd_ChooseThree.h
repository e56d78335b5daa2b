#pragma once
#include "ui/framework/WindowBase.h"

namespace Msg {
struct L2C_NoticeTriggerMapObj;
}

namespace VurHotfixRunTime {

// Lets the player choose one of three gifts for the rest of the run.
class MapWnd_ChooseThree final : public WindowBase {
public:
    void InitData(std::shared_ptr<Msg::L2C_NoticeTriggerMapObj> notice) { data = std::move(notice); }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    void ShowBuff(engine::Node* card, int slot);
    void Choose(int slot);

    std::shared_ptr<Msg::L2C_NoticeTriggerMapObj> data;
};

}  // namespace VurHotfixRunTime
