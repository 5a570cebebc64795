#pragma once
#include "engine/Component.h"
#include <string>

// The developers' panel: goods, balances and attributes at a press of G, the attribute editor at a press of the space
// bar. Outside the development environment it removes itself.
class GoldFinger : public Component {
public:
    void Start() override;
    void Update() override;

private:
    void Toggle();
    void Open();
    void ShowStack(int button, const char* id, bool keepOne);
    void AddAnyProp(const std::string& id);
    void SaveAndUpload();
};
