/*
 * Runs the game server as a child process and talks to it in lines over two pipes, one to its
 * standard input and one from its standard output. The constructor spawns it and reads its
 * greeting, which ends with the address. After that, Command writes one line and blocks until one
 * line comes back, so question and answer stay in step.
 */
#include "server/OwnServer.h"
#include "engine/Log.h"
#include <csignal>
#include <cstring>
#include <fcntl.h>
#include <filesystem>
#include <spawn.h>
#include <stdexcept>
#include <sys/wait.h>
#include <unistd.h>

OwnServer::OwnServer(const std::string& dataFolder, std::vector<std::string> options) {
    auto program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "game_server";
    int toServer[2], fromServer[2];
    // O_CLOEXEC closes these ends in the child, except for the copies that dup2 makes, which don't
    // carry the flag. A child that held the write end of its own input would never see that input
    // end.
    if (pipe2(toServer, O_CLOEXEC) != 0 || pipe2(fromServer, O_CLOEXEC) != 0)
        throw std::runtime_error("no pipe to the game server can be made");
    commands.reset(fdopen(toServer[1], "w"));
    answers.reset(fdopen(fromServer[0], "r"));

    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_adddup2(&files, toServer[0], STDIN_FILENO);
    posix_spawn_file_actions_adddup2(&files, fromServer[1], STDOUT_FILENO);
    options.insert(options.begin(), {program, "--attached", "--data", dataFolder});
    std::vector<char*> arguments;
    for (std::string& word : options)
        arguments.push_back(word.data());
    arguments.push_back(nullptr);
    int error = posix_spawn(&process, program.c_str(), &files, nullptr, arguments.data(), environ);
    posix_spawn_file_actions_destroy(&files);
    // The child has its own copies. With fromServer[1] still open here, ReadLine would wait
    // forever on a server that has died.
    close(toServer[0]);
    close(fromServer[1]);
    if (error != 0)
        throw std::runtime_error("the game server " + program.string() + " can't be started");

    // A write to a server that has ended would otherwise kill the game.
    std::signal(SIGPIPE, SIG_IGN);
    address = ReadGreeting();
    if (!address.starts_with("http"))
        throw std::runtime_error("the game server doesn't start");
}

OwnServer::~OwnServer() {
    // Comes before the wait: a server that reads until its input ends couldn't exit otherwise.
    commands.reset();
    int status = 0;
    if (process > 0 && waitpid(process, &status, 0) == process && WIFSIGNALED(status))
        Log::Error(std::string("the game's own server crashed: ") + strsignal(WTERMSIG(status)));
}

std::string OwnServer::Command(const std::string& line) {
    std::fputs((line + "\n").c_str(), commands.get());
    std::fflush(commands.get());
    return ReadLine();
}

// Reads what the server prints at its start: its mishaps, then its address, which is returned.
std::string OwnServer::ReadGreeting() {
    constexpr std::string_view SetAside = "set aside: ";
    while (true) {
        std::string line = ReadLine();
        if (line.starts_with(SetAside))
            mishap.setAsideName = line.substr(SetAside.size());
        else if (line == "keeps nothing")
            mishap.keepsNothing = true;
        else
            return line;
    }
}

std::string OwnServer::ReadLine() {
    std::string line;
    // The end of the stream ends a line too, so a server that dies early gives "", which the
    // constructor refuses as an address.
    for (int next; (next = std::fgetc(answers.get())) != EOF && next != '\n';)
        line += static_cast<char>(next);
    return line;
}
