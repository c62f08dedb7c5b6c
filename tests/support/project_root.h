#pragma once

#include <filesystem>

// The folder of this checkout.
std::filesystem::path ProjectRoot();

inline std::filesystem::path ShippedContent() { return ProjectRoot() / "content"; }
