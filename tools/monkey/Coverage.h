#pragma once
#include "Tally.h"

class Object;

// Which controls of the scene were pressed. The rows of a list count as one.
class Coverage {
public:
    void NoteScene();
    void NotePress(const Object& control);
    // The highest object above each missed control, below which none was pressed; without what no player can press.
    // With a ledger, a file that keeps the presses, it holds for all runs that had it.
    std::vector<std::string> NeverPressed(const std::string& ledger);

private:
    void NoteControls(const Object& object);
    void ShareWith(const std::string& ledger);

    Tally inScene, pressed;
};
