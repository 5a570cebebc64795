#pragma once
#include "engine/Task.h"
#include <functional>
#include <string>

// Requests that don't hold up the game: `HttpReply reply = co_await Http::Post(address, body);`
struct HttpReply {
    int status = 0;
    std::string text;
    std::string error; // empty when the server answered with a status below 400
};

class Http {
public:
    static inline double TimeLimit = 15; // real seconds

    static TaskOf<HttpReply> Post(std::string address, std::string body,
                                  std::string contentType = "application/x-www-form-urlencoded");
    static TaskOf<HttpReply> Get(std::string address);
    // Whether a request is under way. Meanwhile a driver's clock stands still.
    static bool IsBusy();

    // Takes in what has arrived; called in every frame. While a request is under way, it waits up to that many seconds
    // until an answer is complete.
    static void Advance(double wait = 0);
    // Waits for all requests under way, so that what happens next doesn't depend on how fast each was answered.
    static void AwaitAll();
    // Called before each request is sent.
    static inline std::function<void()> beforeRequest;
};
