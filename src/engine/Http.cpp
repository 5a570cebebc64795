/*
 * Sends requests through one libcurl multi handle and lets coroutines wait for the replies. Post
 * and Get hold a Request in their own frame; Send enters it in `underWay` and hands it to curl.
 * Replies are taken in by Advance, where TakeAnswers looks for completed transfers and Finish
 * fires the signal that the task awaits. A request stays in `underWay` until it is destroyed, not
 * just until it is answered.
 */
#include "engine/Http.h"
#include "engine/Numbers.h"
#include <algorithm>
#include <chrono>
#include <cmath>
#include <curl/curl.h>
#include <memory>
#include <set>

namespace {

constexpr std::size_t LargestReply = 64 << 20;

struct Free {
    void operator()(CURL* handle) const { curl_easy_cleanup(handle); }
    void operator()(curl_slist* list) const { curl_slist_free_all(list); }
    void operator()(CURLU* url) const { curl_url_cleanup(url); }
};

// Lets curl take the address apart, so that a port or path behind the host doesn't matter. An
// address it can't read leaves `part` null and counts as elsewhere.
bool IsOnThisDevice(const std::string& address) {
    std::unique_ptr<CURLU, Free> url(curl_url());
    char* part = nullptr;
    curl_url_set(url.get(), CURLUPART_URL, address.c_str(), CURLU_GUESS_SCHEME);
    curl_url_get(url.get(), CURLUPART_HOST, &part, 0);
    std::string host = part ? part : "";
    curl_free(part);
    return host == "localhost" || host == "[::1]" || host.starts_with("127.");
}

// The connections of the whole run, which stay open between requests.
CURLM* Connections() {
    static CURLM* connections = [] {
        curl_global_init(CURL_GLOBAL_DEFAULT);
        return curl_multi_init();
    }();
    return connections;
}

class Request;
std::set<const Request*> underWay;

// A request lives in the frame of the task that waits for it. A task that ends early takes its request along.
class Request {
public:
    explicit Request(const std::string& address) : handle(curl_easy_init()) {
        Set(CURLOPT_URL, address.c_str());
        // Other schemes that curl knows, such as "file", are refused.
        Set(CURLOPT_PROTOCOLS_STR, "http,https");
        Set(CURLOPT_ACCEPT_ENCODING, "");
        if (IsOnThisDevice(address)) // no proxy reaches it, though the environment may name one for everything
            Set(CURLOPT_PROXY, "");
        Set(CURLOPT_NOSIGNAL, 1L);
        Set(CURLOPT_QUICK_EXIT, 1L); // or a dead name server would freeze the window
        Set(CURLOPT_TIMEOUT_MS, static_cast<long>(numbers::ToInt(Http::TimeLimit * 1000)));
        Set(CURLOPT_ERRORBUFFER, problem);
        // From here on curl holds pointers to this object and its members, so a request must stay
        // where it was made.
        Set(CURLOPT_PRIVATE, this);
        Set(CURLOPT_WRITEDATA, &reply.text);
        Set(
            CURLOPT_WRITEFUNCTION, +[](char* data, std::size_t, std::size_t size, std::string* text) -> std::size_t {
                // Taking fewer bytes than offered makes curl break off, so too long a reply ends
                // as an error.
                if (text->size() + size > LargestReply)
                    return 0;
                text->append(data, size);
                return size;
            });
    }

    ~Request() {
        // Must come before the handle is freed, which the members' destructors do after this body.
        curl_multi_remove_handle(Connections(), handle.get());
        underWay.erase(this);
    }

    void SetBody(const std::string& body, const std::string& contentType) {
        // curl doesn't copy the list, so it has to live as long as the transfer.
        headers.reset(curl_slist_append(nullptr, ("Content-Type: " + contentType).c_str()));
        // Without this, long bodies wait a second for a "100 Continue" that most servers never send.
        curl_slist_append(headers.get(), "Expect:");
        Set(CURLOPT_HTTPHEADER, headers.get());
        // Must be set before the body is copied, or curl would measure it as a C string and stop
        // at the first zero byte.
        Set(CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(body.size()));
        Set(CURLOPT_COPYPOSTFIELDS, body.c_str());
    }

    Wait Send() {
        if (Http::beforeRequest)
            Http::beforeRequest();
        underWay.insert(this);
        curl_multi_add_handle(Connections(), handle.get());
        return answered.Fired();
    }

    void Finish(CURLcode result) {
        long status = 0;
        curl_easy_getinfo(handle.get(), CURLINFO_RESPONSE_CODE, &status);
        reply.status = static_cast<int>(status);
        // A failed transfer goes before the status, and curl's detailed message before its general
        // one. A reply with status 404 is an error, too, but keeps its text.
        if (result != CURLE_OK)
            reply.error = *problem ? problem : curl_easy_strerror(result);
        else if (status >= 400)
            reply.error = "the server answered with status " + std::to_string(status);
        finished = true;
        // Stands last, so that the reply and `finished` are complete before the waiting task can
        // go on.
        answered.Fire();
    }

    HttpReply reply;
    bool finished = false;

private:
    template <class Value>
    void Set(CURLoption option, Value value) {
        curl_easy_setopt(handle.get(), option, value);
    }

    std::unique_ptr<CURL, Free> handle;
    std::unique_ptr<curl_slist, Free> headers;
    char problem[CURL_ERROR_SIZE] = "";
    Signal answered;
};

bool TakeAnswers() {
    bool any = false;
    int waiting = 0;
    while (CURLMsg* message = curl_multi_info_read(Connections(), &waiting)) {
        if (message->msg != CURLMSG_DONE)
            continue;
        Request* request = nullptr;
        // Gives back the pointer that the constructor stored in the handle.
        curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &request);
        request->Finish(message->data.result);
        any = true;
    }
    return any;
}

}

// The coroutine's frame keeps its own strings, so the caller's may end while it waits.
TaskOf<HttpReply> Http::Post(std::string address, std::string body, std::string contentType) {
    Request request(address);
    request.SetBody(body, contentType);
    co_await request.Send();
    co_return std::move(request.reply);
}

TaskOf<HttpReply> Http::Get(std::string address) {
    Request request(address);
    co_await request.Send();
    co_return std::move(request.reply);
}

bool Http::IsBusy() {
    return !underWay.empty();
}

void Http::Advance(double wait) {
    using Clock = std::chrono::steady_clock;
    if (underWay.empty())
        return;
    // An answer takes several steps: the connection, the request, the reply.
    for (auto end = Clock::now() + std::chrono::duration<double>(wait);;) {
        int running = 0;
        curl_multi_perform(Connections(), &running);
        double left = std::chrono::duration<double>(end - Clock::now()).count();
        // With a wait of 0 this returns after a single round, without sleeping. `running` is 0
        // when curl has nothing left to do, even if answered requests are still in `underWay`.
        if (TakeAnswers() || running == 0 || left <= 0)
            return;
        // Rounded up, since a rest of 0.4 ms would become 0 and the loop would spin instead of
        // sleeping.
        curl_multi_poll(Connections(), nullptr, 0, numbers::ToInt(std::ceil(left * 1000)), nullptr);
    }
}

void Http::AwaitAll() {
    // Asks for `finished` rather than an empty set, because an answered request stays in it until
    // its task lets it go.
    while (!std::ranges::all_of(underWay, &Request::finished))
        Advance(TimeLimit);
}
