#pragma once
#include "engine/Component.h"

// The city's hall of the ten artifacts.
class ArtifactPanel : public Component {
public:
    void Start() override;
    void Shown() override;

private:
    void ShowArtifact(int index);
    void ShowStrengthening();
};
