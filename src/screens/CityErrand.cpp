/*
 * Finds the first thing worth doing in the outer city and returns its line of advice. CityErrand
 * asks whether the role is admitted at all, then walks a table of checks from top to bottom and
 * stops at the first that holds, so the order of the rows is their priority. Some checks ignore
 * the role handed to them and look at the current player or at global state, so the role passed in
 * should be the current player.
 */
#include "screens/CityErrand.h"
#include "challenges/DreamRealms.h"
#include "challenges/Wishes.h"
#include "engine/Lists.h"
#include "equipment/Artifacts.h"
#include "equipment/DivineTiers.h"
#include "model/Gates.h"
#include "model/World.h"
#include "progression/Frames.h"
#include "progression/Infusions.h"
#include "progression/MaterialSlots.h"
#include "progression/Realms.h"
#include "screens/OutCity.h"
#include <algorithm>
#include <ranges>

namespace {
// Tries 0, 1, 2 and so on up to count - 1 and stops at the first success. A count of 0 gives
// false; a negative one isn't allowed by iota.
bool AnyBelow(int count, const auto& holds) {
    return std::ranges::any_of(std::views::iota(0, count), holds);
}

bool MayWorship(const Player& role) {
    return role.log->canClick && !Game().HallOfFame().empty();
}

// Only the server knows who has fought it today. Who hasn't worshipped yet has hardly been in the city.
bool CityBossWaits(const Player& role) {
    return role.level >= gates::ImmortalRealm && MayWorship(role);
}

// A realm counts when its best floor lies above the current one: best 12 and current 5 makes the
// errand due, 12 and 12 doesn't.
bool DreamsAreUnswept(const Player& role) {
    return role.mo->HJcount >= 1 && std::ranges::any_of(dreams::Realms, [&](const dreams::Realm& realm) {
               return dreams::BestFloor(role, realm) > dreams::CurrentFloor(role, realm);
           });
}

bool ADreamIsUntried(const Player& role) {
    return role.level >= gates::DreamRealms && std::ranges::any_of(dreams::Realms, [&](const dreams::Realm& realm) {
               return dreams::BestFloor(role, realm) == 0;
           });
}

bool TierCanRise(const Player&) {
    // The refusal has to be tested first: NextTier's result is dereferenced, so an empty refusal
    // must imply that there is a next tier.
    return std::ranges::any_of(WornMainPieces(), [](const Piece& piece) {
        return TierRefusal(*piece).empty() && CanPay(TierPrice(*NextTier(*piece)));
    });
}

bool ArtifactCanWake(const Player&) {
    return AnyBelow(std::ssize(Artifacts), [](int artifact) { return ActivationRefusal(artifact).empty(); });
}

bool MayInfuse(const Player& role) {
    return AnyBelow(infusions::Tiers, [&](int tier) { return infusions::CanInfuse(role, tier); });
}

// The track is a template argument, so that each instance is a plain function that fits
// Errand::due. A lambda capturing the track wouldn't convert to that pointer.
template <const slots::Track& track>
bool SlotCanOpen(const Player&) {
    Player& role = *Player::current;
    return AnyBelow(slots::Count(role, track), [&](int slot) {
        return !slots::Bought(role, track, slot) && role.bag.Count(track.material) >= slots::NeededFor(track, slot);
    });
}

bool FrameWaits(const Player& role) {
    return AnyBelow(frames::Count, [&](int place) {
        return frames::Earned(role, frames::First + place) && !frames::Unlocked(role, frames::First + place);
    });
}

// Only with balls that the next breakthrough doesn't ask for.
bool MayWish(const Player& role) {
    int sets = std::min(dragon::CompleteSets(role), dragon::WishesAtOnce(role));
    return role.level >= gates::Dragon && sets >= 1 &&
           std::ranges::none_of(realms::Needs(role), [=](const realms::Need& need) {
               // Suppose two sets would be spent and the breakthrough needs 5 of a ball. With 6
               // owned, 6 - 2 = 4 is too few and no wish is suggested; with 7 it is.
               return Has(dragon::Balls, need.name) && need.owned - sets < need.needed;
           });
}

struct Errand {
    bool (*due)(const Player&);
    const char* words;
};
// The day's first spell out the way into the city.
constexpr Errand Errands[] = {
    {DreamsAreUnswept, "幻境还没扫：外域》进入外城》幻境，扫完往上打"},
    {CityBossWaits, "每天一趟：外域》进入外城》名人堂和世界BOSS"},
    {MayWorship, "膜拜送宝珠：外域》进入外城》名人堂"},
    {TierCanRise, "材料够升一阶了：外城》锻造》神装进阶"},
    {ArtifactCanWake, "有一件神器可以激活：外城》神器"},
    {MayInfuse, "八件神装齐了，可以注灵：外城》注灵"},
    {SlotCanOpen<slots::Relics>, "碎片够再开一件：外城》圣器"},
    {SlotCanOpen<slots::Attire>, "碎片够再开一件：外城》圣装"},
    {SlotCanOpen<slots::WarSouls>, "炎火够再收服一个：外城》武魂"},
    {MayWish, "七颗龙珠齐了：外城》神龙》召唤神龙"},
    {ADreamIsUntried, "五座幻境都打一打，以后每天能扫：外城》幻境"},
    {FrameWaits, "解锁就加属性：外城》头像框，上下两卷都看看"},
};
}

std::string CityErrand(const Player& role) {
    if (!OutCity::Admits(role))
        return "";
    auto errand = std::ranges::find_if(Errands, [&](const Errand& one) { return one.due(role); });
    return errand == std::end(Errands) ? "" : errand->words;
}
