#pragma once
#include "partner/panels/Page.h"

namespace partner {

// Tabs above pages of cells, as "partner/grid.xml" lays them out: the bag and the shop.
class Grid : public Page {
public:
    void Start() override;

protected:
    void OpenBag(const std::string& tab);
    // Shows the page's share of so many things, or the words when there are none.
    void ShowCells(std::size_t count, const std::string& whenEmpty,
                   const std::function<void(Object& cell, std::size_t entry)>& fill);

    std::string curSelect;

private:
    void Turn(int step);
    void TurnTo(int wanted);

    int page = 0, lastPage = 0;
};

}
