#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

// Posts a text and waits for the answer's body, on the calling thread. Throws std::runtime_error when the request
// fails, takes too long or is answered with an error status. Not in use: the game sends engine::WebRequest, which holds
// up no frame.
class HttpPostHelper {
public:
    static std::string Post(const std::string& url, const std::string& postData,
                            const std::string& contentType = "application/x-www-form-urlencoded");
    // Posts with HTTP Basic authentication.
    static std::string Post(const std::string& url, const std::string& postData, const std::string& userName,
                            const std::string& password);
    static std::string doHttpPost(const std::string& url, const std::string& postData);
    // Posts a request whose answer may take hours.
    static std::string HttpPostForTimeOut(const std::string& url, const std::string& postData);
};

}  // namespace VurHotfixRunTime
