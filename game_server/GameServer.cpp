#include "game_server/GameServer.h"
#include "engine/Application.h"
#include "engine/DateTime.h"
#include "engine/Log.h"
#include "engine/Numbers.h"
#include "engine/Resources.h"
#include "game_server/Accounts.h"
#include "game_server/LoginGuard.h"
#include "game_server/NoticeBoard.h"
#include "game_server/Passwords.h"
#include "game_server/Rankings.h"
#include "game_server/ServerClock.h"
#include "game_server/SharedRecords.h"
#include "persistence/EncryptionCode.h"
#include <arpa/inet.h>
#include <httplib.h>
#include <ifaddrs.h>
#include <net/if.h>
#include <sodium.h>
#include <sstream>
#include <stdexcept>
#include <thread>

namespace {

constexpr int Threads = 64;
constexpr int Backlog = 1024;
constexpr int PatienceSeconds = 10;

// A late save has some hundred thousand characters.
constexpr std::size_t LongestBody = 8 << 20, LongestSmallBody = 64 << 10;
constexpr std::size_t LongestName = 100;

constexpr int HighestArea = 300, TestArea = 12345;

// The game knows some failures by their words: "token" tells the player to log in again, the next two steer its login.
constexpr auto StaleToken = "token已失效，请重新登录";
constexpr auto NoSuchAccount = "服务器查询异常：该大区没有这个账号";
constexpr auto WrongPassword = "账号或密码错误";
constexpr auto AccountExists = "账号重复";

bool IsArea(int area) {
    return (area >= 0 && area <= HighestArea) || area == TestArea;
}

bool IsPacked(const std::string& text) {
    return text.find("H4sIAA") != text.npos;
}

// How other machines reach a server that listens at all of this one's addresses.
std::string ReachableHost(const std::string& host) {
    ifaddrs* interfaces = nullptr;
    if (host != "0.0.0.0" || getifaddrs(&interfaces) != 0)
        return host;
    std::string found = "127.0.0.1";
    for (ifaddrs* one = interfaces; one; one = one->ifa_next) {
        if (!one->ifa_addr || one->ifa_addr->sa_family != AF_INET || (one->ifa_flags & IFF_LOOPBACK))
            continue;
        char text[INET_ADDRSTRLEN]{};
        inet_ntop(AF_INET, &reinterpret_cast<sockaddr_in*>(one->ifa_addr)->sin_addr, text, sizeof text);
        found = text;
        break;
    }
    freeifaddrs(interfaces);
    return found;
}

class BadRequest : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

template <class T>
T Parsed(const std::string& body) {
    T request;
    if (!FromJson(body, request))
        throw BadRequest("请求格式错误");
    return request;
}

}

class GameServer::Inside {
public:
    explicit Inside(const Options& options);
    ~Inside();

    std::string Command(const std::string& line);
    std::string address;

private:
    using Operation = std::string (Inside::*)(const std::string& body, const std::string& from);
    struct Word {
        Operation answer;
        std::size_t longestBody;
    };

    std::string Login(const std::string& body, const std::string& from);
    std::string LoginShared(const PlayerData& request, const std::string& from);
    std::string Role(const std::string& body, const std::string& from);
    std::string GetRole(const std::string& body, const std::string& from);
    std::string Update(const std::string& body, const std::string& from);
    std::string GetRanking(const std::string& body, const std::string& from);
    std::string UpdateRank(const std::string& body, const std::string& from);

    void Open(const Options& options);
    void Answer(const httplib::Request& request, httplib::Response& response, const httplib::ContentReader& read);
    int Now() const { return static_cast<int>(clock.Now()); }
    std::string Code(const char* code, const std::string& message = "") const;
    std::string LoginFailed(int code, const std::string& message) const;
    PlayerData SharedRecord(const std::string& account, int area);

    Database database;
    ServerClock clock{database};
    Sessions sessions{database};
    Accounts accounts{database};
    SharedRecords shared{database};
    Rankings rankings{database};
    NoticeBoard board{Resources::Text("Server/notice"), Application::Version()};
    std::map<std::string, std::string> sharedPasswords;
    LoginGuard guard;

    httplib::Server http;
    std::thread listening;
};

GameServer::Inside::Inside(const Options& options) : database(options.data) {
    if (sodium_init() < 0)
        throw std::runtime_error("no random numbers to be had");
    if (!options.now.empty() && !clock.Set(options.now))
        throw std::runtime_error("no such time: " + options.now);
    for (const std::string& account : shared.Names())
        sharedPasswords[account] = Application::Setting("password." + account);
    Open(options);
}

GameServer::Inside::~Inside() {
    http.stop();
    listening.join();
}

void GameServer::Inside::Open(const Options& options) {
    http.new_task_queue = [] { return new httplib::ThreadPool(Threads); };
    // A connection that a game keeps open would keep a thread waiting for it.
    http.set_keep_alive_max_count(1);
    http.set_read_timeout(PatienceSeconds);
    http.set_write_timeout(PatienceSeconds);
    http.set_payload_max_length(LongestBody);

    int socket = -1;
    http.set_socket_options([&](int created) {
        // Not the library's own choice, which lets two servers share a port without a word.
        int yes = 1;
        setsockopt(created, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
        socket = created;
    });

    http.Get("/time", [this](const httplib::Request&, httplib::Response& response) {
        GTime reply;
        reply.code = 200;
        reply.time = Now();
        response.set_content(ToJson(reply), "application/json");
    });
    http.Post(R"(/(\w*))", [this](const httplib::Request& request, httplib::Response& response,
                                  const httplib::ContentReader& read) { Answer(request, response, read); });
    http.set_error_handler([this](const httplib::Request&, httplib::Response& response) {
        if (response.body.empty())
            response.set_content(Code(std::to_string(response.status).c_str(), "没有这个操作"), "application/json");
    });

    int port = options.port;
    if (port == 0)
        port = http.bind_to_any_port(options.host);
    else if (!http.bind_to_port(options.host, port))
        port = -1;
    if (port <= 0)
        throw std::runtime_error("the port " + std::to_string(options.port) + " of " + options.host + " isn't free");
    // The library lets five wait in line.
    ::listen(socket, Backlog);
    address = "http://" + ReachableHost(options.host) + ":" + std::to_string(port) + "/";

    listening = std::thread([this] { http.listen_after_bind(); });
    while (!http.is_running())
        std::this_thread::yield();
}

void GameServer::Inside::Answer(const httplib::Request& request, httplib::Response& response,
                                const httplib::ContentReader& read) {
    static const std::map<std::string, Word, std::less<>> words = {
        {"login", {&Inside::Login, LongestSmallBody}},        {"role", {&Inside::Role, LongestBody}},
        {"getRole", {&Inside::GetRole, LongestSmallBody}},    {"update", {&Inside::Update, LongestBody}},
        {"getRank", {&Inside::GetRanking, LongestSmallBody}}, {"updateRank", {&Inside::UpdateRank, LongestSmallBody}},
    };
    auto word = words.find(request.matches[1].str());
    std::size_t longest = word == words.end() ? LongestSmallBody : word->second.longestBody;

    std::string body;
    bool whole = read([&](const char* data, std::size_t length) {
        body.append(data, length);
        return body.size() <= longest;
    });
    auto fail = [&](int status, const std::string& message) {
        response.status = status;
        response.set_content(Code(std::to_string(status).c_str(), message), "application/json");
    };
    if (word == words.end())
        return fail(404, "没有这个操作");
    if (!whole)
        return fail(body.size() > longest ? 413 : 400, "请求过大或不完整");
    try {
        response.set_content((this->*word->second.answer)(body, request.remote_addr), "application/json");
    } catch (const BadRequest& error) {
        fail(400, error.what());
    } catch (const std::exception& error) {
        // Its text names a file or a table at most.
        Log::Error(word->first + " failed: " + error.what());
        fail(500, "服务器繁忙，请稍后再试");
    }
}

std::string GameServer::Inside::Code(const char* code, const std::string& message) const {
    PCode reply;
    reply.code = code;
    reply.message = message;
    reply.time = Now();
    return ToJson(reply);
}

std::string GameServer::Inside::LoginFailed(int code, const std::string& message) const {
    PGData reply;
    reply.code = code;
    reply.message = message;
    reply.token.clear();
    reply.time = Now();
    return ToJson(reply);
}

std::string GameServer::Inside::Login(const std::string& body, const std::string& from) {
    auto request = Parsed<PlayerData>(body);
    if (guard.MustWait(from))
        return LoginFailed(429, "尝试次数过多，请十分钟后再试");
    if (shared.Has(request.account))
        return LoginShared(request, from);

    auto account = accounts.Find(request.account, request.areaId);
    if (!account)
        return LoginFailed(404, NoSuchAccount);
    if (!Passwords::Match(request.password, account->passwordHash)) {
        guard.Wrong(from);
        return LoginFailed(403, WrongPassword);
    }
    if (account->banned)
        return "";

    PGData reply;
    reply.code = 200;
    reply.roleInfo = accounts.SaveOf(account->roleId);
    reply.roleInfo.account = request.account;
    reply.roleInfo.areaId = request.areaId;
    reply.roleInfo.roleId = static_cast<int>(account->roleId);
    reply.roleInfo.notice = ToJson(account->reads);
    reply.roleInfo.time = static_cast<int>(account->registered);
    reply.roleInfo.last_ip = account->lastIp.empty() ? from : account->lastIp;
    reply.message = "登录成功";
    reply.token = sessions.Begin(account->roleId, request.areaId);
    reply.time = Now();
    accounts.SawAt(account->roleId, from);
    return ToJson(reply);
}

std::string GameServer::Inside::LoginShared(const PlayerData& request, const std::string& from) {
    const std::string& password = sharedPasswords.at(request.account);
    if (password.empty() || !Passwords::Same(request.password, password)) {
        guard.Wrong(from);
        return LoginFailed(403, WrongPassword);
    }
    if (!IsArea(request.areaId))
        return LoginFailed(404, NoSuchAccount);
    auto record = shared.Read(request.account, request.areaId);
    PGData reply;
    reply.code = 200;
    reply.roleInfo.account = request.account;
    reply.roleInfo.areaId = request.areaId;
    reply.roleInfo.playerData1 = EncryptionCode::CompressString(record.json);
    reply.message = "登录成功";
    reply.token = sessions.BeginShared(request.account, request.areaId, record.version);
    reply.time = Now();
    return ToJson(reply);
}

std::string GameServer::Inside::Role(const std::string& body, const std::string&) {
    auto request = Parsed<PlayerData>(body);
    if (request.account.empty() || request.password.empty() || request.account.size() > LongestName ||
        request.password.size() > LongestName || !IsArea(request.areaId))
        return Code("400", "账号、密码或大区无效");
    if (shared.Has(request.account) || accounts.Find(request.account, request.areaId))
        return Code("409", AccountExists);
    auto roleId = accounts.Register(request, Passwords::Hash(request.password), clock.Now());
    if (!roleId)
        return Code("409", AccountExists);
    // A save that was made before there was an account goes with it.
    if (IsPacked(request.playerData1)) {
        PGSave save;
        save.playerData1 = request.playerData1;
        save.playerData2 = request.playerData2;
        save.playerData3 = request.playerData3;
        save.reward = request.nick_name;
        accounts.Store(*roleId, save, clock.Now());
    }
    return Code("200", numbers::Text(*roleId));
}

PlayerData GameServer::Inside::SharedRecord(const std::string& account, int area) {
    if (account == "NoticeAccount")
        return board.Record();
    PlayerData reply;
    if (shared.Has(account) && IsArea(area))
        reply.playerData1 = EncryptionCode::CompressString(shared.Read(account, area).json);
    else
        reply.message = "没有这个账号";
    return reply;
}

std::string GameServer::Inside::GetRole(const std::string& body, const std::string&) {
    PGRole request;
    request.account.clear();
    if (!FromJson(body, request))
        throw BadRequest("请求格式错误");

    PlayerData reply;
    // The notice is asked for before the login.
    if (request.account != "NoticeAccount" && !sessions.Find(request.token)) {
        reply.message = StaleToken;
    } else if (!request.account.empty()) {
        reply = SharedRecord(request.account, numbers::ParseInt(request.areaId, -1));
    } else {
        reply = accounts.SaveOf(request.roleId);
        reply.roleId = request.roleId;
        if (reply.playerData1.empty())
            reply.message = "该玩家没有存档";
    }
    reply.time = Now();
    return ToJson(reply);
}

std::string GameServer::Inside::Update(const std::string& body, const std::string&) {
    auto request = Parsed<UpRole>(body);
    auto save = Parsed<PGSave>(request.update);
    auto session = sessions.Find(request.token);
    if (!session)
        return Code("401", StaleToken);
    if (!IsPacked(save.playerData1))
        return Code("400", "存档内容不完整");
    if (session->roleId) {
        accounts.Store(session->roleId, save, clock.Now());
        return Code("200", "保存成功");
    }
    switch (shared.Write(*session, save.playerData1)) {
    case SharedRecords::Outcome::Written:
        return Code("200", "保存成功");
    case SharedRecords::Outcome::Outdated:
        return Code("409", "其他玩家刚刚更新了数据，请再试一次");
    case SharedRecords::Outcome::ReadOnly:
        return Code("403", "此数据不能修改");
    case SharedRecords::Outcome::NoRecord:
        break;
    }
    return Code("400", "数据格式错误");
}

std::string GameServer::Inside::GetRanking(const std::string& body, const std::string&) {
    auto request = Parsed<PGRank>(body);
    QueryValue reply;
    reply.code = "401";
    if (sessions.Find(request.token)) {
        reply.code = "200";
        reply.rank = rankings.Best(request);
    }
    reply.time = Now();
    return ToJson(reply);
}

std::string GameServer::Inside::UpdateRank(const std::string& body, const std::string&) {
    auto request = Parsed<UpRole>(body);
    auto entry = Parsed<PCRank>(request.update);
    auto session = sessions.Find(request.token);
    if (!session || !session->roleId)
        return Code("401", StaleToken);
    if (entry.nick_name.size() > LongestName || entry.artstr.size() > LongestName)
        return Code("400", "名字过长");
    rankings.Enter(session->roleId, session->area, entry);
    return Code("200", "更新成功");
}

std::string GameServer::Inside::Command(const std::string& line) {
    constexpr auto help =
        "clock [2026-01-05 10:00:00 | +1d | -2h | stand] · record ACCOUNT AREA [{\"member\":value}] · "
        "move ROLE ROLE · reads ROLE COUNT · ban ROLE · unban ROLE";
    std::istringstream words(line);
    std::string command, account;
    words >> command;
    auto rest = [&] {
        std::string text;
        std::getline(words >> std::ws, text);
        return text;
    };

    if (command == "clock") {
        std::string time = rest();
        if (time == "stand")
            clock.Stand();
        else if (!time.empty() && !clock.Set(time))
            return "refused: no such time";
        return DateTime::InChina(clock.Now()).Format("yyyy-MM-dd HH:mm:ss");
    }
    if (int area = 0; command == "record" && words >> account >> area && shared.Has(account)) {
        std::string members = rest();
        if (!members.empty() && !shared.Edit(account, area, members))
            return "refused: not a JSON object";
        return shared.Read(account, area).json;
    }
    auto role = [&] {
        std::string word;
        words >> word;
        return accounts.RoleOf(word);
    };
    std::int64_t first = role();
    int count = 0;
    bool done = (command == "reads" && words >> count && accounts.AllowReads(first, count)) ||
                (command == "move" && accounts.Move(first, role())) ||
                (command == "ban" && accounts.Ban(first, true)) || (command == "unban" && accounts.Ban(first, false));
    return done ? "done" : std::string("refused: ") + help;
}

GameServer::GameServer(const Options& options) : inside(std::make_unique<Inside>(options)) {}

GameServer::~GameServer() = default;

std::string GameServer::Address() const {
    return inside->address;
}

std::string GameServer::Command(const std::string& line) {
    return inside->Command(line);
}
