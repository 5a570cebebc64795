#include "engine/Application.h"
#include "engine/Resources.h"
#include "engine/Strings.h"
#include "model/GameConfig.h"
#include "model/LoadConfig.h"
#include "model/Player.h"
#include "model/World.h"
#include "persistence/EncryptionCode.h"
#include "persistence/PackedList.h"
#include "persistence/PackedRole.h"
#include "persistence/PlayerInfo.h"
#include "server/LoginRole.h"
#include "server/OwnServer.h"
#include "shell/Panel.h"
#include "shell/UIManager.h"
#include "shell/ZederAvar.h"

namespace {
constexpr auto SaveMark = "H4sIAAAA"; // a text without it isn't a save of this game
constexpr auto NoDigest = "1";        // the digest in a role that was never saved
constexpr float FirstImmortalLevel = 239;
constexpr float FirstUploadedLevel = 20;
constexpr float StrongestSaved = 1e32F;

// Why this role isn't saved; "" when it is.
std::string SaveRefusal(const Player& role) {
    if (ZederAvar::test)
        return "开发者存档之后";
    if (role.level > Player::maxLV)
        return "等级超出了上限";
    return role.ce2 <= StrongestSaved ? "" : "战力超出了上限";
}

// Shows a warning that can't get lost: it waits while a batch mutes dialogs, and comes back if another one replaces it.
void Warn(const std::string& text) {
    ZederAvar::instance->notifier->Advise({.text = text, .title = "存档", .insistent = true});
}
}

// ---- loading

void UIManager::CreateGame() {
    LoadConfig::Init(Resources::Read);
    if (LoadRole()) {
        LoadConfig::instance->LoadSkill(*Player::current, false);
        Enter();
        StartSaving();
    } else
        BeginNewRole();
    TellOfDamagedSave();
    TellOfKeptSave();
    TellOfOwnServer();
}

void UIManager::BeginNewRole() {
    newgame = true;
    Player::current = std::make_shared<Player>();
    Player::current->BaseEquipmentInit(true);
    LoginRole::instance->getDATA(*Player::current);
    LoadConfig::instance->LoadSkill(*Player::current, true);
    CG2();
    Panel::Tell(&Panel::NewRole);
}

void UIManager::TellOfDamagedSave() {
    if (newgame && PlayerInfo::damaged)
        PlayerInfo::SetAside();
    std::string file = std::exchange(PlayerInfo::setAsideName, "");
    if (!file.empty() && !rese) // a player who had wiped his role has lost nothing
        Game().ShowTip("<color=red>本机的存档已经损坏</color>\n" +
                       std::string(newgame ? "服务器上也没有存档，只能重新开始" : "已经恢复能找回的进度") +
                       "\n损坏的文件留在 " + file);
}

void UIManager::TellOfKeptSave() {
    if (std::string file = std::exchange(PlayerInfo::keptName, ""); !file.empty())
        Warn("没有选的那份存档还留着\n想换回来的话，先退出游戏，在文件夹\n" + Application::HomeFolder() +
             "\n里先把 data2.xml 改成别的名字，留住现在的进度，再把 " + file +
             " 改名为 data2.xml\n下次启动时如果问用哪一份，请选“这台设备上的存档”");
}

void UIManager::TellOfOwnServer() {
    auto mishap = std::exchange(OwnServer::mishap, {});
    std::string comfort = newgame || PlayerInfo::unwritten ? "" : "角色的存档不受影响。";
    if (!mishap.setAsideName.empty())
        Warn("<color=red>本机服务器的数据已经损坏</color>\n"
             "能读出的部分已经恢复，帮派、活动、排行榜和账号的天数可能有缺失。" +
             comfort + "\n损坏的文件留在 server/" + mishap.setAsideName);
    if (mishap.keepsNothing)
        Warn("<color=red>本机服务器的文件夹无法使用</color>\n"
             "这一次帮派、活动和排行榜从头开始，退出后也不会保留。" +
             comfort);
}

// Loads the stored role. Returns false when there is none to go on with: none was stored, it can't be read, or the
// player asked for a new start.
bool UIManager::LoadRole() {
    if (!Contains(PlayerInfo::player, SaveMark))
        return false;
    auto stored = Unpack<Player>(PlayerInfo::player);
    if (!stored) {
        PlayerInfo::SetAside();
        return false;
    }
    rese = stored->reset;
    if (stored->reset || !stored->WasCreated())
        return false;
    if (stored->log->version.empty()) // otherwise it would be repaired like the oldest saves
        stored->log->version = Application::Version();
    newgame = false;
    Player::current = std::make_shared<Player>(std::move(*stored));
    Player::current->MendStored();
    if (Player::current->id.size() == 10)
        Player::current->log->id = Player::current->id;
    LoginRole::instance->getDATA(*Player::current);
    return true;
}

void UIManager::CG2() {
    Player& role = *Player::current;
    std::string now = LoginRole::instance->nowtime.Format(LogSetting::timeformat);
    role.log->exittime = role.log->birthtime = now;
    role.log->signlist.push_back(now);
    role.nickName = "村里的希望"; // until the player has picked a name
    role.critTime = 1.5F;
    role.hpAbsorb = 0;
    Show("BlackBG");
}

// Marks a bag that was changed outside the game. It is loaded all the same, but the melee, the teams, 封神榜 and the horn
// refuse its owner.
void UIManager::CheckDigests() {
    Player& role = *Player::current;
    auto changed = [](const std::string& digest, const std::string& text) {
        return digest != NoDigest && digest != EncryptionCode::GetMD5(text) && UnpackText(text); // and isn't damaged
    };
    if (role.level != 1 && changed(role.log->bag, PlayerInfo::bag))
        role.log->mod += "pbag";
    if (changed(role.log->eqi, PlayerInfo::equipment))
        role.log->mod += "peqi";
}

void UIManager::LoadBag() {
    Player::current->bag.itemList.clear();
    Player::current->bag.equipmentList.clear();
    if (rese || newgame)
        return;
    Player::current->bag.equipmentList = PackedList<Equipment>::Unpack(PlayerInfo::equipment);
    Player::current->bag.itemList = PackedList<Item>::Unpack(PlayerInfo::bag);
}

// ---- saving

bool UIManager::SaveGame(bool cloud, LoginRole::By by) {
    PlayerInfo::unwritten = true;
    if (!World::save || !Player::current)
        return false;
    saveDue = false;
    Player& role = *Player::current;
    role.log->exittime = LoginRole::instance->nowtime.Format(LogSetting::timeformat);
    role.log->version = Application::Version();
    bool immortal = role.level >= FirstImmortalLevel;
    role.SetEndlessScore(immortal ? static_cast<float>(role.mo->normalLV.size()) : 0);
    role.SetAnswerScore3(immortal ? static_cast<float>(role.CountHJ()) : 0);

    // Every role is born with its magic weapon. One without it is damaged, and mustn't replace what was saved before.
    const auto& weapon = role.equipmentlist[Equipment::MagicWeapon];
    bool damaged = !weapon || !weapon->use;
    if (damaged)
        Show("Panel");
    if (damaged || !MaySave(role))
        return false;
    Write(cloud, by);
    return true;
}

void UIManager::SaveSoon() {
    saveDue = true;
    if (Application::IsQuitting()) // there may be no frame in which to save it later
        SaveGame(false);
}

// Whether the role may be saved. Tells the player of a refusal once, not at each of the many saves that follow. An
// outdated version has a prompt of its own.
bool UIManager::MaySave(const Player& role) {
    std::string refusal = SaveRefusal(role);
    if (std::exchange(saveRefusal, refusal) != refusal && !refusal.empty())
        Warn("<color=red>" + refusal + "，进度不再保存</color>\n重新进入游戏会回到上一次保存的样子");
    return refusal.empty() && !ZederAvar::oldversion;
}

void UIManager::Write(bool cloud, LoginRole::By by) {
    SaveStrings texts = GetSaveInfo();
    bool written = PlayerInfo::SaveGame(texts.player, texts.equipment, texts.bag);
    if (!std::exchange(saveFailed, !written) && !written)
        Warn("<color=red>存档写入失败</color>\n请检查设备的剩余空间，之后的进度暂时没有保存");

    bool editor = GameConfig::EditorVersion();
    if (cloud && (editor ? ZederAvar::test2 : Player::current->level >= FirstUploadedLevel))
        LoginRole::instance->Run(
            LoginRole::instance->UpdateRoleIEnumerator(texts.player, texts.equipment, texts.bag, by));
}

UIManager::SaveStrings UIManager::GetSaveInfo() {
    Player& role = *Player::current;
    static PackedList<Equipment> pieces;
    static PackedList<Item> stacks;
    static PackedRole record;
    Panel::Tell(&Panel::BeforeSave, role);
    SaveStrings texts;
    texts.equipment = pieces.Pack(role.bag.equipmentList);
    texts.bag = stacks.Pack(role.bag.itemList);
    role.log->eqi = EncryptionCode::GetMD5(texts.equipment);
    role.log->bag = EncryptionCode::GetMD5(texts.bag);
    texts.player = record.Pack(ToJson(role));
    return texts;
}
