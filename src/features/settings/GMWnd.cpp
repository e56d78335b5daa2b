#include "features/settings/GMWnd.h"

#include "clock/HeartBeatController.h"
#include "features/character/CharacterDataController.h"
#include "features/guide/GuideController.h"
#include "features/settings/GMController.h"
#include "framework/commands/SendCommand.h"
#include "protocol/GuideCommands.h"
#include "startup/basics/StringHelper.h"
#include "ui/Window.h"
#include "ui/shared/Hub.h"
#include "ui/shared/OpenWindow.h"

namespace VurHotfixRunTime {

namespace {

const auto sType = Describe<GMWnd, WindowBase>();
const HubButton sButton{{.name = "Button_GM",
                         .press = [] { OpenWindow("GMWnd"); },
                         .isShown = [] { return Game::Get<GMController>().OpenGm; }}};

std::vector<std::string_view> Split(std::string_view line) {
    std::vector<std::string_view> parts;
    for (size_t colon; (colon = line.find(':')) != line.npos; line.remove_prefix(colon + 1))
        parts.push_back(line.substr(0, colon));
    parts.push_back(line);
    return parts;
}

void ClearGuides() {
    Game::Get<CharacterDataController>().SetGuideFlag(0);
    SendCommand<C2L_SetGuideFlagCommand>();  // tells the server that no flag is set
}

}  // namespace

void GMWnd::AfterInit() {
    mInput = Find<engine::InputField>("InputField");
    RegisterEventClick("Button_Mid", [this] { OnMidBtn(); });
    RegisterEventClick("Close", [this] { Close(); });
}

void GMWnd::OnMidBtn() {
    const std::string line = mInput->Value();
    if (line.empty()) return MessageBoxWnd::ShowMsgBox(EStyle::Confirm, CommonHelper::GetTranslate(31122));
    if (line.find("guide:") != line.npos) {
        if (Guide(line)) Close();
    } else if (line.find("heart") != line.npos) {
        Game::Get<HeartBeatController>().DebugStopHeart = line.find("stop") != line.npos;
    } else {
        Game::Get<GMController>().ReqGM(line);
    }
}

bool GMWnd::Guide(const std::string& line) {
    const auto parts = Split(line);
    auto& guide = Game::Get<GuideController>();
    const auto id = StringHelper::ToNumber(parts[1]), step = parts.size() > 2 ? StringHelper::ToNumber(parts[2]) : 1;
    if (parts.size() == 2 && parts[1].find("clear") != parts[1].npos)
        ClearGuides();
    else if (parts.size() > 2 && parts[1].find("action") != parts[1].npos && step)
        guide.CheckAndStartActionGuide(static_cast<EActionGuideType>(*step));
    else if (id && step)
        guide.StartGuide(*id, *step);
    else
        return false;
    return true;
}

}  // namespace VurHotfixRunTime
