#pragma once
#include "engine/Component.h"
#include "equipment/GodSets.h"
#include "equipment/Suits.h"
#include "equipment/WornRows.h"

// The workshop's window with a line for each main slot. Three kinds of work fill it, each with its own actions.
class WornList : public Component {
public:
    // Each opens the window for one kind of work, or says why the role isn't ready for that.
    void ReMake();
    void MakeGod();
    void MakeSuit();

    void Start() override;

private:
    void Open(const char* title, const std::string& hint);

    WornRow ReforgeRow(int slot);
    void AskToReforge(const Piece& piece);

    void ShowGodRows(const GodSet& set);
    WornRow GodRow(const GodSet& set, int slot);

    WornRow SuitRow(int slot);
    void ChooseKind(SuitKind chosen);
    void AskToRaiseSuit(const Piece& piece);
    void AskToDecompose(const Piece& piece);

    SuitKind kind = SuitKind::Attack;
};
