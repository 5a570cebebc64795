#pragma once
#include "engine/Application.h"
#include "tests/FakeServer.h"
#include <functional>

// A line between the game and its server that breaks at every upload, for as long as it lives.
class BrokenLine {
public:
    // What is lost when the line breaks. With TheFirstAnswer the server gets the upload twice, as when the HTTP library
    // repeats a request on a connection that a proxy had kept open.
    enum Loses { TheUpload, TheAnswer, TheAnswerAndReads, TheFirstAnswer };

    explicit BrokenLine(Loses loses = TheUpload) : loses(loses) { Application::Set("server", line.Address()); }
    ~BrokenLine() { Application::Set("server", server); }

private:
    void Forward(const httplib::Request& request, httplib::Response& response) const {
        constexpr std::size_t promised = 99; // bytes that never come
        bool upload = request.path == "/update";
        std::string answer = upload && loses == TheUpload ? "" : PostTo(server, request.path, request.body);
        if (upload && loses == TheFirstAnswer)
            response.set_content(PostTo(server, request.path, request.body), "text/plain");
        else if (upload || (request.path == "/getRole" && loses == TheAnswerAndReads))
            response.set_content_provider(promised, "text/plain", [](auto, auto, auto&) { return false; });
        else
            response.set_content(answer, "text/plain");
    }

    Loses loses;
    std::string server = Application::Setting("server");
    FakeServer line{std::bind_front(&BrokenLine::Forward, this)};
};
