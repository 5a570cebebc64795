#include "Tour.h"
#include "Possessions.h"
#include "Tester.h"
#include "engine/Application.h"
#include "engine/Controls.h"
#include "engine/Input.h"
#include "engine/Inspection.h"
#include "engine/Layouter.h"
#include "engine/Numbers.h"
#include "engine/Scene.h"
#include "guild/GangJoin.h"
#include "inventory/ItemDetail.h"
#include "model/GameConfig.h"
#include "model/LoadConfig.h"
#include "model/Player.h"
#include "model/World.h"
#include "partner/panels/ItemDetail2.h"
#include "partner/panels/UIManager2.h"
#include "shell/ZederAvar.h"

namespace {

// Seconds of play.
constexpr double Arrival = 8, Glance = 0.2, Stay = 20;
constexpr int LongestRoute = 60, MostGlances = 10, MostQuestions = 4;
const std::string Typed[] = {"10", "青山"};

// Describes all that the object shows, covered or not.
std::string LookOf(Object& object) {
    std::string look = object.name + object.layout().Styles();
    if (auto* text = object.Get<Text>())
        look += text->Get();
    if (auto* field = object.Get<InputField>())
        look += field->Get();
    if (auto* image = object.Get<Image>())
        look += image->Sprite() + numbers::Text(image->GetColor().red) + numbers::Text(image->Fill());
    if (auto* control = object.Get<Control>())
        look += control->IsInteractable() ? "+" : "-";
    for (Object* child : Layouter::ShownChildren(object))
        look += LookOf(*child);
    return look;
}

std::string Look() {
    return LookOf(Scene::Top()) + Application::Clipboard();
}

// Whether the path is that of an answer button of the dialog, which asks another question each time.
bool IsDialogAnswer(const std::string& path) {
    return path.ends_with("/Dialog/Return") || path.ends_with("/Dialog/Other");
}

// The paths of the controls in front, and the texts there.
struct Sight {
    std::set<std::string> controls, texts;

    static Sight Now() {
        Sight sight;
        for (Object* object : inspection::UncoveredObjects()) {
            if (object->Get<Control>())
                sight.controls.insert(object->Path());
            if (auto* text = object->Get<Text>();
                text && !object->layout().look().wholeLines && !object->layout().look().airy)
                sight.texts.insert(WithoutDigits(text->Get()));
        }
        return sight;
    }
};

class Guide {
public:
    explicit Guide(Tester& tester) : tester(tester) {}

    // Tours the screen that a press has opened. Also presses the control that led here again while that brings
    // something new, such as the next page of a list.
    void Visit(const Sight& before, const std::string& cameBy) {
        if (Application::IsQuitting() || ++depth > LongestRoute)
            return;
        tester.AwaitRelease();
        tester.Examine();
        Sight now = Sight::Now();
        auto controls = Tester::Controls();
        bool newScreen = tester.NoteScreen(controls);
        opener = IsDialogAnswer(cameBy) ? opener + " answered" : cameBy;
        auto own = Claim(controls, Subject(before, now));
        std::ranges::copy_if(now.controls, std::inserter(onRoute, onRoute.end()), std::not_fn(IsDialogAnswer));
        if (Object* again = Scene::Find(cameBy); !own.empty() && std::ranges::count(controls, again))
            own.push_back(again);
        // Turns pages first, since another press may change a list on the server, and that isn't undone.
        std::ranges::stable_partition(own, [](const Object* control) { return control->name == "Down"; });
        for (Object* control : own)
            Try(*control, now);
        if (newScreen)
            tester.RunInCopy([&] { Wait(now); });
    }

    // Presses the button that uses the item, tours what that opens, and agrees to all that is asked.
    void UseItem(const std::string& name, Object& use, const std::function<double()>& count) {
        tester.NoteStep("show " + name);
        Driver::Play(Glance);
        tester.Examine();
        Sight now = Sight::Now();
        double had = count();
        std::string rest = AllBut(name), look = Look();
        if (!use.IsVisible() || !tester.Use(use, ""))
            return;
        Driver::Play(Glance);
        if (Look() == look)
            tester.ReportFault(name + " shows nothing when it is used");
        Visit(now, "");
        for (int i = 0; i < MostQuestions && AnswerDialog(); i++) {
            Driver::Play(Glance);
            tester.AwaitRelease();
            tester.Examine();
        }
        tester.NoteItem(name, count() < had);
        if (count() < had && AllBut(name) == rest)
            tester.ReportFault(name + " is used up for nothing");
    }

private:
    bool AnswerDialog() {
        for (Object* control : Tester::Controls())
            if (control->Path().ends_with("/Dialog/Return"))
                return tester.Use(*control, "");
        return false;
    }

    // The role and all it owns except that item, as a text.
    static std::string AllBut(const std::string& item) {
        Player role = DeepCopy(*Player::current);
        role.log->exittime = role.log->bag = "";
        Possessions has = CountPossessions();
        has.erase(item);
        return ToJson(role) + ToText(has);
    }

    // A hash of what the screen says that the one before didn't.
    static std::string Subject(const Sight& before, const Sight& now) {
        std::string subject;
        for (const std::string& text : now.texts)
            if (!before.texts.contains(text))
                subject += text;
        return numbers::Text(static_cast<std::int64_t>(std::hash<std::string>()(subject)));
    }

    // The controls that are to be pressed from this screen: those never seen, those with a new label, and those of a
    // window that has opened on a new subject.
    std::vector<Object*> Claim(std::vector<Object*> controls, const std::string& subject) {
        std::erase_if(controls, [&](Object* control) {
            std::string path = control->Path(), kind = WithoutDigits(path);
            if (IsDialogAnswer(path))
                kind += " of " + opener;
            bool unseen = claimed.AddIfNew(path);
            bool relabelled = claimed.AddIfNew(kind + " says " + LabelOf(*control));
            bool reopened = !onRoute.contains(path) && claimed.AddIfNew(path + " as " + kind + " about " + subject);
            return !unseen && !((relabelled || reopened) && claimed.Add(kind + " varies") <= tester.options.variants);
        });
        return controls;
    }

    static std::string LabelOf(Object& object) {
        std::string label = object.Get<Text>() ? WithoutDigits(object.Get<Text>()->Get()) : "";
        for (Object* child : Layouter::ShownChildren(object))
            label += LabelOf(*child);
        return label;
    }

    void Try(Object& control, const Sight& now) {
        if (tester.Done())
            return;
        if (!control.Get<InputField>()) {
            tester.RunInCopy([&] { Press(control, now); });
            return;
        }
        for (const std::string& text : Typed)
            tester.RunInCopy([&] { Type(control, text); });
    }

    void Press(Object& control, const Sight& now) {
        std::string path = control.Path(), look = Look();
        bool plainButton = control.Get<Button>() && !control.layout().look().chosen;
        if (!tester.Use(control, ""))
            return tester.NoteEffect(path, false);
        for (int glance = 0; glance < MostGlances && Look() == look; glance++)
            Driver::Play(Glance);
        tester.NoteEffect(path, !plainButton || Look() != look || Application::IsQuitting());
        Driver::Play(Glance);
        Visit(now, path);
    }

    // Types into the field. The buttons beside it count as new once it is filled.
    void Type(Object& field, const std::string& text) {
        std::string path = field.Path(), beside = field.Parent()->Path() + "/";
        if (!tester.Use(field, text))
            return tester.NoteEffect(path, false);
        Driver::Play(Glance);
        tester.Examine();
        Sight now = Sight::Now();
        for (Object* control : Tester::Controls())
            if (control->Get<Button>() && control->Path().starts_with(beside) &&
                claimed.AddIfNew(control->Path() + " after " + text))
                Try(*control, now);
    }

    // Looks at what comes without a press, such as the end of a fight.
    void Wait(const Sight& now) {
        tester.NoteStep("wait");
        Driver::Play(Stay);
        Visit(now, "");
    }

    Tester& tester;
    Tally claimed;
    std::set<std::string> onRoute; // the controls of the screens that led here
    std::string opener;            // of the dialog, if there is one: a control, and the answers given since
    int depth = 0;
};

void UseEveryItem(Tester& tester, Guide& guide) {
    constexpr int Given = 3;
    for (const Item& item : LoadConfig::instance->library)
        tester.RunInCopy([&] {
            Knapsack& bag = Player::current->bag;
            bag.itemList.assign(1, std::make_shared<Item>(item));
            bag.itemList[0]->SetCount(Given);
            Game().SelectDownFuction("Article");
            ItemDetail::instance->ShowItem(bag.itemList[0], ItemState::Knapsack);
            guide.UseItem(item.nickName, OnCanvas("ShowObject/Content/Use"), [&] { return bag.Count(item.nickName); });
        });
    if (Player::current->pc.nick.empty())
        return;
    for (const Item2& item : LoadConfig::instance->itemlist)
        tester.RunInCopy([&] {
            using namespace partner;
            Driver::Tap(OnCanvas("DownFunction/Partner"));
            ThePartner().bag.AddItem(item.id, Given);
            The<UIManager2>().OpenBagInFight();
            The<ItemDetail2>().Open(item.id);
            guide.UseItem("partner's " + item.nick, The<ItemDetail2>().node.At("Use"),
                          [&] { return static_cast<double>(ThePartner().bag.Count(item.id)); });
        });
}

void ClearTheScreen() {
    while (Object* dialog = ZederAvar::instance->notifier->OpenDialog())
        Driver::Tap(dialog->At("Return"));
    OnCanvas("Notice").Hide();
}

// Tours the developers' panel, to which only these keys lead, no button.
void VisitDevelopersPanel(Tester& tester, Guide& guide) {
    for (std::string key : {"G", "Space"})
        tester.RunInCopy([&] {
            tester.NoteStep("key " + key);
            Input::PressKey(key);
            Driver::Play(Glance);
            guide.Visit({}, "");
        });
}

// Hands the guild over by a fixed route. The tour itself never returns to a page on its way, but the heir is chosen on
// one page and named on another.
void HandOverGuild(Tester& tester) {
    const std::string route[] = {"DownFunction/Role",
                                 "UpFunction/FunctionBar_Role/Button (5)",
                                 "Role/Gang/Content/GangList/Member",
                                 "Role/Gang/Member/Viewport/Content/GangGroupItem[1]",
                                 "Role/Gang/Member/View/Return",
                                 "Role/Gang/Member/Return",
                                 "Role/Gang/Content/GangList/Set",
                                 "Dialog/Return",
                                 "Role/Gang/Set/TransferMaster",
                                 "Dialog/Return"};
    for (const std::string& path : route) {
        if (!tester.Use(OnCanvas(path), ""))
            return tester.ReportFault("the guild can't be handed over: " + path + " is out of reach");
        Driver::Play(Glance);
        tester.Examine();
    }
    if (GangJoin::IsMaster())
        tester.ReportFault("a master who has handed the guild over still leads it");
}

}

void Tour(Tester& tester) {
    Case here(tester.options);
    Guide guide(tester);
    tester.RunInCopy([&] {
        tester.NoteStep("start");
        DrivenGame game = here.Start();
        Driver::Play(Arrival);
        tester.NoteAllControls();
        guide.Visit({}, "");
        ClearTheScreen();
        if (GameConfig::EditorVersion())
            VisitDevelopersPanel(tester, guide);
        if (tester.options.items)
            UseEveryItem(tester, guide);
        if (tester.options.leads)
            HandOverGuild(tester); // last, since the server keeps it
    });
}
