#include "game_server/RepairDatabase.h"
#include "engine/Files.h"
#include "game_server/Database.h"
#include "game_server/Rescue.h"
#include "game_server/ReservedAccounts.h"

namespace {

// Makes the new database, and says which accounts it lacks, unless any loss is allowed.
RepairedDatabase Fill(const std::filesystem::path& folder, const std::filesystem::path& damaged, Loss allowed) {
    Database fresh(folder);
    Rescued rescued = Rescue(damaged, fresh.File());
    if (allowed == Loss::Any)
        return {};
    if (!rescued.anyRole)
        throw std::runtime_error("nothing can be read in " + damaged.string() +
                                 ": restore a copy, or delete it for a new world");
    if (allowed == Loss::NoAccount && !rescued.allAccounts)
        throw std::runtime_error(damaged.string() + " is damaged, and not every account in it can be read: restore a "
                                                    "copy, or start it once with --go-on");
    return {{}, rescued.allAccounts, ReserveAccounts(fresh, rescued.lostAccounts)};
}

}

RepairedDatabase RepairDatabase(const std::filesystem::path& folder, Loss allowed) {
    auto damaged = Database::FileIn(folder);
    ServerLock alone(damaged.parent_path());
    // Named after the file: if that is a link, the folder it leads to may hold other things.
    TemporaryFolder unfinished(damaged.string() + ".salvage");
    RepairedDatabase repaired = Fill(unfinished.path, damaged, allowed);
    repaired.damaged = Database::Replace(damaged, unfinished.path / Database::FileName);
    return repaired;
}
