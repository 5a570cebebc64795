#include "online_events/FengYunZBScript.h"
#include "engine/Application.h"
#include "engine/Controls.h"
#include "engine/Numbers.h"
#include "model/Portraits.h"
#include "model/World.h"
#include "online_events/StandingsView.h"

using namespace contest;

namespace {
const Registered<FengYunZBScript> registered{"FengYunZBScript"};
}

void FengYunZBScript::Start() {
    OnClick("Sign", [this] { Do(Sign()); });
    OnClick("RankIndex", [this] { Do(RankIndex()); });
    OnClick("BattleMore", [this] { Do(BattleMore()); });
}

void FengYunZBScript::Fill() {
    static const FengYun unknown;
    const FengYun& record = pb ? *pb : unknown;
    Entrant me = Entrant::Current();
    int camp = CampOf(record, me);
    SetText("Introduce_1", "<color=yellow>" + Application::Setting("productName") + "</color>第" +
                               numbers::Text(record.lv) + "届<color=orange>风云争霸</color>火热报名中......");
    FillPodium(1, record.first);
    FillPodium(2, record.second);
    FillPodium(3, record.third);
    SetText("CurGroup", CampLine(record, Zha) + "\n" + CampLine(record, Yun));
    SetText("Own", camp ? "当前所在阵营为：" + CampName(camp) : "未报名");
    SetText("Honour", "荣誉值 " + numbers::Text(me.role.rongyu));
}

void FengYunZBScript::FillPodium(int place, const FengYunPlayer& entrant) {
    Object& step = At("Head/Image_" + numbers::Text(place));
    bool taken = entrant.InACamp();
    step.At("Icon").Get<Image>()->SetSprite(taken ? OthersPortrait(numbers::ParseInt(entrant.icon)) : "Brush/空");
    step.At("Nick").SetText(taken ? Untagged(entrant.nick) : "虚位以待");
    step.Get<Button>()->onClick.Set(
        [text = taken ? Card(entrant) : "击杀最多的三位道友会站在这里"] { TellAsPartner(text); });
}

Task FengYunZBScript::Fetch() {
    co_await GetFengYunZB();
}

TaskOf<bool> FengYunZBScript::GetFengYunZB() {
    if (!co_await pb.Read())
        co_return false;
    if (BattleDue(*pb, Entrant::Current()))
        co_await UpdateFengYunZBFTIE();
    if (std::string paid = Claim(*pb, Entrant::Current()); !paid.empty()) {
        Game().SaveGame(false);
        TellAsPartner(paid);
    }
    co_return pb.Allows(Maintenance);
}

Task FengYunZBScript::UpdateFengYunZBFTIE() {
    if (std::string refusal = UmpireRefusal(Entrant::Current()); !refusal.empty())
        co_return TellAsPartner(refusal);
    co_await pb.Write({}, [](FengYun& fresh, const Entrant& me) {
        if (BattleDue(fresh, me))
            Battle(fresh);
    });
}

Task FengYunZBScript::Sign() {
    if (!co_await GetFengYunZB() || !co_await pb.Write(SignRefusal, SignFengYun2))
        co_return;
    Entrant me = Entrant::Current();
    FengYunLocalPlayer& ff = me.role.log->ff;
    ff.join.push_back(me.DayTag());
    ff.sign = CampOf(*pb, me);
    Game().SaveGame(false);
    TellAsPartner("报名成功，你已成功加入 " + CampName(ff.sign) + " ");
}

Task FengYunZBScript::RankIndex() {
    if (!co_await GetFengYunZB())
        co_return;
    At("RankPanel").GetBelow<StandingsView>()->Set(Rank(*pb, Entrant::Current()));
    Show("RankPanel");
}

Task FengYunZBScript::BattleMore() {
    if (!co_await GetFengYunZB())
        co_return;
    std::optional<Report> report = ReportOf(*pb, Entrant::Current());
    if (!report)
        co_return TellAsPartner("暂无战况");
    SetText("Report/Title", report->title);
    SetText("Report/Lines", report->lines);
    SetText("Report/Own", report->own);
    Show("Report");
}
