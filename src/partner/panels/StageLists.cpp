/*
 * Builds the lists of monsters, places, copies and bosses from the partner's progress. Stage
 * numbers hold them together: normalLV is the first normal stage not yet beaten, and a place's id
 * is the number of its first stage. Fights start through Challenge and sweeps through Sweep or
 * SweepAll; the lists themselves change no progress and are filled again once it has changed.
 */
#include "battle/Fighters.h"
#include "engine/Layouter.h"
#include "partner/Stages2.h"
#include "partner/Words.h"
#include "partner/panels/Page.h"
#include "partner/panels/StartBattle2.h"

// The lists from which the player chooses the partner's next fight.
namespace partner {
namespace {

void Challenge(int stage) {
    The<StartBattle2>().EnterBattleState(stage);
}

// The monsters of the place that the partner has reached, up to the first it hasn't beaten.
class SelectNormalMonster : public Page {
public:
    void Fill() override {
        const PlayerCopy& pc = ThePartner().pc;
        const MapNormal* place = PlaceOf(ThePartner().tables, pc.normalLV);
        // Without a place for this stage there is nothing to list, so the page closes itself.
        if (!place)
            return node.Hide();
        SetText("Title", place->nick);
        SetText("Introduce", place->introduce);
        // Both ends count: with a place at 101 and normalLV at 103 there are three rows, 101 to
        // 103, and the last is the one to fight.
        FillEach(node, "SelectMonster", static_cast<std::size_t>(pc.normalLV - place->id + 1),
                 [&](Object& row, std::size_t number) { DrawMonster(row, place->id + static_cast<int>(number)); });
    }

private:
    static void DrawMonster(Object& row, int stage) {
        const PlayerCopy& pc = ThePartner().pc;
        // A stage without a monster gets a row with blank values instead of an exception.
        Monster2 monster = MonsterAt(ThePartner().tables, stage).value_or(Monster2{});
        // Seclusion is shown at the stage beaten last: with normalLV at 103 that is 102, provided
        // that closedTime has reached 1.
        bool secluded = stage + 1 == pc.normalLV && pc.log.closedTime >= 1;
        row.At("Icon").SetSprite(::PortraitOf(monster.nick));
        row.At("Title").SetText(Lv(monster.level) + monster.nick);
        row.At("HangUp").Show(stage < pc.normalLV);
        row.At("HangUp").SetText(secluded ? "修炼中" : "已经通关");
        row.At("Battle").Show(stage == pc.normalLV);
        // Set at each fill, because the same row stands for another stage once the partner moves
        // on to the next place.
        row.At("Battle").SetOnClick([stage] { Challenge(stage); });
    }
};

// The last places that the partner has reached, and its next opponent.
class NormalPanel : public Page {
public:
    void Start() override {
        OnClick("Next/Battle", [] { Challenge(ThePartner().pc.normalLV); });
        OnClick("Next/HangUp", [] { The<StartBattle2>().HangUp(); });
    }
    void Fill() override {
        auto places = ReachedPlaces();
        FillEach(node, "NormalItem", places.size(), [&](Object& card, std::size_t i) { DrawPlace(card, *places[i]); });
        DrawNext();
    }

private:
    // The reached places of the normal chain in the table's order, cut to the last twelve. The
    // pointers lead into the table, so its rows must stay where they are while cards use them.
    static std::vector<const MapNormal*> ReachedPlaces() {
        constexpr std::ptrdiff_t Shown = 12;
        std::vector<const MapNormal*> places;
        for (const MapNormal& place : ThePartner().tables.mapnormallist)
            if (ChainOf(place.id) == Chain::Normal && place.id <= ThePartner().pc.normalLV)
                places.push_back(&place);
        // Drops the surplus from the front: of 15 places the first three go, while with 5 the
        // range is empty and nothing does.
        places.erase(places.begin(), places.end() - std::min(std::ssize(places), Shown));
        return places;
    }

    static void DrawPlace(Object& card, const MapNormal& place) {
        int beaten = ThePartner().pc.normalLV - place.id;
        // For places further back the difference exceeds the number of monsters, hence "at least"
        // and not "equal".
        bool cleared = beaten >= MonstersPerPlace;
        card.SetSprite(LandOf(place.nick));
        card.At("Title").SetText(Lv(place.level) + place.nick);
        // Multiplied before dividing, as these are whole numbers: if a place had 10 monsters, 3
        // beaten would give 300 / 10 = 30, where 3 / 10 would already be 0.
        card.At("Count").SetText(cleared ? "已通关"
                                         : "<color=gold>已通关" + Text(beaten * 100 / MonstersPerPlace) + "%</color>");
        // The reference leads to the table's row, so the handler may outlive this call. An
        // unfinished place opens the monster list instead, which finds its place from normalLV.
        if (cleared)
            card.SetOnClick([&place] { ThePartner().world.ShowTip("已经通关 " + place.nick); });
        else
            card.SetOnClick([] { OnScreen("Fight/SelectNormalMonster").Show(); });
    }

    // When the chain has no monster left, the button for battle goes, while hanging up stays on
    // offer to a partner that has beaten at least one stage.
    void DrawNext() {
        auto next = MonsterAt(ThePartner().tables, ThePartner().pc.normalLV);
        Show("More", next.has_value());
        Show("Next/Battle", next.has_value());
        Show("Next/HangUp", ThePartner().pc.normalLV > FirstNormal);
        At("Next/Icon").SetSprite(next ? ::PortraitOf(next->nick) : "Brush/顶");
        SetText("Next/Title", next ? Lv(next->level) + next->nick : AtTheTop);
        SetText("Next/Note",
                next ? "攻击" + Short(next->attack) + " 防御" + Short(next->defence) + " 生命" + Short(next->maxHp)
                     : "所有关卡都已通关");
    }
};

// The list of copies, or that of bosses.
template <Chain Listing>
class StageList : public Page {
public:
    void Start() override {
        OnClick("FunctionButton/OneClear", [] { SweepAll(ThePartner(), Listing); });
    }
    void Fill() override {
        auto stages = StagesOnOffer(ThePartner().pc, Listing);
        // DrawStage takes the monster with value(), which would throw for a stage that has none.
        std::erase_if(stages, [](int stage) { return !MonsterAt(ThePartner().tables, stage); });
        FillEach(node, "SelectMonster", stages.size(), [&](Object& row, std::size_t i) { DrawStage(row, stages[i]); });
        bool more = MonsterAt(ThePartner().tables, NextStage(ThePartner().pc, Listing)).has_value();
        Show("More", more);
        SetText("FunctionButton/Note", more ? "最近打赢的六处每天可扫荡一次，伙伴签到后恢复" : AtTheTop);
    }

private:
    static void DrawStage(Object& row, int stage) {
        const MapNormal& place = *PlaceOf(ThePartner().tables, stage);
        Monster2 monster = MonsterAt(ThePartner().tables, stage).value();
        row.At("Icon").SetSprite(::PortraitOf(monster.nick));
        row.At("Title").SetText(Listing == Chain::Copy
                                    ? Lv(place.level) + place.nick + " <size=26>守卫：" + monster.nick + "</size>"
                                    : Lv(monster.level) + " " + monster.nick);
        row.At("Prize").SetText(PrizeText(stage, monster));
        // If the next stage is 205, then 205 can be challenged, and 204 counts as won and can be
        // swept unless that was done today.
        bool won = stage < NextStage(ThePartner().pc, Listing), swept = SweptToday(ThePartner().pc, stage);
        Object& button = row.At("Battle");
        Layouter::SetStyles(button, won ? "small-action" : "small-action action");
        button.SetText(!won ? "挑战" : swept ? "已扫荡" : "扫荡");
        button.SetInteractable(!swept);
        // won is fixed at the time of drawing. A victory changes the partner, which fills the page
        // again and so renews the handler.
        button.SetOnClick([stage, won] { won ? Sweep(ThePartner(), stage) : Challenge(stage); });
    }
};

const Registered<SelectNormalMonster> monsters{"SelectNormalMonster"};
const Registered<NormalPanel> places{"NormalPanel"};
// One template makes two separate pages, and Listing decides which chain each of them reads and
// sweeps.
const Registered<StageList<Chain::Copy>> copies{"SelectCopyMonster"};
const Registered<StageList<Chain::Boss>> bosses{"SelectBOSSMonster"};

}
}
