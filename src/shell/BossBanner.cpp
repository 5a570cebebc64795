/*
 * Fills a boss banner's parts from a BossLook and words the life that is left as a percentage.
 */
#include "shell/BossBanner.h"
#include "engine/Numbers.h"
#include "engine/Object.h"
#include <algorithm>

void ShowBossBanner(Object& banner, const BossLook& boss) {
    constexpr float Faint = 0.35f;
    banner.At("Figure").SetSprite(boss.portrait);
    banner.At("Figure").SetAlpha(boss.life > 0 ? 1 : Faint);
    banner.At("Name").SetText(boss.name);
    banner.At("State").SetText(boss.state);
    banner.At("Note").SetText(boss.note);
    banner.At("Note").Show(!boss.note.empty());
    banner.At("Life").SetFill(numbers::ToFloat(std::clamp(boss.life, 0.0, 1.0)));
    banner.At("Life/Text").SetText(LifeLeftText(boss.life));
}

std::string LifeLeftText(double life) {
    // Clamped like the bar, so both agree: 0.25 gives 25 percent, 1.2 gives 100 and -0.1 gives 0.
    return "BOSS剩余血量：" + numbers::Fixed(std::clamp(life, 0.0, 1.0) * 100, 4) + "%";
}
