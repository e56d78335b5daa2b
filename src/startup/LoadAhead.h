#pragma once
#include "engine/Registered.h"
#include "engine/Task.h"

namespace VurBaseFramework {

// What the game layer loads beside the frames while the splash stands, once everything is up to date. It takes over
// when all of them have ended:
//
//     static const VurBaseFramework::LoadAhead sTables{[] { return TableLoader::LoadBeside(); }};
struct LoadAhead : engine::Registered<LoadAhead> {
    using Load = std::function<engine::Task<>()>;
    explicit LoadAhead(Load load) : load(std::move(load)) {}
    const Load load;
};

}  // namespace VurBaseFramework
