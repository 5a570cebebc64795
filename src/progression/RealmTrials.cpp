/*
 * Decides whether a role may leave its current stage, and tells the player what holds it back. An
 * Examiner measures the role against the trials of its stage and returns them as a list, each with
 * the amount reached, the amount needed and the words for a failure. Trials hands out just the
 * amounts, while PassesTrials looks for the first unmet trial and shows its words in the manner
 * that this trial asks for. The order within a stage therefore decides what the player reads
 * first.
 */
#include "progression/RealmTrials.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "model/Tags.h"
#include "model/World.h"
#include "progression/Hearts.h"
#include <algorithm>

namespace realms {
namespace {

// How the player is told that he fails a trial.
enum class Told {
    InToasts,  // one toast for each line
    InDialog,  // and in a toast, too
    WithOthers // all trials of the stage in one dialog, each marked as passed or not
};

// A trial that sets no `told` goes into the dialog, as those from stage 9 on do.
struct Trial {
    Need need;
    std::string words;
    Told told = Told::InDialog;
};

// 73,728 levels, an average of 8192 for each of nine hearts. Only the sum is tested, so one heart
// can make up for another.
constexpr int AllHeartsFull = 9 * 8192;
constexpr auto LastTrials = "1.至少要拥有<color=orange>四</color>件虚无或者以上系列装备\n"
                            "2.战力需要达到<color=orange>8000</color>京\n"
                            "3.通天需要达到<color=orange>3900万</color>层\n"
                            "4.宠物等级需要大于等于<color=orange>80</color>级";

std::vector<Trial> AllTold(Told told, std::vector<Trial> trials) {
    for (Trial& trial : trials)
        trial.told = told;
    return trials;
}

// Gives all the trials the same words, so that whichever fails first shows the whole text.
std::vector<Trial> InOneText(const std::string& words, std::vector<Trial> trials) {
    for (Trial& trial : trials)
        trial.words = words;
    return trials;
}

// Measures one role. `said` is a threshold as the player reads it, which is sometimes a rounded one.
class Examiner {
public:
    explicit Examiner(const Player& role) : role(role) {}

    std::vector<Trial> OfStage() const {
        using enum Told;
        // Stage n lists what is asked for leaving stage n. Stage 0 and the stages after 16 have no
        // trials, so nothing can fail for them here.
        switch (static_cast<int>(role.rb)) {
        case 1:
            return AllTold(InToasts, {{HiddenWeapon(30), "突破要求1:需要将暗器等级提升至30级"},
                                      {Hearts("前三本心法", 1, 3, 70), "突破要求2:需要将前三本心法等级提升至70级"}});
        case 2:
            return {{Hearts("前八本心法", 1, 8, 90), "突破要求1:需要将前八本心法等级提升至90级", InToasts}, Dojo(45)};
        case 3: {
            // Both heart trials carry both lines, so a failure of either gives two toasts. The
            // dojo has its own words, which are seen once the hearts pass.
            constexpr auto words = "突破要求1:需要将前八本心法等级提升至120级\n第九本心法提升至100级";
            return AllTold(
                InToasts,
                {{Hearts("前八本心法", 1, 8, 120), words}, {Hearts("第九本心法", 9, 9, 100), words}, Dojo(85)});
        }
        case 4:
            return AllTold(InToasts, {Total(1400, "1400")});
        case 5:
            return AllTold(InToasts, {Total(1688, "1688")});
        case 6:
            return AllTold(WithOthers, {Total(7408, "7408"), Overlord(), Power(5e7f, "5000万")});
        case 7:
            return AllTold(WithOthers,
                           {Total(12306), Pieces(250, 5, "霸王或者咸鱼"), Power(5e9f, InColor("orange", "50") + "亿")});
        case 8:
            return AllTold(WithOthers, {Total(18888), Pieces(300, 5, "咸鱼或者以上"),
                                        Power(2.55e10f, InColor("orange", "255") + "亿")});
        case 9:
            return {Power(202'102'112'256.f, InColor("orange", "2021") + "亿")};
        case 10:
            return {Total(46000), Pieces(505, 3, "仙王或者以上"),
                    Power(5'201'313'923'072.f, InColor("orange", "5.201314") + "兆"), Sky(360'000, "360000")};
        case 11:
            return {Total(60000), Pieces(555, 5, "仙帝或者以上"), Power(3.5e13f, InColor("orange", "35") + "兆"),
                    Sky(500'000, "500000")};
        case 12:
            return {Total(AllHeartsFull), Pieces(605, 8, "超圣或者以上"), Power(8e13f, InColor("orange", "80") + "兆"),
                    Sky(800'000, "800000")};
        case 13:
            return {Total(AllHeartsFull), Pieces(705, 8, "霸圣或者以上"),
                    Power(665'291'306'565'632.f, InColor("orange", "666") + "兆"), Sky(1'200'000, "120万")};
        case 14:
            return {Total(AllHeartsFull), Pet(10), Pieces(905, 4, "至尊或者以上"),
                    Power(5.966529e16f, InColor("orange", "6") + "京"), Sky(15'000'000, "1500万")};
        case 15:
            return {Total(AllHeartsFull), Pet(30), Pieces(1099, 4, "往生或者以上"),
                    Power(4.999665e18f, InColor("orange", "500") + "京"), Sky(16'000'000, "1600万")};
        case 16: {
            // These trials need no words of their own, since InOneText replaces them with the full
            // list of four.
            auto trials = InOneText(LastTrials, {Pet(80), Pieces(1199, 4), Power(7.9999666e19f), Sky(39'000'000)});
            // Added after InOneText, so that the heart total keeps its own words, and at the
            // front, so that it is told first.
            trials.insert(trials.begin(), Total(AllHeartsFull));
            return trials;
        }
        default:
            return {};
        }
    }

private:
    Need HiddenWeapon(int level) const {
        // An empty slot counts as level 0, so the trial fails instead of reading a missing piece.
        const auto& piece = role.equipmentlist[Equipment::HiddenWeapon];
        return {"暗器等级", piece ? piece->level : 0, static_cast<double>(level)};
    }

    // Requires a level of the hearts from `first` to `last`. The lowest of them counts.
    Need Hearts(const char* name, int first, int last, float level) const {
        // Starts from a real level, since a start at zero would beat every positive one. Levels
        // 95, 88 and 91 give 88, which falls short of 90.
        float lowest = role.HeartAt(first).CurrentLevel();
        for (int index = first; index <= last; index++)
            lowest = std::min(lowest, role.HeartAt(index).CurrentLevel());
        return {name, lowest, level};
    }

    Trial Total(int levels) const { return Total(levels, InColor("orange", numbers::Text(levels))); }
    Trial Total(int levels, const std::string& said) const {
        float total = hearts::TotalLevel(role);
        return {{"心法总等级", total, static_cast<double>(levels)},
                "心法总等级需要达到" + numbers::Text(total) + "/" + said + "级"};
    }

    Trial Dojo(float floor) const {
        return {{"百人道场", role.EndlessScore2, floor}, "突破要求2:需要通过百人道场" + numbers::Text(floor) + "层"};
    }

    double CountWorn(std::string_view words, float level) const {
        // Empty slots are skipped before the name is read. A piece exactly at `level` counts.
        return static_cast<double>(std::ranges::count_if(role.equipmentlist, [&](const auto& piece) {
            return piece && Contains(piece->nickName, words) && piece->level >= level;
        }));
    }

    Trial Overlord() const { return {{"身穿霸王装备", CountWorn("霸王", 0), 1}, "至少要拥有一件霸王系列装备"}; }

    // The series is only told, not tested: a piece counts by の in its name and by its level.
    // `count` also picks the numeral, so it must stay within 0 to 8.
    Trial Pieces(float level, int count, const std::string& series = "") const {
        constexpr const char* numerals[] = {"零", "一", "二", "三", "四", "五", "六", "七", "八"};
        return {{"身穿" + numbers::Text(level) + "级以上神装", CountWorn("の", level), static_cast<double>(count)},
                "至少要拥有" + InColor("orange", numerals[count]) + "件" + series + "系列装备"};
    }

    // The test uses `power`, not `said`. Stage 9 says 2021亿, or 202,100,000,000, but asks for
    // 2,112,256 more; stage 13 says 666兆, but about 665.3兆 is enough.
    Trial Power(float power, const std::string& said = "") const {
        return {{"战力", role.ce, power}, "战力需要达到" + said};
    }

    Trial Sky(double floor, const std::string& said = "") const {
        return {{"通天塔", static_cast<double>(role.Sky3()), floor}, "通天需要达到" + InColor("orange", said) + "层"};
    }

    Trial Pet(double level) const {
        return {{"宠物等级", static_cast<double>(role.mo->petinfo.petLV), level},
                "宠物等级需要大于等于" + InColor("orange", numbers::Text(level)) + "级"};
    }

    // Not a copy, so an Examiner must not outlive the role that it measures.
    const Player& role;
};

std::string Checklist(const std::vector<Trial>& trials) {
    return Joined(trials, "\n", [](const Trial& trial) {
        return trial.need.IsMet() ? InColor("orange", trial.words + "[已达成]") : Red(trial.words + "[未达成]");
    });
}

}

std::vector<Need> Trials(const Player& role) {
    std::vector<Need> needs;
    // The returned vector lives as long as the loop and belongs to nobody else, so the needs can
    // be moved out of it.
    for (Trial& trial : Examiner(role).OfStage())
        needs.push_back(std::move(trial.need));
    return needs;
}

bool PassesTrials(const Player& role) {
    std::vector<Trial> trials = Examiner(role).OfStage();
    // The first failed trial also settles the manner of telling. At stage 2 a heart that is too
    // low gives a toast, and the dojo is mentioned only once the hearts pass, in the dialog.
    auto failed = std::ranges::find_if(trials, [](const Trial& trial) { return !trial.need.IsMet(); });
    if (failed == trials.end())
        return true;
    // The lines that Split returns point into the trial's words, which `trials` keeps alive until
    // the end.
    if (failed->told == Told::InToasts)
        for (std::string_view line : Split(failed->words, "\n"))
            Game().ShowRollTip(std::string(line));
    else
        Game().ShowTipALL(failed->told == Told::InDialog ? failed->words : Checklist(trials));
    return false;
}

}
