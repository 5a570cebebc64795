#pragma once
#include "engine/Object.h"
#include "model/World.h"
#include <deque>
#include <optional>
#include <set>

// A log without its oldest lines, when it has more than the player wants.
std::string TrimmedLog(const std::string& log, int longest);
// The same, or what helps in the place of words that only the machinery understands.
std::string ForThePlayer(const std::string& content);

// How a role's screen speaks to the player: dialogs, questions, toasts, and the log that keeps the toasts. Dialogs
// cover the root; toasts rise in its child "TipPool". Features reach the main scene's through Game().
class Voice {
public:
    // The log is a scroll view with the text "Content". Without one there are no toasts either.
    Voice(Object& root, Object* log) : root(root), log(log) {}

    void ShowTip(const std::string& content) { Show({content}); }
    // The dialog takes the place of the one before. None while dialogs are muted, or without a text.
    Object* Show(const Message& message);
    // A dialog that waits its turn while dialogs are muted or one is open, and comes back when another has cut it off.
    // What waits already isn't said twice.
    void ShowInTurn(const Message& message);
    // The same, and the log keeps it.
    void Advise(const Message& message);
    // What a page says of itself whenever it opens: a dialog the first time in a run, then a toast.
    void Introduce(const std::string& content);
    void Ask(Question question);
    void OfferInDialog(const std::string& label, std::function<void()> action);
    void QuestionLog(int index, const std::string& content);
    Object* OpenDialog() const { return go && go->Shown() ? go : nullptr; }
    void CloseDialog();
    bool IsAdvising() const { return speech && OpenDialog(); }

    void ShowRollTip(const std::string& content);
    // A toast that the log doesn't keep. When there are too many, the oldest makes room for it.
    void Toast(const std::string& content);
    // A line for the log alone.
    void Note(const std::string& content);
    void ClearLog();
    // The log keeps them.
    void DropToasts();

    // Its owner calls it every frame.
    void PaceToasts();

private:
    std::vector<Object*> ShownToasts() const; // oldest first
    void Speak();
    void Raise(const std::string& content);
    Object* FreeToast();
    void PlaceToasts();
    void FadeLog(float alpha);

    Object& root;
    Object* log;
    Object& toasts = root.At("TipPool");
    Object* go = nullptr; // the dialog shown last; hidden once it is closed
    double tipcd = 0;     // the real time at which the oldest toast goes
    int framesToPlacing = 0;
    std::deque<Message> waiting;
    std::optional<Message> speech; // the one that has waited, while the last dialog holds it
    std::set<std::string> introduced;
    std::string advised; // the last one in the log
};
