/*
 * Fills a list of at most twenty famous names and lets the player worship one of them. Shown
 * parses the hall's text afresh, fills the rows and hides those left over. A click passes the
 * row's record to Worship, and a success runs Shown again, which redraws the rows with clicking
 * turned off. Both sides share the flag log->canClick: Worship clears it and Shown reads it.
 */
#include "screens/HallOfFame.h"
#include "engine/Strings.h"
#include "model/Player.h"
#include "model/Tags.h"
#include "model/Trade.h"
#include "model/World.h"
#include "progression/Accessories.h"
#include <map>

namespace {
constexpr std::size_t Rows = 20;
constexpr int Pearls = 500, Source = 1;
// The keys are row indices counted from zero. A row without a key here, such as 3, shows its title
// uncoloured.
const std::map<std::size_t, std::string> TitleColors = {
    {0, "#ee0099"}, {1, "#ff0000"}, {2, "#FF6103"}, {10, "#ff00ff"}};

const Registered<HallOfFame> registered{"HallOfFame"};

std::string Coloured(const std::string& title, std::size_t row) {
    auto color = TitleColors.find(row);
    return color == TitleColors.end() ? title : InColor(color->second, title);
}
}

// The fields come in the order title, praise, name. "A-B-C+D-E" yields one record, as the second
// has only two fields.
std::vector<Famous> ReadHallOfFame(std::string_view hof) {
    std::vector<Famous> hall;
    for (std::string_view record : Split(hof, "+"))
        if (auto fields = Split(Trim(record), "-"); fields.size() >= 3 && !fields[2].empty())
            hall.push_back({std::string(fields[0]), std::string(fields[1]), std::string(fields[2])});
    return hall;
}

bool Worship(const Famous& famous) {
    bool& mayWorship = Player::current->log->canClick;
    Trade trade;
    for (std::string_view pearl : accessories::Orbs)
        trade.Give(pearl, Pearls);
    // The flag is tested first, so a second worship on the same day never reaches Settle.
    if (!mayWorship || !trade.Settle(Source))
        return false;
    mayWorship = false;
    Game().SaveGame(true);
    Game().ShowTipALL("膜拜<<color=red>" + famous.name + "</color>>成功\n获得法宝升级材料500个\n" + famous.praise);
    return true;
}

Object& HallOfFame::Row(std::size_t index) {
    return At("Viewport/Content/GemItem0 (" + std::to_string(index) + ")");
}

void HallOfFame::Start() {
    for (std::size_t i = 0; i < Rows; i++)
        Row(i).OnClick([this, i] {
            // The handlers are set once but look up the hall at the time of the click, so they
            // still fit after Shown has replaced it.
            if (i < hall.size() && Worship(hall[i]))
                Shown();
        });
}

void HallOfFame::Shown() {
    hall = ReadHallOfFame(Game().HallOfFame());
    bool mayWorship = Player::current->log->canClick;
    SetText("Today", mayWorship ? "每天可以膜拜一位，得四象宝珠各<color=#f1c550>500</color>颗"
                                : "今天已经膜拜过了，下次签到以后再来");
    for (std::size_t i = 0; i < Rows; i++) {
        Object& row = Row(i);
        row.Show(i < hall.size());
        if (i >= hall.size())
            continue;
        row.At("Mark").SetSprite("Brush/" + FirstCharacter(hall[i].name));
        row.At("Text").SetText(hall[i].name);
        row.At("Text (1)").SetText(Coloured(hall[i].title, i));
        row.At("Praise").SetText(hall[i].praise);
        row.SetInteractable(mayWorship);
    }
}
