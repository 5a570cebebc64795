#pragma once
#include "challenges/Xiangyang.h"
#include "engine/Component.h"

// The activity 襄阳之战: the way to the battlefields, the sweep with its choice of food, and the shop.
class BattleOfXY : public Component {
public:
    void Start() override;
    void Shown() override;

private:
    void EnterFight();

    void MoppingUp();
    std::vector<Object*> FoodRows();
    void ShowFoods();
    void SelectAllToggle(bool state);
    void StartMoppingup();

    void FightShop();
    void ShowWares();
    void Choose(const xiangyang::Ware& ware);

    void UpdateScore();

    std::shared_ptr<Map> target;    // of the sweep
    std::vector<std::string> foods; // in the rows of the sweep's window
};
