/*
 * Writes a random line into the log when the fight tab is chosen. The panel adds the advice of its
 * own tab, Welcome mixes that with the general advice and the greeting, and the result goes out in
 * red through the log of ZederAvar, whose instance has to exist by then.
 */
#include "battle/Greetings.h"
#include "engine/Random.h"
#include "model/Tags.h"
#include "shell/Panel.h"
#include "shell/ZederAvar.h"

namespace {
constexpr const char* Advice[] = {"上线10分钟，挂机24小时~",
                                  "有任何问题都可以找群主解决~",
                                  "遇到不正常的情况（bug）可以反馈给群主领取奖励~",
                                  "熬死大佬，你就是大佬~",
                                  "多和群里玩家交流可以避免踩坑~",
                                  "多看攻略哦~",
                                  "签到第31天会获得3000的vip积分~",
                                  "签到第61天会获得5000的vip积分~",
                                  "签到第91天会获得10000的vip积分~",
                                  "签到第91天以上每30天会获得10000vip积分~",
                                  "每签到360天可以找群主领取648充值，和普通充值一样的~",
                                  "更新游戏正确的方法是覆盖安装~",
                                  "云存档可以把你的存档放到服务器~",
                                  "手机丢失或者卸载游戏都可以通过id找回~",
                                  "点击头像，右下角，可以复制自己的id~"};
const std::vector RolesAdvice{"如果vip升级了可以在祝福界面右下角的vip处领取vip礼包~", "所有食物单个数量不要超过5000"};
constexpr int GreetingEntries = 23; // how often the greeting is in the draw; each piece of advice is in it once

// Greets the player in the log whenever the fight tab is chosen.
class Greetings : public Panel {
public:
    void TabChosen(const std::string& tab) override {
        // The call names the tab that was chosen, so it is compared with this panel's own name
        // first.
        if (tab == node.name)
            ZederAvar::instance->Run(ZederAvar::instance->AdjustmentLog(Red(Welcome(RolesAdvice))));
    }
};

const Registered<Greetings> registered{"Greetings"};
}

std::string Welcome(const std::vector<const char*>& more) {
    std::vector<const char*> lines(std::begin(Advice), std::end(Advice));
    lines.insert(lines.end(), more.begin(), more.end());
    // The repeated entries give the greeting its weight: with two extra lines it fills 23 of 40
    // entries, and without them 23 of 38.
    lines.insert(lines.end(), GreetingEntries, "欢迎回来~");
    return Random::OneOf(lines);
}
