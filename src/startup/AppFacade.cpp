#include "startup/AppFacade.h"

#include "startup/Game.h"

namespace VurBaseFramework {

AppFacade& AppFacade::Instance() {
    static AppFacade facade;
    return facade;
}

void AppFacade::StartUp() { Game::Initialize(); }

void AppFacade::OnUpdate() {
    Game::Update();
    Run(mUpdateMethod);
}

void AppFacade::Close() {
    Game::Close();
    Run(mCloseMethod);
}

}  // namespace VurBaseFramework
