/*
 * Checks web requests against small servers on this machine, which answer well, badly, too much or
 * not at all. A request runs while the test goes on; each test that reads a result first polls
 * Done through WaitFor, then compares error, status and body. HttpServer answers through a
 * function, while LoopbackServer is led step by step where the order of bytes on a connection
 * matters.
 */
#include "engine/system/Web.h"

#include <gtest/gtest.h>

#include <thread>

#include "support/HttpServer.h"
#include "support/LoopbackServer.h"

using namespace engine;

namespace {

// A failed ASSERT leaves only this function, so the calling test goes on after the 20 seconds and
// still reaches its own cleanup.
void WaitFor(const WebRequest& request) {
    const auto end = std::chrono::steady_clock::now() + std::chrono::seconds(20);
    while (!request.Done()) {
        ASSERT_LT(std::chrono::steady_clock::now(), end);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

}  // namespace

TEST(Web, GivesTheWholeBodyOrAnError) {
    const std::string large(3'000'000, 'x');
    // A request can fail and still have a status and a body: the 404 keeps "sorry", and the short
    // answer keeps the "half" that came. Status 0 stands for an answer without a readable status
    // line.
    struct Case {
        const char* what;
        std::string answer;
        bool succeeds;
        int status;
        std::string body;
    };
    const std::vector<Case> cases{
        {"a page", HttpServer::Reply("hello"), true, 200, "hello"},
        {"nothing", HttpServer::Reply(""), true, 200, ""},
        {"a large file", HttpServer::Reply(large), true, 200, large},
        {"an error page", HttpServer::Reply("sorry", "404 Not Found"), false, 404, "sorry"},
        {"fewer bytes than announced", "HTTP/1.1 200 OK\r\nContent-Length: 100\r\n\r\nhalf", false, 200, "half"},
        {"a dropped connection", "", false, 0, ""},
        {"no HTTP", std::string("\x01\x02\x03\n", 4), false, 0, ""},
        {"a way to the player's files",
         "HTTP/1.1 302 Found\r\nLocation: file:///etc/hostname\r\nContent-Length: 0\r\n\r\n", false, 302, ""},
    };
    for (const Case& one : cases) {
        SCOPED_TRACE(one.what);
        // The function holds a reference to the case, which outlives the server, as both last for
        // one round of the loop.
        const HttpServer server([&one](const std::string&) { return one.answer; });
        const auto request = WebRequest::Get(server.Address());
        WaitFor(*request);
        EXPECT_EQ(request->Error().empty(), one.succeeds) << request->Error();
        EXPECT_EQ(request->Status(), one.status);
        EXPECT_EQ(request->Body(), one.body);
    }
}

TEST(Web, AnAnswerThatWasTooLongSpoilsNoLaterOne) {
    LoopbackServer server;
    const std::string address = "http://127.0.0.1:" + std::to_string(server.Port()) + "/";
    std::thread answering([&server] {
        server.Accept();
        server.Receive(20);
        server.Send(HttpServer::Reply("first"));
    });
    const auto first = WebRequest::Get(address);
    WaitFor(*first);
    // The thread must have ended before the test itself uses the server, and before another thread
    // is assigned to the variable: assigning to a running one would end the program.
    answering.join();
    // These bytes follow a complete answer on a connection that may be used again. Taken for the
    // start of the second answer, they would spoil it, so the client has to connect anew, which
    // the second Accept waits for.
    server.Send("and more");
    answering = std::thread([&server] {
        server.Receive(100);  // the rest of the first request, and the second one, on the old connection
        server.Accept();
        server.Receive(20);
        server.Send(HttpServer::Reply("second"));
    });
    const auto second = WebRequest::Get(address);
    WaitFor(*second);
    answering.join();
    EXPECT_EQ(second->Error(), "");
    EXPECT_EQ(second->Body(), "second");
}

TEST(Web, AnUnknownSchemeIsAnError) {
    const auto request = WebRequest::Get("htp://127.0.0.1/");
    WaitFor(*request);
    EXPECT_NE(request->Error(), "");
}

TEST(Web, PostsWhatItIsGiven) {
    const HttpServer server([](const std::string& request) {
        const bool typed = request.find("Content-Type: text/plain\r\n") != std::string::npos;
        // The first five characters are "POST ", and the body starts four behind the blank line's
        // beginning. A missing content type turns the body into "?".
        return HttpServer::Reply(request.substr(0, 5) + (typed ? request.substr(request.find("\r\n\r\n") + 4) : "?"));
    });
    // The length is given because the string would otherwise end at the zero byte.
    std::string body("a\0b", 3);
    body.append(100'000, 'c');
    const auto request = WebRequest::Post(server.Address(), body, "text/plain");
    WaitFor(*request);
    EXPECT_EQ(request->Error(), "");
    EXPECT_EQ(request->Body(), "POST " + body);
}

TEST(Web, ASilentServerIsGivenUp) {
    // Declared before the server, so that it still exists while the server's function reads it.
    std::atomic<bool> over = false;
    const HttpServer server([&over](const std::string&) {
        while (!over) std::this_thread::sleep_for(std::chrono::milliseconds(5));
        return std::string();
    });
    const auto dropped = WebRequest::Get(server.Address());  // dropped at the test's end, still without an answer
    const auto request = WebRequest::Get(server.Address(), 1);
    WaitFor(*request);
    over = true;
    EXPECT_NE(request->Error(), "");
}

TEST(Web, AnEndlessAnswerEnds) {
    // The limit is shared by all requests, so the old value is kept and put back at the end. The
    // answer announces no length, so its size shows only as the bytes arrive.
    const size_t usual = std::exchange(WebRequest::mostBytes, 10'000);
    const HttpServer server([](const std::string&) {
        return "HTTP/1.1 200 OK\r\nConnection: close\r\n\r\n" + std::string(3'000'000, 'x');
    });
    const auto request = WebRequest::Get(server.Address());
    WaitFor(*request);
    EXPECT_NE(request->Error(), "");
    EXPECT_LE(request->Body().size(), 10'000u);
    WebRequest::mostBytes = usual;
}
