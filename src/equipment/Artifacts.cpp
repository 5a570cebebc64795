/*
 * Activates artifacts and strengthens them, paying with fragments and writing the outcome to the
 * current player's YY and sY. Both paths first collect a refusal text, where an empty one means go
 * ahead, then settle a trade, and change the role only once that trade has succeeded. Caps and
 * prices come from step tables, read by the VIP score and by the number of strengthenings done.
 */
#include "equipment/Artifacts.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "equipment/Price.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "model/World.h"
#include <algorithm>

// The position is the artifact's identity: it sets the order of activation and is what YY stores,
// so reordering the rows would change which artifacts a saved role has.
const std::array<Artifact, 10> Artifacts{{
    {"轩辕剑", "剑", "攻击+20%", 1800, 4'000'000},
    {"东皇钟", "钟", "防御+60%", 1900, 4'500'000},
    {"神农鼎", "鼎", "生命+40%", 2000, 5'000'000},
    {"盘古斧", "斧", "攻击+20%", 2100, 5'500'000},
    {"昊天塔", "塔", "防御+60%", 2200, 6'000'000},
    {"女娲石", "石", "生命+40%", 2300, 6'500'000},
    {"伏羲琴", "琴", "攻击+20%", 2400, 7'000'000},
    {"崆峒印", "印", "防御+60%", 2500, 8'000'000},
    {"炼妖壶", "壶", "生命+40%", 2600, 9'000'000},
    {"昆仑镜", "镜", "最终伤害翻倍", 2700, 10'000'000},
}};

namespace {
constexpr int Source = 12;
constexpr int GuardedArtifact = 8, LastArtifact = 9;
constexpr float GuardedLevel = 300, FirstStrengtheningLevel = 349;
constexpr int LeastPrice = 2000;
// When asked for more than 9.6 million of an item, the bag takes less, so a long run is paid in parts.
constexpr int RoundsPerTrade = 900;

struct Step {
    double above;
    int value;
};
// ValueAt takes the first step that is exceeded, so the steps must run from high to low. A score
// of 2.5 million gives a cap of 1000, but exactly 2 million still gives 500.
constexpr Step Caps[] = {{1e9, 990'000}, {3e7, 30'000}, {2e7, 20'000}, {3e6, 3000}, {2e6, 1000}, {1e6, 500}};
constexpr Step Prices[] = {{150'000, 10'000}, {100'000, 8000}, {50'000, 5000}};

int ValueAt(std::span<const Step> steps, double reached, int lowest) {
    auto step = std::ranges::find_if(steps, [&](const Step& one) { return reached > one.above; });
    return step == steps.end() ? lowest : step->value;
}

// The dashes on both sides delimit the number; with the first two artifacts active, YY holds
// -0--1-.
std::string Marker(int artifact) {
    return "-" + numbers::Text(artifact) + "-";
}

std::string ActivationRefusal(int artifact) {
    if (IsActive(artifact))
        return "已激活";
    // Stands before the free check, so a high VIP score doesn't lift the level requirement.
    if (artifact == GuardedArtifact && Player::current->level < GuardedLevel)
        return "一股神秘的力量阻止了你";
    // Returning here skips both the fragments and the order of activation.
    if (IsFree(artifact))
        return "";
    if (Held(ArtifactFragment) < Artifacts.at(artifact).fragments)
        return "条件未满足，详情请点击右上角的问号查看";
    return artifact > 0 && !IsActive(artifact - 1) ? "需要先激活上一个神器" : "";
}

std::string StrengtheningRefusal() {
    const Player& role = *Player::current;
    if (role.sY > StrengtheningCap())
        return "神器强化已经达到上限";
    if (!IsStrengtheningOpen())
        return std::string("激活") + Artifacts.back().name + "之后才可以强化\n需要2000个" +
               ColouredName(ArtifactFragment) + "，每强化一次攻击+10%";
    if (role.level < FirstStrengtheningLevel)
        return "你的实力不足以承受神器的力量";
    if (int price = StrengtheningPrice(role.sY); Held(ArtifactFragment) < price)
        return "需要" + numbers::Text(price) + "个" + ColouredName(ArtifactFragment) + "每强化一次攻击+10%";
    return "";
}

// Strengthens up to `rounds` times, as far as the fragments and the cap allow, in one trade. Returns how often.
int StrengthenAtOnce(int rounds) {
    int& done = Player::current->sY;
    double held = Held(ArtifactFragment), price = 0;
    int made = 0;
    // Adds up the price of each round separately, as it can rise on the way. With 5000 fragments
    // and none done, two rounds cost 4000 and a third would need 6000, so it stops at two.
    while (made < rounds && done + made <= StrengtheningCap() && price + StrengtheningPrice(done + made) <= held)
        price += StrengtheningPrice(done + made++);
    if (!Paying({{ArtifactFragment, price}}).Settle(Source))
        return 0;
    // Counted only after the trade has settled, so a failed payment leaves sY as it was.
    done += made;
    return made;
}

int Strengthen(int rounds) {
    if (Game().Refuses(StrengtheningRefusal()))
        return 0;
    int made = 0;
    // Ends when a part makes nothing: the rounds are used up, the cap or the fragments stop it, or
    // the trade fails. Even at the highest price of 10,000, a part of 900 rounds takes 9 million,
    // which stays below the bag's limit.
    while (int more = StrengthenAtOnce(std::min(rounds - made, RoundsPerTrade)))
        made += more;
    Game().UpdateTopUI(true, true);
    Game().SaveGame(true);
    return made;
}
}

bool IsActive(int artifact) {
    return Contains(Player::current->YY, Marker(artifact));
}

bool IsFree(int artifact) {
    return Player::current->Vipscore2() > Artifacts.at(artifact).freeAbove;
}

bool IsStrengtheningOpen() {
    return IsActive(LastArtifact);
}

bool GetArt(int artifact) {
    if (Game().Refuses(ActivationRefusal(artifact)))
        return false;
    if (!IsFree(artifact)) {
        Price price{{ArtifactFragment, static_cast<double>(Artifacts[artifact].fragments)}};
        if (!Paying(price).Settle(Source))
            return false;
        Game().ShowRollTip("失去物品" + Listed(price, ""));
    }
    // Follows the payment, so a failed trade leaves the artifact inactive.
    Player::current->YY += Marker(artifact);
    Game().UpdateTopUI(true, true);
    Game().SaveGame(true);
    Game().Stamp(SealKind::Success);
    Game().ShowTipALL(std::string("恭喜你！神器已经成功激活\n") + Artifacts[artifact].name);
    return true;
}

int StrengtheningCap() {
    return ValueAt(Caps, Player::current->Vipscore2(), 200);
}

int StrengtheningPrice(int done) {
    return ValueAt(Prices, done, LeastPrice);
}

int StrongArt() {
    if (Held(ArtifactFragment) < LeastPrice) {
        Game().ShowTip("数量不足");
        return 0;
    }
    // Read before sY rises, or the message could name the next price: the strengthening after
    // 50,000 others costs 2000, the one after it 5000.
    Price price{{ArtifactFragment, static_cast<double>(StrengtheningPrice(Player::current->sY))}};
    int made = Strengthen(1);
    if (made > 0)
        Game().ShowTipALL("强化成功！失去物品" + Listed(price, ""));
    return made;
}

int StrongOneKey() {
    if (Held(ArtifactFragment) <= LeastPrice) {
        Game().ShowTip("数量不足\n一键强化需要多于2000个" + ColouredName(ArtifactFragment));
        return 0;
    }
    // No strengthening costs less than LeastPrice, so this is an upper bound that StrengthenAtOnce
    // cuts down. With 20,000 fragments and a price of 5000, ten rounds are asked for and four are
    // made.
    int made = Strengthen(numbers::ToInt(Held(ArtifactFragment) / LeastPrice));
    if (made > 0)
        Game().ShowTip("强化成功，共 " + numbers::Text(made) + " 次");
    return made;
}
