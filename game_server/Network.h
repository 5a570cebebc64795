#pragma once
#include <string>
#include <string_view>
#include <sys/socket.h>

// Sockets and addresses.
class Network {
public:
    // As many as the system lets this process have; a shell's usual limit is 1,024.
    static void AllowManySockets();
    // A socket that listens there; port 0 is any free one. Throws a std::runtime_error when it can't.
    static int Listen(const std::string& host, int port);
    static int PortOf(int socket);
    static std::string AddressOf(int socket); // at which its peer has reached this machine
    // How other machines reach a server that listens at this host, which may be all of this machine's addresses.
    static std::string ReachableHost(const std::string& host);

    static std::string Text(const sockaddr* address);
    static bool IsPeer(const std::string& text); // as `Text` writes one
    // Who a proxy speaks for: the last entry of its X-Forwarded-For, since those before it are the client's own words.
    // Of an IPv6 address it is the network, of which a household has a whole one. Empty when it is no address.
    static std::string Forwarded(std::string_view header);

    static bool PeerHasLeft(int socket);
    // Ends the connection and drops what is unsent, without closing the socket.
    static void Cut(int socket);
};
