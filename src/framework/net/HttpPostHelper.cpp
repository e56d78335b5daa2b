/*
 * Sends one blocking POST per call through libcurl: each public function builds a temporary
 * Request, chains its own headers and options onto it and ends with Send, which returns the body
 * or throws. The curl handle, the header list and the collected answer belong to that Request and
 * go with it at the end of the statement, also when Send throws.
 */
#include "framework/net/HttpPostHelper.h"

#include <curl/curl.h>

namespace VurHotfixRunTime {

namespace {

// These are 5 minutes, 3 hours 20 minutes and 100 seconds; each limits the whole transfer,
// connecting included.
constexpr long kTimeout = 300'000, kLongTimeout = 12'000'000, kDefaultTimeout = 100'000;  // milliseconds

// libcurl calls this for each piece of the body; returning a count other than the one given would
// end the transfer with an error.
size_t Collect(char* bytes, size_t size, size_t count, void* body) {
    static_cast<std::string*>(body)->append(bytes, size * count);
    return size * count;
}

class Request {
public:
    Request(const std::string& url, const std::string& body, long timeout) : mCurl(curl_easy_init()) {
        Set(CURLOPT_URL, url.c_str());
        Set(CURLOPT_PROTOCOLS_STR, "http,https");
        // libcurl keeps only a pointer to the body, so the string must outlive Send; the explicit
        // size lets it contain zero bytes.
        Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(body.size()));
        Set(CURLOPT_POSTFIELDS, body.data());
        Set(CURLOPT_TIMEOUT_MS, timeout);
        // Turns a status of 400 or above into a failed result, on which Send throws.
        Set(CURLOPT_FAILONERROR, 1L);
        Set(CURLOPT_NOSIGNAL, 1L);
        Set(CURLOPT_WRITEFUNCTION, &Collect);
        Set(CURLOPT_WRITEDATA, &mAnswer);
    }
    ~Request() {
        curl_slist_free_all(mHeaders);
        curl_easy_cleanup(mCurl);
    }
    Request(const Request&) = delete;
    Request& operator=(const Request&) = delete;

    template <class T>
    Request& Set(CURLoption option, T value) {
        curl_easy_setopt(mCurl, option, value);
        return *this;
    }
    Request& Header(const std::string& line) {
        mHeaders = curl_slist_append(mHeaders, line.c_str());
        return *this;
    }
    std::string Send() {
        // The list is handed over only now because the first append changes its head from null.
        Set(CURLOPT_HTTPHEADER, mHeaders);
        const CURLcode result = curl_easy_perform(mCurl);
        if (result != CURLE_OK) throw std::runtime_error(curl_easy_strerror(result));
        return std::move(mAnswer);
    }

private:
    CURL* mCurl;
    curl_slist* mHeaders = nullptr;
    std::string mAnswer;
};

}  // namespace

std::string HttpPostHelper::Post(const std::string& url, const std::string& postData, const std::string& contentType) {
    return Request(url, postData, kTimeout).Header("Content-Type: " + contentType).Send();
}

std::string HttpPostHelper::Post(const std::string& url, const std::string& postData, const std::string& userName,
                                 const std::string& password) {
    return Request(url, postData, kDefaultTimeout)
        .Header("Content-Type: text/html; charset=UTF-8")
        .Set(CURLOPT_HTTPAUTH, static_cast<long>(CURLAUTH_BASIC))
        .Set(CURLOPT_USERNAME, userName.c_str())
        .Set(CURLOPT_PASSWORD, password.c_str())
        .Send();
}

std::string HttpPostHelper::doHttpPost(const std::string& url, const std::string& postData) {
    return Request(url, postData, kTimeout)
        .Header("Content-Type: application/json")
        .Header("Accept: application/json")
        .Header("Accept-Charset: utf-8")
        .Send();
}

std::string HttpPostHelper::HttpPostForTimeOut(const std::string& url, const std::string& postData) {
    // The empty "Expect:" makes libcurl leave that header out.
    return Request(url, postData, kLongTimeout)
        .Header("Content-Type: application/json")
        .Header("Expect:")
        .Header("Connection: close")
        .Set(CURLOPT_HTTP_VERSION, static_cast<long>(CURL_HTTP_VERSION_1_0))
        .Send();
}

}  // namespace VurHotfixRunTime
