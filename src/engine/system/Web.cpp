#include "engine/system/Web.h"

#include <curl/curl.h>

#include "engine/FrameLoop.h"
#include "engine/RealWait.h"

namespace engine {

namespace {

constexpr long kConnectSeconds = 10;
constexpr long kMostSeconds = 1800;
constexpr long kSilentSeconds = 30;  // a server that sends nothing for so long has gone

class Transfer;

// Holds all running requests; MoveOn moves all of them on.
class Transfers {
public:
    static Transfers& Get() {
        static Transfers& transfers = *new Transfers;
        return transfers;
    }
    void Add(CURL* request) { curl_multi_add_handle(mAll, request); }
    void Remove(CURL* request) { curl_multi_remove_handle(mAll, request); }
    void MoveOn();

private:
    Transfers() {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        mAll = curl_multi_init();
        FrameLoop::Polling().Add([this] { MoveOn(); });
        RealWait::AddLook([this] { MoveOn(); });
    }
    CURLM* mAll = nullptr;
};

class Transfer final : public WebRequest {
public:
    Transfer(const std::string& url, int timeoutSeconds) : mHandle(curl_easy_init()) {
        Set(CURLOPT_URL, url.c_str());
        Set(CURLOPT_PRIVATE, this);
        Set(CURLOPT_ERRORBUFFER, mReason.data());
        Set(CURLOPT_WRITEFUNCTION, &Receive);
        Set(CURLOPT_WRITEDATA, this);
        Set(CURLOPT_NOSIGNAL, 1L);
        Set(CURLOPT_FOLLOWLOCATION, 1L);
        Set(CURLOPT_MAXREDIRS, 5L);
        Set(CURLOPT_PROTOCOLS_STR, "http,https,file");
        Set(CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
        Set(CURLOPT_CONNECTTIMEOUT, kConnectSeconds);
        Set(CURLOPT_LOW_SPEED_LIMIT, 1L);
        Set(CURLOPT_LOW_SPEED_TIME, kSilentSeconds);
        Set(CURLOPT_TIMEOUT, timeoutSeconds > 0 ? static_cast<long>(timeoutSeconds) : kMostSeconds);
    }
    ~Transfer() override {
        if (!mDone) Transfers::Get().Remove(mHandle);
        curl_easy_cleanup(mHandle);
        curl_slist_free_all(mHeaders);
    }

    void Send(std::string body, const std::string& contentType) {
        mSent = std::move(body);
        // An empty "Expect:" header keeps large bodies from waiting for the server's consent.
        for (const std::string& header : {"Content-Type: " + contentType, std::string("Expect:")})
            mHeaders = curl_slist_append(mHeaders, header.c_str());
        Set(CURLOPT_HTTPHEADER, mHeaders);
        Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(mSent.size()));
        Set(CURLOPT_POSTFIELDS, mSent.data());
    }
    void Start() { Transfers::Get().Add(mHandle); }

    void End(CURLcode result) {
        if (IsLeftover(result) && !std::exchange(mRepeated, true)) return Repeat();
        mDone = true;
        mWait.reset();
        Transfers::Get().Remove(mHandle);
        if (result != CURLE_OK)
            mError = mReason[0] ? mReason.data() : curl_easy_strerror(result);
        else if (Status() >= 400)
            mError = "HTTP " + std::to_string(Status());
    }

    bool Done() const override {
        if (!mDone) Transfers::Get().MoveOn();
        return mDone;
    }
    const std::string& Error() const override { return mError; }
    int Status() const override {
        long status = 0;
        curl_easy_getinfo(mHandle, CURLINFO_RESPONSE_CODE, &status);
        return static_cast<int>(status);
    }
    float Progress() const override {
        if (mDone) return 1;
        curl_off_t length = 0;
        curl_easy_getinfo(mHandle, CURLINFO_CONTENT_LENGTH_DOWNLOAD_T, &length);
        return length > 0 ? std::min(static_cast<float>(mBody.size()) / static_cast<float>(length), 1.f) : 0;
    }
    size_t BytesDownloaded() const override { return mBody.size(); }
    const std::string& Body() const override { return mBody; }

private:
    // Whether surplus bytes of an earlier answer on this connection were taken for the beginning of this answer.
    bool IsLeftover(CURLcode result) const {
        long connects = 0;
        curl_easy_getinfo(mHandle, CURLINFO_NUM_CONNECTS, &connects);
        return connects == 0 && mSent.empty() &&
               (result == CURLE_UNSUPPORTED_PROTOCOL || result == CURLE_WEIRD_SERVER_REPLY);
    }
    void Repeat() {
        Transfers::Get().Remove(mHandle);
        mBody.clear();
        mReason = {};
        Set(CURLOPT_FRESH_CONNECT, 1L);
        Transfers::Get().Add(mHandle);
    }
    template <class T>
    void Set(CURLoption option, T value) {
        curl_easy_setopt(mHandle, option, value);
    }
    static size_t Receive(const char* bytes, size_t size, size_t count, void* transfer) {
        std::string& body = static_cast<Transfer*>(transfer)->mBody;
        if (body.size() + size * count > mostBytes) return 0;  // ends the request with an error
        body.append(bytes, size * count);
        return size * count;
    }

    CURL* mHandle;
    curl_slist* mHeaders = nullptr;
    std::array<char, CURL_ERROR_SIZE> mReason{};
    std::string mSent, mBody, mError;
    bool mDone = false, mRepeated = false;
    std::optional<RealWait> mWait{std::in_place};
};

void Transfers::MoveOn() {
    int running = 0, left = 0;
    curl_multi_perform(mAll, &running);
    while (const CURLMsg* message = curl_multi_info_read(mAll, &left)) {
        if (message->msg != CURLMSG_DONE) continue;
        const CURLcode result = message->data.result;
        Transfer* ended = nullptr;
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &ended);
        ended->End(result);
    }
}

}  // namespace

void WebRequest::Prepare() { Transfers::Get(); }

std::unique_ptr<WebRequest> WebRequest::Get(const std::string& url, int timeoutSeconds) {
    auto request = std::make_unique<Transfer>(url, timeoutSeconds);
    request->Start();
    return request;
}

std::unique_ptr<WebRequest> WebRequest::Post(const std::string& url, std::string body, const std::string& contentType,
                                             int timeoutSeconds) {
    auto request = std::make_unique<Transfer>(url, timeoutSeconds);
    request->Send(std::move(body), contentType);
    request->Start();
    return request;
}

}  // namespace engine
