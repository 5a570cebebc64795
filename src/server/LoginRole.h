#pragma once
#include "engine/Component.h"
#include "engine/DateTime.h"
#include "engine/Http.h"
#include "model/Player.h"
#include "server/RankRecords.h"
#include "server/SuoNaType.h"
#include "server/WireRecords.h"
#include <optional>
#include <set>

// The game's side of the game server: the login, the cloud copy of the save, the rankings and the only clock that the
// rules go by. It sits on the kept object "sdk" for the whole run.
//
// What players share is read and changed through "server/SharedRecord.h".
class LoginRole : public Component {
public:
    static inline LoginRole* instance = nullptr;

    void Start() override;
    void Destroyed() override;

    // ---- the account and what the server says

    PlayerData pdd;               // this device's account, or for one login another; roleId and areaId are the player's
    std::string token;            // proves that the player is logged in; empty before that
    int MaxArea = 1;              // the newest area
    std::optional<PGSave> notice; // the server's notice for the area, once it is there
    std::optional<ZVNotice> kn;   // the server's switches, once they are there
    QMNotice noticeQM;            // fixed limits of the online events; nothing reads them
    std::string NOC;              // the read counter, as JSON
    std::string testSTR;          // marks the device accounts of special builds; nothing sets it
    const QMNotice& GetNoticeQM() const { return noticeQM; }
    int Getol() const; // age of the account by now, in days of 84860 seconds

    // Starts the login from its beginning.
    void LLgoin();
    void UpdateNotice();
    // Writes the account into the role.
    void getDATA(Player& role) const;

    // The area that serves `area` since some were merged: 4 is served as 3. Players of 2 also see 1 in the rankings,
    // and those of 4 see 3.
    static int Merge(int area);
    static std::string Merge(int area, bool rank);
    static std::string GetVersion(); // "1区3.6.65"

    // ---- the clock

    // The server's time as a clock in China shows it.
    DateTime nowtime;
    // The server's time in seconds since 1970; 0 before the first answer.
    std::int64_t Now() const;
    // The clock moves only when the server answers. Displays may add this to count on; rules never do.
    std::int64_t SecondsSinceAnswer() const;

    // Takes over a server time, or runs a command in its place: Fetch asks for the time, and Tick does so on every
    // tenth call. `save` saves the game when the time has hardly moved.
    static constexpr int Tick = 0, Fetch = 2;
    void GetTime(int time, bool save);
    void RefreshTime() { GetTime(Fetch, false); } // asks, and doesn't wait for the answer
    void ParseTime(int time);
    // Fetches the server's time. Returns false when the server gave none that can be believed; the clock then stays as
    // it is.
    TaskOf<bool> FetchTime();
    // Fetches the time for a panel that needs it, and hides the panel when there is none.
    Task GoSeverEquipStrong(Object& panel);

    std::string GetTimer() const;                           // 2022/9/3
    static std::string GetNowTimeFormat(DateTime reading);  // 2022/09/03/18:19:39
    std::string GetNowTimeFormatShort() const;              // 2022/09/03
    std::string GetFormatNOWTime() const;                   // 2022-9-3-18-19-39, the horn's form
    static DateTime NewMethod2(std::string_view hornsForm); // reads the horn's form

    // ---- the save on the server

    // Who started a request. What the game does by itself reports a lost connection once, not every minute.
    enum class By { Player, Game };

    struct UploadResult {
        bool taken = false;
        std::string hindrance = {}; // why it failed, for the caller to tell; other refusals were shown in a toast
    };
    TaskOf<UploadResult> Upload(std::string role, std::string equipment, std::string bag);
    // Uploads a save for callers that don't wait for the answer.
    Task UpdateRoleIEnumerator(std::string v1, std::string v2, std::string v3, By by);
    std::function<void(const std::string& hindrance)> onHindrance; // tells the player why such an upload didn't arrive
    // Takes over the server's copy: the game goes back to the login scene, which reads it.
    Task GetRoleInfoRead();
    // The server's copy, while the player is asked whether to go on with it or with this device's. Neither is written
    // before the answer.
    std::optional<PlayerData> offeredCopy;
    // Goes on with the copy that the player has chosen, and keeps the other beside the save file. Returns false when
    // there is no room to keep the server's.
    enum class Copy { Servers, Devices };
    bool GoOnWith(Copy chosen);
    // Fetches another player's role into `pl`.
    Task GetRoleInfoIEnumerator(std::string roleId);
    std::shared_ptr<Player> pl;
    // Wipes the role and ends the game.
    void ResetGame();

    // ---- rankings

    // Uploads the player's own entry. `up` marks the call that the daily sign-in makes: only a failure is told.
    Task UpdateRankIEnumerator(bool up);
    // Fetches a ranking into `lgr` and the player's own place into the role's log. False when none came.
    TaskOf<bool> GetRankEnumerator(TypeRank kind, By by = By::Player);
    std::vector<GetRank> lgr;

    // ---- the horn and the maintenance switch

    // Reads the horn, and then ends the game for maintenance or announces a sponsor's arrival.
    Task GetErrorIEnumerator();
    SuoNaType suona; // as last read
    // Ends all that goes on in the game, before its last save.
    std::function<void()> beforeStop;

private:
    friend class SharedAccess;

    // Every sound answer but that of `time` is at least this long. Anything shorter is an error page, or was cut off.
    static constexpr std::size_t ShortestReply = 31;
    static constexpr int TooLarge = 413; // a status
    static constexpr auto NoReadsLeft =
        "读档次数不足，默认是没有次数的\n此功能为特殊情况使用，比如换手机\n换完之后需要重新进入游戏\n"
        "次数要找群主加，加好后重进游戏\n换电脑请看角色》帮助》存档";

    // The full address of an operation. Some shared records live on the Android server only.
    std::string URI(std::string_view word, bool android) const;
    // Sends a request. Its error, if any, is in the player's words.
    TaskOf<HttpReply> Post(std::string word, std::string body, bool android = false);
    // Sends a request. Returns none after telling the player what went wrong.
    TaskOf<std::optional<std::string>> Ask(std::string word, std::string body, By by = By::Player,
                                           bool android = false);
    TaskOf<std::optional<std::string>> Get(std::string word, By by);
    std::optional<std::string> TextOrTellError(HttpReply reply, By by);
    // Sets the clock to an answer's time, if it has one: a failed answer may have none.
    void TakeTime(int time);
    // Whether the server took what was sent. If not, a toast that names `failure` tells the player.
    bool CheckAccepted(const PCode& reply, const std::string& failure);
    void TellRefusal(const std::string& failure, const PCode& reply) const;
    std::string RefusalOf(const std::string& failure, const PCode& reply) const;

    static std::string PlatformName();

    Task GetMaxAreaIEnumerator();
    Task LoginIEnumerator();
    Task TryAnotherWay(PGData refusal);
    Task EnterWith(PGData login);
    std::string WrongData() const;
    Task RegisterIEnumerator();
    Task GetNoticeIEnumerator();
    struct StoredNotice {
        PGSave save;
        std::string text;
        ZVNotice switches;
    };
    TaskOf<std::optional<StoredNotice>> FetchNotice(int area);
    void GetAccountPass();
    static void RecallArea();
    int NewMethod1(int area) const; // the area to log in to, for the one that the device has stored
    std::optional<Player> CopyIn(const PGData& reply) const; // the role that the server has of the account
    bool ChooseSave(const PGData& reply);
    static void Adopt(const PlayerData& stored, Player& copy);
    void TakeServerCopy(const PlayerData& stored, Player& copy);
    void ShowProgress(const std::string& what, float part);
    void Fail(const std::string& reason);

    Task GetT();
    Task LogInForTheCopy();
    static bool IsWiped();
    Task ResetGameIE();
    Task StopForMaintenance();
    Task GetSuoNaIEnumerator();
    Task Announce();
    Task UpdateSuoNaEnumerator();

    int ttt = 0;               // what GetTime took last: a server time or a command
    int ttttttime = 0;         // the last server time that GetTime took
    double timeTaken = 0;      // the real time at which nowtime was set
    int av = 0;                // Ticks so far
    bool otherAccount = false; // not this device's account, for one login only
    bool offline = false;      // the player knows that the connection is lost
    bool rere = false;         // use the long account name: the short one is unknown, or somebody else's
    bool registered = false;   // this run has registered the account, or found it there; it doesn't try again
    bool stopping = false;     // maintenance has begun
    bool cloud = false;        // the player asked for the server's copy; the next login takes it
    bool alreadySuona = false;
    std::set<std::string> toldHindrances; // since the last upload that arrived
    std::string radioUp;                  // the announcement on air, so that it isn't shown twice
};
