/*
 * Runs the game on a screen in memory and keeps its server's clock in step. The constructor stops
 * that clock and hooks MoveServersClock into Http::beforeRequest, so that the time played is added
 * before requests. The destructor adds the rest and removes the hook, which points to this object.
 */
#include "shell/developers/DrivenGame.h"
#include "engine/Clock.h"
#include "engine/Http.h"
#include "engine/Numbers.h"
#include "engine/Scene.h"
#include "engine/Screen.h"
#include "server/OwnServer.h"
#include "shell/developers/CaseCommands.h"
#include <cstring>
#include <iostream>
#include <sys/wait.h>
#include <unistd.h>

namespace {
constexpr double SecondsBeforeCommands = 0.1; // seconds that the game runs before its first command
}

DrivenGame::DrivenGame(OwnServer* server, int width, int height, std::string scene)
    : server(server), screen(Screen::InMemory(width, height)) {
    if (server)
        server->Command("clock stand");
    Http::beforeRequest = [this] { MoveServersClock(); };
    AddCaseCommands(driver, server);
    Scene::Load(std::move(scene));
    Driver::Play(SecondsBeforeCommands);
}

DrivenGame::~DrivenGame() {
    MoveServersClock();
    Scene::Close();
    Http::beforeRequest = nullptr;
}

void DrivenGame::MoveServersClock() {
    std::int64_t now = numbers::ToLong(Clock::Real());
    // With 100 seconds moved and the game at 160, this sends "clock +60s".
    if (server && now > secondsMoved)
        server->Command("clock +" + numbers::Text(now - secondsMoved) + "s");
    secondsMoved = now;
}

Ending InOwnProcess(const std::function<int()>& run) {
    // Text still buffered at the fork would be printed by both processes.
    std::cout.flush();
    pid_t copy = fork();
    if (copy < 0)
        throw std::runtime_error(std::string("no process can be started: ") + std::strerror(errno));
    if (copy == 0) {
        int status = 1;
        try {
            status = run();
        } catch (const std::exception& error) {
            std::cerr << error.what() << std::endl;
        }
        std::cout.flush();
        // Leaves without the exit handlers and static destructors copied from the parent.
        _exit(status);
    }
    int status = 0;
    waitpid(copy, &status, 0);
    return WIFSIGNALED(status) ? Ending{1, strsignal(WTERMSIG(status))} : Ending{WEXITSTATUS(status), ""};
}
