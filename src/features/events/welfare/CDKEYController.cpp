/*
 * Sends a gift code to the server and tells the player the outcome in a message box. The reply
 * handler lets TextOf choose the text by the result and fills in the gift's name.
 */
#include "features/events/welfare/CDKEYController.h"

#include "engine/ui/TextLayout.h"
#include "framework/commands/On.h"
#include "framework/commands/SendCommand.h"
#include "protocol/CDKEYCommands.h"
#include "protocol/ErrorCode.h"
#include "ui/boxes/MessageBoxWnd.h"
#include "ui/shared/CommonHelper.h"

namespace VurHotfixRunTime {

namespace {

constexpr int kReceived = 788, kWrong = 786;

// Returns the id of the text that tells the player if his code was accepted. It may have a place for the gift's name.
int TextOf(int result) {
    switch (static_cast<Msg::ErrorCode>(result)) {
        case Msg::ErrorCode::CdkeyIsBeFetch: return 790;
        case Msg::ErrorCode::CdkeyIsSameType: return 789;
        // Only 0 means success. An error without a text of its own is shown as kWrong.
        default: return result == 0 ? kReceived : kWrong;
    }
}

}  // namespace

struct CDKEYController::Replies {
    static inline const Handlers sAll{
        On<L2C_RspCdKeyGetRewardCommand>{{.isQuiet = true, .isAll = true},
                                         [](CDKEYController&, const auto& reply) {
                                             // Success and refusal share this handler, since
                                             // TextOf tells them apart by Result.
                                             MessageBoxWnd::ShowMsgBox(
                                                 EStyle::Confirm, CommonHelper::Format(TextOf(reply.Result),
                                                                                       engine::PlainWords(reply.Name)));
                                         }},
    };
};

// Passes the code on unchanged. Nothing is returned here; the outcome comes later with the reply.
void CDKEYController::ReqCdKeyGetReward(const std::string& code) {
    SendCommand<C2L_ReqCdKeyGetRewardCommand>([&](auto& request) { request.CdKey = code; });
}

}  // namespace VurHotfixRunTime
