#pragma once
#include "engine/Component.h"

class Kennel1;

// The home's page for the pets: the commander, summoning and the collection, body refining, and the assist slots.
class Pet : public Component {
public:
    void Start() override;
    void Shown() override;
    void Hidden() override;

    // Raising a pet's five elements is announced for later. No button calls this yet.
    void PromoteWuxing();

private:
    void SelectPage(const std::string& page);
    void OpenPanel(const std::string& page);
    // To be called after each change except a summoning: recalculates the bonus and the role's values, lets the
    // commander rise a level, and saves.
    void RefreshAndSave();

    // ---- the commander
    void UpdatePetUI();
    void ShowCommander();
    void ShowBonuses();
    void AskToFeed();
    void Feed();
    void FightPet(int pet); // asks to make it the commander

    // ---- summoning and the collection
    void WireCollection();
    void PetCall();
    void UpdatePetBag();
    void ViewPet(int pet);
    bool GetPet(int count);
    void ShowDrawn(const Kennel1& tally);
    void SummonMany();
    Task waitSuoha(int batches);
    void EndMassSummon();

    // ---- levels
    void PetLevelUP(int pet);
    void QuickLevelUp(int pet);
    void LevelUpAll();

    // ---- body refining
    void WireRefining();
    void PetBody();
    void UpdateLianTi();
    void UpgradeLT(int line);
    void RefineMany(int line, int steps);

    int reState = 0;        // the pet whose "Up" was pressed last: pressing it again offers the quick level-up
    bool summoning = false; // a mass summon is under way
};
