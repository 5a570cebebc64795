#include "screens/NextStep.h"
#include "activities/Activitys.h"
#include "activities/Streak.h"
#include "battle/CardSweeps.h"
#include "battle/Stages.h"
#include "challenges/Gathering.h"
#include "engine/Component.h"
#include "engine/Strings.h"
#include "equipment/GemPresets.h"
#include "inventory/GiftPacks.h"
#include "model/ActiveSkills.h"
#include "model/Calendar.h"
#include "model/Gates.h"
#include "model/NumberFormat.h"
#include "model/World.h"
#include "partner/Standing.h"
#include "progression/MeridianSteps.h"
#include "progression/RealmHints.h"
#include "progression/Realms.h"
#include "screens/CityErrand.h"
#include "screens/Moment.h"
#include "screens/NextGoal.h"
#include "server/LoginRole.h"
#include "shop/Merchants.h"
#include "shop/Vip.h"
#include <algorithm>
#include <cmath>

namespace {
constexpr float SectLevel = 10;
constexpr double WorthATrip = 10000;                                     // ingots
constexpr float Graveyard = 12, GraveyardsEnd = 28, FishingVillage = 30; // where the village head sends him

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
