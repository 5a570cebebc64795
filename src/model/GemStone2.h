#pragma once
#include "engine/Record.h"

// The sockets of one of the partner's worn slots: each gem's id, "0" for none, and the value it adds.
class GemStone2 {
    RECORD(GemStone2)

    FIELD(std::string, gem1id, "0");
    FIELD(std::string, gem2id, "0");
    FIELD(std::string, gem3id, "0");
    FIELD(std::string, gem4id, "0");
    FIELD(std::string, gem5id, "0");
    FIELD(std::string, gem6id, "0");
    FIELD(std::string, gem7id, "0");
    FIELD(std::string, gem8id, "0");
    FIELD(std::string, gem9id, "0");
    FIELD(int, gem1att);
    FIELD(int, gem2att);
    FIELD(int, gem3att);
    FIELD(int, gem4att);
    FIELD(int, gem5att);
    FIELD(int, gem6att);
    FIELD(int, gem7att);
    FIELD(int, gem8att);
    FIELD(int, gem9att);

    static constexpr int Sockets = 9;
    // The gem's id in a socket, and the value that it adds. Sockets are numbered from 1 to 9.
    std::string& Id(int socket);
    int& Att(int socket);
    const std::string& Id(int socket) const { return const_cast<GemStone2*>(this)->Id(socket); }
    int Att(int socket) const { return const_cast<GemStone2*>(this)->Att(socket); }
};
