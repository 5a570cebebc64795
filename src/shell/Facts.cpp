/*
 * Writes facts into a list's rows. Row i takes fact i, so there mustn't be more rows than facts.
 */
#include "shell/Facts.h"
#include "shell/PagedList.h"

void ShowFacts(Object& list, const Facts& facts) {
    auto rows = ShowRows(list, "Role/NumberRow", facts.size());
    for (std::size_t i = 0; i < rows.size(); i++) {
        rows[i]->At("Name").SetText(facts[i].name);
        rows[i]->At("Value").SetText(facts[i].value);
    }
}
