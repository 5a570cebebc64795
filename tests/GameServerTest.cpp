/*
 * Runs a real server on a temporary folder and talks to it over HTTP as the games do, and through
 * Command as its operator does. NewPlayer registers an account and logs in, the token it brings
 * goes with uploads and questions, and a further login shows what was stored. Start opens a server
 * on the same folder again, so what is read after it has come from the disk. Saves and shared
 * records travel packed, which is why tests wrap and unwrap them. The notice board is also tested
 * alone.
 */
#include "engine/Strings.h"
#include "game_server/Database.h"
#include "game_server/NoticeBoard.h"
#include "game_server/Requests.h"
#include "model/Player.h"
#include "server/RankRecords.h"
#include "server/SuoNaType.h"
#include "tests/ServerFixture.h"
#include <atomic>
#include <csignal>
#include <fstream>
#include <future>
#include <gmock/gmock.h>
#include <random>
#include <sodium.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>

using testing::ElementsAre;
using testing::HasSubstr;
using testing::Not;
using testing::StartsWith;

TEST_F(GameServerTest, ADeviceRegistersUploadsAndFindsItsSaveAfterARestart) {
    // The same login fails before the registration and works after the restart. A second
    // registration of the name is refused, so it can't replace the first account.
    EXPECT_THAT(Login(Account("27X")).message, HasSubstr("服务器查询异常"));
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
    // The save comes back packed just as it was sent, while the password field is blanked in the
    // answer.
    EXPECT_EQ(EncryptionCode::DecompressString(again.roleInfo.playerData1), "role");
    EXPECT_EQ(again.roleInfo.playerData3, Save("").playerData3);
    EXPECT_EQ(again.roleInfo.password, "");
    // The account's age opens features, and the clock stays where it was set.
    EXPECT_NEAR(again.roleInfo.time, SomeTimeInSeconds, 60);
    // roleInfo.time is the moment of registration and stays, while time is the server's present,
    // here 2 * 86400 = 172800 seconds later. The 60 seconds allow for a slow run.
    EXPECT_NEAR(again.time, SomeTimeInSeconds + 2 * 86400, 60);
}

TEST_F(GameServerTest, TheTokenDecidesWhoseSaveIsWritten) {
    PGData one = NewPlayer("one"), other = NewPlayer("other");
    EXPECT_EQ(Upload("update", one.token, Save(R"({"log":{}})")).code, "200");

    PPR look;
    look.token = other.token;
    look.roleId = one.roleInfo.roleId;
    PlayerData seen = Ask<PlayerData>("getRole", look);
    EXPECT_EQ(EncryptionCode::DecompressString(seen.playerData1), R"({"log":{}})");
    // Another player's token may read the save but none of these four fields; their sum is empty
    // only if each of them is.
    EXPECT_EQ(seen.account + seen.password + seen.last_ip + seen.notice, "");

    // Nothing stored yet.
    look.roleId = other.roleInfo.roleId;
    seen = Ask<PlayerData>("getRole", look);
    EXPECT_EQ(seen.playerData1, "");
    EXPECT_NE(seen.message, "");

    // A second device ends the first one's session: it must not write any more.
    PGData second = Login(Account("one"));
    // The login above replaced the token of the first one, so the older device is refused and must
    // log in again before it can write.
    EXPECT_THAT(Upload("update", one.token, Save("old device")).message, HasSubstr("token"));
    EXPECT_EQ(Upload("update", second.token, Save("new device")).code, "200");
    // What isn't a whole save doesn't replace one.
    EXPECT_NE(Upload("update", second.token, PGSave()).code, "200");
    // Shows that the refused upload left the last whole save in place.
    EXPECT_EQ(EncryptionCode::DecompressString(Login(Account("one")).roleInfo.playerData1), "new device");
}

TEST_F(GameServerTest, TheServerSaysHowOftenACopyMayBeTakenOver) {
    PGData player = NewPlayer("reader");
    Notice reads;
    FromJson(player.roleInfo.notice, reads);
    EXPECT_FALSE(reads.MayRead());

    server->Command("reads " + std::to_string(player.roleInfo.roleId) + " 1");
    PGSave save = Save("role");
    // The save claims a limit of 1000 reads, yet the next login tells 2: the limit is the server's
    // own and grows by the operator's command, not by what a game uploads.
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
    // Only a and b can be shown: c is in an area that isn't asked for, and the last two have the
    // highest tower but levels of 99999 and 98, which the ranking leaves out.
    for (Entry entry : {Entry{"a", 1, 200, 5}, Entry{"b", 2, 300, 9000000000}, Entry{"c", 3, 400, 1},
                        Entry{"forged", 1, 99999, 9100000000}, Entry{"beginner", 1, 98, 9100000000}}) {
        token = NewPlayer(entry.name, entry.area).token;
        PCRank rank;
        rank.nick_name = entry.name;
        rank.icon_path = "201";
        rank.level = entry.level;
        rank.pvp = entry.tower;
        EXPECT_EQ(Upload("updateRank", token, rank).code, "200");
        // The second upload must replace the first. Player b therefore appears once, with 300 + 1
        // = 301.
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
    // The tower's height goes beyond 32 bits, so it has to be stored in 64 and is answered as a
    // float.
    EXPECT_EQ(Ask<QueryValue>("getRank", question).rank[0].value, 9000000000.0F);
    server->Command("ban b");
    places = Ask<QueryValue>("getRank", question).rank;
    ASSERT_EQ(places.size(), 1);
    EXPECT_EQ(places[0].nickName, "a");
    // The ranking is sorted only by words the server knows. Another column's name, or a list of
    // columns, gets an empty ranking.
    for (const char* word : {"artstr", "level, password", "name"}) {
        question.rankType = word;
        EXPECT_TRUE(Ask<QueryValue>("getRank", question).rank.empty()) << word;
    }
}

TEST_F(GameServerTest, EverySharedRecordIsThereBeforeAnybodyWroteIt) {
    PGRole question;
    question.account = "NoticeAccount";
    // The notice is answered without a token, since a game reads it before anybody has logged in.
    question.token.clear();
    PlayerData notice = Ask<PlayerData>("getRole", question);
    auto stored = Unpack<PGSave>(notice.playerData1);
    ASSERT_TRUE(stored);
    EXPECT_EQ(stored->playerData2, "3.6.65");
    std::string text = EncryptionCode::DecompressString(stored->playerData1);
    // Five separators divide the notice into six fields, which must be there even while the fields
    // are still the server's defaults.
    EXPECT_EQ(std::ranges::count(text, '^'), 5);
    EXPECT_EQ(std::ranges::count(text, '('), 5);

    question.token = NewPlayer("reader").token;
    struct Case {
        const char *account, *area;
        // The packed record must have at least this many characters.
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
    // A token that was never handed out opens no record except the one with the maintenance
    // switch, so games can learn of maintenance without a valid login.
    question.token = "guessed";
    EXPECT_EQ(Ask<PlayerData>("getRole", question).playerData1, "");
    question.account = "SuoNa"; // with the maintenance switch
    question.areaId = "7";
    EXPECT_NE(Ask<PlayerData>("getRole", question).playerData1, "");
}

TEST_F(GameServerTest, OfTwoThatChangedTheSameMemberTheSecondMustLookAgain) {
    NewPlayer("player");
    // Unlike a player's account, the shared one may be logged in to several times at once. Each
    // login remembers the state of the record it was given, and a write is judged against that.
    PGData one = LoginToHorn(), other = LoginToHorn();
    SuoNaType horn = *Unpack<SuoNaType>(one.roleInfo.playerData1);
    auto write = [&](const PGData& login, const std::string& id) {
        PGSave save;
        horn.radioID = id;
        save.playerData1 = Pack(horn);
        return Upload("update", login.token, save).code;
    };
    EXPECT_EQ(write(one, "1"), "200");
    // The member has changed since this login read it, so the write is refused instead of undoing
    // the first one. After a new login the same kind of write succeeds.
    EXPECT_EQ(write(other, "2"), "409");
    EXPECT_EQ(write(LoginToHorn(), "3"), "200");
    EXPECT_EQ(Unpack<SuoNaType>(LoginToHorn().roleInfo.playerData1)->radioID, "3");
}

TEST_F(GameServerTest, PlayersDoNotSwitchMaintenance) {
    NewPlayer("player");
    EXPECT_EQ(server->Command(R"(record SuoNa 7 {"error":true})").substr(0, 9), R"({"prefix")");
    PGData login = LoginToHorn();
    SuoNaType horn = *Unpack<SuoNaType>(login.roleInfo.playerData1);
    EXPECT_TRUE(horn.error);
    // The upload tries to end the maintenance and to change radioID at once. It is answered with
    // 200, but only radioID is taken over; error keeps the operator's value.
    horn.error = false;
    horn.radioID = "5";
    PGSave save;
    save.playerData1 = Pack(horn);
    EXPECT_EQ(Upload("update", login.token, save).code, "200");
    horn = *Unpack<SuoNaType>(LoginToHorn().roleInfo.playerData1);
    EXPECT_TRUE(horn.error);
    EXPECT_EQ(horn.radioID, "5");

    save.playerData1 = EncryptionCode::CompressString("[1]");
    // A shared record has to be an object, since its members are compared and merged one by one.
    EXPECT_EQ(Upload("update", LoginToHorn().token, save).code, "400");

    server->Command(R"(record SuoNa 7 {"error":false})");
    for (const char* trick : {R"({"error":false,"error":true})", R"({"\u0065rror":true})"}) {
        EXPECT_EQ(Upload("update", LoginToHorn().token, Save(trick)).code, "200");
        EXPECT_FALSE(Unpack<SuoNaType>(LoginToHorn().roleInfo.playerData1)->error) << trick;
    }
    login = Login(Account("CDKAccount", 1, "GFTTumbleri"));
    // This record isn't written by games at all, whatever the upload holds.
    EXPECT_EQ(Upload("update", login.token, Save("{}")).code, "403");
}

TEST_F(GameServerTest, AnswersNonsenseWithAnError) {
    PCode reply;
    // Among these are broken JSON, a list instead of an object, a word the server doesn't know,
    // and a million opening brackets, which a parser that recurses without a limit would answer by
    // exhausting its stack. The last body is long enough to be refused for its length alone.
    for (auto [word, body] : {std::pair<std::string, std::string>{"login", "{"},
                              {"login", "[]"},
                              {"update", R"({"update":"no JSON","token":""})"},
                              {"nothing", "{}"},
                              {"update", std::string(1 << 20, '[')},
                              {"login", std::string(1 << 20, ' ')},
                              {"update", std::string(9 << 20, ' ')}}) {
        // Cleared for each case, so that a field missing from one answer isn't hidden by that of
        // the answer before.
        reply = {};
        EXPECT_TRUE(FromJson(Post(word, body), reply)) << word;
        EXPECT_NE(reply.code, "200");
        EXPECT_NE(reply.message, "");
        EXPECT_GT(reply.time, 0);
    }
    // The names of shared records count as taken from the start, and an empty name is no account.
    EXPECT_EQ(Ask<PCode>("role", Account("SuoNa")).message, "账号重复");
    EXPECT_EQ(Ask<PCode>("role", Account("")).code, "400");
}

TEST_F(GameServerTest, ARequestOfMillionsOfValuesIsNotRead) {
    // A value takes two characters here but far more memory once it is parsed. The list is sent
    // twice, directly in the request and inside the text of the update, which is parsed in a step
    // of its own.
    std::string zeros = "[0";
    for (int i = 0; i < 1'000'000; i++)
        zeros += ",0";
    for (const std::string& body :
         {R"({"update":"{}","zeros":)" + zeros + "]}", R"({"update":"{\"zeros\":)" + zeros + "]}\"}"}) {
        PCode reply;
        EXPECT_TRUE(FromJson(Post("update", body), reply));
        EXPECT_EQ(reply.code, "400") << body.substr(0, 30);
    }
}

TEST_F(GameServerTest, OfManyGuessesAtOnceTwentyAreAnswered) {
    NewPlayer("victim");
    NewPlayer("neighbour");
    std::atomic<int> answered = 0;
    {
        // The block joins the threads at its end, so the count is final when it is compared.
        std::vector<std::jthread> guessers;
        for (int i = 0; i < 30; i++)
            guessers.emplace_back([&] {
                answered += Login(Account("victim", 1, "guess")).code == 403;
                Login(Account("SuoNa", 7, "guess"));
            });
    }
    // Exactly twenty although thirty come at once, so a guess must be counted before its password
    // is checked. Afterwards even the right password gets 429 for this account, while another
    // account of the same address still gets in, and so does the shared record despite its own
    // wrong guesses.
    EXPECT_EQ(answered, 20);
    EXPECT_EQ(Login(Account("victim")).code, 429);
    EXPECT_EQ(Login(Account("neighbour")).code, 200);
    EXPECT_EQ(LoginToHorn().code, 200);
}

TEST_F(GameServerTest, OnlyANamedProxySaysWhoThePlayerIs) {
    NewPlayer("victim");
    // Uses up the allowed wrong passwords as one player and then logs in correctly as another. An
    // answer of 429 means that the server took both for the same address, 200 that it told them
    // apart.
    auto guessThenLogIn = [&](const std::string& guesser, const std::string& player) {
        headers = {{"X-Forwarded-For", guesser}};
        for (int i = 0; i < Requests::MostWrongPasswords; i++)
            Login(Account("victim", 1, "guess"));
        headers = {{"X-Forwarded-For", player}};
        return Login(Account("victim")).code;
    };
    // Without a named proxy the header is ignored and both count as the address of the connection.
    // The server logs one error about that.
    EXPECT_EQ(guessThenLogIn("192.0.2.1", "192.0.2.2"), 429);
    EXPECT_EQ(Log::TakeErrors().size(), 1U); // it says so
    proxy = "127.0.0.1";
    Start();
    EXPECT_EQ(guessThenLogIn("192.0.2.1", "192.0.2.2"), 200);
    // The last entry of the header counts, being the one the proxy itself added; what stands
    // before it came with the request and could be anything.
    EXPECT_EQ(guessThenLogIn("192.0.2.3", "192.0.2.4, 192.0.2.3"), 429);
    // Two IPv6 addresses of the same network count as one, since a single household usually has a
    // whole network of them.
    EXPECT_EQ(guessThenLogIn("2001:db8::1", "2001:db8::2"), 429);
    proxy = "localhost";
    // The proxy has to be given as an address; a host name already fails at the start.
    EXPECT_THROW(Start(), std::runtime_error);
}

TEST_F(GameServerTest, AnAddressRegistersOnlySoManyAccounts) {
    for (int i = 0; i < Requests::MostRegistrations; i++)
        ASSERT_EQ(Ask<PCode>("role", Account("player" + std::to_string(i))).code, "200");
    // The limit holds for new accounts only, so those that exist can still log in from the same
    // address.
    EXPECT_EQ(Ask<PCode>("role", Account("one more")).code, "429");
    EXPECT_EQ(Login(Account("player0")).code, 200);
}

TEST_F(GameServerTest, WhatIsTooLongOrUnpacksToTooMuchIsNotStored) {
    std::string token = NewPlayer("player").token;
    // Forty thousand equal digits pack into very little, so the length must be measured after
    // unpacking.
    EXPECT_EQ(Upload("update", LoginToHorn().token, Save("{\"radioID\":\"" + std::string(40'000, '7') + "\"}")).code,
              "413");
    // Goes through the side fields of a save by pointers to members. Each is tried with plain text
    // of 1000 characters and with 17 MiB of blanks that pack small. One bad field refuses the
    // whole save, so playerData1 stays empty although it was good.
    for (auto part : {&PGSave::playerData2, &PGSave::playerData3, &PGSave::version, &PGSave::reCloud, &PGSave::reward})
        for (const std::string& text :
             {std::string(1000, 'x'), EncryptionCode::CompressString(std::string(17 << 20, ' '))}) {
            PGSave save = Save("role");
            save.*part = text;
            EXPECT_EQ(Upload("update", token, save).code, "400");
        }
    EXPECT_EQ(Login(Account("player")).roleInfo.playerData1, "");
}

TEST_F(GameServerTest, AnAddressStoresOnlySoMuchAndWhatABannedAccountHoldsIsFreed) {
    std::mt19937 random;
    std::string noise(2'500'000, ' ');
    // Random bytes don't pack, so the save stays about 2.5 MB long and really uses up the
    // allowance. The generator has its default seed, which makes the bytes the same in every run.
    std::ranges::generate(noise, [&] { return static_cast<char>(random()); });
    PGSave huge = Save(noise);
    std::string first = NewPlayer("first").token, second = NewPlayer("second").token, third = NewPlayer("third").token;
    // Only the growth of a save counts.
    for (const std::string& token : {first, second, first, second})
        EXPECT_EQ(Upload("update", token, huge).code, "200");
    EXPECT_EQ(Upload("update", third, huge).code, "429");
    // The third account is refused the large save but may still store a small one, so the
    // allowance is compared with the size of what arrives, not closed once something was refused.
    EXPECT_EQ(Upload("update", third, Save(noise.substr(0, 90'000))).code, "200");
    // A registration may bring a save with it. When the allowance is used up, the account is made
    // all the same, but without the save.
    PlayerData stuffed = Account("fourth");
    stuffed.playerData1 = huge.playerData1;
    EXPECT_EQ(Ask<PCode>("role", stuffed).code, "200");
    EXPECT_EQ(server->Command("who 127.0.0.1"), "100001 100002 100003 100004");
    EXPECT_EQ(Login(Account("fourth")).roleInfo.playerData1.size(), 0U);

    // A save is freed only while its account is banned. After the ban, the freeing and the
    // unbanning the player can log in again and finds no save, while the second account keeps its
    // own.
    EXPECT_THAT(server->Command("free first"), StartsWith("refused: "));
    for (const char* command : {"ban first", "free first", "unban first"})
        EXPECT_EQ(server->Command(command), "done");
    EXPECT_EQ(Login(Account("first")).roleInfo.playerData1.size(), 0U);
    EXPECT_EQ(Login(Account("second")).roleInfo.playerData1.size(), huge.playerData1.size());
}

TEST_F(GameServerTest, AnotherPlayersRoleComesWithoutHisAccountAddressAndPackedBags) {
    Player role;
    role.nickName = "李白";
    role.level = 123.5F;
    role.account = role.log->account = "his name";
    role.ip = "his address";
    role.equipmentLoad = std::string(100'000, 'x');
    PGData owner = NewPlayer("his name");
    Upload("update", owner.token, Save(ToJson(role)));

    PPR look;
    look.token = NewPlayer("stranger").token;
    look.roleId = owner.roleInfo.roleId;
    std::string seen = Ask<PlayerData>("getRole", look).playerData1;
    // Account, log and address were all filled with text that contains these letters, so one
    // search covers the three places.
    EXPECT_THAT(EncryptionCode::DecompressString(seen), Not(HasSubstr("his ")));
    role.account = role.log->account = role.ip = role.equipmentLoad = "";
    // The same fields are blanked in the original, so the comparison also shows that the rest of
    // the role arrives unchanged.
    EXPECT_TRUE(ToJson(*Unpack<Player>(seen)) == ToJson(role));
}

TEST_F(GameServerTest, CommandsRefuseANameThatExistsInSeveralAreas) {
    PGData owner = NewPlayer("twice", 1), thief = NewPlayer("twice", 2);
    Upload("update", NewPlayer("old phone").token, Save("role"));
    EXPECT_THAT(server->Command("ban twice"), StartsWith("refused: "));
    // The numbers go up from 100001 in the order of registration, so the two namesakes are 100001
    // and 100002 and the old phone is 100003. The refusal lists the numbers, with which the
    // command can be repeated.
    EXPECT_THAT(server->Command("move 100003 twice"), HasSubstr("100002 (area 2)"));
    EXPECT_EQ(Login(Account("twice", 2)).roleInfo.playerData1, "");

    EXPECT_EQ(server->Command("move 100003 100001"), "done");
    // The move ends the target's session. Otherwise the game still running there would soon
    // overwrite the moved save with its own.
    EXPECT_EQ(Upload("update", owner.token, Save("new role")).code, "401");
    EXPECT_EQ(Login(Account("twice", 1)).roleInfo.playerData1, Save("role").playerData1);
    thief = Login(Account("twice", 2));
    EXPECT_EQ(server->Command("ban 100002"), "done");
    Start();
    // The ban outlasts the restart, also for a token handed out before it.
    EXPECT_EQ(Upload("update", thief.token, Save("role")).code, "401");
}

TEST_F(GameServerTest, CommandsRefuseWordsThatAreLeftOverAndAreasWithoutTheRecord) {
    NewPlayer("one");
    NewPlayer("other");
    // Each command has a word too many, except the last, which has too few. It must be refused
    // whole, not carried out with the words that fit: below, the player one can still log in.
    for (const char* command : {"ban one other", "move one other one", "reads one 1 2", "who 127.0.0.1 192.0.2.1",
                                "versions SuoNa 7 1", "back SuoNa 7 0 1", "ban"})
        EXPECT_THAT(server->Command(command), StartsWith("refused: " + std::string(Words(command)[0]) + " "))
            << command;
    EXPECT_EQ(Login(Account("one")).code, 200);
    for (const char* command :
         {"record SuoNa 1", "record SuoNa 999 {\"error\":true}", "versions SuoNa 1", "back SuoNa 1 0"})
        EXPECT_EQ(server->Command(command), "refused: SuoNa is in area 7") << command;

    // Extra blanks between the words don't matter, but the record is taken as it was typed, so the
    // blank inside "1 2" must survive.
    EXPECT_THAT(server->Command(" record SuoNa 7  {\"radioID\": \"1 2\"} "), HasSubstr(R"("radioID":"1 2")"));
    for (const char* command : {"record VuzuZodurud2 23", "record CDKAccount 5"})
        EXPECT_THAT(server->Command(command), StartsWith("{")) << command;
    EXPECT_EQ(server->Command("ban  other "), "done");
}

TEST_F(GameServerTest, AHigherRoleIsNotMovedAway) {
    // A save that came with its registration.
    PlayerData old = Account("old phone");
    old.playerData1 = EncryptionCode::CompressString(R"({"level":638})");
    old.playerData2 = old.playerData3 = EncryptionCode::CompressString("");
    EXPECT_EQ(Ask<PCode>("role", old).code, "200");
    // Makes the two accounts nine days different in age, so the check at the end can tell whose
    // time of registration was kept.
    server->Command("clock +9d");
    Upload("update", NewPlayer("new phone").token, Save(R"({"level":82})"));
    // The target has level 638 and the source 82, so the move would destroy the higher role. The
    // other direction is allowed and brings the age of the account along with the save.
    EXPECT_THAT(server->Command("move 100002 100001"), StartsWith("refused: level 638 "));
    EXPECT_EQ(Login(old).roleInfo.playerData1, old.playerData1);
    EXPECT_EQ(server->Command("move 100001 100002"), "done");
    PGData moved = Login(Account("new phone"));
    EXPECT_EQ(moved.roleInfo.playerData1, old.playerData1);
    EXPECT_EQ(moved.roleInfo.time, Login(old).roleInfo.time) << "the outer city stays open";
}

TEST_F(GameServerTest, ARecordTakesOnlyWhatGamesReadInIt) {
    for (auto [record, slip] : {std::pair{"SuoNa 7", R"({"error":"true"})"},
                                {"SuoNa 7", R"({"eror":true})"},
                                {"SuoNa 7", R"({"error":null})"},
                                {"SuoNa 7", "error"},
                                {"VuzuZodurud2 1", R"({"gangBuild":{"Hp":2}})"},
                                {"VuzuZodurud2 1", R"({"gangNumberList":[{"id":7}]})"},
                                {"CDKAccount 1", R"({"list":[{"cdk":"SPRING","cdkvalue":"6001394-20"}]})"}}) {
        std::string command = std::string("record ") + record, before = server->Command(command);
        EXPECT_THAT(server->Command(command + " " + slip), StartsWith("refused: ")) << slip;
        // The record reads as before, so a refused command changes nothing, not even a part. The
        // slips include a wrong type, a misspelt member, a null and text that isn't JSON.
        EXPECT_EQ(server->Command(command), before) << slip;
    }
    // What is shown can be written again.
    for (const char* command : {"record VuzuZodurud2 1", "record 27084361Y5Vale8 1", "record CDKAccount 1"}) {
        std::string shown = server->Command(command);
        EXPECT_EQ(server->Command(command + (" " + shown)), shown);
    }
}

TEST_F(GameServerTest, LoggingInWithoutPauseOutrunsNoBan) {
    NewPlayer("cheat");
    for (int round = 0; round < 10; round++) {
        server->Command("unban cheat");
        // Kept once the first login is through, so the ban falls into the stream of logins and
        // token has a value by then.
        std::promise<void> isIn;
        std::string token;
        std::thread cheat([&] {
            token = Login(Account("cheat")).token;
            isIn.set_value();
            for (int tries = 0; tries < 1000; tries++) {
                PGData login = Login(Account("cheat"));
                if (login.code != 200)
                    return;
                token = login.token;
            }
        });
        isIn.get_future().wait();
        // The pause grows from 0 to 1800 microseconds over the ten rounds, so the ban meets a
        // login at different points of its work.
        std::this_thread::sleep_for(std::chrono::microseconds(200 * round));
        server->Command("ban cheat");
        cheat.join();
        // After the join, token is the last one that a login handed out. It must be void even if
        // that login ran beside the ban, which would fail if a session could be opened between the
        // look at the ban and the end of the old sessions.
        EXPECT_EQ(Upload("update", token, Save("role")).code, "401");
    }
}

TEST_F(GameServerTest, AVersionStaysLockedUntilItIsUnlocked) {
    auto switches = [&] {
        PGRole question;
        question.account = "NoticeAccount";
        ZVNotice read;
        FromJson(Ask<PlayerData>("getRole", question).playerData2, read);
        return read;
    };
    // Without a number the command means the version that is running, so two versions are locked
    // now, and the restart must find both.
    server->Command("lock");
    server->Command("lock 1.2");
    Start();
    EXPECT_TRUE(switches().notVersion);
    // The hyphens on both sides let a game search for itself with them: -1.2- isn't found in
    // -11.2-, where a bare 1.2 would be.
    EXPECT_EQ(switches().notVersionList, "-1.2-" + Application::Version() + "-");
    server->Command("unlock");
    server->Command("unlock 1.2");
    // The switch goes off when the list has lost both its versions.
    EXPECT_FALSE(switches().notVersion);
}

TEST_F(GameServerTest, OnAFullDiskPlayersLogInAndAreToldThatNothingIsStored) {
    Upload("update", NewPlayer("player").token, Save("role"));
    rlimit usual{};
    getrlimit(RLIMIT_FSIZE, &usual);
    // With a file size limit of 0, writes that would make a file grow fail much as on a full disk.
    // Only the soft limit is lowered, so the usual one can be set again.
    rlimit full{0, usual.rlim_max};
    // The signal sent at such a write would end the process by default; ignored, it leaves the
    // write to fail with an error.
    std::signal(SIGXFSZ, SIG_IGN);
    setrlimit(RLIMIT_FSIZE, &full);
    PGData login = Login(Account("player"));
    PCode saved = Upload("update", login.token, Save("later"));
    PCode shared = Upload("update", LoginToHorn().token, Save(R"({"radioID":"lost"})"));
    std::string clock = server->Command("clock +1d");
    // The limit holds for this whole process, server and test alike, so it is lifted before the
    // results are judged.
    setrlimit(RLIMIT_FSIZE, &usual);

    EXPECT_THAT(clock, HasSubstr("refused"));
    EXPECT_THAT(server->Command("clock"), HasSubstr("2026-01-05"));
    EXPECT_EQ(login.roleInfo.playerData1, Save("role").playerData1);
    EXPECT_FALSE(Log::TakeErrors().empty());
    EXPECT_EQ(saved.code, "500");
    EXPECT_EQ(shared.code, "500");
    // The refused change must not live on in memory either, or games would see a value that the
    // next start has lost.
    EXPECT_THAT(server->Command("record SuoNa 7"), Not(HasSubstr("lost")));
    EXPECT_EQ(Upload("update", login.token, Save("later")).code, "200");
}

TEST_F(GameServerTest, TheDataOfAnEarlierServerIsTakenOver) {
    NewPlayer("player");
    // The server is closed before its file is changed from outside.
    server.reset();
    char slowHash[crypto_pwhash_STRBYTES];
    ASSERT_EQ(crypto_pwhash_str(slowHash, "1234567", 7, 2, 1 << 20), 0);
    const auto file = folder.path / "game.db";
    std::filesystem::permissions(file, std::filesystem::perms(0644));
    Connection db(file);
    db.Do("UPDATE accounts SET password = ?", slowHash);
    // A table of the earlier layout with one record in it, which the next start has to bring over.
    db.Do("CREATE TABLE shared AS SELECT 'SuoNa' AS account, 7 AS area, 3 AS version, ? AS record",
          R"({"radioID":"kept"})");
    Start();
    EXPECT_EQ(std::filesystem::status(file).permissions(), std::filesystem::perms(0600));
    EXPECT_THAT(server->Command("record SuoNa 7"), HasSubstr("kept"));
    EXPECT_EQ(Login(Account("player")).code, 200);
    // The first login is checked against the old hash and replaces it, so no account has it any
    // more. The second login shows that the replacement works.
    EXPECT_FALSE(db.Ask("SELECT 1 FROM accounts WHERE password = ?", slowHash).Next());
    EXPECT_EQ(Login(Account("player")).code, 200);
}

TEST_F(GameServerTest, ADamagedPageIsFoundAndASecondServerKeptOut) {
    NewPlayer("player");
    // The fixture's server still holds the folder, so a second one must fail at its start rather
    // than write to the same data.
    EXPECT_THROW(GameServer({"127.0.0.1", 0, folder.path, ""}), std::runtime_error);
    server.reset();
    EXPECT_NO_THROW(Database::Examine(folder.path));
    constexpr int Page = 4096;
    // Overwrites the second page and leaves the first, with the header, whole: the file still
    // opens as a database, and only an examination finds the damage. The temporary stream closes
    // at the end of the statement, so the bytes are in the file by then.
    std::fstream(folder.path / "game.db").seekp(Page) << std::string(Page, 'x');
    EXPECT_THROW(Database::Examine(folder.path), UnreadableDatabase);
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
    // Registrations that run at the same time must not get the same number, so the set has to end
    // with twelve entries.
    std::set<int> roles;
    for (int player = 0; player < Players; player++) {
        std::string name = "player" + std::to_string(player);
        PGData login = Login(Account(name));
        roles.insert(login.roleInfo.roleId);
        // Each thread sends its saves one after another, so the last round must be the one stored,
        // such as player39 for player 3 and round 9.
        EXPECT_EQ(EncryptionCode::DecompressString(login.roleInfo.playerData1), name + std::to_string(Rounds - 1));
    }
    EXPECT_EQ(roles.size(), Players);
}

TEST(NoticeBoard, KnowsWhetherAnybodyLeadsTheGuilds) {
    // 0 stands for nobody. Numbers are divided by hyphens, with blanks allowed around them; a list
    // divided by commas or blanks alone isn't understood and names nobody.
    for (auto [masters, named] : {std::pair{"0", false},
                                  {"", false},
                                  {"100001", true},
                                  {"0- 100007", true},
                                  {"100001,100007", false},
                                  {"100001 100007", false}})
        EXPECT_EQ(NoticeBoard(std::string("【帮主】\n") + masters, "1").NamesMaster(), named) << masters;
}

TEST(NoticeBoard, NamesWhatNoGameUnderstandsAndGoesOnWithoutIt) {
    auto notice = [](const std::string& area, const std::string& activities, const std::string& masters) {
        // The 5 is the newest area to fall back on when the text names none that can be used.
        return NoticeBoard("【最新大区】\n" + area + "\n【活动开关】\n" + activities + "\n【帮主】\n" + masters, "1",
                           5);
    };
    EXPECT_THAT(notice("7", "开", "100001-100007").Faults(), testing::IsEmpty());
    for (const char* area : {"500", "0", "7区", ""}) {
        EXPECT_THAT(notice(area, "开", "0").Faults(), ElementsAre(HasSubstr("最新大区"))) << area;
        // A fault is reported and the board still works, here with area 5 in place of the
        // unreadable one.
        EXPECT_EQ(notice(area, "开", "0").NewestArea(), 5) << area;
    }
    // Two faults in one text are both reported, in the order of the headings.
    EXPECT_THAT(notice("7", "off", "100001,100007").Faults(),
                ElementsAre(HasSubstr("活动开关"), HasSubstr("100001,100007")));
    EXPECT_THAT(notice("7", "关闭", "0").Record("", {}).playerData2, HasSubstr(R"("openActive":false)"));
    for (const char* text : {"", "[公告]\n维护完毕", "\xA1\xBE\xB9\xAB\xB8\xE6\xA1\xBF\n"}) // the last one in GBK
        EXPECT_THAT(NoticeBoard(text, "1").Faults(), ElementsAre(HasSubstr("UTF-8"))) << text;
}

TEST(NoticeBoard, KeepsTheHeadingsOfItsTextsAndTakesThoseBehindSettingsForNotes) {
    // 备忘 follows a setting and is dropped as a note, while 更新内容 follows a text and stays in it as
    // a heading. 活动 comes twice, and its two parts are joined with an empty line between them.
    constexpr auto Text =
        "【最新大区】\r\n1\r\n【备忘】\r\n下周开二区\r\n【公告】\r\n维护完毕\r\n\r\n【更新内容】\r\n修了门"
        "\r\n【活动】\r\n周末双倍\r\n【活动】\r\n签到多倍\r\n【礼包】\r\n【限时】\r\n新年礼包SPRING【面包*5】\r\n";
    NoticeBoard board(Text, "1");
    // Two layers have to come off: the record is unpacked into a save, and the notice inside that
    // is decrypted. The news and events then have plain line ends, while the gifts keep their
    // \r\n.
    std::string notice = EncryptionCode::Decrypt(Unpack<PGSave>(board.Record("", {}).playerData1)->playerData1);
    EXPECT_THAT(notice, testing::StartsWith("维护完毕\n\n【更新内容】\n修了门\n\n^1^^周末双倍\n\n签到多倍\n^"
                                            "【限时】\r\n新年礼包SPRING【面包*5】\r\n^"));
}

// The process is killed while saves pour in; whatever was answered with "200" must be there afterwards.
TEST_F(GameServerTest, AKilledServerKeepsEverySaveItConfirmed) {
    // The fixture's server has to give up the folder first, or the one in the child process
    // couldn't open it. It also must not be running at the fork, which copies no other threads.
    server.reset();
    int pipe[2];
    ASSERT_EQ(::pipe(pipe), 0);
    pid_t child = fork();
    if (child == 0) {
        GameServer victim({"127.0.0.1", 0, folder.path, ""});
        std::string line = victim.Address() + "\n";
        (void)!write(pipe[1], line.data(), line.size());
        // The child's main thread sleeps here while the server's threads answer, until the kill
        // ends them together.
        pause();
        _exit(0);
    }
    char line[100]{};
    ASSERT_GT(read(pipe[0], line, sizeof line - 1), 0);
    address = line;
    // Cuts off the final slash and the line end, as the requests add the slash themselves.
    address.resize(address.find_last_of('/'));

    std::string token = NewPlayer("survivor").token;
    // -1 means that nothing is confirmed yet. The number is raised only after the answer has
    // arrived, so it is never ahead of the server.
    std::atomic<int> confirmed = -1;
    std::thread game([&] {
        for (int round = 0;; round++) {
            if (Upload("update", token, Save(std::to_string(round))).code != "200")
                return;
            confirmed = round;
        }
    });
    // Waits for a few confirmed saves, but gives up after 10000 pauses of a millisecond, so a
    // server that doesn't answer can't block the test.
    for (int patience = 10'000; patience > 0 && confirmed < 5; patience--)
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    kill(child, SIGKILL);
    // The child must be gone before its folder is opened again. The game's thread then ends by
    // itself, since its next upload no longer brings a 200.
    waitpid(child, nullptr, 0);
    game.join();
    close(pipe[0]);
    close(pipe[1]);

    Start("");
    int stored = std::stoi(EncryptionCode::DecompressString(Login(Account("survivor")).roleInfo.playerData1));
    EXPECT_GE(confirmed, 5);
    // The last save may have been stored although its answer never came.
    EXPECT_TRUE(stored == confirmed || stored == confirmed + 1) << stored << " " << confirmed;
}
