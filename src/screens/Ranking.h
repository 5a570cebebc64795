#pragma once
#include "model/Enums.h"
#include "server/RankRecords.h"
#include "shell/Panel.h"
#include <map>

// The five rankings. Each has a tab, and shows its best hundred on nine pages.
class Ranking : public Panel {
public:
    static inline Ranking* instance = nullptr;

    // Opens the panel when the role may see it, and asks for the rankings anew.
    void OpenRank();
    // Called when the server has answered for a ranking, or has failed to.
    void Receive(TypeRank kind, std::vector<GetRank> places);
    void ShowFailure(TypeRank kind);

    void Created() override;
    void Enter() override;
    void Start() override;
    void Destroyed() override;

private:
    enum class Turn { Previous, Next, First, Last };

    void Choose(TypeRank kind);
    void Page(Turn turn);
    void ShowPage();
    void CopyRoleIdsOnPress();
    std::size_t IndexOf(int slot) const; // the slot's index in the ranking, from 0
    void ShowPlace(Object& slot, int place, const GetRank& entry);

    TypeRank abc = TypeRank::level; // the chosen tab
    int currentPage = 1;
    std::map<TypeRank, std::vector<GetRank>> lists; // those fetched since the panel was opened
};
