#pragma once
#include "practice/Store.h"

namespace practice {

// The states that one request reads and changes. Everybody who asks for a state gets the same object. All states are
// written together when the request has succeeded, or else forgotten.
class Records {
public:
    explicit Records(Store& store) : mStore(store) {}

    struct State {
        std::shared_ptr<Msg::Message> message;
        std::optional<std::string> kept;  // the bytes in the store; no value: never written
    };
    State& Of(int64_t owner, const Msg::MessageType& type, int part);
    void Keep();
    void Forget() { mStates.clear(); }
    void Forget(int64_t owner);

private:
    Store& mStore;
    std::map<std::tuple<int64_t, std::string_view, int>, State> mStates;
};

}  // namespace practice
