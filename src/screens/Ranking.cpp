/*
 * Shows the rankings, fetching each list from the server when its tab is first chosen. OpenRank
 * forgets the old lists and chooses the level tab; Choose draws at once and starts Fetch if the
 * list is not there yet. Fetch reports back through Receive or ShowFailure, possibly after the
 * player has changed tabs or the panel is gone. ShowPage draws from three things alone: the chosen
 * tab, the current page and the lists fetched so far.
 */
#include "screens/Ranking.h"
#include "engine/Application.h"
#include "engine/Controls.h"
#include "engine/Layouter.h"
#include "engine/Numbers.h"
#include "model/Calendar.h"
#include "model/GameConfig.h"
#include "model/NumberFormat.h"
#include "model/Portraits.h"
#include "model/Tags.h"
#include "model/World.h"
#include "server/LoginRole.h"
#include "shell/Medal.h"
#include <algorithm>

namespace {

// Nine pages of twelve rows have room for 108 places, so a hundred entries fill eight pages and
// four rows of the ninth.
constexpr int PlacesPerPage = 12, Pages = 9;
constexpr float FirstLevel = 35;
// 168 hours are seven days: a role made on the 1st at 10:00 may look from the 8th at 10:00.
constexpr std::int64_t DelayAfterCreation = 168 * DateTime::Hour; // after the role was made
constexpr float HiddenPowerFrom = 9e18F, HiddenPowerTo = 5e19F;

struct Tab {
    TypeRank kind;
    const char* button;
    const char* title;
    const char* entry; // what puts a role on this list
};
constexpr Tab Tabs[] = {{TypeRank::level, "Rank1", "等级", "一百级以后"},
                        {TypeRank::ce, "Rank2", "战力", "一百级以后"},
                        {TypeRank::answer, "Rank3", "无尽", "一百级以后带着坐骑"},
                        {TypeRank::pvp, "Rank4", "通天塔", "爬过外域的通天塔再"},
                        {TypeRank::endles, "Rank5", "幻境", "闯过外城的幻境再"}};

const Registered<Ranking> registered{"Ranking"};

// The kind must have a row in Tabs, since the search result is used without a check.
const Tab& TabOf(TypeRank kind) {
    return *std::ranges::find(Tabs, kind, &Tab::kind);
}

// Fetches a ranking. To be run by LoginRole, which outlives this panel, so that the role's own place is noted even when
// the panel is gone by then.
Task Fetch(TypeRank kind) {
    bool came = co_await LoginRole::instance->GetRankEnumerator(kind);
    // The wait above may outlast the panel, so the instance is looked up again afterwards and not
    // kept from before.
    if (!Ranking::instance)
        co_return;
    if (!came)
        co_return Ranking::instance->ShowFailure(kind);
    const LogSetting& log = *Player::current->log;
    if (log.lv == LogSetting::NeverRanked || log.end == LogSetting::NeverRanked)
        Game().ShowTip("需要点击右上角的更新才会有签到奖励");
    Ranking::instance->Receive(kind, LoginRole::instance->lgr);
}

}

void Ranking::Created() {
    instance = this;
}

void Ranking::Destroyed() {
    // If another panel has registered itself in the meantime, its registration must stay.
    if (instance == this)
        instance = nullptr;
}

void Ranking::Enter() {
    OnCanvas("Top/RankingPanel").OnClick([this] { OpenRank(); });
}

void Ranking::Start() {
    for (const Tab& tab : Tabs)
        OnClick(tab.button, [this, kind = tab.kind] { Choose(kind); });
    OnClick("Up", [this] { Page(Turn::Previous); });
    OnClick("Down", [this] { Page(Turn::Next); });
    OnClick("First", [this] { Page(Turn::First); });
    OnClick("Last", [this] { Page(Turn::Last); });
    OnClick("Return", [this] { node.Hide(); });
    if (GameConfig::EditorVersion())
        CopyRoleIdsOnPress();
    OnClick("Text/Update", [] { LoginRole::instance->Run(LoginRole::instance->UpdateRankIEnumerator(false)); });
}

void Ranking::OpenRank() {
    const Player& role = *Player::current;
    World& world = Game();
    // The editor version skips both the waiting time and the level limit.
    if (!GameConfig::EditorVersion()) {
        DateTime opening = CreatedAt(role, ServerTime()) + DelayAfterCreation;
        if (ServerTime() < opening)
            return world.ShowTip("此功能将于 " + opening.Format("yyyy-MM-dd HH:mm") + " 开放");
        if (role.level < FirstLevel)
            return world.ShowTip("35级开放排行榜");
    }
    // This is only a notice; the panel opens all the same. Both limits are exclusive.
    if (role.ce2 > HiddenPowerFrom && role.ce2 < HiddenPowerTo)
        world.ShowTip("战力在1000京左右会在战力排行榜上移除，可以在外域的封神榜中查看自己的排名");
    // Must come before Choose, which fetches a list only when there is none for its kind.
    lists.clear();
    node.Show();
    Choose(TypeRank::level);
}

void Ranking::Choose(TypeRank kind) {
    abc = kind;
    for (const Tab& tab : Tabs)
        Layouter::SetStyles(At(tab.button), tab.kind == kind ? "tab chosen" : "tab");
    // Drawn before the fetch is started, so the player sees the waiting text or the list already
    // held, and not the rows of the previous tab.
    Page(Turn::First);
    // A kind has an entry only once Receive has stored one. After a failure a press on the tab
    // therefore asks again, while an empty list counts as fetched.
    if (!lists.contains(kind))
        LoginRole::instance->Run(Fetch(kind));
}

void Ranking::Receive(TypeRank kind, std::vector<GetRank> places) {
    // Stored even when another tab is chosen by now, so that going back to this one needs no
    // second fetch.
    lists[kind] = std::move(places);
    // The player may have gone on to another tab while this one was fetched.
    if (kind == abc)
        Page(Turn::First);
}

void Ranking::ShowFailure(TypeRank kind) {
    // A failure is kept quiet when the player is on another tab, or when a list for this one is
    // already on show.
    if (kind != abc || lists.contains(kind))
        return;
    SetText("Text", "排行榜-获取失败");
    SetText("Empty", "榜单没有取到。\n再点一下上面的榜名，重新获取。");
    Show("Empty");
}

void Ranking::Page(Turn turn) {
    int wanted = turn == Turn::Previous ? currentPage - 1
                 : turn == Turn::Next   ? currentPage + 1
                 : turn == Turn::First  ? 1
                                        : Pages;
    // Previous on page 1 gives 0 and stays at 1; Next on page 9 gives 10 and stays at 9. The last
    // page is the ninth, however short the list is.
    currentPage = std::clamp(wanted, 1, Pages);
    ShowPage();
}

std::size_t Ranking::IndexOf(int slot) const {
    // Pages and slots count from 1, the index from 0: page 2, slot 1 is 1 * 12 + 1 - 1 = 12, the
    // thirteenth place.
    return static_cast<std::size_t>(currentPage - 1) * PlacesPerPage + slot - 1;
}

// Lets a press on a place copy that role's number, which the server's commands ask for.
void Ranking::CopyRoleIdsOnPress() {
    // The index is worked out at the press, so one handler per row serves all pages and tabs.
    // ShowPage hides rows without an entry, so a row that can be pressed has one.
    for (int slot = 1; slot <= PlacesPerPage; slot++)
        At("Ranklist/RankItem" + numbers::Text(slot)).Add<Button>().onClick.Add([this, slot] {
            Application::SetClipboard(numbers::Text(lists[abc][IndexOf(slot)].roleId));
        });
}

void Ranking::ShowPage() {
    // Stands in for a list that has not come yet. It is static so that `places` can refer to
    // either without copying.
    static const std::vector<GetRank> none;
    auto list = lists.find(abc);
    bool fetched = list != lists.end();
    const std::vector<GetRank>& places = fetched ? list->second : none;
    SetText("Text", std::string("排行榜-") + (fetched ? TabOf(abc).title : "获取中"));

    for (const char* back : {"First", "Up"})
        At(back).SetInteractable(currentPage > 1);
    for (const char* on : {"Down", "Last"})
        At(on).SetInteractable(currentPage < Pages);

    // Shown first and hidden again by the first row that is taken, so it remains only when the
    // whole page is empty.
    Show("Empty");
    SetText("Empty", !fetched ? "正在获取榜单……"
                     : currentPage == 1
                         ? std::string("榜上还没有人。\n") + TabOf(abc).entry + "点右上角的更新，第一名就是你。"
                         : "这一页还没有人，往前翻翻看。");
    for (int slot = 1; slot <= PlacesPerPage; slot++) {
        Object& row = At("Ranklist/RankItem" + numbers::Text(slot));
        std::size_t index = IndexOf(slot);
        // An entry whose value is 0 or less counts as a free place, like an index past the end of
        // the list.
        bool taken = index < places.size() && places[index].value > 0;
        row.Show(taken);
        if (!taken)
            continue;
        ShowPlace(row, static_cast<int>(index) + 1, places[index]);
        Hide("Empty");
    }
}

void Ranking::ShowPlace(Object& row, int place, const GetRank& entry) {
    ShowMedal(row.At("Level"), place);
    row.At("Icon").SetSprite(OthersPortrait(entry.iconPath));
    row.At("Name").SetText(Untagged(entry.nickName));
    row.At("Art").SetText(Untagged(entry.artstr));
    row.At("Grade").SetText(ConvertNum2(entry.value));
    // The role's own id is text and the entry's is a number, hence the parsing.
    bool own = entry.roleId == numbers::ParseInt(Player::current->id);
    Layouter::SetStyles(row, own ? "place chosen" : "place");
}
