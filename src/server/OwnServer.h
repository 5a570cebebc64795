#pragma once
#include "engine/DateTime.h"
#include <cstdio>
#include <memory>
#include <string>
#include <sys/types.h>
#include <vector>

// The game server that a game starts for itself when it is given none. It ends with the game, even with one that
// crashes.
class OwnServer {
public:
    // What went wrong with its data when it started; empty once the player was told.
    struct Mishap {
        std::string setAsideName; // the new name of a damaged file
        bool keepsNothing;
    };
    static inline Mishap mishap;

    // Throws a std::runtime_error when it doesn't start.
    explicit OwnServer(const std::string& dataFolder, std::vector<std::string> options = {});
    ~OwnServer();
    OwnServer(const OwnServer&) = delete;
    OwnServer& operator=(const OwnServer&) = delete;

    const std::string& Address() const { return address; }
    pid_t Process() const { return process; }
    // Has the server carry out a command of those who run one, such as "clock +1d", and returns its answer.
    std::string Command(const std::string& line);
    void SetClock(DateTime time) { Command("clock " + time.Format("yyyy-MM-dd HH:mm:ss")); }

private:
    struct Close {
        void operator()(std::FILE* file) const { std::fclose(file); }
    };
    std::string ReadLine();
    std::string ReadGreeting();

    std::unique_ptr<std::FILE, Close> commands, answers;
    pid_t process = -1;
    std::string address;
};
