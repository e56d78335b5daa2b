#include "framework/commands/AtLogin.h"

namespace VurHotfixRunTime {

LoginQuestion::LoginQuestion(int stage, double order, bool isOwn, const std::type_info& reply, void (*ask)())
    : stage(stage),
      ask(ask),
      mOrder(order),
      mIsOwn(isOwn),
      mClosing{{"SystemDataAcquisitionController::CollectComplete", &reply, 0, [this](const auto&) {
                    if (IsInForce()) CloseLoginStage(this->stage);
                }}} {}

bool LoginQuestion::IsInForce() const {
    return mIsOwn || std::ranges::none_of(
                         All(), [this](const LoginQuestion* other) { return other->stage == stage && other->mIsOwn; });
}

std::vector<const LoginQuestion*> LoginQuestion::InOrder() {
    std::vector<const LoginQuestion*> questions;
    std::ranges::copy_if(All(), std::back_inserter(questions), &LoginQuestion::IsInForce);
    std::ranges::sort(questions, {}, &LoginQuestion::mOrder);
    return questions;
}

}  // namespace VurHotfixRunTime
