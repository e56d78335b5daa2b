// Shows the windows of guides, to look at without a server.
#include "features/character/CharacterDataController.h"
#include "features/guide/FunctionController.h"
#include "features/guide/FunctionMessageWnd.h"
#include "features/guide/GuideController.h"
#include "features/guide/GuideImageWnd.h"
#include "features/guide/GuideWnd.h"
#include "framework/commands/ReceiveCommand.h"
#include "protocol/CreateRoleCommands.h"
#include "ui/framework/WindowPreview.h"

namespace VurHotfixRunTime {

static const SampleWindow<GuideWnd> sGuide{[] {
    WindowPreview::Show("MainWnd");
    WindowPreview::Settle();
    Game::Get<GuideController>().StartGuide(201);
}};

static const SampleWindow<GuideImageWnd> sPage{
    [] { Game::WindowsMgr().ShowWindow<GuideImageWnd>(GuideBaseManager::instance().Find(101, 2), false); }};

static const SampleWindow<FunctionMessageWnd> sFunctions{[] {
    auto beginner = std::make_shared<Msg::CharacterData>(*Game::Get<CharacterDataController>().CharacterData());
    beginner->Level = 6;
    ReceiveCommand<L2C_EnterGameCommand>([&](auto& reply) { reply.CharacterData = beginner; });
    Game::Get<FunctionController>().GetNotice();
    Game::WindowsMgr().ShowWindow<FunctionMessageWnd>();
}};

}  // namespace VurHotfixRunTime
