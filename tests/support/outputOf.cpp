/*
 * Points standard output at a temporary file while the call runs, then puts the console back and
 * returns what the file holds.
 */
#include "support/outputOf.h"

#include <unistd.h>

#include <cstdio>

std::string outputOf(const std::function<void()>& call) {
    std::FILE* file = std::tmpfile();
    const int console = dup(STDOUT_FILENO);
    // What was buffered before the call still belongs to the console.
    std::fflush(stdout);
    dup2(fileno(file), STDOUT_FILENO);
    call();
    std::fflush(stdout);
    dup2(console, STDOUT_FILENO);
    close(console);

    std::string output;
    std::rewind(file);
    for (int letter; (letter = std::fgetc(file)) != EOF;) output += static_cast<char>(letter);
    std::fclose(file);
    return output;
}
