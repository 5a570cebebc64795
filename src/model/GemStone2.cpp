/*
 * Maps a socket number to its gem fields, which the const overloads share.
 */
#include "model/GemStone2.h"
#include "engine/RecordCode.h"

RECORD_CODE(GemStone2)

std::string& GemStone2::Id(int socket) {
    // The order must follow the socket numbers. Sockets 0 and 10 make `at` throw.
    return *std::array{&gem1id, &gem2id, &gem3id, &gem4id, &gem5id, &gem6id, &gem7id, &gem8id, &gem9id}.at(socket - 1);
}

int& GemStone2::Att(int socket) {
    return *std::array{&gem1att, &gem2att, &gem3att, &gem4att, &gem5att, &gem6att, &gem7att, &gem8att, &gem9att}.at(
        socket - 1);
}
