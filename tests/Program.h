#pragma once
#include <cstdio>
#include <filesystem>
#include <string>
#include <sys/wait.h>

struct Outcome {
    std::string said;
    int status; // as a shell reports it: above 128 after a signal
};

// Runs one of the programs that are built beside the tests. A shell reads the arguments.
inline Outcome RunProgram(const std::string& name, const std::string& arguments) {
    auto program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / name;
    Outcome run;
    FILE* output = popen(("'" + program.string() + "' " + arguments + " 2>&1").c_str(), "r");
    char part[4096];
    while (std::size_t length = fread(part, 1, sizeof part, output))
        run.said.append(part, length);
    int ending = pclose(output);
    run.status = WIFEXITED(ending) ? WEXITSTATUS(ending) : 128 + WTERMSIG(ending);
    return run;
}
