/*
 * Sends HTTP posts to a small local server and checks both directions: the server's callback keeps
 * the raw request text for the assertions, and its reply must come back as the return value.
 * Failures must surface as exceptions.
 */
#include <gmock/gmock.h>

#include "framework/net/HttpPostHelper.h"
#include "support/HttpServer.h"

namespace VurHotfixRunTime {

TEST(HttpPost, SendsTheTextAndReturnsTheAnswer) {
    std::string asked;
    const HttpServer server([&](const std::string& request) {
        asked = request;
        return HttpServer::Reply("好");
    });
    using testing::HasSubstr;
    EXPECT_EQ(HttpPostHelper::Post(server.Address(), "a=1"), "好");
    // The length 3 counts the bytes of the body, a=1, which must also end the request.
    EXPECT_THAT(asked, AllOf(HasSubstr("POST / HTTP/1.1"), HasSubstr("application/x-www-form-urlencoded"),
                             HasSubstr("Content-Length: 3"), testing::EndsWith("a=1")));
    // The two extra arguments must turn up as Basic credentials in the Authorization header.
    HttpPostHelper::Post(server.Address(), "b", "anna", "secret");
    EXPECT_THAT(asked, HasSubstr("Authorization: Basic YW5uYTpzZWNyZXQ="));
    HttpPostHelper::doHttpPost(server.Address(), "{}");
    EXPECT_THAT(asked, AllOf(HasSubstr("Content-Type: application/json"), HasSubstr("Accept: application/json")));
    HttpPostHelper::HttpPostForTimeOut(server.Address(), "{}");
    EXPECT_THAT(asked, HasSubstr("HTTP/1.0"));
}

TEST(HttpPost, ThrowsWhenItFails) {
    const HttpServer server([](const std::string&) { return HttpServer::Reply("no", "500 Broken"); });
    // Here the exchange itself works and the status 500 causes the exception; the next call fails
    // because it gets no connection.
    EXPECT_THROW(HttpPostHelper::Post(server.Address(), ""), std::runtime_error);
    EXPECT_THROW(HttpPostHelper::Post("http://127.0.0.1:1/", ""), std::runtime_error);
}

}  // namespace VurHotfixRunTime
