#pragma once
#include "engine/Component.h"

// The dropdown in which the player chooses the role's title. It is filled whenever it is shown, since the hall of fame
// changes with the server's notice.
class TitleChoice : public Component {
public:
    void Start() override;
    void Shown() override;

private:
    static void RegisterTitle(int place);
};
