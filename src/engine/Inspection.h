#pragma once
#include <string>
#include <vector>

class Object;

// The present screen as a tester sees it, from the real layout: all that no window lies over, and all that can be
// scrolled into view there.
namespace inspection {

struct Flaw {
    std::string path;
    std::string what;   // the same words wherever it occurs: "is cut"
    std::string detail; // the text, the size, the other control

    std::string Line() const { return path + " " + what + (detail.empty() ? "" : ": " + detail); }
};

std::vector<Flaw> Flaws();
std::vector<Object*> Objects(); // in the order they are drawn

}
