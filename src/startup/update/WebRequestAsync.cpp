#include "startup/update/WebRequestAsync.h"

#include "engine/Lower.h"

namespace VurBaseFramework {

bool IsWebPage(std::string_view bytes) {
    constexpr std::string_view kBlank = "\xEF\xBB\xBF \t\r\n";
    constexpr std::string_view kDocument = "<!doctype html", kRoot = "<html";
    bytes.remove_prefix(std::min(bytes.find_first_not_of(kBlank), bytes.size()));
    const std::string start = engine::Lower(bytes.substr(0, kDocument.size()));
    return start == kDocument || start.starts_with(kRoot);
}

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
