/*
 * Lets the master change the notice, the joining level and the boss level, and hand the guild
 * over. The notice, the joining level and the handover go through Edit, which checks his rights on
 * the fresh copy and runs the follow-up only once the server has accepted the change. Fill puts
 * the guild's values into the fields without disturbing what is being typed. The page opens only
 * for a master, so the handlers rely on a guild being held.
 */
#include "guild/GangSettings.h"
#include "engine/Application.h"
#include "engine/Controls.h"
#include "engine/Input.h"
#include "engine/Numbers.h"
#include "engine/Strings.h"
#include "guild/GangBoss.h"
#include "model/Gates.h"
#include "model/QualityColor.h"
#include "model/Rewards.h"
#include "model/World.h"
#include "shell/TypedNumber.h"
#include <set>

namespace {
constexpr auto Seal = "传帮玉玺";
constexpr int TransferSource = 217;
constexpr auto NoRights = "没有权限使用此功能";

const Registered<GangSettings> registered{"GangSettings"};

Trade OneSeal() {
    Trade trade;
    trade.Take(Seal, 1);
    return trade;
}

// Keeps the first entry of each id and drops the later ones; the order of the rest stays the same.
void RemoveDuplicates(Gang& gang) {
    std::set<std::string> seen;
    std::erase_if(gang.gangNumberList, [&](const GangGroup& member) { return !seen.insert(member.id).second; });
}
}

// Both refusals come before the first change, so a refused copy is untouched. All leaders are
// demoted before the heir is promoted, which leaves exactly one. Only the members' ranks are set
// here; `Master` stays as it is.
std::string HandOver(Gang& gang, std::string_view id) {
    GangGroup* heir = gang.Member(id);
    if (!heir)
        return "本帮没有这位成员";
    if (!gang.Master.empty() && MasterId(gang.Master.front()) == id)
        return "这位成员已经是帮主了";
    for (GangGroup& member : gang.gangNumberList)
        if (member.idt == GangGroup::Leader)
            member.idt = GangGroup::Ordinary;
    heir->idt = GangGroup::Leader;
    return "";
}

void PayForHandingOver() {
    OneSeal().Settle(TransferSource);
}

void GangSettings::Start() {
    auto typedIn = [this](const std::string& field) -> auto& {
        return At(field + "/InputField").Get<InputField>()->onEndEdit;
    };
    // These fields have no button to confirm: leaving one already submits its text. That is why
    // the handlers compare it with the held guild before they write.
    typedIn("Notice").Add([this](const std::string& typed) { Notice(typed); });
    typedIn("LimitLevel").Add([this](const std::string& typed) { ChangeLimitLV(typed); });
    typedIn("BossLV").Add(GangBoss::ChangBossLV);
    OnClick("ChangeName", [this] {
        Show("ChangeName/BGClick");
        Game().ShowTip("输入新的名字然后点击确定即可更名");
    });
    OnClick("ChangeName/BGClick/Sure", [this] { Rename(); });
    OnClick("TransferMaster", [this] { Transfer(); });
    OnClick("Dissolution",
            [] { Game().ShowTip("本区只有这一个帮会，所有道友都在其中，无法解散\n不想再当帮主，可以转让"); });
}

bool GangSettings::MayOpen() {
    // The box for a new name may still be open from the last visit.
    Hide("ChangeName/BGClick");
    Game().ShowTip("旧版本的帮派BOSS开启等级和实际等级相差1000级，看到这个弹窗时说明已经与实际等级同步了");
    if (!GangJoin::IsMaster())
        Game().ShowRollTip(NoRights);
    return GangJoin::IsMaster();
}

void GangSettings::Fill(const Gang& gang) {
    ShowIn("Notice", gang.gangNotice);
    ShowIn("LimitLevel", numbers::Text(gang.gangJoinLimit));
    ShowIn("BossLV", numbers::Text(gang.copyLV));
    SetText("Seals", "现有" + ColouredName(Seal) + " " + numbers::Text(Player::current->bag.Count(Seal)) +
                         "个，商城》材料和帮派商店有售");
}

// A newer guild may arrive while the player types, and must not replace what he has typed. But a field that he has only
// tapped must be updated, or leaving it would send the older text.
void GangSettings::ShowIn(const std::string& field, const std::string& text) {
    auto* input = At(field + "/InputField").Get<InputField>();
    // `shown` holds the text this method last put into the field. If the field differs from it,
    // the player has typed something, and it is left alone.
    bool touched = input == Input::EditedField();
    if (touched && input->Get() != shown[field])
        return;
    input->Set(text);
    shown[field] = text;
    if (touched && !Input::IsAllSelected())
        Input::PressKey("End"); // in the new text the caret might be in the middle of a character
}

Task GangSettings::Edit(GangJoin::Change change, std::function<void()> done, std::function<Deed()> deed) {
    auto asMaster = [&](Gang& fresh) -> std::string {
        // The guild may have changed hands since the page was opened, so the right is checked on
        // each fresh copy and not only in MayOpen.
        if (!IsMaster(fresh, Player::current->id))
            return NoRights;
        RemoveDuplicates(fresh);
        return change(fresh);
    };
    auto written = co_await GangJoin::UpdateGang(asMaster, std::move(deed));
    if (written.AcceptedOrTellWhy())
        done();
}

void GangSettings::Notice(const std::string& typed) {
    if (Trim(typed).empty())
        return Game().ShowRollTip("公告不能为空");
    // Leaving the field without a change ends here, reported as a success but without a write to
    // the server.
    if (typed == GangJoin::CurrentGang()->gangNotice)
        return Game().ShowRollTip("设置成功");
    LoginRole::instance->Run(Edit(
        [typed](Gang& fresh) {
            fresh.gangNotice = typed;
            return "";
        },
        [] {
            // If the player has gone on to another field, the page stays open so that his typing
            // isn't cut off.
            if (!Input::EditedField())
                GangJoin::Instance->SelectNode("Content");
            Game().ShowRollTip("公告更新成功");
        }));
}

void GangSettings::ChangeLimitLV(const std::string& typed) {
    int level = TypedCount(typed);
    if (level < gates::Guild)
        return Game().ShowRollTip("等级必须>=130");
    if (level == GangJoin::CurrentGang()->gangJoinLimit)
        return Game().ShowRollTip("设置成功");
    LoginRole::instance->Run(Edit(
        [level](Gang& fresh) {
            fresh.gangJoinLimit = level;
            return "";
        },
        [level] { Game().ShowRollTip("设置成功\n等级低于" + numbers::Text(level) + "级的玩家将无法加入"); }));
}

// Refuses every name, since the guild belongs to the whole area.
void GangSettings::Rename() {
    std::string name = At("ChangeName/BGClick/InputField").Get<InputField>()->Get();
    std::string price = "更改帮会名字需要消耗一个" + ColouredName(Seal);
    Game().Confirm(price + "\n确定要更改", [name, price] {
        Game().ShowTip(name.empty() ? "帮会名字不能为空" : OneSeal().CanPay() ? "有违规字符" : price);
    });
}

void GangSettings::Transfer() {
    std::string copied = Application::Clipboard();
    // The id follows the last underscore, so a name may contain some itself: "a_b_123" gives
    // "123". Without any underscore, rfind returns npos, adding 1 wraps to 0, and the whole text
    // is taken as the id.
    const GangGroup* heir = GangJoin::CurrentGang()->Member(Trim(copied.substr(copied.rfind('_') + 1)));
    if (!heir)
        return Game().ShowTip("在成员列表查看目标信息，然后回到此页面");
    std::string price = "转让需要消耗一个" + ColouredName(Seal);
    // The question may stay open while a newer guild replaces the held one, so it keeps a copy of
    // the id and not the pointer `heir`.
    Game().Confirm("是否要将帮会转让给 " + PlainName(heir->nickname) + "\n" + price, [id = heir->id, price] {
        // The seal may have been spent while the question was open. It is only checked here and
        // taken after the server has accepted, so a refused handover costs nothing.
        if (!OneSeal().CanPay())
            return Game().ShowTip(price);
        LoginRole::instance->Run(Edit([id](Gang& fresh) { return HandOver(fresh, id); },
                                      [] {
                                          PayForHandingOver();
                                          Game().SaveGame(false);
                                          GangJoin::Instance->SelectNode("Content");
                                          Game().ShowRollTip("帮会转让成功");
                                      },
                                      [id] { return Deed{.kind = Deed::HandedOver, .subject = id}; }));
    });
}
