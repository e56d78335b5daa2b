#pragma once
#include "engine/ui/Controls.h"
#include "support/ServerFixture.h"

// Runs the login with the game's own windows and tables, but without pictures: those take seconds to load.
class LoginFixture : public ServerFixture {
protected:
    void SetUp() override {
        ServerFixture::SetUp();
        std::filesystem::remove_all(folder / "products/RunTimeResources");
        std::filesystem::create_directory_symlink(Products(), folder / "products/RunTimeResources");
        TableLoader::LoadAll();
        log->lines.clear();
    }

    // Returns the window when it is open and no longer moves; null if it doesn't open.
    template <class Window>
    static Window* Shown() {
        using VurHotfixRunTime::Game;
        Window* window = nullptr;
        const bool isShown = Until([&] {
            window = Game::WindowsMgr().FindWindow<Window>();
            return window && window->IsVisible();
        });
        for (int frame = 0; frame < 20; ++frame) Frame();
        return isShown ? window : nullptr;
    }
};
