#pragma once
#include <httplib.h>
#include <string>
#include <thread>

// An HTTP server on a free port that answers every request as its test says, for as long as it lives.
class FakeServer {
public:
    explicit FakeServer(const httplib::Server::Handler& answer) {
        server.Get(".*", answer).Post(".*", answer);
        server.set_keep_alive_max_count(1); // otherwise the destructor would wait for idle connections
        address = "http://127.0.0.1:" + std::to_string(server.bind_to_any_port("127.0.0.1")) + "/";
        listening = std::jthread([this] { server.listen_after_bind(); });
        while (!server.is_running())
            std::this_thread::yield();
    }
    ~FakeServer() { server.stop(); }

    const std::string& Address() const { return address; }

private:
    httplib::Server server;
    std::string address;
    std::jthread listening;
};

// Posts to the server at that address, which ends in '/', and returns its answer; "" when none comes.
inline std::string PostTo(const std::string& address, const std::string& path, const std::string& body) {
    httplib::Client client(address.substr(0, address.size() - 1));
    client.set_read_timeout(60); // the machine may be busy
    auto reply = client.Post(path, body, "text/plain");
    return reply ? reply->body : "";
}
