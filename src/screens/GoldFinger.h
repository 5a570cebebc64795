#pragma once
#include "engine/Component.h"
#include <string>

// The developers' panel. G opens it, with goods and balances; the space bar opens its attribute editor. Outside the
// development environment it removes itself.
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
