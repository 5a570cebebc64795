#include "tools/load/Crowd.h"
#include <algorithm>
#include <arpa/inet.h>
#include <cstdio>
#include <stdexcept>
#include <sys/epoll.h>
#include <unistd.h>

namespace {
constexpr double Patience = 15; // seconds
}

double SecondsSince(Clock::time_point then) {
    return std::chrono::duration<double>(Clock::now() - then).count();
}

void Tally::Add(const Tally& other) {
    seconds.insert(seconds.end(), other.seconds.begin(), other.seconds.end());
    unanswered += other.unanswered;
}

void Tally::Print(const std::string& name) {
    std::ranges::sort(seconds);
    auto at = [&](std::size_t percent) { return seconds.empty() ? 0 : seconds[(seconds.size() - 1) * percent / 100]; };
    std::printf("  %-14s %6zu of %6zu answered, half within %5.0f ms, 99 %% within %5.0f ms, slowest %5.0f ms\n",
                name.c_str(), seconds.size(), seconds.size() + unanswered, 1000 * at(50), 1000 * at(99),
                1000 * at(100));
}

Crowd::Crowd(int port) : port(port), epoll(epoll_create1(EPOLL_CLOEXEC)) {}

Crowd::~Crowd() {
    close(epoll);
}

int Crowd::Connect(int player) const {
    int connection = socket(AF_INET, SOCK_STREAM | SOCK_NONBLOCK | SOCK_CLOEXEC, 0);
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK + 1 + player);
    if (bind(connection, reinterpret_cast<sockaddr*>(&address), sizeof address) != 0)
        throw std::runtime_error("no more sockets; `ulimit -Hn` must allow one for each player");
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    address.sin_port = htons(port);
    connect(connection, reinterpret_cast<sockaddr*>(&address), sizeof address);
    return connection;
}

std::string Crowd::Request(const std::string& endpoint, const std::string& body) {
    return (body.empty() ? "GET /" : "POST /") + endpoint +
           " HTTP/1.1\r\nHost: game\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
}

void Crowd::Ask(int player, const std::string& endpoint, const std::string& body, Tally& tally, Then then) {
    int connection = Connect(player);
    underWay[++asked] = {connection, Request(endpoint, body), "", 0, Clock::now(), &tally, std::move(then)};
    epoll_event wanted{EPOLLIN | EPOLLOUT | EPOLLET, {.u64 = asked}};
    epoll_ctl(epoll, EPOLL_CTL_ADD, connection, &wanted);
}

void Crowd::After(double seconds, std::function<void()> action) {
    planned.emplace(Clock::now() + std::chrono::duration_cast<Clock::duration>(std::chrono::duration<double>(seconds)),
                    std::move(action));
}

std::string Crowd::Await(int player, const std::string& endpoint, const std::string& body) {
    Tally tally;
    std::string answer;
    Ask(player, endpoint, body, tally, [&](const std::string& text) { answer = text; });
    Run();
    return answer;
}

void Crowd::Run() {
    while (!underWay.empty() || !planned.empty()) {
        epoll_event ready[256];
        for (int i = 0, count = epoll_wait(epoll, ready, std::size(ready), 2); i < count; i++)
            Advance(ready[i].data.u64);
        while (!underWay.empty() && SecondsSince(underWay.begin()->second.began) > Patience)
            Finish(underWay.begin()->first);
        while (!planned.empty() && planned.begin()->first <= Clock::now())
            planned.extract(planned.begin()).mapped()();
    }
}

void Crowd::Advance(std::uint64_t number) {
    Exchange& exchange = underWay.at(number);
    ssize_t length = 0;
    while (exchange.sent < exchange.request.size() &&
           (length = send(exchange.socket, exchange.request.data() + exchange.sent,
                          exchange.request.size() - exchange.sent, MSG_NOSIGNAL)) > 0)
        exchange.sent += length;
    char piece[64 << 10];
    while ((length = recv(exchange.socket, piece, sizeof piece, 0)) > 0)
        exchange.answer.append(piece, length);
    if (length == 0 || errno != EAGAIN)
        Finish(number);
}

void Crowd::Finish(std::uint64_t number) {
    Exchange exchange = std::move(underWay.extract(number).mapped());
    close(exchange.socket);
    bool answered = exchange.answer.ends_with('}') && !exchange.answer.starts_with("HTTP/1.1 5");
    if (answered)
        exchange.tally->seconds.push_back(SecondsSince(exchange.began));
    else
        exchange.tally->unanswered++;
    if (exchange.then)
        exchange.then(answered ? exchange.answer.substr(exchange.answer.find("\r\n\r\n") + 4) : "");
}
