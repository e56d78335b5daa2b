#include "startup/screens/MessageBoxUI.h"

#include "startup/basics/Utility.h"

namespace VurBaseFramework {

void MessageBoxUI::AfterInit() {
    mContentText = Utility::GameObj::Find<engine::Text>(RootGo(), "Text_Tip");
    constexpr std::array names{"Button_Left", "Button_Mid", "Button_Right"};
    for (size_t i = 0; i < names.size(); ++i) {
        mButtons[i] = Utility::GameObj::Find(RootGo(), names[i]);
        RegisterEventClick(mButtons[i], [this, i](auto&) { OnClick(i); });
    }
}

void MessageBoxUI::SetShowData(Message message) {
    if (mContentText) mContentText->SetText(std::move(message.content));
    std::array choices{&message.left, &message.middle, &message.right};
    for (size_t i = 0; i < choices.size(); ++i) {
        Utility::GameObj::SetActive(mButtons[i], !choices[i]->text.empty());
        if (auto* label = Utility::GameObj::Find<engine::Text>(mButtons[i], "Text")) label->SetText(choices[i]->text);
        mActions[i] = std::move(choices[i]->action);
    }
}

void MessageBoxUI::OnClick(size_t button) {
    // The box closes first: the action may show the next message in it.
    const auto action = mActions[button];
    Close();
    if (action) action();
}

}  // namespace VurBaseFramework
