/*
 * Lets the driver list the partner's bag and set how many of an item it holds.
 */
#include "partner/Words.h"
#include "partner/panels/Page.h"
#include "shell/developers/CaseCommands.h"

namespace partner {
namespace {

// The partner's bag, for the driver's `bag partner …`.
class DrivenBag : public PartnerBag {
public:
    std::string List() override {
        std::string lines;
        for (const Stack& stack : ThePartner().bag.itemlist)
            lines += stack->nick + " " + Text(stack->count) + "\n";
        for (const Piece& piece : ThePartner().bag.equipmentlist)
            lines += piece->nick + " " + Lv(piece->level) + "\n";
        return lines;
    }
    std::int64_t Count(const Item2& item) override { return ThePartner().bag.Count(item.id); }
    void SetCount(const Item2& item, std::int64_t count) override {
        // AddItem takes a change and not a total: with 5 held and 2 wanted it gets -3. An equal
        // count skips the call, though the partner is still saved.
        if (count != Count(item))
            ThePartner().bag.AddItem(item.id, count - Count(item));
        ThePartner().RefreshAndSave();
    }
};

const Registered<DrivenBag> registered{"DrivenBag"};

}
}
