/*
 * Gives the folder that the build must pass as PROJECT_ROOT.
 */
#include "project_root.h"

std::filesystem::path ProjectRoot() { return PROJECT_ROOT; }
