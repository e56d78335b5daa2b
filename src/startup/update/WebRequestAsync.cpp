#include "startup/update/WebRequestAsync.h"

namespace VurBaseFramework {

engine::Task<bool> WebRequestAsync::DownloadAsync(const std::string& url) {
    std::string address;
    for (const char letter : url) address += letter == ' ' ? "%20" : std::string(1, letter);
    mIsCancel = false;
    mRequest = engine::WebRequest::Get(address);
    return mEnd.emplace().GetTask();
}

void WebRequestAsync::Update() {
    if (!mEnd || !(mIsCancel || (mRequest && mRequest->Done()))) return;
    const bool succeeded = !mIsCancel && mRequest->Error().empty();
    // Moves mEnd out of this object: whoever waits for the end may dispose the object at once.
    const engine::Completion<bool> end = *std::exchange(mEnd, std::nullopt);
    end.Set(succeeded);
}

std::string WebRequestAsync::Error() const {
    if (mIsCancel) return "cancelled";
    return mRequest ? mRequest->Error() : std::string();
}

void WebRequestAsync::Dispose() {
    if (IsDisposed()) return;
    mRequest.reset();
    mIsCancel = false;
    const auto end = std::exchange(mEnd, std::nullopt);
    Disposer::Dispose();
    if (end) end->Abandon();
}

}  // namespace VurBaseFramework
