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

// The server offers a few followers for an item, and the player takes one of them. Only when the server has refused his
// choice may he leave without: the item stays with him.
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
        bool Hold = false;  // the player has him already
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
