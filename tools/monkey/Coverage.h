#pragma once
#include "Tally.h"
#include <set>

class Object;

// Which controls of the scene were pressed. The rows of a list count as one.
class Coverage {
public:
    void NoteScene();
    void NoteControl(const Object& control); // one that was made later
    void NotePress(const Object& control);
    // Prints what was never pressed, except what nobody can press. Where nothing below an object was pressed, it prints
    // only the object. Returns false when there is nothing to print.
    bool TellNeverPressed();

    // A ledger is a file that keeps all this, so that several runs can be taken together.
    void Write(const std::string& ledger);
    void Add(const std::string& ledger); // throws when it can't be read

private:
    void NoteControls(const Object& object);
    std::set<std::string> NeverPressed();

    Tally inScene, pressed;
};
