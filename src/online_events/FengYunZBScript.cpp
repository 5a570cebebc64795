/*
 * Runs the page of a contest between two camps. The fetch and the three main buttons all pass
 * through GetFengYunZB, which reads the record, has a due battle worked out and pays the role
 * before anything else happens. Signing up, the ranking and the battle report go on from there
 * only if it returns true. Fill draws whatever `pb` holds, and what the role must remember is kept
 * by SaveGame.
 */
#include "online_events/FengYunZBScript.h"
#include "engine/Controls.h"
#include "engine/Numbers.h"
#include "model/Brief.h"
#include "model/Portraits.h"
#include "model/World.h"

using namespace contest;

namespace {
const Registered<FengYunZBScript> registered{"FengYunZBScript"};
}

void FengYunZBScript::Start() {
    OnClick("Sign", [this] { Enqueue(Sign()); });
    OnClick("RankIndex", [this] { Enqueue(RankIndex()); });
    OnClick("BattleMore", [this] { Enqueue(BattleMore()); });
}

void FengYunZBScript::Fill() {
    // Stands in until the first read succeeds: contest 1, an empty podium and no entrants, so the
    // drawing below needs no special case.
    static const FengYun unknown;
    const FengYun& record = pb ? *pb : unknown;
    Entrant me = Entrant::Current();
    SetText("Introduce_1", "<color=yellow><size=33>Quellmark</size></color>第" + numbers::Text(record.lv) +
                               "届<color=orange><size=33>风云争霸</size></color>火热报名中......");
    FillPodium("Head/Image_1", "Head/Nick", record.first);
    FillPodium("Head/Image_2", "Head/Nick_1", record.second);
    FillPodium("Head/Image_3", "Head/Nick_2", record.third);
    bool manned = AreBothCampsManned(record);
    SetText("CurGroup", manned ? Camps(record, me) : "");
    // It has as many lines as the camps, so that the page doesn't jump when they come.
    SetText("Gathering", pb ? Camps(record, me) : "还没有取到名单\n\n");
    Show("CurGroup", manned);
    Show("Gathering", !manned);
    SetText("Honour", "荣誉值 " + BriefText(me.role.rongyu));
}

void FengYunZBScript::FillPodium(std::string_view button, std::string_view nick, const FengYunPlayer& entrant) {
    Object& step = At(button);
    bool taken = entrant.IsInACamp();
    step.At("Icon").SetSprite(taken ? OthersPortrait(numbers::ParseInt(entrant.icon)) : "Brush/空");
    SetText(nick, taken ? Untagged(entrant.nick) : "虚位以待");
    // The text is made now and kept by value, because the record may be replaced before the click.
    step.SetOnClick([text = taken ? Card(entrant) : "击杀最多的三位道友会站在这里"] { TellAsPartner(text); });
}

Task FengYunZBScript::Fetch() {
    co_await GetFengYunZB();
}

TaskOf<bool> FengYunZBScript::GetFengYunZB() {
    if (!co_await pb.Read())
        co_return false;
    // The role doesn't know of its sign-up if the server's answer was lost.
    if (NoteCamp(*pb, Entrant::Current()))
        Game().SaveGame(false);
    // Today's battle replaces the log from which the last one is paid.
    FengYun last = *pb;
    // Whether the battle was fought, refused or failed to be written, the payment below is still
    // tried.
    if (IsBattleDue(*pb, Entrant::Current()))
        co_await UpdateFengYunZBFTIE();
    // The newest result comes first and the earlier copy only if that pays nothing, so one call
    // pays at most once.
    std::string paid = Claim(*pb, Entrant::Current());
    if (paid.empty())
        paid = Claim(last, Entrant::Current());
    if (!paid.empty()) {
        Game().SaveGame(false);
        TellAsPartner(paid);
    }
    // Maintenance is asked last: it stops the page from going on, but not the payment above.
    co_return pb.Allows(Maintenance);
}

Task FengYunZBScript::UpdateFengYunZBFTIE() {
    if (std::string refusal = UmpireRefusal(Entrant::Current()); !refusal.empty())
        co_return TellAsPartner(refusal);
    // Another player's game may have fought the battle since the read, so the question is put
    // again to the fresh copy. If it is no longer due, nothing changes, nothing is written, and
    // `pb` holds the other game's result.
    co_await pb.Write({}, [](FengYun& fresh, const Entrant& me) {
        if (IsBattleDue(fresh, me))
            Battle(fresh);
    });
}

Task FengYunZBScript::Sign() {
    // The refusal is judged within the write, on the copy that would be changed, so a sign-up
    // can't rest on an outdated list.
    if (!co_await GetFengYunZB() || !co_await pb.Write(SignRefusal, SignFengYun2))
        co_return;
    Entrant me = Entrant::Current();
    FengYunLocalPlayer& ff = me.role.log->ff;
    // Noted only after the server has accepted, so a refused sign-up leaves no trace in the role.
    ff.join.push_back(me.DayTag());
    // Comes before the message, which names the camp from the role's own notes, and before the
    // save, which keeps both.
    NoteCamp(*pb, me);
    Game().SaveGame(false);
    TellAsPartner("报名成功，你已成功加入 " + CampName(ff.sign) + " ");
}

Task FengYunZBScript::RankIndex() {
    if (co_await GetFengYunZB())
        ShowList(Rank(*pb, Entrant::Current()));
}

Task FengYunZBScript::BattleMore() {
    if (!co_await GetFengYunZB())
        co_return;
    std::optional<Report> report = ReportOf(*pb, Entrant::Current());
    if (!report)
        co_return TellAsPartner("暂无战况");
    ShowList(*report);
}

void FengYunZBScript::ShowList(const Report& report) {
    Object& list = At("RankPanel/RankPanel");
    SetText("RankPanel/Title", report.title);
    list.At("Viewport/Content/Text").SetText(report.lines);
    list.At("ReturnPanel/Text").SetText(report.own);
    // Ranking and report share this list, so it would otherwise open where the last one was left.
    list.GetBelow<ScrollView>()->ScrollTo(0);
    Show("RankPanel");
}
