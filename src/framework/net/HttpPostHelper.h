#pragma once
#include "standard.h"

namespace VurHotfixRunTime {

// Posts a text and waits for the answer's body, on the calling thread. Throws std::runtime_error when the request
// fails, takes too long or is answered with an error status.
class HttpPostHelper {
public:
    static std::string Post(const std::string& url, const std::string& postData,
                            const std::string& contentType = "application/x-www-form-urlencoded");
    // With HTTP Basic authentication.
    static std::string Post(const std::string& url, const std::string& postData, const std::string& userName,
                            const std::string& password);
    static std::string doHttpPost(const std::string& url, const std::string& postData);
    // For answers that take up to hours.
    static std::string HttpPostForTimeOut(const std::string& url, const std::string& postData);
};

}  // namespace VurHotfixRunTime
