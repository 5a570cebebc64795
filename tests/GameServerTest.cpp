#include "game_server/GameServer.h"
#include "engine/Files.h"
#include "persistence/EncryptionCode.h"
#include "server/RankRecords.h"
#include "server/SuoNaType.h"
#include "server/WireRecords.h"
#include <atomic>
#include <csignal>
#include <gtest/gtest.h>
#include <httplib.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

namespace {

constexpr auto SomeTime = "2026-01-05 10:00:00";
constexpr int SomeTimeInSeconds = 1767578400;

class GameServerTest : public testing::Test {
protected:
    GameServerTest() { Start(); }

    void Start(const std::string& now = SomeTime) {
        server.reset();
        server = std::make_unique<GameServer>(GameServer::Options{"127.0.0.1", 0, folder.path, now});
        address = server->Address();
        address.pop_back();
    }

    std::string Text(const std::string& word, const std::string& body) const {
        httplib::Client client(address);
        client.set_read_timeout(60); // passwords are slow to hash on purpose, and the machine may be busy
        auto reply = client.Post("/" + word, body, "application/x-www-form-urlencoded");
        return reply ? reply->body : "no answer";
    }
    template <class Reply, class Request>
    Reply Ask(const std::string& word, const Request& request) const {
        Reply reply;
        FromJson(Text(word, ToJson(request)), reply);
        return reply;
    }

    static PlayerData Account(const std::string& name, int area = 1, const std::string& password = "1234567") {
        PlayerData account;
        account.account = name;
        account.password = password;
        account.areaId = area;
        account.message = "1";
        return account;
    }
    PGData Login(const PlayerData& account) const { return Ask<PGData>("login", account); }
    PGData NewPlayer(const std::string& name, int area = 1) const {
        EXPECT_EQ(Ask<PCode>("role", Account(name, area)).code, "200");
        return Login(Account(name, area));
    }
    template <class Payload>
    PCode Upload(const std::string& word, const std::string& token, const Payload& payload) const {
        UpRole envelope;
        envelope.update = ToJson(payload);
        envelope.account = "somebody else";
        envelope.token = token;
        return Ask<PCode>(word, envelope);
    }
    static PGSave Save(const std::string& text) {
        PGSave save;
        save.playerData1 = EncryptionCode::CompressString(text);
        save.playerData2 = EncryptionCode::CompressString("equipment");
        save.playerData3 = EncryptionCode::CompressString("items");
        return save;
    }
    PGData LoginToHorn() const { return Login(Account("SuoNa", 7, "HornMoxel")); }

    TemporaryFolder folder;
    std::unique_ptr<GameServer> server;
    std::string address;
};

}

TEST_F(GameServerTest, ADeviceRegistersUploadsAndFindsItsSaveAfterARestart) {
    EXPECT_NE(Login(Account("27X")).message.find("服务器查询异常"), std::string::npos);
    PGData first = NewPlayer("27X");
    EXPECT_EQ(first.code, 200);
    EXPECT_EQ(first.roleInfo.playerData1, "");
    EXPECT_EQ(Ask<PCode>("role", Account("27X")).message, "账号重复");
    EXPECT_EQ(Login(Account("27X", 1, "7654321")).message, "账号或密码错误");
    EXPECT_EQ(Upload("update", first.token, Save("role")).code, "200");

    server->Command("clock +2d");
    Start("");
    PGData again = Login(Account("27X"));
    EXPECT_EQ(again.roleInfo.roleId, first.roleInfo.roleId);
    EXPECT_EQ(EncryptionCode::DecompressString(again.roleInfo.playerData1), "role");
    EXPECT_EQ(again.roleInfo.playerData3, Save("").playerData3);
    EXPECT_EQ(again.roleInfo.password, "");
    // The account's age opens features, and the clock stays where it was set.
    EXPECT_NEAR(again.roleInfo.time, SomeTimeInSeconds, 60);
    EXPECT_NEAR(again.time, SomeTimeInSeconds + 2 * 86400, 60);
}

TEST_F(GameServerTest, TheTokenDecidesWhoseSaveIsWritten) {
    PGData one = NewPlayer("one"), other = NewPlayer("other");
    EXPECT_EQ(Upload("update", one.token, Save("one")).code, "200");

    PPR look;
    look.token = other.token;
    look.roleId = one.roleInfo.roleId;
    PlayerData seen = Ask<PlayerData>("getRole", look);
    EXPECT_EQ(EncryptionCode::DecompressString(seen.playerData1), "one");
    EXPECT_EQ(seen.account + seen.password + seen.last_ip + seen.notice, "");

    // Nothing stored yet.
    look.roleId = other.roleInfo.roleId;
    seen = Ask<PlayerData>("getRole", look);
    EXPECT_EQ(seen.playerData1, "");
    EXPECT_NE(seen.message, "");

    // A second device ends the first one's session: it must not write any more.
    PGData second = Login(Account("one"));
    EXPECT_NE(Upload("update", one.token, Save("old device")).message.find("token"), std::string::npos);
    EXPECT_EQ(Upload("update", second.token, Save("new device")).code, "200");
    // What isn't a whole save doesn't replace one.
    EXPECT_NE(Upload("update", second.token, PGSave()).code, "200");
    EXPECT_EQ(EncryptionCode::DecompressString(Login(Account("one")).roleInfo.playerData1), "new device");
}

TEST_F(GameServerTest, TheServerSaysHowOftenACopyMayBeTakenOver) {
    PGData player = NewPlayer("reader");
    Notice reads;
    FromJson(player.roleInfo.notice, reads);
    EXPECT_FALSE(reads.MayRead());

    server->Command("reads " + std::to_string(player.roleInfo.roleId) + " 1");
    PGSave save = Save("role");
    save.notice = R"({"currentDownLoad":1,"maxDownLoad":1000})";
    Upload("update", player.token, save);
    FromJson(Login(Account("reader")).roleInfo.notice, reads);
    EXPECT_EQ(reads.maxDownLoad, 2);
    EXPECT_TRUE(reads.MayRead());
}

TEST_F(GameServerTest, RankingsShowTheBestOfAllNamedAreasFirst) {
    struct Entry {
        const char* name;
        int area, level;
        std::int64_t tower;
    };
    std::string token;
    for (Entry entry : {Entry{"a", 1, 200, 5}, Entry{"b", 2, 300, 9000000000}, Entry{"c", 3, 400, 1}}) {
        token = NewPlayer(entry.name, entry.area).token;
        PCRank rank;
        rank.nick_name = entry.name;
        rank.icon_path = "201";
        rank.level = entry.level;
        rank.pvp = entry.tower;
        EXPECT_EQ(Upload("updateRank", token, rank).code, "200");
        rank.level++;
        EXPECT_EQ(Upload("updateRank", token, rank).code, "200");
    }
    PGRank question;
    question.token = token;
    question.areaId = "1,2";
    question.rankType = "level";
    auto places = Ask<QueryValue>("getRank", question).rank;
    ASSERT_EQ(places.size(), 2);
    EXPECT_EQ(places[0].nickName, "b");
    EXPECT_EQ(places[0].value, 301);
    EXPECT_EQ(places[0].iconPath, 201);
    EXPECT_EQ(places[1].rank, 2);
    question.rankType = "pvp";
    EXPECT_EQ(Ask<QueryValue>("getRank", question).rank[0].value, 9000000000.0F);
    for (const char* word : {"artstr", "level, password", "name"}) {
        question.rankType = word;
        EXPECT_TRUE(Ask<QueryValue>("getRank", question).rank.empty()) << word;
    }
}

TEST_F(GameServerTest, EverySharedRecordIsThereBeforeAnybodyWroteIt) {
    PGRole question;
    question.account = "NoticeAccount";
    question.token.clear();
    PlayerData notice = Ask<PlayerData>("getRole", question);
    auto stored = Unpack<PGSave>(notice.playerData1);
    ASSERT_TRUE(stored);
    EXPECT_EQ(stored->playerData2, "3.6.65");
    std::string text = EncryptionCode::DecompressString(stored->playerData1);
    EXPECT_EQ(std::ranges::count(text, '^'), 5);
    EXPECT_EQ(std::ranges::count(text, '('), 5);

    question.token = NewPlayer("reader").token;
    struct Case {
        const char *account, *area;
        std::size_t least;
    };
    for (Case shared : {Case{"CDKAccount", "1", 31}, Case{"VuzuZodurud2", "23", 31}, Case{"OVERLOAD2", "0", 500},
                        Case{"27084361Y5Vale8", "1", 100}, Case{"30218894Y702148", "1", 31},
                        Case{"DeifyRank", "7", 100}, Case{"SuoNa", "7", 100}, Case{"TEAMCOPY", "3", 100},
                        Case{"SanGUO", "7", 100}, Case{"PoMieACC1000", "222", 31}, Case{"FYZB0001", "222", 31}}) {
        question.account = shared.account;
        question.areaId = shared.area;
        PlayerData record = Ask<PlayerData>("getRole", question);
        EXPECT_GE(record.playerData1.size(), shared.least) << shared.account;
        EXPECT_TRUE(Unpack<PGSave>(record.playerData1)) << shared.account;
    }
    question.token = "guessed";
    EXPECT_EQ(Ask<PlayerData>("getRole", question).playerData1, "");
}

TEST_F(GameServerTest, OfTwoThatChangedTheSameCopyTheSecondMustLookAgain) {
    PGData one = LoginToHorn(), other = LoginToHorn();
    SuoNaType horn = *Unpack<SuoNaType>(one.roleInfo.playerData1);
    auto write = [&](const PGData& login, const std::string& id) {
        PGSave save;
        horn.radioID = id;
        save.playerData1 = Pack(horn);
        return Upload("update", login.token, save).code;
    };
    EXPECT_EQ(write(one, "1"), "200");
    EXPECT_EQ(write(other, "2"), "409");
    EXPECT_EQ(write(one, "3"), "200");
    EXPECT_EQ(Unpack<SuoNaType>(LoginToHorn().roleInfo.playerData1)->radioID, "3");
}

TEST_F(GameServerTest, PlayersDoNotSwitchMaintenance) {
    EXPECT_EQ(server->Command(R"(record SuoNa 7 {"error":true})").substr(0, 9), R"({"prefix")");
    PGData login = LoginToHorn();
    SuoNaType horn = *Unpack<SuoNaType>(login.roleInfo.playerData1);
    EXPECT_TRUE(horn.error);
    horn.error = false;
    horn.radioID = "5";
    PGSave save;
    save.playerData1 = Pack(horn);
    EXPECT_EQ(Upload("update", login.token, save).code, "200");
    horn = *Unpack<SuoNaType>(LoginToHorn().roleInfo.playerData1);
    EXPECT_TRUE(horn.error);
    EXPECT_EQ(horn.radioID, "5");

    save.playerData1 = EncryptionCode::CompressString("[1]");
    EXPECT_EQ(Upload("update", login.token, save).code, "400");
    login = Login(Account("CDKAccount", 1, "GFTTumbleri"));
    EXPECT_EQ(Upload("update", login.token, Save("{}")).code, "403");
}

TEST_F(GameServerTest, AnswersNonsenseWithAnError) {
    PCode reply;
    for (auto [word, body] : {std::pair<std::string, std::string>{"login", "{"},
                              {"login", "[]"},
                              {"update", R"({"update":"no JSON","token":""})"},
                              {"nothing", "{}"},
                              {"login", std::string(1 << 20, ' ')},
                              {"update", std::string(9 << 20, ' ')}}) {
        reply = {};
        EXPECT_TRUE(FromJson(Text(word, body), reply)) << word;
        EXPECT_NE(reply.code, "200");
        EXPECT_NE(reply.message, "");
        EXPECT_GT(reply.time, 0);
    }
    EXPECT_EQ(Ask<PCode>("role", Account("SuoNa")).message, "账号重复");
    EXPECT_EQ(Ask<PCode>("role", Account("")).code, "400");
}

TEST_F(GameServerTest, GuessingPasswordsTakesTooLong) {
    NewPlayer("victim");
    std::string message;
    for (int i = 0; i < 25; i++)
        message = Login(Account("SuoNa", 7, std::to_string(i))).message;
    EXPECT_NE(message, "账号或密码错误");
    EXPECT_NE(Login(Account("victim")).code, 200);
}

TEST_F(GameServerTest, ManyWriteAtOnceAndNothingIsLost) {
    constexpr int Players = 12, Rounds = 10;
    std::vector<std::thread> games;
    std::atomic<int> refused = 0;
    for (int player = 0; player < Players; player++)
        games.emplace_back([&, player] {
            std::string name = "player" + std::to_string(player);
            std::string token = NewPlayer(name).token;
            for (int round = 0; round < Rounds; round++)
                refused += Upload("update", token, Save(name + std::to_string(round))).code != "200";
        });
    for (auto& game : games)
        game.join();
    EXPECT_EQ(refused, 0);
    std::set<int> roles;
    for (int player = 0; player < Players; player++) {
        std::string name = "player" + std::to_string(player);
        PGData login = Login(Account(name));
        roles.insert(login.roleInfo.roleId);
        EXPECT_EQ(EncryptionCode::DecompressString(login.roleInfo.playerData1), name + std::to_string(Rounds - 1));
    }
    EXPECT_EQ(roles.size(), Players);
}

// The process is killed while saves pour in; whatever was answered with "200" must be there afterwards.
TEST_F(GameServerTest, AKilledServerKeepsEverySaveItConfirmed) {
    server.reset();
    int pipe[2];
    ASSERT_EQ(::pipe(pipe), 0);
    pid_t child = fork();
    if (child == 0) {
        GameServer victim({"127.0.0.1", 0, folder.path, ""});
        std::string line = victim.Address() + "\n";
        (void)!write(pipe[1], line.data(), line.size());
        pause();
        _exit(0);
    }
    char line[100]{};
    ASSERT_GT(read(pipe[0], line, sizeof line - 1), 0);
    address = line;
    address.resize(address.find_last_of('/'));

    std::string token = NewPlayer("survivor").token;
    std::atomic<int> confirmed = -1;
    std::thread game([&] {
        for (int round = 0;; round++) {
            if (Upload("update", token, Save(std::to_string(round))).code != "200")
                return;
            confirmed = round;
        }
    });
    for (int patience = 10'000; patience > 0 && confirmed < 5; patience--)
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    game.join();
    close(pipe[0]);
    close(pipe[1]);

    Start("");
    int stored = std::stoi(EncryptionCode::DecompressString(Login(Account("survivor")).roleInfo.playerData1));
    EXPECT_GE(confirmed, 5);
    // The save under way may have been stored without an answer.
    EXPECT_TRUE(stored == confirmed || stored == confirmed + 1) << stored << " " << confirmed;
}
