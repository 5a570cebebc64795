#pragma once
#include <string>
#include <vector>

class Object;

// Looks at the current screen as a tester would: at everything that no window covers, and at what can be scrolled into
// view there.
namespace inspection {

struct Flaw {
    std::string path;
    std::string what;   // the same words wherever it occurs: "is cut"
    std::string detail; // the text, the size, the other control

    std::string Line() const { return path + " " + what + (detail.empty() ? "" : ": " + detail); }
};

std::vector<Flaw> FindFlaws();
std::vector<Object*> UncoveredObjects(); // also those to scroll to; in the order they are drawn

}
