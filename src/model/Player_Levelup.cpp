/*
 * Gives a role what a newly reached level brings and tells the player about it. Levelup leads: it
 * renews the magic weapon, lets PayLevel hand out what belongs to that level, adds speed powder
 * and food, then shows a guide and saves. The steps share the member tip, where a later text
 * replaces an earlier one, so their order decides which message is seen. Gifts go into the bag of
 * Player::current, while levels and slots are read from the role itself.
 */
#include "engine/Lists.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/ActiveSkills.h"
#include "model/Gems.h"
#include "model/ItemNames.h"
#include "model/LoadConfig.h"
#include "model/Player.h"
#include "model/QualityColor.h"
#include "model/Sects.h"
#include "model/World.h"

// The rewards, gifts and guide messages that each level brings.

namespace {

constexpr int LevelReward = 97; // the source that the bag is given

// Both ends of the range count, so {25, 26} pays at 25 and again at 26.
struct LevelGift {
    int from, to;
    int count;
    const char* name;
};
// PayLevel goes through the whole table, so a level gets every entry that covers it: 25 brings
// three foods. Gaps are allowed; 119, 149 and 255 have no entry. A name must be one that GetItem
// finds, or nothing is given.
constexpr LevelGift LevelGifts[] = {
    {15, 15, 1, "面包"},           {15, 15, 1, "汉堡"},         {15, 15, 1, "炒面"},
    {20, 20, 1, "面包"},           {20, 20, 1, "汉堡"},         {20, 20, 1, "炒面"},
    {23, 23, 1, "5000元宝"},       {25, 25, 1, "牛排"},         {25, 25, 1, "烧鸡"},
    {25, 26, 1, "煎饼"},           {27, 27, 1, "汉堡"},         {28, 28, 1, "咖喱饭"},
    {29, 29, 1, "牛排"},           {31, 31, 1, "牛排"},         {32, 32, 2, "牛排"},
    {33, 33, 3, "牛排"},           {34, 34, 4, "牛排"},         {36, 36, 1, "防爆符"},
    {37, 37, 1, "卷轴·强化10"},    {38, 38, 1, "七级体力宝石"}, {39, 39, 1, IngotNote},
    {40, 40, 3, "蛋炒饭"},         {41, 41, 1, "卷轴·强化12"},  {42, 42, 2, IngotNote},
    {44, 44, 1, "青椒肉丝"},       {45, 45, 3, IngotNote},      {46, 46, 2, "青椒肉丝"},
    {48, 48, 3, "青椒肉丝"},       {50, 50, 4, "青椒肉丝"},     {55, 55, 5, "重铸石"},
    {58, 58, 4, IngotNote},        {63, 63, 1, "空冥石"},       {64, 64, 20, "绿松石"},
    {65, 65, 10000, Rubble},       {66, 66, 20000, Rubble},     {67, 67, 30000, Rubble},
    {68, 68, 40000, Rubble},       {71, 71, 1, "鱼香肉丝"},     {73, 73, 1, "鱼香肉丝"},
    {75, 75, 1, "鱼香肉丝"},       {77, 77, 1, "鱼香肉丝"},     {79, 79, 1, "鱼香肉丝"},
    {80, 80, 5, IngotNote},        {81, 81, 1, "鱼香肉丝"},     {83, 85, 1, "鱼香肉丝"},
    {86, 86, 1, "副本重置卡"},     {87, 88, 1, "极冰石胆"},     {90, 90, 300, "棉布3级"},
    {91, 94, 3, IngotNote},        {95, 95, 400, "棉布4级"},    {96, 99, 3, IngotNote},
    {100, 100, 500, "棉布5级"},    {101, 104, 5, IngotNote},    {105, 105, 3, "八级体力宝石"},
    {106, 109, 5, IngotNote},      {110, 110, 1, "门派转换令"}, {111, 114, 5, IngotNote},
    {115, 115, 1, "九级体力宝石"}, {116, 118, 5, IngotNote},    {120, 124, 6, IngotNote},
    {125, 125, 2, "九级体力宝石"}, {126, 126, 100000, Rubble},  {127, 127, 110000, Rubble},
    {128, 128, 120000, Rubble},    {129, 129, 130000, Rubble},  {130, 130, 140000, Rubble},
    {131, 131, 3, "九级体力宝石"}, {132, 136, 7, IngotNote},    {137, 137, 4, "九级体力宝石"},
    {138, 138, 150000, Rubble},    {139, 139, 160000, Rubble},  {140, 140, 170000, Rubble},
    {141, 141, 180000, Rubble},    {142, 142, 190000, Rubble},  {143, 143, 5, "九级体力宝石"},
    {144, 148, 9, IngotNote},      {150, 249, 20, IngotNote},   {250, 250, 1, "技能·驾轻就熟"},
    {251, 254, 20, IngotNote},     {256, 400, 50, IngotNote},
};

// The slots for which the village head gives equipment, by level.
constexpr std::pair<int, Equipment::Place> StarterSlots[] = {
    {1, Equipment::Ring}, {2, Equipment::Helmet},   {4, Equipment::Boots},  {5, Equipment::Amulet},
    {5, Equipment::Ring}, {6, Equipment::Trousers}, {8, Equipment::Armour}, {8, Equipment::Necklace}};

// Up to and including this VIP level the first gems are inlaid at level 30; from 14 on the step is
// skipped.
constexpr int HighestVipForFirstGems = 13;

// The text is shown at each of the levels listed. With onceARun it is shown only while t lacks the
// level's number.
struct Guide {
    std::vector<int> levels;
    const char* text;
    bool leftAligned = true, quickToolsOnTop = false, onceARun = false;
};
// NewPlayerTip stops at the first entry that lists the level, so a level should stand in one entry
// only; a second one would never be shown.
const Guide Guides[] = {
    {.levels = {2},
     .text = "<color=red>本游戏是挂机游戏，不需要一直在线打怪，首通之后都是扫荡，一键扫荡，等级达到60级后可以使用<"
             "color=green>神行散</color>，战斗速度提升100倍（这个道具每次节日都会免费发很多，用不完的）</color>",
     .quickToolsOnTop = true},
    {.levels = {12},
     .text = "<color=red>居然打败了那些怪物，干得漂亮！你一定就是村里的希望！接下来去那边的英雄墓园历练一下吧。</"
             "color>\n\n1.在正下方点击物品》<color=#1e90ff> 村里最好的衣服</color>》穿戴\n2.点击<color=#1e90ff> "
             "村里最好的项链</color>》穿戴\n3.点击历练》副本》英雄墓园》战斗"},
    {.levels = {23},
     .text = "<size=23><color=red>不错不错。。。之后我会通过礼包码不定期的给你支援。<color=#ee0099><size=35>"
             "\n记住，你不是一个人在战斗！</size></color></"
             "color>\n1.在屏幕中找到一个@"
             "符号的图标，点击艾特图标》公告》记录礼包码，然后点击返回》返回》头像》礼包兑换》输入刚刚的礼包码》确认兑"
             "换\n2.点击物品，使用元宝票，可在洞府》设置中开启自动兑换成元宝\n3."
             "点击物品》道具》常用的道具》右上角的星星可以收藏\n4.点击历练》副本》英雄墓园》战斗</size>",
     .quickToolsOnTop = true},
    {.levels = {28},
     .text = "<color=red>"
             "你的成长速度的确很惊人，但是，外面的世界对你来说还是很危险的，再去一躺英雄墓园吧，在最深处的地方会使你变"
             "得更加强大</color>\n1.点击历练》副本》英雄墓园》战斗"},
    {.levels = {30, 35, 40, 45},
     .text = "<color=red>少年，你骨骼轻奇，我想这些怪物对你来讲极其容易，哪怕，是一大批...</"
             "color>\n1.点击历练》关卡》45级东海渔村》扫荡》在输入框中输入1000-3000确保经验不会超过10000%就行\n2."
             "然后继续扫荡，精力不足时可以点物品吃烧鸡或者煎饼，其他的食物都不要动，最好上锁。精力恢复后继续扫45级关卡"
             "直到50级"},
    {.levels = {33, 36, 39},
     .text = "<color=red>注意经验上限，溢出可就不好了（初始经验上限为10000%）,超过100%"
             "之后，可以随便找个小怪打就可以升级了</color>"},
    {.levels = {32, 37, 43},
     .text = "<color=red>"
             "蛋炒饭、咖喱饭、青椒肉丝和鱼香肉丝这几样物品是稀世珍宝，请锁上它，被浪费掉会使村民们哭泣，后期自会有他们"
             "发挥能量的地方~</color>"},
    {.levels = {50},
     .text = "<color=red>恭喜你升到50级，刚刚扫荡了很久45关卡，应该有不少40+"
             "的装备了，但是只有戒指、护符、项链和武器，剩下的需要自己去打造或者其他途径获取。洞府已经开启，你前去打造"
             "一套40级的装备，我会送你一身5级宝石</"
             "color>\n1.点击物品，换上合适的装备\n2."
             "点击洞府》选择装备的等级、部位、和材料打造一套40级的装备，任意品质都可以。穿戴40级装备后，宝石的效果就会"
             "充分体现出来\n3.点击历练》副本》荒冢》战斗"},
    {.levels = {52, 54, 56},
     .text = "<color=red>点击艾特@图标可以加群，会有很多志同道合的小伙伴陪你一起修仙</color>",
     .leftAligned = false},
    {.levels = {59},
     .text = "<color=red>恭喜你升到59级，可以进行第一次转职</"
             "color>\n1.点击角色》活动》拯救萌新》59级》领取到一转丹\n2.点击洞府》奇遇》突破》如果经验够100%"
             "的话就可以继续升级了",
     .onceARun = true},
    {.levels = {60},
     .text = "<color=red>"
             "恭喜你升到60级，作为村长，我能教你的就这么多了，外面的世界很广大，或许会有重重威胁，但同样的，也有更多机"
             "遇，不过，不要害怕，请记住，我们，时刻与你同在。\n\n记得常回村看看！</color>",
     .onceARun = true},
    {.levels = {130},
     .text = "<color=red>"
             "恭喜你升到130级，帮派是一个很重要的地方，不过我知道你是异界人，穿越到这个新世界需要适应了7天才可以进入帮"
             "派。记得每天都要打帮派BOSS，为集体贡献自己的力量</color>",
     .leftAligned = false,
     .onceARun = true},
    {.levels = {150},
     .text = "<color=red>"
             "恭喜你升到150级，又可以参与公共BOSS活动了，每周二周六会在活动页面开放，周三和周日会按输出排名来发放奖励</"
             "color>",
     .leftAligned = false,
     .onceARun = true},
    {.levels = {255},
     .text = "<color=red>"
             "恭喜你升到255级，已经处于这个世界的巅峰，可以继续留在这个世界，也可以着手准备飞升，去到外域，去到更广阔的"
             "地方</color>",
     .leftAligned = false,
     .onceARun = true}};

bool IsOneOf(int level, std::initializer_list<int> levels) {
    return std::find(levels.begin(), levels.end(), level) != levels.end();
}

}

// Puts items into the bag, and returns whether it took them.
bool Player::Receive(const std::string& name, int count, int source) {
    // An unknown name gives a null item and counts as not received, just like a refusal by the
    // bag.
    std::shared_ptr<Item> item = GetItem(name, ByName);
    return item && Player::current->bag.AddItem(*item, true, count, source);
}

// Writes tip only when the items went in, so a failed gift leaves the earlier message standing.
// After several gifts tip names the last one received.
bool Player::AddLibraryProp(const std::string& name, int count) {
    if (!Receive(name, count, LevelReward))
        return false;
    tip = "获得升级奖励：" + GetQualityColor(*GetItem(name, ByName)) + "*" + numbers::Text(count);
    return true;
}

void Player::Levelup() {
    int reached = numbers::ToInt(level);
    // Emptied first, so that a message from an earlier level isn't shown again when this one has
    // nothing to tell.
    tip.clear();
    // The weapon's row depends on the level, so it is made anew; false leaves the other slots as
    // they are.
    BaseEquipmentInit(false);
    PayLevel(reached);
    // This stands outside PayLevel, so the powder also comes at a bottleneck, where PayLevel
    // returns early. Its message is shown directly and leaves tip alone.
    if (reached % 5 == 0 && Receive(SpeedPowder, 5, -1))
        Game().ShowRollTip(
            "得到" + GetQualityColor(*GetItem(SpeedPowder, ByName)) +
            "*5\nZorvane六周年，59级送筑基丹，89级送昊元丹，助力直升119级！\n每升5级送神行散*5，光速打怪，悠闲收菜");
    // Shown before the food is given, because AddLibraryProp writes tip as well and would replace
    // the message of the level.
    if (!tip.empty())
        Game().ShowRollTip(tip);

    // One dish for each level from 22 to 999, a bottleneck included: 80 still brings the first
    // kind, 81 the second, 151 the third.
    if (level >= 22 && level <= 80)
        AddLibraryProp("咖喱饭", 1);
    else if (level > 80 && level <= 150)
        AddLibraryProp("青椒肉丝", 1);
    else if (level > 150 && level <= 999)
        AddLibraryProp("鱼香肉丝", 1);

    NewPlayerTip();
    Game().UpdateTopUI(true, true);
    // Saving comes last, after the gifts and the mark that NewPlayerTip may add to t have changed
    // the role.
    Game().SaveGame(HasLevelToUpload(level - 1));
}

// Later steps overwrite tip on purpose of their order: at 65 the rubble from the table is
// received, but the message is the one about the secret realm. A new step that sets tip has to be
// placed with this in mind.
void Player::PayLevel(int reached) {
    // A bottleneck pays nothing from the steps below, so a table entry for such a level isn't
    // given here.
    if (IsBottleneck(reached)) {
        tip = "修炼已至瓶颈前往洞府可以突破";
        if (reached == maxLV)
            tip += std::string("\n") + NobodyWentFurther;
        return;
    }
    // These are the levels of StarterSlots. A level added there has to be added here too, or its
    // pieces are never made.
    if (IsOneOf(reached, {1, 2, 4, 5, 6, 8}))
        GiveStarterEquipment(reached);
    // Each of the four levels puts on a fresh mount of level 10 in place of the one worn.
    if (IsOneOf(reached, {13, 14, 16, 18})) {
        BaseMounts(10);
        tip = "战力足够就可以扫荡了哦\n不过只有25级以上的地图才可以进行扫荡";
    }
    // Hearts are numbered from 1, so HeartCount itself is included.
    if (reached == 15)
        for (int i = 1; i <= HeartCount; i++)
            HeartAt(i).use = true;
    if (reached == 30) {
        tip = "宝石镶嵌功能已经开启\n村长赠送给你一套五级宝石\n快点开洞府》修复》我的宝石查看吧";
        if (Vip() <= HighestVipForFirstGems)
            InlayFirstGems();
    }

    // Holds the result of the last matching entry only. That is enough for level 41, which has a
    // single entry, the scroll named in its message; a second entry for 41 would make the two
    // disagree.
    bool received = false;
    for (const LevelGift& reward : LevelGifts)
        if (reached >= reward.from && reached <= reward.to)
            received = AddLibraryProp(reward.name, reward.count);

    if (reached == 35)
        tip = "签到功能已经开启\n每天坚持签到可以获得额外奖励";
    if (reached == 41)
        tip = std::string("强化功能已经开启") + (received ? "\n获得【卷轴·强化12】一张" : "");
    if (reached == 65)
        tip = "秘境已经开放，快去挑战吧";
    // Comes after the gifts, so what EnterArt does finds them already handed out.
    if (Has(SectLevels, reached))
        EnterArt();
    if (reached == 10)
        BaseArmor(10);
}

// Each call also puts on a new hidden weapon of level 10. Levels 5 and 8 make two pieces each, but
// one found piece at most is worn here; the guide for level 12 tells the player to put on the
// clothes and the necklace.
void Player::GiveStarterEquipment(int reached) {
    constexpr int giftLevel = 260;
    BaseHiddenWeapon(10);
    tip = "获得新手装备";
    for (auto [level, slot] : StarterSlots)
        if (level == reached)
            Equipment::Customized(slot, giftLevel);
    if (auto gift = Player::current->bag.FindEquipment("村里"))
        Player::current->bag.Wear(gift);
}

// The level matches the fifth-level gems that the message at level 30 promises.
void Player::InlayFirstGems() {
    constexpr int level = 5;
    InlaySectGems(*this, level);
}

// Shows one guide at most. It runs after PayLevel whether or not that stopped at a bottleneck, so
// such levels can have guides too.
void Player::NewPlayerTip() {
    for (const Guide& guide : Guides) {
        auto found = std::find(guide.levels.begin(), guide.levels.end(), level);
        if (found == guide.levels.end())
            continue;
        std::string mark = numbers::Text(*found);
        // The marks stand in t without separators and are searched as plain text. After 59 and 60
        // it holds "5960", in which 96 would be found as well, so the number of a new onceARun
        // guide must not turn up inside the joined marks.
        if (guide.onceARun && Contains(t, mark))
            return;
        if (guide.onceARun)
            t += mark;
        Game().ShowGuide(guide.text, guide.leftAligned, guide.quickToolsOnTop);
        return;
    }
}
