#pragma once
#include <string>
#include <vector>

// What the log says when a fight tab opens: mostly just a greeting, now and then a piece of advice. `more` is the
// advice that holds for this tab alone.
std::string Welcome(const std::vector<const char*>& more = {});
