#include "game_server/HttpServer.h"
#include "engine/Log.h"
#include "game_server/Network.h"
#include "game_server/Workers.h"
#include <algorithm>
#include <atomic>
#include <malloc.h>
#include <microhttpd.h>
#include <optional>
#include <poll.h>
#include <stdexcept>
#include <sys/eventfd.h>
#include <sys/resource.h>
#include <unistd.h>
#include <unordered_map>
#include <utility>

namespace {

using Clock = std::chrono::steady_clock;

constexpr rlim_t MostConnections = 16'000, FilesForTheRest = 256;
constexpr std::size_t MemoryOfAConnection = 16 << 10; // its headers, and the piece of its body that is being read
constexpr std::size_t HeldBytesLimit = 256 << 20;     // all bodies and answers that are on their way

unsigned ConnectionLimit() {
    rlimit files{};
    getrlimit(RLIMIT_NOFILE, &files);
    // Where few files are allowed, half are left for everything else: the database needs two for each reading thread.
    rlim_t most = std::min(files.rlim_cur, MostConnections);
    return static_cast<unsigned>(most - std::min(most / 2, FilesForTheRest));
}

}

class HttpServer::Inside {
public:
    Inside(const Options& options, std::vector<Endpoint> endpoints, Refusal refusal);
    ~Inside();

    std::string address;

private:
    struct Route {
        explicit Route(Endpoint known) : endpoint(std::move(known)), workers(endpoint.threads) {}
        bool IsFor(std::string_view method, std::string_view path) const {
            return endpoint.method == method && endpoint.path == path;
        }

        Endpoint endpoint;
        Workers workers;
    };

    struct Connection {
        enum class State { New, Reading, Waiting, Answered };

        MHD_Connection* handle = nullptr;
        int socket = -1;
        std::string peer;
        Clock::time_point opened = Clock::now();
        State state = State::New;
        bool cut = false;
        std::size_t longestBody = 0, received = 0, held = 0;
        // In the state Waiting, only a worker touches these two.
        std::string body;
        std::optional<Reply> reply; // none when nobody waits for one

        bool IsTooLong() const { return received > longestBody; }
    };

    void Start(int listening);
    void Run();
    void Wake();

    bool Accepts(const std::string& peer) const;
    void Opened(MHD_Connection* handle);
    void Closed(MHD_Connection* handle);
    bool Proceed(Connection& connection, std::string_view method, std::string_view path, std::string_view piece);
    void Receive(Connection& connection, std::string_view piece);
    std::size_t LongestBody(std::string_view method, std::string_view path) const;
    Route* RouteOf(std::string_view method, std::string_view path, std::string_view body);
    void HandOver(Connection& connection, Route& route);
    bool Send(Connection& connection);
    std::string PlayersAddress(const Connection& connection) const;

    void Hold(Connection& connection, std::size_t bytes);
    void Cut(Connection& connection);
    void CutOverdue();
    void GiveBackMemory();

    const Options options;
    const Refusal refusal;
    const unsigned mostConnections = ConnectionLimit();
    MHD_Daemon* daemon = nullptr;
    int wakeUp = -1;

    // Only the thread in Run touches these.
    std::list<Connection> connections, cutConnections; // the oldest first
    std::unordered_map<MHD_Connection*, std::list<Connection>::iterator> byHandle;
    std::unordered_map<std::string, int> connectionsOf;
    std::size_t held = 0;
    std::size_t peakHeld = 0; // the peak of `held` since memory was last given back
    Workers housekeeping{1};

    std::mutex finishing;
    std::vector<Connection*> finished;
    std::list<Route> routes;
    std::atomic<bool> ending = false;
    std::thread running;
};

HttpServer::Inside::Inside(const Options& options, std::vector<Endpoint> endpoints, Refusal refusal)
    : options(options), refusal(std::move(refusal)) {
    // A host name would match no peer: all players would silently count as one.
    if (!options.proxy.empty() && !Network::IsIpv4Address(options.proxy))
        throw std::runtime_error("the proxy must be named by its IPv4 address, not as " + options.proxy);
    for (Endpoint& endpoint : endpoints)
        routes.emplace_back(std::move(endpoint));
    int listening = Network::Listen(options.host, options.port);
    address = "http://" + Network::ReachableHost(options.host) + ":" + std::to_string(Network::PortOf(listening)) + "/";
    Start(listening);
    wakeUp = eventfd(0, EFD_CLOEXEC | EFD_NONBLOCK);
    running = std::thread([this] { Run(); });
}

HttpServer::Inside::~Inside() {
    ending = true;
    Wake();
    running.join();
    routes.clear();
    // The library refuses to stop while a connection is suspended.
    for (auto& [handle, connection] : byHandle)
        if (connection->state == Connection::State::Waiting)
            MHD_resume_connection(handle);
    MHD_stop_daemon(daemon);
    close(wakeUp);
}

void HttpServer::Inside::Start(int listening) {
    MHD_AcceptPolicyCallback accept = [](void* self, const sockaddr* peer, socklen_t) {
        return static_cast<Inside*>(self)->Accepts(Network::AddressText(peer)) ? MHD_YES : MHD_NO;
    };
    MHD_NotifyConnectionCallback notify = [](void* self, MHD_Connection* handle, void**,
                                             MHD_ConnectionNotificationCode event) {
        auto* inside = static_cast<Inside*>(self);
        event == MHD_CONNECTION_NOTIFY_STARTED ? inside->Opened(handle) : inside->Closed(handle);
    };
    MHD_AccessHandlerCallback proceed = [](void* self, MHD_Connection* handle, const char* path, const char* method,
                                           const char*, const char* data, std::size_t* size, void**) {
        auto* inside = static_cast<Inside*>(self);
        std::string_view piece(data, std::exchange(*size, 0));
        return inside->Proceed(*inside->byHandle.at(handle), method, path, piece) ? MHD_YES : MHD_NO;
    };
    daemon = MHD_start_daemon(unsigned{MHD_USE_EPOLL} | MHD_ALLOW_SUSPEND_RESUME, 0, accept, this, proceed, this, //
                              MHD_OPTION_LISTEN_SOCKET, listening,                                                //
                              MHD_OPTION_NOTIFY_CONNECTION, notify, this,                                         //
                              MHD_OPTION_CONNECTION_LIMIT, mostConnections,                                       //
                              MHD_OPTION_CONNECTION_MEMORY_LIMIT, MemoryOfAConnection,                            //
                              MHD_OPTION_END);
    if (!daemon)
        throw std::runtime_error("the HTTP server doesn't start");
}

void HttpServer::Inside::Run() {
    constexpr int LookEvery = 100; // milliseconds, while there are deadlines to keep
    int sockets = MHD_get_daemon_info(daemon, MHD_DAEMON_INFO_EPOLL_FD)->epoll_fd;
    while (!ending) {
        MHD_UNSIGNED_LONG_LONG due = 0;
        bool workIsLeft = MHD_get_timeout(daemon, &due) == MHD_YES && due == 0;
        pollfd sources[] = {{sockets, POLLIN, 0}, {wakeUp, POLLIN, 0}};
        poll(sources, 2, workIsLeft ? 0 : byHandle.empty() ? -1 : LookEvery);
        eventfd_t wakes = 0;
        eventfd_read(wakeUp, &wakes);

        std::unique_lock lock(finishing);
        std::vector<Connection*> answered = std::exchange(finished, {});
        lock.unlock();
        for (Connection* connection : answered) {
            connection->state = Connection::State::Answered;
            if (connection->reply && !connection->cut)
                Hold(*connection, connection->reply->json.size());
            MHD_resume_connection(connection->handle);
        }
        CutOverdue();
        MHD_run(daemon);
        if (byHandle.empty())
            MHD_run(daemon); // the library, having been full, accepts connections again only now
        GiveBackMemory();
    }
}

void HttpServer::Inside::Wake() {
    eventfd_write(wakeUp, 1);
}

// ---- requests

bool HttpServer::Inside::Accepts(const std::string& peer) const {
    auto open = connectionsOf.find(peer);
    return peer == options.proxy || open == connectionsOf.end() || open->second < MostConnectionsOfAnAddress;
}

void HttpServer::Inside::Opened(MHD_Connection* handle) {
    Connection& connection = connections.emplace_back();
    connection.handle = handle;
    connection.socket = MHD_get_connection_info(handle, MHD_CONNECTION_INFO_CONNECTION_FD)->connect_fd;
    connection.peer =
        Network::AddressText(MHD_get_connection_info(handle, MHD_CONNECTION_INFO_CLIENT_ADDRESS)->client_addr);
    byHandle[handle] = std::prev(connections.end());
    connectionsOf[connection.peer]++;
}

void HttpServer::Inside::Closed(MHD_Connection* handle) {
    auto connection = byHandle.extract(handle).mapped();
    Hold(*connection, 0);
    if (--connectionsOf[connection->peer] == 0)
        connectionsOf.erase(connection->peer);
    (connection->cut ? cutConnections : connections).erase(connection);
}

// Does the next step of a request. The library calls this after the headers, for each piece of the body, at its end,
// and when a worker has finished. False hangs up.
bool HttpServer::Inside::Proceed(Connection& connection, std::string_view method, std::string_view path,
                                 std::string_view piece) {
    using State = Connection::State;
    if (connection.state == State::Waiting)
        return true;
    if (connection.cut)
        return false;
    if (connection.state == State::Answered)
        return connection.reply && Send(connection);
    if (connection.state == State::New) {
        connection.longestBody = LongestBody(method, path);
        connection.state = State::Reading;
    } else if (!piece.empty()) {
        Receive(connection, piece);
    } else if (Route* route = RouteOf(method, path, connection.body); route && !connection.IsTooLong()) {
        HandOver(connection, *route);
    } else {
        int status = route ? MHD_HTTP_CONTENT_TOO_LARGE : MHD_HTTP_NOT_FOUND;
        connection.reply = {status, refusal(status)};
        return Send(connection);
    }
    return true;
}

std::size_t HttpServer::Inside::LongestBody(std::string_view method, std::string_view path) const {
    auto route = std::ranges::find_if(routes, [&](const Route& one) { return one.IsFor(method, path); });
    return route == routes.end() ? 0 : route->endpoint.longestBody;
}

HttpServer::Inside::Route* HttpServer::Inside::RouteOf(std::string_view method, std::string_view path,
                                                       std::string_view body) {
    for (Route& route : routes)
        if (route.IsFor(method, path) && (!route.endpoint.wants || route.endpoint.wants(body)))
            return &route;
    return nullptr;
}

// Takes in a piece of the body. A body that is too long is read to its end and thrown away, or its sender wouldn't get
// the answer.
void HttpServer::Inside::Receive(Connection& connection, std::string_view piece) {
    connection.received += piece.size();
    if (connection.IsTooLong())
        std::string().swap(connection.body);
    else
        connection.body += piece;
    Hold(connection, connection.body.size());
}

void HttpServer::Inside::HandOver(Connection& connection, Route& route) {
    connection.state = Connection::State::Waiting;
    MHD_suspend_connection(connection.handle);
    std::string from = PlayersAddress(connection);
    // In a long queue, requests would be reached just before their deadline: a write would be stored but its answer
    // lost, and the game would take it for failed.
    auto tooLate = Clock::now() + options.deadline * 2 / 3;
    route.workers.Add(from, [this, &connection, &route, from, tooLate] {
        // A game that has given up asks again; if its old request were answered too, the queue would never get shorter.
        if (Clock::now() < tooLate && !Network::PeerHasLeft(connection.socket))
            connection.reply = route.endpoint.answer(connection.body, from);
        std::string().swap(connection.body);
        std::lock_guard lock(finishing);
        finished.push_back(&connection);
        Wake();
    });
}

// Sends the reply. The connection keeps its text for as long as the library needs it.
bool HttpServer::Inside::Send(Connection& connection) {
    const Reply& reply = *connection.reply;
    std::unique_ptr<MHD_Response, decltype(&MHD_destroy_response)> response(
        MHD_create_response_from_buffer(reply.json.size(), const_cast<char*>(reply.json.data()),
                                        MHD_RESPMEM_PERSISTENT),
        MHD_destroy_response);
    if (!response)
        return false;
    MHD_add_response_header(response.get(), MHD_HTTP_HEADER_CONTENT_TYPE, "application/json");
    MHD_add_response_header(response.get(), MHD_HTTP_HEADER_CONNECTION, "close");
    return MHD_queue_response(connection.handle, static_cast<unsigned>(reply.status), response.get()) == MHD_YES;
}

std::string HttpServer::Inside::PlayersAddress(const Connection& connection) const {
    const std::string& peer = connection.peer;
    const char* header = MHD_lookup_connection_value(connection.handle, MHD_HEADER_KIND, "X-Forwarded-For");
    if (peer != options.proxy) {
        if (header && peer == Network::LocalAddressOf(connection.socket)) // a proxy on this machine
            Log::Error("all players from " + peer + " count as one, though X-Forwarded-For tells them apart. If your " +
                       "reverse proxy is there, start the server with --proxy " + peer);
        return peer;
    }
    std::string forwarded = header ? Network::ForwardedAddress(header) : "";
    return forwarded.empty() ? peer : forwarded;
}

// ---- limits

void HttpServer::Inside::Hold(Connection& connection, std::size_t bytes) {
    held = held - std::exchange(connection.held, bytes) + bytes;
}

// Ends a connection. The library then notices that, and closes it.
void HttpServer::Inside::Cut(Connection& connection) {
    Network::Cut(connection.socket);
    Hold(connection, 0);
    connection.cut = true;
    cutConnections.splice(cutConnections.end(), connections, byHandle.at(connection.handle));
}

// Cuts the connections that have passed their deadline. When there is no room left, those that linger go, not the new
// ones.
void HttpServer::Inside::CutOverdue() {
    auto now = Clock::now();
    std::size_t crowded = mostConnections - mostConnections / 16;
    while (!connections.empty() &&
           (now - connections.front().opened > options.deadline || connections.size() > crowded))
        Cut(connections.front());
    auto burden = [now](const Connection& connection) {
        return static_cast<double>(connection.held) * std::chrono::duration<double>(now - connection.opened).count();
    };
    while (held > HeldBytesLimit && !connections.empty())
        Cut(*std::ranges::max_element(connections, {}, burden));
}

// Returns freed memory to the system. The C library keeps it, after a rush most of it; returning it takes long, so this
// is only done then.
void HttpServer::Inside::GiveBackMemory() {
    constexpr std::size_t Rush = 64 << 20;
    peakHeld = std::max(peakHeld, held);
    if (peakHeld < Rush || held > peakHeld / 4)
        return;
    peakHeld = held;
    housekeeping.Add("", [] { malloc_trim(0); });
}

HttpServer::HttpServer(const Options& options, std::vector<Endpoint> endpoints, Refusal refusal)
    : inside(std::make_unique<Inside>(options, std::move(endpoints), std::move(refusal))) {}

HttpServer::~HttpServer() = default;

std::string HttpServer::Address() const {
    return inside->address;
}
