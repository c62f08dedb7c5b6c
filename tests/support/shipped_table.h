#pragma once

#include <string>

// The path by which the game's own table of that class is loaded: scenarios have tables of the same names.
// The name itself when there is no such table.
std::string ShippedTable(const std::string& name);
