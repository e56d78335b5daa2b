#pragma once
#include "ui/pictures/WindowExtendCreateUnit.h"
#include "ui/shared/WaitButton.h"

namespace Msg {
struct L2C_RetinueChoiceWindow;
}

namespace VurHotfixRunTime {

namespace RetinueEvent {
struct RetinueChoiceOptEvent;
}

// Lets the player choose one of the followers that the server offers for an item. Only when the server has refused his
// choice can he close the window without one: he then keeps the item.
class ChooseFollowWnd final : public WindowExtendCreateUnit {
public:
    void InitData(std::shared_ptr<const Msg::L2C_RetinueChoiceWindow> offer) { mRetinueChoice = std::move(offer); }

protected:
    void AfterInit() override;
    void AfterShow() override;

private:
    struct SelectFollow {
        engine::Node* node;
        int unitId = 0;     // 0: nobody is offered here
        bool Hold = false;  // whether the player already has this follower
    };
    void ShowOffer();
    void Mark(int place);
    void OnSend();
    void Affirm();
    void OnRetinueChoice(const RetinueEvent::RetinueChoiceOptEvent& event);

    std::shared_ptr<const Msg::L2C_RetinueChoiceWindow> mRetinueChoice;
    std::vector<SelectFollow> SelectFollows;
    int mSelectFollow = -1;
    WaitButton mWait;
};

}  // namespace VurHotfixRunTime
