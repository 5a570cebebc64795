/*
 * Overwrites chosen pages, sectors and bits of a small game.db, has RepairDatabase mend its
 * folder, and counts the rows that came back. The fixture closes its database before a test
 * begins, so a test may write into the bare file. Page numbers are asked of the database itself
 * through Number and Numbers, Damage and Write turn them into offsets, and the same two questions
 * then count what is left. With Loss::NoAccount a repair that would cost an account throws and
 * leaves the file as it was, while Loss::Accounts and Loss::Any let accounts go.
 */
#include "game_server/RepairDatabase.h"
#include "game_server/Accounts.h"
#include "persistence/EncryptionCode.h"
#include "server/LoginRole.h"
#include "server/OwnServer.h"
#include "tests/Device.h"
#include <csignal>
#include <fstream>
#include <gmock/gmock.h>
#include <sys/resource.h>

using testing::HasSubstr;

namespace {

constexpr int Page = 4096, FirstRole = 100001;

// The default mode of std::fstream neither truncates a file nor creates a missing one, so the
// bytes around the text stay. The temporary stream is closed at the end of the statement, before
// the next step reads the file.
void Write(const std::filesystem::path& file, std::int64_t page, const std::string& text) {
    std::fstream(file).seekp(page * Page) << text;
}

void Damage(const std::filesystem::path& file, std::int64_t page) {
    Write(file, page, std::string(Page, 'x'));
}

std::vector<std::int64_t> Numbers(const std::filesystem::path& file, const char* question) {
    Connection db(file);
    std::vector<std::int64_t> numbers;
    for (Rows rows = db.Ask(question); rows.Next();)
        numbers.push_back(rows.Whole(0));
    return numbers;
}

// at(0) throws when the question finds no row, so a misspelt table name ends the test instead of
// sending the damage to page 0.
std::int64_t Number(const std::filesystem::path& file, const char* question) {
    return Numbers(file, question).at(0);
}

// SQLite counts pages from 1 and the helpers count from 0, hence the - 1: rootpage 5 lies at byte
// 4 * 4096 = 16384.
constexpr auto RootOfAccounts = "SELECT rootpage - 1 FROM sqlite_schema WHERE name = 'accounts'";
constexpr auto RootOfAccountIndex = "SELECT rootpage - 1 FROM sqlite_schema WHERE name = 'sqlite_autoindex_accounts_1'";
constexpr auto RootOfSessions = "SELECT rootpage - 1 FROM sqlite_schema WHERE name = 'sessions'";
constexpr auto RootOfSaves = "SELECT rootpage - 1 FROM sqlite_schema WHERE name = 'saves'";
constexpr auto AccountsThere = "SELECT count(*) FROM accounts", SavesThere = "SELECT count(*) FROM saves";

// Leaves the role's number in three tables, so that an account whose own row is gone can still be
// noticed by its save or session. The length of the text decides how many rows share a page.
void AddRole(Database& database, int role, const std::string& text) {
    database.Write([&](Connection& db) {
        db.Do("INSERT INTO saves VALUES (?, ?, '', '', '', '', '', 7)", role, text);
        db.Do("INSERT INTO sessions VALUES (?, '', 1, 7)", role);
        return db.Do("INSERT INTO accounts (role_id, account, area, password, registered) "
                     "VALUES (?1, ?1, 1, '$argon2id$' || ?2, 7)",
                     role, text);
    });
}

class DamagedDatabase : public testing::Test {
protected:
    // A short row carries 4096 / 8 = 512 bytes of text and some bytes around it, so fewer than
    // eight fit on a page, and 8 is an upper bound for what one damaged leaf can cost.
    static constexpr int Roles = 40, RolesOfAPage = 8;

    DamagedDatabase() {
        Database database(folder.path);
        for (int i = 0; i < Roles; i++) // each tenth is longer than a page
            AddRole(database, FirstRole + i, std::string(i % 10 == 5 ? 3 * Page : Page / RolesOfAPage, 'p'));
        database.Write([](Connection& db) { return db.Do("INSERT INTO settings VALUES ('kept', 1)"); });
    }

    TemporaryFolder folder;
    std::filesystem::path file = folder.path / "game.db";
};

}

TEST_F(DamagedDatabase, ADamagedPageCostsNoMoreThanItHeld) {
    // The root page leads to the leaves of its table. When it is the damaged one, the count of
    // that table is left unchecked, while the other table must still keep 40 - 8 = 32 rows.
    auto accounts = Number(file, RootOfAccounts), saves = Number(file, RootOfSaves);
    int settingsLost = 0;
    for (std::uintmax_t page = 0; page < std::filesystem::file_size(file) / Page; page++) {
        TemporaryFolder copy;
        auto damaged = copy.path / "game.db";
        std::filesystem::copy(folder.path, copy.path);
        Damage(damaged, static_cast<std::int64_t>(page));
        RepairDatabase(copy.path, Loss::Any);
        EXPECT_NO_THROW(Database::Examine(copy.path));
        // Adds 1 when the comparison holds. A sum of 1 means that one page took the settings row
        // with it and that damage elsewhere left it alone.
        settingsLost += Number(damaged, "SELECT count(*) FROM settings") == 0;
        if (std::cmp_not_equal(page, accounts))
            EXPECT_GE(Number(damaged, AccountsThere), Roles - RolesOfAPage) << "page " << page;
        if (std::cmp_not_equal(page, saves))
            EXPECT_GE(Number(damaged, SavesThere), Roles - RolesOfAPage) << "page " << page;
    }
    EXPECT_EQ(settingsLost, 1);
}

// The first leaf gets the contents of the last, and the second is wrecked. A reader that went on
// above the highest number it had seen would skip the leaves between. Two lost leaves are allowed
// for, 40 - 2 * 8 = 24 rows, and no more.
TEST_F(DamagedDatabase, APageInAnothersPlaceHidesNoneThatFollow) {
    auto leaves =
        Numbers(file, "SELECT pageno - 1 FROM dbstat WHERE name = 'saves' AND pagetype = 'leaf' ORDER BY path");
    auto whole = Files::Read(file).value();
    Write(file, leaves.at(0), whole.substr(static_cast<std::size_t>(leaves.back() * Page), Page));
    Damage(file, leaves.at(1));
    RepairDatabase(folder.path, Loss::NoAccount);
    EXPECT_GE(Number(file, SavesThere), Roles - 2 * RolesOfAPage);
}

TEST_F(DamagedDatabase, RowsThatNoIndexKnowsAreFoundOnBothSidesOfADamagedPage) {
    // Three texts of 4096 / 3 = 1365 bytes and their headers do not fit on one page, so a leaf
    // holds two rows and the damage may cost 2 of 30.
    constexpr int Versions = 30, VersionsOfAPage = 2;
    for (int number = 0; number < Versions; number++)
        Connection(file).Do("INSERT INTO versions VALUES ('', 1, ?, 7, '', ?)", number, std::string(Page / 3, 'p'));
    Damage(file, Number(file, "SELECT rootpage - 1 FROM sqlite_schema WHERE name = 'sqlite_autoindex_versions_1'"));
    Damage(file, Numbers(file, "SELECT pageno - 1 FROM dbstat WHERE name = 'versions' AND pagetype = 'leaf'").at(5));
    RepairDatabase(folder.path, Loss::NoAccount);
    EXPECT_GE(Number(file, "SELECT count(*) FROM versions"), Versions - VersionsOfAPage);
}

// SQLite keeps a page's header and the list of cell offsets at its start, and the cells towards
// its end. With the first 512 bytes from one leaf and the other 3584 from another, the offsets
// lead into foreign cells. The repair has to come to an end all the same; otherwise this test
// would hang rather than fail.
TEST_F(DamagedDatabase, APageThatIsPartlyAnotherIsNotReadForEver) {
    auto leaves = Numbers(file, "SELECT pageno - 1 FROM dbstat WHERE name = 'accounts' AND pagetype = 'leaf'");
    auto whole = Files::Read(file).value();
    constexpr int Sector = 512;
    Write(file, leaves.at(0),
          whole.substr(leaves.at(0) * Page, Sector) + whole.substr(leaves.at(2) * Page + Sector, Page - Sector));
    RepairDatabase(folder.path, Loss::Any);
    EXPECT_GE(Number(file, AccountsThere), Roles - RolesOfAPage);
}

TEST_F(DamagedDatabase, AWorldOfManyPlayersIsMendedWhenNoAccountIsLost) {
    auto leaves =
        Numbers(file, "SELECT pageno - 1 FROM dbstat WHERE name = 'saves' AND pagetype = 'leaf' ORDER BY path");
    for (std::int64_t leaf : {leaves.at(1), leaves.at(leaves.size() - 2)})
        Damage(file, leaf);
    auto unfinished = folder.path / "game.db.salvage"; // left by a run that was killed
    std::filesystem::create_directory(unfinished);
    std::ofstream(unfinished / "game.db") << "half a database";
    auto before = Files::Read(file);
    auto damaged = RepairDatabase(folder.path, Loss::NoAccount).damaged;
    EXPECT_EQ(Number(file, AccountsThere), Roles);
    EXPECT_GE(Number(file, SavesThere), Roles - 2 * RolesOfAPage);
    EXPECT_FALSE(std::filesystem::exists(unfinished));
    EXPECT_TRUE(Files::Read(damaged) == before);
}

TEST_F(DamagedDatabase, NoWrongBitCostsAnAccount) {
    auto whole = Files::Read(file).value();
    // SQLite stores integers with the high byte first: 0x01 * 65536 + 0x86 * 256 + 0xA5 = 65536 +
    // 34304 + 165 = 100005.
    const std::string number = "\x01\x86\xA5"; // 100005, in the index behind the account of that name
    constexpr int Head = 60;
    std::vector<std::size_t> bytes{whole.find("100005" + number) + 6,
                                   whole.find("INTEGER", whole.find("saves (role_id"))};
    for (int byte = 0; byte < Head; byte++)
        bytes.push_back(byte);
    for (std::size_t byte : bytes)
        for (char bit : {2, 8}) {
            auto text = whole;
            text.at(byte) ^= bit;
            std::ofstream(file) << text;
            try {
                Database::Examine(folder.path);
            } catch (const UnreadableDatabase&) {
                RepairDatabase(folder.path, Loss::NoAccount);
            }
            // Reading alone proves too little: SQLite still opens a file whose header names an
            // unknown write version, but for reading only.
            EXPECT_NO_THROW(Connection(file).Do("DELETE FROM settings")) << byte;
            EXPECT_EQ(Number(file, AccountsThere), Roles) << byte;
            EXPECT_EQ(Number(file, "SELECT count(*) FROM saves JOIN accounts USING (role_id)"), Roles) << byte;
        }
}

TEST_F(DamagedDatabase, ALostSectorOfTheFirstPageHidesNoTable) {
    constexpr int Sector = 512;
    auto whole = Files::Read(file).value();
    for (int at = Page / 2; at < Page; at += Sector) {
        std::ofstream(file) << whole;
        std::fstream(file).seekp(at) << std::string(Sector, '\0');
        RepairDatabase(folder.path, Loss::NoAccount);
        EXPECT_EQ(Number(file, SavesThere), Roles) << at;
        EXPECT_EQ(Number(file, "SELECT count(*) FROM settings"), 1) << at;
    }
}

TEST_F(DamagedDatabase, ARowWithoutItsNameIsLeftOut) {
    constexpr int Row = 8;
    auto settings = Number(file, "SELECT rootpage - 1 FROM sqlite_schema WHERE name = 'settings'");
    // The page after settings begins at (settings + 1) * Page. The eight bytes before it are the
    // end of the settings page, from where SQLite fills a page with rows.
    std::fstream(file).seekp((settings + 1) * Page - Row) << std::string(Row, '\0');
    RepairDatabase(folder.path, Loss::NoAccount);
    EXPECT_EQ(Number(file, AccountsThere), Roles);
}

TEST_F(DamagedDatabase, AnAccountWithHalfAPasswordIsLost) {
    const std::string row = "100005$argon2id$";
    auto whole = Files::Read(file).value();
    std::fstream(file).seekp(static_cast<std::streamoff>(whole.find(row) + row.size())) << std::string(8, '\0');
    EXPECT_THROW(RepairDatabase(folder.path, Loss::NoAccount), std::runtime_error);
    EXPECT_EQ(RepairDatabase(folder.path, Loss::Accounts).lost, std::set<std::int64_t>{100005});
}

TEST_F(DamagedDatabase, AWorldThatWouldLoseAnAccountStaysAsItIs) {
    auto refused = [&] {
        auto before = Files::Read(file);
        // Two starts in a row, since the first refusal must not change what the second one sees.
        for (int start = 0; start < 2; start++)
            EXPECT_THROW(RepairDatabase(folder.path, Loss::NoAccount), std::runtime_error);
        EXPECT_TRUE(Files::Read(file) == before);
        EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder.path), {}), 1);
    };
    auto whole = Files::Read(file).value();
    auto last =
        Numbers(file, "SELECT pageno - 1 FROM dbstat WHERE name = 'accounts' AND pagetype = 'leaf' ORDER BY path")
            .back();
    Damage(file, last);
    refused();

    // The disk reported the page as written, but never wrote it.
    std::ofstream(file) << whole;
    // The pointer is a temporary, so the database is closed at the end of the statement, before
    // the bare file is written. Dereferencing it also gives the lvalue that AddRole's Database&
    // needs.
    AddRole(*std::make_unique<Database>(folder.path), FirstRole + Roles, "the last");
    // Puts back the page from before role 100041 was added. The page is readable, but the index,
    // the save and the session still name the role.
    Write(file, last, whole.substr(static_cast<std::size_t>(last * Page), Page));
    refused();

    // The index that lists the account is damaged, too.
    Damage(file, Number(file, RootOfAccountIndex));
    refused();

    // And so is everything else that names it.
    for (const char* root : {RootOfSaves, RootOfSessions})
        Damage(file, Number(file, root));
    Damage(file, last);
    refused();

    std::ofstream(file) << "";
    refused();
}

TEST_F(DamagedDatabase, ALostAccountKeepsItsNumberAndItsRoleCanBeMoved) {
    constexpr int Last = FirstRole + Roles - 1, Member = Last + 1, Newcomer = Member + 1;
    Damage(file, Numbers(file, "SELECT pageno - 1 FROM dbstat WHERE name = 'accounts' AND pagetype = 'leaf' "
                               "ORDER BY path")
                     .back());
    Damage(file, Number(file, RootOfAccountIndex));
    // All that is left of him is his place in the guild.
    std::string guild = R"({"gangNumberList":[{"id":"2147483646"},{"id":")" + std::to_string(Member) + R"("}]})";
    // The guild also lists 2147483646. If that counted as a number once given, the newcomer below
    // would not get 100042.
    Connection(file).Do("INSERT INTO versions VALUES ('VuzuZodurud2', 1, 1, 7, '', ?)",
                        EncryptionCode::CompressString(guild));
    // A page in the place of another one looks like made-up account numbers.
    auto versions = Number(file, "SELECT rootpage - 1 FROM sqlite_schema WHERE name = 'versions'");
    auto sessions = Number(file, RootOfSessions);
    Write(file, sessions, Files::Read(file)->substr(static_cast<std::size_t>(versions * Page), Page));

    auto lost = RepairDatabase(folder.path, Loss::Accounts).lost;
    EXPECT_GE(*lost.begin(), FirstRole);
    EXPECT_GE(lost.size(), 2U);
    EXPECT_LE(lost.size(), RolesOfAPage + 1U);
    EXPECT_TRUE(lost.contains(Last));
    EXPECT_TRUE(lost.contains(Member));

    Database database(folder.path);
    Accounts accounts(database);
    PlayerData newcomer;
    newcomer.account = std::to_string(Last);
    newcomer.areaId = 1;
    // The name of the lost account is free again, but its number is not: the next one given lies
    // above 100041, which is known from the guild alone.
    EXPECT_EQ(accounts.Register(newcomer, "hash", "", 9), Newcomer);
    accounts.Move(Last, Newcomer);
    EXPECT_EQ(accounts.SaveOf(Newcomer).playerData1, accounts.SaveOf(Last).playerData1);
    EXPECT_EQ(accounts.Find(newcomer.account, 1)->registered, 7);
}

TEST_F(DamagedDatabase, ANumberThatOnlyASaveKnowsIsNotGivenAgain) {
    Connection(file).Do("DELETE FROM accounts WHERE role_id = ?", FirstRole + Roles - 1);
    Connection(file).Do("DELETE FROM sessions WHERE role_id = ?", FirstRole + Roles - 1);
    EXPECT_EQ(RepairDatabase(folder.path, Loss::NoAccount).lost, std::set<std::int64_t>{FirstRole + Roles - 1});
}

TEST_F(DamagedDatabase, ALogThatItsFileWasTakenFromIsKept) {
    auto elsewhere = folder.path / "elsewhere.db", log = folder.path / "game.db-wal";
    std::ofstream(log) << "the latest saves";
    EXPECT_NO_THROW(Database::RefuseLoneLog(folder.path));
    std::filesystem::rename(file, elsewhere);
    EXPECT_THROW(Database::RefuseLoneLog(folder.path), std::runtime_error);
    // Through the link game.db exists again, but the log lies beside the link and not beside the
    // file it leads to. It is accepted once it has been moved next to elsewhere.db under that
    // file's name.
    std::filesystem::create_symlink(elsewhere, file);
    EXPECT_THROW(Database::RefuseLoneLog(folder.path), std::runtime_error);
    std::filesystem::rename(log, folder.path / "elsewhere.db-wal");
    EXPECT_NO_THROW(Database::RefuseLoneLog(folder.path));
}

TEST_F(DamagedDatabase, AFullDiskLeavesTheDamagedFileInItsPlace) {
    auto before = Files::Read(file);
    rlimit usual{};
    getrlimit(RLIMIT_FSIZE, &usual);
    // Beyond the limit a write raises SIGXFSZ, which would end the process. When the signal is
    // ignored, the write fails with an error, as on a full disk.
    std::signal(SIGXFSZ, SIG_IGN);
    for (rlim_t room = 0; room < before->size(); room += 8 * Page) {
        rlimit full{room, usual.rlim_max};
        setrlimit(RLIMIT_FSIZE, &full);
        EXPECT_THROW(RepairDatabase(folder.path, Loss::Any), std::runtime_error) << room;
        // The limit holds for the whole process, so it is lifted before anything else is done.
        setrlimit(RLIMIT_FSIZE, &usual);
        EXPECT_TRUE(Files::Read(file) == before);
    }
}

TEST(RepairDatabaseTest, WhatOnlyTheLogHoldsIsRead) {
    TemporaryFolder running;
    // Stays open while the folder is copied: when its last connection closes, SQLite moves the log
    // into game.db, and the copies would have no log to show.
    Database database(running.path);
    AddRole(database, FirstRole, "the first");
    // In the second round game.db is cut to 0 bytes, so the role can come from nowhere but the
    // log.
    for (bool emptied : {false, true}) {
        TemporaryFolder crashed;
        std::filesystem::copy(running.path, crashed.path);
        if (emptied)
            std::filesystem::resize_file(crashed.path / "game.db", 0);
        RepairDatabase(crashed.path, Loss::NoAccount);
        EXPECT_EQ(Number(crashed.path / "game.db", AccountsThere), 1);
    }
}

TEST(RepairDatabaseTest, AFileBehindALinkStaysWhereTheLinkLeads) {
    TemporaryFolder folder, disk;
    auto link = folder.path / "game.db";
    std::filesystem::create_symlink(disk.path / "world.db", link); // before there is a file
    std::filesystem::create_directory(disk.path / "salvage");      // somebody's own
    {
        // Held open for the block, because the next two lines check that opening it through the
        // link also locks the folder that the link leads to.
        Database database(folder.path);
        AddRole(database, FirstRole, "the first");
        EXPECT_THROW(ServerLock{disk.path}, std::runtime_error);
        EXPECT_THROW(Database{disk.path}, std::runtime_error);
        EXPECT_FALSE(std::filesystem::exists(disk.path / "game.db")); // the next start would take it for a failed copy
    }
    EXPECT_EQ(RepairDatabase(folder.path, Loss::NoAccount).damaged.parent_path(), disk.path);
    EXPECT_TRUE(std::filesystem::is_symlink(link));
    EXPECT_TRUE(std::filesystem::exists(disk.path / "salvage"));
    EXPECT_EQ(Number(link, AccountsThere), 1);
}

TEST(RepairDatabaseTest, APlayerKeepsTheAgeOfHisAccountAndIsTold) {
    Device device;
    auto data = device.home.path / "server";
    {
        OwnServer server(data);
        Application::Set("server", server.Address());
        device.StartWithRole("李白");
        device.Quit();
        server.Command("clock +10d");
    }
    Damage(data / "game.db", Number(data / "game.db", "SELECT rootpage - 1 FROM sqlite_schema WHERE name = 'ranks'"));
    OwnServer server(data);
    Application::Set("server", server.Address());
    device.Start();
    EXPECT_EQ(LoginRole::instance->Getol(), 10);
    // Works through the dialogs until one names the unreadable file. An empty Dialog() ends the
    // loop too, and the check after it then fails.
    while (!Dialog().empty() && Dialog().find("game.db.unreadable") == std::string::npos) {
        Answer();
        Driver::Play(0.1);
    }
    EXPECT_THAT(Dialog(), HasSubstr("本机服务器的数据已经损坏"));
}
