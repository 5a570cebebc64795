#pragma once
#include "engine/Component.h"

class RealmLog;

// The six copy lines of the immortal realm: towers that are climbed floor by floor until a fight is lost.
class XianjieSc : public Component {
public:
    void Start() override;
    void Shown() override;

private:
    void AttackCopy(int line);
    Task Climb(RealmLog& log, int line);
};
