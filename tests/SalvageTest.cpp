/*
 * Wrecks pages of a server's database, lets Salvage rebuild it, and counts what is left.
 * Database::SetAside comes first and yields the damaged file, from which Salvage then fills a new
 * game.db in the same folder. The last test takes the whole way instead: a server that starts on a
 * damaged file has to keep the player's account and tell him what happened.
 */
#include "game_server/Salvage.h"
#include "game_server/Database.h"
#include "server/LoginRole.h"
#include "server/OwnServer.h"
#include "tests/Device.h"
#include <fstream>
#include <gmock/gmock.h>

using testing::HasSubstr;

namespace {

constexpr int Page = 4096;

void Damage(const std::filesystem::path& file, std::uintmax_t page) {
    std::fstream(file).seekp(static_cast<std::streamoff>(page * Page)) << std::string(Page, 'x');
}

std::int64_t Count(const std::filesystem::path& file, const char* question) {
    Connection db(file);
    Rows counted = db.Ask(question);
    return counted.Next() ? counted.Whole(0) : 0;
}

}

TEST(Salvage, ADamagedPageCostsNoMoreThanItHeld) {
    constexpr int Accounts = 40, AccountsOfAPage = 8;
    TemporaryFolder whole;
    Database(whole.path).Write([](Connection& db) {
        for (int role = 1; role <= Accounts; role++) // each tenth is longer than a page
            db.Do("INSERT INTO accounts (role_id, account, area, password, registered) VALUES (?1, ?1, 1, ?2, 7)", role,
                  std::string(role % 10 == 5 ? 3 * Page : Page / AccountsOfAPage, 'p'));
        return db.Do("INSERT INTO settings VALUES ('kept', 1)");
    });
    auto root = Count(whole.path / "game.db", "SELECT rootpage - 1 FROM sqlite_schema WHERE name = 'accounts'");
    int settingsLost = 0;
    // Begins at page 1, so the page with the file header and the start of the schema stays whole.
    for (std::uintmax_t page = 1; page < std::filesystem::file_size(whole.path / "game.db") / Page; page++) {
        TemporaryFolder folder;
        auto file = folder.path / "game.db";
        std::filesystem::copy(whole.path, folder.path);
        Damage(file, page);
        Salvage(Database::SetAside(folder.path), folder.path);
        EXPECT_NO_THROW(Database::Examine(folder.path));
        settingsLost += Count(file, "SELECT count(*) FROM settings") == 0;
        // The root of accounts leads to the leaves of that table, so its loss is not held to the
        // limit of 40 - 8 = 32 rows.
        if (std::cmp_not_equal(page, root))
            EXPECT_GE(Count(file, "SELECT count(*) FROM accounts"), Accounts - AccountsOfAPage) << "page " << page;
    }
    EXPECT_EQ(settingsLost, 1);
}

TEST(Salvage, APlayerKeepsTheAgeOfHisAccountAndIsTold) {
    Device device;
    auto data = device.home.path / "server";
    {
        OwnServer server(data);
        Application::Set("server", server.Address());
        device.StartWithRole("李白");
        device.Quit();
        server.Command("clock +10d");
    }
    Damage(data / "game.db", Count(data / "game.db", "SELECT rootpage - 1 FROM sqlite_schema WHERE name = 'ranks'"));
    // The first server had to end before its file was damaged; this one meets the damage at its
    // start.
    OwnServer server(data);
    Application::Set("server", server.Address());
    device.Start();
    EXPECT_EQ(LoginRole::instance->Getol(), 10);
    while (!Dialog().empty() && Dialog().find("game.db.unreadable") == std::string::npos) {
        Answer();
        Driver::Play(0.1);
    }
    EXPECT_THAT(Dialog(), HasSubstr("本机服务器的数据已经损坏"));
}
