#pragma once
#include <string>
#include <string_view>
#include <sys/socket.h>

// Sockets and addresses.
class Network {
public:
    // Raises this process's limit of open sockets as far as the system allows; a shell's usual limit is 1,024.
    static void AllowManySockets();
    // Returns a socket that listens at this host and port; port 0 is any free one. Throws a std::runtime_error when it
    // can't.
    static int Listen(const std::string& host, int port);
    static int PortOf(int socket);
    static std::string LocalAddressOf(int socket); // the address at which the socket's peer has reached this machine
    // The host by which other machines reach a server that listens at `host`, which may be all of this machine's
    // addresses.
    static std::string ReachableHost(const std::string& host);

    static std::string AddressText(const sockaddr* address);
    static bool IsIpv4Address(const std::string& text); // as `AddressText` writes one
    // The address that a proxy speaks for: the last entry of its X-Forwarded-For, since those before it are the
    // client's own words. An IPv6 address is cut to its network, since every household has one to itself. Empty when
    // the entry is no address.
    static std::string ForwardedAddress(std::string_view header);

    static bool PeerHasLeft(int socket);
    // Ends the connection without closing the socket. What is unsent is dropped only when that is closed.
    static void Cut(int socket);
};
