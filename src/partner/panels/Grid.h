#pragma once
#include "partner/panels/Page.h"

namespace partner {

// A page with tabs above a grid of cells, laid out by "partner/grid.xml". The bag and the shop are such pages.
class Grid : public Page {
public:
    void Start() override;

protected:
    void OpenBag(const std::string& tab);
    // Shows those of the `count` entries that belong on this page, or `whenEmpty` when there are none at all.
    void ShowCells(std::size_t count, const std::string& whenEmpty,
                   const std::function<void(Object& cell, std::size_t entry)>& fill);

    std::string curSelect;

private:
    void Turn(int step);
    void TurnTo(int wanted);

    int page = 0, lastPage = 0;
};

}
