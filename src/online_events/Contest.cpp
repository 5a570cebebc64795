/*
 * Runs a daily contest between two camps, from sign-up through battle to reward and display.
 * SignFengYun2 adds the role to the shared list, and NoteCamp copies its camp into the role's own
 * log. Once IsBattleDue holds, Battle plays out all duels at once, writes the log, the winner and
 * the top three, and empties the list. From then on the log is the only proof of having taken
 * part, so Claim and ReportOf search it for the role's name. The wording of the log is therefore
 * part of the logic and not just text.
 */
#include "online_events/Contest.h"
#include "engine/Numbers.h"
#include "engine/Random.h"
#include "engine/RecordCode.h"
#include "engine/Strings.h"
#include "model/Calendar.h"
#include "model/Currency.h"
#include "shell/Standings.h"
#include <cmath>

namespace contest {

RECORD_CODE(FengYunPlayer)
RECORD_CODE(FengYun)

namespace {

using Entrants = std::vector<FengYunPlayer>;

double Power(double power) {
    // Keeps a power whole, at least 1 and within the range of a float: 1234.9 becomes 1234, and
    // 0.4 or a NaN becomes 1.
    return power >= 1 ? std::trunc(std::min<double>(power, std::numeric_limits<float>::max())) : 1;
}

Entrants Members(const FengYun& pb, int camp) {
    // A copy in sign-up order, which is also the order in which a camp sends its fighters.
    Entrants members = pb.player;
    std::erase_if(members, [camp](const FengYunPlayer& entrant) { return entrant.sign != camp; });
    return members;
}

double Total(const Entrants& entrants) {
    double total = 0;
    for (const FengYunPlayer& entrant : entrants)
        total += Power(entrant.ce);
    return total;
}

// Whether a line of the battle's log names the role. Only these lines still tell who fought.
bool Mentions(const std::string& line, const Entrant& me) {
    std::string nick = Untagged(me.role.nickName);
    // An empty name is contained in every line, so without this test a nameless role would count
    // as a fighter.
    return !nick.empty() && Contains(line, nick);
}

std::string Coloured(const std::string& nick, int camp) {
    return (camp == Yun ? "<color=#0B99B4>" : "<color=orange>") + Untagged(nick) + "</color>";
}

// How a line of the battle's log names the loser.
std::string Fallen(const std::string& nick, int camp) {
    // FoughtFor searches stored logs for exactly this text. A winner's name in the same line lacks
    // the camp and "的 " in front, so it is not mistaken for a fallen one.
    return CampName(camp) + "的 " + Coloured(nick, camp);
}

// The camp that the role fought for: `ff.sign`, until the role signs up again and that becomes the camp of the next
// battle. Only then does the log decide, which names the fallen: another player may have the same name.
int FoughtFor(const FengYun& pb, const Entrant& me) {
    // Battle empties the list, so a role that has not signed up again has no camp there and
    // `ff.sign` still holds the one it fought for.
    if (!CampOf(pb, me))
        return me.role.log->ff.sign;
    int beaten = pb.win == Yun ? Zha : Yun;
    auto tells = [&](const std::string& line) { return Contains(line, Fallen(me.role.nickName, beaten)); };
    // The beaten camp fights until its queue is empty, so each of its members has a line as
    // fallen. A role without one was on the winning side.
    return std::ranges::any_of(pb.log, tells) ? beaten : pb.win;
}

std::string Edition(int number) {
    return "第 " + numbers::Text(number) + " 届<color=red>风云争霸</color>";
}

std::string CampLine(const FengYun& pb, int camp) {
    Entrants members = Members(pb, camp);
    // An empty camp has no strongest member, and the maximum taken below may not be dereferenced
    // for it.
    if (members.empty())
        return CampName(camp) + "还没有人报名";
    const FengYunPlayer& head = *std::ranges::max_element(members, {}, &FengYunPlayer::ce);
    return CampName(camp) + (camp == Yun ? "宗主" : "帮主") + "<color=red>" + Untagged(head.nick) + "</color>带领" +
           std::to_string(members.size()) + "人 共" + PowerText(Total(members)) + "战力进入了战场";
}

// One camp during the battle.
struct Side {
    // The queue is a copy, so powers and kills can change during the battle without touching the
    // sign-up list.
    Side(const FengYun& pb, int camp) : camp(camp), queue(Members(pb, camp)) {
        for (FengYunPlayer& entrant : queue) {
            entrant.ce = Power(entrant.ce);
            entrant.kill = 0;
        }
    }

    bool IsExhausted() const { return next == queue.size(); }
    FengYunPlayer& Fighter() { return queue[next]; }
    void SendNext() {
        // Luck is applied once, as a fighter enters: with luck 1.05 a power of 1000 becomes about
        // 1050. Those already fighting do not gain from later sacrifices.
        if (++next < queue.size())
            Fighter().ce = Power(luck * static_cast<float>(Fighter().ce));
    }

    int camp;
    Entrants queue;
    std::size_t next = 0;
    float luck = 1; // grows with each sacrifice, and strengthens those who enter later
};

// Works out what the loser's fall does, and returns the words that follow his name.
std::string Fall(Side& losers, Side& winners) {
    // Both references are to the current fighters, so this has to run before SendNext moves the
    // losing side on.
    FengYunPlayer &loser = losers.Fighter(), &winner = winners.Fighter();
    std::string victor = Untagged(winner.nick);
    winner.kill++;
    // A hopeless loser, 300 against 100, adds 0.01 to his camp's luck. The first such sacrifice
    // makes it 1.01 and is told as Lv.2.
    if (winner.ce >= 3 * loser.ce) {
        losers.luck += 0.01F;
        float percent = losers.luck * 100;
        return " 在被 <color=black>" + victor +
               "</color> 击败时献祭了自己的全部，触发本帮<color=#B5000B>血色气运</color>Lv." +
               numbers::WholeText(percent - 99);
    }
    // Between two and three times as strong, the winner is worn down: 250 against 100 fights on
    // with 150. Below twice the loser's power he keeps all of his.
    if (winner.ce >= 2 * loser.ce) {
        winner.ce -= loser.ce;
        return " 自知不敌对手，使出<color=green>舍命一击</color>对" + Coloured(winner.nick, winners.camp) + "造成" +
               PowerText(loser.ce) + "伤害";
    }
    return " 被 <color=red>" + victor + "</color> 秒杀";
}

void Crown(FengYun& pb, const Side& zha, const Side& yun) {
    Entrants all = zha.queue;
    all.insert(all.end(), yun.queue.begin(), yun.queue.end());
    // A stable sort leaves equal kills in queue order, with Zha's fighters ahead of Yun's.
    std::ranges::stable_sort(all, std::greater(), &FengYunPlayer::kill);
    // With fewer than three fighters this fills up with default entrants, which is why Claim also
    // asks IsInACamp.
    all.resize(3);
    pb.first = all[0];
    pb.second = all[1];
    pb.third = all[2];
}

}

std::string CampName(int camp) {
    return camp == Yun ? "云岚宗" : "炸天帮";
}

std::string PowerText(double power) {
    constexpr std::pair<double, const char*> Units[] = {{1e24, "秭"}, {1e20, "垓"}, {1e16, "京"},
                                                        {1e12, "兆"}, {1e8, "亿"},  {1e4, "万"}};
    // The largest unit comes first and must be exceeded: 12345 becomes "1.23万", while exactly
    // 10000 stays in digits.
    for (auto [unit, name] : Units)
        if (std::abs(power) > unit)
            return numbers::Fixed(power / unit, 2) + name;
    return numbers::Fixed(power, 0);
}

std::string Maintenance(const FengYun& pb, const Entrant&) {
    // `erro` is true while the contest is open, the reverse of what the name suggests.
    return pb.erro ? "" : InMaintenanceBriefly;
}

// ---- signing up

int CampOf(const FengYun& pb, const Entrant& me) {
    auto own = std::ranges::find_if(pb.player,
                                    [&](const auto& entrant) { return entrant.id == me.id && entrant.IsInACamp(); });
    return own == pb.player.end() ? 0 : own->sign;
}

std::string SignRefusal(const FengYun& pb, const Entrant& me) {
    if (!pb.erro)
        return Maintenance(pb, me);
    int camp = CampOf(pb, me);
    return camp ? "你已是 " + CampName(camp) + " 的一员" : "";
}

int ChooseCamp(double yunPower, double zhaPower) {
    auto [weaker, stronger] = std::minmax(yunPower, zhaPower);
    // A lead of a fifth of the weaker camp's power sends the newcomer to the weaker side. 120
    // against 100 does so, 119 against 100 is left to chance, and so are two empty camps.
    if (stronger > weaker && (stronger - weaker) * 5 >= weaker)
        return yunPower < zhaPower ? Yun : Zha;
    return Random::Whole(Yun, Zha);
}

void SignFengYun2(FengYun& pb, const Entrant& me) {
    // After six on an evening without entrants there is no battle any more, so this sign-up is for tomorrow's.
    if (me.now.HourOfDay() >= ContestHour && !IsBattleDue(pb, me))
        pb.reset = true;
    FengYunPlayer own;
    own.lv = numbers::ToInt(me.role.level);
    own.id = me.id;
    own.ce = Power(me.role.ce2);
    own.nick = me.role.nickName;
    own.server = me.area;
    // The role is not in the list yet, so its own power does not weigh in the choice.
    own.sign = ChooseCamp(Total(Members(pb, Yun)), Total(Members(pb, Zha)));
    own.icon = numbers::Text(me.role.iconpath);
    pb.player.push_back(std::move(own));
}

bool NoteCamp(const FengYun& pb, const Entrant& me) {
    FengYunLocalPlayer& ff = me.role.log->ff;
    int camp = CampOf(pb, me);
    // True only when the noted camp changes. Without a sign-up the old value stays, which
    // FoughtFor relies on after a battle.
    return camp && std::exchange(ff.sign, camp) != camp;
}

// ---- the battle

bool IsBattleDue(const FengYun& pb, const Entrant& me) {
    return me.now.HourOfDay() >= ContestHour && !pb.reset && std::ranges::any_of(pb.player, &FengYunPlayer::IsInACamp);
}

std::string UmpireRefusal(const Entrant& me) {
    if (!LevelAtLeast(me, 190).met)
        return "190级开放诸神黄昏BOSS";
    // Levels 190 to 399 need 11 sign-ins, and from 400 on none are asked for.
    return !LevelAtLeast(me, 400).met && me.role.log->signlist.size() < 11 ? "签到11天可以参与" : "";
}

void Battle(FengYun& pb) {
    Side yun(pb, Yun), zha(pb, Zha);
    pb.log.clear();
    while (!yun.IsExhausted() && !zha.IsExhausted()) {
        // At equal power Zha's fighter loses. One fighter leaves in each pass, so the loop must
        // end.
        bool yunLoses = yun.Fighter().ce < zha.Fighter().ce;
        Side &losers = yunLoses ? yun : zha, &winners = yunLoses ? zha : yun;
        pb.log.push_back("\n" + std::to_string(pb.log.size() + 1) + "." + Fallen(losers.Fighter().nick, losers.camp) +
                         Fall(losers, winners));
        losers.SendNext();
    }
    const Side& victors = yun.IsExhausted() ? zha : yun;
    std::string standing;
    // Names those still standing, including winners who never had to fight. Together with the
    // lines of the fallen, this puts each entrant of both camps into the log, as Claim needs.
    for (std::size_t i = victors.next; i < victors.queue.size(); i++)
        standing += (i > victors.next ? "、" : "") + Untagged(victors.queue[i].nick);
    // This must stay the last line but one, because ReportOf takes it for its title.
    pb.log.push_back("\n" + CampName(victors.camp) + "取得了最后的胜利");
    pb.log.push_back("\n" + standing + "：这场战斗只是开始，我们还有更多的敌人需要对付。");
    pb.win = victors.camp;
    pb.logWin.push_back(pb.win);
    Crown(pb, zha, yun);
    // The count has to be taken before the list is cleared.
    pb.upCount = static_cast<int>(pb.player.size());
    pb.player.clear();
    // Keeps IsBattleDue false, so the battle is not fought a second time.
    pb.reset = true;
}

std::string Claim(const FengYun& pb, const Entrant& me) {
    constexpr int ForVictory = 500, ForDefeat = 300, ForThePodium = 300;
    FengYunLocalPlayer& ff = me.role.log->ff;
    // One reward a day, and only for a role that the log names. Otherwise nothing is changed and
    // the text is empty.
    if (ff.getReward == me.DayTag() ||
        std::ranges::none_of(pb.log, [&](const auto& line) { return Mentions(line, me); }))
        return "";
    int camp = FoughtFor(pb, me);
    bool won = camp == pb.win;
    int honour = won ? ForVictory : ForDefeat;
    std::string text = "本次风云争霸中你所在的【" + CampName(camp) + "】" +
                       (won ? "获得最终<color=red>胜利</color>" : "未取得<color=blue>胜利</color>") + "，获得" +
                       numbers::Text(honour) + "荣誉值";
    for (const FengYunPlayer* best : {&pb.first, &pb.second, &pb.third})
        if (best->id == me.id && best->IsInACamp()) {
            honour += ForThePodium;
            ff.mvp++;
            text += "\n恭喜你获得本次风云争霸的MVP，共击杀" + numbers::Text(best->kill) + "，额外获得300荣誉值";
            // A role is paid for one podium place at most: 800 after a victory, 600 after a
            // defeat.
            break;
        }
    ff.list.push_back(won);
    ff.score += honour;
    // Set together with the payment; without it a second call on the same day would pay again.
    ff.getReward = me.DayTag();
    AddToBalance(me.role, Currency::Honour, honour, -1);
    return text;
}

// ---- what is shown

std::string Card(const FengYunPlayer& entrant) {
    constexpr double TooManyDigits = 1e10;
    std::string power = entrant.ce < TooManyDigits ? numbers::WholeText(entrant.ce) : PowerText(entrant.ce);
    return numbers::Text(entrant.server) + "区 " + Untagged(entrant.nick) + "\n战力：" + power + "\n击杀：" +
           numbers::Text(entrant.kill) + "\n阵营：" + CampName(entrant.sign);
}

std::string Camps(const FengYun& pb, const Entrant& me) {
    int camp = CampOf(pb, me);
    return CampLine(pb, Zha) + "\n" + CampLine(pb, Yun) + "\n" +
           (camp ? "当前所在阵营为：" + CampName(camp) : "未报名");
}

bool AreBothCampsManned(const FengYun& pb) {
    return !Members(pb, Yun).empty() && !Members(pb, Zha).empty();
}

Report Rank(const FengYun& pb, const Entrant& me) {
    Report report{.title = Edition(pb.lv) + "已有 " + std::to_string(pb.player.size()) + " 名玩家报名",
                  .lines = pb.player.empty() ? "还没有人报名。\n报名后按战力排在这里，每天18点开战。" : "",
                  .own = "你还没有报名"};
    for (int place = 0;
         const FengYunPlayer& entrant : Ranked(pb.player, &FengYunPlayer::IsInACamp, &FengYunPlayer::ce)) {
        std::string number = numbers::Text(++place);
        report.lines += (place > 1 ? "\n第" : "第") + number + "名 <color=red>" + numbers::Text(entrant.server) +
                        "区 </color>Lv." + numbers::Text(entrant.lv) + " <color=purple>" + Untagged(entrant.nick) +
                        "</color><color=red>" + PowerText(entrant.ce) + "</color>" +
                        (entrant.sign == Yun ? "<color=green>[云岚宗]</color>" : "[炸天帮]");
        // Places are compared by id, since names can occur twice.
        if (entrant.id == me.id)
            report.own = "当前战力排行第<color=red> " + number + " </color>名";
    }
    return report;
}

std::optional<Report> ReportOf(const FengYun& pb, const Entrant& me) {
    // A finished battle leaves at least its two closing lines, so a shorter log has nothing to
    // report.
    if (pb.log.size() < 2)
        return std::nullopt;
    Report report{.title = Edition(static_cast<int>(pb.logWin.size())) + "共有 " + numbers::Text(pb.upCount) +
                           " 名玩家参与战斗\n" + Untagged(pb.log[pb.log.size() - 2]),
                  .lines = "",
                  .own = "你没有参加这场战斗"};
    int number = 0;
    for (const std::string& line : pb.log) {
        number++;
        bool own = Mentions(line, me);
        // Log lines begin with a line break of their own. Trim removes it, so that lines are not
        // set apart by empty ones.
        report.lines += (number > 1 ? "\n" : "") + (own ? "<color=red>" : std::string()) + std::string(Trim(line)) +
                        (own ? "</color>" : "");
        if (own)
            report.own = "本次战斗出手顺序为第<color=red>" + numbers::Text(number) + "</color>位";
    }
    return report;
}

}
