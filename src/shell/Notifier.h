#pragma once
#include "engine/Object.h"
#include "model/World.h"
#include <deque>
#include <optional>
#include <set>

// The log without its oldest lines, if it is longer than the player wants.
std::string TrimmedLog(const std::string& log, int longest);
// Returns the text itself, or helpful words in place of a technical message.
std::string ForThePlayer(const std::string& content);

// How a role's screen speaks to the player: dialogs, questions, toasts, and the log that keeps the toasts. Dialogs
// cover the root; toasts rise in its child "TipPool". Features reach the main scene's notifier through Game().
class Notifier {
public:
    // The log is a scroll view with the text "Content". Without one there are no toasts either.
    Notifier(Object& root, Object* log) : root(root), log(log) {}

    void ShowTip(const std::string& content) { Show({content}); }
    // Shows a dialog in place of the one before, and returns it; null while dialogs are muted, or without a text.
    Object* Show(Message message);
    // Shows a dialog as soon as no other is open and dialogs aren't muted. If another dialog replaces it, it comes
    // back. The same text doesn't wait twice.
    void ShowInTurn(const Message& message);
    // Shows a dialog like ShowInTurn, and writes it into the log.
    void Advise(const Message& message);
    // Introduces a page whenever it opens: with a dialog the first time in this scene, then with a toast.
    void Introduce(const std::string& content);
    void Ask(Question question);
    void OfferInDialog(const std::string& label, std::function<void()> action);
    void QuestionLog(int index, const std::string& content);
    Object* OpenDialog() const { return go && go->IsShown() ? go : nullptr; }
    void CloseDialog();
    bool IsAdvising() const { return speech && OpenDialog(); } // whether the open dialog has waited for its turn

    void ShowRollTip(const std::string& content);
    // Shows a toast that the log doesn't keep. When there are too many, the oldest makes room for it.
    void Toast(const std::string& content);
    // Writes a line into the log, without a toast.
    void AddToLog(const std::string& content);
    void ClearLog();
    // Hides all toasts; the log stays.
    void DropToasts();

    // Moves and hides toasts, and opens the dialog whose turn it is. The notifier's owner calls it in every frame.
    void PaceToasts();

private:
    Object* ShowAsItStands(const Message& message);
    std::vector<Object*> ShownToasts() const; // oldest first
    void ShowNextWaiting();
    void ShowInFreeToast(const std::string& content);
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
    std::optional<Message> speech; // the message in `go`, open or closed, if it came from `waiting`
    std::set<std::string> introduced;
    std::string advised; // the advice last written into the log
};
