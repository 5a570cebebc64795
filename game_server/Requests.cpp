#include "game_server/Requests.h"
#include "engine/Log.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "game_server/Passwords.h"
#include "game_server/ShownRole.h"
#include "model/SharedLimits.h"
#include "persistence/EncryptionCode.h"
#include "server/Untrusted.h"
#include <algorithm>

namespace {

using shared_limits::LongestName;

// The save of a late role has about a hundred thousand characters, and unpacks to half a million.
constexpr std::size_t LongestBody = 4 << 20, LongestSmallBody = 64 << 10;
constexpr std::size_t LongestRole = 4 << 20, LongestBag = 16 << 20;

// The game knows some failures by their words: at "token" it tells the player to restart it, the next three steer its
// login, and "过大" in the answer to an upload means that the save is too large.
constexpr auto StaleToken = "token已失效，请重进游戏";
constexpr auto NoSuchAccount = "服务器查询异常：该大区没有这个账号";
constexpr auto WrongPassword = "账号或密码错误";
constexpr auto AccountExists = "账号重复";
constexpr auto TooManyGuesses = "尝试次数过多，请十分钟后再试";
constexpr auto NoticeAccount = "NoticeAccount";

bool AreShort(std::initializer_list<std::string_view> texts) {
    return std::ranges::all_of(texts, [](std::string_view text) { return text.size() <= LongestName; });
}

// Whether a game could have written the save, and could read it again.
bool IsWhole(const PGSave& save) {
    // A bag that was never saved isn't packed, only a few bytes long.
    auto fits = [](const std::string& part, std::size_t longest) {
        return IsPacked(part) ? EncryptionCode::Unpacks(part, longest) : AreShort({part});
    };
    return AreShort({save.nick_name, save.version, save.reCloud, save.reward}) && IsPacked(save.playerData1) &&
           fits(save.playerData1, LongestRole) && fits(save.playerData2, LongestBag) &&
           fits(save.playerData3, LongestBag);
}

bool MayBeForTheNotice(std::string_view body) {
    return Contains(body, NoticeAccount);
}

class BadRequest : public std::runtime_error {
    using std::runtime_error::runtime_error;
};

template <class T>
T Parsed(const std::string& body, T request = {}) {
    if (!HasFewValues(body) || !FromJson(body, request))
        throw BadRequest("请求格式错误");
    return request;
}

}

Requests::Requests(ServerState& server) : server(server) {
    for (const std::string& account : server.shared.Names())
        sharedPasswords[account] = Application::Setting("password." + account);
}

std::vector<HttpServer::Endpoint> Requests::Endpoints() {
    auto by = [this](Operation operation) { return std::bind_front(&Requests::Answer, this, operation); };
    // Writes mostly wait for the disk, which serves many of them at once. Those to a shared record also wait for each
    // other, so they have threads of their own: a rush on a guild delays no save. So has the notice, without which no
    // game starts.
    return {
        {"GET", "/time", 0, 1, by(&Requests::Time)},
        {"POST", "/login", LongestSmallBody, 8, by(&Requests::Login)},
        {"POST", "/role", LongestBody, 8, by(&Requests::Role)},
        {"POST", "/getRole", LongestSmallBody, 4, by(&Requests::GetNotice), MayBeForTheNotice},
        {"POST", "/getRole", LongestSmallBody, 4, by(&Requests::GetRole)},
        {"POST", "/update", LongestBody, 32, by(&Requests::Update), SharedRecords::MayHoldToken},
        {"POST", "/update", LongestBody, 32, by(&Requests::Update)},
        {"POST", "/getRank", LongestSmallBody, 4, by(&Requests::GetRanking)},
        {"POST", "/updateRank", LongestSmallBody, 8, by(&Requests::UpdateRank)},
    };
}

HttpServer::Reply Requests::Answer(Operation operation, const std::string& body, const std::string& from) {
    try {
        return {200, (this->*operation)(body, from)};
    } catch (const BadRequest& error) {
        return {400, ReplyWith(400, error.what())};
    } catch (const std::exception& error) {
        // Safe to log: the text names a file or a table at most.
        Log::Error(std::string("a request failed: ") + error.what());
        return {500, ReplyWith(500, "服务器繁忙，请稍后再试")};
    }
}

std::string Requests::Refusal(int status) const {
    return ReplyWith(status, status == 404 ? "没有这个操作" : "请求过大");
}

std::string Requests::ReplyWith(int code, const std::string& message) const {
    PCode reply;
    reply.code = numbers::Text(code);
    reply.message = message;
    reply.time = Now();
    return ToJson(reply);
}

std::string Requests::Time(const std::string&, const std::string&) {
    GTime reply;
    reply.code = 200;
    reply.time = Now();
    return ToJson(reply);
}

// ---- logging in

std::string Requests::LoginFailed(int code, const std::string& message) const {
    PGData reply;
    reply.code = code;
    reply.message = message;
    reply.token.clear();
    reply.time = Now();
    return ToJson(reply);
}

// Thousands of players may share an address, so a guesser there locks the others out of that one account only.
std::optional<std::string> Requests::TurnedAway(const std::string& password, const Accounts::Account& account,
                                                const std::string& from) {
    std::string guesser = from + " " + numbers::Text(account.roleId);
    if (wrongPasswords.IsReached(guesser))
        return LoginFailed(429, TooManyGuesses);
    bool isRight = Passwords::Matches(password, account.passwordHash);
    // Checked again here, or more guesses than allowed would be answered when many come at once.
    if (isRight ? wrongPasswords.IsReached(guesser) : !wrongPasswords.Take(guesser))
        return LoginFailed(429, TooManyGuesses);
    if (!isRight)
        return LoginFailed(403, WrongPassword);
    return std::nullopt;
}

std::string Requests::Login(const std::string& body, const std::string& from) {
    auto request = Parsed<PlayerData>(body);
    if (server.shared.Has(request.account))
        return LoginShared(request, from);

    auto account = server.accounts.Find(request.account, request.areaId);
    if (!account)
        return LoginFailed(404, NoSuchAccount);
    if (auto refusal = TurnedAway(request.password, *account, from))
        return *refusal;
    if (account->banned)
        return "";
    if (Passwords::IsOutdated(account->passwordHash))
        server.accounts.SetPasswordHash(account->roleId, Passwords::Hash(request.password));
    if (account->lastIp != from)
        server.accounts.SetLastIp(account->roleId, from);

    PGData reply;
    reply.code = 200;
    reply.roleInfo = server.accounts.SaveOf(account->roleId);
    reply.roleInfo.account = request.account;
    reply.roleInfo.areaId = request.areaId;
    reply.roleInfo.roleId = static_cast<int>(account->roleId);
    reply.roleInfo.notice = ToJson(account->reads);
    reply.roleInfo.time = static_cast<int>(account->registered);
    reply.roleInfo.last_ip = account->lastIp.empty() ? from : account->lastIp;
    reply.message = "登录成功";
    reply.token = server.sessions.Begin(account->roleId, request.areaId, from);
    reply.time = Now();
    // A ban that came in between has ended only the player's previous session.
    if (server.accounts.IsBanned(account->roleId)) {
        server.sessions.End(account->roleId);
        return "";
    }
    return ToJson(reply);
}

std::string Requests::LoginShared(const PlayerData& request, const std::string& from) {
    const std::string& password = sharedPasswords.at(request.account);
    if (password.empty() || !Passwords::AreEqualSecrets(request.password, password))
        return LoginFailed(403, WrongPassword);
    if (!ServerState::IsArea(request.areaId))
        return LoginFailed(404, NoSuchAccount);
    // Everybody has this password, as it comes with the game. To keep banned players out, a login is needed as well.
    SharedRecords::Loan loan;
    if (server.sessions.IsAnybodyAt(from))
        loan = server.shared.Lend(request.account, request.areaId, from);
    else if (RecordRules::Of(request.account).isPublic)
        loan.packed = server.shared.Packed(request.account, request.areaId);
    else
        return LoginFailed(401, StaleToken);
    PGData reply;
    reply.code = 200;
    reply.roleInfo.account = request.account;
    reply.roleInfo.areaId = request.areaId;
    reply.roleInfo.playerData1 = std::move(loan.packed);
    reply.message = "登录成功";
    reply.token = loan.token;
    reply.time = Now();
    return ToJson(reply);
}

std::string Requests::Role(const std::string& body, const std::string& from) {
    auto request = Parsed<PlayerData>(body);
    if (request.account.empty() || request.password.empty() || !AreShort({request.account, request.password}) ||
        !ServerState::IsArea(request.areaId))
        return ReplyWith(400, "账号、密码或大区无效");
    if (server.shared.Has(request.account) || server.accounts.Find(request.account, request.areaId))
        return ReplyWith(409, AccountExists);
    if (!registrations.Take(from))
        return ReplyWith(429, "注册次数过多，请一小时后再试");
    auto roleId = server.accounts.Register(request, Passwords::Hash(request.password), from, server.clock.Now());
    if (!roleId)
        return ReplyWith(409, AccountExists);

    // A save that is older than the account comes with the registration.
    PGSave save;
    save.playerData1 = request.playerData1;
    save.playerData2 = request.playerData2;
    save.playerData3 = request.playerData3;
    save.reward = request.nick_name; // both hold the game's version and platform
    if (IsWhole(save))
        Store(*roleId, save, from);
    return ReplyWith(200, numbers::Text(*roleId));
}

// ---- reading

// Games ask for the notice before the login, so it needs no token.
std::string Requests::GetNotice(const std::string& body, const std::string&) {
    if (Parsed<PGRole>(body).account != NoticeAccount)
        throw BadRequest("请求格式错误");
    PlayerData reply = server.board.Record(server.locks.List(), server.AutomaticMasters());
    reply.time = Now();
    return ToJson(reply);
}

std::string Requests::GetRole(const std::string& body, const std::string& from) {
    // A request without an account asks for a role by its number, but PGRole's default isn't empty.
    PGRole byNumber;
    byNumber.account.clear();
    auto request = Parsed(body, byNumber);

    PlayerData reply;
    // A game whose login has ended must still hear of maintenance.
    if (!server.sessions.Find(request.token, from) && !RecordRules::Of(request.account).isPublic)
        reply.message = StaleToken;
    else if (request.account.empty())
        reply = OtherPlayersRole(request.roleId);
    else
        reply = SharedRecord(request.account, numbers::ParseInt(request.areaId, -1));
    reply.time = Now();
    return ToJson(reply);
}

PlayerData Requests::SharedRecord(const std::string& account, int area) {
    PlayerData reply;
    if (server.shared.Has(account) && ServerState::IsArea(area))
        reply.playerData1 = server.shared.Packed(account, area);
    else
        reply.message = "没有这个账号";
    return reply;
}

PlayerData Requests::OtherPlayersRole(int roleId) {
    PlayerData reply = server.accounts.SaveOf(roleId);
    auto text = UnpackText(reply.playerData1, LongestRole);
    if (auto shown = text ? ShownRole(*text) : std::nullopt) {
        reply.playerData1 = EncryptionCode::CompressString(*shown);
    } else {
        reply = {};
        reply.message = "该玩家没有存档";
    }
    reply.roleId = roleId;
    return reply;
}

std::string Requests::GetRanking(const std::string& body, const std::string& from) {
    auto request = Parsed<PGRank>(body);
    QueryValue reply;
    reply.code = "401";
    if (server.sessions.Find(request.token, from)) {
        reply.code = "200";
        reply.rank = server.rankings.Best(request);
    }
    reply.time = Now();
    return ToJson(reply);
}

// ---- writing

std::string Requests::Update(const std::string& body, const std::string& from) {
    auto request = Parsed<UpRole>(body);
    auto save = Parsed<PGSave>(request.update);
    auto session = server.sessions.Find(request.token, from);
    auto borrower = server.shared.BorrowerOf(request.token);
    // With an escaped character in the token's mark, the request has come to the threads for saves (see Endpoints).
    if (borrower && !SharedRecords::MayHoldToken(body))
        throw BadRequest("请求格式错误");
    // This way a ban also ends the tokens that the player has hoarded.
    if (borrower && !server.sessions.IsAnybodyAt(*borrower))
        return ReplyWith(401, StaleToken);
    // The tokens of shared accounts don't survive a restart: a game with an unknown one is sent for a fresh copy.
    if (!session && (borrower || server.shared.Has(request.account)))
        return UpdateShared(request.token, save);
    if (!session)
        return ReplyWith(401, StaleToken);
    if (!IsWhole(save))
        return ReplyWith(400, "存档内容不完整或过大");
    if (!Store(session->roleId, save, from))
        return ReplyWith(429, "上传的存档过多，请一小时后再试");
    return ReplyWith(200, "保存成功");
}

bool Requests::Store(std::int64_t roleId, const PGSave& save, const std::string& from) {
    return server.accounts.Store(roleId, save, server.clock.Now(),
                                 [&](std::int64_t bytes) { return storedBytes.Take(from, bytes); });
}

std::string Requests::UpdateShared(const std::string& token, const PGSave& save) {
    using enum SharedRecords::Outcome;
    switch (server.shared.Write(token, save.playerData1)) {
    case Written:
        return ReplyWith(200, "保存成功");
    case LookAgain:
        return ReplyWith(409, "其他玩家刚刚更新了数据，请再试一次");
    case Impossible:
        return ReplyWith(422, "数据异常，没有保存");
    case TooLong:
        return ReplyWith(413, "数据过大，没有保存");
    case ReadOnly:
        return ReplyWith(403, "此数据不能修改");
    case Malformed:
        break;
    }
    return ReplyWith(400, "数据格式错误");
}

std::string Requests::UpdateRank(const std::string& body, const std::string& from) {
    auto request = Parsed<UpRole>(body);
    auto entry = Parsed<PCRank>(request.update);
    auto session = server.sessions.Find(request.token, from);
    if (!session)
        return ReplyWith(401, StaleToken);
    if (!AreShort({entry.nick_name, entry.artstr}))
        return ReplyWith(400, "名字过长");
    server.rankings.Enter(session->roleId, session->area, entry);
    return ReplyWith(200, "更新成功");
}
