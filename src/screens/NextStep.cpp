#include "screens/NextStep.h"
#include "activities/Activitys.h"
#include "activities/NewDay.h"
#include "activities/NewcomerPage.h"
#include "activities/SignIn.h"
#include "activities/Streak.h"
#include "battle/CardSweeps.h"
#include "battle/Stages.h"
#include "battle/Sweeps.h"
#include "challenges/Gathering.h"
#include "challenges/SkyTower.h"
#include "engine/Component.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "equipment/Blessing.h"
#include "equipment/GemPresets.h"
#include "equipment/GodSets.h"
#include "equipment/Suits.h"
#include "guild/BossRewards.h"
#include "guild/Bosses.h"
#include "guild/Donations.h"
#include "guild/Gang.h"
#include "guild/GangJoin.h"
#include "inventory/BetterPieces.h"
#include "inventory/GiftPacks.h"
#include "model/ActiveSkills.h"
#include "model/Calendar.h"
#include "model/Gates.h"
#include "model/LoadConfig.h"
#include "model/NumberFormat.h"
#include "model/World.h"
#include "online_events/Twilight.h"
#include "partner/Standing.h"
#include "progression/Accessories.h"
#include "progression/Hearts.h"
#include "progression/MeridianSteps.h"
#include "progression/RealmHints.h"
#include "progression/Realms.h"
#include "screens/CityErrand.h"
#include "server/LoginRole.h"
#include "shop/Merchants.h"
#include "shop/Vip.h"
#include <algorithm>
#include <cmath>
#include <ranges>

namespace {
constexpr float SectLevel = 10, LastPillLevel = 89;
constexpr double WorthATrip = 10000;   // ingots
constexpr int FewestSummons = 10;      // of pets, a spirit stone each
constexpr float IntensifiedLevel = 35; // of the piece
constexpr float OutgrownAfter = 30;    // levels
constexpr double IdleIngots = 300000, SpareStones = 100;
constexpr double RawStoneMarkup = 1.1; // over the gem inside
constexpr int HeartLevelsAPress = 10, LastCommonGem = 9;
constexpr double CheapHeartShare = 0.1; // of the experience that his own next level takes
constexpr int SkillsOfANovice = 3;      // that every sect gives, and that strike harder than the first
constexpr float Graveyard = 12, GraveyardsEnd = 28, FishingVillage = 30; // where the village head sends him
constexpr float FarOff = 10; // levels; a goal beyond them gives way to the next copy

struct Opening {
    int level;
    const char* what;
};
constexpr Opening Openings[] = {
    {10, "加入门派"},
    {15, "学会九部心法"},
    {gates::Bosses, "挑战BOSS"},
    {30, "村长送一套宝石"},
    {gates::SignIn, "每日签到"},
    {40, "换上40级装备"},
    {gates::Home, "洞府和活动"},
    {gates::Reforging, "重铸装备"},
    {gates::SecretRealms, "秘境"},
    {gates::Partner, "伙伴"},
    {gates::MagicWeapon, "法宝进阶"},
    {gates::Rankings, "登上排行榜"},
    {gates::GodSets[0], "第一件神装和襄阳之战"},
    {gates::Suits, "制作套装"},
    {gates::Guild, "帮派"},
    {gates::Twilight, "黄昏BOSS"},
    {gates::GodSets[1], "沧溟神装"},
    {gates::Tower, "外域通天塔"},
    {gates::GodSets[2], "神舞神装"},
    {gates::ImmortalRealm, "仙界"},
    {gates::City, "外城"},
    {gates::DreamRealms, "幻境"},
    {gates::Teams, "组队副本"},
    {gates::Dragon, "召唤神龙"},
    {gates::Pets, "宠物"},
    {gates::Nobility, "爵位"},
};

static_assert(gates::Activities == gates::Home && gates::Xiangyang == gates::GodSets[0], "they share a line above");

struct Moment {
    const Player& role;
    DateTime now;

    bool LevelWaits() const { return role.Exp() >= role.maxExp && !realms::AtTheDoor(role); }
    bool Tired() const { return role.Energy() < NormalEnergy; }
    bool RunsLow() const { return role.Energy() <= BossEnergy; }
    bool HasHome() const { return role.level >= gates::Home; }
    bool IsLearning() const { return role.level < gates::GodSets[0]; }
    bool BagIsFull() const { return role.bag.FreePieces() <= 1; }
    bool MaySignIn() const { return !HasSignedIn(role, now) && SignInRefusal(role).empty(); }

    bool PillWaits() const {
        return role.level <= LastPillLevel &&
               std::ranges::any_of(NewcomerPage(role, {}).claims, [&](const Claim& one) { return Due(role, one); });
    }
    bool MayBreakThrough() const {
        return realms::AtTheDoor(role) &&
               (realms::PillOf(role) || std::ranges::all_of(realms::Needs(role), &realms::Need::Met)) &&
               !(realms::WouldWastePill(role) && PillWaits());
    }
    bool HasBetterPiece() const {
        return std::ranges::any_of(role.bag.equipmentList, [&](const auto& piece) {
            return BeatsWorn(role, *piece) && !IsTooHigh(role, *piece);
        });
    }
    // One that was bought beside an ordinary piece: 一键装备 passes it by.
    Piece UnwornGodPiece() const {
        auto found = std::ranges::find_if(role.bag.equipmentList, [&](const Piece& piece) {
            int place = piece->WornAt();
            return piece->IsGod() && place >= 0 && place < MainSlots &&
                   !(role.equipmentlist[place] && role.equipmentlist[place]->IsGod());
        });
        return found == role.bag.equipmentList.end() ? nullptr : *found;
    }
    bool HasFewSkills() const {
        auto isPlain = [](const auto& skill) { return skill && skill->nickName == "基本剑术"; };
        return std::ranges::count_if(role.skill, isPlain) > std::ssize(role.skill) - SkillsOfANovice;
    }
    bool WearsOldPiece() const {
        auto worn = role.equipmentlist | std::views::take(static_cast<int>(Equipment::Fashion));
        return std::ranges::any_of(worn, [&](const auto& piece) {
            return !piece || (!piece->IsGod() && piece->level + OutgrownAfter <= role.level);
        });
    }
    static bool IsPlain(const Piece& piece) {
        return piece && piece->level >= IntensifiedLevel && piece->NewName().empty();
    }
    bool WeaponIsPlain() const {
        return IsPlain(role.equipmentlist[Equipment::Weapon]) && role.bag.Count("强化石") >= 1;
    }
    // With stones to spare.
    Piece PlainPiece() const {
        auto worn = WornMainPieces();
        auto plain = std::ranges::find_if(worn, IsPlain);
        return plain == worn.end() || role.bag.Count("强化石") < SpareStones ? nullptr : *plain;
    }
    // In gem points.
    double WorthOf(const auto& counts) const {
        double worth = 0;
        for (const auto& stack : role.bag.itemList)
            if (!stack->lockItem && counts(*stack))
                worth += stack->YBprice() * stack->Count();
        return worth;
    }
    double LooseGems() const {
        return WorthOf([](const Item& item) { return item.bigtype == GemType && GemLevel(item) <= LastCommonGem; });
    }
    double RawStones() const {
        return WorthOf([](const Item& item) { return item.nickName.ends_with("级原石"); }) / RawStoneMarkup;
    }
    bool HasEntered(const auto& isThere) const { return std::ranges::any_of(role.logCopy, isThere); }
    bool HasClearedACopy() const {
        return HasEntered([](const LogCopy& stage) { return stage.maptype == MapType::Copy && stage.die; });
    }
    bool HasNotTried(float level) const {
        auto copy = Untried(MapType::Copy);
        return copy && copy->level == level;
    }
    // He has been there, hasn't won it, and may go in again.
    bool MayRetryCopy(float level) const {
        return std::ranges::any_of(MapsInReach(role, MapType::Copy), [&](const auto& map) {
            return map->level == level && HasEntered([&](const LogCopy& stage) {
                       return stage.id == map->id && !stage.die && stage.AlreadyCount() < stage.LimitCount();
                   });
        });
    }
    // A try is enough: what the role can't beat yet isn't urged again.
    std::shared_ptr<Map> Untried(int maptype) const {
        Maps maps = MapsInReach(role, maptype);
        auto first = std::ranges::find_if(maps, [&](const auto& map) {
            return map->level > 1 && map->level <= role.level &&
                   !HasEntered([&](const LogCopy& stage) { return stage.id == map->id; });
        });
        return first == maps.end() ? nullptr : *first;
    }
    bool HasSweepsLeft(int maptype) const {
        return role.mo->soarState == 0 && std::ranges::any_of(MapsInReach(role, maptype), [&](const auto& map) {
                   return HasEntered([&](const LogCopy& stage) {
                       float left = stage.LimitCount() - stage.AlreadyCount();
                       return stage.id == map->id && stage.die && left >= 1 &&
                              role.Energy() >= left * CostOf(*map).energy;
                   });
               });
    }
    // The furthest that isn't won, and still has today's entry. The list's first is the dojo, which takes weeks.
    std::shared_ptr<Map> RealmToBrave() const {
        if (role.level < gates::SecretRealms || role.mo->soarState != 0)
            return nullptr;
        for (Maps realms = MapsInReach(role, MapType::Fam); const auto& map : realms | std::views::reverse)
            if (!HasEntered([&](const LogCopy& stage) {
                    return stage.id == map->id && (stage.die || stage.AlreadyCount() >= stage.LimitCount());
                }))
                return map;
        return nullptr;
    }
    bool HaulWaits() const {
        return std::ranges::any_of(gathering::Places, [&](const gathering::Place& place) {
            auto job = gathering::JobAt(role, place.name);
            return job && job->OverAt(now);
        });
    }
    bool MagicWeaponCanRise() const {
        using namespace accessories;
        return MagicWeaponLock(role).empty() && HoldsOrbs(role, NextStars(role));
    }
    bool AccessoryCanRise() const {
        using namespace accessories;
        return std::ranges::any_of(std::array{HiddenWeapon, Fashion, Mount}, [&](const Track& track) {
            auto step = accessories::NextStep(role, track);
            return step && role.bag.Count(track.material) >= step->price;
        });
    }
    bool GodPieceWaits() const {
        const GodSet& set = NextGodSet();
        auto worn = role.equipmentlist | std::views::take(MainSlots);
        auto isBehind = [&](const auto& piece) { return !piece || !piece->IsGod() || piece->level < set.level; };
        // One in the bag bars the next of its kind.
        return !IsLearning() && role.level + role.articlemaxlv >= set.level && CanPay(StonePrice(set.stones)) &&
               std::ranges::any_of(worn, isBehind) && std::ranges::none_of(role.bag.equipmentList, &Equipment::IsGod);
    }
    bool GuildWaits() const { return role.level >= gates::Guild && !Game().Gang() && now >= GuildsOpenAt(role, now); }
    bool TowerLagsBehind() const { return role.level >= gates::Tower && tower::FloorByPower(role.ce) > role.Sky3(); }
    bool TowerIsUntried() const { return role.level >= gates::Tower && role.skycount >= tower::TriesADay; }
    bool PetsAreUntried() const {
        return role.level >= gates::Pets && role.mo->petinfo.kc == 0 && role.LingShi() >= FewestSummons;
    }
    // A battlefield of Xiangyang leaves a boss's record too, but isn't in the list that is swept.
    bool BossesAreBack() const {
        return role.mo->soarState == 0 && role.Energy() >= BossEnergy &&
               std::ranges::any_of(MapsInReach(role, MapType::BOSS), [&](const auto& map) {
                   return HasEntered([&](const LogCopy& stage) {
                       return stage.id == map->id && stage.addcount >= 1 && UntilBossReturns(stage, Game().Now()) == 0;
                   });
               });
    }
    bool MeetsTwilight() const { return role.level >= gates::Twilight && WorldBoss(now); }
    bool TwilightWaits() const {
        return MeetsTwilight() && WorldBossInvades(now) && !twilight::HasAttackedSinceSignIn(role);
    }
    bool TwilightPays() const {
        return MeetsTwilight() && !WorldBossInvades(now) && twilight::HasAttackedSinceSignIn(role) &&
               !twilight::HasTakenExtras(role);
    }
    // Its window opens on the first page, also when that gift is long taken.
    std::optional<int> PageWithVipGift() const {
        for (int page = 0; page <= numbers::ToInt(role.Vip()); page++)
            if (HasVipGift(role, page))
                return page;
        return std::nullopt;
    }
    bool HoldsPack() const {
        return std::ranges::any_of(role.bag.itemList, [](const auto& stack) {
            return stack->nickName.ends_with("礼包") || stack->nickName == "vip积分卡";
        });
    }

    const Gang* OwnGuild() const { return GangJoin::IsMember() ? GangJoin::Held() : nullptr; }
    bool GuildPays() const { return OwnGuild() && RewardWaits(*OwnGuild(), role); }
    bool GuildBossWaits() const { return OwnGuild() && MayFightBoss(*OwnGuild(), role, now).empty(); }
    bool MayOpenGuildBoss() const { return OwnGuild() && OpeningRefusal(*OwnGuild(), role.id, now).empty(); }
    bool MayGive() const {
        return OwnGuild() && MayDonateToday(role).empty() &&
               MayDonate(role, *OwnGuild(), DonationSteps().front().For(role)).empty();
    }

    bool SuitCanRise() const {
        return role.level >= gates::Suits && std::ranges::any_of(WornMainPieces(), [](const Piece& piece) {
                   return piece->IsGod() && SuitBar(*piece).empty() && CanPay(SuitPrice(*piece));
               });
    }
    // Only with stones that the next set of god pieces doesn't need.
    bool MayBless() const {
        auto worn = WornMainPieces();
        if (std::ssize(worn) < MainSlots || !std::ranges::all_of(worn, &Equipment::IsGod))
            return false;
        const Equipment& lowest = *std::ranges::min(worn, {}, &Equipment::Organ);
        double forSet = OutgrewWorkshop(lowest) ? 0 : NextGodSet().stones;
        double forBlessing = BlessingPrice(lowest.Organ()).front().amount;
        return CanBless(lowest) && CanPay(StonePrice(numbers::ToInt(MainSlots * (forSet + forBlessing))));
    }
    bool MeridianCanOpen() const {
        return !meridians::Finished(role) &&
               role.bag.Count(meridians::HerbOf(role)) >= meridians::GetNum(role.Progress()).need;
    }
    // While no god piece asks for his ingots, and with half of them at most.
    bool MayBuyHerbs() const {
        const Item* herb = LoadConfig::instance->FindItem(meridians::HerbOf(role));
        return HasHome() && IsLearning() && herb && herb->getInShop >= 0 &&
               role.yB() >= std::max(2. * herb->YBprice() * meridians::GetNum(role.Progress()).need, IdleIngots);
    }
    const Heart& LowestHeart() const {
        auto level = [&](int number) { return role.HeartAt(number).CurrentLevel(); };
        return role.HeartAt(std::ranges::min(std::views::iota(1, HeartCount + 1), {}, level));
    }
    // Dearer levels compete with the role's own for experience: those are the player's choice.
    bool LowestHeartIsCheap() const {
        const Heart& heart = LowestHeart();
        hearts::Cost cost = hearts::CostOfLevels(heart, HeartLevelsAPress);
        return heart.use && hearts::CanRaise(role, heart) && cost.gold <= role.Gold() &&
               cost.exp <= std::min<double>(role.Exp(), CheapHeartShare * role.maxExp);
    }
};

struct Step {
    bool (*due)(const Moment&);
    const char* words;
    std::string (*name)(const Moment&) = nullptr; // stands for "{}"
};
// The first that is due is told. One that the player may well ignore stands low, where it hides little.
constexpr Step Steps[] = {
    {[](const Moment& m) { return m.role.level < SectLevel && !m.HasClearedACopy(); }, "听村长的：副本》墓穴》战斗"},
    {[](const Moment& m) { return m.role.level < SectLevel; }, "关卡》村口打得最快，一会儿就到10级"},
    {[](const Moment& m) { return m.MayBreakThrough(); }, "可以突破了：洞府》奇遇》突破"},
    {[](const Moment& m) { return m.LevelWaits() && !m.Tired(); }, "经验攒够了：随便打一张图，赢一场升一级"},
    {[](const Moment& m) { return m.LevelWaits(); }, "经验攒够了，只差精力：@》快速进食，再打几场"},
    {[](const Moment& m) { return m.UnwornGodPiece() != nullptr; }, "神装要亲手穿：物品》装备》{}》穿戴",
     [](const Moment& m) { return m.UnwornGodPiece()->nickName; }},
    {[](const Moment& m) { return m.HasBetterPiece(); }, "背包里有更好的装备：物品》一键装备"},
    {[](const Moment& m) { return m.HasHome() && m.BagIsFull(); }, "装备放不下了：洞府》打造，星级调高再出售"},
    {[](const Moment& m) { return m.HaulWaits(); }, "收工了：采集》收取"},
    {[](const Moment& m) { return m.TwilightPays(); }, "昨天打黄昏的奖励：角色》活动》黄昏》领取奖励"},
    {[](const Moment& m) { return m.MaySignIn() && m.HasSweepsLeft(MapType::Copy); },
     "签到前先用掉次数：副本》一键扫荡"},
    {[](const Moment& m) { return m.MaySignIn() && m.HasSweepsLeft(MapType::Fam); },
     "签到前先用掉次数：秘境》一键扫荡"},
    {[](const Moment& m) { return m.MaySignIn(); }, "今天还没签到：角色》祝福》签到"},
    {[](const Moment& m) { return m.HasHome() && m.PillWaits(); }, "有突破丹可领：角色》活动》拯救萌新"},
    {[](const Moment& m) { return m.HasHome() && HasMagicBox(m.role); }, "今天的宝箱到了：洞府》奇遇》魔法宝箱"},
    {[](const Moment& m) { return m.role.level >= gates::Partner && m.role.pc.level == 1; },
     "伙伴在等你：伙伴》挑战，它变强你也变强"},
    {[](const Moment& m) { return m.GuildWaits(); }, "帮派在招人，入帮就加属性：角色》帮派"},
    {[](const Moment& m) { return m.TowerLagsBehind(); }, "通天塔可以少爬几层：外域》战力直达"},
    {[](const Moment& m) { return m.role.level >= gates::ImmortalRealm && m.role.xo->xjC == 0; },
     "仙界之门开了：点右下角的“仙”，随时能回来"},
    {[](const Moment& m) { return m.GodPieceWaits(); }, "玄星石够换一件了：洞府》打造》兑换神装"},
    {[](const Moment& m) { return m.HasHome() && m.HasSweepsLeft(MapType::Fam); }, "今天的秘境还没扫：秘境》一键扫荡"},
    {[](const Moment& m) { return m.HasHome() && m.HasSweepsLeft(MapType::Copy); }, "今天的副本还没扫：副本》一键扫荡"},
    {[](const Moment& m) { return m.HasHome() && m.BossesAreBack(); }, "BOSS回来了，突破靠它们：BOSS》一键扫荡"},
    {[](const Moment& m) { return m.TwilightWaits(); }, "黄昏入侵，出战就有厚礼：角色》活动》黄昏"},
    {[](const Moment& m) { return Due(m.role, StreakOf(m.role).claim); }, "连签满七天了：角色》祝福》连续登陆"},
    {[](const Moment& m) { return m.role.level > LastPillLevel && Activitys::HasClaims(m.role, m.now); },
     "活动里有奖励可领：角色》活动"},
    {[](const Moment& m) { return m.role.level >= gates::Partner && !partner::SignedToday(m.role.pc); },
     "伙伴还没签到：伙伴》签，再换装、闯关、扫副本"},
    {[](const Moment& m) { return m.GuildPays(); }, "帮派BOSS倒了：角色》帮派》帮派BOSS》领取奖励"},
    {[](const Moment& m) { return m.GuildBossWaits(); }, "帮派BOSS今天还没打：角色》帮派，先逛商店再打"},
    {[](const Moment& m) { return m.MayOpenGuildBoss(); }, "可以开下一只了：角色》帮派》帮派BOSS》开启"},
    {[](const Moment& m) { return !CityErrand(m.role).empty(); }, "{}",
     [](const Moment& m) { return CityErrand(m.role); }},
    {[](const Moment& m) { return m.role.level >= gates::ImmortalRealm && CardSweeps::HasABatch(); },
     "卡攒够了，一次换几万魔核：洞府》奇遇》超级扫荡"},
    {[](const Moment& m) { return m.PetsAreUntried(); }, "灵石可以召唤宠物了：洞府》宠物》召唤"},
    {[](const Moment& m) { return m.HasHome() && m.AccessoryCanRise(); },
     "暗器、时装或坐骑能进阶：洞府》奇遇》快速升级"},
    {[](const Moment& m) { return m.MagicWeaponCanRise(); }, "宝珠够法宝升星了：洞府》奇遇》快速升级"},
    {[](const Moment& m) { return !m.RunsLow() && m.HasNotTried(Graveyard); },
     "听村长的：副本》英雄墓园，打到哪儿算哪儿"},
    {[](const Moment& m) { return !m.RunsLow() && m.role.level >= GraveyardsEnd && m.MayRetryCopy(Graveyard); },
     "听村长的：副本》英雄墓园，这回打到最深处"},
    {[](const Moment& m) { return m.role.heart2.use && !m.HasHome() && m.HasFewSkills(); },
     "还有招式没用上：角色》技能，换掉三式基本剑术"},
    {[](const Moment& m) { return m.IsLearning() && m.WeaponIsPlain(); }, "强化石有用处了：角色》状态》点武器》强化"},
    {[](const Moment& m) { return !gathering::IsWorking(m.role, m.now); }, "采集不耽误打怪，下线也算：先去开个工"},
    {[](const Moment& m) { return m.role.bag.GetAllYB() > m.role.yB() + WorthATrip; },
     "元宝票用了才是元宝：物品》道具"},
    {[](const Moment& m) { return m.role.level >= gates::SignIn && m.PageWithVipGift(); },
     "礼包白送：角色》祝福》VIP礼包》{}", [](const Moment& m) { return VipPackName(*m.PageWithVipGift()); }},
    {[](const Moment& m) { return m.HoldsPack(); }, "有礼包或积分卡还没用：物品》道具"},
    {[](const Moment& m) { return m.TowerIsUntried(); }, "今天还没爬塔：外域》挑战，层数加属性"},
    {[](const Moment& m) { return m.SuitCanRise(); }, "神装可以做成套装：洞府》打造》制作套装"},
    {[](const Moment& m) { return m.HasHome() && MayAffordBetterPreset(); },
     "积分够把宝石整套升一级：@》我的宝石》一键镶嵌"},
    {[](const Moment& m) { return m.HasHome() && MayAffordBetterPreset(m.LooseGems()); },
     "散宝石够换一套更好的：洞府》打造，级数调高再回收"},
    {[](const Moment& m) { return m.HasHome() && MayAffordBetterPreset(m.LooseGems() + m.RawStones()); },
     "原石够换一套更好的宝石了：物品》道具，全部敲开"},
    {[](const Moment& m) { return m.HasHome() && m.MeridianCanOpen(); }, "药材够再通一处经脉：角色》经脉"},
    {[](const Moment& m) { return m.MayBless(); }, "玄星石有富余：角色》状态》点神装》神佑"},
    {[](const Moment& m) { return m.MayGive(); }, "捐献换帮贡，帮贡换食物：角色》帮派》建筑》金库"},
    {[](const Moment& m) { return m.role.mo->soarState != 0 && !realms::AtTheDoor(m.role); },
     "仙界每一关首通有奖，打不动了点“凡”回去"},
    {[](const Moment& m) { return m.RunsLow(); }, "精力不多了：@》快速进食，或者下线歇歇"},
    {[](const Moment& m) { return m.Untried(MapType::Copy) != nullptr; }, "副本》{}还没去过，通关一次就能扫荡",
     [](const Moment& m) { return m.Untried(MapType::Copy)->nickName; }},
    {[](const Moment& m) { return m.Untried(MapType::BOSS) != nullptr; }, "BOSS》{}还没会过，赢了有突破用的魔核",
     [](const Moment& m) { return m.Untried(MapType::BOSS)->nickName; }},
    {[](const Moment& m) { return m.RealmToBrave() != nullptr; }, "秘境》{}今天还没闯：不花精力，赢一波算一波",
     [](const Moment& m) { return m.RealmToBrave()->nickName; }},
    {[](const Moment& m) { return m.HasHome() && m.IsLearning() && m.WearsOldPiece(); },
     "身上有装备太旧了：洞府》打造一件新的"},
    {[](const Moment& m) { return m.LowestHeartIsCheap(); }, "金币够修炼了：角色》心法》{}》升10级",
     [](const Moment& m) { return m.LowestHeart().nickName; }},
    {[](const Moment& m) { return m.PlainPiece() != nullptr; }, "强化石有富余：角色》状态》{}》强化",
     [](const Moment& m) { return m.PlainPiece()->nickName; }},
    {[](const Moment& m) { return m.MayBuyHerbs(); }, "元宝别闲着：商城》材料》{}，拿去通经脉",
     [](const Moment& m) { return meridians::HerbOf(m.role); }},
    {[](const Moment& m) { return m.role.level < FishingVillage; }, "关卡里高十几级的图也打得过，经验多得多"},
    {[](const Moment& m) { return m.role.level >= FishingVillage && !m.HasHome(); },
     "听村长的：关卡》东海渔村》扫荡，直到50级"},
};
constexpr auto AlwaysGood = "扫荡打得过的最高关卡，再看看副本和BOSS";

std::string LackingForTheDoor(const Player& role) {
    for (const realms::Need& need : realms::Needs(role))
        if (!need.Met() && !realms::PillOf(role))
            return "突破还差" + need.name + " " + ConvertNum2(need.owned) + "/" + ConvertNum2(need.needed);
    return "突破到" + std::string(realms::NameOf(static_cast<int>(role.rb) + 1));
}

std::shared_ptr<Map> NextCopy(const Player& role) {
    Maps copies = MapsInReach(role, MapType::Copy);
    auto next = std::ranges::find_if(copies, [&](const auto& copy) {
        auto isWon = [&](const LogCopy& stage) { return stage.id == copy->id && stage.die; };
        return copy->level > role.level && std::ranges::none_of(role.logCopy, isWon);
    });
    return next == copies.end() ? nullptr : *next;
}

// It looks once a second: energy and the clock move without a word to the panels, and fights speak far more often.
class NextStepNote : public Component {
public:
    void Shown() override { Run(KeepTrue()); }

private:
    Task KeepTrue() {
        while (true) {
            Fill();
            co_await RealSeconds(1);
        }
    }

    void Fill() {
        if (!Player::current || !LoginRole::instance)
            return;
        const Player& role = *Player::current;
        SetText("Step", NextStep(role, ServerTime()));
        SetText("Goal", NextGoal(role));
        SetText("Energy", "精力 " + ConvertNum2(std::floor(static_cast<double>(role.Energy()))));
    }
};

const Registered<NextStepNote> registered{"NextStepNote"};
}

std::string NextStep(const Player& role, DateTime now) {
    Moment moment{role, now};
    auto step = std::ranges::find_if(Steps, [&](const Step& one) { return one.due(moment); });
    if (step != std::end(Steps))
        return step->name ? Replace(step->words, "{}", step->name(moment)) : step->words;
    if (auto hints = realms::Hints(role); realms::AtTheDoor(role) && !hints.empty())
        return std::string(hints.front());
    return role.log->mapfilter ? AlwaysGood : "关卡》隐藏低级，再扫荡打得过的最高一张";
}

std::string NextGoal(const Player& role) {
    if (realms::AtTheDoor(role) && realms::HasNext(role))
        return LackingForTheDoor(role);
    auto next = std::ranges::find_if(Openings, [&](const Opening& one) { return role.level < one.level; });
    bool opens = next != std::end(Openings) && next->level <= role.LevelCap();
    auto level = static_cast<float>(opens ? next->level : role.LevelCap());
    if (auto copy = NextCopy(role); copy && copy->level < level && level > role.level + FarOff)
        return numbers::Text(copy->level) + "级：打通副本" + copy->nickName;
    if (opens)
        return numbers::Text(level) + "级：" + next->what;
    return realms::HasNext(role) ? numbers::Text(level) + "级：" + LackingForTheDoor(role) : "";
}
