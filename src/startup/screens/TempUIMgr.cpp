#include "startup/screens/TempUIMgr.h"

#include "engine/system/Bundle.h"
#include "startup/basics/Utility.h"

namespace VurBaseFramework {

void TempUIMgr::Init() {
    if (const auto* root = engine::Resources::Load<engine::TemplateAsset>("UIRoot")) mUIRoot = root->Instantiate();
    mUIParent = Utility::GameObj::Find(mUIRoot, "CanvasRoot");
}

void TempUIMgr::Update(float deltaTime) {
    // Walks a copy of the list: a screen may end the update and with it all screens.
    for (const auto& screen : std::vector(mUIList))
        if (screen->IsShowed()) screen->Update(deltaTime);
}

void TempUIMgr::Reset() {
    if (mUIRoot) mUIRoot->Destroy();
    mUIList.clear();
}

}  // namespace VurBaseFramework
