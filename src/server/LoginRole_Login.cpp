#include "engine/Application.h"
#include "engine/Numbers.h"
#include "engine/Preferences.h"
#include "engine/Strings.h"
#include "model/GameConfig.h"
#include "model/SharedLimits.h"
#include "model/World.h"
#include "persistence/EncryptionCode.h"
#include "persistence/PlayerInfo.h"
#include "server/LoginRole.h"
#include "server/LoginScreen.h"
#include "server/Untrusted.h"
#include <sodium.h>

namespace {

constexpr int AgeUnit = 84860; // not the seconds of a day; features open by this count
constexpr int TestArea = 12345, DevelopersArea = 20;
constexpr auto LongAccount = "LongAccount"; // preference: 1 when that form of the name logged in last
// The notice is split at several characters. One made of nothing else would take far more memory than its text.
constexpr std::size_t LongestNotice = 1 << 20;

// Returns the same digits for the same device and purpose. They reveal neither the device's name nor those for other
// purposes.
std::string DigitsFrom(const std::string& device, const std::string& purpose, std::size_t count) {
    std::string source = purpose + ":" + device, digits;
    unsigned char hash[crypto_generichash_BYTES];
    crypto_generichash(hash, sizeof hash, reinterpret_cast<const unsigned char*>(source.data()), source.size(), nullptr,
                       0);
    for (std::size_t i = 0; i < count; i++)
        digits += static_cast<char>('0' + hash[i] % 10);
    return digits;
}

}

void LoginRole::ShowProgress(const std::string& what, float part) {
    if (LoginScreen* screen = LoginScreen::current)
        screen->ShowProgress(what, part);
}

// Stops the login. The player may start it again.
void LoginRole::Fail(const std::string& reason) {
    if (LoginScreen* screen = LoginScreen::current)
        screen->ShowFailure(reason, [this] { LLgoin(); });
    else
        Game().ShowTip(reason);
}

void LoginRole::LLgoin() {
    rere = rere || Preferences::GetInt(LongAccount) == 1;
    Run(GetMaxAreaIEnumerator());
}

// ---- the notice, which also names the newest area

TaskOf<std::optional<LoginRole::StoredNotice>> LoginRole::FetchNotice(int area) {
    PGRole request;
    request.account = "NoticeAccount";
    request.areaId = numbers::Text(area);
    request.token = token;
    HttpReply reply = co_await Post("getRole", ToJson(request));
    PlayerData stored;
    if (!reply.error.empty()) {
        Fail(reply.error);
        co_return std::nullopt;
    }
    if (reply.text.size() < ShortestReply || !FromJson(reply.text, stored)) {
        Fail("服务器没有给出公告\n请稍后再试");
        co_return std::nullopt;
    }
    auto save = UnpackUntrusted<PGSave>(stored.playerData1);
    auto text = save ? UnpackText(save->playerData1, LongestNotice) : std::nullopt;
    if (!text) {
        Fail(stored.message + "-账号数据错误3");
        co_return std::nullopt;
    }
    TakeTime(stored.time);
    ZVNotice switches;
    FromJson(stored.playerData2, switches);
    co_return StoredNotice{std::move(*save), std::move(*text), std::move(switches)};
}

Task LoginRole::GetMaxAreaIEnumerator() {
    ShowProgress("正在连接服务器……", 0.1F);
    auto first = co_await FetchNotice(1);
    if (!first)
        co_return;
    auto fields = Split(first->text, "^");
    MaxArea = std::clamp(numbers::ParseInt(fields.size() > 1 ? fields[1] : ""), 1, shared_limits::HighestArea);
    GetAccountPass();
    co_await LoginIEnumerator();
}

void LoginRole::UpdateNotice() {
    Run(GetNoticeIEnumerator());
}

Task LoginRole::GetNoticeIEnumerator() {
    auto stored = co_await FetchNotice(Merge(NewMethod1(Preferences::GetInt("SERVER"))));
    if (!stored)
        co_return;
    notice = std::move(stored->save);
    kn = std::move(stored->switches);
}

// ---- the account of this device

void LoginRole::GetAccountPass() {
    std::string device = Game().DeviceIdentifier();
    pdd = {};
    pdd.account = rere ? DigitsFrom(device, "long name", 15) : DigitsFrom(device, "name", 9) + "X" + testSTR;
    pdd.password = DigitsFrom(device, "password", 12);
    RecallArea();
    pdd.areaId = Preferences::GetInt("SERVER");

    // Another account for one login.
    std::string account = Credentials::Get("Macc"), password = Credentials::Get("Mpas");
    otherAccount = !account.empty() && !password.empty();
    if (otherAccount) {
        pdd.account = account;
        pdd.password = password;
    }
    if (!GameConfig::TestVersion() && pdd.account == Application::Setting("developersAccount"))
        pdd.areaId = DevelopersArea;
    pdd.areaId = NewMethod1(pdd.areaId);
    if (LoginScreen* screen = LoginScreen::current)
        screen->ShowAccount(pdd.account);
}

// Finds the role's area when the device has forgotten it. Otherwise the role would go to the newest area, and overwrite
// the one there.
void LoginRole::RecallArea() {
    if (Preferences::GetInt("SERVER") >= 1)
        return;
    PlayerInfo::ReadGame(true);
    if (auto role = Unpack<Player>(PlayerInfo::player); role && !role->account.empty())
        Preferences::SetInt("SERVER", role->Server());
}

int LoginRole::NewMethod1(int area) const {
    if (GameConfig::TestVersion())
        return 0;
    if (area == TestArea)
        Game().ShowTip("需要切换到测试区");
    return area < 1 ? MaxArea : area;
}

void LoginRole::getDATA(Player& role) const {
    role.ip = pdd.last_ip;
    role.SetServer(pdd.areaId);
    role.id = numbers::Text(pdd.roleId);
    role.account = pdd.account;
    role.registeredAt = pdd.time;
}

// ---- logging in

Task LoginRole::LoginIEnumerator() {
    ShowProgress("正在登录……", 0.4F);
    HttpReply answer = co_await Post("login", ToJson(pdd));
    if (!answer.error.empty())
        co_return Fail(answer.error);
    if (answer.text.empty())
        co_return Fail("账号存在违规操作\n" + pdd.account);
    PGData reply;
    if (answer.text.size() < ShortestReply || !FromJson(answer.text, reply))
        co_return Fail(numbers::Text(pdd.roleId) + "账号异常1\n" + pdd.account);
    Credentials::Delete("Macc");
    Credentials::Delete("Mpas");

    if (reply.code == 200)
        co_await EnterWith(std::move(reply));
    else
        co_await TryAnotherWay(std::move(reply));
}

// A device has two names, and may have an account under either or under none. Each way is tried once.
Task LoginRole::TryAnotherWay(PGData refusal) {
    if (!otherAccount && Preferences::GetInt(LongAccount) == 1) {
        // This server may know it by its short name.
        Preferences::Delete(LongAccount);
        rere = false;
        GetAccountPass();
        co_await LoginIEnumerator();
    } else if (Contains(refusal.message, "账号或密码错误") && !rere) {
        // The short name is somebody else's.
        rere = true;
        co_await GetMaxAreaIEnumerator();
    } else if (Contains(refusal.message, "服务器查询异常") && !registered) {
        // There is no such account.
        rere = true;
        GetAccountPass();
        co_await RegisterIEnumerator();
    } else {
        Fail(WrongData() + "\n" + refusal.message);
    }
}

Task LoginRole::EnterWith(PGData login) {
    std::string wrong = WrongData();
    if (!otherAccount)
        Preferences::SetInt(LongAccount, rere);
    token = login.token;
    pdd.last_ip = login.roleInfo.last_ip;
    pdd.roleId = login.roleInfo.roleId;
    pdd.time = login.roleInfo.time;
    NOC = login.roleInfo.notice.empty() ? ToJson(Notice()) : login.roleInfo.notice;

    ShowProgress("正在读取公告……", 0.7F);
    co_await GetNoticeIEnumerator();
    if (!notice)
        co_return;
    if (!ChooseSave(login))
        co_return Fail(wrong + "\n也可能是50级以下的账号没有数据");
    TakeTime(login.time);
    if (LoginScreen* screen = LoginScreen::current)
        screen->LoggedIn();
}

int LoginRole::Getol() const {
    return static_cast<int>((Now() - pdd.time) / AgeUnit);
}

std::string LoginRole::WrongData() const {
    return "-账号" + numbers::Text(pdd.roleId) + "数据错误1\n" + pdd.account;
}

Task LoginRole::RegisterIEnumerator() {
    ShowProgress("正在创建账号……", 0.5F);
    // A save that is older than the account is sent along.
    PlayerInfo::ReadGame(true);
    PlayerData request = pdd;
    request.message = "1";
    request.playerData1 = PlayerInfo::player;
    request.playerData2 = PlayerInfo::equipment;
    request.playerData3 = PlayerInfo::bag;
    request.nick_name = Application::Version() + PlatformName();
    HttpReply answer = co_await Post("role", ToJson(request));
    if (answer.status == TooLarge) { // a large save must not keep its owner out
        request.playerData1 = request.playerData2 = request.playerData3 = "";
        answer = co_await Post("role", ToJson(request));
    }
    if (!answer.error.empty())
        co_return Fail(answer.error);

    PCode reply;
    FromJson(answer.text, reply);
    if (reply.code == "200") {
        pdd.message = "1";
        TakeTime(reply.time);
        if (LoginScreen* screen = LoginScreen::current)
            screen->ShowNewAccount(pdd.account, pdd.password);
    } else if (!Contains(reply.message, "账号重复")) {
        TellRefusal("HHH", reply);
        co_return Fail("账号没有创建成功\n" + reply.message);
    }
    registered = true;
    co_await LoginIEnumerator();
}

// ---- which save counts

namespace {
bool IsPlayedLonger(const Player& one, const Player& other) {
    return one.pc.log.alltime > other.pc.log.alltime;
}

bool IsSameRole(const Player& copy, const Player& local) {
    return !local.log->birthtime.empty() && copy.log->birthtime == local.log->birthtime;
}
}

// The role that the server has of the account, or none. If a wiped game met this server for the first time, the server
// has the wiped role, and that isn't worth going back to. But a player who logs in to another account gets whatever is
// stored there, not this device's role.
std::optional<Player> LoginRole::CopyIn(const PGData& reply) const {
    auto copy = UnpackUntrusted<Player>(reply.roleInfo.playerData1);
    return copy && copy->reset && !otherAccount ? std::nullopt : std::move(copy);
}

// Chooses the save to go on with. The one on this device counts, whatever the dates say: a clock may have been wrong
// when either copy was written. The server's takes its place unasked only for another account, and where there is none
// here or a damaged one that was played no longer. But progress may be missing here, because of a full disk or an old
// backup. So the player decides when more minutes were played on the server's copy of the same role, and also when the
// save here is damaged, but was played longer or belongs to another role. False when he asked for the server's copy and
// there is none.
bool LoginRole::ChooseSave(const PGData& reply) {
    offeredCopy.reset();
    PlayerInfo::ReadGame(true);
    auto copy = CopyIn(reply);
    if (std::exchange(cloud, false)) {
        Notice reads;
        FromJson(NOC, reads);
        if (!copy)
            return pdd.message == "1"; // an account this new can't have one
        if (reads.MayRead())
            TakeServerCopy(reply.roleInfo, *copy);
        else
            Game().ShowTip(NoReadsLeft);
        return true;
    }
    if (GameConfig::TestVersion() || !copy)
        return true;
    auto local = Unpack<Player>(PlayerInfo::player);
    if (!otherAccount && local && local->reset) // what the player wiped stays wiped
        return true;
    // A role whose creation was never finished doesn't count.
    bool created = local && local->WasCreated(), damaged = PlayerInfo::damaged,
         same = created && IsSameRole(*copy, *local);
    if (otherAccount || !created || (damaged && same && !IsPlayedLonger(*local, *copy)))
        TakeServerCopy(reply.roleInfo, *copy);
    else if (damaged || (same && IsPlayedLonger(*copy, *local)))
        offeredCopy = reply.roleInfo;
    return true;
}

bool LoginRole::GoOnWith(Copy chosen) {
    if (chosen == Copy::Servers) {
        auto copy = Unpack<Player>(offeredCopy->playerData1);
        // A damaged file must not look whole before the chosen copy has replaced it.
        if (PlayerInfo::damaged)
            PlayerInfo::BackUp(PlayerInfo::player, PlayerInfo::equipment, PlayerInfo::bag);
        else
            PlayerInfo::BackUpFile();
        Adopt(*offeredCopy, *copy);
    } else {
        if (!PlayerInfo::BackUp(offeredCopy->playerData1, offeredCopy->playerData2, offeredCopy->playerData3))
            return false;
        if (PlayerInfo::damaged) // replace the file by what could be read of it
            PlayerInfo::SaveGame(PlayerInfo::player, PlayerInfo::equipment, PlayerInfo::bag);
        // Uploaded at once, or the next start would ask again.
        Run(UpdateRoleIEnumerator(PlayerInfo::player, PlayerInfo::equipment, PlayerInfo::bag, By::Game));
    }
    offeredCopy.reset();
    return true;
}

void LoginRole::Adopt(const PlayerData& stored, Player& copy) {
    copy.log->zw2 = true;
    PlayerInfo::player = Pack(copy);
    PlayerInfo::equipment = stored.playerData2;
    PlayerInfo::bag = stored.playerData3;
    if (PlayerInfo::SaveGame(PlayerInfo::player, PlayerInfo::equipment, PlayerInfo::bag))
        PlayerInfo::ReadGame(false); // leaves out what was damaged on the server
}

void LoginRole::TakeServerCopy(const PlayerData& stored, Player& copy) {
    Adopt(stored, copy);
    Notice reads;
    FromJson(NOC, reads);
    reads.currentDownLoad++;
    NOC = ToJson(reads);
    // The lists as they were adopted, without the damaged ones, which the server would refuse.
    Run(UpdateRoleIEnumerator(stored.playerData1, PlayerInfo::equipment, PlayerInfo::bag, By::Game));
}
