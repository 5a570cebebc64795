/*
 * Turns the time since the last settlement into a number of kills and pays for them all at once.
 * EndClosed limits the time, moves closedTime to now, and hands the kills to FindPieces and
 * StoredExp before it adds coins and experience and saves.
 */
#include "partner/Seclusion.h"
#include "engine/DateTime.h"
#include "partner/Growth.h"
#include "partner/PieceActions.h"
#include "partner/Stages2.h"
#include "partner/Standing.h"
#include "partner/Words.h"

namespace partner {
namespace {

constexpr int EarliestStart = 1'655'972'196; // so a first settlement pays the whole cap
constexpr std::int64_t ShortestSeclusion = 3 * DateTime::Minute;

struct Loot {
    int pieces = 0, salvaged = 0;
    std::int64_t coins = 0;
};

// The number of pieces isn't rolled: with a drop of 500, 1000 kills give 500 / 20000 * 1000 = 25
// pieces.
Loot FindPieces(Partner& p, const Monster2& monster, std::int64_t kills) {
    constexpr float OutOf = 20'000; // the chance of a drop is out of 10,000, and half as good as in fights
    Loot loot{numbers::ToInt(static_cast<float>(p.pc.log.drop) / OutOf * static_cast<float>(kills))};
    for (int i = 0; i < loot.pieces; i++)
        if (int salvage = LootPiece(p, monster, "修炼怪物掉落").salvage) {
            loot.salvaged++;
            loot.coins += salvage;
        }
    return loot;
}

// The cap is `maxExp` times 3 plus the membership level, so level 2 stores up to 500%. What is
// above it is lost.
float StoredExp(Partner& p, std::int64_t earned) {
    constexpr int LevelsForAll = 3;
    int levels = LevelsForAll + p.pc.vip;
    float most = p.pc.maxExp * static_cast<float>(levels);
    if (static_cast<float>(earned) > most)
        p.world.ShowToast("经验溢出！最多只能存储" + Text(levels) + "00%的经验");
    return std::min(static_cast<float>(earned), most);
}

}

void EndClosed(Partner& p, std::int64_t now) {
    PlayerCopy& pc = p.pc;
    auto monster = MonsterAt(p.tables, pc.autoMapBattle);
    if (pc.level < LevelForSeclusion || !monster)
        return;
    UpdateATT(p);
    if (pc.log.closedTime > now) // the clock ran ahead then, and nothing would be paid until that day
        pc.log.closedTime = numbers::ToInt(static_cast<double>(now));
    // maxClosed2 is in minutes. Time beyond it isn't carried over, because closedTime jumps to now
    // below.
    std::int64_t seconds =
        std::min(now - std::max(pc.log.closedTime, EarliestStart), pc.log.maxClosed2 * DateTime::Minute);
    // Leaves before closedTime moves, so short absences add up: two of two minutes each are paid
    // as four.
    if (seconds < ShortestSeclusion)
        return p.world.ShowTip("离线时间大于3分钟会有离线收益\n以最高的一个关卡地图计算收益");

    // Without membership a kill takes 7 seconds, so an hour gives 514.
    std::int64_t kills = numbers::ToLong(static_cast<float>(seconds) / MembershipOf(pc.vip).secondsPerKill);
    std::int64_t coins = kills * monster->lingshi;
    pc.killoff += kills;
    pc.log.closedTime = numbers::ToInt(static_cast<double>(now));
    Loot loot = FindPieces(p, *monster, kills);
    AddLingshi(pc, static_cast<float>(coins + loot.coins));
    float exp = AddExp(p, StoredExp(p, kills * monster->exp));
    p.world.ShowTip("修炼结束！历时" + Text(seconds / DateTime::Hour) + "小时" +
                    Text(seconds % DateTime::Hour / DateTime::Minute) + "分钟，共击杀" + Text(kills) + "只妖兽\n获得 " +
                    ConvertNum2(exp) + "点经验\n获得 " + ConvertNum2(static_cast<float>(coins)) + "K币\n获得" +
                    Text(loot.pieces) + "件装备\n自动分解" + Text(loot.salvaged) + "件获得" + Text(loot.coins) + "K币");
    p.RefreshAndSave();
}

}
