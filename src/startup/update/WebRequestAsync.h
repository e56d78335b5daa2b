#pragma once
#include "engine/Task.h"
#include "engine/system/Web.h"
#include "startup/basics/ObjectPool.h"

namespace VurBaseFramework {

// Returns whether the bytes are a web page: the login page of some network may answer in the server's place for every
// file.
bool IsWebPage(std::string_view bytes);

// A download from the pool. It ends inside Update, which its owner calls once a frame:
//
//     mRequest = Game::ObjectPool().Fetch<WebRequestAsync>();
//     if (co_await mRequest->DownloadAsync(url)) Use(mRequest->Body());
class WebRequestAsync final : public Disposer {
public:
    // Ends with true once everything arrived, with false after an error or Cancel.
    engine::Task<bool> DownloadAsync(const std::string& url);
    void Update();
    void Cancel() { mIsCancel = true; }

    float Progress() const { return mRequest ? mRequest->Progress() : 0; }
    size_t ByteDownloaded() const { return mRequest ? mRequest->BytesDownloaded() : 0; }
    // What arrived, or why it did not; both are valid until the request is disposed.
    const std::string& Body() const { return mRequest->Body(); }
    std::string Error() const;
    // Ends the coroutines that still wait for the download.
    void Dispose() override;

private:
    std::unique_ptr<engine::WebRequest> mRequest;
    bool mIsCancel = false;
    std::optional<engine::Completion<bool>> mEnd;
};

}  // namespace VurBaseFramework
