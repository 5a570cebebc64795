#pragma once
#include "engine/Record.h"

// What the game and its server send each other, as JSON with the fields' names as keys.

// An account: the request of a login and a registration, and the server's stored record of a role or a shared account.
class PlayerData {
    RECORD(PlayerData)
    FIELD(std::string, account);
    FIELD(std::string, password);
    FIELD(int, roleId, 1);
    FIELD(int, areaId, 12345);     // 12345 is the test area
    FIELD(std::string, nick_name); // in a registration: the game's version and platform
    FIELD(std::string, notice);    // the role's read counter: a Notice as JSON
    FIELD(int, roleType);
    FIELD(std::string, playerData1); // the packed role, or the packed record of a shared account
    FIELD(std::string, playerData2); // the packed equipment list; plain JSON on the notice account
    FIELD(std::string, playerData3); // the packed item list
    FIELD(int, time, 1);
    FIELD(std::string, message); // "1" in a registration; in an answer, why there is no record
    FIELD(std::string, last_ip);
};

// The answer to a login. 200 is success.
class PGData {
    RECORD(PGData)
    FIELD(int, code, 1);
    FIELD(PlayerData, roleInfo);
    FIELD(std::string, message, "1");
    FIELD(std::string, token, "1"); // for all that follows; of a shared account, for one write
    FIELD(int, time, 1);
};

// Asks for the record of a shared account.
class PGRole {
    RECORD(PGRole)
    FIELD(int, type);
    FIELD(int, roleId, 2);
    FIELD(std::string, account, "1");
    FIELD(std::string, areaId, "1"); // a number
    FIELD(std::string, token, "1");
};

// Asks for another player's role.
class PPR {
    RECORD(PPR)
    FIELD(std::string, token, "1");
    FIELD(int, roleId, 2);
};

// What an upload stores.
class PGSave {
    RECORD(PGSave)
    FIELD(std::string, playerData1);
    FIELD(std::string, playerData2);
    FIELD(std::string, playerData3);
    FIELD(std::string, notice);
    FIELD(std::string, nick_name);
    FIELD(std::string, version); // the role's name
    FIELD(std::string, reCloud); // the role's level
    FIELD(std::string, reward);  // the game's version and platform
    FIELD(std::string, readNum); // the last server time the game had
};

// The envelope of an upload.
class UpRole {
    RECORD(UpRole)
    FIELD(std::string, update); // a PGSave or PCRank as JSON
    FIELD(std::string, account, "1");
    FIELD(std::string, token, "1");
};

// The answer to a registration or an upload. "200" is success.
class PCode {
    RECORD(PCode)
    FIELD(std::string, code);
    FIELD(std::string, message);
    FIELD(int, time);
};

class GTime {
    RECORD(GTime)
    FIELD(int, code, 2);
    FIELD(int, time, 1);
};

// How often the role has loaded its cloud copy, and how often it may. Both counts begin at 1.
class Notice {
    RECORD(Notice)
    FIELD(float, currentDownLoad, 1);
    FIELD(float, maxDownLoad, 1);

    bool MayRead() const { return maxDownLoad - currentDownLoad > 0; }
};

// The server's switches for an area.
class ZVNotice {
    RECORD(ZVNotice)
    FIELD(bool, openActive, true); // the activity hub
    FIELD(int, maxArea);
    FIELD(bool, iosCheck, true);
    FIELD(bool, openFYZB, true);
    FIELD(std::string, notVersionList); // barred versions, each between '-'
    FIELD(bool, notVersion);            // whether they are barred now
};

// Fixed limits of the online events. Nothing reads them.
class QMNotice {
    RECORD(QMNotice)
    FIELD(std::string, version);
    FIELD(std::string, iosVersion);
    FIELD(std::string, notice);
    FIELD(int, morePlayerVersion);
    FIELD(int, maxArea, 3);
    FIELD(int, error);
    FIELD(int, maxce, 100000);
    FIELD(int, maxlv, 200);
    FIELD(std::int64_t, maxkb, 20000);
    FIELD(bool, iosCheck, true);
    FIELD(int, niHongDao, 1);
    FIELD(std::int64_t, nihongLimitHit);
    FIELD(std::int64_t, NHMaxHp);
    FIELD(std::int64_t, PMHP, 10086000000000);
    FIELD(int, moreExp);
    FIELD(int, manghe);
    FIELD(bool, openWorld, true);
    FIELD(std::int64_t, worldHp, 100860000000);
    FIELD(bool, openFYZB, true);
    FIELD(std::vector<int>, strongList);
};
