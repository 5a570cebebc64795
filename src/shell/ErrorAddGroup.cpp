/*
 * Shows a tip ten real seconds after the start, if `op.addGroup` is set. One button opens the
 * invitation link, which is put together from settings, and the other copies the group's number.
 * Either click only changes the tip's text.
 */
#include "shell/ErrorAddGroup.h"
#include "engine/Application.h"
#include "shell/ZederAvar.h"

namespace {
const Registered<ErrorAddGroup> registered{"ErrorAddGroup"};

std::string InvitationLink() {
    return Application::Setting("groupHost") + "/cgi-bin/qm/qr?_wv=1027&k=" + Application::Setting("groupKey") +
           "&authKey=" + Application::Setting("groupAuthKey") +
           "&noverify=0&group_code=" + Application::Setting("groupNumber");
}
}

void ErrorAddGroup::Start() {
    if (ZederAvar::instance->op.addGroup)
        Run(Offer());
}

Task ErrorAddGroup::Offer() {
    co_await RealSeconds(10);
    Show("ShowTip222");
    OnClick("ShowTip222/Sure", [this] {
        // Set before the link is opened, as it tells what to do if nothing happens.
        SetText("ShowTip222/Content", "如果点击后没有反应，可以先复制群号码再手动查找");
        ZederAvar::instance->OpenURL(InvitationLink());
    });
    OnClick("ShowTip222/Sure (1)", [this] {
        Application::SetClipboard(Application::Setting("groupNumber"));
        SetText("ShowTip222/Content", "复制成功，在QQ查找此号码的群，然后私聊群主解决问题");
    });
}
