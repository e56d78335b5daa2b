#pragma once
#include "engine/ui/Graphic.h"
#include "startup/screens/UIBase.h"

namespace VurBaseFramework {

// A message with up to three buttons; each closes the box.
class MessageBoxUI final : public UIBase {
public:
    static constexpr const char *CANCEL_STR = "取消", *CONFIRM_STR = "确定", *RETRY_STR = "重试";

    struct Choice {
        std::string text;  // a button without a text is not shown
        std::function<void()> action;
    };
    struct Message {
        std::string content;
        Choice left, middle, right;
    };
    void SetShowData(Message message);

private:
    std::string ResName() const override { return "MessageBoxUI"; }
    void AfterInit() override;
    void AfterShow() override {}
    void BeforeClose() override { mActions = {}; }
    void OnClick(size_t button);

    engine::Ref<engine::Text> mContentText;
    std::array<engine::Ref<engine::Node>, 3> mButtons;
    std::array<std::function<void()>, 3> mActions;
};

}  // namespace VurBaseFramework
