#include "practice/Records.h"

namespace practice {

Records::State& Records::Of(int64_t owner, const Msg::MessageType& type, int part) {
    State& state = mStates[{owner, type.name, part}];
    if (state.message) return state;
    state.message = type.Make();
    state.kept = mStore.Read(owner, type.name, part);
    if (state.kept && !state.message->MergeFrom(*state.kept))
        throw std::runtime_error("the store holds no " + std::string(type.name));
    return state;
}

void Records::Keep() {
    for (auto& [key, state] : mStates) {
        std::string bytes;
        state.message->WriteTo(bytes);
        if (state.kept == bytes) continue;
        mStore.Write(std::get<0>(key), std::get<1>(key), std::get<2>(key), bytes);
        state.kept = std::move(bytes);
    }
}

void Records::Forget(int64_t owner) {
    std::erase_if(mStates, [owner](const auto& entry) { return std::get<0>(entry.first) == owner; });
}

}  // namespace practice
