/*
 * Opens listening sockets, tells addresses as text and ends connections, all through the system's
 * own calls and without state of its own. The caller owns the socket that Listen returns and has
 * to close it. Sockets are IPv4 only, while ForwardedAddress also takes the IPv6 addresses that a
 * proxy may report.
 */
#include "game_server/Network.h"
#include "engine/Strings.h"
#include <algorithm>
#include <arpa/inet.h>
#include <cerrno>
#include <cstring>
#include <ifaddrs.h>
#include <memory>
#include <net/if.h>
#include <netdb.h>
#include <poll.h>
#include <stdexcept>
#include <sys/resource.h>
#include <unistd.h>

namespace {

sockaddr_in OwnEnd(int socket) {
    sockaddr_in address{};
    socklen_t size = sizeof address;
    getsockname(socket, reinterpret_cast<sockaddr*>(&address), &size);
    return address;
}

}

void Network::AllowManySockets() {
    rlimit files{};
    getrlimit(RLIMIT_NOFILE, &files);
    // A process may raise its soft limit up to the hard one without privileges.
    files.rlim_cur = files.rlim_max;
    setrlimit(RLIMIT_NOFILE, &files);
}

int Network::Listen(const std::string& host, int port) {
    addrinfo wanted{}, *found = nullptr;
    wanted.ai_family = AF_INET;
    wanted.ai_socktype = SOCK_STREAM;
    if (getaddrinfo(host.c_str(), std::to_string(port).c_str(), &wanted, &found) != 0)
        throw std::runtime_error("no such host: " + host);
    // Frees the list on every way out, including the throw below.
    std::unique_ptr<addrinfo, decltype(&freeaddrinfo)> place(found, freeaddrinfo);

    int listening = socket(AF_INET, SOCK_STREAM | SOCK_CLOEXEC | SOCK_NONBLOCK, 0), yes = 1;
    // Connections inherit this. Otherwise the system would buffer megabytes of each answer that nobody reads, and the
    // sending thread would do little but copy them.
    int mostUnread = 256 << 10;
    // Has to be set before bind. Without it, a restarted server couldn't take its port while old
    // connections linger.
    setsockopt(listening, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    setsockopt(listening, SOL_SOCKET, SO_SNDBUF, &mostUnread, sizeof mostUnread);
    if (bind(listening, place->ai_addr, place->ai_addrlen) == 0 && listen(listening, SOMAXCONN) == 0)
        return listening;
    // Read before close, which may change errno.
    std::string reason = std::strerror(errno);
    close(listening);
    throw std::runtime_error("can't listen at " + host + ":" + std::to_string(port) + ": " + reason);
}

int Network::PortOf(int socket) {
    // After listening at port 0, this is how the port that the system chose is found.
    return ntohs(OwnEnd(socket).sin_port);
}

std::string Network::LocalAddressOf(int socket) {
    sockaddr_in address = OwnEnd(socket);
    return AddressText(reinterpret_cast<const sockaddr*>(&address));
}

std::string Network::ReachableHost(const std::string& host) {
    ifaddrs* first = nullptr;
    if (host != "0.0.0.0" || getifaddrs(&first) != 0)
        return host;
    std::unique_ptr<ifaddrs, decltype(&freeifaddrs)> interfaces(first, freeifaddrs);
    for (ifaddrs* one = first; one; one = one->ifa_next)
        if (one->ifa_addr && one->ifa_addr->sa_family == AF_INET && !(one->ifa_flags & IFF_LOOPBACK))
            return AddressText(one->ifa_addr);
    return "127.0.0.1";
}

std::string Network::AddressText(const sockaddr* address) {
    char text[INET_ADDRSTRLEN]{};
    inet_ntop(AF_INET, &reinterpret_cast<const sockaddr_in*>(address)->sin_addr, text, sizeof text);
    return text;
}

bool Network::IsIpv4Address(const std::string& text) {
    in_addr address{};
    return inet_pton(AF_INET, text.c_str(), &address) == 1;
}

std::string Network::ForwardedAddress(std::string_view header) {
    std::string last(Trim(Split(header, ",").back()));
    if (IsIpv4Address(last))
        return last;
    in6_addr address{};
    if (inet_pton(AF_INET6, last.c_str(), &address) != 1)
        return "";
    char text[INET6_ADDRSTRLEN]{};
    // An IPv4 address mapped into IPv6 lies in the last 4 of the 16 bytes. This must come before
    // the cut below, which would wipe it out and make all such clients look alike.
    if (IN6_IS_ADDR_V4MAPPED(&address))
        return inet_ntop(AF_INET, address.s6_addr + 12, text, sizeof text);
    std::fill(address.s6_addr + 8, address.s6_addr + 16, 0);
    return inet_ntop(AF_INET6, &address, text, sizeof text);
}

bool Network::PeerHasLeft(int socket) {
    pollfd state{socket, POLLRDHUP, 0};
    // The timeout of 0 makes this return at once. Unread data doesn't count, as it isn't asked
    // for, but a peer that has only ended its sending does.
    return poll(&state, 1, 0) > 0;
}

void Network::Cut(int socket) {
    // A linger time of 0 makes the later close reset the connection instead of sending what is
    // left. The shutdown ends reading and writing now, while the descriptor stays taken, so no new
    // socket can get its number in the meantime.
    linger atOnce{1, 0};
    setsockopt(socket, SOL_SOCKET, SO_LINGER, &atOnce, sizeof atOnce);
    shutdown(socket, SHUT_RDWR);
}
