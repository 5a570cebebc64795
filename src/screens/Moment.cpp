/*
 * Answers questions about what the role could usefully do at this moment: grow, improve its
 * equipment, fight, collect gifts or act with a guild. The methods are const queries over the
 * role, the time in now and the game's current data. Most give yes or no, while some hand back the
 * piece, map, page or guild in question, or nothing. Several build on one another, such as
 * MayBreakThrough on PillWaits and the guild questions on OwnGuild. Where a rule function returns
 * a text of refusal, an empty text means that the action is allowed.
 */
#include "screens/Moment.h"
#include "activities/NewDay.h"
#include "activities/NewcomerPage.h"
#include "activities/SignIn.h"
#include "battle/Stages.h"
#include "battle/Sweeps.h"
#include "challenges/Gathering.h"
#include "challenges/SkyTower.h"
#include "engine/Numbers.h"
#include "equipment/Blessing.h"
#include "equipment/GodSets.h"
#include "equipment/Suits.h"
#include "guild/BossRewards.h"
#include "guild/Bosses.h"
#include "guild/Donations.h"
#include "guild/Gang.h"
#include "guild/GangJoin.h"
#include "inventory/BetterPieces.h"
#include "model/ActiveSkills.h"
#include "model/Calendar.h"
#include "model/Gates.h"
#include "model/Gems.h"
#include "model/LoadConfig.h"
#include "model/World.h"
#include "online_events/Twilight.h"
#include "progression/Accessories.h"
#include "progression/Hearts.h"
#include "progression/MeridianSteps.h"
#include "progression/Realms.h"
#include "shop/Merchants.h"
#include "shop/Vip.h"
#include <algorithm>
#include <ranges>

namespace {
constexpr int FewestSummons = 10;      // of pets, a spirit stone each
constexpr float IntensifiedLevel = 35; // of the piece
constexpr float OutgrownAfter = 30;    // levels
constexpr double IdleIngots = 300000, SpareStones = 100;
constexpr double RawStoneMarkup = 1.1; // over the gem inside
constexpr int HeartLevelsAPress = 10, LastCommonGem = 9;
constexpr double CheapHeartShare = 0.1; // of the experience that his own next level takes
constexpr int SkillsOfANovice = 3;      // that every sect gives, and that strike harder than the first

// An empty slot isn't plain, and neither is a piece below IntensifiedLevel.
bool IsPlain(const Piece& piece) {
    return piece && piece->level >= IntensifiedLevel && piece->NewName().empty();
}

// In gem points.
double WorthOf(const Player& role, const auto& counts) {
    // Locked items are left out, and a stack counts with its price times its size.
    double worth = 0;
    for (const auto& stack : role.bag.itemList)
        if (!stack->lockItem && counts(*stack))
            worth += stack->YBprice() * stack->Count();
    return worth;
}

float EntriesLeft(const LogCopy& stage) {
    return stage.LimitCount() - stage.AlreadyCount();
}
}

// ---- the role

bool Moment::LevelWaits() const {
    // At the door of a realm, enough experience doesn't count as a waiting level; MayBreakThrough
    // deals with that case.
    return role.Exp() >= role.maxExp && !realms::AtTheDoor(role);
}

bool Moment::Tired() const {
    return role.Energy() < NormalEnergy;
}

bool Moment::RunsLow() const {
    // The bound is inclusive, so at exactly BossEnergy the role runs low and still has the energy
    // that BossesAreBack asks for.
    return role.Energy() <= BossEnergy;
}

bool Moment::HasHome() const {
    return role.level >= gates::Home;
}

bool Moment::IsLearning() const {
    return role.level < gates::GodSets[0];
}

bool Moment::PillWaits() const {
    // The level is tested first, so the newcomer page isn't built for roles beyond LastPillLevel.
    return role.level <= LastPillLevel &&
           std::ranges::any_of(NewcomerPage(role, {}).claims, [&](const Claim& one) { return Due(role, one); });
}

// Either a pill or all needs met will do. The last condition holds the role back while the
// breakthrough would waste a pill and a newcomer's pill is still to be claimed.
bool Moment::MayBreakThrough() const {
    return realms::AtTheDoor(role) &&
           (realms::PillOf(role) || std::ranges::all_of(realms::Needs(role), &realms::Need::Met)) &&
           !(realms::WouldWastePill(role) && PillWaits());
}

bool Moment::HasFewSkills() const {
    auto isPlain = [](const auto& skill) { return skill && skill->nickName == "基本剑术"; };
    // True when fewer than three slots hold something other than the basic skill. With eight
    // slots, six basic ones give 6 > 5. An empty slot isn't counted as basic.
    return std::ranges::count_if(role.skill, isPlain) > std::ssize(role.skill) - SkillsOfANovice;
}

bool Moment::MeridianCanOpen() const {
    return !meridians::Finished(role) &&
           role.bag.Count(meridians::HerbOf(role)) >= meridians::GetNum(role.Progress()).need;
}

bool Moment::MayBuyHerbs() const {
    const Item* herb = LoadConfig::instance->FindItem(meridians::HerbOf(role));
    // The role must own twice the price of the herbs for the next step, and never less than
    // IdleIngots. Herbs worth 100000 still ask for 300000, herbs worth 200000 ask for 400000.
    return HasHome() && IsLearning() && herb && herb->getInShop >= 0 &&
           role.yB() >= std::max(2. * herb->YBprice() * meridians::GetNum(role.Progress()).need, IdleIngots);
}

const Heart& Moment::LowestHeart() const {
    auto level = [&](int number) { return role.HeartAt(number).CurrentLevel(); };
    // Hearts are numbered from 1. Among equally low ones the lowest number wins.
    return role.HeartAt(std::ranges::min(std::views::iota(1, HeartCount + 1), {}, level));
}

bool Moment::LowestHeartIsCheap() const {
    const Heart& heart = LowestHeart();
    hearts::Cost cost = hearts::CostOfLevels(heart, HeartLevelsAPress);
    // The experience for ten levels must be in hand and also stay within a tenth of maxExp. With
    // maxExp at 1000000 and 300000 in hand, the limit is 100000.
    return heart.use && hearts::CanRaise(role, heart) && cost.gold <= role.Gold() &&
           cost.exp <= std::min<double>(role.Exp(), CheapHeartShare * role.maxExp);
}

bool Moment::PetsAreUntried() const {
    return role.level >= gates::Pets && role.mo->petinfo.kc == 0 && role.LingShi() >= FewestSummons;
}

// ---- what he wears and carries

bool Moment::BagIsFull() const {
    // One free place already counts as full.
    return role.bag.FreePieces() <= 1;
}

bool Moment::HasBetterPiece() const {
    return std::ranges::any_of(role.bag.equipmentList,
                               [&](const auto& piece) { return BeatsWorn(role, *piece) && !IsTooHigh(role, *piece); });
}

Piece Moment::UnwornGodPiece() const {
    auto found = std::ranges::find_if(role.bag.equipmentList, [&](const Piece& piece) {
        int place = piece->WornAt();
        // WornAt can lie outside the main slots, so the range is checked before it serves as an
        // index. A place that already holds a god piece is passed over.
        return piece->IsGod() && place >= 0 && place < MainSlots &&
               !(role.equipmentlist[place] && role.equipmentlist[place]->IsGod());
    });
    return found == role.bag.equipmentList.end() ? nullptr : *found;
}

bool Moment::WearsOldPiece() const {
    // Only the slots before Fashion are looked at. An empty one counts as old, a god piece never
    // does, and a level 40 piece does from role level 70 on.
    auto worn = role.equipmentlist | std::views::take(static_cast<int>(Equipment::Fashion));
    return std::ranges::any_of(worn, [&](const auto& piece) {
        return !piece || (!piece->IsGod() && piece->level + OutgrownAfter <= role.level);
    });
}

bool Moment::WeaponIsPlain() const {
    // A single stone is enough for the weapon, whereas PlainPiece asks for SpareStones before it
    // names any main piece.
    return IsPlain(role.equipmentlist[Equipment::Weapon]) && role.bag.Count("强化石") >= 1;
}

Piece Moment::PlainPiece() const {
    auto worn = WornMainPieces();
    auto plain = std::ranges::find_if(worn, IsPlain);
    return plain == worn.end() || role.bag.Count("强化石") < SpareStones ? nullptr : *plain;
}

double Moment::LooseGems() const {
    return WorthOf(role, [](const Item& item) { return item.bigtype == GemType && GemLevel(item) <= LastCommonGem; });
}

double Moment::RawStones() const {
    // Dividing by the markup leaves the value of the gems inside, so that it compares with
    // LooseGems: stones priced at 1100 count as 1000.
    return WorthOf(role, [](const Item& item) { return item.nickName.ends_with("级原石"); }) / RawStoneMarkup;
}

bool Moment::MagicWeaponCanRise() const {
    using namespace accessories;
    return MagicWeaponLock(role).empty() && HoldsOrbs(role, NextStars(role));
}

bool Moment::AccessoryCanRise() const {
    using namespace accessories;
    return std::ranges::any_of(std::array{HiddenWeapon, Fashion, Mount}, [&](const Track& track) {
        // A track without a next step is skipped, so its price isn't read.
        auto step = accessories::NextStep(role, track);
        return step && role.bag.Count(track.material) >= step->price;
    });
}

bool Moment::GodPieceWaits() const {
    const GodSet& set = NextGodSet();
    auto worn = role.equipmentlist | std::views::take(MainSlots);
    // A slot is behind when it is empty, holds an ordinary piece or holds a god piece below the
    // level of the next set.
    auto isBehind = [&](const auto& piece) { return !piece || !piece->IsGod() || piece->level < set.level; };
    // One in the bag bars the next of its kind.
    return !IsLearning() && role.level + role.articlemaxlv >= set.level && CanPay(StonePrice(set.stones)) &&
           std::ranges::any_of(worn, isBehind) && std::ranges::none_of(role.bag.equipmentList, &Equipment::IsGod);
}

bool Moment::SuitCanRise() const {
    return role.level >= gates::Suits && std::ranges::any_of(WornMainPieces(), [](const Piece& piece) {
               return piece->IsGod() && SuitBar(*piece).empty() && CanPay(SuitPrice(*piece));
           });
}

bool Moment::MayBless() const {
    auto worn = WornMainPieces();
    // This return also guarantees that the search for the lowest piece below has something to
    // search.
    if (std::ssize(worn) < MainSlots || !std::ranges::all_of(worn, &Equipment::IsGod))
        return false;
    const Equipment& lowest = *std::ranges::min(worn, {}, &Equipment::Organ);
    double forSet = OutgrewWorkshop(lowest) ? 0 : NextGodSet().stones;
    double forBlessing = BlessingPrice(lowest.Organ()).front().amount;
    // The stones must cover all main slots at once. If a set piece takes 30 and a blessing 20,
    // that is 50 for each slot, or 20 once the lowest piece has outgrown the workshop.
    return CanBless(lowest) && CanPay(StonePrice(numbers::ToInt(MainSlots * (forSet + forBlessing))));
}

bool Moment::HoldsPack() const {
    return std::ranges::any_of(role.bag.itemList, [](const auto& stack) {
        return stack->nickName.ends_with("礼包") || stack->nickName == "vip积分卡";
    });
}

// ---- where he fights

bool Moment::HasClearedACopy() const {
    return std::ranges::any_of(role.logCopy,
                               [](const LogCopy& stage) { return stage.maptype == MapType::Copy && stage.die; });
}

bool Moment::HasNotTried(float level) const {
    auto copy = Untried(MapType::Copy);
    // Only the first untried copy is compared. If those of level 20 and 30 are both untried,
    // asking for 30 gives false.
    return copy && copy->level == level;
}

bool Moment::MayRetryCopy(float level) const {
    return std::ranges::any_of(MapsInReach(role, MapType::Copy), [&](const auto& map) {
        const LogCopy* stage = FindLogCopy(role, map->id);
        // A retry needs an earlier attempt on record that didn't clear the stage, and an entry
        // left.
        return map->level == level && stage && !stage->die && EntriesLeft(*stage) > 0;
    });
}

std::shared_ptr<Map> Moment::Untried(int maptype) const {
    Maps maps = MapsInReach(role, maptype);
    auto first = std::ranges::find_if(maps, [&](const auto& map) {
        // A map without a log entry counts as untried. Maps of level 1 and those above the role's
        // level are passed over.
        return map->level > 1 && map->level <= role.level && !FindLogCopy(role, map->id);
    });
    return first == maps.end() ? nullptr : *first;
}

bool Moment::HasSweepsLeft(int maptype) const {
    return role.mo->soarState == 0 && std::ranges::any_of(MapsInReach(role, maptype), [&](const auto& map) {
               const LogCopy* stage = FindLogCopy(role, map->id);
               float left = stage && stage->die ? EntriesLeft(*stage) : 0;
               // The energy must cover all entries left on one cleared stage, not just the next:
               // three entries at 10 energy each need 30.
               return left >= 1 && role.Energy() >= left * CostOf(*map).energy;
           });
}

std::shared_ptr<Map> Moment::RealmToBrave() const {
    if (role.level < gates::SecretRealms || role.mo->soarState != 0)
        return nullptr;
    // The list is walked from its end, so the last realm that qualifies is returned. The loop's
    // own variable keeps the list alive while the reversed view refers to it.
    for (Maps realms = MapsInReach(role, MapType::Fam); const auto& map : realms | std::views::reverse)
        if (const LogCopy* stage = FindLogCopy(role, map->id); !stage || (!stage->die && EntriesLeft(*stage) > 0))
            return map;
    return nullptr;
}

bool Moment::BossesAreBack() const {
    return role.mo->soarState == 0 && role.Energy() >= BossEnergy &&
           std::ranges::any_of(MapsInReach(role, MapType::BOSS), [&](const auto& map) {
               const LogCopy* stage = FindLogCopy(role, map->id);
               // Only a boss with a log entry and an addcount of at least 1 can be back; one
               // without a record doesn't count.
               return stage && stage->addcount >= 1 && UntilBossReturns(*stage, Game().Now()) == 0;
           });
}

bool Moment::TowerLagsBehind() const {
    return role.level >= gates::Tower && tower::FloorByPower(role.ce) > role.Sky3();
}

bool Moment::TowerIsUntried() const {
    // One less than TriesADay already makes this false.
    return role.level >= gates::Tower && role.skycount >= tower::TriesADay;
}

// ---- the day's gifts

bool Moment::MaySignIn() const {
    return !HasSignedIn(role, now) && SignInRefusal(role).empty();
}

bool Moment::HaulWaits() const {
    return std::ranges::any_of(gathering::Places, [&](const gathering::Place& place) {
        auto job = gathering::JobAt(role, place.name);
        return job && job->OverAt(now);
    });
}

std::optional<int> Moment::PageWithVipGift() const {
    // The pages run from 0 up to and including the VIP level, and the lowest with a gift is
    // returned. Page 0 is a valid answer, so callers must test whether there is a value, not
    // whether it is zero.
    for (int page = 0; page <= numbers::ToInt(role.Vip()); page++)
        if (HasVipGift(role, page))
            return page;
    return std::nullopt;
}

// ---- with others

bool Moment::MeetsTwilight() const {
    return role.level >= gates::Twilight && WorldBoss(now);
}

bool Moment::TwilightWaits() const {
    // This asks for an attack during the invasion, while TwilightPays applies only outside it and
    // only to a role that has attacked since signing in.
    return MeetsTwilight() && WorldBossInvades(now) && !twilight::HasAttackedSinceSignIn(role);
}

bool Moment::TwilightPays() const {
    return MeetsTwilight() && !WorldBossInvades(now) && twilight::HasAttackedSinceSignIn(role) &&
           !twilight::HasTakenExtras(role);
}

bool Moment::GuildWaits() const {
    return role.level >= gates::Guild && !Game().Gang() && now >= GuildsOpenAt(role, now);
}

const Gang* Moment::OwnGuild() const {
    // The result can be null, so the methods below test it before they dereference it.
    return GangJoin::IsMember() ? GangJoin::Held() : nullptr;
}

bool Moment::GuildPays() const {
    return OwnGuild() && RewardWaits(*OwnGuild(), role);
}

bool Moment::GuildBossWaits() const {
    return OwnGuild() && MayFightBoss(*OwnGuild(), role, now).empty();
}

bool Moment::MayOpenGuildBoss() const {
    return OwnGuild() && OpeningRefusal(*OwnGuild(), role.id, now).empty();
}

bool Moment::MayGive() const {
    // Only the first donation step is tried, so this doesn't tell whether a later one is open.
    return OwnGuild() && MayDonateToday(role).empty() &&
           MayDonate(role, *OwnGuild(), DonationSteps().front().For(role)).empty();
}
