#pragma once
#include "standard.h"

namespace engine {

// A web request in flight. It moves on by itself; its owner asks Done once a frame. Destroying the request ends it.
class WebRequest {
public:
    // The most bytes that an answer may have. A longer answer fails, and so does one that takes half an hour.
    static inline size_t mostBytes = size_t{64} << 20;

    // Sets up encryption, so that the first request need not do it. Call this before the first frame.
    static void Prepare();
    static std::unique_ptr<WebRequest> Get(const std::string& url, int timeoutSeconds = 0);
    static std::unique_ptr<WebRequest> Post(const std::string& url, std::string body, const std::string& contentType,
                                            int timeoutSeconds = 0);
    virtual ~WebRequest() = default;

    virtual bool Done() const = 0;
    // Set when the request failed, also by an HTTP status of 400 and above or by fewer bytes than announced.
    virtual const std::string& Error() const = 0;
    virtual int Status() const = 0;
    virtual float Progress() const = 0;  // 0 to 1
    virtual size_t BytesDownloaded() const = 0;
    virtual const std::string& Body() const = 0;
};

}  // namespace engine
