/*
 * Runs a shell line through a pipe and gathers its output and exit status.
 */
#include "tests/support/program.h"

#include <sys/wait.h>

#include <array>
#include <cstdio>

Outcome run(const std::string& folder, const std::string& command)
{
    FILE* pipe = popen(("cd " + folder + " && " + command + " 2>&1").c_str(), "r");
    Outcome outcome{};
    std::array<char, 4096> part;
    // Reads until the pipe ends, and only then waits for the program's status.
    while (const size_t size = fread(part.data(), 1, part.size(), pipe))
        outcome.output.append(part.data(), size);
    outcome.status = WEXITSTATUS(pclose(pipe));
    return outcome;
}
