#pragma once
#include "engine/Registered.h"
#include "engine/Task.h"

namespace VurBaseFramework {

// A load that the game layer does in the background while the splash shows, once everything is up to date. The game
// layer takes over when all these loads have ended:
//
//     static const VurBaseFramework::LoadAhead sTables{[] { return TableLoader::LoadInBackground(); }};
struct LoadAhead : engine::Registered<LoadAhead> {
    using Load = std::function<engine::Task<>()>;
    explicit LoadAhead(Load load) : load(std::move(load)) {}
    const Load load;
};

}  // namespace VurBaseFramework
