#include "shell/Facts.h"

void ShowFacts(Object& list, const Facts& facts) {
    auto rows = list.Children();
    while (rows.size() < facts.size())
        rows.push_back(&list.CreateFrom("Role/NumberRow"));
    for (std::size_t i = 0; i < rows.size(); i++) {
        rows[i]->Show(i < facts.size());
        if (i >= facts.size())
            continue;
        rows[i]->At("Name").SetText(facts[i].name);
        rows[i]->At("Value").SetText(facts[i].value);
    }
}
