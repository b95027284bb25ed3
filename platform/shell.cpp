/*
 * Hands out the shell that was set, else one with the default answers.
 */
#include "platform/shell.h"

namespace platform {

namespace {
Shell g_none;
Shell* g_shell = &g_none;
}  // namespace

void setShell(Shell* shell)
{
    g_shell = shell ? shell : &g_none;
}

Shell& shell()
{
    return *g_shell;
}

}  // namespace platform
