/*
 * Derives the role's fighting values from pieces, gems, points, suits, guild, hearts, pets and
 * partner. CalculateBaseAttribute clears the sums and runs the steps: worn pieces bring points and
 * values, SumPoints spreads the common points, ConvertPointsToBaseValues weighs them for the sect,
 * SumUp joins the parts, and the later steps mostly multiply. The steps share the role's fields,
 * and some assign where others add, so their order is part of the result. GetCE rates the finished
 * values.
 */
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/BeastBands.h"
#include "model/GangBonus.h"
#include "model/LoadConfig.h"
#include "model/Nobility.h"
#include "model/Player.h"
#include "model/World.h"
#include <cmath>

// The attribute pass. The fight and every panel read what it leaves in the role. All of it is float arithmetic in a
// fixed order, since the last digit decides whole numbers that players compare.

namespace {

constexpr float LowestLevelForGems = 30; // gems in pieces of lower levels don't count
constexpr float MostReduction = 0.95f;
constexpr float ChanceUnits = 100000;

struct SectFactors {
    float attack = 1, defence = 1, hp = 1, hitrate = 1, dodge = 1, crit = 1;
};
// ApplyRebirth picks the row by the number of `art`, so the rows must keep the order of that
// enumeration. Values left out of a row are 1.
constexpr SectFactors Sects[] = {
    {.hitrate = 1.05f, .crit = 1.05f},
    {.attack = 1.07f, .defence = 1.07f, .hp = 1.07f},
    {.attack = 1.07f, .crit = 1.05f},
    {.defence = 1.105f, .hp = 1.105f},
    {.hitrate = 1.04f, .dodge = 1.04f, .crit = 1.035f},
    {1.02f, 1.02f, 1.02f, 1.02f, 1.02f, 1.02f},
};

// The sponsor level is the index in all four tables. Entry 0 serves a role without a level, and
// also one whose level is outside the table.
constexpr float SponsorAttack[] = {0, 0.02f, 0.04f, 0.06f, 0.1f, 0.2f};
constexpr float SponsorFactor[] = {1, 1.02f, 1.04f, 1.06f, 1.1f, 1.2f};
constexpr float SponsorStones[] = {0, 0.1f, 0.2f, 0.3f, 0.5f, 1};
constexpr float SponsorMB[] = {1, 1.2f, 1.3f, 1.5f, 2, 3};

template <std::size_t N>
float OfSponsor(const float (&table)[N], int level) {
    return table[level >= 1 && level < static_cast<int>(N) ? level : 0];
}

// The factor of the tiger year's keepsakes. The highest grade held counts.
float TigerYearFactor(const MMOrpg& mo) {
    return mo.HN3 >= 1 ? 1.06f : mo.HN2 >= 1 ? 1.03f : mo.HN1 >= 1 ? 1.01f : 1;
}

float RabbitYearFactor(const MMOrpg& mo) {
    constexpr float factors[] = {1.1f, 1.15f, 1.2f, 1.25f, 1.3f, 1.37f, 1.45f};
    const int held[] = {mo.TN1, mo.TN2, mo.TN3, mo.TN4, mo.TN5, mo.TN6, mo.TN7};
    // Grades don't add up: with the first and third held, the search from the top stops at 1.2.
    for (int grade = 6; grade >= 0; grade--)
        if (held[grade] >= 1)
            return factors[grade];
    return 1;
}

float WithFilledSlots(float factor, const auto& slots, float share) {
    for (int slot : slots)
        if (slot == XianJieAtt::Filled)
            factor += share;
    return factor;
}

}

float BasePlayer::GetVIPATT() const {
    return OfSponsor(SponsorAttack, xo->vip);
}

float BasePlayer::GetVIPLingshi() const {
    return OfSponsor(SponsorStones, xo->vip);
}

float BasePlayer::GetVIPMB() const {
    return OfSponsor(SponsorMB, xo->vip);
}

float BasePlayer::GetHolyAtt() const {
    return WithFilledSlots(1, xo->holyatt2, 0.02f) + 0.02f * xo->szqh;
}

float BasePlayer::GetSacraments() const {
    return WithFilledSlots(1, xo->sacraments2, 0.02f) + 0.02f * xo->sqqh;
}

// UpdatePetAtt works this into `petinfo.att`, and the attribute pass reads only that stored share.
// After a slot is filled, UpdatePetAtt has to run before the pass.
float BasePlayer::GetPetHelp() const {
    return WithFilledSlots(1, xo->petHelp, 0.08f);
}

float BasePlayer::GetFireInfinite() const {
    return WithFilledSlots(1, xo->fireInfinite, 0.05f);
}

// A share without the leading 1, since ApplyLateFactors adds it to the sponsor's factor: two
// infusions give 0.06.
float BasePlayer::GetSzZhuling() const {
    float share = 0;
    for (bool infused : xo->szZhuLing)
        if (infused)
            share += 0.03f;
    return share;
}

// Finds the gem's kind by a part of its name and adds `hole1`, raised by the ninth heart, to the
// field which that kind points at. The first match wins, and an unknown name adds nothing.
void BasePlayer::AddGems(const Item& gem) {
    struct Kind {
        const char* name;
        float BaseItem::*value;
    };
    static constexpr Kind kinds[] = {
        {"生命宝石", &BaseItem::maxHp2},      {"体力宝石", &BaseItem::healthPoint},  {"身法宝石", &BaseItem::bodyPoint},
        {"力量宝石", &BaseItem::strongPoint}, {"耐力宝石", &BaseItem::staminaPoint}, {"攻击宝石", &BaseItem::attack2},
        {"防御宝石", &BaseItem::defence2},    {"命中宝石", &BaseItem::hitRate},      {"暴击宝石", &BaseItem::crit},
        {"闪避宝石", &BaseItem::dodge},
    };
    float factor = 1;
    if (heart9.use) {
        constexpr float steeperFrom = 350;
        // The share is 0.01 below level 350 and 0.01 + 1 * 0.0004 = 0.0104 at it. With the ninth
        // heart at 10 that makes a factor of 1.104.
        float share = level < steeperFrom ? 0.01f : 0.01f + (level - 349) * 0.0004f;
        factor = 1 + share * heart9.CurrentLevel();
    }
    for (const Kind& kind : kinds)
        if (Contains(gem.nickName, kind.name)) {
            this->*kind.value += factor * gem.hole1;
            return;
        }
}

// The more VIP score, the less a point of it is worth.
float BasePlayer::CalALLpoint() const {
    float score = numbers::ToFloat(Vipscore2());
    // Ends at the highest number of whole millions, 99 at most, that the score exceeds: 2,500,000
    // gives 2, but exactly 2,000,000 gives 1 and keeps the full share.
    int millions = 99;
    while (millions >= 2 && score <= millions * 1'000'000.f)
        millions--;
    // The lower share applies to the whole score, not just to the part above a step. A score of
    // 2,500,000 at 4.95e-5 makes 123.75, times Sky3().
    double share = millions < 2    ? 5e-5
                   : millions < 40 ? 4.95e-5 - (millions - 2) * 5e-7
                   : millions < 49 ? 3.05e-5 - (millions - 40) * 3e-7
                   : millions < 59 ? 2.78e-5 - (millions - 49) * 2e-7
                                   : 2.58e-5 - (millions - 59) * 1e-7;
    return static_cast<float>(share) * score * static_cast<float>(Sky3());
}

void BasePlayer::GetCE() {
    constexpr float limit = 7e20f;
    constexpr double scoreThatIsLimited = 489'419'764;
    ce2 = 2.22f * healthPoint + 0.05f * maxHp2 + 5 * bodyPoint + 2.22f * strongPoint + 2.22f * staminaPoint +
          0.27f * attack2 + 0.27f * defence2 + 0.25f * hitRate + 33.33f * crit + 0.74f * dodge;
    // `ce2` keeps the full sum; `ce` is cut only if the VIP score is above its threshold too.
    ce = ce2 > limit && Vipscore2() > scoreThatIsLimited ? limit : ce2;
}

void Player::CalculateBaseAttribute() {
    World& world = Game();
    const GangBonus* gang = world.Gang();
    // The dashes keep id 12 from matching inside 123.
    const bool inHallOfFame = Contains(world.HallOfFame(), "-" + id + "-");

    // The steps below add to these fields, so without the reset each pass would stack on the one
    // before.
    attack2 = hitRate = crit = critRisistance = defence2 = maxHp2 = dodge = 0;
    strongPoint = healthPoint = staminaPoint = bodyPoint = allPoint = 0;
    hpAbsorb = 0;
    critTime = 1.5f;

    SumWornPieces();
    SumSuitBonuses();
    SumPoints(gang, inHallOfFame);
    // Stands after the spreading of common points and before the conversion, so that the extra
    // health counts in `baseHp`.
    if (outfield)
        healthPoint += 0.25f * strongPoint;
    ConvertPointsToBaseValues();
    SumUp(pc);

    // Assigns `finalHit`, `speExp`, `speGold` and `reduceHit` anew, so the changes to them have to
    // follow it.
    ApplyGuild(gang);
    if (Contains(YY, "-9-"))
        finalHit *= 2;
    if (world.TestVersion()) {
        speExp += 1;
        speGold += 1;
    }
    reduceHit = std::min(reduceHit, MostReduction);

    ApplyRebirth();
    // A fixed amount: the rebirth factors before it don't raise it, but the factors after it do.
    AddBeastEssence();
    attack2 *= 1 + 0.01f * GetP() * GetSacraments();
    // The official rank's bonus and the pet level's factor add up before they multiply: 0.1 and
    // level 50 give 0.1 + 1.1 = 1.2.
    attack2 *= JobBonus(pc) + (1 + 0.002f * mo->petinfo.petLV);
    CalculateEnergy();
    ApplyLateFactors(inHallOfFame);

    // Each pass fills the role's life up.
    hp = maxHp2;
    GetCE();
    world.UpdateTopUI(false, false);
    world.UpdatePlayerInformation(false);
}

// Applies the factors of pets, body refining, ranks, the immortal realm's slots, the membership, infusions, keepsakes,
// the hall of fame and the partner's job, each on top of the one before.
void Player::ApplyLateFactors(bool inHallOfFame) {
    // Needs the body refining lines that MendStored restores. A pet share of 0.5 and a first line
    // at 100 give 1 + 0.5 + 0.3 = 1.8.
    attack2 *= mo->petinfo.att + 1 + 0.003f * mo->LT[0].lv;
    maxHp2 *= mo->petinfo.att + 1 + 0.005f * mo->LT[2].lv;

    float noble = 1;
    nobility::GetNobilityATT(*xo, noble);
    float attire = GetHolyAtt();
    attack2 *= noble;
    defence2 *= attire * noble;
    maxHp2 *= attire * noble;

    // The sponsor's factor and the infusions are added into one factor, 1.1 and 0.06 to 1.16; the
    // four factors then multiply one another.
    for (float factor : {GetFireInfinite(), OfSponsor(SponsorFactor, xo->vip) + GetSzZhuling(), TigerYearFactor(*mo),
                         RabbitYearFactor(*mo)}) {
        attack2 *= factor;
        defence2 *= factor;
        maxHp2 *= factor;
    }
    if (inHallOfFame)
        attack2 *= 1.1f;
    // Grade 20 gives 0.6, so attack times 1.6; for 龙语者 it is 0.966, so times 1.966.
    float tiers = 0.03f * pc.jobQuality;
    attack2 *= 1 + (pc.jobs == "龙语者" ? tiers * 1.61f : tiers);
}

// Works out what the attribute points are worth to the role's sect, with the role's essences and hearts.
void Player::ConvertPointsToBaseValues() {
    const ArtGrowth& growth = LoadConfig::instance->Growth(art);
    // Below the seventh rebirth, origin points of 1, a strength essence of 5 and the fourth heart
    // at 20 make a point of strength worth 2.5 * 1.2 = 3 times the sect's growth.
    float o = rb >= Rebirth::Seven ? Originpoint() * 1.61f : Originpoint();
    baseAttack =
        strongPoint * ((o + 0.1f * StrongOrigin() + 1) * ((1 + 0.01f * heart4.CurrentLevel()) * growth.attack));
    baseHp = healthPoint * ((o + 0.1f * HeathOrigin() + 1) * ((1 + 0.01f * heart6.CurrentLevel()) * growth.hp));
    baseDefence =
        staminaPoint * ((o + 0.1f * EnduranceOrigin() + 1) * ((1 + 0.01f * heart5.CurrentLevel()) * growth.defence));
    float k = o + 0.1f * BodyOrigin() + 1;
    baseHitrate = k * growth.hitrate * bodyPoint;
    baseDodge = k * growth.dodge * bodyPoint;
    baseCrit = k * growth.crit * bodyPoint;
    baseCritRisistance = k * growth.critRisistance * bodyPoint;
}

// Sums up the fighting values, which until then hold only what the gems added.
void Player::SumUp(const PlayerCopy& partner) {
    auto artifacts = [this](float share, std::initializer_list<const char*> marks) {
        float sum = 0;
        for (const char* mark : marks)
            if (Contains(YY, mark))
                sum += share;
        return sum;
    };
    float a = artifacts(0.2f, {"-0-", "-3-", "-6-"});
    float b = artifacts(0.6f, {"-1-", "-4-", "-7-"});
    float c = artifacts(0.4f, {"-2-", "-5-", "-8-"});
    a += 0.1f * sY;

    // The partner's attack counts a hundredfold and inside the brackets, so the shares of suits
    // and marks raise it as well.
    attack2 = (1 + a) * ((attack2 + 100 * partner.attack + (eAttack + baseAttack)) * (1 + suitAttack));
    defence2 = (1 + b) * ((defence2 + 100 * partner.defence + (eDefence + baseDefence)) * (1 + suitDefence));
    dodge += eDodge + baseDodge;
    hitRate += eHitrate + baseHitrate;
    maxHp2 = (1 + c) * (maxHp2 + 100 * partner.maxHp + (eHp + baseHp));
    crit += eCrit + baseCrit;
    critRisistance += eCritRisistance + baseCritRisistance;
}

void Player::ApplyRebirth() {
    if (rb >= Rebirth::Five)
        maxHp2 *= 1.2f;
    if (rb < Rebirth::One || art == Art::NONE)
        return;
    const SectFactors& sect = Sects[static_cast<int>(art)];
    defence2 *= sect.defence;
    maxHp2 *= sect.hp;
    dodge *= sect.dodge;
    attack2 *= sect.attack;
    hitRate *= sect.hitrate;
    crit *= sect.crit;
}

void Player::AddBeastEssence() {
    auto essence = Player::current->bag.FindItem("神兽精华");
    if (!essence)
        return;
    BeastBand gift = BeastGift(level, numbers::ToFloat(essence->Count()));
    attack2 += gift.attack;
    defence2 += gift.defence;
    maxHp2 += gift.hp;
}

void Player::SumWornPieces() {
    eAttack = eDefence = eDodge = eHitrate = eHp = eCrit = eCritRisistance = 0;
    // Slots before Fashion set the lowest blessing and the later ones use it, so the loop must go
    // upward. With blessings of 3, 5 and 4, a fashion piece gets GetAdder(3); with a 0 among them
    // it keeps its own.
    int lowestBlessing = 255;
    for (int slot = 0; slot < static_cast<int>(equipmentlist.size()); slot++) {
        const Equipment* piece = equipmentlist[slot].get();
        if (!piece || piece->id.empty() || !piece->use)
            continue;

        float blessing = piece->GetOrgan();
        if (slot < Equipment::Fashion)
            lowestBlessing = std::min(lowestBlessing, piece->Organ());
        else if (lowestBlessing >= 1)
            blessing = Equipment::GetAdder(lowestBlessing);
        float g = 1 + blessing;
        // The blessing raises points only; the values below come without it.
        strongPoint += g * piece->strongPoint;
        healthPoint += g * piece->healthPoint;
        staminaPoint += g * piece->staminaPoint;
        bodyPoint += g * piece->bodyPoint;
        allPoint += g * piece->allPoint;

        // The heart strengthens the enhancement, not the piece's own attack: at level 40 only
        // IntensifyAttack() grows, by a fifth.
        eAttack += piece->attack2 + piece->IntensifyAttack() * (1 + 0.005f * heart1.CurrentLevel());
        eDefence += piece->defence2 + piece->IntensifyDefence() * (1 + 0.01f * heart2.CurrentLevel());
        eDodge += piece->IntensifyDodge() + piece->dodge;
        eHitrate += piece->IntensifyHitrate() + piece->hitRate;
        eHp += piece->maxHp2 + piece->intensifyHp * (1 + 0.005f * heart3.CurrentLevel());
        eCrit += piece->crit + piece->intensifyCrit;
        eCritRisistance += piece->critRisistance;
        critTime += piece->critTime;

        if (piece->level >= LowestLevelForGems)
            for (const Item& gem : HoleList(slot))
                if (gem.use)
                    AddGems(gem);
    }
}

void Player::SumPoints(const GangBonus* gang, bool inHallOfFame) {
    if (rb >= Rebirth::Two)
        allPoint += 384;
    // The leading 1 and the 30 taken off below cancel out, so each '+' in the list brings 30
    // points.
    float portraits = 1 + std::count(log->iconlist.begin(), log->iconlist.end(), '+');
    float frames = log->sidelist.size();
    allPoint += suitAllpoint + 10 * AnswerScore2 + (30 * portraits - 30) + 10000 * frames;
    if (rb >= Rebirth::Six)
        allPoint += 28888;
    // A single piece gives nothing; two give 6.
    if (auto jade = Player::current->bag.FindItem("古兰玉"); jade && jade->Count() > 1)
        allPoint += 3 * numbers::ToFloat(jade->Count());
    allPoint += 100 * static_cast<float>(Sky3());

    if (gang) {
        if (!gang->master)
            allPoint *= gang->post;
        // The hall of fame counts here only in a guild: a master in it has 1.1 + 0.5 = 1.6,
        // another member the factor of the post times 1.5.
        allPoint *= (gang->master ? 1.1f : 1) + (inHallOfFame ? 0.5f : 0);
    }
    // Added after the guild's factors, so they don't raise it, but the keepsake's factor does.
    allPoint += CalALLpoint();
    allPoint *= TigerYearFactor(*mo);

    strongPoint += allPoint;
    healthPoint += allPoint;
    staminaPoint += allPoint;
    bodyPoint += allPoint;
}

// Applies the guild's buildings, and the bonuses that suits give with or without a guild.
void Player::ApplyGuild(const GangBonus* gang) {
    static const GangBuild nothing = [] {
        GangBuild build;
        build.Attack = build.Defence = build.HP = build.Money = build.Hitrate = build.Dodge = build.Crit = build.EXP =
            build.Reduce = build.CritValue = build.FinalValue = build.NoDie = build.GreenFire = build.BattleCry = 0;
        return build;
    }();
    const GangBuild build = gang ? gang->gangBuild.Bounded() : nothing;
    gangnickname = gang ? gang->gangNickname : "无";

    attack2 *= 1 + 0.05f * build.Attack;
    defence2 *= 1 + 0.05f * build.Defence;
    maxHp2 *= 1 + 0.05f * build.HP;
    float v = gang ? 0.03f * Vip() : 0;
    // VIP counts here only in a guild: VIP 5 and an EXP level of 2 give 0.15 + 1.3 = 1.45.
    speExp = v + (1 + 0.15f * build.EXP);
    speGold = v + (1 + 0.25f * build.Money);
    // These three are in units of 1/100000: a suit share of 0.02 and a building level of 3 give
    // 5000. Dodge is held negative.
    speHitrate = (suitRate + 0.01f * build.Hitrate) * ChanceUnits;
    speDodge = (suitDodge + 0.01f * build.Dodge) * -ChanceUnits;
    speCrit = (suitCrit + 0.01f * build.Crit) * ChanceUnits;
    // Added, not assigned, since it already holds the base of 1.5 and what the pieces gave.
    critTime += suitCritTime + 0.1f * build.CritValue;
    reduceHit = suitReduce + std::min(heart7.CurrentLevel(), 350.f) * 0.002f + 0.015f * build.Reduce;
    finalHit = (suitFinal + 1) + (0.05f * build.FinalValue + 0.005f * heart8.CurrentLevel());
    speBattleCry = build.BattleCry;
    speNoDie = build.NoDie;
    speGreenFire = build.GreenFire;
}

float Player::JobBonus(const PlayerCopy& partner) {
    constexpr std::size_t bonus = 2;
    const auto& jobs = LoadConfig::instance->joblist;
    if (partner.joblv < 0 || partner.joblv >= static_cast<int>(jobs.size()) || jobs[partner.joblv].size() <= bonus)
        return 0;
    return numbers::ToFloat(numbers::Parse(jobs[partner.joblv][bonus]));
}

// Works out the energy cap and gain from the hearts. The ninth doesn't count.
void Player::CalculateEnergy() {
    float hearts = 0;
    for (int i = 1; i <= 8; i++)
        hearts += HeartAt(i).CurrentLevel();
    // Hearts of 100 levels in all give 30084 + 86400.23 = 116484.23, unless `eMax` from Cmax is
    // lower, and a gain of about 1.596.
    SetMaxenergy(std::min(hearts * 300.84f + 86400.23f, static_cast<float>(eMax)));
    SetExcessenergy(1 + hearts * 0.005960784f);
}
