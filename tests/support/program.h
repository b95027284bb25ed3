// Programs that a test runs.
#pragma once

#include <string>

struct Outcome {
    int status;
    std::string output;  // with what goes to standard error
};

// Runs a line of shell in a folder.
Outcome run(const std::string& folder, const std::string& command);
