/*
 * Puts the source folder, a string literal from the build, before a name.
 */
#include "tests/support/source_path.h"

std::string sourcePath(const std::string& name)
{
    return SOURCE_DIR "/" + name;
}
