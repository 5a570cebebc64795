/*
 * Lists the guild's members and shows a single one in detail. Fill sorts and cuts the list, then
 * builds a row for each entry that is left. Pressing a row asks the server for that member, and
 * the answer is kept in `viewed`, on which the view and its gem button rely. For a master the view
 * also puts the member's name and id on the clipboard, where the settings page looks for the heir.
 */
#include "guild/GangMembers.h"
#include "engine/Application.h"
#include "engine/Controls.h"
#include "engine/Numbers.h"
#include "equipment/GemView.h"
#include "guild/GangJoin.h"
#include "model/Calendar.h"
#include "model/GameConfig.h"
#include "model/NumberFormat.h"
#include "model/Portraits.h"
#include "model/World.h"
#include "shell/PagedList.h"
#include <algorithm>

namespace {
constexpr std::size_t MostRows = 100, OldIdLength = 10;
const DateTime FirstGuild(2020, 1, 1); // an earlier last attack means none

const Registered<GangMembers> registered{"GangMembers"};

// The role is moved to the front after sorting and before cutting, so his own row is never lost.
// Of 250 members with the role in 180th place, he comes first, followed by the 99 latest fighters.
// The pointers lead into `gang` and are valid only as long as it is unchanged.
std::vector<const GangGroup*> Listed(const Gang& gang, const std::string& ownId) {
    std::vector<const GangGroup*> listed;
    for (const GangGroup& member : gang.gangNumberList)
        listed.push_back(&member);
    std::ranges::stable_sort(listed, std::greater(), &GangGroup::aAttack);
    std::ranges::stable_partition(listed, [&](const GangGroup* member) { return member->id == ownId; });
    listed.resize(std::min(listed.size(), MostRows));
    return listed;
}

std::string Since(DateTime attack) {
    if (attack < FirstGuild)
        return "未出战";
    // A time ahead of the server's counts as 0 minutes. 3599 seconds give 59 minutes and 3600 give
    // 1 hour; there is no larger unit, so two days read as 48 hours.
    std::int64_t seconds = std::max<std::int64_t>(0, ServerTime() - attack);
    return seconds < DateTime::Hour ? numbers::Text(seconds / DateTime::Minute) + "分钟前"
                                    : numbers::Text(seconds / DateTime::Hour) + "小时前";
}

std::string Introduction(const Player& member) {
    std::string text = "Lv." + numbers::WholeText(member.level) + " " + PlainName(member.nickName) +
                       "\n门派:" + PlainName(member.artstr) + "\n战力:" + ConvertNum2(member.ce2);
    if (GangJoin::IsMaster())
        text += "\n金币:" + ConvertNum2(member.Gold());
    if (!member.log->signlist.empty())
        text += "\n注册时间:" + PlainName(member.log->signlist.front());
    return text;
}
}

void GangMembers::Start() {
    OnClick("View/ViewGem", [this] { GemView::instance->ViewGemAndHeart(*viewed, false); });
}

void GangMembers::Shown() {
    Hide("View");
    At("Viewport").Get<ScrollView>()->ScrollTo(0);
}

void GangMembers::Fill(const Gang& gang) {
    auto listed = Listed(gang, Player::current->id);
    auto rows = ShowRows(At("Viewport/Content"), "_ItemPrefab/GangGroupItem", listed.size());
    for (std::size_t i = 0; i < rows.size(); i++) {
        rows[i]->At("kill").SetText(numbers::Text(static_cast<int>(i + 1)));
        FillRow(*rows[i], gang, *listed[i]);
    }
    bool cut = listed.size() < gang.gangNumberList.size();
    SetText("Aside",
            "共" + numbers::Text(std::ssize(gang.gangNumberList)) + "人" + (cut ? "，列出最近出战的100人" : ""));
}

void GangMembers::FillRow(Object& row, const Gang& gang, const GangGroup& member) {
    row.At("identity").SetText(GangJoin::Instance->posts.Label(gang, member.id));
    row.At("nickname").SetText(PlainName(member.nickname));
    row.At("level").SetText(numbers::Text(member.level));
    row.At("art").SetText(PlainName(member.art));
    row.At("contribution").SetText(Since(member.LastAttack()));
    // The id is copied because the row outlives this call, while `member` disappears with the next
    // guild. Stopping the earlier task keeps a slow answer about one member from replacing the one
    // chosen after him.
    row.SetOnClick([this, id = member.id] {
        StopTasks();
        Run(MemberInfo(id));
    });
}

Task GangMembers::MemberInfo(std::string id) {
    if (id == Player::current->id)
        co_return Game().ShowTip("不能查看自己的信息");
    if (id.size() == OldIdLength)
        co_return Game().ShowTip("此玩家还没有更新新版本，无法获取信息");
    Game().ShowRollTip("正在查询玩家信息。。。");
    LoginRole& server = *LoginRole::instance;
    // The request leaves its answer in `pl`. Clearing it first makes a failed request
    // recognisable; otherwise the member viewed before would appear under the new id.
    server.pl = nullptr;
    co_await server.GetRoleInfoIEnumerator(id);
    if (!server.pl)
        co_return;

    // Sharing ownership keeps this member alive for the gem button, even after `pl` is cleared for
    // the next query.
    viewed = server.pl;
    std::string name = PlainName(viewed->nickName);
    At("View/head").GetBelow<Image>()->SetSprite(OthersPortrait(viewed->iconpath));
    SetText("View/head/Text", name);
    SetText("View/introduce", Introduction(*viewed));
    // The settings page takes the member to hand the guild over to from the clipboard.
    bool copied = GangJoin::IsMaster() || GameConfig::EditorVersion();
    if (copied)
        Application::SetClipboard(name + "_" + id);
    Show("View/Copied", copied);
    Show("View");
}
