#pragma once
#include "engine/Task.h"

namespace engine {

// Runs work on another thread: reading, unpacking, decoding. The work touches nothing but its own data; the task ends
// on the main thread, in a later frame.
class Background {
public:
    enum class Turn { Last, Next };  // Last: after all waiting jobs; Next: before them, for small jobs the player sees
    template <class T>
    static Task<T> Run(std::function<T()> work, Turn turn = Turn::Last) {
        Completion<T> end;
        auto result = std::make_shared<std::optional<T>>();
        Post([work = std::move(work), result] { result->emplace(work()); },
             [end, result](std::exception_ptr error) {
                 if (error)
                     end.Fail(error);
                 else
                     end.Set(std::move(**result));
             },
             turn);
        return end.GetTask();
    }

private:
    static void Post(std::function<void()> work, std::function<void(std::exception_ptr)> done, Turn turn);
};

}  // namespace engine
